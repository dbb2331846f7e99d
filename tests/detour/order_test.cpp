// What must be seen is seen, and what should be hidden doesn't peep out, in every single picture of the way.
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "floor/backdrop.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "game/boosts.h"
#include "management/management.h"
#include "management/podium.h"
#include "scene/bill_tv.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "text/texts.h"
#include "traveller.h"

namespace {

constexpr double beside = 50;  // in units of the art: half of what hangs there, with the air around it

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
            if (!(*board)->shown() || board->slide.running()) continue;
            for (std::size_t i = 1; i < scene.floor->backdrop->decorations.size(); ++i) {
                const auto& thing = scene.floor->backdrop->decorations[i];
                EXPECT_FALSE(thing->shown() && sharedWidth(thing, *board) > beside * scene.layout.scaler)
                    << when << ": " << thing->name();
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
    player.away(5);
    watch(1000, "under ice");
    ASSERT_FALSE(player.scene().floor->employeeBoard->group->visible);
    ice.incidentStatus = List<int>::of(tablesPerFactory, 0);
    player.away(5);
    ASSERT_TRUE(player.scene().floor->employeeBoard->group->visible);
    expectNothingPeepsOut("thawed");
    watch(1000, "thawed");
}

/** The letters on the stage, wherever they are. */
Ref<Object> find(const Group& group, const std::string& letters) {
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
    player.scene().floor->powerUps->startPowerUp(PowerUp::motivator, {.doubler = 3});
    for (const auto& go : ways) {
        go();
        player.wait(400);
        const auto hint = find(*player.scene().stage.root(), player.scene().texts["holdYourFinger"].letters);
        ASSERT_TRUE(hint && hint->shown());
        for (const Ref<Group>& people : {player.scene().floor->workerGroup, player.scene().floor->handGroup})
            EXPECT_FALSE(people->isBefore(hint));
    }
}

}  // namespace
