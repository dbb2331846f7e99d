#include "scene/scene.h"

#include "device/device.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/incidents.h"
#include "floor/worker.h"
#include "main/loading_screen.h"
#include "main/network_time.h"
#include "main/saver.h"
#include "menu/quit_dialog.h"
#include "menu/terms_dialog.h"
#include "production/bonus_job.h"
#include "production/factory_switch.h"
#include "production/floor_tap.h"
#include "production/gym_door.h"
#include "production/harvest.h"
#include "production/levels.h"
#include "production/order_board.h"
#include "production/power_ups.h"
#include "production/reminders.h"
#include "production/sounds.h"
#include "production/tab_switch.h"
#include "production/tutorials.h"
#include "production/work_loop.h"
#include "scene/backdrop.h"
#include "scene/boss.h"
#include "scene/catalogue.h"
#include "scene/speech_bubble.h"
#include "scene/status_bar.h"
#include "scene/swipe.h"
#include "scene/tabs.h"
#include "text/special_font.h"
#include "text/time_counter.h"

Scene::Scene(Game& game_, stage::Stage& stage_, device::Device& device_)
    : game(game_),
      stage(stage_),
      device(device_),
      layout(layoutFor(device_.profile)),
      timers(stage_.schedule) {}

Scene::~Scene() = default;

/** In the order in which the views need each other; later ones are drawn above earlier ones. */
void Scene::assemble() {
    if (!sounds) sounds = std::make_unique<Sounds>(*this);
    if (!sheets) sheets = std::make_unique<Catalogue>(*this);
    tabs = std::make_unique<Tabs>(*this);
    swipe = std::make_unique<Swipe>(*this);
    if (!game.isApple) quitDialog = std::make_unique<QuitDialog>(*this);
    statusBar = std::make_unique<StatusBar>(*this);
    backdrop = std::make_unique<Backdrop>(*this);
    statusBar->group->toFront();
    floorTap = std::make_unique<FloorTap>(*this);
    statusBar->updateMoneyCount();

    boss = std::make_unique<Boss>(*this);
    speechBubble = std::make_unique<SpeechBubble>(*this);
    powerUps = std::make_unique<PowerUps>(*this);
    powerUps->createPowerUpItems();
    bossAnim = std::make_unique<BossAnim>(*this);
    harvest = std::make_unique<Harvest>(*this);

    itemPickGroup = stage.root()->group();
    workerGroup = stage.root()->group();
    itemGroup = stage.root()->group();
    handGroup = stage.root()->group();
    productCounterGroup = stage.root()->group();
    workLoop = std::make_unique<WorkLoop>(*this);
    workLoop->rebuildWorkers();
    productGroup = stage.root()->group();
    productCounterGroup->toFront();
    handGroup->toFront();

    orderBoard = std::make_unique<OrderBoard>(*this);
    employeeBoard = std::make_unique<EmployeeBoard>(*this);
    incidents = std::make_unique<Incidents>(*this);
    levels = std::make_unique<Levels>(*this);
    bonusJob = std::make_unique<BonusJob>(*this);
    tabSwitch = std::make_unique<TabSwitch>(*this);
    factorySwitch = std::make_unique<FactorySwitch>(*this);
    gymDoor = std::make_unique<GymDoor>(*this);
    tutorials = std::make_unique<Tutorials>(*this);
    reminders = std::make_unique<Reminders>(*this);

    tabs->group->toFront();
}
