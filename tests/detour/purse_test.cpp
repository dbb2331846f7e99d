// Whoever comes by money while he looks at prices sees at once what he can pay now.
#include <gtest/gtest.h>

#include <string>

#include "look.h"
#include "rewards/flying_reward.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "store/bill_packs.h"
#include "store/bill_shop.h"
#include "store/store.h"
#include "traveller.h"

namespace {

/** He can't pay anything; then he gets what it costs. */
struct Purse {
    // Run twice, once before the earning and once after the restart, so it has to find its way
    // from the screen that a fresh start shows.
    Way room;
    Way earn;
};
void PrintTo(const Purse& purse, std::ostream* to) {
    *to << purse.earn.name;
}
const Purse purses[] = {
    {{"workers", [](Traveller& player) { player.turnTo(workersTab); }},
     {"a bag of coins",
      [](Traveller& player) {
          FlyingReward& flyer = *player.scene().rewards->flyingReward;
          flyer.appear({.flyer = Flyer::cashBag, .force = true});
          player.wait(3000);
          player.tap(flyer.group);
          player.wait(5000);  // until they have rained down
      }}},
    {{"coin_rain",
      [](Traveller& player) {
          // An open dialog is left as it is.
          if (player.scene().overlays.coinRainDialog->visible) return;
          player.turnTo(shopTab);
          player.scene().shop->upgrades->coinRainWanted();
          player.settle();
      }},
     {"a pack of bills",
      [](Traveller& player) {
          player.tap(player.scene().statusBar->billPlusButton);
          player.settle();
          player.tap(player.scene().store->billShop->packs().buttons[1]);
          player.settle();
          // Alerts count their buttons from 1, while the packs above count from 0.
          player.handset->phone.alerts.answer(1);
          player.wait(5000);  // until they have rained down
      }}},
};

class PurseTest : public testing::TestWithParam<Purse> {};

TEST_P(PurseTest, KeysShowWhatCanBePaidNow) {
    const auto& [room, earn] = GetParam();
    Traveller player;
    // Set before the restart, so that the keys are built for an empty purse.
    player.game().money = player.game().bills = 0;
    player.startAnew();
    room.go(player);
    const Look poor(player.scene());
    earn.go(player);
    const Look rich(player.scene());
    // Had the earning done nothing, the comparison below would pass without proving anything.
    EXPECT_NE(rich.differences(poor), "") << "nothing was earned";
    player.startAnew();
    room.go(player);
    // The restarted game built its screen with the money already there, so it is the measure: a
    // difference means that a key did not follow when the money came.
    const std::string differences = rich.differences(Look(player.scene()));
    EXPECT_TRUE(differences.empty()) << room.name << ", after " << earn.name << ":\n" << differences;
}

// The room's name becomes the name of the test, so it must be unique here and hold only letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Rooms, PurseTest, testing::ValuesIn(purses),
                         [](const auto& test) { return std::string(test.param.room.name); });

}  // namespace
