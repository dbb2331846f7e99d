// A finger slips while it taps. Where a neighbouring factory is open the floor comes along a little; what was
// tapped has been tapped all the same. Who has looked next door and comes back hasn't tapped.
#include <numeric>

#include "floor/boss.h"
#include "floor/bubble_wrap.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/work.h"
#include "management/management.h"
#include "management/worker_card.h"
#include "rewards/rich_player.h"
#include "scene/tabs.h"

namespace {

using Phase = stage::Touch::Phase;

constexpr int table = 5;
constexpr int home = 3;  // there is a factory to either side

// Something that can be tapped: how to set it up, where to touch it, and a number that tells
// whether the tap arrived. The tests compare the number before and after, so its direction doesn't
// matter.
struct Thing {
    const char* name;
    void (*prepare)(Player& player);
    Ref<Object> (*where)(Player& player);
    /** Grows or falls when it is tapped. */
    double (*state)(Player& player);
};

template <Incident::Kind kind>
void befall(Player& player) {
    // The incident is written into the game state, so the floor has to be refreshed to show it
    // before anything can be touched.
    player.game().incidents[kind].activeFactory = home;
    player.scene().floor->workLoop->refreshFloor();
    player.wait(100);
}
template <Incident::Kind kind>
double left(Player& player) {
    // The sum over all tables changes whichever table the tap hits.
    const auto& tables = player.game().incidents[kind].incidentStatus;
    return std::accumulate(tables.begin(), tables.end(), 0);
}
void putToSleep(Player& player) {
    player.scene().floor->workers[table]->getSleep();
    player.scene().floor->workers[table]->updateAnimation();
}
/** The second tap wakes him. */
double stirred(Player& player) {
    const Worker& worker = *player.scene().floor->workers[table];
    // Once he is awake the answer is a fixed 2, so that the tap that wakes him changes the number
    // too.
    return worker.slot().isSleeping ? worker.sleepClicks : 2;
}

// Each entry pairs a target with the state its tap changes. The boss needs products lying ready,
// because his tap is recognised by the harvest it makes.
const Thing things[] = {
    {"boss", [](Player& player) { player.scene().floor->workers[table]->slot().readyCount = 5; },
     [](Player& player) -> Ref<Object> { return player.scene().floor->boss->body; },
     [](Player& player) { return player.game().achievementProgress[Task::harvests]; }},
    {"bubble", befall<Incident::bubbleWrap>,
     [](Player& player) {
         const Ref<Group>& wrap = player.scene().floor->incidents->bubbleWrap->group;
         int last = wrap->count();
         while (!wrap->child(last)->visible) --last;
         return wrap->child(last);
     },
     left<Incident::bubbleWrap>},
    {"ice", befall<Incident::iceBlock>,
     [](Player& player) -> Ref<Object> { return player.scene().floor->workers[table]->group; },
     left<Incident::iceBlock>},
    {"sleeper", putToSleep,
     [](Player& player) -> Ref<Object> { return player.scene().floor->workers[table]->body; }, stirred},
};

class SlippedTapTest : public testing::TestWithParam<std::tuple<const char*, Thing>> {
  protected:
    SlippedTapTest() {
        player.putAside();
        // The thing is prepared after the change of factory, since it acts on the floor and
        // workers of the factory on screen.
        player.scene().floor->factorySwitch->changeFactory(home);
        player.wait(1000);
        thing.prepare(player);
    }
    void touch(Phase phase, double across, double down = 0) {
        // Both distances are fractions of the screen's width, counted from where the finger
        // landed, so a slip has the same proportions on phone and tablet.
        player.handset->touch(phase, 1, from.x + across * player.width(), from.y + down * player.width());
        player.wait(20);
    }
    /** Answers whether it was tapped. */
    bool slip(const std::vector<Point>& way) {
        // The floor may still be gliding back from the last slip, so the target is measured after
        // it has come to rest.
        player.wait(600);
        from = thing.where(player)->bounds().middle();
        const double before = thing.state(player);
        touch(Phase::began, 0);
        for (const Point to : way) touch(Phase::moved, to.x, to.y);
        // The finger lifts at the last point of the way, which therefore must not be empty.
        touch(Phase::ended, way.back().x, way.back().y);
        return thing.state(player) != before;
    }

    // The members are set from the test's parameters before the constructor's body runs, and that
    // body uses both thing and player.
    const Thing thing = std::get<1>(GetParam());
    RichPlayer player{1, std::get<0>(GetParam())};
    Point from;
};

TEST_P(SlippedTapTest, IsATap) {
    for (const double side : {-1, 1})
        for (const Point to : {Point{0, 0}, {0.03, 0}, {0.05, 0.02}, {0.08, 0}}) {
            SCOPED_TRACE(testing::Message() << side * to.x << " across, " << to.y << " down");
            // The round before has used the thing up, so it is prepared anew for each slip.
            thing.prepare(player);
            // The finger moves in two steps, for instance 0.04 and then 0.08 of the width.
            EXPECT_TRUE(slip({{side * to.x / 2, to.y / 2}, {side * to.x, to.y}}));
            player.wait(300);
            // The floor came along with the finger and has to be back in place, in the same
            // factory.
            EXPECT_EQ(player.scene().floor->workerGroup->x, 0);
            EXPECT_EQ(player.game().currentFactory, home);
        }
}

TEST_P(SlippedTapTest, ButNotWhoHasLookedNextDoor) {
    for (const double side : {-1, 1}) {
        // The finger goes out to 0.15 of the width and returns to 0.01. It ends closer to its
        // start than many slips that do count, so the farthest point has to decide and not the
        // last one.
        EXPECT_FALSE(
            slip({{side * 0.05}, {side * 0.1}, {side * 0.15}, {side * 0.1}, {side * 0.05}, {side * 0.01}}));
        player.wait(300);
        EXPECT_EQ(player.game().currentFactory, home);
    }
}

// Two devices and four things make eight runs of each test.
INSTANTIATE_TEST_SUITE_P(Things, SlippedTapTest,
                         testing::Combine(testing::Values("android", "tablet"), testing::ValuesIn(things)));

}  // namespace
