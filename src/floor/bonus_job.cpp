/*
 * Takes a bonus job from offer to payment. Starting one moves the player to the job's factory,
 * clears its tables for the ordered product and saves; finishing it pays first and shows the bills
 * afterwards. The game's status, factory and product number hold the job, so a running one can be
 * resumed from them alone. The bills' flight is a chain of callbacks that ends in landBills(),
 * where the floor gets its next product.
 */
#include "floor/bonus_job.h"

#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/harvest.h"
#include "floor/order_board.h"
#include "floor/tab_switch.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/job_offer.h"
#include "game/orders.h"
#include "game/saver.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

// The bills rise from the order board, upright, and fly to the player's others
constexpr double billsRise = 64;
constexpr double billsGrow = 1.4;
constexpr double upright = -32;  // degrees
const Pace rise{.time = 300, .ease = Ease::inQuad};
const Pace flight{.time = 200, .ease = Ease::inQuad};

}  // namespace

BonusJob::BonusJob(Scene& scene) : View(scene.stage), scene_(scene) {
    listen(scene.countdownEnded, [this](Countdown kind) {
        if (kind == Countdown::bonusJob) offerBonusJob(scene_.game);
    });
    scene.counters[Countdown::bonusJob] =
        std::make_unique<TimeCounter>(scene, scene.layers.pages, Countdown::bonusJob);
    scene.counter(Countdown::bonusJob).hide();
}

// Two paths share this method. A fresh start harvests, marks the job as running, empties the
// tables and saves; a resumed job gets its product back and its factory shown, and the progress on
// its tables stays.
void BonusJob::startBonusJob(bool now) {
    Game& game = scene_.game;
    const int factory = game.bonusJobFactory;
    if (game.bonusJobAvailableStatus == JobStatus::none) return;
    if (game.bonusJobAvailableStatus == JobStatus::running) now = false;  // who starts it again goes there
    if (now) {
        scene_.floor->factorySwitch->changeFactory(factory);
        // What lies on the tables is paid first. If it can't be taken, the boss says why, and the offer
        // stays.
        if (game.currentFactory != factory || !scene_.floor->harvest->harvestProducts(HarvestType::bonusJob))
            return;
        // Set after the harvest: harvests of a running job count for it and pay no coins, which
        // would cost the player what lay there before.
        game.bonusJobAvailableStatus = JobStatus::running;
    }
    // The product is set before the tables are cleared and the factory is shown, so that both find
    // the new one.
    game.factory[factory].currentProductId = game.bonusJobId;
    if (now) clearTables();
    scene_.floor->factorySwitch->changeFactory(factory);
    if (!now) return;
    scene_.floor->tabSwitch->selectTab(floorTab);
    scene_.floor->workLoop->refreshFloor();
    scene_.sounds->play(scene_.sounds->blingSound2);
    scene_.saver->saveGame();
}

/** Everybody is awake and begins anew. */
void BonusJob::clearTables() {
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene_.floor->workers[table];
        worker.removeReadyProducts();
        worker.wakeUp();
        worker.changeWorker();
        scene_.floor->items[table]->progress = 0;
        scene_.floor->items[table]->renew();
    }
}

/** The bills are the player's at once; only his eyes wait for them. */
void BonusJob::completeBonusJob() {
    // Read before the payment and handed along the flight, so that the landing still knows which
    // factory the job belonged to.
    const int factory = scene_.game.bonusJobFactory;
    scene_.floor->workLoop->stopCurrentFactoryWork();
    payBonusJob(scene_.game);
    // Matched by land() in landBills(), which is reached even if there are no bills to fly.
    underway_.fly(bonusJobBills);
    clearTables();
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene_.floor->workers[table];
        worker.harvestText->alpha = 0;
        worker.initReady = false;  // until the bills have arrived
        if (employed(worker.slot())) worker.eventCompletedStance();
    }
    scene_.sounds->playOnFloor(scene_.sounds->blingSound);
    scene_.counter(Countdown::bonusJob).resetTimer();
    flyBills(factory);
    scene_.taskGrew(Task::bonusJobs);
    scene_.saver->saveGame();
    completed();
}

// Takes the bill stack from the order board and flies it in two legs, 300 and then 200
// milliseconds. Without a stack it lands at once, so the steps after the flight still happen.
void BonusJob::flyBills(int factory) {
    const Layout& l = scene_.layout;
    flyingBills_ = scene_.floor->orderBoard->bonusJobRewardBillStack;
    scene_.floor->orderBoard->bonusJobRewardBillStack = {};  // the next job gets new ones
    if (!flyingBills_) return landBills(factory);
    scene_.layers.flyers->insert(flyingBills_);
    tween(flyingBills_,
          {.y = flyingBills_->y - billsRise * l.scalerY,
           .scaleX = billsGrow,
           .scaleY = billsGrow,
           .rotation = upright},
          rise, [this, factory] {
              // Looked up when the rise is over, so that the second leg aims at where the counter
              // is by then.
              const Point bills = scene_.statusBar->bill->bounds().middle();
              tween(flyingBills_, {.x = bills.x, .y = bills.y, .scaleX = 1, .scaleY = 1}, flight,
                    [this, factory] { landBills(factory); });
          });
}

void BonusJob::landBills(int factory) {
    flyingBills_.remove();
    scene_.sounds->playOnFloor(scene_.sounds->cashSound);
    underway_.land();
    // The sound and the landing above are due wherever the player is; the steps below would change
    // the floor of a factory he isn't in.
    if (scene_.game.currentFactory != factory) return;  // he has gone on
    scene_.floor->factorySwitch->changeFactory(factory, true);
    scene_.floor->orderBoard->selectNextProduct(factory);
    scene_.floor->workLoop->refreshFloor();
    scene_.floor->bossAnim->talk->bills(bonusJobBills);
}
