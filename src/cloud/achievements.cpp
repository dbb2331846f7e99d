/*
 * Signs the player in to the phone's game network and reports reached milestones to it. signIn()
 * leads to answer(), which notes the login in Game and, on success, has load() fetch the network's
 * list. take() marks in completed_ what that list holds as completed, then checks all rows, and
 * checkRow() passes over the marked ones.
 */
#include "cloud/achievements.h"

#include <algorithm>

#include "device/device.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "scene/game_ads.h"
#include "scene/scene.h"

namespace {

constexpr int openingDelay = 1000;  // milliseconds
constexpr int openingDelayOnComputers = 150;
constexpr int secondLookDelay = 4000;
constexpr int musicDelay = 300;       // after the network's own screen
constexpr Seconds patience = 15;      // for the answer to a sign-in
constexpr Seconds signInLasts = 180;  // where the phone has lost the player meanwhile
// 43200 seconds. In resume() it is also the absence after which a player who wasn't signed in is
// tried again.
constexpr Seconds listLasts = 12 * 3600;

}  // namespace

Achievements::Achievements(Scene& scene) : View(scene.stage), scene_(scene) {}

bool Achievements::offered() const {
    return !scene_.game.amazonBuild;
}

void Achievements::open() {
    if (!offered()) return;
    opening_.after(scene_.game.gpPC ? openingDelayOnComputers : openingDelay, [this] {
        const Game& game = scene_.game;
        // Off Apple the player is asked only at a first start without a harvest; others are signed
        // in without a question, if the phone can do it.
        const bool newPlayer = game.firstTimeStart && game.achievementProgress[Task::harvests] == 0;
        signIn(game.isApple || newPlayer);
    });
}

void Achievements::resume(Seconds away) {
    if (!offered()) return;
    if (away > patience) answerDue_.cancel();
    if (scene_.game.isApple) return catchUp(away > listLasts);
    const bool wasIn = scene_.game.googlePlayLoginDone;
    const bool holds = wasIn && scene_.device.gameNetwork.signedIn();
    if (holds && away > listLasts) load(false);
    // Whoever was signed in and no longer is gets another try after 180 seconds, whoever wasn't
    // after 12 hours: an absence of 300 seconds is enough for the first, not for the second.
    if (!holds && away > (wasIn ? signInLasts : listLasts)) signIn(false);
}

void Achievements::catchUp(bool ask) {
    if (scene_.game.isApple && !scene_.game.loggedIntoGC && !answerDue_.running()) signIn(ask);
}

void Achievements::signIn(bool ask) {
    if (!offered()) return;
    // Nothing happens when this runs out. Only whether it is running matters: catchUp() takes that
    // for a sign-in under way.
    answerDue_.after(1000 * patience, [] {});
    scene_.device.gameNetwork.signIn(ask,
                                     whileHere([this, ask](device::SignIn result) { answer(ask, result); }));
}

void Achievements::answer(bool asked, device::SignIn result) {
    Game& game = scene_.game;
    // A reference, so that the assignment below changes Game itself. Off Apple,
    // Account::connected() reads the same field.
    bool& in = game.isApple ? game.loggedIntoGC : game.googlePlayLoginDone;
    const bool done = result == device::SignIn::done;
    if (!done && in && scene_.device.gameNetwork.signedIn()) return;  // an earlier attempt was overtaken
    answerDue_.cancel();
    in = done;
    // Told before the list is asked for, so listeners know of the login, or its loss, while
    // completed_ is still as it was.
    changed();
    if (done) return load(true);
    // Whoever was asked has said no; Apple's players were asked at the start.
    if (result == device::SignIn::needsPlayer && !asked && !game.isApple) signIn(true);
}

void Achievements::load(bool afterSignIn) {
    scene_.device.gameNetwork.load(whileHere([this, afterSignIn](const List& list) {
        take(list);
        if (afterSignIn) signedIn();
    }));
}

void Achievements::take(const List& list) {
    // Off Apple a load without a list ends here. On Apple phones the rows are checked all the
    // same, with no new marks.
    if (!list && !scene_.game.isApple) return;
    for (int row = 1; list && row <= numberOfAchievements; ++row) {
        const device::Achievement done{achievementId(scene_.game, row), true};
        const auto same = [&done](const device::Achievement& one) {
            return one.completed && one.id == done.id;
        };
        if (std::ranges::any_of(*list, same)) completed_[static_cast<std::size_t>(row)] = true;
    }
    check(1, numberOfAchievements);
}

void Achievements::show() {
    const Game& game = scene_.game;
    if (!offered()) return;
    if (!game.isApple && !game.googlePlayLoginDone) return signIn(true);
    if (game.isApple) return scene_.device.gameNetwork.showAchievements({});
    // The music stops before the network's screen opens, and is asked to resume 300 milliseconds
    // after that screen reports back.
    stage_.audio.stop(0);
    scene_.device.gameNetwork.showAchievements(
        whileHere([this] { music_.after(musicDelay, [this] { scene_.gameAds->delayedMusicResume(); }); }));
}

void Achievements::reset() {
    if (scene_.game.isApple) scene_.device.gameNetwork.reset();
}

void Achievements::check(int first, int last) {
    if (!offered()) return;
    for (int row = first; row <= last; ++row) checkRow(row);
}

void Achievements::checkStaff() {
    // Checked only while the floor is full, so that a hiring on a half-empty floor can't start the
    // second look in checkRow().
    if (floorFull()) check(achievement::fullFactory);
    check(achievement::twoFactoriesFull, achievement::fourFactoriesFull);
    check(achievement::allFactoriesFull);
}

void Achievements::checkRow(int row) {
    if (completed_[static_cast<std::size_t>(row)]) return;
    if (achievementReached(scene_.game, row, floorFull())) return unlock(row);
    // Whoever has filled all factories has filled one, though they stand empty in a new round.
    if (row != achievement::fullFactory || scene_.game.isApple) return;
    // The mark for all factories is read four seconds later: by then a later row of the same pass,
    // or a list that has come, may have set it.
    secondLook_.after(secondLookDelay, [this] {
        if (completed_[achievement::allFactoriesFull]) unlock(achievement::fullFactory);
    });
}

void Achievements::unlock(int row) {
    scene_.device.gameNetwork.unlock(achievementId(scene_.game, row));
    // Marked without waiting for the list, because the second look in checkRow() reads this mark.
    // From then on checkRow() passes over the row.
    if (row == achievement::allFactoriesFull && !scene_.game.isApple)
        completed_[achievement::allFactoriesFull] = true;
}

bool Achievements::floorFull() const {
    // The floor must stand before a row is checked, as checkRow() comes here for unmarked rows. A
    // table without a worker, or with one who isn't employed, makes the floor not full.
    const auto& workers = scene_.floor->workers;
    for (int slot = 1; slot <= tablesPerFactory; ++slot)
        if (!workers[slot] || !employed(workers[slot]->slot())) return false;
    return true;
}
