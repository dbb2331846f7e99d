// One picture with all frames of some sheets and their names below, on a middle ground: for people who want
// to see what they drew.
#pragma once

#include <filesystem>
#include <vector>

#include "assets.h"
#include "sources.h"

namespace artist {

void contactSheet(const Sources& sources, const std::vector<const Asset*>& sheets,
                  const std::filesystem::path& assets, const std::filesystem::path& file);

}  // namespace artist
