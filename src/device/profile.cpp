#include "device/profile.h"

#include <algorithm>
#include <cctype>

namespace device {

namespace {

// Tablets whose screen is at most this much higher than wide lay the game out in a fixed area.
constexpr double broadest = 1.4;
constexpr Size tabletArea{768, 1024};
// On a screen that is less high than this, for each unit of its width, rooms and dialogs don't fit. The game
// is narrower then, with room to spare, and the sides stay dark.
constexpr double squarest = 1.17;
constexpr double roomy = 1.2;

std::string changed(std::string_view text, int (*letter)(int)) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(),
                   [letter](unsigned char c) { return static_cast<char>(letter(c)); });
    return result;
}

/** The parts of a language tag as they are written: zh, Hant, TW. */
std::string written(std::string_view part, bool first) {
    if (first) return changed(part, std::tolower);
    if (part.size() != 4) return changed(part, std::toupper);
    return changed(part.substr(0, 1), std::toupper) + changed(part.substr(1), std::tolower);
}

}  // namespace

Size Profile::content() const {
    const bool tablet = model.starts_with("iPad");
    if (tablet && static_cast<double>(pixelHeight) / pixelWidth <= broadest) return tabletArea;
    const double open = pixelHeight - insets.top - insets.bottom;
    const double width = open < squarest * pixelWidth ? open / roomy : pixelWidth;
    return {width, static_cast<double>(pixelHeight)};
}

void Profile::speak(std::string_view tag) {
    std::string whole;
    for (std::size_t at = 0; at <= tag.size();) {
        const auto end = std::min(tag.find_first_of("-_", at), tag.size());
        if (at > 0) whole += '-';
        whole += written(tag.substr(at, end - at), at == 0);
        at = end + 1;
    }
    locale = whole;
    std::replace(locale.begin(), locale.end(), '-', '_');
    // Android tells the language alone, and the rest by the locale.
    language = apple() ? whole : whole.substr(0, whole.find('-'));
}

const std::vector<Profile>& profiles() {
    static const std::vector<Profile> all{
        {},
        {.name = "apple",
         .maker = "Apple",
         .model = "iPhone",
         .system = System::apple,
         .systemVersion = "17.5",
         .apiLevel = 0,
         .shop = Shop::apple,
         .pixelWidth = 1125,
         .pixelHeight = 2436,
         .insets = {.top = 132, .bottom = 102}},
        {.name = "tablet",
         .maker = "Apple",
         .model = "iPad",
         .system = System::apple,
         .systemVersion = "12.5",
         .apiLevel = 0,
         .shop = Shop::apple,
         .pixelWidth = 768,
         .pixelHeight = 1024},
        {.name = "short",
         .maker = "Meizu",
         .model = "M9",
         .systemVersion = "8.1",
         .apiLevel = 27,
         .pixelWidth = 640,
         .pixelHeight = 960},
        {.name = "amazon",
         .maker = "Amazon",
         .model = "KFONWI",
         .systemVersion = "11",
         .apiLevel = 30,
         .shop = Shop::amazon,
         .pixelWidth = 800,
         .pixelHeight = 1280},
    };
    return all;
}

std::optional<Profile> findProfile(std::string_view name) {
    for (const auto& profile : profiles())
        if (profile.name == name) return profile;
    return std::nullopt;
}

}  // namespace device
