// What a developer reads in the log. Tables are JSON values: the saved game, an event's definition.
//
//   printTable(Json::parse(writeRecord(game, now)), std::cout);
#pragma once

#include <iosfwd>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

struct Game;

/** Beta builds say it; others keep quiet. */
void debugPrint(const Game& game, std::string_view message, std::ostream& log);
/** Everything in a value, inner tables indented. */
void printTable(const nlohmann::json& value, std::ostream& log);
/** The same as a tree. Below the first level, keys in `skipKeys` tell only what kind of value they have. */
void printTableTree(const nlohmann::json& table, std::ostream& log,
                    const std::vector<std::string>& skipKeys = {});
