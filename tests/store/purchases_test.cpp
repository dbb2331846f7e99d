// A purchase survives whatever happens to the phone: the game is really killed, at every step between the tap
// and the store's last answer, and started again.
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "device/local.h"
#include "folder.h"
#include "game/goods.h"
#include "game/new_game.h"
#include "game/record.h"
#include "game/saver.h"
#include "own_parts.h"
#include "scene/scene.h"
#include "store/cash_desk.h"

namespace {

using device::Transaction;

constexpr int never = -1;

/** Counts the steps of a purchase, and dies at the one that it is told. */
struct Fate {
    int dies = never;
    int steps = 0;

    void step() {
        if (steps++ == dies) raise(SIGKILL);
    }
};

class FragileStore : public device::LocalStore {
  public:
    FragileStore(device::Turns& turns, device::Alerts& alerts, const device::Profile& profile,
                 const std::filesystem::path& folder, Fate& fate)
        : LocalStore(turns, alerts, profile, folder), fate_(fate) {}

    void finish(const Transaction& transaction) override {
        fate_.step();
        LocalStore::finish(transaction);
        fate_.step();
    }
    void consume(const std::string& id) override {
        fate_.step();
        LocalStore::consume(id);
        fate_.step();
    }

  private:
    Fate& fate_;
};

/** The game from its start to its end, without anything to see. */
class Session {
  public:
    Session(const device::Profile& profile, const std::string& folder, Fate& fate)
        : documents_(folder),
          phone(profile, documents_, clock_),
          store(turns_, phone.alerts, profile, documents_.path("store"), fate),
          fate_(fate),
          device_(withOwn(phone, store, phone.gameNetwork)),
          game(newGame(profile)),
          scene_(game, stage_, device_) {
        scene_.saver = std::make_unique<Saver>(game, documents_, stage_.schedule, clock_);
        scene_.saver->loadGame();
        game.eulaShown = true;
        desk = std::make_unique<CashDesk>(scene_);
        desk->open();
        pass(1000);
    }

    void pass(int milliseconds) {
        for (; milliseconds > 0; milliseconds -= frame) {
            clock_.advance(frame);
            fate_.step();
            phone.poll();
            turns_.poll();
            stage_.advance();
        }
    }
    void buy(int slot) {
        desk->buy(slot);
        pass(frame);
        phone.alerts.answer(1);
        pass(300);
    }
    /** Takes the player's own game back from his account. */
    void load(const std::string& copy) {
        desk->close();
        game.cloudSaveAvailable = true;
        game.cloudSaveData = copy;
        game = *scene_.saver->gameFromCloud();
        fate_.step();
        scene_.saver->saveOther();
        desk->open();
        pass(1000);
    }

  private:
    static constexpr int frame = 100;

    stage::HandClock clock_;
    device::Documents documents_;

  public:
    device::LocalDevice phone;

  private:
    device::Turns turns_{clock_};

  public:
    FragileStore store;

  private:
    Fate& fate_;
    device::Device device_;
    stage::Stage stage_{{.width = 768, .height = 1024}, clock_};

  public:
    Game game;

  private:
    Scene scene_;

  public:
    std::unique_ptr<CashDesk> desk;
};

class PurchaseTest : public testing::TestWithParam<const char*> {
  protected:
    device::Profile profile = *device::findProfile(GetParam());
    Folder folder;
    Fate immortal;
};

/** Buys two things in a process of its own, and goes on with the copy if there is one. True when it lived to
    the end. */
bool shop(const device::Profile& profile, const std::string& folder, int dies, const std::string& copy = {}) {
    const pid_t child = fork();
    if (child == 0) {
        Fate fate{.dies = dies};
        Session session(profile, folder, fate);
        session.buy(slot::package1);
        session.buy(slot::bundle1);
        if (!copy.empty()) session.load(copy);
        session.pass(500);
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    return WIFEXITED(status);
}

/** For a thousand kills of each store: --gtest_filter=*Killed* --gtest_repeat=40 */
TEST_P(PurchaseTest, KilledAtEveryStepItIsGivenOutOnce) {
    for (int step = 0; !shop(profile, folder.path, step); step++) {
        // What the store has sold was given out, no more and no less.
        Session after(profile, folder.path, immortal);
        ASSERT_EQ(after.game.iapData.iapBillsPurchased, 30.0 * after.store.sold()) << "killed at " << step;
    }
}

/** On a new phone somebody buys before he takes his own game back from his account. He does so twice. */
TEST_P(PurchaseTest, ComesAlongOnceIntoThePlayersOwnGame) {
    Game own = newGame(profile);
    own.bills = 777;
    const std::string copy = writeCloudRecord(own, 1e9);
    for (int step = 0; !shop(profile, folder.path, step, copy); step++) {
        Session after(profile, folder.path, immortal);
        for (int times = 2; times > 0; times--) {
            after.load(copy);
            ASSERT_EQ(after.game.bills, 777 + 30.0 * after.store.sold()) << "killed at " << step;
        }
    }
}

/** The game shows what was bought, and is called away and back; then it ends without a save that worked. */
TEST_P(PurchaseTest, WhatAFullDiskRefusedIsGivenOutAtTheNextStart) {
    const auto unwritten = folder / "brontell.dat.new";
    {
        Session session(profile, folder.path, immortal);
        std::filesystem::create_symlink("/dev/full", unwritten);
        session.buy(slot::package1);
        ASSERT_EQ(session.game.iapData.iapBillsPurchased, 30);
        session.desk->resume();
        session.pass(60'000);
    }
    std::filesystem::remove(unwritten);
    Session after(profile, folder.path, immortal);
    EXPECT_EQ(after.game.iapData.iapBillsPurchased, 30);
    after.pass(60'000);
    after.buy(slot::package1);  // the store has heard that the first one was used up
    EXPECT_EQ(after.game.iapData.iapBillsPurchased, 60);
}

TEST_P(PurchaseTest, TheSameIsSoldAgainOnceTheDiskHasRoom) {
    const auto unwritten = folder / "brontell.dat.new";
    Session session(profile, folder.path, immortal);
    std::filesystem::create_symlink("/dev/full", unwritten);
    session.buy(slot::package1);
    session.pass(10'000);
    std::filesystem::remove(unwritten);
    session.pass(10'000);
    session.buy(slot::package1);
    EXPECT_EQ(session.game.iapData.iapBillsPurchased, 60);
}

INSTANTIATE_TEST_SUITE_P(Stores, PurchaseTest, testing::Values("android", "apple", "amazon"),
                         [](const auto& one) { return std::string(one.param); });

}  // namespace
