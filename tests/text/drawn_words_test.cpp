/*
 * Checks for each entry of locales that drawnWords gives the record of that same locale, and that
 * the pictures it names exist under ASSETS.
 */
#include "text/drawn_words.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "text/locale.h"

namespace {

TEST(DrawnWordsTest, EveryLanguageHasItsPictures) {
    for (const std::string_view locale : locales) {
        const DrawnWords& drawn = drawnWords(locale);
        EXPECT_EQ(drawn.locale, locale);
        for (const char* file :
             {drawn.subtitle, drawn.phoneTitles, drawn.tabletTitles, drawn.employeeOfTheDay, drawn.coinRain,
              drawn.event, drawn.moreBills, drawn.drinks, drawn.training, drawn.trainingDone,
              drawn.cloudPanel, drawn.legacyPanel, drawn.termsPanel, drawn.termsHeadline, drawn.termsLink}) {
            // A null name passes, and the short circuit keeps the null from being appended to a
            // std::string.
            const bool drawnIn = !file || std::filesystem::exists(std::string(ASSETS "/") + file);
            EXPECT_TRUE(drawnIn) << locale << ' ' << file;
        }
    }
}

}  // namespace
