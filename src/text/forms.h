// What each language writes in a form of its own, without words: dates and fractions. They are known here,
// since phones differ in the languages that their system knows.
#pragma once

#include <string>
#include <string_view>

/** "12/20/25  19:55:02", as saved games keep it, is "20.12.25  19:55:02" in German. Any other text stays. */
std::string writeDate(const std::string& kept, std::string_view locale);

/** "5.0X" is "5,0X" in most of Europe. */
std::string writeFraction(std::string number, std::string_view locale);
