#include "text/drawn_words.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

namespace {

TEST(DrawnWordsTest, EveryLanguageHasItsPictures) {
    for (const char* locale : {"EN", "DE", "FR", "ES", "PT", "IT", "JA", "RU", "KR", "ZH-HANS", "ZH-HANT"}) {
        const DrawnWords& drawn = drawnWords(locale);
        EXPECT_EQ(drawn.locale, locale);
        for (const char* file :
             {drawn.subtitle, drawn.phoneTitles, drawn.tabletTitles, drawn.employeeOfTheDay, drawn.coinRain,
              drawn.event, drawn.moreBills, drawn.drinks, drawn.training, drawn.trainingDone,
              drawn.cloudPanel, drawn.legacyPanel, drawn.termsPanel, drawn.termsHeadline, drawn.termsLink}) {
            const bool drawnIn = !file || std::filesystem::exists(std::string(ASSETS "/") + file);
            EXPECT_TRUE(drawnIn) << locale << ' ' << file;
        }
    }
}

}  // namespace
