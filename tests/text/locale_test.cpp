/*
 * Checks how chooseLocale turns a phone's system, language and region into one of the game's
 * languages, with English for what the game doesn't speak.
 */
#include "text/locale.h"

#include <gtest/gtest.h>

#include "device/profile.h"

namespace {

struct Phone {
    device::System system;
    const char* language;
    const char* region;
    const char* spoken;
};

constexpr auto apple = device::System::apple;
constexpr auto android = device::System::android;

TEST(LocaleTest, speaksWhatThePhoneSpeaks) {
    // Chinese needs the most rows, since script, region and system all count. On apple zh-HK gives
    // ZH-HANT, but zh-MO gives EN unless the region names Hant. On android zh_HK gives ZH-HANS,
    // and zh_Hant_HK gives ZH-HANT.
    const Phone phones[] = {
        {apple, "en-GB", "en_GB", "EN"},
        {apple, "pt-BR", "pt_BR", "PT"},
        {apple, "ko-KR", "ko_KR", "KR"},
        {apple, "nb-NO", "nb_NO", "EN"},
        {apple, "zh-Hant-HK", "zh_HK", "ZH-HANT"},
        {apple, "zh-HK", "zh_HK", "ZH-HANT"},
        {apple, "zh-TW", "zh_TW", "ZH-HANT"},
        {apple, "zh-Hans-CN", "zh_CN", "ZH-HANS"},
        {apple, "zh-MO", "zh_MO", "EN"},
        {apple, "zh-MO", "zh-Hant_MO", "ZH-HANT"},
        {apple, "zh", "zh_CN", "ZH-HANS"},
        {android, "zh", "zh_TW", "ZH-HANT"},
        {android, "zh", "zh_Hant_HK", "ZH-HANT"},
        {android, "zh", "zh_HK", "ZH-HANS"},
        {android, "de", "de_AT", "DE"},
        {android, "ko", "ko_KR", "KR"},
        {android, "in", "in_ID", "EN"},
        {android, "", "", "EN"},
    };
    for (const Phone& phone : phones)
        EXPECT_EQ(chooseLocale({.system = phone.system, .language = phone.language, .locale = phone.region}),
                  phone.spoken)
            << phone.language << ' ' << phone.region;
}

}  // namespace
