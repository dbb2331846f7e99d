// The list of every file that the game names (art/assets.tsv): how large a picture's frames are, how many
// there are and what they're called. From it the program knows what a sheet must hold, and the game where
// each frame lies.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "mistake.h"

namespace artist {

/** A name of the game's for one frame, or for several in a row that move. */
struct NamedRow {
    std::string name;
    int first = 1;
    int count = 1;
};

enum class Kind { picture, screen, sound, music, font };

struct Asset {
    std::string path;
    Kind kind = Kind::picture;
    int width = 0, height = 0;  // of a frame, in the game's units; 0 is not known yet
    int count = 1;
    int columns = 1;
    int border = 0;  // free units around each frame
    int scale = 2;   // pixels for a unit
    std::vector<NamedRow> names;
    Place place;

    bool drawn() const { return kind == Kind::picture || kind == Kind::screen; }
    int rows() const { return (count + columns - 1) / columns; }
    int cellWidth() const { return width + 2 * border; }
    int cellHeight() const { return height + 2 * border; }
};

using Assets = std::map<std::string, Asset, std::less<>>;

Assets readAssets(const std::filesystem::path& file, const std::string& shownAs);

/** Reads a column of frame names such as "off,on,anim=3..8,1..25". README.md tells how it is written. */
std::vector<NamedRow> readNames(const std::string& text);

}  // namespace artist
