// Finds the pictures, sounds and fonts that the game's source names, so that the build fails when one of them
// was never made.
#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "assets.h"

namespace artist {

std::vector<std::string> unmadeNames(const std::filesystem::path& source, const Assets& assets,
                                     const std::set<std::string>& made);

}  // namespace artist
