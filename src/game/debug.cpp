/*
 * Writes messages and JSON values as text to a stream that the caller chooses. printTable shows
 * nested tables in braces, printTableTree as branches; both walk down by recursion and take their
 * entries from eachEntry, so arrays count from 1 in either form. Only debugPrint depends on
 * isBeta; the two printers write in any game.
 */
#include "game/debug.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <ostream>
#include <sstream>

#include "game/game.h"

namespace {

using Json = nlohmann::json;

constexpr int firstIndent = 2;

std::string identity(const Json& table) {
    std::ostringstream text;
    text << "table: " << static_cast<const void*>(&table);
    return text.str();
}

/** Texts in quotes, all else as it is. */
std::string plain(const Json& value) {
    // Strings are put out raw between the quotes; dump() would escape quotes and line breaks
    // inside them.
    return value.is_string() ? '"' + value.get<std::string>() + '"' : value.dump();
}

/** What each entry is called: its key, or its place from 1. */
template <class Entry>
void eachEntry(const Json& table, Entry entry) {
    int place = 0;
    for (const auto& [key, value] : table.items())
        entry(table.is_array() ? std::to_string(++place) : key, value);
}

void listEntries(const Json& table, int indent, std::ostream& log) {
    eachEntry(table, [&](const std::string& key, const Json& value) {
        const std::string margin(indent, ' ');
        log << margin << '[' << key << "] => ";
        if (!value.is_structured()) {
            log << plain(value) << '\n';
            return;
        }
        const int width = static_cast<int>(key.size());
        log << identity(table) << " {\n";
        // The brackets and the arrow take 6 columns besides the key. With the key "abc" at indent
        // 2, "table:" begins after 11 columns, the closing brace stands right under it, and the
        // inner entries begin after 13.
        listEntries(value, indent + width + 8, log);
        log << margin << std::string(width + 6, ' ') << "}\n";
    });
}

void branch(const std::string& key, const Json& value, int depth, const std::vector<std::string>& skipKeys,
            std::ostream& log) {
    const std::string margin(4 * depth, ' ');
    // Entries at the top are never skipped, even if their key is in the list. Further down a
    // skipped entry keeps its line but shows only its kind, and nothing below it is visited.
    const bool skipped = depth > 0 && std::find(skipKeys.begin(), skipKeys.end(), key) != skipKeys.end();
    const char* kind = value.is_structured() ? "table" : value.type_name();
    log << margin << "|-> " << key << ": " << (skipped || value.is_structured() ? kind : plain(value))
        << '\n';
    // An empty table ends here as well, so no bar is left hanging without a branch.
    if (skipped || !value.is_structured() || value.empty()) return;
    log << std::string(4 * (depth + 1), ' ') << "|\n";
    eachEntry(value, [&](const std::string& inner, const Json& item) {
        branch(inner, item, depth + 1, skipKeys, log);
    });
}

}  // namespace

void debugPrint(const Game& game, std::string_view message, std::ostream& log) {
    if (game.isBeta) log << message << '\n';
}

void printTable(const nlohmann::json& value, std::ostream& log) {
    if (value.is_structured()) {
        log << identity(value) << " {\n";
        listEntries(value, firstIndent, log);
        log << "}\n";
    } else {
        // A string given by itself is written without quotes, unlike one inside a table.
        log << std::string(firstIndent, ' ') << (value.is_string() ? value.get<std::string>() : value.dump())
            << '\n';
    }
    log << '\n';
}

void printTableTree(const nlohmann::json& table, std::ostream& log,
                    const std::vector<std::string>& skipKeys) {
    log << "### START TABLE ###\n";
    eachEntry(table, [&](const std::string& key, const Json& value) {
        // Written again before each entry at the top, so every one of them begins a tree of its
        // own.
        log << "root\n";
        branch(key, value, 0, skipKeys, log);
    });
    log << "### END TABLE ###\n";
}
