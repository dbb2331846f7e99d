// Whatever somebody was doing when he chose the game in his account: it is on the screen, and in all that the
// phone remembers, as if the phone had just been opened with it.
#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "events/events.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/record.h"
#include "game/standing.h"
#include "look.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_dialog.h"
#include "scene/tabs.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"
#include "store/cash_desk.h"
#include "store/store.h"
#include "traveller.h"

namespace {

using nlohmann::json;

/** Nobody makes anything in it, so that nothing but time passes. */
std::string quietGame(Traveller& player) {
    // The game is closed before its file is read, so the text isn't taken from a game still being
    // played.
    player.close();
    std::ostringstream text;
    text << std::ifstream(player.folder / "brontell.dat").rdbuf();
    const auto now = static_cast<Seconds>(player.clock.today());
    Game game = newGame();
    readRecord(game, text.str(), now);
    for (Factory& factory : game.factory) {
        factory.currentProductId = productAtLevel(factory.factoryLevel);
        // Of each worker the type alone is kept. The other members aren't named in the braces and
        // fall back to their defaults, apart from the sleep that keeps him from making anything.
        for (WorkerStats& slot : factory.workerStats)
            slot = {.workerType = slot.workerType, .isSleeping = true};
    }
    game.factory[eventFactoryNumber] = {};  // it stays on the phone where it is played
    game.eventAdDay = Day();
    // Written with the same moment it was read with, so that no time passes between the two.
    return writeRecord(game, now);
}

/** Something runs, flies, rains, is open, promised, paid for or waited for, wherever that is possible. */
void beBusy(Traveller& player) {
    Scene& scene = player.scene();
    Game& game = player.game();
    game.autoClickerLevel = 3;
    game.bills = 50;
    // One power-up is started after entering the event and another after changing to factory 2.
    // Then he goes to factory 1, so things are under way in places that aren't on the screen when
    // the other game comes.
    scene.events->enterEvent();
    scene.floor->powerUps->startPowerUp(PowerUp::speed);
    player.settle();
    scene.floor->factorySwitch->changeFactory(2);
    scene.floor->orderBoard->enableAutoClick(true);
    player.settle();
    scene.floor->powerUps->startPowerUp(PowerUp::motivator);
    player.settle();
    scene.floor->factorySwitch->changeFactory(1);
    scene.rewards->flyingReward->appear({.flyer = Flyer::mysteryBox, .force = true});
    player.wait(300);
    player.tap(scene.rewards->flyingReward->group);
    player.wait(5000);
    // Guards the use of the dialog in the next line. A failed assertion here leaves this function
    // but not the test that called it.
    ASSERT_TRUE(scene.rewards->giftDialog);
    player.tap(scene.rewards->giftDialog->doubler->billButton);
    player.settle();
    EXPECT_GT(game.billsOwed, 0);
    scene.rewards->flyingReward->promise(Flyer::bill);
    scene.management->recruitScreen->open(tablesPerFactory);
    // Set before the purchase, just as the ads are before the double is asked for, so that both
    // are still waited for when the game is replaced.
    player.handset->phone.store.silent = true;
    scene.store->cashDesk->buy(1);
    player.handset->phone.ads.speechless = true;
    scene.rewards->watchForDouble();
    scene.menu->openSettings();
    player.wait(200);
    // These last two expectations prove that he is really busy. Without them the test could pass
    // with nothing going on that loading has to clear away.
    EXPECT_FALSE(game.uiActive);
    EXPECT_GT(game.factory[2].startedPowerUp, 0);
}

void train(Traveller& player) {
    player.turnTo(shopTab);
    player.tap(player.scene().shop->gymSign->group);
    player.settle();
    EXPECT_TRUE(inGym(player.game()));
}

/** Without what passes by itself. */
Game still(Game game) {
    // The game comes in as a copy, so blanking these members for the comparison changes nothing in
    // the one being played.
    for (Factory& factory : game.factory) factory.suspendTime = 0;
    game.eventData.lastEventRefreshTime = 0;
    game.cloudSaveData.reset();
    game.cloudSaveParameters = {};
    return game;
}

TEST(LoadedGame, IsWhatANewStartShows) {
    Traveller opened;
    const std::string record = quietGame(opened);
    // The stream is a temporary and closes at the end of this statement, so the whole record is in
    // the file before the game is started from it.
    std::ofstream(opened.folder / "brontell.dat") << record;
    Traveller loaded;
    // The second round goes on with the player who has loaded the game in the first one, while the
    // other is started anew each time.
    for (const Way& before : {Way{"whatever is possible", beBusy}, Way{"a visit to the gym", train}}) {
        opened.startAnew();
        before.go(loaded);
        loaded.game().cloudSaveData = record;
        loaded.scene().cloud->openDialog();
        loaded.scene().cloud->dialog->loadWanted();
        // The results of both calls are dropped; they matter for what they do to the random
        // sequence. Seed and calls therefore have to stay together and in this order.
        seedRandom(1);  // the same pictures hang on the walls
        newGame();
        newGame();
        loaded.wait(20'000);

        const auto saved = [](Traveller& player) {
            return json::parse(writeRecord(player.game(), static_cast<Seconds>(player.clock.today())));
        };
        // The comparison leaves out what still() blanks, but the message is made from the full
        // records. Its list may therefore also name times that didn't make the test fail.
        EXPECT_TRUE(still(loaded.game()) == still(opened.game()))
            << before.name << json::diff(saved(opened), saved(loaded));
        // Both players walk through the tabs in step, so each pair of looks has the same way
        // behind it.
        for (const int tab : {floorTab, workersTab, shopTab, menuTab}) {
            opened.turnTo(tab);
            loaded.turnTo(tab);
            const std::string differences = Look(loaded.scene()).differences(Look(opened.scene()));
            EXPECT_TRUE(differences.empty()) << before.name << ", tab " << tab << ":\n" << differences;
        }
    }
}

}  // namespace
