// Turns a sheet's source into plain SVG, one for each frame: parts are put in, tables gone through, sums
// worked out, icons and letters made into shapes.
#pragma once

#include <string>
#include <vector>

#include "assets.h"
#include "sources.h"

namespace artist {

/** One SVG for each frame of the sheet, from the first on; empty where nothing is drawn. */
std::vector<std::string> drawFrames(const Sources& sources, const SheetSource& sheet, const Asset& asset);

/** Words alone, for whoever labels a picture. */
std::string labelled(const Sources& sources, const std::string& text, double x, double y, double size,
                     double fit);

}  // namespace artist
