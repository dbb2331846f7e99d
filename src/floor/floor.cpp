#include "floor/floor.h"

#include "floor/backdrop.h"
#include "floor/bonus_job.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor_tap.h"
#include "floor/gym_door.h"
#include "floor/harvest.h"
#include "floor/incidents.h"
#include "floor/levels.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/reminders.h"
#include "floor/speech_bubble.h"
#include "floor/swipe.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

Floor::Floor(Scene& scene) : items(tablesPerFactory), workers(tablesPerFactory), scene_(scene) {
    scene.floor = this;
}

Floor::~Floor() = default;

/** In the order in which the views need each other. */
void Floor::assemble() {
    Scene& scene = scene_;
    if (!scene.sheets) scene.sheets = std::make_unique<Catalogue>(scene);
    scene.tabs = std::make_unique<Tabs>(scene);
    swipe = std::make_unique<Swipe>(scene);
    scene.statusBar = std::make_unique<StatusBar>(scene);
    backdrop = std::make_unique<Backdrop>(scene);
    floorTap = std::make_unique<FloorTap>(scene);

    boss = std::make_unique<Boss>(scene);
    speechBubble = std::make_unique<SpeechBubble>(scene);
    powerUps = std::make_unique<PowerUps>(scene);
    powerUps->createPowerUpItems();
    bossAnim = std::make_unique<BossAnim>(scene);
    harvest = std::make_unique<Harvest>(scene);

    for (Ref<Group>* own : {&itemPickGroup, &workerGroup, &productGroup, &productCounterGroup, &itemGroup})
        *own = scene.layers.people->group();
    handGroup = scene.layers.covers->group();
    workLoop = std::make_unique<WorkLoop>(scene);
    workLoop->rebuildWorkers();

    orderBoard = std::make_unique<OrderBoard>(scene);
    employeeBoard = std::make_unique<EmployeeBoard>(scene);
    incidents = std::make_unique<Incidents>(scene);
    levels = std::make_unique<Levels>(scene);
    bonusJob = std::make_unique<BonusJob>(scene);
    tabSwitch = std::make_unique<TabSwitch>(scene);
    factorySwitch = std::make_unique<FactorySwitch>(scene);
    gymDoor = std::make_unique<GymDoor>(scene);
    tutorials = std::make_unique<Tutorials>(scene);
    reminders = std::make_unique<Reminders>(scene);
}

void Floor::dressAnew() {
    scene_.statusBar->setupFactoryButton();
    scene_.tabs->setupFactoryIconSprites();
    backdrop->setupDecorations();
    boss->setupBossSprites();
    powerUps->createPowerUpItems();
    orderBoard->createOrderBoardProduct();
    speechBubble->setupSpeechBubbleSprites();
    employeeBoard->createEmployeeBoardHead();
    for (int table = 1; table <= tablesPerFactory; ++table) {
        workers[table]->updateSprites();
        workers[table]->updateToolSprite();
        workLoop->createWorkItem(table);
    }
}
