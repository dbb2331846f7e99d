/*
 * Hands out the extras around the factory floor: caught presents and their dialogs, the list of
 * earnings with its doubling video, the daily bank and the confetti. open() creates the flying
 * rewards and the confetti and connects the floor's signals, so it has to run before any method
 * that uses those two pointers. A null dialog, bank or earnings pointer means that it is closed,
 * and the other methods steer by that. Answers about a video may come late or more than once, so
 * each payment goes by the state found on arrival: videoAsked_ and paidOnce_ for the earnings, the
 * open dialog for a present.
 */
#include "rewards/rewards.h"

#include <algorithm>
#include <string>
#include <utility>

#include "floor/bonus_job.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/incidents.h"
#include "floor/levels.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "game/daily.h"
#include "game/daily_bank.h"
#include "game/mishaps.h"
#include "game/purse.h"
#include "game/saver.h"
#include "game/standing.h"
#include "rewards/confetti_rain.h"
#include "rewards/daily_bank.h"
#include "rewards/earnings.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_box.h"
#include "rewards/mystery_box.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

// An absence that is worth a look at all factories
constexpr Seconds longAbsence = 120;
constexpr Seconds longAbsenceFromOne = 300;  // with a single factory, once it earns something
constexpr int earnsSomething = 7;            // its level

constexpr int firstBillLevel = 4;    // of a new player's first factory
constexpr int videoPatience = 7000;  // milliseconds; then a video without an answer was watched

}  // namespace

Rewards::Rewards(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.rewards = this;
}

Rewards::~Rewards() {
    // Other code reaches this object through the raw pointer that the constructor put into the
    // scene; clearing it here keeps it from dangling.
    scene_.rewards = nullptr;
}

void Rewards::open() {
    flyingReward = std::make_unique<FlyingReward>(scene_);
    confettiRain = std::make_unique<ConfettiRain>(scene_);
    celebratedIn_ = scene_.game.currentFactory;
    listen(flyingReward->presentCaught, [this](Flyer box) { openGift(box); });
    listen(scene_.floor->levels->levelReached, [this](int factory) {
        celebrate(factory);
        const Game& game = scene_.game;
        // The test is for equality, so the bill is promised when factory 1 arrives at level 4 and
        // not again at level 5, and only while no trophy has been won.
        if (trophiesWon(game) == 0 && factory == 1 && game.factory[1].factoryLevel == firstBillLevel)
            flyingReward->promise(Flyer::bill);
    });
    listen(scene_.floor->bonusJob->completed, [this] { celebrate(scene_.game.currentFactory); });
    const auto stayBehind = [this] {
        const int here = scene_.game.currentFactory;
        // exchange() stores the new factory and returns the old one. Going from 2 to 3 removes the
        // confetti, while entering 2 again lets it go on falling.
        if (std::exchange(celebratedIn_, here) != here) confettiRain->removeImmediately();
    };
    listen(scene_.floor->factorySwitch->entered, stayBehind);
    listen(scene_.floor->gymDoor->entered, stayBehind);
    listen(scene_.statusBar->earningsWanted, [this] {
        if (!inEvent(scene_.game)) showEarnings(Visit::button);
    });
    listen(scene_.floor->tabSwitch->selected, [this](int) { prepareEarnings(); });
    // Done once now and again at each choice of a tab, because the number of open factories can
    // grow in between.
    prepareEarnings();
}

void Rewards::celebrate(int factory) {
    // With the list open, the burst comes from the icon in the factory's own row; a number above
    // factoriesPerRound gets none.
    if (!earnings) {
        confettiRain->show();
    } else if (factory <= factoriesPerRound) {
        confettiRain->burst(earnings->rows[factory]->icon->bounds().middle());
    }
}

// --- All factories ---

/** The player may look at them at any time, and sees a product of each. */
void Rewards::prepareEarnings() {
    const Frames& products = scene_.sheets->products;
    for (int factory = 1; factory <= factoriesOpen(scene_.game); ++factory)
        if (const auto* row = products.find(std::to_string(factory * productsPerFactory)))
            stage_.prepare(row->sheet);
}

bool Rewards::longAway(Seconds away) const {
    const Game& game = scene_.game;
    // Both time limits are exclusive: with two factories 120 seconds are not yet long, 121 are. A
    // single factory needs more than 300 seconds and at least level 7.
    return factoriesOpen(game) > 1
               ? away > longAbsence
               : away > longAbsenceFromOne && game.factory[1].factoryLevel >= earnsSomething;
}

void Rewards::welcomeBack(Seconds away) {
    const Game& game = scene_.game;
    const bool busy =
        giftDialog || inGym(game) || game.selectionMode || scene_.floor->employeeBoard->dialogShown();
    if (longAway(away) && !busy) showEarnings(Visit::afterAbsence);
}

void Rewards::showEarnings(Visit visit) {
    const bool again = earnings != nullptr;
    // An open list stays as it is, unless the player returns from an absence; then it is built
    // anew, but not while it is watching a video.
    if (again && (earnings->watching() || visit != Visit::afterAbsence)) return;
    earnings.reset();
    // Mishaps come before the new list is built, so that it starts from their outcome. A list that
    // is merely replaced doesn't draw another one.
    if (visit == Visit::afterAbsence && !again) lookForMishaps();
    earnings = std::make_unique<Earnings>(scene_, visit == Visit::menu);
    if (visit == Visit::afterAbsence) earnings->greet();
    if (visit == Visit::menu) earnings->showIncidents();
}

void Rewards::lookForMishaps() {
    Game& game = scene_.game;
    drawMishap(game, scene_.now());
    const int factory = resignationDue(game);
    if (factory == 0) return;
    const bool here = factory == game.currentFactory;
    // If the factory on screen is the one concerned, it is left before resign() changes the game
    // and entered again afterwards. For another factory neither step is needed.
    if (here) scene_.floor->factorySwitch->leaveFactory();
    resign(game);
    if (here) scene_.floor->factorySwitch->enterFactory(factory);
}

bool Rewards::closeEarnings() {
    // Nothing open counts as closed, so callers get true; while the list is busy they get false
    // and nothing has changed.
    if (!earnings) return true;
    if (earnings->busy()) return false;
    // Read before reset(), which destroys the object that holds it.
    const bool fromMenu = earnings->fromMenu;
    earnings.reset();
    confettiRain->removeImmediately();
    scene_.game.levelingUp = false;
    scene_.floor->employeeBoard->updateEmployeeBoardVisibility();
    scene_.floor->incidents->refresh();
    if (fromMenu) {
        menuWanted();
    } else {
        scene_.floor->workLoop->refreshFloor();
        scene_.floor->bossAnim->animateBoss();
    }
    return true;
}

void Rewards::visitFactory(int factory) {
    closeEarnings();
    if (factory != scene_.game.currentFactory) scene_.floor->factorySwitch->changeFactory(factory);
    scene_.floor->tabSwitch->selectTab(floorTab);
}

void Rewards::watchForDouble() {
    videoAsked_ = true;
    // Forgets the amounts noted for an earlier video, which would otherwise be paid again by this
    // one.
    paidOnce_ = List<double>::of(factoriesPerRound);
    // The timer starts before the video is asked for, so that an answer which comes at once finds
    // it running and can cancel it. While the black rectangle is visible, silence doesn't count as
    // watched.
    if (!scene_.game.isApple)
        noAnswer_.after(videoPatience, [this] {
            if (!scene_.gameAds->fullScreenBlackRect->visible) doubleEarnings();
        });
    scene_.gameAds->showVideoAd({.videoAdType = "dailydouble",
                                 .reward = whileHere([this] { doubleEarnings(); }),
                                 .cancel = whileHere([this] { cancelDouble(); })});
}

void Rewards::paidOnce(int factory, double coins) {
    paidOnce_[factory] = coins;
}

/** Paid also when the list was closed meanwhile; and once, whoever answers. */
void Rewards::doubleEarnings() {
    // The timer and the reward callback both end up here. Whichever comes first clears the flag,
    // and the other one returns without paying.
    if (!std::exchange(videoAsked_, false)) return;
    noAnswer_.cancel();
    Game& game = scene_.game;
    useToday(game, game.dailyDoubleAdDay, game.dailyDoubleAdsLeftToday, scene_.now());
    // Three cases: coins already collected singly are paid a second time, an open list collects
    // with a factor of 2, and with the list closed the loop below pays each open factory that
    // factor itself.
    if (std::ranges::any_of(paidOnce_, [](double coins) { return coins > 0; })) return payAgain();
    if (earnings) return earnings->collect(2);
    for (int factory = 1; factory <= factoriesOpen(game); ++factory) {
        payFactory(scene_, factory, 2);
        scene_.floor->levels->checkLevelUp(factory);
    }
    scene_.statusBar->popCoins();
    scene_.saver->saveGame();
}

/** The news that it was watched came after the coins were collected. */
void Rewards::payAgain() {
    Game& game = scene_.game;
    for (int factory = 1; factory <= factoriesOpen(game); ++factory) {
        const bool here = factory == game.currentFactory;
        // The first payment has been made, so the same amount again makes the double: 500 then and
        // 500 now are 1000. Setting the entry to zero keeps it from being paid once more.
        earn(game, here ? Income::harvest : Income::absence, std::exchange(paidOnce_[factory], 0), factory);
        scene_.floor->levels->checkLevelUp(factory);
    }
    scene_.sounds->play(scene_.sounds->blingSound);
    scene_.statusBar->popCoins();
    scene_.saver->saveGame();
}

/** It may have been watched all the same, and the news of that be late. */
void Rewards::cancelDouble() {
    if (!videoAsked_) return;
    // Only the timer stops, since silence after a cancel must not count as watched. videoAsked_
    // stays set, so a reward that arrives later is still paid.
    noAnswer_.cancel();
    if (earnings) earnings->videoCancelled();
}

// --- Presents ---

void Rewards::openGift(Flyer box) {
    const Game& game = scene_.game;
    // Only a gift box decides this anew; a mystery box is handed the answer that was stored last.
    if (box == Flyer::giftBox) freeDoubleOffered_ = learnsGifts(game) && !game.doubleTutorialShown;
    if (box == Flyer::mysteryBox)
        giftDialog = std::make_unique<MysteryBox>(scene_, flyingReward->gift, freeDoubleOffered_);
    else
        giftDialog = std::make_unique<GiftBox>(scene_, flyingReward->gift, freeDoubleOffered_);
    if (flyingReward->group->visible) giftDialog->fetch(flyingReward->body());
    scene_.overlays.giftDialog = giftDialog->group;
}

void Rewards::watchForMore(std::function<void()> cancelled) {
    scene_.gameAds->showVideoAd({.videoAdType = "powerup",
                                 .reward = whileHere([this] { giveMore(); }),
                                 .cancel = std::move(cancelled)});
}

/** The news that it was watched may come late: when the present was taken, or a bill has brought all there
    is. Then it pays that bill. */
void Rewards::giveMore() {
    if (giftDialog && giftDialog->offersMore()) return giftDialog->videoWatched();
    Game& game = scene_.game;
    ++game.bills;
    // The bill just paid comes off what is owed, or closeGiftDialog() would give it back a second
    // time. 3 owed become 2, and 0 stays 0.
    game.billsOwed = std::max(0.0, game.billsOwed - 1);
    scene_.sounds->play(scene_.sounds->blingSound);
    scene_.saver->saveGame();
}

void Rewards::finishGift(PowerUp type, const PowerUpTerms& terms) {
    Game& game = scene_.game;
    // Has to come before reset(), because it asks the dialog which box it was.
    if (giftDialog && giftDialog->box == Flyer::giftBox && game.doubleTutorialShown)
        freeDoubleOffered_ = false;
    scene_.floor->tabSwitch->selectTab(floorTab);  // while the dialog is there: the floor comes back for it
    giftDialog.reset();
    scene_.floor->workLoop->refreshFloor();
    if (const auto rest = rulesOf(type).rest) scene_.counter(*rest).hide();
    // closeGiftDialog() passes none: everything is tidied up and saved, but nothing starts.
    if (type != PowerUp::none) scene_.floor->powerUps->startPowerUp(type, terms);
    scene_.saver->saveGame();
}

void Rewards::closeGiftDialog() {
    if (!giftDialog) return;
    scene_.game.bills += std::exchange(scene_.game.billsOwed, 0);
    finishGift(PowerUp::none, {});
}

// --- The bonus of the day ---

void Rewards::checkDailyBank() {
    if (inGym(scene_.game) || !bankBonusWaits(scene_.game, scene_.now())) return;
    dailyBank.reset();
    flyingReward->disappear();
    dailyBank = std::make_unique<DailyBank>(scene_, flyingReward->layer);
}

bool Rewards::bankFlies() const {
    return dailyBank != nullptr && dailyBank->flying();
}

void Rewards::bankLanded() {
    dailyBank.reset();
    checkDailyBank();  // that of a trophy may wait, too
    // Comes last, because checkDailyBank() may call disappear() on the same flyingReward.
    flyingReward->bringMegaphone();
}

void Rewards::putAway() {
    scene_.floor->incidents->finishSweep();
    flyingReward->settle();
    dailyBank.reset();
}
