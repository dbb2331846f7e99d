/*
 * Counts the drinks of a training and applies their effect. Both ways in, haveDrink and buyDrinks,
 * end in drink(), which sets the count, starts an idle gym and then raises the treadmill speeds.
 * The refill's price follows from the count, so it has to be read before drink() changes it.
 */
#include "game/drinks.h"

#include <algorithm>
#include <array>

#include "game/purse.h"
#include "game/training.h"

namespace {

constexpr std::array<int, mostDrinks + 1> refillBills{3, 2, 2, 1, 1, 0};  // by those that were drunk

void drink(Game& game, int drinks, Seconds now) {
    GymData& gym = game.gymData;
    gym.numberOfDrinksActive = drinks;
    if (gym.state == GymState::idle) startTraining(game, now);
    runAtFullSpeed(game);
}

}  // namespace

DrinkRefill drinkRefill(const Game& game) {
    const int drunk = std::clamp(game.gymData.numberOfDrinksActive, 0, mostDrinks);
    // With 2 drunk a refill costs 2 bills and adds 3 * 10 = 30 percent. The clamp above keeps the
    // index inside refillBills.
    return {refillBills[static_cast<std::size_t>(drunk)], (mostDrinks - drunk) * percentPerDrink};
}

bool waitsForRunners(const Game& game) {
    const GymData& gym = game.gymData;
    if (gym.state != GymState::idle) return false;
    for (int slot = 1; slot <= tablesPerFactory; ++slot)
        if (gym.treadmillLevel[slot] > 0 && gym.selectedWorkerType[slot] == 0) return true;
    return false;
}

void haveDrink(Game& game, Seconds now) {
    if (game.gymData.numberOfDrinksActive >= mostDrinks || waitsForRunners(game)) {
        ++game.bills;
        return;
    }
    drink(game, game.gymData.numberOfDrinksActive + 1, now);
}

bool buyDrinks(Game& game, Seconds now) {
    const GymData& gym = game.gymData;
    if (gym.numberOfDrinksActive >= mostDrinks || gym.state == GymState::completed || waitsForRunners(game))
        return false;
    const double price = drinkRefill(game).bills;
    // Paying is the last check, so a refusal for another reason costs nothing.
    if (!pay(game, {price, Currency::bills})) return false;
    drink(game, mostDrinks, now);
    return true;
}

void runAtFullSpeed(Game& game) {
    std::ranges::fill(game.gymData.currentTreadmillSpeed, topGymSpeed(game));
}
