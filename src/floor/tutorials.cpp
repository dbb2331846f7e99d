/*
 * Leads a beginner with a pointing hand through tapping, hiring and swiping. Each lesson is a
 * chain of steps: a step reads the game, moves the hand and books the next one on tutorialTimer.
 * The steps use the hand unchecked, which holds because removeTutorials drops it and cancels both
 * timers together. The waker is a second hand outside that chain, taken away while the first is
 * seen. The order board's hint borrows the first hand and the same timer, and its flag keeps the
 * other lessons out until it is removed.
 */
#include "floor/tutorials.h"

#include <algorithm>
#include <limits>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/start_logo.h"
#include "floor/tab_switch.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

// How many products were harvested
constexpr int toRest = 12;  // once, for a moment: perhaps he goes on by himself
constexpr int enoughTaps = 13;
constexpr int toLeave = 25;

constexpr int manyProducts = 8;
constexpr Point home{0.75, 0.75};  // of the screen
constexpr double headSide = 0.15;
constexpr double bossTie = 0.72;  // of his height: the finger leaves his face free

// Milliseconds: from step to step, and how long the ring spreads
constexpr int afterTitle = 2000;
constexpr int soon = 1000;
constexpr int later = 2000;
constexpr int floorBeat = 150;
// Just under floorBeat, so a ring has spread before the next one starts; the boss's 280 in 300
// likewise.
constexpr double floorRing = 140;
constexpr int bossBeat = 300;
constexpr double bossRing = 280;
constexpr double slowRing = 800;
constexpr int clickerBeat = 300;
constexpr double fade = 150;
constexpr double pauseFade = 200;

// The swipe, from the right to the left
constexpr int swipeBeat = 1300;
constexpr int reminder = 8;  // swipes at a start: he may have been there, and gone back to earn a wage
constexpr double swipeTime = 1000;
constexpr double swipeFadeIn = 50;
constexpr double swipeFadeOut = 100;

constexpr double fromAbove = 180;  // degrees
constexpr double towardsBoard = -20;

}  // namespace

Tutorials::Tutorials(Scene& scene) : View(scene.stage), scene_(scene) {
    listen(scene.floor->tabSwitch->selected, [this](int tab) { tabChanged(tab); });
    listen(scene.floor->factorySwitch->leaving, [this] { startLogo.reset(); });
    listen(scene.stage.acted, [this] {  // whoever hires somebody, or is in the gym, isn't led away
        if (hand && (scene_.overlays.recruitScreen->visible || inGym(scene_.game))) hand->hide();
        teachWaking();
    });
}

Tutorials::~Tutorials() = default;

void Tutorials::showTutorial() {
    const Game& game = scene_.game;
    if (game.numberOfWorkers == 1) return begin(Lesson::floor);
    if (factoriesOpen(game) == 2 && std::ranges::none_of(game.factory[2].workerStats, employed))
        swipe(reminder);
}

// The largest int stands for no limit: at one swipe in 1.3 seconds it won't run out, so the
// player's progress ends the lesson.
void Tutorials::showSwipeTutorial() {
    swipe(std::numeric_limits<int>::max());
}

void Tutorials::swipe(int times) {
    swipesLeft_ = times;
    begin(Lesson::swipe);
}

bool Tutorials::mayTeach() const {
    const Game& game = scene_.game;
    return !autoClickerTutorial_ && trophiesWon(game) == 0 && !inEvent(game);
}

bool Tutorials::canHire() const {
    return scene_.game.money >= nextWorkerCostFirstRound[1];
}

// Starts a lesson, or tries again after 2 seconds while a screen is in the way; each try asks
// mayTeach() again. A swipe waits here only for the loading screen, since teachSwiping() itself
// passes over beats while earnings are shown.
void Tutorials::begin(Lesson lesson) {
    // The way to a new factory can wait until the night's earnings are read.
    const Overlays& over = scene_.overlays;
    const bool covered = over.collectDialog->visible || over.shareDialog->visible;
    if (!mayTeach()) return;
    if (over.loadingScreen->visible || (covered && lesson != Lesson::swipe)) {
        auto& waits = scene_.timers.firstTutorialTimer;
        // A floor lesson asked for while a swipe waits is dropped, but a swipe may replace a
        // waiting floor lesson.
        if (lesson == Lesson::floor && waits.running()) return;  // nor does it take another's place
        return waits.after(afterTitle, [this, lesson] { begin(lesson); });
    }
    if (!hand) hand = std::make_unique<PointingHand>(scene_, scene_.layers.hints);
    if (lesson == Lesson::swipe) return teachSwiping();
    next(canHire() ? soon : later, Lesson::floor);
}

void Tutorials::next(int milliseconds, Lesson lesson) {
    scene_.timers.tutorialTimer.after(milliseconds, [this, lesson] {
        switch (lesson) {
            case Lesson::floor:
                return teachFloor();
            case Lesson::hiring:
                return teachHiring();
            case Lesson::swipe:
                return teachSwiping();
        }
    });
}

// The order decides: coins for a second worker lead to hiring; 25 harvests end the tapping;
// another tab, an event or a sleeper hides the hand for a second; from 12 harvests on there is one
// pause of 2 seconds. What is left is a tap.
void Tutorials::teachFloor() {
    if (canHire()) return teachHiring();
    const Game& game = scene_.game;
    const Worker& worker = *scene_.floor->workers[middleTable];
    const double harvested = game.achievementProgress[Task::harvests];
    if (harvested >= toLeave) {
        hand->fadeOut(fade);
        return next(later, Lesson::hiring);
    }
    const bool away = game.selectedTab != floorTab || inEvent(game);
    if (away || mustWake()) {
        // Read before hide(), because the waker appears without delay where this hand was seen.
        // The hiding must come before teachWaking(), which shows no waker beside a visible hand.
        const bool shown = hand->hand->shown();
        hand->hide();
        teachWaking(shown);
        return next(soon, Lesson::floor);
    }
    if (harvested >= toRest && !rested_ && !worker.tableFull()) {
        rested_ = true;
        hand->fadeOut(fade);
        return next(later, Lesson::floor);
    }
    teachTapping(worker);
}

/** On the floor until the table is full, then on the boss until he takes the products. */
void Tutorials::teachTapping(const Worker& worker) {
    const bool enough = scene_.game.achievementProgress[Task::harvests] > enoughTaps && rested_;
    const bool rests = worker.slot().isSleeping || worker.slot().readyCount > manyProducts || enough;
    // The hand rests while he sleeps, while nine or more products lie ready, or from 14 harvests
    // on if the pause was taken. A full table outranks all three, since then the boss is to be
    // tapped.
    if (!worker.tableFull() && rests) {
        hand->fadeOut(pauseFade);
        return next(later, Lesson::floor);
    }
    if (worker.tableFull())
        pointAtBoss(*hand);
    else
        hand->pointAt({home.x * stage_.screen().width, home.y * stage_.screen().height});
    hand->show();
    hand->beat(worker.tableFull() ? bossRing : floorRing);
    next(worker.tableFull() ? bossBeat : floorBeat, Lesson::floor);
}

// Ends once somebody is hired and the player is back on the floor, or when an event runs. A hire
// may use up the coins, so on the workers' tab the way back is shown even if canHire() is false.
void Tutorials::teachHiring() {
    const Game& game = scene_.game;
    const bool hired = game.numberOfWorkers > 1;
    if ((hired && game.selectedTab == floorTab) || inEvent(game)) return removeTutorials();
    if (canHire() || (hired && game.selectedTab == workersTab))
        pointToHiring();
    else
        hand->hide();  // the coins went elsewhere
    next(soon, Lesson::hiring);
}

/** To the workers' tab, there to the button, and back to the floor. */
void Tutorials::pointToHiring() {
    const Game& game = scene_.game;
    if (!scene_.overlays.management) return hand->hide();  // nobody can be hired yet
    hand->show();
    if (game.selectedTab != workersTab) {
        pointAtTab(workersTab);
    } else if (game.numberOfWorkers > 1) {
        pointAtTab(floorTab);
    } else {
        hand->pointAt(hireButton->bounds().middle());
        if (!hireButton) hand->hide();
    }
    hand->beat(slowRing);
}

// Ends when the player is beyond the first factory, has a third one open or a trophy, or when no
// swipes are left. Of eight, the last leaves the count at 0, and the beat after it clears up.
void Tutorials::teachSwiping() {
    const Game& game = scene_.game;
    const bool found = game.currentFactory > 1 || factoriesOpen(game) > 2 || swipesLeft_ == 0;
    if (found || trophiesWon(game) > 0) return removeTutorials();
    hand->hide();
    // Booked before the check below, so a covered beat is skipped without ending the lesson, and
    // costs no swipe.
    next(swipeBeat, Lesson::swipe);
    const bool covered = scene_.overlays.collectDialog->visible || powerUpRuns(scene_.game);
    if (covered || game.selectedTab != floorTab) return;

    --swipesLeft_;
    const double width = stage_.screen().width;
    hand->pointAt({home.x * width, stage_.screen().height / 2});
    hand->hand->show("1");
    hand->show();
    hand->hand->alpha = 0;
    // Half a screen to the left: on a width of 800 the finger goes from 600 to 200. It is opaque
    // after 50 ms, fades from 900 to 1000, and 300 ms pass before the next beat.
    tween(hand->hand, {.x = hand->hand->x - width / 2}, {.time = swipeTime, .ease = Ease::outQuad});
    tween(hand->hand, {.alpha = 1}, {.time = swipeFadeIn});
    tween(hand->hand, {.alpha = 0}, {.time = swipeFadeOut, .delay = swipeTime - swipeFadeOut});
}

void Tutorials::pointAtTab(int tab) {
    const Bounds bounds = scene_.tabs->tabs[static_cast<std::size_t>(tab)]->bounds();
    hand->pointAt({bounds.middle().x, bounds.yMin + bounds.height() / 4}, fromAbove);
}

void Tutorials::pointAtBoss(PointingHand& pointing) {
    const Bounds boss = scene_.floor->boss->body->bounds();
    pointing.pointAt({boss.middle().x, boss.yMin + bossTie * boss.height()});
}

/** An absence has put him to sleep, and the player has never woken him. Only the way to hire somebody goes
    first. */
bool Tutorials::mustWake() const {
    const Game& game = scene_.game;
    return !game.wakingLearned && mayTeach() && (game.numberOfWorkers > 1 || !canHire()) &&
           scene_.floor->workers[middleTable]->slot().isSleeping &&
           coveredBy(game, game.currentFactory) == 0 &&
           game.incidents[Incident::resignation].activeFactory != game.currentFactory;
}

// Judges the waker afresh on each call and drops it unless the floor is in plain view and the
// other hand is hidden. An existing waker is only moved, so repeated calls don't restart its
// delayed fade.
void Tutorials::teachWaking(bool atOnce) {
    const Game& game = scene_.game;
    const bool seen = game.selectedTab == floorTab && game.uiActive && !game.selectionMode && !inGym(game) &&
                      !scene_.overlays.open();
    if (!seen || !mustWake() || (hand && hand->hand->shown())) return waker.reset();
    if (!waker) {
        waker = std::make_unique<PointingHand>(scene_, scene_.layers.hints);
        waker->tap();
        waker->show();
        if (!atOnce) {
            waker->hand->alpha = 0;
            tween(waker->hand, {.alpha = 1}, {.time = fade, .delay = later});
        }
    }
    const Worker& sleeper = *scene_.floor->workers[middleTable];
    if (sleeper.tableFull()) return pointAtBoss(*waker);
    const Bounds head = sleeper.head->bounds();  // from the side, so that he is seen waking up
    waker->pointAt({head.xMax - headSide * head.width(), head.middle().y});
}

// Does nothing while the order board's hint is up, so the end of a lesson can't take that away. A
// waiting begin() is cancelled too, or it would bring the hand back.
void Tutorials::removeTutorials() {
    if (autoClickerTutorial_) return;
    scene_.timers.firstTutorialTimer.cancel();
    scene_.timers.tutorialTimer.cancel();
    hand.reset();
}

// The flag goes up after removeTutorials(), which would otherwise return early and leave the old
// steps booked. The repeated show() brings the hand back if something hid it between two beats.
void Tutorials::showAutoClickerTutorial() {
    removeTutorials();
    autoClickerTutorial_ = true;
    hand = std::make_unique<PointingHand>(scene_, scene_.layers.hints);
    hand->show();
    tabChanged(scene_.game.selectedTab);
    hand->beat(slowRing);
    scene_.timers.tutorialTimer.every(clickerBeat, [this] {
        hand->show();
        hand->beat(slowRing);
    });
}

void Tutorials::removeAutoClickerTutorial() {
    if (!autoClickerTutorial_) return;
    autoClickerTutorial_ = false;
    removeTutorials();
}

// Under the order board's hint the hand leads from another tab to the floor, and there to the
// board. Otherwise it is hidden until a step of its lesson shows it again.
void Tutorials::tabChanged(int tab) {
    if (startLogo) startLogo->picture->visible = tab == floorTab;
    if (!hand) return;
    if (!autoClickerTutorial_) return hand->hide();
    tab == floorTab ? pointAtOrderBoard() : pointAtTab(floorTab);
}

void Tutorials::pointAtOrderBoard() {
    const auto& board = scene_.floor->orderBoard->texture;
    // It may still be on its way back.
    const double slid = scene_.floor->orderBoard->group->x - scene_.floor->orderBoard->group.rest.x;
    const Bounds bounds = board->bounds();
    // Taking slid off aims at where the board comes to rest: one still 40 to the right of that
    // place gets a point 40 further left than its present bounds say.
    hand->pointAt({bounds.xMax - slid - bounds.width() / 4, bounds.middle().y}, towardsBoard);
}

void Tutorials::greet(int milliseconds) {
    if (!scene_.game.firstTimeStart) return;
    after(milliseconds, [this] {
        Game& game = scene_.game;
        if (game.startLogoShown || game.selectedTab != floorTab) return;
        // Set before the language is asked, so the greeting counts as done in other languages too.
        // A player off the floor at that moment leaves it unset.
        game.startLogoShown = true;
        if (game.locale == "EN") showStartLogo();
    });
}

void Tutorials::showStartLogo() {
    startLogo = std::make_unique<StartLogo>(scene_, [this] {
        startLogo.reset();
        for (int table = 1; table <= tablesPerFactory; ++table) scene_.floor->workers[table]->cheer();
        scene_.floor->bossAnim->talk->end();
        scene_.floor->bossAnim->animateBoss();
        scene_.floor->boss->showMood("happy");
    });
}
