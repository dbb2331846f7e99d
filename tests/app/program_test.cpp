// The program itself, as ./play opens it, on a computer without a display.
#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <filesystem>
#include <thread>
#include <vector>

#include "folder.h"

namespace {

using namespace std::chrono_literals;

constexpr auto aMoment = 2s;

pid_t start(std::vector<std::string> words) {
    words.insert(words.begin(), PROGRAM);
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t program = 0;
    EXPECT_EQ(posix_spawn(&program, PROGRAM, nullptr, nullptr, arguments.data(), environ), 0);
    return program;
}

/** What it ends with; -1 when it is killed. */
int endOf(pid_t program) {
    int status = 0;
    waitpid(program, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

bool waitFor(const std::filesystem::path& file) {
    for (int i = 0; i < 600 && !exists(file); ++i) std::this_thread::sleep_for(100ms);
    return exists(file);
}

TEST(Program, SavesTheGameWhenASignalClosesIt) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Folder folder;
    const pid_t program = start({"--documents", folder.path});
    EXPECT_TRUE(waitFor(folder / "brontell.dat")) << "it doesn't get as far as the game";
    std::this_thread::sleep_for(aMoment);
    kill(program, SIGTERM);
    EXPECT_EQ(endOf(program), 0);
    EXPECT_GT(file_size(folder / "brontell.dat"), 0U);
}

TEST(Program, TellsWhatCanBeAskedFor) {
    EXPECT_EQ(endOf(start({"--help"})), 0);
    EXPECT_EQ(endOf(start({"--phone"})), 2);
}

}  // namespace
