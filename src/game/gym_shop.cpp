/*
 * Works out each row of the gym's shop from the present state of the game, and sells from it.
 * buyGymWare asks gymOffer afresh, pays the price found there and only then calls deliver, which
 * doesn't check again whether the ware may be sold. In treadmillLevel 0 is an empty place, and the
 * middle one gives the speed for the others.
 */
#include "game/gym_shop.h"

#include <algorithm>
#include <array>

#include "game/discoveries.h"
#include "game/drinks.h"
#include "game/economy.h"
#include "game/purse.h"

namespace {

constexpr int middle = 5;  // its treadmill was always there, and has the speed of all
constexpr double endlessDrinkBills = 150;

/** By how many there are: what the next one costs, and where it comes, unless there is one already. First
 * beside the middle, then the corners. */
constexpr struct {
    double bills;
    int slot;
} nextTreadmills[] = {{0, 5}, {5, 4}, {10, 6}, {50, 2}, {100, 8}, {150, 1}, {200, 3}, {250, 7}, {300, 9}};

/** From this level to the next. */
constexpr std::array<double, mostTreadmillLevel> upgradeBills{0, 1, 1, 5, 15, 30, 50, 100, 200, 400};

int treadmills(const Game& game) {
    return static_cast<int>(
        std::ranges::count_if(game.gymData.treadmillLevel, [](int level) { return level != 0; }));
}

GymOffer treadmillOffer(const Game& game) {
    const int owned = treadmills(game);
    GymOffer offer{.picture = "treadmill", .count = owned};
    // Past this line `owned` is an index into nextTreadmills, so tablesPerFactory must not exceed
    // its nine rows.
    if (owned >= tablesPerFactory) return offer;
    // The fourth treadmill, for example, stays locked until four workers have been met.
    offer.key = workersMet(game) > owned ? GymOffer::Key::price : GymOffer::Key::lock;
    // The price goes by the count alone: with three owned it is 50. The place is chosen in
    // deliver, by the first row whose slot is free.
    offer.bills = nextTreadmills[owned].bills;
    return offer;
}

GymOffer speedOffer(const Game& game) {
    const int level = game.gymData.treadmillLevel[middle];
    const int next = std::min(level + 1, mostTreadmillLevel);
    GymOffer offer{.picture = "treadmill" + std::to_string(next), .count = level};
    if (level >= mostTreadmillLevel) return offer;
    offer.key = GymOffer::Key::price;
    // The index is the level that is left behind: going from 3 to 4 costs upgradeBills[3], 5
    // bills.
    offer.bills = upgradeBills[static_cast<std::size_t>(level)];
    return offer;
}

void deliver(Game& game, GymWare ware) {
    GymData& gym = game.gymData;
    if (ware == GymWare::nextTreadmill) {
        const auto free = [&gym](const auto& next) { return gym.treadmillLevel[next.slot] == 0; };
        gym.treadmillLevel[std::ranges::find_if(nextTreadmills, free)->slot] = gym.treadmillLevel[middle];
        return;
    }
    if (ware == GymWare::fasterTreadmills) {
        const int level = gym.treadmillLevel[middle] + 1;
        for (int& each : gym.treadmillLevel)
            if (each != 0) each = level;
    } else {
        gym.infiniteEnergyDrinkOwned = true;
        gym.numberOfDrinksActive = mostDrinks;
    }
    // Both a higher speed and endless drinks come through here, so a gym that is active changes at
    // once. A further treadmill has returned above.
    if (gym.infiniteEnergyDrinkOwned && gym.state == GymState::active) runAtFullSpeed(game);
}

}  // namespace

GymOffer gymOffer(const Game& game, GymWare ware) {
    switch (ware) {
        case GymWare::nextTreadmill:
            return treadmillOffer(game);
        case GymWare::fasterTreadmills:
            return speedOffer(game);
        case GymWare::drinks:
            return {.picture = "energydrink"};
        case GymWare::endlessDrinks:
            break;
    }
    const auto key = game.gymData.infiniteEnergyDrinkOwned ? GymOffer::Key::done : GymOffer::Key::price;
    return {.key = key, .bills = endlessDrinkBills, .picture = "infiniteenergydrink"};
}

bool buyGymWare(Game& game, GymWare ware) {
    const GymOffer offer = gymOffer(game, ware);
    // pay stands last, so that nothing is taken for a row that is locked, done or, like the
    // drinks, has no price.
    if (offer.key != GymOffer::Key::price || !pay(game, {offer.bills, Currency::bills})) return false;
    deliver(game, ware);
    return true;
}
