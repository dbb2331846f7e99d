// What the player has met and found: 220 people, 440 things. Things come out of presents only; each one is a
// point, known or not, and every hundred points make a tap stronger.
#pragma once

#include "game/game.h"

constexpr int mostCollectionPoints = 10000;
constexpr int productsPerPage = 20;

constexpr int beginner = 5;  // with whom every game starts
/** Who has which place where all 220 are shown: the beginner has the first. */
int workerAt(int place);
int workersMet(const Game& game);
/** What somebody earns beside a beginner, in percent: 150 after one trophy. */
double experiencePercent(const Game& game, int workerType);

/** How much stronger a tap is. */
int collectionTapBonus(int points);
/** Where the next tap bonus waits; the first goal is to have them all. */
int collectionGoal(int points);
bool anythingFoundOn(const Game& game, int page);

/** Takes so many things out of a present: unknown ones as long as there are any. They are the player's at
 * once. */
List<int> unpackProducts(Game& game, int count);
