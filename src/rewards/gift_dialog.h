// A present that was caught. Its panel shows what is in it, how strong that is and how long it lasts; for a
// bill or a video there is more, and the start button takes it. What kind of box it came in tells how it
// opens: see gift_box.h and mystery_box.h.
//
// What was paid for is the player's: bills at once, everything else with the start button. If something else
// closes the dialog before that, his bills come back.
#pragma once

#include <list>
#include <memory>

#include "floor/power_ups.h"
#include "game/flyers.h"
#include "game/hold.h"
#include "scene/doubler.h"
#include "scene/label.h"
#include "scene/lift.h"
#include "scene/placing.h"

class PointingHand;

class GiftDialog : public View {
  public:
    ~GiftDialog() override;

    Ref<Group> group;
    std::unique_ptr<Doubler> doubler;
    Ref<Text> strength;   // "5 X"
    Ref<Sprite> outline;  // of the bar with its time
    Ref<Group> startButton;

    const Flyer box;

    /** It flies on to its place on the panel. */
    void fetch(const Ref<Object>& flying);
    /** Something that a bill or a video would bring. */
    bool offersMore() const;
    void videoWatched();

  protected:
    /** What a kind of box looks like. */
    struct Look {
        const char* panel;
        const char* halo;
        const char* boxes;
        double boxSize;
        double mouth;  // how far its opening is above its middle
        Point place;   // of box and prize on the panel
        double prizeSize;
        Point title;
        Point terms;  // how strong it is; how long it lasts stands below
        const char* offer;
        bool strip;
        double offerDown;
    };

    /** `free`: a new player is shown how it works, and pays nothing. */
    GiftDialog(Scene& scene, Flyer caught, PowerUp gift, bool free, const Look& look);
    /** Reads its largest pictures. */
    static void prepare(stage::Stage& stage, const Look& look);

    /** More was paid for: this is it. */
    virtual void giveMore(bool byVideo) = 0;
    /** The start button was pressed. */
    virtual void take(const PowerUpTerms& terms) = 0;

    void showPrize(const std::string& name);
    void pulsePrize(bool grows);
    void shine();
    void openBox(double sinksAfter);
    /** What is in the box grows out of it, and settles before it. */
    void raiseTreasure(const Pace& rises, const Pace& settles, Act done);
    void showDoubler();
    void showStart();
    void nameStart(const char* word);
    void triple();
    /** A key that ends it was let go. It will, unless another finger has asked for more before. */
    void leave();

    Scene& scene_;
    const Placing drawn_{scene_};
    const Look& look_;
    const PowerUp gift_;
    bool busy_ = false;    // an action is under way, or a video
    bool leaves_ = false;  // it ends as soon as the key is back
    int tripled_ = 0;      // how often the time was raised

    Ref<Box> shade_;
    Ref<Group> panel_;
    Ref<Picture> halo_;
    Prop<Sprite> present_;
    Prop<Group> treasure_;  // all that is in it
    Prop<Sprite> prize_;
    Label title_;
    Ref<Sprite> icon_;
    Ref<Group> bar_;

  private:
    Label write(const char* key, Point place, LetterSize size = LetterSize::middle);
    void createPanel();
    void holdPanel();
    void createPrize();
    void createBar();
    void createDoubler();
    void createStart();
    void popPanel();
    void turnHalo();

    void pulseStart();
    void pulseOutline();
    void showTerms();

    void watch();
    void videoCancelled();
    void pay();
    void more(bool byVideo);
    void start();

    const Hold held_;
    std::list<Lift> lit_;  // the boss, who looks on, and what the player has
    bool free_;
    Prop<Sprite> fill_;
    Ref<Text> time_;
    Label startText_;
    std::unique_ptr<PointingHand> hand_;
    Tween startPulse_;
};
