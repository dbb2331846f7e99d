/*
 * Checks what Profile works out from a phone's raw data: the area for the game, the language and
 * the locale. Each row of a table is one phone or tag, and the message of a failure names it.
 */
#include "device/profile.h"

#include <gtest/gtest.h>

using namespace device;

TEST(Profile, OnlyBroadTabletsGetAFixedArea) {
    struct Case {
        const char* model;
        int width, height;
        Size content;
    };
    // The same 1536 by 2048 pixels are halved on the iPad and kept on the Pixel Tablet. The fold
    // is 2400 / 2200 = 1.09 times as high as wide, and its width is cut to 2000, which makes 1.2.
    for (const auto& [model, width, height, content] : {
             Case{"Pixel", 1080, 1920, {1080, 1920}}, Case{"Pixel Tablet", 1536, 2048, {1536, 2048}},
             Case{"iPhone", 1125, 2436, {1125, 2436}}, Case{"iPad", 1536, 2048, {768, 1024}},
             Case{"iPad", 1640, 2360, {1640, 2360}},        // 1.44 times as high as wide
             Case{"Pixel Fold", 2200, 2400, {2000, 2400}},  // too square for the game
         }) {
        const Profile phone{.model = model, .pixelWidth = width, .pixelHeight = height};
        EXPECT_EQ(phone.content().width, content.width) << model << width;
        EXPECT_EQ(phone.content().height, content.height) << model << height;
    }
}

TEST(Profile, SpeaksALanguageAsItsSystemTellsIt) {
    struct Case {
        const char *profile, *tag, *language, *locale;
    };
    // Android keeps the first part alone as its language, apple the whole tag. The locale joins
    // the parts with underscores on both: "pt-br" gives "pt_BR", and a script such as "HANT"
    // becomes "Hant".
    for (const auto& [name, tag, language, locale] : {
             Case{"android", "DE", "de", "de"},
             Case{"android", "pt-br", "pt", "pt_BR"},
             Case{"android", "zh_tw", "zh", "zh_TW"},
             Case{"android", "ZH-HANT", "zh", "zh_Hant"},
             Case{"apple", "zh-hant-hk", "zh-Hant-HK", "zh_Hant_HK"},
             Case{"apple", "en-GB", "en-GB", "en_GB"},
         }) {
        // A copy, so speak() leaves the list of profiles as it was.
        auto phone = findProfile(name).value();
        phone.speak(tag);
        EXPECT_EQ(phone.language, language) << name << " " << tag;
        EXPECT_EQ(phone.locale, locale) << name << " " << tag;
    }
}

TEST(Profile, IsFoundByItsName) {
    for (const auto& phone : profiles()) EXPECT_EQ(findProfile(phone.name)->model, phone.model);
    EXPECT_FALSE(findProfile("fridge"));
}
