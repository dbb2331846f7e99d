/*
 * Reads the C++ files under a folder line by line and reports quoted texts that name a piece of
 * art nobody made. A text is such a name when the list of assets has it, or when it's a plain path
 * with a known ending in a folder that the list has. No state passes from one line to the next but
 * the line number.
 */
#include "names.h"

#include <algorithm>

#include "table.h"

namespace artist {
namespace {

/** A whole path of ours: listed, or in a folder that the list has. */
bool belongsToArt(const std::string& text, const Assets& assets) {
    if (assets.contains(text)) return true;
    const size_t folder = text.find('/');
    // Signs of a pattern or of prose rule a text out: ui/{id}.png isn't the path of one file.
    if (folder == std::string::npos || text.find_first_of("{}%* ") != std::string::npos) return false;
    const bool ending = text.ends_with(".png") || text.ends_with(".mp3") || text.ends_with(".caf");
    return ending && std::any_of(assets.begin(), assets.end(), [&](const auto& entry) {
               return entry.first.starts_with(text.substr(0, folder + 1));
           });
}

/** Whether what stands before a quote on its line makes the rest of the line a comment. */
bool isComment(const std::string& before) {
    const size_t start = before.find_first_not_of(' ');
    return before.find("//") != std::string::npos ||
           (start != std::string::npos && before.find("* ", start) == start) ||
           before.find("/*") != std::string::npos;
}

}  // namespace

std::vector<std::string> unmadeNames(const std::filesystem::path& source, const Assets& assets,
                                     const std::set<std::string>& made) {
    std::vector<std::string> faults;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source)) {
        if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h") continue;
        int line = 0;
        for (const std::string& text : split(readFile(entry.path()), '\n')) {
            ++line;
            const std::vector<std::string> parts = split(text, '"');
            // Odd pieces stand between quotes: a line cut into three has its quoted text at 1. A
            // last piece without a closing quote is left out.
            for (size_t i = 1; i + 1 < parts.size() && !isComment(parts[i - 1]); i += 2)
                if (belongsToArt(parts[i], assets) && !made.contains(parts[i]))
                    faults.push_back(entry.path().string() + ":" + std::to_string(line) + ": nobody made '" +
                                     parts[i] + "' yet");
        }
    }
    return faults;
}

}  // namespace artist
