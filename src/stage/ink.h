// How much of its frames a sheet fills.
#pragma once

#include <string>
#include <vector>

#include "stage/sheet.h"

namespace stage {

/** From where to where a frame is drawn, from its left edge. */
struct Ink {
    double from = 0;
    double to = 0;
};

/** Of each frame. Reads the whole file. */
std::vector<Ink> inkOf(const Sheet& sheet, const std::string& file);

}  // namespace stage
