// What things cost and what they bring: one list a thing, read down from 1. The lists never change;
// prices that grow with the player are worked out by the functions at the end.
#pragma once

#include "game/game.h"

constexpr int maxFactoryLevel = 2000;
constexpr int levelsPerStep = 20;  // then a factory waits for its upgrade
constexpr int maxTableLevel = 20;
constexpr double mostTableSpace = 4;  // times its capacity, with the space doubler at its best
constexpr int mostWorkers = 45;       // hired in a round
constexpr int mostRobots = 45;
constexpr int mostPersonLevel = 10;
constexpr int mostRobotLevel = 40;
constexpr int mostTreadmillLevel = 10;
constexpr double maxToolLevel = 210;
constexpr double robotShopCost = 50000000;

// A new factory, by how many are open (build times) or the one after it (coins)
extern const List<double> factoryCosts;
extern const List<double> factoryCostsFirstRound;
extern const List<Seconds> nextFactoryBuildTime;
extern const List<Seconds> nextFactoryBuildTimeFirstRound;

// Better factories: what an upgrade level gives, and the bills for the next one
extern const List<double> factoryBonusMultiplier;
extern const List<double> factoryUpgradeBills;
extern const List<double> clickPowerMultiplier;
extern const List<double> bossUpgradeBills;
extern const List<double> factoryUpgradeCost;  // coins, by every 20 levels

// Tables, by tableLevel
extern const List<int> tableCapacity;
extern const List<double> nextTableCost;

// Workers and robots
extern const List<double> nextWorkerCostDefault;  // by workers hired
extern const List<double> nextWorkerCostFirstRound;
extern const List<double> nextCloneCost;      // by clones owned + 1
extern const List<double> workerUpgradeCost;  // by level
extern const List<double> nextRobotPrice;     // by robots bought + 1
extern const List<double> robotUpgradeCost;   // by upgrade level + 1

// What the two upgrades above cost more in later factories. The event factory has prices of its own;
// in the gym none of it is sold.
extern const List<double> workerUpgradeCostMultiplier;
extern const List<double> tableUpgradeCostMultiplier;

// Trophies and tasks
constexpr int numberOfTrophies = 100;
extern const List<double> resetRequirements;         // coins for trophy i
extern const List<int> factoryLevelRequired;         // level of all five factories for trophy i
extern const List<List<double>> achievementTargets;  // by task and tier

// What is refilled every day
constexpr int shopTvAdsAvailableDaily = 4;
constexpr int flyingBillsAvailablePerDay = 3;
constexpr int doublerAdsAvailablePerDay = 30;
constexpr int eventAdsAvailablePerDay = 20;
constexpr int prodBoxesPerDay = 3;

// How long things take
constexpr Seconds bonusJobDefaultTime = 43200;
constexpr Seconds bigGiftCounterDefaultTime = 86400;
constexpr Seconds bossRageBuildTime = 43200;
constexpr Seconds specialOfferDuration = 7200;
constexpr Seconds incidentOccurenceFrequency = 216000;
constexpr Seconds longestEotd = 86400;

/** Coins that a factory must have earned in all to stand at a level, from 1. */
const List<double>& levelRequirements(int factory);
/** Coins for one product, by factory level. */
List<double> productValues(int factory);
/** Strokes that one product takes, by factory level; the same in every factory. */
List<double> productClicks();

/** The price of the next one, in coins. */
double getNextWorkerCost(const Game& game);
double getNextCloneCost(const Game& game);
double getNextRobotCost(const Game& game);
