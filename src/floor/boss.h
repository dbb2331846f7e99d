// The boss at his desk: his figure and its parts, the toy before him, his sleep, and the tap on him
// that turns the piles into coins.
//
// He is moved by many: his animator, the taps on the floor, the power-ups. Every part knows where it rests,
// so whoever moved it can bring it back.
#pragma once

#include <array>
#include <memory>
#include <optional>

#include "floor/boss_figure.h"
#include "floor/sleep_zs.h"
#include "game/hold.h"
#include "game/list.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

/** Beats while the music power-up runs; notes fly out of it. */
struct MusicBox {
    struct Flight {
        double sourceX, sourceY;  // where a note starts, seen from the box
        double x, y;              // and where it ends
    };

    Ref<Group> group;
    Prop<Sprite> texture;
    Prop<Sprite> shadow;
    std::array<Prop<Sprite>, 4> notes;  // counted from 1
    List<Flight> directionTable;
};

class Boss : public View, public BossFigure {
  public:
    explicit Boss(Scene& scene);

    Prop<Group> group;
    double recruitY = 0;  // where he sits while somebody is hired
    Ref<Group> smokeGroup;
    Prop<Sprite> desk;              // may be lowered
    Prop<Sprite> motivatorButtons;  // "off", "on"; may be lowered
    Ref<Box> factoryWindowBg;
    Ref<Sprite> factoryWindow;  // "open", "close"
    Ref<Sprite> toy;            // while the profit power-up runs
    Prop<Sprite> handFlameLeft;
    Prop<Sprite> handFlameRight;
    double handFlameYOffset = 0;  // from the hand to its flame
    Ref<Group> onDesk;            // before his hands
    Prop<Sprite> camera;
    Prop<Sprite> iapOfferItem;
    std::unique_ptr<SleepZs> sleepZs;
    MusicBox musicBox;

    // What a tap on the floor is worth flies up beside him: 15 numbers that take turns, and how they turn
    // and fly.
    Ref<Group> clickCounterGroup;
    std::array<Prop<Text>, 16> clickCounters;  // counted from 1
    List<double> clickCounterRotationTable;
    List<double> clickCounterXoffsetTable;
    List<double> clickCounterYoffsetTable;

    bool isSleeping = false;

    stage::Signal<> photoWanted;  // a tap on the camera
    stage::Signal<> offerWanted;  // a tap on the star

    /** Shows a face by its mood: "straight", "angry", "worry", "happy", "unhappy", "rage", "sleep". */
    void showFace(std::string_view mood);
    /** The same, but while he rages it shows nothing else. */
    void showMood(std::string_view mood);
    enum class Hand { plain = 1, gesture = 2, mug = 4 };
    /** While he rages it is red. */
    void showHand(const Ref<Sprite>& hand, Hand pose);
    /** Both hands as they rest, the right one with the mug while he has it. */
    void restHands();
    /** With his left hand, away from the bubble. */
    void pointLeft();
    /** Both hands back on the desk, with their flames. */
    void lowerHands();
    enum class Head { rest, raised, lowered };
    void holdHead(Head height);
    void fingerBumpAnim(bool withSound);
    /** Takes what lies on the tables, unless a tab covers them. */
    bool onTap(const Touch& touch);
    void enableSleepAnim();
    void wakeUp();
    /** Dresses him for the factory on screen. */
    void changeBoss();
    /** After the factories' sets changed. */
    void setupBossSprites();
    /** Behind the factory he sits at its window: it is shut before him, then he looks out, his hands before
        it. */
    void shutWindow();
    void openWindow();
    void leaveWindow();

    enum class ToyMotion { spin, swing };
    void animateToy(ToyMotion motion);
    void stopAnimatingToy();

  private:
    void createFigure();
    void createHands();
    void createToy();
    void createThingsOnDesk();
    void createClickCounters();
    void createMusicBox();
    void tapCamera();
    void tapOfferItem();

    Scene& scene_;
    Head headHeight_ = Head::rest;
    std::optional<Hold> cameraClicks_;
    Tween toyMotion_;
    Tween flinch_;
    stage::Timer calmDown_{stage_.schedule};
};
