// Tunes are played by an orchestra of sampled instruments, effects made from one-line recipes; all of it is
// packed as Ogg. art/sounds.tsv tells how.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "table.h"
#include "work.h"

namespace artist {

/** Adds the work of making the sounds; `made` tells each sound's file by the name that the game uses. */
void makeSounds(const Table& table, const std::filesystem::path& tunes, const Cache& cache,
                const std::filesystem::path& out, std::vector<std::function<void()>>& work,
                std::map<std::string, std::string>& made);

}  // namespace artist
