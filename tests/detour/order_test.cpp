// What must be seen is seen, and what should be hidden doesn't peep out, in every single picture of the way.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "cloud/cloud.h"
#include "floor/backdrop.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "floor/speech_bubble.h"
#include "game/boosts.h"
#include "gym/gym.h"
#include "gym/gym_boss.h"
#include "gym/visit.h"
#include "management/management.h"
#include "management/podium.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "scene/bill_tv.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "text/texts.h"
#include "traveller.h"

namespace {

constexpr double beside = 50;  // in units of the art: half of what hangs there, with the air around it

// Zero if the two don't meet in height, and negative if there is a gap between them sideways: 10
// to 60 and 40 to 100 share 20, while 10 to 30 and 40 to 100 give -10. Callers should compare with
// a limit above zero.
double sharedWidth(const Ref<Object>& one, const Ref<Object>& other) {
    const stage::Bounds a = one->bounds();
    const stage::Bounds b = other->bounds();
    const bool meet = a.yMin < b.yMax && b.yMin < a.yMax;
    return meet ? std::min(a.xMax, b.xMax) - std::max(a.xMin, b.xMin) : 0;
}

class OrderTest : public testing::Test {
  protected:
    /** Looks at each picture. */
    void watch(int milliseconds, const std::string& when) {
        // Stops at the first failure, as the same picture would otherwise be reported again for
        // each frame. Since any earlier failure of the test counts too, later calls then do
        // nothing.
        for (; milliseconds > 0 && !HasFailure(); milliseconds -= static_cast<int>(Player::frame)) {
            player.wait(Player::frame);
            expectNothingPeepsOut(when);
        }
    }
    void expectNothingPeepsOut(const std::string& when) {
        const Scene& scene = player.scene();
        const Prop<Group>* const boards[] = {&scene.floor->employeeBoard->group,
                                             &scene.management->podium->group, &scene.shop->tv->group};
        for (const auto* board : boards) {
            // A board that is hidden or still sliding covers nothing reliably, so it is judged
            // when it has come to rest.
            if (!(*board)->shown() || board->slide.running()) continue;
            // The first decoration is left out here, as it is from the pictures of the next test.
            // Some overlap is allowed, since a picture may hang close beside a board; the limit is
            // scaled from the art to the screen.
            for (std::size_t i = 1; i < scene.floor->backdrop->decorations.size(); ++i) {
                const auto& thing = scene.floor->backdrop->decorations[i];
                EXPECT_FALSE(thing->shown() && sharedWidth(thing, *board) > beside * scene.layout.scaler)
                    << when << ": " << thing->name();
            }
        }
    }

    using Pictures = std::vector<Ref<Sprite>>;
    static void gather(const Group& group, Pictures& found) {
        // Goes through all groups below the given one and keeps shared references to the pictures.
        // Hidden ones are gathered too, as the test wants to see when they appear.
        for (int i = 1; i <= group.count(); ++i) {
            const Ref<Object> child = group.child(i);
            const auto sprite = std::dynamic_pointer_cast<Sprite>(child.shared());
            if (sprite && sprite->name().starts_with("decor/")) found.emplace_back(sprite);
            if (const auto* inner = dynamic_cast<const Group*>(&*child)) gather(*inner, found);
        }
    }
    /** What was seen isn't hidden a moment later. */
    void expectNoFlash(const std::string& when, const Pictures& pictures, const Ref<Group>& bubble) {
        // A picture once seen uncovered must stay so for the rest of the twenty frames. One that
        // appears late is fine, and so is one that never does. Names stand for the pictures, so
        // two with the same name would be taken for one.
        std::set<std::string> seen;
        for (int frames = 0; frames < 20; ++frames) {
            player.wait(Player::frame);
            for (const auto& picture : pictures) {
                // The middle decides: a picture with the bubble over its centre counts as hidden
                // even if its edges look out.
                const bool covered = bubble->shown() && bubble->bounds().contains(picture->bounds().middle());
                if (picture->shown() && !covered)
                    seen.insert(picture->name());
                else
                    EXPECT_FALSE(seen.contains(picture->name())) << when << ": " << picture->name();
            }
        }
    }

    Traveller player;
};

TEST_F(OrderTest, NothingPeepsOutBehindABoard) {
    for (const int tab : {workersTab, shopTab, floorTab}) {
        player.tapTab(tab);
        watch(1000, "tab " + std::to_string(tab));
    }
    Incident& ice = player.game().incidents[Incident::iceBlock];
    ice.activeFactory = player.game().currentFactory;
    // The change was made in the game's data, behind the scene's back. Being away and coming back
    // lets the floor take it up, both for the freezing and for the thawing.
    player.away(5);
    watch(1000, "under ice");
    // Proves that the ice has really taken the board away. Otherwise the thawing below would bring
    // back nothing, and the check would say little.
    ASSERT_FALSE(player.scene().floor->employeeBoard->group->visible);
    ice.incidentStatus = List<int>::of(tablesPerFactory, 0);
    player.away(5);
    ASSERT_TRUE(player.scene().floor->employeeBoard->group->visible);
    // Looked at once before a frame passes, because the very first picture after the return counts
    // as well.
    expectNothingPeepsOut("thawed");
    watch(1000, "thawed");
}

/** The boards and the boss's thoughts come a moment after the wall. */
TEST_F(OrderTest, NoPictureFlashesBeforeItIsCovered) {
    const Floor& floor = *player.scene().floor;
    const auto& decorations = floor.backdrop->decorations;
    const Pictures inside(decorations.begin() + 1, decorations.end());
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"floor", [this] { player.tapTab(floorTab); }},
        {"workers", [this] { player.tapTab(workersTab); }},
        {"shop", [this] { player.tapTab(shopTab); }},
        {"applicants sent home",
         [this] {
             player.game().medalAvailable = false;  // else the boss has no thoughts
             player.turnTo(workersTab);
             player.tap(player.scene().management->cards[tablesPerFactory]->hireButton);
             player.settle();
             ASSERT_TRUE(player.scene().management->recruitScreen->shown());
             player.scene().management->recruitScreen->close();
         }},
    };
    // Each way starts from the menu, and the frames are counted from the moment it has been taken,
    // so the first pictures of the new room are among them.
    for (const auto& [name, go] : ways) {
        player.turnTo(menuTab);
        go();
        expectNoFlash(name, inside, floor.speechBubble->group);
    }
    // Now the other direction: the thoughts are there and go away. This relies on the last of the
    // ways above, which has set medalAvailable to false; without that the boss would have no
    // thoughts to take along.
    for (const int tab : {floorTab, shopTab}) {
        player.turnTo(workersTab);
        ASSERT_TRUE(floor.speechBubble->group->shown());
        EXPECT_TRUE(decorations[2]->shown() && decorations[3]->shown());  // beside him
        player.tapTab(tab);
        expectNoFlash("after his thoughts", inside, floor.speechBubble->group);
    }
    player.turnTo(workersTab);
    player.scene().cloud->takePhoto();
    player.wait(4000);
    player.scene().cloud->closePhoto();
    // Decorations 2 and 3 hang beside the boss, where his thoughts may cover them, so just the
    // other two are watched here.
    expectNoFlash("after a photo", {decorations[1], decorations[4]}, floor.speechBubble->group);
    player.enterGym();
    Pictures inGym;
    gather(*player.scene().layers.gym, inGym);
    // Four pictures are expected because an empty list would pass every check that follows.
    ASSERT_EQ(inGym.size(), 4);
    for (const int tab : {floorTab, shopTab}) {
        player.turnTo(menuTab);
        player.tapTab(tab);
        expectNoFlash("gym", inGym, player.scene().gym->visit->boss->bubble);
    }
    player.turnTo(shopTab);
    player.scene().gym->visit->boss->say(GymBoss::Says::getMore);
    // Gives the words time to come up, so that leaving the room has a bubble to take away.
    player.wait(500);
    player.tapTab(floorTab);
    expectNoFlash("after the trainer's words", inGym, player.scene().gym->visit->boss->bubble);
}

TEST_F(OrderTest, TheBoardBehindTheBosssWordsIsntSeenLeaving) {
    const Floor& floor = *player.scene().floor;
    for (const int tab : {workersTab, shopTab}) {
        player.turnTo(floorTab);
        floor.bossAnim->talk->coins(100);
        player.wait(500);
        player.tapTab(tab);
        // Measured right after the tap, without another frame: the left edge must already be
        // beyond the right edge of the screen. A board that was just setting out would still be
        // seen where the words had covered it.
        EXPECT_GT(floor.employeeBoard->group->bounds().xMin, player.width()) << tab;
    }
}

/** The letters on the stage, wherever they are. */
Ref<Object> find(const Group& group, const std::string& letters) {
    // Searches depth first and returns the first match, shown or not. An empty reference means
    // that the letters are nowhere, so the caller has to check before using it.
    for (int i = 1; i <= group.count(); ++i) {
        const Ref<Object> child = group.child(i);
        const auto* text = dynamic_cast<const Text*>(&*child);
        if (text && text->letters() == letters) return child;
        if (const auto* inner = dynamic_cast<const Group*>(&*child))
            if (const auto found = find(*inner, letters)) return found;
    }
    return {};
}

TEST_F(OrderTest, WhereToHoldAFingerIsShownBeforeTheTables) {
    const std::function<void()> ways[] = {
        [this] { player.turnTo(floorTab); },
        [this] {
            player.turnTo(workersTab);
            player.turnTo(floorTab);
        },
        [this] { player.away(2); },
    };
    player.turnTo(shopTab);
    // Started from the shop, so the hint isn't yet on the screen when the ways begin. They build
    // on each other: the last one is away for two seconds from the floor, where the one before has
    // left him.
    player.scene().floor->powerUps->startPowerUp(PowerUp::motivator, {.doubler = 3});
    for (const auto& go : ways) {
        go();
        player.wait(400);
        // The letters are taken from the game's own texts, so the search doesn't depend on the
        // wording.
        const auto hint = find(*player.scene().stage.root(), player.scene().texts["holdYourFinger"].letters);
        ASSERT_TRUE(hint && hint->shown());
        // Both groups are checked, as people and hands are separate on the stage and either could
        // end up over the hint alone.
        for (const Ref<Group>& people : {player.scene().floor->workerGroup, player.scene().floor->handGroup})
            EXPECT_FALSE(people->isBefore(hint));
    }
}

}  // namespace
