// What things cost in the factory on screen. The event factory has prices of its own, paid in event
// coins; all others share theirs, and some grow from factory to factory.
#pragma once

#include "game/game.h"

/** The coins that pay here. */
double coinsHere(const Game& game);

double workerUpgradePrice(const Game& game, int level);
double hirePrice(const Game& game);
double clonePrice(const Game& game);
double tablePrice(const Game& game);
/** `newRobot` is a table whose robot is bought, but not yet in the state. */
double robotPrice(const Game& game, int newRobot = 0);
double robotUpgradePrice(const Game& game, int upgradeLevel);

/** To open the next twenty levels. */
double levelsPrice(const Game& game);
double newFactoryPrice(const Game& game);
double robotShopPrice(const Game& game);
