// What the gym's shop sells for bills: more treadmills, faster ones, drinks without end. Drinks themselves
// come out of the machine; their row only tells what they do.
#pragma once

#include <optional>
#include <string>

#include "game/game.h"

enum class GymWare { nextTreadmill = 1, fasterTreadmills, drinks, endlessDrinks };
constexpr int numberOfGymWares = 4;

/** A row of the list, as it stands. */
struct GymOffer {
    enum class Key {
        price,
        lock,  // another treadmill is of use only to somebody who has none
        done
    };
    Key key = Key::done;
    double bills = 0;
    std::string picture;
    std::optional<int> count;  // of treadmills, or the speed that they reach

    bool operator==(const GymOffer&) const = default;
};
GymOffer gymOffer(const Game& game, GymWare ware);

/** False, and nothing happens, when it isn't for sale or bills are short. */
bool buyGymWare(Game& game, GymWare ware);
