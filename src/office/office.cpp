/*
 * Runs the comings and goings of the office: makes its screen, the tasks and the question about a
 * new round when they are wanted, and destroys them when they are done with. They ask by signal,
 * and the handlers set up here decide what follows. The ways out of the screen and of the tasks
 * lead through close(), which tells the outside either that the round goes on or, once a trophy is
 * bought, that a new one is due. Buying comes before the ceremony, so that close() has the right
 * answer however the ceremony ends.
 */
#include "office/office.h"

#include <string>

#include "floor/bonus_job.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/game.h"
#include "game/saver.h"
#include "game/tasks.h"
#include "game/trophy.h"
#include "office/office_screen.h"
#include "office/reset_dialog.h"
#include "office/tasks.h"
#include "office/trophy_stand.h"
#include "scene/game_ads.h"
#include "scene/read_ahead.h"
#include "scene/scene.h"
#include "scene/tabs.h"

Office::Office(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.office = this;
    listen(scene.taskGrew, [this](int) { checkAchievements(); });
}

// Here rather than in the header, where the types behind the unique_ptrs are only declared and
// could not be deleted.
Office::~Office() = default;

void Office::prepare() {
    firstPictures_ = readAhead(
        stage_, {"graphics/brontell_big_boss_heads1_04.png", "graphics/brontell_vault_door_03.png",
                 "graphics/brontell_big_boss_mouths_02.png",
                 scene_.layout.iPad ? "graphics/brontell_big_boss_buttons1_ipad_04.png"
                                    : "graphics/brontell_big_boss_buttons1_iphone_04.png",
                 "graphics/brontell_big_boss_eyes_01.png", "graphics/brontell_big_award_02.png",
                 "graphics/brontell_big_boss_hands_03.png", "graphics/brontell_big_boss_wall1_01.png",
                 "graphics/brontell_big_boss_table1_02.png", "graphics/brontell_factory_cards_01.png",
                 "graphics/brontell_big_boss_desk_01.png", "graphics/brontell_trophy_stand_01.png"});
    const Frames rims = trophyRims(stage_);
    // The rim's sheet is looked up by the next trophy's number; where there is none under that
    // number, nothing more is read ahead.
    if (const auto* next = rims.find(std::to_string(nextTrophy(scene_.game).trophy))) {
        stage_.prepare(next->sheet);
        firstPictures_.push_back(next->sheet);
    }
}

void Office::open() {
    // A second call must not replace a screen in use, with its chosen tab and perhaps a ceremony.
    if (screen) return;
    screen = std::make_unique<OfficeScreen>(scene_);
    scene_.overlays.bank = screen->screen.group;
    listen(screen->closeWanted, [this] { close(); });
    listen(screen->jobWanted, [this] { startJob(); });
    listen(screen->trophyWanted, [this] { askToBeginAnew(); });
    listen(screen->ceremonyOver, [this] { close(); });
    scene_.game.bankNotificationPending = false;
}

void Office::openTasks() {
    if (tasks) return;
    countPeopleMet(scene_.game);
    tasks = std::make_unique<Tasks>(scene_);
    scene_.overlays.tasks = tasks->screen.group;
    listen(tasks->closeWanted, [this] { leaveTasks(); });
}

/** Who has collected something may be shown an advertisement. */
void Office::leaveTasks() {
    // Read before close(), which destroys the tasks.
    const bool collected = tasks->rewardsCollectedAtThisView;
    close();
    if (collected && !scene_.game.interstitialAdsDisabled) scene_.gameAds->showInterstitialAd();
}

void Office::checkAchievements() {
    countPeopleMet(scene_.game);
}

void Office::askToBeginAnew() {
    resetDialog = std::make_unique<ResetDialog>(scene_, screen->tabsTop());
    scene_.overlays.resetDialog = resetDialog->screen.group;
    listen(resetDialog->cancelled, [this] { resetDialog.reset(); });
    listen(resetDialog->agreed, [this] {
        resetDialog.reset();
        showResetAnimation();
    });
}

void Office::close() {
    if (!screen && !tasks) return;
    tasks.reset();
    resetDialog.reset();
    screen.reset();
    if (!scene_.game.trophyBought) return closed();
    newRoundDue();
}

void Office::back() {
    if (tasks)
        leaveTasks();
    else if (resetDialog)
        resetDialog.reset();
    else if (screen && !screen->celebrating())
        close();
}

void Office::showResetAnimation() {
    // buyTrophy() stands last, so that nothing is bought without a screen to celebrate on or while
    // a ceremony is already running.
    if (!screen || screen->celebrating() || !buyTrophy(scene_.game, scene_.now())) return;
    scene_.saver->saveNow();
    screen->beginCeremony();
    celebrating();
}

/** On the floor the player sees it begin, or hears from the boss why it can't. */
void Office::startJob() {
    close();
    scene_.floor->tabSwitch->selectTab(floorTab);
    scene_.floor->bonusJob->startBonusJob(true);
}
