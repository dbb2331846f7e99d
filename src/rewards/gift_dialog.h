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
    Ref<Text> strength;  // "5 X"
    Ref<Group> startButton;

    const Flyer box;

    /** Something that a bill or a video would bring. */
    bool offersMore() const;
    void videoWatched();

  protected:
    /** What a kind of box looks like. */
    struct Look {
        const char* panel;
        const char* halo;
        const char* boxes;
        const char* shut;  // the frame of the box
        double boxSize;
        Point place;  // of box and prize on the panel
        const char* offer;
        bool strip;
        double offerDown;
    };

    /** Where box and prize stand when there is something to tell beside them. */
    static constexpr Point besideWords{-144, -155};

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
    void turnHalo();
    void openBox(const char* opened, double sinksAfter);
    void showDoubler();
    void showStart();
    void nameStart(const char* word);
    void triple();
    /** A key that ends it was let go. It will, unless another finger has asked for more before. */
    void leave();

    Scene& scene_;
    const Placing drawn_{scene_};
    const PowerUp gift_;
    bool busy_ = false;    // an action is under way, or a video
    bool leaves_ = false;  // it ends as soon as the key is back
    int tripled_ = 0;      // how often the time was raised

    Ref<Box> shade_;
    Ref<Group> panel_;
    Prop<Sprite> present_;
    Ref<Picture> halo_;
    Prop<Sprite> prize_;
    Label title_;
    Ref<Sprite> icon_;
    Ref<Group> bar_;

  private:
    Label write(const char* key, Point place, LetterSize size = LetterSize::middle);
    void createPanel(const Look& look);
    void createPrize(const Look& look);
    void createBar();
    void createDoubler(const Look& look);
    void createStart();
    void popPanel();

    void pulseStart();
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
    Ref<Sprite> outline_;
    Ref<Text> time_;
    Label startText_;
    std::unique_ptr<PointingHand> hand_;
    Tween startPulse_;
};
