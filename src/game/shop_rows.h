// What the shop sells: eighteen upgrades, and how each stands right now. A row is worked out from the state
// alone, for the factory on screen, whenever somebody looks.
#pragma once

#include <string>

#include "game/boosts.h"
#include "game/purse.h"

enum class Upgrade {
    profits = 1,  // of the factory on screen, in ten steps
    taps,         // the boss's strength, in ten steps
    nextFactory,  // its building site, then the robot shop
    nextLevels,   // where a factory waits at the end of twenty
    goldenRobots,
    motivator,
    bossRage,
    coinRain,
    permanent,  // the title above those that outlast a trophy
    tools,
    betterTools,
    autoClicker,
    fasterClicker,
    luckyLeaf,
    cloneMachine,
    megaphone,
    strongTables,
    strongerTables
};
constexpr int numberOfUpgrades = 18;

struct ShopRow {
    bool shown = true;

    // Words are keys of texts; numbers stand behind them.
    std::string title;
    std::string titleNumber;  // "2.0"
    std::string words;
    std::string wordsNumber;
    bool urgent = false;      // the words call to hurry
    bool countsDown = false;  // its countdown shows
    int level = 0;            // of ten; 0: it has none
    double value = 0;         // what the level gives, and the next one; 0: there is none
    double nextValue = 0;

    std::string picture;
    std::string sign;  // the small icon
    bool dark = false;

    enum class Key { none, price, start, done, arrow, lock };
    Key key = Key::none;
    Price price;
    /** Which of its steps is sold: the level, the tools, the factory; hurrying is another thing than
     * building. */
    double step = 0;
    int factory = 0;  // that it is for; 0: for all

    bool operator==(const ShopRow&) const = default;
    bool sells() const { return shown && (key == Key::price || key == Key::start); }
    /** Still what the player tapped, perhaps at another price. */
    bool sellsSameAs(const ShopRow& tapped) const {
        return sells() && step == tapped.step && factory == tapped.factory &&
               price.currency == tapped.price.currency;
    }
};

ShopRow shopRow(const Game& game, Upgrade upgrade, Seconds now);

/** Factories, the event's too, with somebody at every table: they unlock what works by itself. */
int staffedFactories(const Game& game);
/** So many are that this power-up can begin in the shop. */
bool unlocked(const Game& game, PowerUp machine);
bool coinRainUnlocked(const Game& game);

/** What joins the list later in the game; each is announced once, and a later one silences the earlier. */
enum class NewItem { none, coinRain, strongTables, megaphone };
NewItem newestItem(const Game& game);
