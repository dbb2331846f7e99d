/*
 * Builds the path of a headline's picture from a stem for the headline and a name for the
 * language, and falls back to English for a locale that isn't listed.
 */
#include "gym/headline.h"

namespace {

// In the order of GymHeadline, whose value is the index. The English names are whole but for their
// ending; the others still need a language and "_01".
constexpr struct {
    std::string_view english;
    std::string_view other;
} stems[] = {{"brontell_energy_drink_headline_EN_01", "energy_drink_headline_"},
             {"training_gym_headline_EN_01", "training_gym_headline_"},
             {"training_complete_headline_EN_03", "training_complete_headline_"}};

constexpr struct {
    std::string_view locale;
    std::string_view name;
} languages[] = {{"DE", "DE"},
                 {"ES", "ES"},
                 {"FR", "FR"},
                 {"IT", "IT"},
                 {"PT", "PT"},
                 {"RU", "RU"},
                 {"JA", "JP"},
                 {"KR", "KO"},
                 {"ZH-HANS", "china_simplified"},
                 {"ZH-HANT", "china_traditional"}};

}  // namespace

// Training in "DE" gives gym_assets/training_gym_headline_DE_01.png. The locale must match
// exactly, capitals included.
std::string headlineFile(GymHeadline headline, std::string_view locale) {
    const auto& stem = stems[static_cast<std::size_t>(headline)];
    const std::string folder = "gym_assets/";
    for (const auto& language : languages)
        if (language.locale == locale)
            return folder + std::string(stem.other) + std::string(language.name) + "_01.png";
    return folder + std::string(stem.english) + ".png";
}
