// What flies over the floor to be caught, how often each comes, and what is in it. A new one needs its name
// here, its line in payCatch and a row of looks in rewards/flying_reward.cpp; the compiler asks for both.
#pragma once

#include <optional>

#include "game/boosts.h"
#include "game/game.h"

enum class Flyer {
    bill,
    giftBox,
    cashBag,
    duck,
    productBox,
    mysteryBox,
    megaphone,
    end  // isn't one: all others stand before it
};

/** The next one. What was used up today doesn't come again. */
Flyer drawFlyer(const Game& game, Seconds now);
/** While a video can be watched, many gift boxes are mystery boxes; the further the player has come, the
    more. */
bool drawMystery(const Game& game);

/** What it brings is the player's when he catches it; boxes are opened first. `sum`: so many bills or coins.
    Answers the task that has grown, if one has. */
std::optional<Task::Kind> payCatch(Game& game, Flyer flyer, double sum, Seconds now);
/** Bills from a video count as one that flew by. */
void countFlyingBill(Game& game, Seconds now);

/** Coins in a bag: a good part of what the factory on screen needs for its next level. */
double drawCashBag(const Game& game);
/** For a gift box. */
PowerUp drawGift();
/** What is in it when it is caught: never what the last one in this factory gave. */
PowerUp openGiftBox(Factory& factory, PowerUp drawn);
/** What is in a mystery box that took off with this gift: mostly that, now and then something that the shop
    has, or none: a few bills. The first one holds the boss's rage. */
PowerUp openMysteryBox(Game& game, PowerUp drawn);
