/*
 * Strikes a staffed factory with bubble wrap, ice or a letter of resignation and plays the
 * player's part until it is over. strike() only writes the saved incident; begin() or
 * refreshFloor() puts it on the floor, where taps or the megaphone count incidentStatus down table
 * by table. After the last bubble or block a bill still has to fly, and several tests cut in just
 * then. The player starts with 5 bills, from which the sums are counted.
 */
#include "floor/incidents.h"
#include "floor/floor.h"

#include <cmath>

#include "floor/bubble_wrap.h"
#include "floor/envelope.h"
#include "floor/floor_tap.h"
#include "floor/ice_block.h"
#include "game/blockers.h"
#include "game/hold.h"
#include "staffed_floor.h"

namespace {

using testing::Each;

class IncidentsTest : public StaffedFloorTest {
  protected:
    void strike(Incident::Kind kind, const List<int>& left) {
        game.incidents[kind].activeFactory = 2;
        game.incidents[kind].incidentStatus = left;
    }
    void strike(Incident::Kind kind, int left) { strike(kind, List<int>::of(tablesPerFactory, left)); }
    const Incident& incident(Incident::Kind kind) const { return game.incidents[kind]; }

    /** Bubbles that can be seen; they lie below the two bills. */
    std::vector<Ref<Object>> bubbles() {
        std::vector<Ref<Object>> shown;
        const auto& group = scene.floor->incidents->bubbleWrap->group;
        for (int i = 1; i <= group->count(); ++i)
            if (group->child(i)->visible) shown.push_back(group->child(i));
        return shown;
    }
    /** One after another, wherever they drift. */
    void popAll() {
        // The list is made anew for each tap, since a popped bubble drops out of it and the others
        // move.
        while (game.incidents[Incident::bubbleWrap].activeFactory != 0 &&
               anyLeft(incident(Incident::bubbleWrap))) {
            const auto at = bubbles().back()->bounds().middle();
            tapAt(at.x, at.y);
            pass(110);
        }
    }
    void tapIce(int slot, int times) {
        for (; times > 0; --times) tapAt(worker(slot).group->x, worker(slot).group->y);
    }
};

// Table 1 has one bubble, table 2 none, the other seven 11 each: 7 * 11 + 1 = 78. The second tap
// on the same spot must not count table 1 below 0.
TEST_F(IncidentsTest, whoIsUnpackedWorksAgain) {
    List<int> left = List<int>::of(tablesPerFactory, 11);
    left[1] = 1;
    left[2] = 0;
    strike(Incident::bubbleWrap, left);
    begin();
    EXPECT_EQ(bubbles().size(), 7 * 11 + 1);
    EXPECT_TRUE(works(2));
    EXPECT_FALSE(works(1));
    const auto at = bubbles().front()->bounds().middle();
    tapAt(at.x, at.y);
    tapAt(at.x, at.y);  // it is gone already
    EXPECT_EQ(incident(Incident::bubbleWrap).incidentStatus[1], 0);
    EXPECT_TRUE(works(1));
    EXPECT_FALSE(works(3));
    EXPECT_TRUE(game.blockerIncidentShown);
}

// 5 + 2 = 7. When the bills have landed, the counts are back at 11 and billsCollected at 0, ready
// for the next time.
TEST_F(IncidentsTest, bubblesHideTwoBills) {
    strike(Incident::bubbleWrap, 2);
    begin();
    popAll();
    pass(2100);
    EXPECT_EQ(game.bills, 7);
    EXPECT_EQ(scene.statusBar->billCount->letters(), "7");
    EXPECT_FALSE(scene.floor->incidents->bubbleWrap);
    EXPECT_EQ(incident(Incident::bubbleWrap).activeFactory, 0);
    EXPECT_THAT(incident(Incident::bubbleWrap).incidentStatus, Each(11));
    EXPECT_EQ(incident(Incident::bubbleWrap).billsCollected, 0);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) EXPECT_TRUE(works(slot)) << slot;
    EXPECT_TRUE(scene.floor->employeeBoard->group->visible);
}

// The floor is shown anew and then cleared with the last bill in the air: the wrap must outlive
// the first, the bill the second.
TEST_F(IncidentsTest, aBillThatFliesIsNeverLost) {
    strike(Incident::bubbleWrap, 1);
    begin();
    popAll();
    scene.floor->workLoop->refreshFloor();
    EXPECT_TRUE(scene.floor->incidents->bubbleWrap);
    scene.floor->incidents->clear();
    pass(2100);
    EXPECT_EQ(game.bills, 7);
}

// finishSweep() ends the incident and pays without waiting for the flight. In the second half new
// ice comes right after the old is finished; the old one's end would fall due within the 1100 ms
// and must not take the new ice away.
TEST_F(IncidentsTest, whoLeavesWhileTheLastBillFliesLeavesAFreeFactory) {
    strike(Incident::bubbleWrap, 1);
    begin();
    popAll();
    scene.floor->incidents->bubbleWrap->breakAllBubbles();  // the megaphone finds none
    scene.floor->incidents->finishSweep();
    EXPECT_EQ(incident(Incident::bubbleWrap).activeFactory, 0);
    EXPECT_EQ(game.bills, 7);

    strike(Incident::iceBlock, {0, 0, 0, 0, 0, 0, 0, 0, 1});
    scene.floor->workLoop->refreshFloor();
    tapIce(9, 1);
    scene.floor->incidents->finishSweep();
    strike(Incident::iceBlock, 30);  // what the night has brought stays
    scene.floor->workLoop->refreshFloor();
    pass(1100);
    EXPECT_EQ(incident(Incident::iceBlock).activeFactory, 2);
}

// One bill was collected before the restart, so only the other is paid: 5 + 1 = 6.
TEST_F(IncidentsTest, aBillIsNotPaidTwiceAfterARestart) {
    strike(Incident::bubbleWrap, 1);
    game.incidents[Incident::bubbleWrap].billsCollected = 1;
    begin();
    popAll();
    pass(2100);
    EXPECT_EQ(game.bills, 6);
}

// An incident with nothing left at any table is dropped when it is shown, and pays nothing.
TEST_F(IncidentsTest, nothingLeftIsNoIncident) {
    for (const auto kind : {Incident::bubbleWrap, Incident::iceBlock}) {
        strike(kind, 0);
        kind == Incident::bubbleWrap ? begin() : scene.floor->workLoop->refreshFloor();
        EXPECT_EQ(incident(kind).activeFactory, 0);
        EXPECT_EQ(game.bills, 5);
        EXPECT_TRUE(works(5));
    }
}

// The time allowed is 20 ms for each of 9 * 11 = 99 bubbles, the most there can be, and 1100 ms
// for the bill. Ice gets 30 * 20 = 600 ms for all blocks together, as many steps as the thickest
// one has taps left. Fingers are locked out until the bill is in.
TEST_F(IncidentsTest, theMegaphonePopsAndBreaksEverything) {
    strike(Incident::bubbleWrap, {11, 4, 0, 1, 11, 11, 11, 11, 11});
    begin();
    scene.floor->incidents->bubbleWrap->breakAllBubbles();
    EXPECT_FALSE(game.uiActive);
    pass(99 * 20 + 1100);
    EXPECT_FALSE(scene.floor->incidents->bubbleWrap);
    EXPECT_TRUE(game.uiActive);
    EXPECT_EQ(game.bills, 7);

    strike(Incident::iceBlock, {30, 30, 1, 0, 12, 30, 30, 30, 30});
    scene.floor->workLoop->refreshFloor();
    scene.floor->incidents->iceBlock->breakAllIce();
    EXPECT_FALSE(game.uiActive);
    pass(30 * 20);
    EXPECT_EQ(incident(Incident::iceBlock).activeFactory, 0);
    pass(1100);
    EXPECT_FALSE(scene.floor->incidents->iceBlock);
    EXPECT_TRUE(game.uiActive);
    EXPECT_EQ(game.bills, 8);
}

TEST_F(IncidentsTest, splintersFlyFromEveryBlockThatTheMegaphoneBreaks) {
    strike(Incident::iceBlock, 30);
    begin();
    const Ref<Group> splinters = scene.floor->incidents->iceBlock->group;
    scene.floor->incidents->iceBlock->breakAllIce();
    // Stops in the step in which the ice is gone, as splinters fly on and would soon be too far
    // from their block to be counted.
    for (int i = 0; i < 100 && incident(Incident::iceBlock).activeFactory != 0; ++i) pass(10);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        const Ref<Group>& there = worker(slot).group;
        const double near = 130 * scene.layout.scaler;
        int flying = 0;
        for (int i = 1; i <= splinters->count(); ++i) {
            const Ref<Object> one = splinters->child(i);
            flying += one->shown() && std::hypot(one->x - there->x, one->y - there->y) < near;
        }
        EXPECT_GE(flying, 10) << "from block " << slot;
    }
}

// The reward comes 200 ms into the sweep. Fingers are let in at once, and the 3 seconds after it
// show that nobody is wrapped up again.
TEST_F(IncidentsTest, aSweepThatIsCutShortGivesTheScreenBack) {
    strike(Incident::bubbleWrap, 11);
    begin();
    scene.floor->incidents->bubbleWrap->breakAllBubbles();
    pass(200);
    scene.floor->incidents->rewarded(Incident::bubbleWrap);
    EXPECT_TRUE(game.uiActive);
    EXPECT_THAT(incident(Incident::bubbleWrap).incidentStatus, Each(11));
    pass(3000);
    EXPECT_TRUE(works(9));
}

TEST_F(IncidentsTest, theGloveKeepsNobodyFromLeaving) {
    strike(Incident::bubbleWrap, 11);
    begin();
    for (int i = 0; i < 5; ++i) scene.floor->floorTap->onFloorTap({.x = 300, .autoclick = true});
    EXPECT_FALSE(game.clickingActive);
    for (int i = 0; i < 5; ++i) scene.floor->floorTap->onFloorTap({.x = 300});
    EXPECT_TRUE(game.clickingActive);
}

// 29 of 30 taps leave 1, and other blocks keep their 30. The last call taps once more than needed,
// so the count must stop at 0.
TEST_F(IncidentsTest, thirtyTapsThaw) {
    strike(Incident::iceBlock, 30);
    begin();
    EXPECT_TRUE(worker(4).frozen);
    EXPECT_FALSE(worker(4).workbench->visible);
    tapIce(4, 29);
    EXPECT_EQ(incident(Incident::iceBlock).incidentStatus[4], 1);
    EXPECT_EQ(incident(Incident::iceBlock).incidentStatus[1], 30);
    EXPECT_EQ(incident(Incident::iceBlock).incidentStatus[7], 30);
    EXPECT_TRUE(worker(4).frozen);
    tapIce(4, 2);
    EXPECT_EQ(incident(Incident::iceBlock).incidentStatus[4], 0);
    EXPECT_TRUE(worker(4).workbench->visible);
    EXPECT_TRUE(works(4));
    EXPECT_FALSE(works(5));
}

// While the worker is frozen his rosette must not show in handGroup, which lies in front of the
// ice; the thaw brings it back there.
TEST_F(IncidentsTest, iceCoversTheRosette) {
    /** Before table and ice */
    const auto inFront = [this] {
        const Ref<Group>& hands = scene.floor->handGroup;
        for (int i = 1; i <= hands->count(); ++i) {
            const auto* thing = dynamic_cast<const Sprite*>(&*hands->child(i));
            if (thing && thing->name() == "rosette" && thing->visible) return true;
        }
        return false;
    };
    game.factory[2].workerStats[4].isEOTD = true;
    strike(Incident::iceBlock, 30);
    begin();
    EXPECT_FALSE(inFront());
    tapIce(4, 30);
    EXPECT_TRUE(inFront());
}

TEST_F(IncidentsTest, theLastBlockHidesABill) {
    strike(Incident::iceBlock, {0, 0, 0, 0, 0, 0, 0, 0, 1});
    begin();
    tapIce(9, 3);
    EXPECT_EQ(incident(Incident::iceBlock).activeFactory, 0);
    EXPECT_THAT(incident(Incident::iceBlock).incidentStatus, Each(30));
    pass(1100);
    EXPECT_EQ(game.bills, 6);
    EXPECT_FALSE(scene.floor->incidents->iceBlock);
}

// Table 4 of factory 3 has no ice, and taps on it must not thaw the block at table 4 of factory 2.
TEST_F(IncidentsTest, otherFactoriesFeelNothing) {
    strike(Incident::iceBlock, 30);
    begin();
    goTo(3);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        EXPECT_TRUE(worker(slot).workbench->visible);
        EXPECT_TRUE(worker(slot).leftHand->visible);
        EXPECT_TRUE(works(slot)) << slot;
    }
    tapIce(4, 3);
    EXPECT_EQ(incident(Incident::iceBlock).incidentStatus[4], 30);
    goTo(2);
    EXPECT_FALSE(works(4));
}

// Both sides of each border are tried: 30 to 21, 20 to 11 and 10 to 1 are the three stages, and 0
// is no ice.
TEST(BlockersTest, iceCracksTwice) {
    const std::pair<int, int> stages[] = {{30, 1}, {21, 1}, {20, 2}, {11, 2}, {10, 3}, {1, 3}, {0, 0}};
    for (const auto& [left, stage] : stages) EXPECT_EQ(iceStage(left), stage) << left;
}

class ResignationTest : public IncidentsTest {
  protected:
    // Table 5 is vacant and the only one with an entry in incidentStatus. The listener plays the
    // postcard, whose Hold keeps the game busy as long as it is on screen.
    ResignationTest() {
        game.cameraTutorialShown = false;
        game.factory[2].workerStats[5] = {};
        strike(Incident::resignation, {0, 0, 0, 0, 17, 0, 0, 0, 0});
        begin();
        opened = scene.floor->incidents->postcardWanted.listen([this] {
            ++postcards;
            if (withPostcard) postcard.emplace(game);
        });
    }
    const Ref<Group>& letter() { return scene.floor->incidents->envelope->group; }
    // The floor is shown anew 60 ms after the tap, which must neither open the letter twice nor
    // keep it closed.
    void tapLetter() {
        const auto at = letter()->child(2)->bounds().middle();
        tapAt(at.x, at.y);
        pass(60);
        scene.floor->workLoop->refreshFloor();
        pass(200);
    }

    std::shared_ptr<void> opened;
    int postcards = 0;
    bool withPostcard = true;
    std::optional<Hold> postcard;  // on screen
};

TEST_F(ResignationTest, theLetterOpensOnceAndForAll) {
    tapLetter();
    EXPECT_EQ(postcards, 1);
    EXPECT_FALSE(game.uiActive);
    EXPECT_TRUE(game.cameraTutorialShown);
    tapLetter();
    EXPECT_EQ(postcards, 1);

    game.incidents[Incident::resignation].activeFactory = 0;  // the postcard is closed
    scene.floor->incidents->checkResignedWorker();
    EXPECT_FALSE(scene.floor->incidents->envelope);
}

// Nobody takes a Hold here, so the letter must not leave the screen locked.
TEST_F(ResignationTest, withoutAPostcardThePlayerGoesOn) {
    withPostcard = false;
    tapLetter();
    EXPECT_TRUE(game.uiActive);
}

// Selection mode, an overlay and another factory hold the letter back in turn. None of them uses
// it up, so the last tap still opens it.
TEST_F(ResignationTest, theLetterWaits) {
    scene.game.selectionMode = true;
    tapLetter();
    scene.game.selectionMode = false;
    scene.overlays.dailyBank = stage.root()->group();
    tapLetter();
    EXPECT_EQ(postcards, 0);
    scene.overlays.dailyBank.remove();
    goTo(3);
    EXPECT_FALSE(letter()->shown());
    tapLetter();
    EXPECT_EQ(postcards, 0);
    goTo(2);
    tapLetter();
    EXPECT_EQ(postcards, 1);
}

// A reset takes the letter off the floor and fills the envelopes up from 1 to 5.
TEST_F(ResignationTest, aNewRoundForgets) {
    game.incidents[Incident::resignation].envelopesLeftThisRound = 1;
    resetIncidents(game, clock.today());
    scene.floor->incidents->checkResignedWorker();
    EXPECT_FALSE(scene.floor->incidents->envelope);
    EXPECT_EQ(resignedSlot(game), 0);
    EXPECT_EQ(incident(Incident::resignation).envelopesLeftThisRound, 5);
    EXPECT_EQ(game.lastIncidentStartTime, clock.today());
}

}  // namespace
