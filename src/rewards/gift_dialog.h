// A present that was caught. A gift box opens by itself: in it is something that makes the factory fly for a
// while, and a bill or a video makes that while three times as long, or even six. A mystery box stays shut
// until a bill or a video opens it; then nobody knows what is in it.
//
// What was paid for is the player's: bills at once, everything else with the start button. If something else
// closes the dialog before that, his bills come back.
#pragma once

#include <memory>
#include <vector>

#include "floor/power_ups.h"
#include "game/flyers.h"
#include "game/hold.h"
#include "scene/doubler.h"
#include "scene/label.h"
#include "scene/placing.h"

class PointingHand;

class GiftDialog : public View {
  public:
    /** `free`: a new player is shown how it works, and pays nothing. */
    GiftDialog(Scene& scene, Flyer caught, PowerUp gift, bool free);
    ~GiftDialog() override;
    /** Reads its largest pictures while a present is still in the air. */
    static void prepare(stage::Stage& stage, Flyer box);

    Ref<Group> group;
    std::unique_ptr<Doubler> doubler;
    Ref<Text> strength;  // "5 X"
    Ref<Group> startButton;
    Ref<Sprite> closeButton;  // of a mystery box that nobody has opened

    const Flyer box;

    void videoWatched();
    void videoCancelled();

    void toFront();

  private:
    bool mystery() const { return box == Flyer::mysteryBox; }
    Label write(const char* key, Point place, LetterSize size = LetterSize::middle);
    void createPanel();
    void createPrize();
    void showPrize(const std::string& name);
    void createBar();
    void createDoubler();
    void createStart();
    void popPanel();

    void openGiftBox();
    void revealGift();
    void turnHalo();
    void pulsePrize(bool grows);
    void showDoubler();
    void showStart();
    void pulseStart();
    void showTime();

    void watch();
    void pay();
    void more();
    void triple();
    void offerMore();
    void openMysteryBox();
    void moveAside();
    void revealMystery();
    void raisePrize();
    void tellMystery();
    void showBills();

    void start();
    void collectBills();

    Scene& scene_;
    const Hold held_;
    const Placing drawn_{scene_};
    const PowerUp gift_;
    bool free_;
    bool busy_ = false;  // an action is under way, or a video
    int tripled_ = 0;    // how often the time was raised
    /** In a mystery box may be something else. */
    enum class Prize { powerUp, rage, motivator, bills };
    Prize prize_ = Prize::powerUp;
    int bills_ = 0;

    Ref<Box> shade_;
    Ref<Group> panel_;
    Prop<Sprite> present_;
    Ref<Picture> halo_;
    Prop<Sprite> prizePicture_;
    Label title_;
    Ref<Sprite> icon_;
    Ref<Group> bar_;
    Prop<Sprite> fill_;
    Ref<Sprite> outline_;
    Ref<Text> time_;
    Ref<Text> addedTime_;
    Label startText_;
    std::unique_ptr<PointingHand> hand_;
    std::vector<Ref<Sprite>> flyingBills_;
    Tween startPulse_;
};
