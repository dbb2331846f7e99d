/*
 * Holds the workers' tab together: it builds the cards, the podium, the medal panel and the
 * recruit screen, and turns signals from the floor into calls on them. A change of tab ends in
 * show() or hide(), a change of state in refresh(), which brings the cards, the podium and the
 * panel up to date, and a change of the purse only in showPayable(). Where talk() and offerPhoto()
 * follow, they come after refresh(), since they look at what is visible by then. open() has to run
 * before the other calls, because the constructor makes none of the parts.
 */
#include "management/management.h"

#include <algorithm>
#include <utility>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/incidents.h"
#include "floor/power_ups.h"
#include "floor/swipe.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/purse.h"
#include "game/saver.h"
#include "game/standing.h"
#include "management/camera_tutorial.h"
#include "management/medal_panel.h"
#include "management/podium.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr int firstLesson = 6;  // the table at which a beginner hires somebody

constexpr double podiumTime = 200;
constexpr double podiumTimeToMenu = 300;
constexpr double dipped = 0.95;

constexpr int tapsFollow = 350;  // milliseconds in which a second press means more to come
constexpr int soundTime = 300;
constexpr int mostSounds = 4;  // at a time, where the speaker is slow

}  // namespace

Management::Management(Scene& scene) : View(scene.stage), cards(tablesPerFactory), scene_(scene) {
    scene.management = this;
}

Management::~Management() {
    // The hint goes while scene_.management still points here. Left to the destruction of the
    // members, it would end only after the pointer was cleared.
    cameraTutorial.reset();
    scene_.management = nullptr;
}

void Management::open() {
    podium = std::make_unique<Podium>(scene_);
    group = scene_.layers.cards->group();
    group->visible = false;
    // The cards and the medal panel are put into this group, so it has to exist before either is
    // made.
    cardGroup = group->group();
    makeCards();
    medalPanel = std::make_unique<MedalPanel>(scene_, cardGroup);
    recruitScreen = std::make_unique<RecruitScreen>(scene_);
    scene_.overlays.management = group;

    const Floor& floor = *scene_.floor;
    listen(floor.swipe->moving, [this](const Swipe::Follows& follows) {
        if (scene_.game.selectedTab != workersTab) return;
        follows(cardGroup);
        // The podium isn't made inside cardGroup, so it has to be moved along by itself.
        follows(podium->group);
    });
    listen(floor.tabSwitch->selected, [this](int tab) { tabSelected(tab); });
    listen(floor.tabSwitch->reselected, [this](int) { recruitScreen->close(); });
    listen(floor.workLoop->tabRefreshed, [this](int tab) {
        // While the line of applicants is shown nothing is refreshed here; recruited() does it
        // once the line is out of sight.
        if (tab != workersTab || recruitScreen->shown()) return;
        refresh();
        offerPhoto();
    });
    listen(floor.factorySwitch->leaving, [this] { leaveFactory(); });
    listen(floor.factorySwitch->entered, [this] {
        if (!shown()) return;
        refresh();
        talk();
        offerPhoto();
    });
    listen(floor.powerUps->beginning, [this] { endCameraTutorial(); });
    listen(floor.boss->photoWanted, [this] { photoTaken(); });
    listen(floor.incidents->postcardWanted, [this] { endCameraTutorial(); });
    listen(scene_.purseChanged, [this] {
        // A hidden tab needs no update, since show() refreshes everything.
        if (shown()) showPayable();
    });
}

void Management::makeCards() {
    for (int slot = 1; slot <= tablesPerFactory; ++slot)
        cards[slot] = std::make_unique<WorkerCard>(scene_, slot, cardGroup);
    // The tutorials point at a button of this very card, so they are given the new one whenever
    // the cards are made again.
    scene_.floor->tutorials->hireButton = cards[firstLesson]->hireButton;
}

void Management::tabSelected(int tab) {
    recruitScreen->close();
    const bool here = tab == workersTab;
    podium->slide(here, tab == menuTab ? podiumTimeToMenu : podiumTime);
    // Sliding out also closes an open medal dialog, and that before hide() makes the tab
    // invisible.
    medalPanel->slide(here);
    here ? show() : hide();
}

void Management::show() {
    group->visible = true;
    // Bubble wrap and letters lie before the cards as they lie before the tables.
    scene_.floor->handGroup->visible = true;
    refresh();
    talk();
    offerPhoto();
}

void Management::hide() {
    endCameraTutorial();
    group->visible = false;
}

/** Whatever was going on here has its end at once; the state is past it already. */
void Management::leaveFactory() {
    endCameraTutorial();
    recruitScreen->close();
    // Closes the medal's dialog and stops a purchase of robots that was pressed but not yet paid.
    medalPanel->settle();
    podium->settle();
    for (const auto& card : cards) card->settle();
}

void Management::refresh() {
    for (const auto& card : cards) card->refresh();
    podium->refresh();
    medalPanel->refresh();
}

/** Nobody moves for it. */
void Management::showPayable() {
    for (const auto& card : cards) card->showPayable();
    podium->showPayable();
    medalPanel->offerRobots();
    recruitScreen->showPayable();
}

/** The boss thinks aloud of the tables, unless something floats where his thoughts would be. */
void Management::talk() {
    const auto works = [](const auto& worker) { return employed(worker->slot()); };
    const bool anybody = std::ranges::any_of(scene_.floor->workers, works);
    // Reads whether the panel is visible, which the panel's refresh() decides; callers therefore
    // refresh first.
    if (medalPanel->shown() || scene_.floor->boss->isSleeping || !anybody)
        scene_.floor->bossAnim->talk->remove();
    else
        scene_.floor->bossAnim->talk->goOnWithTab();
}

void Management::recruited(int slot) {
    if (slot != 0) {
        Worker& worker = *scene_.floor->workers[slot];
        // The worker and the item on his table are made ready before the refresh below, so that
        // the cards are drawn when he already works.
        worker.initReady = true;
        worker.resetWorkerStats();
        worker.changeWorker();
        scene_.floor->items[slot]->renew();
        worker.updateAnimation();
        worker.work();
    }
    refresh();
    // The line may go out of sight because the player chose another tab; then the boss isn't asked
    // to talk about this one.
    if (shown()) talk();
    if (slot == 0) return;
    // Only after refresh(), when the card has been brought up to date for whoever now sits there.
    cards[slot]->dropIn();
    progressed();
    scene_.taskGrew(Task::discoveries);
    greetFirst();
    offerPhoto();
}

void Management::updateSprites() {
    makeCards();
    // The new cards were added after the panel and would lie over it.
    medalPanel->group->toFront();
    medalPanel->updateSprites();
    refresh();
}

void Management::complain() {
    scene_.floor->bossAnim->talk->notEnough(Currency::coins);
    scene_.statusBar->popCoins();
}

void Management::playTraining(int level) {
    // Every call takes one off again after 300 milliseconds, even a call that stays silent. Of
    // five at once four are heard, and the five that are taken off later would lead to minus one;
    // hence the limit at 0.
    after(soundTime, [this] { trainingSounds_ = std::max(0, trainingSounds_ - 1); });
    if (!scene_.game.isApple && trainingSounds_ >= mostSounds) return;
    ++trainingSounds_;
    scene_.sounds->play(scene_.sounds->powerUpSounds[level]);
}

void Management::pressed() {
    scene_.floor->floorTap->startClickingMode(tapsFollow);
}

void Management::dip(Prop<Group>& part, double time) {
    // An earlier dip must not go on beside the new one. Each ends at the size at rest, so quick
    // presses never leave the part small.
    part.anim.cancel();
    part->scale(dipped);
    part.anim = tween(part, part.rest.size(), {.time = time, .ease = Ease::inQuad});
}

/** Whoever has hired somebody knows how the game goes. */
void Management::greetFirst() {
    constexpr int withTheFirst = 2;
    const Game& game = scene_.game;
    // The count already includes the one just hired: it is 2 when a single worker was there
    // before. A trophy means that the player isn't new.
    if (trophiesWon(game) > 0 || game.numberOfWorkers != withTheFirst) return;
    // The milestone is reported once in the life of this object, but firstHired is sent whenever
    // the condition holds.
    if (!std::exchange(tutorialReported_, true))
        report(scene_, Milestone{"tutorial_completed", "complete:true"});
    firstHired();
}

/** The hint comes a moment later, when the tab has everything in its place. */
void Management::offerPhoto() {
    scene_.floor->tabSwitch->arrangeDesk();
    after(1, [this] {
        const auto comes = [](const auto& card) { return card->comes(); };
        // Judged when the moment has passed, not at the call, for a dialog may have opened or the
        // tab may have changed. Several calls may wait side by side; the first makes the hint and
        // the others find it there. If a card is still on its way nothing is tried again from
        // here, and the next call has to offer it.
        const bool offered = shown() && scene_.floor->boss->camera->visible && !scene_.overlays.open() &&
                             std::ranges::none_of(cards, comes);
        if (!offered || scene_.game.cameraTutorialShown || cameraTutorial) return;
        cameraTutorial = std::make_unique<CameraTutorial>(scene_);
    });
}

void Management::endCameraTutorial() {
    if (!cameraTutorial) return;
    cameraTutorial.reset();
}

void Management::photoTaken() {
    endCameraTutorial();
    // Only a photo sets the flag, not endCameraTutorial(), so a hint that ended with a change of
    // tab can come again. Later photos find it set and save nothing.
    if (std::exchange(scene_.game.cameraTutorialShown, true)) return;
    scene_.saver->saveGame();
}
