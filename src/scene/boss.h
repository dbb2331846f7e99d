// The boss at his desk: his figure and its parts, the toy before him, his sleep, and the tap on him
// that turns the piles into coins.
#pragma once

#include <array>

#include "scene/props.h"

struct Scene;

class Boss : public View {
  public:
    explicit Boss(Scene& scene);

    Ref<Group> group;
    Ref<Sprite> body;
    Ref<Group> smokeGroup;
    Ref<Group> head;
    Ref<Sprite> face;
    Ref<Sprite> eyes;
    Ref<Sprite> nose;
    Ref<Sprite> desk;
    Ref<Sprite> motivatorButtons;
    Ref<Sprite> toy;
    Ref<Sprite> handLeft;
    Ref<Sprite> handRight;
    Ref<Sprite> handFlameLeft;
    Ref<Sprite> handFlameRight;
    Ref<Sprite> bangLeft;
    Ref<Sprite> bangRight;
    Ref<Sprite> camera;
    Ref<Sprite> iapOfferItem;
    std::array<Ref<Text>, 16> clickCounters;  // counted from 1
    Ref<Group> musicBox;

    bool isSleeping = false;
    bool mugEnabled = false;
    bool rageEnabled = false;
    bool motivatorEnabled = false;

    /** Shows a face by its mood: "straight", "angry", "worry", "happy", "unhappy", "rage", "sleep". */
    void showFace(std::string_view mood);
    void fingerBumpAnim(bool withSound);
    void enableSleepAnim();
    void wakeUp();
    /** Dresses him for a factory; 0 is the current one. */
    void changeBoss(int factory = 0);
    /** After the factories' sets changed. */
    void setupBossSprites();

    enum class ToyMotion { spin, swing };
    void animateToy(ToyMotion motion);
    void stopAnimatingToy();

  private:
    Scene& scene_;
};
