/*
 * Plays the picture card of the cloud through taps on a running game: from the boss's camera,
 * where it is shared and taken anew, and from the letter of somebody who resigned, where putting
 * it away ends him for good. The fixture first lets the game run for nine seconds, so that the
 * scene the helpers reach into is there. resign() writes the state and has the letter laid out,
 * openLetter() taps it, in that order. The last test leaves the screen out and calls retire() on
 * the game itself.
 */
#include "cloud/photo_screen.h"

#include "cloud/cloud.h"
#include "floor/boss.h"
#include "floor/envelope.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "game/mishaps.h"
#include "game/owned.h"
#include "game/saver.h"
#include "player.h"
#include "scene/tabs.h"

namespace {

class PhotoTest : public testing::Test {
  protected:
    PhotoTest() { player.wait(9000); }
    Game& game() { return player.game(); }
    Cloud& cloud() { return *player.scene().cloud; }
    Incident& resignation() { return game().incidents[Incident::resignation]; }
    /** Somebody has left the fourth table; his letter lies there. */
    void resign(int who) {
        // These three are written before checkResignedWorker() runs, since the letter comes from
        // what it finds in them. The list is made anew, so that a second call in the same test
        // starts without traces of the first.
        resignation().activeFactory = 1;
        resignation().incidentStatus = List<int>::of(tablesPerFactory);
        resignation().incidentStatus[4] = who;
        game().factory[1].workerStats[4] = {.cloneId = 12};
        player.scene().floor->incidents->checkResignedWorker();
    }
    void openLetter() {
        player.tap(player.scene().floor->incidents->envelope->group);
        player.wait(1000);
        // A failed ASSERT leaves this helper, not the test that called it.
        ASSERT_TRUE(cloud().photo);
    }

    Player player;
};

TEST_F(PhotoTest, ThePictureIsSentAndTheGameGoesOn) {
    player.scene().floor->boss->photoWanted();
    // No time has passed since the picture was asked for, so this tap must do nothing; the same
    // cross closes the card at the end.
    player.tap(cloud().photo->screen.cross);  // it still flies
    ASSERT_TRUE(cloud().photo);
    player.wait(600);
    player.tap(cloud().photo->shareButton);
    player.wait(300);
    const auto& sent = player.handset->phone.share.sent;
    ASSERT_EQ(sent.size(), 1U);
    EXPECT_EQ(sent[0].text, "Brontell!");
    EXPECT_GT(std::filesystem::file_size(sent[0].picture), 10'000U);
    player.handset->phone.alerts.answer(1);
    player.tap(cloud().photo->screen.cross);
    player.wait(300);
    EXPECT_FALSE(cloud().photo || player.scene().overlays.shareDialog->visible);
    EXPECT_TRUE(game().uiActive);
}

TEST_F(PhotoTest, EachFliesInAlsoWhileTheLastOneFlies) {
    cloud().takePhoto();
    player.wait(600);
    // From the second round on, the tap comes 120 ms after the last one, well before the 600 ms
    // that the first picture was given.
    for (int times = 0; times < 3; ++times) {
        player.tap(cloud().photo->refreshButton);
        // On a screen 640 wide the middle is 320 and the new picture has to be more than 160 away
        // from it: it starts near an edge again, not where the last one was.
        EXPECT_GT(std::abs(cloud().photo->photo.group->x - player.width() / 2), player.width() / 4);
        player.wait(120);  // until its key can be pressed again
    }
}

/** Another finger, or a quick one, leads nowhere while the camera goes off. */
TEST_F(PhotoTest, IsTakenWhereTheCameraIs) {
    for (WorkerStats& worker : game().factory[1].workerStats) worker = {.workerType = 7};
    game().cameraTutorialShown = true;
    const auto& tabs = player.scene().tabs->tabs;
    player.tap(tabs[workersTab]);
    player.wait(1000);
    using Phase = stage::Touch::Phase;
    const Ref<Object> touched[] = {player.scene().floor->boss->camera, tabs[shopTab]};
    // The phases are the outer loop, so both fingers are down, first on the camera and then on the
    // shop tab, before either is lifted.
    for (const Phase phase : {Phase::began, Phase::ended})
        for (const int finger : {0, 1}) {
            const Point at = touched[finger]->bounds().middle();
            player.handset->touch(phase, finger + 1, at.x, at.y);
        }
    player.wait(1000);
    ASSERT_TRUE(cloud().photo);
    // The second finger would have led to the shop.
    EXPECT_EQ(game().selectedTab, workersTab);
    player.tap(cloud().photo->screen.cross);
    player.wait(300);
    EXPECT_TRUE(game().uiActive);
}

/** Whichever way the card is put away, he is gone; unless the phone dies: then his letter lies there still.
 */
TEST_F(PhotoTest, APostcardIsTheLastOfWhoeverResigned) {
    const std::function<void()> ways[] = {
        [this] { player.tap(cloud().photo->screen.cross), player.wait(300); },
        [this] { player.handset->back(); },
        [this] { player.away(20); },
    };
    for (const auto& close : ways) {
        resign(62);
        // Counted after resign() and before the letter is opened, so that the difference is what
        // this one card took away.
        const int letters = resignation().envelopesLeftThisRound;
        openLetter();
        close();
        EXPECT_FALSE(cloud().photo);
        EXPECT_FALSE(player.scene().floor->incidents->envelope);
        EXPECT_EQ(resignation().envelopesLeftThisRound, letters - 1);
        EXPECT_EQ(clonesOwned(game()), 0);
        EXPECT_TRUE(game().uiActive);
    }
    resign(62);
    // Saved with the letter still closed; the phone then dies with the card open, and the start
    // goes back to this state.
    player.scene().saver->saveNow();
    openLetter();
    player.handset.reset();
    player.start();
    player.wait(9000);
    EXPECT_TRUE(player.scene().floor->incidents->envelope);
}

TEST_F(PhotoTest, WhoeverWasHiredMeanwhileKeepsTheTable) {
    resign(Incident::resignedRobot + 3);
    game().factory[1].workerStats[1].robotType = 1;
    // One stands at table 1, the other is the one who resigned.
    ASSERT_EQ(robotsOwned(game()), 2);
    // A copy, so that retire() can be tried both with a newcomer at table 4 and, on the game
    // itself, without one. It must take away the one who resigned in either case, but leave the
    // newcomer's table alone.
    Game hired = game();
    hired.factory[1].workerStats[4] = {.workerType = 9};
    retire(hired);
    EXPECT_EQ(hired.factory[1].workerStats[4].workerType, 9);
    EXPECT_EQ(robotsOwned(hired), 1);
    retire(game());
    EXPECT_EQ(robotsOwned(game()), 1);
    EXPECT_EQ(resignation().activeFactory, 0);
}

}  // namespace
