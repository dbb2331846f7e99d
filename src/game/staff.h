// What makes the people of the factory on screen better: training, robots, medals and larger tables. Every
// purchase looks at its price once more; who can't pay it gets false, and nothing has changed.
#pragma once

#include "game/game.h"

constexpr int mostRobotUpgrades = 295;

/** The event's factory has a robot shop of its own. */
bool robotShopOpen(const Game& game);

/** What can be bought next for who works at a table. */
struct NextStep {
    enum Kind { none, level, robot, robotUpgrade } kind = none;
    double price = 0;
};
NextStep nextStep(const Game& game, int slot);
bool canPay(const Game& game, double price);
/** Whoever becomes a robot gives back his medal, his title and his place among the clones. */
bool takeNextStep(Game& game, int slot);

/** False for the best table, too. */
bool canUpgradeTable(const Game& game);
bool upgradeTable(Game& game);

/** The next upgrade of all nine robots at once, for those who have one to come. */
struct RobotsOffer {
    bool open = false;  // all tables have robots, and there is a trophy
    double price = 0;
};
RobotsOffer allRobotsOffer(const Game& game);
/** Answers who is better now. */
List<int> upgradeAllRobots(Game& game);

/** A medal waits, and somebody here has none yet. */
bool medalWanted(const Game& game);
bool mayGetMedal(const Game& game, int slot);
/** People are as good as they get from then on. */
bool awardMedal(Game& game, int slot);
