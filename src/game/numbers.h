// Numbers as the player reads them - 250, 123 M, 1:05 - and the two rules that all of the game's
// numbers keep: halves are rounded up, and a draw may hit both of its ends.
#pragma once

#include <optional>
#include <string>

/** To the nearest whole number, a half upwards. */
double roundHalfUp(double value);

/** 99999 as it is, 100000 as "100 K", and so on up to Q. What doesn't fill a unit is dropped. */
std::string formatShortNumber(double value);
/** The same, with the units rounded. */
std::string formatShortNumberRounded(double value);
/** "1:05" for 65 seconds, "60:00" for an hour. */
std::string formatMinutesSeconds(double seconds);

/** What a server wrote as a text: with a point, in every language. Nothing when anything else is in it. */
std::optional<double> readNumber(const std::string& text);

/** A random whole number; both ends may come. */
int randomBetween(int from, int to);
/** What comes after the same seed is the same. */
void seedRandom(unsigned seed);
