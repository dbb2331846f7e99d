/*
 * Compares the two printed forms of a JSON value, a nested table and a tree, with their exact
 * text.
 */
#include "game/debug.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <regex>
#include <sstream>

namespace {

const auto value = nlohmann::json::parse(R"({"bills": 3, "boss": {"face": "happy", "mugs": [1]}})");

TEST(Debug, ListsTablesWithinTables) {
    std::ostringstream log;
    printTable(value, log);
    // The addresses printed for tables change from run to run, so they are replaced by a fixed
    // letter before comparing.
    const auto text = std::regex_replace(log.str(), std::regex("table: 0x[0-9a-f]+"), "T");
    EXPECT_EQ(text,
              "T {\n"
              "  [bills] => 3\n"
              "  [boss] => T {\n"
              "              [face] => \"happy\"\n"
              "              [mugs] => T {\n"
              "                          [1] => 1\n"
              "                        }\n"
              "            }\n"
              "}\n\n");
}

TEST(Debug, ShowsATreeWithoutWhatIsSkipped) {
    std::ostringstream log;
    // A skipped name keeps its line: "mugs" is named as a table but not opened, and "bills", a
    // plain number, still shows its value.
    printTableTree(value, log, {"mugs", "bills"});
    EXPECT_EQ(log.str(),
              "### START TABLE ###\n"
              "root\n"
              "|-> bills: 3\n"
              "root\n"
              "|-> boss: table\n"
              "    |\n"
              "    |-> face: \"happy\"\n"
              "    |-> mugs: table\n"
              "### END TABLE ###\n");
}

}  // namespace
