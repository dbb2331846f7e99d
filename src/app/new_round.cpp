/*
 * Begins another round once the trophy is bought. startNewRound() leaves the gym and the factory,
 * resets the records, and builds the floor from them before any sound or announcement.
 * announceTrophy() then brings tasks and daily bank up to date, saves, and reports the trophy with
 * the time played.
 */
#include "app/new_round.h"

#include <string>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/reminders.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "game/new_round.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "management/management.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/network_time.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr Seconds hour = 3600;

/** The whole floor makes noise when it begins; the trophy is heard last. */
void playFirstNotes(Scene& scene) {
    // What still sounds is silenced before the tune begins, so that the old round does not ring
    // into the new one.
    scene.stage.audio.stop(0);
    scene.sounds->rewind();
    scene.sounds->playTune(Tune::work);
    scene.sounds->play(scene.sounds->blingSound2);
}

/** Other factory sets, other tools, perhaps golden robots. */
void dressAnew(Scene& scene) {
    scene.sheets->setupWorkers();
    scene.sheets->setupToolSprites();
    scene.sheets->setupProductSprites();
    scene.sheets->setupBossSprites();
    scene.floor->backdrop->setWallDecors();
    scene.floor->dressAnew();
    scene.management->updateSprites();
}

// Belongs after resetUniverse(), so that the floor is dressed for the new round and not for the
// one just left.
void showFreshFloor(Scene& scene) {
    scene.floor->incidents->clear();
    scene.floor->tutorials->removeTutorials();
    scene.game.currentFactory = 1;
    dressAnew(scene);
    scene.floor->orderBoard->selectNextProduct(scene.game.currentFactory);
    scene.floor->factorySwitch->enterFactory(scene.game.currentFactory);
    scene.floor->tabSwitch->selectTab(floorTab);
    // Work begins only after the product is chosen, the factory entered and the floor's tab
    // selected.
    scene.floor->workLoop->startFactoryWork();
}

}  // namespace

void startNewRound(Scene& scene) {
    Game& game = scene.game;
    // The reset below gives up the round in play, so without a bought trophy nothing at all is
    // touched.
    if (!game.trophyBought) return;
    // Gym, earnings and factory are left while the records are still those of the old round; the
    // reset comes after them.
    if (inGym(game)) scene.floor->gymDoor->returnFromGym();
    scene.rewards->closeEarnings();
    scene.floor->factorySwitch->leaveFactory();
    resetUniverse(game, scene.now());
    showFreshFloor(scene);
    scene.floor->boss->wakeUp();
    scene.floor->reminders->updateTimeCounters();
    scene.statusBar->settleBills();
    playFirstNotes(scene);
    announceTrophy(scene);
}

void announceTrophy(Scene& scene) {
    const Game& game = scene.game;
    const int trophies = static_cast<int>(trophiesWon(game));
    // Without a start time the game counts as played for no time.
    const Seconds played = scene.now() - game.startTime.value_or(scene.now());
    scene.taskGrew(Task::trophies);
    scene.taskGrew(Task::robots);
    scene.rewards->checkDailyBank();
    // Saved after the tasks and the daily bank have been dealt with, so that the save comes after
    // what they change.
    scene.saver->saveNow();
    // The time is told in whole hours: 7200 seconds give time_played:2.
    report(scene, Milestone{"Trophy_" + std::to_string(trophies),
                            "time_played:" + std::to_string(static_cast<int>(roundHalfUp(played / hour)))});
    // The network is asked only while its time is not yet at hand.
    if (!game.networkTimeAvailable) scene.networkTime->checkTime();
}
