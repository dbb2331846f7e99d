#include "game/employee_of_the_day.h"

#include <gmock/gmock.h>

#include "busy_game.h"

namespace {

constexpr Seconds now = someDay;

class TitleTest : public testing::Test {
  protected:
    int chosen() const {
        int count = 0;
        for (const Factory& factory : game.factory)
            for (const WorkerStats& slot : factory.workerStats) count += slot.isEOTD;
        return count;
    }

    Game game = busyGame();
};

TEST_F(TitleTest, timeWaitsUntilSomebodyIsChosen) {
    EXPECT_FALSE(grantEotdTime(game, 3, now));
    EXPECT_EQ(game.earnedEotdTime, 28800);
    EXPECT_EQ(game.eotdEndTime, 0);
    chooseEotd(game, 4, now + 100);
    EXPECT_EQ(game.eotdEndTime, now + 100 + 28800);
    EXPECT_EQ(game.earnedEotdTime, 0);
    EXPECT_EQ(game.activeEOTDFactory, 3);
    EXPECT_EQ(eotdSlot(game, 3), 4);

    EXPECT_TRUE(grantEotdTime(game, 3, now + 200));
    EXPECT_EQ(game.eotdEndTime, now + 100 + 57600);
    EXPECT_FALSE(grantEotdTime(game, 2, now + 200));
    EXPECT_EQ(game.earnedEotdTime, 28800);
}

TEST_F(TitleTest, nobodySharesIt) {
    game.earnedEotdTime = 28800;
    chooseEotd(game, 4, now);
    game.currentFactory = 2;
    chooseEotd(game, 7, now);
    EXPECT_EQ(chosen(), 1);
    EXPECT_EQ(eotdSlot(game, 2), 7);
    EXPECT_EQ(eotdSlot(game, 3), 0);
}

TEST_F(TitleTest, itsEndLeavesNobodyBehind) {
    game.earnedEotdTime = 28800;
    chooseEotd(game, 4, now);
    game.earnedEotdTime = 28800;
    endEotd(game);
    EXPECT_EQ(chosen(), 0);
    EXPECT_EQ(game.eotdEndTime, 0);
    EXPECT_EQ(game.activeEOTDFactory, 0);
    EXPECT_EQ(game.earnedEotdTime, 28800);
}

TEST_F(TitleTest, thereIsRoomForADay) {
    game.eotdEndTime = now + 57600;
    EXPECT_FALSE(eotdFull(game, now));
    game.eotdEndTime = now + 57601;
    EXPECT_TRUE(eotdFull(game, now));
}

TEST_F(TitleTest, aLoadedGameIsPutRight) {
    game.earnedEotdTime = 28800;
    chooseEotd(game, 4, now);
    game.factory[1].workerStats[2].isEOTD = true;  // a second one, from an older version
    repairEotd(game);
    EXPECT_EQ(chosen(), 1);
    EXPECT_EQ(eotdSlot(game, 3), 4);

    struct Case {
        const char* what;
        std::function<void(Game&)> wrong;
    };
    for (const Case& one : std::initializer_list<Case>{
             {"over, but still marked", [](Game& g) { g.eotdEndTime = 0; }},
             {"in a factory that is closed", [](Game& g) { g.lastActiveFactory = 2; }},
             {"in an event that this version can't play", [](Game& g) {
                  g.currentFactory = eventFactoryNumber;
                  chooseEotd(g, 1, now);
                  g.eventData.eventsSupported = false;
              }}}) {
        SCOPED_TRACE(one.what);
        Game before = game;
        one.wrong(game);
        repairEotd(game);
        EXPECT_EQ(chosen(), 0);
        EXPECT_EQ(game.eotdEndTime, 0);
        EXPECT_EQ(game.activeEOTDFactory, 0);
        game = before;
    }
}

TEST_F(TitleTest, theBoardHangsWhereItIsOfUse) {
    struct Case {
        const char* what;
        std::function<void(Game&)> change;
        bool shown;
    };
    const auto staff = [](Game& g, int count) {
        for (int slot = 1; slot <= tablesPerFactory; ++slot)
            g.factory[3].workerStats[slot].enabled = slot <= count;
    };
    const auto beginner = [](Game& g) {
        g.achievementProgress[Task::trophies] = 0;
        g.lastActiveFactory = 3;
    };
    const std::initializer_list<Case> cases{
        {"as usual", [](Game&) {}, true},
        {"five workers", [&](Game& g) { staff(g, 5); }, true},
        {"four workers", [&](Game& g) { staff(g, 4); }, false},
        {"he is elsewhere", [](Game& g) { g.activeEOTDFactory = 2; }, false},
        {"bubble wrap", [](Game& g) { g.incidents[Incident::bubbleWrap].activeFactory = 3; }, false},
        {"ice", [](Game& g) { g.incidents[Incident::iceBlock].activeFactory = 3; }, false},
        {"ice elsewhere", [](Game& g) { g.incidents[Incident::iceBlock].activeFactory = 2; }, true},
        {"a beginner", beginner, false},
        {"a beginner with one", [&](Game& g) { beginner(g), g.activeEOTDFactory = 3; }, true},
        {"the gym", [](Game& g) { g.currentFactory = gymNumber; }, false}};
    for (const Case& one : cases) {
        Game changed = game;
        one.change(changed);
        EXPECT_EQ(employeeBoardShown(changed), one.shown) << one.what;
    }
}

}  // namespace
