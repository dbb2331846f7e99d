// Tunes are played by an orchestra of sampled instruments, effects made from one-line recipes; all of it is
// packed as Ogg. art/sounds.tsv tells how.
#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "table.h"
#include "work.h"

namespace artist {

/** Adds the work of making the sounds, and the names that the game uses for them to `made`. */
void makeSounds(const Table& table, const std::filesystem::path& tunes, const Cache& cache,
                const std::filesystem::path& out, std::vector<std::function<void()>>& work,
                std::set<std::string>& made);

}  // namespace artist
