// The forty milestones that players show each other on the phone's game network. Each is a question about the
// game as it stands, so that one that was missed is found the next time.
#pragma once

#include <string>

#include "game/game.h"

constexpr int numberOfAchievements = 40;

namespace achievement {
constexpr int fullFactory = 1;
constexpr int allFactoriesFull = 2;
constexpr int firstRobot = 3;
constexpr int allRobots = 4;
constexpr int firstTrophy = 5;
constexpr int twentyTrophies = 10;
constexpr int firstFlyers = 11;
constexpr int thousandFlyers = 14;
constexpr int firstMedal = 15;
constexpr int hundredMedals = 18;
constexpr int secondFactory = 19;
constexpr int twoFactoriesFull = 20;
constexpr int fourFactoriesFull = 22;
constexpr int thirtyTrophies = 23;
constexpr int ninetyTrophies = 29;
constexpr int firstProducts = 30;
constexpr int allProducts = 40;
}  // namespace achievement

/** By what the phone's network knows it. */
std::string achievementId(const Game& game, int row);
/** `floorFull`: all nine of whichever factory is on screen are at work. */
bool achievementReached(const Game& game, int row, bool floorFull);
