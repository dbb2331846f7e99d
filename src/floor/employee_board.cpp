#include "floor/employee_board.h"

#include "scene/scene.h"

// unbuilt

EmployeeBoard::EmployeeBoard(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void EmployeeBoard::updateEmployeeBoard() {}

void EmployeeBoard::updateEmployeeBoardVisibility() {}

void EmployeeBoard::enableSelectedEotdWorker(int) {}

void EmployeeBoard::removeEotd() {}

void EmployeeBoard::createEmployeeBoardHead() {}

void EmployeeBoard::sortItems() {}

bool EmployeeBoard::dialogShown() const {
    return {};
}

void EmployeeBoard::showDialog() {}

void EmployeeBoard::closeDialog() {}

void EmployeeBoard::updateView() {}

void EmployeeBoard::rewardVideoAd() {}

void EmployeeBoard::cancelReward() {}
