/*
 * Works out the bar's look from the game and from what covers it, and changes nothing in the game.
 * barLook starts with everything plain and lets the helpers switch on arrows, ground, filling and
 * icon. The bar and the share of the level both ask standsStill, so a full bar and a shining one
 * go together.
 */
#include "game/level_bar.h"

#include <algorithm>

#include "game/economy.h"
#include "game/standing.h"

namespace {

bool hasIncident(const Game& game, Incident::Kind kind) {
    return game.incidents[kind].activeFactory == game.currentFactory;
}

void showArrows(const Game& game, BarLook& look) {
    const int here = game.currentFactory;
    // The event factory has no neighbours. With three open, the first shows only the right arrow,
    // the second both, the third only the left.
    if (factoriesOpen(game) <= 1 || here == eventFactoryNumber) return;
    look.leftArrow = here > 1;
    look.rightArrow = here != factoriesOpen(game);
}

void showLevel(const Game& game, bool powerUp, BarLook& look) {
    const Factory& factory = game.factory[game.currentFactory];
    const bool wrapped = hasIncident(game, Incident::bubbleWrap);
    // Bubbles come before ice when both match. While a power-up runs neither is shown, but a
    // factory that stands still is.
    if (!powerUp && (wrapped || hasIncident(game, Incident::iceBlock))) {
        look.ground = wrapped ? "bubble" : "ice";
    } else if (standsStill(factory)) {
        const bool capped = factory.factoryLevel >= levelCap(game, game.currentFactory);
        look.shines = true;
        look.fill = capped ? "green" : "yellow";
        look.icon = capped ? "check" : "lightning";
    }
}

}  // namespace

int levelCap(const Game& game, int factory) {
    if (factory == eventFactoryNumber) return maxFactoryLevel;
    const double trophies = trophiesWon(game);
    // Each trophy adds one more step of levels, until the highest level there is cuts it off.
    return std::min(static_cast<int>(levelsPerStep * (1 + trophies)), maxFactoryLevel);
}

bool standsStill(const Factory& factory) {
    return factory.upgradeRequired || factory.factoryLevel >= maxFactoryLevel;
}

double levelShare(const Game& game, int factory, double underway) {
    const Factory& record = game.factory[factory];
    if (standsStill(record)) return 1;
    const double from = record.levelMoneyRequirement.get(record.factoryLevel);
    const double to = record.levelMoneyRequirement.get(record.factoryLevel + 1);
    // Without a rise between the two levels there is nothing to divide by, and the level counts as
    // earned.
    if (to <= from) return 1;
    // From 100 to 300, with 250 earned and 50 of them underway, it is (250 - 50 - 100) / 200, a
    // half. Coins underway can push it below 0, hence the clamp.
    return std::clamp((record.totalMoneyEarned - underway - from) / (to - from), 0.0, 1.0);
}

BarLook barLook(const Game& game, const BarCovers& covers) {
    BarLook look;
    look.level = !covers.level;
    look.factoryButton = !covers.buttons;
    if (!covers.buttons && !covers.powerUp) showArrows(game, look);
    showLevel(game, covers.powerUp, look);
    // The icon sits over the factory button and goes with it. This must follow showLevel, which
    // sets it.
    if (covers.buttons) look.icon = nullptr;
    return look;
}
