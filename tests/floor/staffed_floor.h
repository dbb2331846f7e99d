// A factory with people at all nine tables, for what happens to all of them.
#pragma once

#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/floor_test.h"
#include "floor/incidents.h"
#include "floor/work_loop.h"
#include "floor/worker.h"

class StaffedFloorTest : public FloorTest {
  protected:
    StaffedFloorTest() {
        game.bills = 5;
        game.achievementProgress[Task::trophies] = 1;
        int type = 0;
        for (int factory : {2, 3})
            for (WorkerStats& slot : game.factory[factory].workerStats) slot.workerType = ++type;
    }
    void begin() {
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
        scene.floor->workLoop->refreshFloor();
    }

    Worker& worker(int slot) { return *scene.floor->workers[slot]; }
    /** What the player sees when he goes to another factory. */
    void goTo(int factory) {
        game.currentFactory = factory;
        for (int slot = 1; slot <= tablesPerFactory; ++slot) worker(slot).resetWorkerStats();
        scene.floor->workLoop->refreshFloor();
        scene.floor->employeeBoard->updateEmployeeBoard();
    }
    void tapAt(double x, double y) {
        for (const Phase phase : {Phase::began, Phase::ended}) stage.touch(phase, 1, x, y);
    }
    /** Swings his tool, unless he has just finished a product. */
    bool works(int slot) {
        const Ref<Sprite>& tool = worker(slot).tool;
        const double x = tool->x, y = tool->y;
        for (int i = 0; i < 25 && tool->x == x && tool->y == y; ++i) pass(40);
        return tool->visible && (tool->x != x || tool->y != y);
    }
};
