/*
 * Tries the things of the gym one at a time: shop, drink machine, worker picker, treadmill keys,
 * treadmill and hall. Each is built directly on the player's scene instead of being reached
 * through the tabs, and the fixture first sets the game as if a player with money and a runner
 * stood in the gym. The tests tap and listen to the signals, and some restart the game to see what
 * was saved. The suite runs once for each of three phones.
 */
#include <gtest/gtest.h>

#include "game/saver.h"
#include "gym/drink_machine.h"
#include "gym/gym_shop.h"
#include "gym/hall.h"
#include "gym/treadmill.h"
#include "gym/treadmill_keys.h"
#include "gym/worker_picker.h"
#include "player.h"
#include "scene/doubler.h"
#include "scene/game_ads.h"
#include "words.h"

namespace {

constexpr int loaded = 12000;  // and a video waits
constexpr int opened = 1500;
constexpr int acted = 400;  // a button's spring, and what follows

class InTheGym : public testing::TestWithParam<const char*> {
  protected:
    InTheGym() : player(GetParam()) {
        player.wait(loaded);
        Game& game = player.game();
        game.currentFactory = gymNumber;
        game.bills = 100;
        game.gymData.firstTime = false;
        for (int type = 1; type <= 30; ++type) game.workersDiscovered[type] = true;
        // Treadmill 5 gets the worker of type 5, so a training can begin without choosing somebody
        // first.
        game.gymData.selectedWorkerType[5] = 5;
    }
    /** As it is after the phone ran out of power. */
    Game& afterRestart() {
        // On a busy machine the disk is slower than the clock of the game.
        for (int saves = 0; saves < 2; ++saves) {
            player.wait(5000);
            player.scene().saver->problem();
        }
        // No orderly close, so only what was already saved comes back. Things built on the old
        // scene must be gone before this, and references to the old game are of no use afterwards.
        player.handset.reset();
        player.start();
        player.wait(loaded);
        return player.game();
    }
    Game& game() { return player.game(); }
    void tap(const Ref<Object>& object) {
        player.tap(object);
        player.wait(acted);
    }

    Player player;
};

TEST_P(InTheGym, WhatTheShopSellsIsThereAfterARestart) {
    auto shop = std::make_unique<GymShop>(player.scene());
    int short_ = 0;
    const auto heard = shop->billsShort.listen([&] { ++short_; });
    shop->show();
    // Costs more than the 100 bills there are: the shop reports it once and takes nothing.
    tap(shop->row(GymWare::endlessDrinks).button.group);
    EXPECT_EQ(short_, 1);
    EXPECT_EQ(game().bills, 100);
    // Two taps without a pause must buy one treadmill, so 100 becomes 95 and not 90.
    player.tap(shop->row(GymWare::nextTreadmill).button.group);
    player.tap(shop->row(GymWare::nextTreadmill).button.group);
    player.wait(acted);
    EXPECT_EQ(game().bills, 95);
    tap(shop->row(GymWare::drinks).button.group);
    EXPECT_EQ(game().bills, 95);
    // The shop goes before the scene it was built on, which the restart replaces.
    shop.reset();
    EXPECT_EQ(afterRestart().bills, 95);
    EXPECT_EQ(game().gymData.treadmillLevel[4], 3);
}

TEST_P(InTheGym, DrinksAreTheirsWithThePayment) {
    auto machine = std::make_unique<DrinkMachine>(player.scene());
    // No speed is negative, so -1 would show that the signal never came. It carries the speed from
    // before the drinks, which is 0 here.
    int before = -1;
    const auto heard = machine->drunk.listen([&](int speed) { before = speed; });
    tap(machine->group);
    player.wait(opened);
    ASSERT_TRUE(machine->dialog && machine->dialog->offer);
    tap(machine->dialog->offer->billButton);
    EXPECT_EQ(before, 0);
    EXPECT_FALSE(machine->dialog);
    machine.reset();
    // 100 less 3. Payment and drinks have to survive together, otherwise one would be lost without
    // the other.
    EXPECT_EQ(afterRestart().bills, 97);
    EXPECT_EQ(game().gymData.numberOfDrinksActive, 5);
    EXPECT_EQ(game().gymData.state, GymState::active);
}

TEST_P(InTheGym, TwoFingersDontPayForAVideo) {
    DrinkMachine machine(player.scene());
    machine.open();
    player.wait(opened);
    ASSERT_TRUE(player.scene().gameAds->videoAdAvailable);
    const auto touch = [&](stage::Touch::Phase phase, int finger, const Ref<Group>& key) {
        const Point at = key->bounds().middle();
        player.handset->touch(phase, finger, at.x, at.y);
        player.wait(50);
    };
    // Copies of both references, so the second key can still be asked for its place if the first
    // touch has closed the dialog.
    const auto [tv, bill] = std::pair(machine.dialog->offer->tv, machine.dialog->offer->billButton);
    touch(stage::Touch::Phase::began, 1, tv);
    touch(stage::Touch::Phase::began, 2, bill);
    touch(stage::Touch::Phase::ended, 1, tv);
    touch(stage::Touch::Phase::ended, 2, bill);
    player.wait(60000);
    // One drink is the video's; the bills would have brought five. The finger on the bill key must
    // count for nothing once the other has started the video.
    EXPECT_EQ(game().gymData.numberOfDrinksActive, 1);
    EXPECT_EQ(game().bills, 100);
}

TEST_P(InTheGym, AVideoPaysItsDrinkEvenToWhoHasLeft) {
    auto machine = std::make_unique<DrinkMachine>(player.scene());
    tap(machine->group);
    player.wait(opened);
    ASSERT_TRUE(player.scene().gameAds->videoAdAvailable);
    tap(machine->dialog->offer->tv);
    // The machine is destroyed while the video is on, so the payment must not depend on it.
    machine.reset();
    player.wait(60000);
    EXPECT_EQ(game().gymData.numberOfDrinksActive, 1);
    EXPECT_EQ(afterRestart().gymData.numberOfDrinksActive, 1);
}

TEST_P(InTheGym, BeginnersAreToldFirst) {
    game().gymData.firstTime = true;
    game().gymData.selectedWorkerType[5] = 0;
    DrinkMachine machine(player.scene());
    machine.open();
    EXPECT_EQ(machine.dialog->page, DrinkDialog::Page::runners);
    game().gymData.selectedWorkerType[5] = 5;
    // Opening again chooses the page anew from the state of the game: nobody on a treadmill, then
    // somebody, and further down all five drinks taken.
    machine.open();
    EXPECT_EQ(machine.dialog->page, DrinkDialog::Page::drinks);
    player.wait(opened);
    tap(machine.dialog->okButton);
    EXPECT_EQ(machine.dialog->page, DrinkDialog::Page::offer);
    game().gymData.numberOfDrinksActive = 5;
    machine.open();
    EXPECT_EQ(machine.dialog->page, DrinkDialog::Page::full);
    game().gymData.state = GymState::completed;
    machine.close();
    // With a result waiting to be collected there is nothing to drink for, so the tap opens no
    // dialog.
    tap(machine.group);
    EXPECT_FALSE(machine.dialog);
}

TEST_P(InTheGym, ThePickerPromisesMoreUntilTheLastTrophy) {
    // 99 is the last number at which the promise still makes sense; at 100 no trophy is left to
    // buy.
    for (const int trophies : {99, 100}) {
        game().achievementProgress[Task::trophies] = trophies;
        const WorkerPicker picker(player.scene(), 9);
        const std::string words = lettersIn(*picker.group);
        EXPECT_EQ(words.find("+500%") != std::string::npos, trophies < 100) << words;
    }
}

TEST_P(InTheGym, SomebodyIsPickedForATreadmill) {
    // Treadmills 4 and 5 are taken by the types 7 and 5. The picker is for treadmill 9, so both
    // are refused there, and type 8 is refused because his bonus has reached 500.
    game().gymData.selectedWorkerType = {0, 0, 0, 7, 5, 0, 0, 0, 0};
    game().gymData.workerWorkoutBonus[8] = 500;
    WorkerPicker picker(player.scene(), 9);
    int selected = 0;
    const auto heard = picker.selected.listen([&](int type) { selected = type; });
    const auto grey = [&] { return picker.selectButton->child(1)->desaturation == 1; };
    // With nobody chosen the button is grey and this tap must do nothing.
    tap(picker.selectButton);
    for (const int refused : {5, 7, 8}) tap(picker.cards->card(refused));
    EXPECT_EQ(picker.chosen(), 0);
    EXPECT_TRUE(grey());
    tap(picker.cards->card(6));
    EXPECT_EQ(picker.chosen(), 6);
    EXPECT_FALSE(grey());
    // A card only changes the choice. The signal comes with the button, so selected is still 0
    // here.
    tap(picker.cards->card(1));
    EXPECT_EQ(selected, 0);
    tap(picker.selectButton);
    EXPECT_EQ(selected, 1);
}

TEST_P(InTheGym, WhoRunsThereIsFoundOnHisPage) {
    game().gymData.selectedWorkerType[5] = 30;
    WorkerPicker picker(player.scene(), 5);
    EXPECT_EQ(picker.chosen(), 30);
    EXPECT_EQ(picker.cards->pages.page(), 2);
    game().gymData.workerWorkoutBonus[30] = 500;  // nobody gets better than that
    int selected = 0;
    const auto heard = picker.selected.listen([&](int type) { selected = type; });
    tap(picker.selectButton);
    // He is still shown as chosen, since he runs here, but can't be confirmed with a full bonus.
    EXPECT_EQ(selected, 0);
    tap(picker.cards->card(30));
    EXPECT_EQ(picker.chosen(), 30);
}

TEST_P(InTheGym, NobodyGetsOffWhileTheTrainingRuns) {
    TreadmillKeys keys(player.scene());
    std::string heard;
    const auto bare = keys.notBought.listen([&] { heard += "bare "; });
    const auto runs = keys.trainingRuns.listen([&] { heard += "runs "; });
    game().gymData.treadmillLevel[4] = 3;
    game().gymData.state = GymState::active;
    keys.show();
    // Treadmill 1 isn't bought and 5 has a runner in training, so each tap gives its own signal
    // and no picker. Number 4 is bought and empty, and may be filled even now.
    tap(keys.keys[1].group);
    tap(keys.keys[5].group);
    EXPECT_FALSE(keys.picker);
    tap(keys.keys[4].group);
    ASSERT_TRUE(keys.picker);
    tap(keys.picker->cancelButton);
    EXPECT_FALSE(keys.picker);
    tap(keys.keys[4].group);
    tap(keys.picker->cards->card(7));
    tap(keys.picker->selectButton);
    EXPECT_FALSE(keys.picker);
    EXPECT_EQ(game().gymData.selectedWorkerType[4], 7);
    EXPECT_EQ(heard, "bare runs ");
}

TEST_P(InTheGym, ADrinkEndsWithWhateverComesNext) {
    Treadmill treadmill(player.scene(), 5);
    game().gymData.currentTreadmillSpeed = List<double>::of(9, 3);
    treadmill.drink(0);
    player.wait(300);
    // The second drink comes while the first may still be at work. rest() has to end both, and the
    // long wait below would show a late effect that starts the belt again.
    treadmill.drink(0);
    player.wait(300);
    treadmill.rest();
    EXPECT_FALSE(treadmill.running());
    player.wait(2000);
    EXPECT_FALSE(treadmill.running());

    // Who has had it all gets off when his label has risen.
    bool risen = false;
    game().gymData.selectedWorkerType[5] = 0;
    treadmill.showBonus(30, true, [&] { risen = true; });
    // The game has already taken him off, but the treadmill keeps him until the label has risen.
    EXPECT_TRUE(treadmill.manned());
    player.wait(600);
    EXPECT_TRUE(risen);
    EXPECT_FALSE(treadmill.manned());
}

/** The pictures have a free rim. */
TEST_P(InTheGym, WhatHangsOnItsWallIsWhole) {
    constexpr double rim = 0.17;
    const Hall hall(player.scene());
    int things = 0;
    for (int i = 1; i <= hall.group->count(); ++i) {
        const Ref<Object> thing = hall.group->child(i);
        const auto* sprite = dynamic_cast<const Sprite*>(&*thing);
        if (!sprite || !sprite->name().starts_with("decor/")) continue;
        ++things;
        const stage::Bounds place = thing->bounds();
        // Up to 17 percent of a picture's width may lie beyond the edge: one that is 100 wide may
        // begin at -17.
        EXPECT_GE(place.xMin + rim * place.width(), 0) << sprite->name();
        EXPECT_LE(place.xMax - rim * place.width(), player.width()) << sprite->name();
    }
    // Without this count the test would also pass if the loop found no pictures at all.
    EXPECT_EQ(things, 4);
}

INSTANTIATE_TEST_SUITE_P(Phones, InTheGym, testing::Values("android", "tablet", "short"));

}  // namespace
