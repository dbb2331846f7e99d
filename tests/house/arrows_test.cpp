// The house stands on its lower storeys: a file includes its own room and what lies below, never what lies
// above or next door. What must go there is a signal.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <regex>
#include <set>
#include <string>

namespace {

/** Rooms of one storey stand side by side. */
const std::map<std::string, int> storeys{
    {"stage", 0},      {"device", 1}, {"game", 2},  {"text", 2},    {"scene", 3}, {"floor", 4},
    {"management", 5}, {"shop", 5},   {"store", 5}, {"rewards", 5}, {"menu", 5},  {"office", 5},
    {"collection", 5}, {"events", 5}, {"gym", 5},   {"cloud", 5},   {"app", 6},
};

TEST(House, NoArrowRunsUpOrAside) {
    const std::regex include("^#include \"([a-z]+)/.*");
    int read = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCES)) {
        const std::string room = entry.path().parent_path().filename();
        if (!entry.is_regular_file() || entry.path().parent_path() == SOURCES) continue;
        ASSERT_TRUE(storeys.contains(room)) << room << " has no storey yet: give it one above";
        std::ifstream file(entry.path());
        std::smatch found;
        for (std::string line; std::getline(file, line);) {
            if (!std::regex_match(line, found, include) || found[1] == room) continue;
            ++read;
            ASSERT_TRUE(storeys.contains(found[1])) << entry.path() << ": " << line;
            EXPECT_LT(storeys.at(found[1]), storeys.at(room)) << entry.path() << " reaches for " << found[1];
        }
    }
    EXPECT_GT(read, 100);
}

/** Names of the room's own files that a file includes, like "boss.h". */
std::set<std::string> ownIncludes(const std::filesystem::path& path) {
    std::set<std::string> names;
    std::ifstream file(path);
    const std::string own = "#include \"" + path.parent_path().filename().string() + "/";
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(own)) names.insert(line.substr(own.size(), line.size() - own.size() - 1));
    return names;
}

// On the floor everybody may know everybody, but header never includes header: else one change rebuilds it
// all. Only a part that a view is made of may stand in its header, and such a part doesn't know the floor.
TEST(House, HeadersOfTheFloorIncludeOnlyTheirParts) {
    const std::filesystem::path floor = std::filesystem::path(SOURCES) / "floor";
    for (const auto& entry : std::filesystem::directory_iterator(floor)) {
        if (entry.path().extension() != ".h") continue;
        for (const std::string& part : ownIncludes(entry.path())) {
            const auto known = ownIncludes((floor / part).replace_extension(".cpp"));
            EXPECT_FALSE(known.contains("floor.h")) << entry.path() << " includes " << part;
        }
    }
}

/** Every file of our own, with the room that it belongs to. */
void eachFile(
    const std::function<void(const std::string& room, const std::string& name, std::istream& file)>& read) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCES)) {
        if (!entry.is_regular_file() || entry.path().parent_path() == SOURCES) continue;
        std::ifstream file(entry.path());
        read(entry.path().parent_path().filename(), entry.path().filename(), file);
    }
}

// What covers what is decided in one place. Everything else is made in a layer, and only what a room has made
// itself does it put before its neighbours there.
TEST(House, NobodyRaisesWhatIsNotHis) {
    const std::regex borrowed(R"(& (\w+) = \*?scene_?\.(\w+).*)");
    const std::regex raised(R"((?:scene_?\.)?(\w+)\S*toFront\(\))");
    int read = 0;
    eachFile([&](const std::string& room, const std::string& name, std::istream& file) {
        std::map<std::string, std::string> owners;  // of what has another name in this file
        for (std::string line; room != "stage" && std::getline(file, line);) {
            std::smatch found;
            if (line.find("& ") != std::string::npos && std::regex_search(line, found, borrowed))
                owners[found[1]] = found[2];
            const bool mayStandOutside = name == "handset.cpp";
            EXPECT_TRUE(mayStandOutside || line.find("root()->") == std::string::npos)
                << name << " makes something outside the layers";
            if (line.find("toFront()") == std::string::npos || !std::regex_search(line, found, raised))
                continue;
            ++read;
            const bool reaches = found.str().starts_with("scene");
            const std::string owner = reaches                     ? found.str(1)
                                      : owners.contains(found[1]) ? owners.at(found[1])
                                                                  : room;
            EXPECT_EQ(owner, room) << name << " raises " << found.str();
        }
    });
    EXPECT_GT(read, 20);
}

}  // namespace
