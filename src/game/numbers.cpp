/*
 * Writes numbers for the player, reads those of a server, and draws random ones. Both short forms
 * go through formatShort and differ only in the function that makes the units whole. All draws
 * share one generator, which starts by chance at its first use; seedRandom sets it to a known
 * beginning.
 */
#include "game/numbers.h"

#include <cmath>
#include <cstdio>
#include <locale>
#include <random>
#include <sstream>

namespace {

struct Unit {
    // The highest value, not the highest count, that still gets this unit: 9,999,999 is "9999 K"
    // when cut off, 10,000,000 is "10 M".
    double upTo;
    double size;
    const char* letter;
};

// Tried from above; what lies beyond the last counts in quadrillions.
constexpr Unit units[] = {
    {9'999'999, 1e3, " K"}, {9'999'999'999, 1e6, " M"}, {9'999'999'999'999, 1e9, " B"}, {1e16, 1e12, " T"}};
constexpr Unit largestUnit{0, 1e15, " Q"};
constexpr double longestPlainNumber = 99'999;

std::string print(const char* form, double value) {
    // The largest double has 309 digits before the point, so it fits.
    char text[400];
    std::snprintf(text, sizeof text, form, value);
    return text;
}

std::string formatShort(double value, double (*toWhole)(double)) {
    // Fourteen digits keep fractions but hide the noise of binary ones: 0.1 + 0.2 reads "0.3".
    // Negative numbers end here, too.
    if (value <= longestPlainNumber) return print("%.14g", value);
    Unit unit = largestUnit;
    for (const Unit& candidate : units) {
        if (value > candidate.upTo) continue;
        unit = candidate;
        break;
    }
    return print("%.0f", toWhole(value / unit.size)) + unit.letter;
}

std::mt19937& randomSource() {
    static std::mt19937 source{std::random_device{}()};
    return source;
}

}  // namespace

double roundHalfUp(double value) {
    // -2.5 becomes -2, where std::round would answer -3.
    return std::floor(value + 0.5);
}

std::string formatShortNumber(double value) {
    return formatShort(value, [](double units) { return std::floor(units); });
}

std::string formatShortNumberRounded(double value) {
    return formatShort(value, roundHalfUp);
}

std::string formatMinutesSeconds(double seconds) {
    double minutes = std::floor(seconds / 60);
    // Parts of a second are dropped: 125.9 is 2 minutes and a rest of 5, "2:05".
    double rest = std::floor(seconds - 60 * minutes);
    return print("%.0f", minutes) + print(":%02.0f", rest);
}

std::optional<double> readNumber(const std::string& text) {
    std::istringstream in(text);
    in.imbue(std::locale::classic());
    double number = 0;
    in >> std::noskipws >> number;
    // The whole text must be used up: "1.5" passes, while "1.5x", " 1.5" and an empty text give
    // nothing.
    return in.eof() && !in.fail() && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

int randomBetween(int from, int to) {
    // `from` must not be greater than `to`; the distribution is undefined otherwise.
    return std::uniform_int_distribution<int>(from, to)(randomSource());
}

void seedRandom(unsigned seed) {
    randomSource().seed(seed);
}
