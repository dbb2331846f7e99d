/*
 * Tells which achievements a game has reached, and under which id the platform's service knows
 * them. A row number picks a milestone from the table, and the matching count is taken from the
 * game and held against its threshold. Nothing is remembered here: each question counts afresh.
 * Rows start at 1 and the arrays at 0, so the order of the table ties a milestone to its id.
 */
#include "game/achievements.h"

#include "game/owned.h"
#include "game/publisher.h"
#include "game/standing.h"

namespace {

/** What is counted; a milestone is reached from a number on. */
enum class Count {
    fullFactories,
    trophies,
    flyersCaught,
    medals,
    products,
    robots,  // or what was paid for them
    factories
};

// Also marks the milestone that asks for allRobotRewards instead of one reward.
constexpr int allRobots = 45;
constexpr int allRobotRewards = 6;

struct Milestone {
    Count count;
    int from;
};
// Not sorted by kind: {factories, 2} is row 19. Moving an entry gives its id to another milestone.
// A list that is too short still compiles, and its missing rows become {fullFactories, 0}, which
// is reached at once.
constexpr Milestone milestones[numberOfAchievements] = {
    {Count::fullFactories, 1},  {Count::fullFactories, 5},   {Count::robots, 1},
    {Count::robots, allRobots}, {Count::trophies, 1},        {Count::trophies, 3},
    {Count::trophies, 5},       {Count::trophies, 10},       {Count::trophies, 15},
    {Count::trophies, 20},      {Count::flyersCaught, 5},    {Count::flyersCaught, 10},
    {Count::flyersCaught, 100}, {Count::flyersCaught, 1000}, {Count::medals, 1},
    {Count::medals, 10},        {Count::medals, 50},         {Count::medals, 100},
    {Count::factories, 2},      {Count::fullFactories, 2},   {Count::fullFactories, 3},
    {Count::fullFactories, 4},  {Count::trophies, 30},       {Count::trophies, 40},
    {Count::trophies, 50},      {Count::trophies, 60},       {Count::trophies, 70},
    {Count::trophies, 80},      {Count::trophies, 90},       {Count::products, 10},
    {Count::products, 20},      {Count::products, 50},       {Count::products, 100},
    {Count::products, 150},     {Count::products, 200},      {Count::products, 250},
    {Count::products, 300},     {Count::products, 350},      {Count::products, 400},
    {Count::products, 440},
};

int fullFactories(const Game& game) {
    int full = 0;
    for (int i = 1; i <= factoriesOpen(game); ++i) full += fullyStaffed(game.factory[i]);
    return full;
}

// Collected rewards count as well as robots owned. With no robot but one reward collected, the
// milestone for 1 is reached, the one for 45 is not.
bool robotsReached(const Game& game, int from) {
    const int rewards = game.achievementRewardsCollected[Task::robots];
    return robotsOwned(game) >= from || rewards >= (from == allRobots ? allRobotRewards : 1);
}

bool reached(const Game& game, const Milestone& milestone) {
    const double trophies = trophiesWon(game);
    switch (milestone.count) {
        case Count::fullFactories:
            return fullFactories(game) >= milestone.from;
        case Count::trophies:
            return trophies >= milestone.from;
        case Count::flyersCaught:
            return game.flyingItemsCatched >= milestone.from;
        case Count::medals:
            return game.medalsAwarded >= milestone.from;
        case Count::products:
            return game.collectionPoints >= milestone.from;
        case Count::robots:
            return robotsReached(game, milestone.from);
        case Count::factories:
            // Whoever has won a trophy passes, even with a single factory open.
            return factoriesOpen(game) >= milestone.from || trophies > 0;
    }
    return false;
}

}  // namespace

// Apple's ids are a prefix with the row number added; Google's are looked up one by one.
std::string achievementId(const Game& game, int row) {
    if (game.isApple) return std::string(publisher::appleAchievements) + std::to_string(row);
    return std::string(publisher::googleAchievements[row - 1]);
}

// The caller's floorFull can grant only the fullFactory row, ahead of what the game's record says;
// for other rows it changes nothing.
bool achievementReached(const Game& game, int row, bool floorFull) {
    return (row == achievement::fullFactory && floorFull) || reached(game, milestones[row - 1]);
}
