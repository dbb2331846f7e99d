/*
 * Drives a Saver against real files in a temporary folder, with a clock and a schedule that stand
 * still until the test moves them. Most tests change the fixture's game, save it, and let a second
 * Saver read the same folder, so they see what a restart would find and not what is still in
 * memory. Writing may go on in the background, which is why coinsAfterRestart first waits for it
 * through problem(). The last test uses a running clock instead: it forks a process that saves
 * without pause and kills it at odd moments.
 */
#include "game/saver.h"

#include <gtest/gtest.h>
#include <pthread.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <random>
#include <thread>

#include "busy_game.h"
#include "game/record.h"

namespace fs = std::filesystem;

namespace {

/** A phone's documents, gone when the test is over. */
struct Folder {
    // The process id keeps test processes that run at the same time out of each other's folder.
    fs::path path = fs::temp_directory_path() / ("saver-" + std::to_string(getpid()));
    Folder() { fs::remove_all(path); }
    ~Folder() { fs::remove_all(path); }
};

// The order of the members matters: saver is built last and destroyed first, while the game,
// schedule and folder it works with still exist. It sees later changes to game, which is what
// saveWith relies on.
struct SaverTest : testing::Test {
    Folder folder;
    device::Documents documents{folder.path};
    stage::HandClock clock{static_cast<std::int64_t>(someDay)};
    stage::Schedule schedule{clock};
    const Game unplayed = newGame();
    Game game = busyGame();
    Saver saver{game, documents, schedule, clock};

    // The clock moves first, so that a task due at the end of the step runs in this step and not
    // in the next one.
    void pass(std::int64_t milliseconds) {
        clock.advance(milliseconds);
        schedule.advance();
    }
    void put(const char* name, const std::string& text) { ASSERT_FALSE(documents.replace(name, text)); }
    // The result of the read is ignored: a file that isn't there shows as empty text.
    std::string text(const std::string& name) {
        std::string found;
        documents.read(name, found);
        return found;
    }
    /** The coins that the next start finds; -1 when it begins anew. */
    double coinsAfterRestart() {
        saver.problem();  // until what is being written is there
        Game next = unplayed;
        // This Saver has a game of its own and shares just the folder, schedule and clock, so the
        // coins can't come from the first saver's memory.
        return Saver(next, documents, schedule, clock).loadGame() ? next.money : -1;
    }
    void saveWith(double coins) {
        game.money = coins;
        saver.saveGame();
    }
    // Records go to a .new file first. This link leads that file to a device on which each write
    // fails for lack of space, so the record written before stays whole.
    void fillDisk() { fs::create_symlink("/dev/full", documents.path("brontell.dat.new")); }
    void makeRoom() { fs::remove(documents.path("brontell.dat.new")); }
    // Leaves both brontell.dat and brontell2.dat on the disk, which NothingOpens needs.
    void backUp() {
        saver.backUpAfter(1);
        pass(1);
        ASSERT_EQ(saver.problem(), "");
    }
};

// While a backup is pending a save waits. Coins 1 are written at once, 2 appear when the 2000 ms
// are over, 3 wait for the further 1000 ms, and 4 are again written at once.
TEST_F(SaverTest, remembersWhatIsSavedWhileABackupIsPending) {
    saveWith(1);
    saver.backUpAfter(2000, 1000);
    saveWith(2);
    EXPECT_EQ(coinsAfterRestart(), 1);
    pass(2000);
    EXPECT_EQ(coinsAfterRestart(), 2);
    saveWith(3);
    EXPECT_EQ(coinsAfterRestart(), 2);
    pass(1000);
    EXPECT_EQ(coinsAfterRestart(), 3);
    saveWith(4);
    EXPECT_EQ(coinsAfterRestart(), 4);
}

/** Bills that come after others were spent weren't bought. */
TEST_F(SaverTest, countsBoughtBillsThoughTheSaveWaits) {
    game.grantedPurchases = {{.receipt = "one", .unspent = 30}};
    saver.backUpAfter(1000);
    // No time passes between the two saves, so neither is written yet. The first must still note
    // that the 30 bills are gone; otherwise the 5 that follow would pass for the rest of the
    // purchase.
    for (const double bills : {0, 5}) {
        game.bills = bills;
        saver.saveGame();
    }
    EXPECT_EQ(game.grantedPurchases[1].unspent, 0);
}

// The clock never moves here, so the coins can reach the disk in no other way than by saveNow
// going past the 15 seconds.
TEST_F(SaverTest, neverLetsSuspendAndPurchasesWait) {
    saver.backUpAfter(15000);
    game.money = 5;
    EXPECT_TRUE(saver.saveNow());
    EXPECT_EQ(coinsAfterRestart(), 5);
}

TEST_F(SaverTest, writesWhatWaitsEvenIfThereIsNoBackupYet) {
    // Without a harvest no backup is made, yet the save that waited for it must go out when the
    // time is up.
    game.achievementProgress[Task::harvests] = 0;
    saver.backUpAfter(2000);
    saveWith(6);
    pass(2000);
    EXPECT_EQ(text("brontell2.dat"), "");
    EXPECT_EQ(coinsAfterRestart(), 6);
}

TEST_F(SaverTest, makesOneOfManySaves) {
    for (int coins = 1; coins <= 100; coins++) {
        game.money = coins;
        saver.saveGame();
    }
    while (schedule.count() > 0) pass(100);
    EXPECT_EQ(coinsAfterRestart(), 100);
}

TEST_F(SaverTest, tellsWhatIsWrong) {
    fillDisk();
    EXPECT_FALSE(saver.saveNow());
    // The message names the record itself, although it is the .new file that can't be written.
    EXPECT_EQ(saver.problem(), "brontell.dat: No space left on device");
    makeRoom();
    EXPECT_TRUE(saver.saveNow());
    EXPECT_EQ(saver.problem(), "");
    // Once this is set saveNow refuses, even with room on the disk.
    game.applicationExitCalled = true;
    EXPECT_FALSE(saver.saveNow());
}

TEST_F(SaverTest, triesAgainUntilTheGameIsWritten) {
    saveWith(1);
    // Asking for the problem waits until coins 1 are written; else the full disk could hit that
    // save as well.
    EXPECT_EQ(saver.problem(), "");
    fillDisk();
    saveWith(2);
    for (int second = 0; second < 20; second++) pass(1000);
    EXPECT_EQ(coinsAfterRestart(), 1);
    makeRoom();
    // Nobody saves again: a retry has to come by itself within these five seconds, even after
    // twenty seconds of failures.
    for (int second = 0; second < 5; second++) pass(1000);
    EXPECT_EQ(coinsAfterRestart(), 2);
}

TEST_F(SaverTest, writesByItselfWhenThereIsNoThread) {
    pthread_attr_t usual, greedy;
    pthread_getattr_default_np(&usual);
    pthread_getattr_default_np(&greedy);
    pthread_attr_setstacksize(&greedy, SIZE_MAX - (1 << 20));  // nearly all that can be addressed
    pthread_setattr_default_np(&greedy);
    // Proves that no thread can start now. If one could, the rest of the test would show nothing.
    EXPECT_THROW(std::thread([] {}).join(), std::system_error);
    saveWith(3);
    // The default holds for the whole process, so it must be put back before anything else needs a
    // thread.
    pthread_setattr_default_np(&usual);
    EXPECT_EQ(coinsAfterRestart(), 3);
}

/** While it lives the saved games are there, but can't be opened: each leads only to itself. */
class NothingOpens {
  public:
    // Both files must exist, or the rename throws. The link's target is a bare name, looked up in
    // the link's own folder, so opening it runs in a circle and fails.
    explicit NothingOpens(const std::filesystem::path& folder) : folder_(folder) {
        for (const std::string name : names) {
            std::filesystem::rename(folder / name, folder / ("aside_" + name));
            std::filesystem::create_symlink(name, folder / name);
        }
    }
    ~NothingOpens() {
        for (const std::string name : names)
            std::filesystem::rename(folder_ / ("aside_" + name), folder_ / name);
    }

  private:
    static constexpr const char* names[] = {"brontell.dat", "brontell2.dat"};
    const std::filesystem::path folder_;
};

// Someone who had to begin anew because the files wouldn't open must not wipe out the old game by
// saving. With 2e15 harvests the beginner is ahead and his 1 coin is found; without them the old
// game returns. Three starts show that loading doesn't change the outcome.
TEST_F(SaverTest, neverLosesAGameThatCouldNotBeOpenedOnce) {
    backUp();
    for (const bool playedOn : {false, true}) {
        Game beginner = newGame();
        Saver other(beginner, documents, schedule, clock);
        {
            const NothingOpens now(folder.path);
            EXPECT_FALSE(other.loadGame());
        }
        if (playedOn) beginner.achievementProgress[Task::harvests] = 2e15;
        beginner.money = 1;
        EXPECT_TRUE(other.saveNow());
        other.backUpAfter(1);
        pass(1);
        EXPECT_EQ(other.problem(), "");
        // Whoever was played further goes on, at this start and at all others.
        for (int start = 0; start < 3; start++) EXPECT_EQ(coinsAfterRestart(), playedOn ? 1 : game.money);
    }
}

TEST_F(SaverTest, takesTheFileThatIsGood) {
    backUp();
    const std::string good = text("brontell.dat");
    Game idle = newGame();
    idle.money = 1;
    const std::string fresh = writeRecord(idle, someDay);
    // This is well-formed JSON but holds no game, so it has to be passed over like a damaged file.
    const std::string other = R"({"v":"00078"})";
    Game damaged = game;
    damaged.achievementProgress[Task::harvests] = 0;
    damaged.money = 2;
    // Differs from the good game in harvests and coins alone. It still wins over the backup, so a
    // missing count doesn't make a game a beginner's, while the fresh record loses to the same
    // backup.
    const std::string uncounted = writeRecord(damaged, someDay);
    const struct {
        std::string main, backup;
        double coins;
    } cases[] = {
        {good, "", game.money},    {"", good, game.money},    {"{\"v\":", good, game.money},
        {other, good, game.money}, {fresh, good, game.money}, {fresh, "damaged", 1},
        {fresh, other, 1},         {good, fresh, game.money}, {"damaged", "damaged", -1},
        {uncounted, good, 2},
    };
    for (const auto& row : cases) {
        put("brontell.dat", row.main);
        put("brontell2.dat", row.backup);
        EXPECT_EQ(coinsAfterRestart(), row.coins)
            << row.main.substr(0, 20) << " / " << row.backup.substr(0, 20);
        // Loading leaves the main file as it was, even where the backup was chosen.
        EXPECT_EQ(text("brontell.dat"), row.main);
    }
}

TEST_F(SaverTest, movesAsideWhatItCannotRead) {
    put("brontell.dat", "a damaged file");
    Game next = newGame();
    Saver nextSaver(next, documents, schedule, clock);
    EXPECT_FALSE(nextSaver.loadGame());
    EXPECT_EQ(text("brontell.dat"), "a damaged file");
    EXPECT_TRUE(nextSaver.saveNow());
    // The second save must not move the new record over the damaged file that the first one put
    // aside.
    EXPECT_TRUE(nextSaver.saveNow());
    EXPECT_EQ(text("brontell.dat." + std::to_string(clock.today())), "a damaged file");
    EXPECT_EQ(coinsAfterRestart(), 0);
}

TEST_F(SaverTest, writesAFirstRecordAtOnce) {
    Game first = newGame();
    // With nothing to read, loadGame answers false but writes a record itself, which the second
    // game then finds without any call to save.
    EXPECT_FALSE(Saver(first, documents, schedule, clock).loadGame());
    EXPECT_TRUE(first.firstTimeStart);
    EXPECT_EQ(first.flyingBillsAvailableToday, 4);

    Game second = newGame();
    EXPECT_TRUE(Saver(second, documents, schedule, clock).loadGame());
    EXPECT_FALSE(second.firstTimeStart);
    EXPECT_EQ(second.workerOrder, first.workerOrder);
    EXPECT_EQ(second.factory[1].workerStats[5].workerType, 5);
}

// Keeps the last document written and never calls back, so a true from saveToCloud means handed
// over, not stored.
struct CloudStandIn : device::Cloud {
    std::string name;
    device::CloudCopy copy;
    void start(Answered) override {}
    void find(const std::string&, Answered) override {}
    void read(const std::string&, Answered) override {}
    void write(const std::string& document, const device::CloudCopy& written, Answered) override {
        name = document;
        copy = written;
    }
    void pick(const std::string&, Answered) override {}
};

TEST_F(SaverTest, handsTheGameToTheCloud) {
    CloudStandIn cloud;
    game.isApple = true;
    EXPECT_FALSE(saver.saveToCloud(cloud, "", {}));  // the service isn't ready
    EXPECT_FALSE(game.autoSaveEnabled);
    game.cloudInitDone = true;
    EXPECT_TRUE(saver.saveToCloud(cloud, "", {}));
    EXPECT_EQ(cloud.name, "savegame");

    game.isApple = false;
    // Started 60 seconds before the clock's time, which makes 60'000 milliseconds played.
    game.startTime = someDay - 60;
    EXPECT_TRUE(saver.saveToCloud(cloud, "My game", {}));
    EXPECT_EQ(cloud.name, "autosave");
    EXPECT_EQ(cloud.copy.played, 60'000);
    EXPECT_EQ(cloud.copy.description, "My game");

    Game other = newGame();
    Saver otherSaver(other, documents, schedule, clock);
    EXPECT_FALSE(otherSaver.gameFromCloud());
    other.cloudSaveData = cloud.copy.text;
    const auto copy = otherSaver.gameFromCloud();
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->money, game.money);

    game.cloudSaveAvailable = false;
    EXPECT_FALSE(saver.saveToCloud(cloud, "", {}));
}

// Saves without pause, tells the number of each finished save, and never ends by itself.
[[noreturn]] void saveForEver(Game game, const fs::path& folder, int tell) {
    device::Documents documents(folder);
    stage::SystemClock clock;
    stage::Schedule schedule(clock);
    Saver saver(game, documents, schedule, clock);
    saver.loadGame();
    // A game without harvests gets no backup, and the kills should strike during backups too.
    game.achievementProgress[Task::harvests] = 1;
    for (;;) {
        game.money++;
        if (static_cast<int>(game.money) % 3 == 0) saver.backUpAfter(1);
        schedule.advance();
        // The number is told after its save has succeeded, never before. _exit skips the cleanup
        // that the child inherited from the test process.
        if (!saver.saveNow() || write(tell, &game.money, sizeof game.money) != sizeof game.money) _exit(1);
    }
}

TEST_F(SaverTest, losesNothingWhenItIsKilled) {
    std::mt19937 random(7);
    double lastSaved = 0;
    for (int kill = 1; kill <= 200; kill++) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        pid_t child = fork();
        if (child == 0) saveForEver(unplayed, folder.path, ends[1]);
        // While the parent holds this end open, the reading loop below would never see the end of
        // the pipe.
        close(ends[1]);
        double saved = 0;
        // Waits for one finished save, so each round adds at least 1 and 200 rounds reach 200.
        ASSERT_EQ(read(ends[0], &saved, sizeof saved), static_cast<ssize_t>(sizeof saved));
        usleep(random() % 20'000);
        ::kill(child, SIGKILL);
        // The child must be gone before its files are looked at.
        waitpid(child, nullptr, 0);
        do lastSaved = std::max(lastSaved, saved);
        while (read(ends[0], &saved, sizeof saved) == sizeof saved);
        close(ends[0]);

        double found = coinsAfterRestart();
        ASSERT_GE(found, lastSaved) << "after kill " << kill;
        // One more is allowed, since the kill may fall between a save and its telling: 57 was
        // told, but 58 is on the disk.
        ASSERT_LE(found, lastSaved + 1);
    }
    EXPECT_GE(lastSaved, 200);
}

}  // namespace
