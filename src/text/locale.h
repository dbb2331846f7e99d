// Which of its eleven languages the game speaks on this phone: EN, DE, FR, ES, PT, IT, JA, RU, KR, ZH-HANS
// or ZH-HANT. A phone that speaks another one gets English.
#pragma once

#include <string>
#include <string_view>

namespace device {
struct Profile;
}

std::string chooseLocale(const device::Profile& profile);

/** True where the game's letters don't reach, so that its texts are pictures. */
bool isPictured(std::string_view locale);
