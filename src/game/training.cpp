/*
 * Turns taps into treadmill speed and, after the day of training, speed and drinks into lasting
 * bonuses. The gym goes from idle to active with the first step of speed, and collectTraining
 * takes it from completed back to idle. Charge and tap power live in the caller's Tapping, while
 * speed, drinks and bonuses are kept in the game.
 */
#include "game/training.h"

#include <algorithm>

#include "game/countdowns.h"
#include "game/drinks.h"
#include "game/workout.h"

namespace {

constexpr int middle = 5;          // its treadmill has the speed and the level of all
constexpr double weakerBy = 0.03;  // a tap, with each speed
constexpr double lostAtFirst = 0.2;
constexpr double lost = 0.25;
constexpr double lostBySpeed = 0.05;
constexpr int percentPerSpeed = 10;

}  // namespace

int gymSpeed(const Game& game) {
    return static_cast<int>(game.gymData.currentTreadmillSpeed[middle]);
}

int topGymSpeed(const Game& game) {
    return game.gymData.treadmillLevel[middle];
}

bool treadmillsAnswer(const Game& game) {
    const GymData& gym = game.gymData;
    return gym.state != GymState::completed &&
           std::ranges::any_of(gym.selectedWorkerType, [](int type) { return type != 0; });
}

Tapped tapTreadmills(Game& game, Tapping& tapping, Seconds now) {
    GymData& gym = game.gymData;
    int speed = gymSpeed(game);
    if (speed >= topGymSpeed(game)) return Tapped::nothing;
    // From a standstill a tap counts double: with power 1 it adds 2, so 45 taps reach the full 90
    // if nothing is lost between them. After the first step the power is 0.97.
    tapping.charge += tapping.power * (speed == 0 ? 2 : 1);
    const bool faster = tapping.charge >= fullCharge;
    if (faster) {
        ++speed;
        tapping.power = 1 - weakerBy * speed;
        std::ranges::fill(gym.currentTreadmillSpeed, speed);
        if (gym.state == GymState::idle) startTraining(game, now);
    }
    // A fresh Tapping starts with `reached` at 0 while the treadmills may still be running. The
    // first tap then only brings it up to the present speed and clears the charge.
    if (speed > tapping.reached) {
        tapping.charge = 0;
        tapping.reached = speed;
    }
    // Endless drinks work only on the step from standstill to speed 1; later steps are ordinary
    // ones.
    if (!faster || speed > 1 || !gym.infiniteEnergyDrinkOwned)
        return faster ? Tapped::faster : Tapped::charged;
    gym.numberOfDrinksActive = mostDrinks;
    runAtFullSpeed(game);
    return Tapped::drunk;
}

void loseCharge(const Game& game, Tapping& tapping) {
    const int speed = gymSpeed(game);
    if (speed >= topGymSpeed(game)) return;
    // The faster they run, the more is lost: at speed 2 it is 0.35 a call, or 7 a second at twenty
    // calls. At top speed nothing is lost.
    tapping.charge = std::max(0.0, tapping.charge - (speed == 0 ? lostAtFirst : lost + lostBySpeed * speed));
}

void startTraining(Game& game, Seconds now) {
    game.gymData.state = GymState::active;
    game.gymData.gymStartTime = now;
    startPeriod(game, Countdown::gym, now);
}

std::vector<Bonus> collectTraining(Game& game) {
    GymData& gym = game.gymData;
    std::vector<Bonus> paid;
    if (gym.state != GymState::completed) return paid;
    const double earned = percentPerSpeed * gymSpeed(game) + percentPerDrink * gym.numberOfDrinksActive;
    for (int treadmill = 1; treadmill <= tablesPerFactory; ++treadmill) {
        int& runner = gym.selectedWorkerType[treadmill];
        if (runner == 0) continue;
        double& bonus = gym.workerWorkoutBonus[runner];
        // The cap cuts the last gain: with 5 left below it, somebody who earned 40 gets 5. The
        // lower bound of 0 keeps a bonus that is already above the cap from shrinking.
        const double more = std::clamp(workoutCap(game) - bonus, 0.0, earned);
        bonus += more;
        // Asked after the bonus was added and before `runner` is cleared, since it is a reference
        // to the treadmill's own entry.
        const bool best = fullyTrained(game, runner);
        if (best) runner = 0;
        paid.push_back({treadmill, static_cast<int>(more), best});
    }
    gym.state = GymState::idle;
    std::ranges::fill(gym.currentTreadmillSpeed, 0);
    gym.numberOfDrinksActive = gym.infiniteEnergyDrinkOwned ? mostDrinks : 0;
    return paid;
}
