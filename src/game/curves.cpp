// How the factories grow: 102 blocks of twenty levels, one level for each product. Every block repeats
// the first with larger numbers.
#include <algorithm>
#include <array>
#include <cmath>

#include "game/economy.h"
#include "game/numbers.h"

namespace {

constexpr int blocks = 102;  // 40 levels more than can be reached

const List<double> baseClicks{5,  8,  10,  15,  20,  30,  50,  50,  60,  70,
                              80, 90, 120, 200, 300, 400, 450, 600, 700, 800};

const List<List<double>> baseValues{
    {1, 2, 3, 5, 7, 12, 18, 24, 30, 40, 50, 60, 85, 140, 300, 400, 500, 600, 800, 1000},
    {2, 3, 5, 9, 13, 20, 28, 39, 50, 65, 75, 90, 115, 170, 340, 440, 550, 650, 950, 1100},
    {2, 4, 7, 13, 19, 28, 38, 54, 70, 90, 100, 120, 145, 200, 380, 480, 600, 700, 1100, 1200},
    {3, 5, 9, 17, 25, 36, 48, 69, 90, 115, 125, 150, 175, 230, 420, 520, 650, 750, 1250, 1300},
    {3, 6, 11, 21, 31, 44, 58, 84, 110, 140, 150, 180, 205, 260, 460, 560, 700, 800, 1400, 1500},
};

/** Products get harder up to block 15, stay so up to 30, and are easier from then on. */
double clicksGrowth(int block) {
    if (block <= 15) return 0.4 * block;
    return block <= 30 ? 0.4 * 15 : 0.1 * 15;
}

double valueGrowth(int block) {
    if (block <= 15) return block;
    if (block <= 25) return 2 * block;
    if (block <= 30) return 3 * block;
    return 4 * std::min(block, 38);
}

List<double> grow(const List<double>& base, double (*growth)(int block)) {
    List<double> curve;
    for (int block = 0; block < blocks; block++)
        for (double value : base) curve.add(roundHalfUp(value + value * growth(block)));
    return curve;
}

// --- the coins for a level ---

const List<double> firstLevels{0,      30,     200,     800,     2000,    5000,    10000,
                               20000,  35000,  55000,   85000,   130000,  185000,  250000,
                               320000, 600000, 2000000, 4000000, 6000000, 8000000, 10000000};
const List<double> firstEventLevels{0,      30,     200,     800,     2000,    5000,    10000,
                                    20000,  35000,  55000,   85000,   130000,  185000,  250000,
                                    320000, 600000, 1000000, 2000000, 3000000, 5000000, 10000000};

/** How far a level lies above the end of the block before it: the first levels, weighted. */
List<double> levelSteps(const List<double>& levels) {
    const List<double> weights{0,  150, 100, 80, 70, 60, 50, 40, 30, 28, 27,
                               25, 24,  23,  23, 15, 12, 10, 8,  7,  6};
    List<double> steps;
    for (int i = 1; i <= levels.size(); i++) steps.add(weights[i] * levels[i]);
    return steps;
}

/** Adds the next level: up from the end of the last block, by a step that grows with every block. */
void addLevel(List<double>& levels, const List<double>& steps, double growth, int mostGrowth = 1000) {
    int level = levels.size() + 1;
    int block = (level - 2) / levelsPerStep;
    double scale = std::pow(growth, std::min(block - 1, mostGrowth));
    levels.add(roundHalfUp(levels[levelsPerStep * block + 1] + steps[level - levelsPerStep * block] * scale));
}

List<double> roundLevels() {
    List<double> levels = firstLevels;
    const List<double> steps = levelSteps(levels);
    while (levels.size() < 1980) addLevel(levels, steps, 1.4, 37);
    while (levels.size() < maxFactoryLevel) addLevel(levels, steps, 1.4, 50);
    // Out of reach: here the search for the next level ends.
    levels.add(1e7 * levels[maxFactoryLevel]);
    levels.add(1e5 * levels[maxFactoryLevel + 1]);
    return levels;
}

double eventGrowth(int level) {
    struct Band {
        int upTo;
        double growth;
    };
    constexpr Band bands[] = {{500, 1.37}, {600, 1.36},  {700, 1.35},  {800, 1.34}, {850, 1.33},
                              {900, 1.32}, {1000, 1.31}, {1500, 1.30}, {2000, 1.38}};
    for (const Band& band : bands)
        if (level <= band.upTo) return band.growth;
    return 1;
}

List<double> eventLevels() {
    List<double> levels = firstEventLevels;
    const List<double> earlySteps = levelSteps(levels);
    const List<double> steps = levelSteps(firstLevels);
    while (levels.size() < 81) addLevel(levels, earlySteps, 1.4);
    while (levels.size() < maxFactoryLevel) addLevel(levels, steps, eventGrowth(levels.size() + 1));
    levels.add(1e9 * levels[1000]);
    return levels;
}

}  // namespace

List<double> productValues(int factory) {
    return grow(baseValues[factory], valueGrowth);
}

List<double> productClicks() {
    return grow(baseClicks, clicksGrowth);
}

const List<double>& levelRequirements(int factory) {
    static const std::array<List<double>, eventFactoryNumber + 1> requirements = [] {
        std::array<List<double>, eventFactoryNumber + 1> all;
        const List<double> round = roundLevels();
        for (int i = 1; i <= factoriesPerRound; i++)
            for (double coins : round) all[i].add(std::floor(i * coins));
        all[eventFactoryNumber] = eventLevels();
        return all;
    }();
    return requirements.at(factory);
}
