// All factories of the round, and what they made since somebody looked: the player collects it with one tap,
// or doubles it first, for a video or a bill. It opens by itself after an absence.
//
// All that is collected is the player's at once; the coins that fly are only to be looked at.
#pragma once

#include <array>
#include <memory>

#include "game/hold.h"
#include "rewards/factory_row.h"
#include "scene/collect_key.h"
#include "scene/doubler.h"
#include "scene/lift.h"
#include "scene/props.h"
#include "scene/underway.h"

struct Scene;

/** Pays what lies on a factory's tables, `times` as much, and answers the coins. */
double payFactory(Scene& scene, int factory, int times);

class Earnings : public View {
  public:
    Earnings(Scene& scene, bool fromMenu);

    Ref<Group> group;
    std::array<std::unique_ptr<FactoryRow>, 6> rows;  // counted from 1
    Ref<Sprite> closeButton;
    Ref<Group> collectButton;
    Ref<Group> doubleButton;
    std::unique_ptr<Doubler> doubler;

    const bool fromMenu;

    /** One row after the other, when there is something to collect. */
    void greet();
    void showIncidents();
    /** Coins are being collected, a video is being watched for them, or a key is about to act. */
    bool busy() const;
    bool watching() const { return watching_; }
    void collect(int times);
    void videoCancelled();

  private:
    void createGround();
    void leadOut(const Ref<Object>& key, Act out);
    void choose(const Ref<Object>& key);
    bool chosen(const Ref<Object>& key);
    void createRow(int factory);
    CollectKey createButton(double x, const char* coins, const char* words, Press press, Act act);
    void createButtons();
    void createDoubler();
    bool free() const;
    double total() const;
    void refresh();
    void showButtons();
    void endGreeting();
    void glow(bool bright);
    void slideDoubler(bool up);
    void raiseKeys();
    void payBill();
    void wakeEverybody();
    void end();

    Scene& scene_;
    const Hold held_;
    const Lift statusBar_;
    double rowsTop_ = 0;
    double rowHeight_ = 0;
    CollectKey single_;
    CollectKey double_;
    Ref<Sprite> glow_;
    Tween slide_;
    bool doublerUp_ = false;
    bool greeting_ = false;
    bool collecting_ = false;
    bool watching_ = false;  // a video, for twice as much
    Ref<Object> chosen_;     // the key that was let go, until it acts
    Underway underway_{scene_, Currency::coins};
    stage::Timer refresh_{stage_.schedule};
};
