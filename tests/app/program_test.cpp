// The program itself, as ./play opens it, on a computer without a display.
#include <gmock/gmock.h>
#include <signal.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>
#include <vector>

#include "folder.h"
#include "player.h"

namespace {

using namespace std::chrono_literals;

constexpr auto aMoment = 2s;

pid_t start(std::vector<std::string> words) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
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

std::string read(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

bool waitFor(const std::filesystem::path& file) {
    for (int i = 0; i < 600 && !exists(file); ++i) std::this_thread::sleep_for(100ms);
    return exists(file);
}

TEST(Program, SavesTheGameWhenASignalClosesIt) {
    const Folder folder;
    const pid_t program = start({"--documents", folder.path});
    EXPECT_TRUE(waitFor(folder / "brontell.dat")) << "it doesn't get as far as the game";
    std::this_thread::sleep_for(aMoment);
    kill(program, SIGTERM);
    EXPECT_EQ(endOf(program), 0);
    EXPECT_GT(file_size(folder / "brontell.dat"), 0U);
}

TEST(Program, TellsWhoClosesItThatItCouldntBeSaved) {
    Player player;
    player.wait(9000);
    player.game().achievementProgress[Task::harvests] = 1;  // worth a backup, which is the first save
    player.close();
    const auto saved = player.folder / "brontell.dat";
    const std::string before = read(saved);

    signal(SIGXFSZ, SIG_IGN);  // the program hears of a full disk when it writes
    testing::internal::CaptureStderr();
    const pid_t program = start({"--documents", player.folder.path});
    const rlimit room{before.size() / 2, before.size() / 2};
    const bool isFull = prlimit(program, RLIMIT_FSIZE, &room, nullptr) == 0;
    EXPECT_TRUE(!isFull || waitFor(player.folder / "brontell.dat.new")) << "it doesn't try";
    kill(program, SIGTERM);
    const int end = endOf(program);
    const std::string told = testing::internal::GetCapturedStderr();
    if (!isFull) GTEST_SKIP() << "no disk can be full here";
    EXPECT_EQ(end, 1);
    EXPECT_THAT(told, testing::HasSubstr("brontell.dat: File too large"));
    EXPECT_EQ(read(saved), before);
}

TEST(Program, TellsWhatCanBeAskedFor) {
    EXPECT_EQ(endOf(start({"--help"})), 0);
    EXPECT_EQ(endOf(start({"--phone"})), 2);
}

}  // namespace
