// The factory at work: its hall, the boss at his desk, nine tables with their people, and all that a player
// does there. Its views find each other here.
//
// They end in the opposite order of their fields: who pushes the boss goes before him.
#pragma once

#include <memory>

#include "game/list.h"
#include "scene/props.h"

struct Scene;
class Backdrop;
class Swipe;
class Boss;
class SpeechBubble;
class BossAnim;
class OrderBoard;
class Worker;
class WorkItem;
class EmployeeBoard;
class Incidents;
class WorkLoop;
class FloorTap;
class Harvest;
class Levels;
class BonusJob;
class PowerUps;
class TabSwitch;
class FactorySwitch;
class GymDoor;
class Tutorials;
class Reminders;

struct Floor {
    explicit Floor(Scene& scene);
    ~Floor();
    /** Makes the hall and all that stands in it. */
    void assemble();
    /** After the pictures of factories changed: people, boss and tables are made anew. Somebody must enter a
        factory then. */
    void dressAnew();

    std::unique_ptr<Swipe> swipe;
    std::unique_ptr<Backdrop> backdrop;
    std::unique_ptr<Boss> boss;
    std::unique_ptr<SpeechBubble> speechBubble;
    std::unique_ptr<BossAnim> bossAnim;

    // What belongs to a table stands in several groups that all tables share, from the back to the front.
    Ref<Group> itemPickGroup;
    Ref<Group> workerGroup;
    Ref<Group> productGroup;
    Ref<Group> productCounterGroup;
    Ref<Group> itemGroup;
    Ref<Group> handGroup;

    // The nine tables: (row - 1) * 3 + column.
    List<std::unique_ptr<WorkItem>> items;
    List<std::unique_ptr<Worker>> workers;

    std::unique_ptr<OrderBoard> orderBoard;
    std::unique_ptr<EmployeeBoard> employeeBoard;
    std::unique_ptr<Incidents> incidents;

    std::unique_ptr<WorkLoop> workLoop;
    std::unique_ptr<FloorTap> floorTap;
    std::unique_ptr<Harvest> harvest;
    std::unique_ptr<Levels> levels;
    std::unique_ptr<BonusJob> bonusJob;
    std::unique_ptr<PowerUps> powerUps;
    std::unique_ptr<TabSwitch> tabSwitch;
    std::unique_ptr<FactorySwitch> factorySwitch;
    std::unique_ptr<GymDoor> gymDoor;
    std::unique_ptr<Tutorials> tutorials;
    std::unique_ptr<Reminders> reminders;

  private:
    Scene& scene_;
};
