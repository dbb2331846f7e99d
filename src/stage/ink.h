// How much of its frames a sheet fills.
#pragma once

#include <string>
#include <vector>

#include "stage/sheet.h"

namespace stage {

/** How wide each frame's drawing is, from its first to its last pixel. Reads the whole file. */
std::vector<double> drawnWidths(const Sheet& sheet, const std::string& file);

}  // namespace stage
