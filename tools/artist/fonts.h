// The game's own letters: white faces and dark outlines side by side in one picture, with a list of where
// each letter lies and how far apart letters stand. art/README.md describes the files.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "letters.h"
#include "table.h"
#include "work.h"

namespace artist {

/** Adds the work of making the fonts; `made` tells each font's file by the name that the game uses. */
void makeFonts(const Table& table, const std::filesystem::path& packages, const Letters& letters,
               const Cache& cache, const std::filesystem::path& out, std::vector<std::function<void()>>& work,
               std::map<std::string, std::string>& made);

}  // namespace artist
