// The employee of the day: the board beside the boss, its dialog, and the choice of the one who earns
// tenfold.
#pragma once

#include "scene/props.h"

struct Scene;

class EmployeeBoard : public View {
  public:
    explicit EmployeeBoard(Scene& scene);

    Ref<Group> group;
    bool selectionMode = false;

    void updateEmployeeBoard();
    void updateEmployeeBoardVisibility();
    void enableSelectedEotdWorker(int slot);
    void removeEotd();
    void createEmployeeBoardHead();
    void sortItems();

    bool dialogShown() const;
    void showDialog();
    void closeDialog();
    void updateView();
    void rewardVideoAd();
    void cancelReward();

  private:
    Scene& scene_;
};
