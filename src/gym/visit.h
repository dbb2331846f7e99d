// The player's stay in the gym: all that is there, from the door to the way out. Taps on the floor make the
// treadmills faster; the tabs lead to who runs, to the gym's shop and to the menu. The training itself goes
// on without them.
#pragma once

#include <memory>

#include "game/list.h"
#include "game/training.h"
#include "scene/label.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class BillTv;
class DrinkMachine;
class GymBoss;
class GymGuide;
class GymShop;
class GymTabs;
class Hall;
class ShoeKey;
class TrainingDialog;
class Treadmill;
class TreadmillKeys;

class Visit : public View {
  public:
    explicit Visit(Scene& scene);
    ~Visit() override;

    enum Tab { floor = 1, runners, shopTab, menu };
    void turnTo(int tab);
    int tab() const { return tab_; }

    stage::Signal<bool> menuWanted;  // it comes, or goes
    stage::Signal<> wayOutWanted;    // the player is shown how to leave

    std::unique_ptr<Hall> hall;
    std::unique_ptr<GymBoss> boss;
    std::unique_ptr<DrinkMachine> machine;
    List<std::unique_ptr<Treadmill>> treadmills;
    std::unique_ptr<TreadmillKeys> keys;
    std::unique_ptr<GymShop> shop;
    std::unique_ptr<BillTv> tv;
    std::unique_ptr<GymTabs> tabs;
    std::unique_ptr<ShoeKey> shoeKey;
    std::unique_ptr<GymGuide> guide;
    std::unique_ptr<TrainingDialog> dialog;  // while it is open

    void openDialog();
    /** The back key closes what is open, unless it holds an award. */
    void back();

  private:
    void furnish();
    void hear();
    void hearTraining();
    bool awarding() const { return labelsLeft_ > 0; }
    void tap(const Touch& touch);
    void keepPace();
    void drink(int speedBefore);
    void finish();
    void showResult();
    void collect();
    void showBonus(const Bonus& bonus);
    void showFloor(bool shown);
    void leadOut();
    void leadOn();

    Scene& scene_;
    const FontTextures sheets_{scene_, "gym"};
    Tapping tapping_;
    int tab_ = floor;
    bool knowsWayOut_ = false;
    bool leadsOut_ = false;  // the hand points at it
    int labelsLeft_ = 0;     // bonuses that are still to be shown
    stage::Timer charge_{stage_.schedule};
    stage::Timer result_{stage_.schedule};
};
