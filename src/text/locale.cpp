/*
 * Puts the phone's language and region in capitals, brings them to one of the names in locales and
 * falls back to EN when none matches. Chinese may need the region as well, to tell its two scripts
 * apart, and on Apple phones chooseApple first takes script and country out of the language.
 */
#include "text/locale.h"

#include <algorithm>
#include <cctype>

#include "device/profile.h"

namespace {

constexpr std::string_view pictured[] = {"JA", "RU", "KR", "ZH-HANS", "ZH-HANT"};

std::string upper(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::toupper(c); });
    return text;
}

bool has(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

/** Apple tells script and country together with the language, or only with the region. */
std::string chooseApple(const std::string& language, const std::string& region) {
    // The language is asked before the region: ZH-HANS-TW stays ZH-HANS even if the region says
    // HANT.
    if (has(language, "HANT")) return "ZH-HANT";
    if (has(language, "HANS")) return "ZH-HANS";
    if (language == "ZH-TW" || language == "ZH-HK") return "ZH-HANT";
    if (has(region, "HANT")) return "ZH-HANT";
    if (has(region, "HANS")) return "ZH-HANS";
    if (has(region, "ZH-TW") || has(region, "ZH_TW")) return "ZH-HANT";
    // DE-AT becomes DE, and KO-KR becomes KO, which chooseLocale then turns into KR.
    return language.substr(0, 2);
}

}  // namespace

std::string chooseLocale(const device::Profile& profile) {
    const std::string region = upper(profile.locale);
    std::string language = upper(profile.language);
    if (language == "ZH") language = region == "ZH_TW" || has(region, "HANT") ? "ZH-HANT" : "ZH-HANS";
    if (profile.apple()) language = chooseApple(language, region);
    if (language == "KO") return "KR";
    return std::ranges::count(locales, language) > 0 ? language : "EN";
}

bool isPictured(std::string_view locale) {
    return std::ranges::count(pictured, locale) > 0;
}
