// The board beside the boss, for the employee of the day: one worker who earns tenfold for a while. While
// nobody does, an award floats there. A tap opens the dialog in which time is bought; when some was bought,
// the floor grows dark, and the worker who is tapped gets it.
#pragma once

#include <list>
#include <memory>

#include "floor/portrait.h"
#include "game/game.h"
#include "scene/lift.h"
#include "scene/placing.h"
#include "stage/signal.h"

struct Scene;
class EmployeeDialog;
class TimeCounter;

class EmployeeBoard : public View {
  public:
    explicit EmployeeBoard(Scene& scene);
    ~EmployeeBoard() override;

    Prop<Group> group;
    std::unique_ptr<TimeCounter> timeCounter;  // seen in the dialog

    stage::Signal<> videoWanted;
    /** A video is being watched for the dialog: its buttons wait. */
    bool uiButtonTouched = false;
    /** It was watched to its end. The time is the player's also when the dialog has closed meanwhile. */
    void rewardVideoAd();
    void cancelReward();

    void updateEmployeeBoard();
    void updateEmployeeBoardVisibility();
    /** It hangs there, or floats, as the day, the tab and a choice want it. */
    void dress();
    void enableSelectedEotdWorker(int slot);
    void removeEotd();
    /** Nobody is chosen now: the time that was bought waits for a tap on the board. */
    void putOffChoice();
    /** After the workers' sheets changed. */
    void createEmployeeBoardHead();

    bool dialogShown() const;
    void showDialog();
    void closeDialog();
    void updateView();
    void watchVideo();
    void payBill();

  private:
    void putDialogAway();
    void createSign();
    bool free() const;
    bool answer(const Touch& touch);
    void onTap();
    bool sells() const;
    void grant(int factory);
    void settleElsewhere();
    void showEnd();
    void chooseWorker(bool choosing);
    void floatAward();
    void pulse();

    Scene& scene_;
    const Placing drawn_{scene_};
    Ref<Group> sign_;
    Tween press_;
    Prop<Group> art_;  // what moves of it
    Ref<Box> awardShadow_;
    Ref<Sprite> boardShadow_;
    Ref<Sprite> texture_;  // "board", "award"
    Portrait portrait_;
    Ref<Sprite> closeSign_;
    Ref<Box> shade_;       // while somebody is being chosen
    std::list<Lift> lit_;  // and who can be
    std::unique_ptr<EmployeeDialog> dialog_;
    int videoFactory_ = 0;  // where the last video was asked for
};
