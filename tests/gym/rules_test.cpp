/*
 * Checks the gym's rules on a bare Game, with no scene or screen: what its shop sells and at what
 * price, how drinks and taps start and speed up a training, what the runners are paid and who may
 * run. Cases start from gymWith(), set the few fields that matter and call the rule functions in
 * the order a player would. What one call leaves in gymData is what the next one starts from, so
 * the order of the lines within a case counts. Time is passed in as a number, so no case has to
 * wait.
 */
#include <gtest/gtest.h>

#include "game/drinks.h"
#include "game/gym_shop.h"
#include "game/new_game.h"
#include "game/record.h"
#include "game/training.h"
#include "game/workout.h"

namespace {

constexpr Seconds someDay = 1'700'000'000;

// With met = 2 only the types 1 and 2 count as discovered; without it all are, so that a lack of
// runners doesn't get in the way of what a case is about.
Game gymWith(int bills, int met = numberOfWorkerTypes) {
    Game game = newGame();
    game.networkTimeOffset = 0;
    game.bills = bills;
    for (int type = 1; type <= numberOfWorkerTypes; ++type) game.workersDiscovered[type] = type <= met;
    return game;
}

TEST(GymShopRules, TreadmillsComeOneByOneWhileSomebodyNeedsThem) {
    // The sum is the prices one after the other: 5 for the faster treadmills, given back two lines
    // below, then 5 to 250 for seven treadmills. 299 stay over, one bill short of the last one's
    // 300.
    Game game = gymWith(5 + 10 + 50 + 100 + 150 + 200 + 250 + 299);
    buyGymWare(game, GymWare::fasterTreadmills);
    game.bills += 5;
    // The order in which the places fill up is part of the rule. Slot 5 has its treadmill from the
    // start and slot 9 comes last. New ones arrive at level 4, since the first one was made faster
    // before.
    for (const int slot : {4, 6, 2, 8, 1, 3, 7}) {
        EXPECT_EQ(game.gymData.treadmillLevel[slot], 0);
        EXPECT_TRUE(buyGymWare(game, GymWare::nextTreadmill));
        EXPECT_EQ(game.gymData.treadmillLevel[slot], 4);
    }
    EXPECT_FALSE(buyGymWare(game, GymWare::nextTreadmill));
    EXPECT_EQ(game.bills, 299);
    game.bills = 300;
    EXPECT_TRUE(buyGymWare(game, GymWare::nextTreadmill));
    EXPECT_EQ(gymOffer(game, GymWare::nextTreadmill).key, GymOffer::Key::done);

    // Two workers need two treadmills: the one that is there and one for 5 bills. After that the
    // offer is locked, however many bills are left, and the refused purchase takes none of the
    // 995.
    Game lonely = gymWith(1000, 2);
    EXPECT_TRUE(buyGymWare(lonely, GymWare::nextTreadmill));
    EXPECT_EQ(gymOffer(lonely, GymWare::nextTreadmill).key, GymOffer::Key::lock);
    EXPECT_FALSE(buyGymWare(lonely, GymWare::nextTreadmill));
    EXPECT_EQ(lonely.bills, 995);
}

TEST(GymShopRules, ATreadmillComesWhereThereIsNone) {
    Game game = gymWith(1000);
    // These three are out of the usual order, as a record may have them. The purchases must pass
    // over them and fill the gaps, still in the usual order.
    for (const int slot : {6, 1, 9}) game.gymData.treadmillLevel[slot] = 3;
    for (const int slot : {4, 2, 8, 3, 7}) {
        EXPECT_TRUE(buyGymWare(game, GymWare::nextTreadmill));
        EXPECT_EQ(game.gymData.treadmillLevel[slot], 3);
    }
    const double bills = game.bills;
    EXPECT_FALSE(buyGymWare(game, GymWare::nextTreadmill));
    EXPECT_EQ(game.bills, bills);

    // Writing and reading the record back must mend a first treadmill without a level.
    game.gymData.treadmillLevel[5] = 0;
    ASSERT_TRUE(readRecord(game, writeRecord(game, someDay), someDay));
    EXPECT_EQ(game.gymData.treadmillLevel[5], 3);  // all others are as fast as this one
}

TEST(GymShopRules, AllTreadmillsGrowFasterTogether) {
    Game game = gymWith(5 + 5 + 15 + 30 + 50 + 100 + 200 + 400);
    buyGymWare(game, GymWare::nextTreadmill);
    // The picture shows the level that is for sale, not the one the gym has. A List counts from 1,
    // so the two filled places below are the slots 4 and 5; places without a treadmill stay at 0.
    for (int level = 4; level <= 10; ++level) {
        EXPECT_EQ(gymOffer(game, GymWare::fasterTreadmills).picture, "treadmill" + std::to_string(level));
        EXPECT_TRUE(buyGymWare(game, GymWare::fasterTreadmills));
        EXPECT_EQ(game.gymData.treadmillLevel, (List<int>{0, 0, 0, level, level, 0, 0, 0, 0}));
    }
    EXPECT_EQ(game.bills, 0);
    // Plenty of bills, so that the refusal can only come from level 10 being the top.
    game.bills = 1000;
    EXPECT_FALSE(buyGymWare(game, GymWare::fasterTreadmills));
}

TEST(GymShopRules, EndlessDrinksKeepARunningTrainingAtFullSpeed) {
    Game game = gymWith(1000);
    EXPECT_TRUE(buyGymWare(game, GymWare::endlessDrinks));
    // The purchase fills up the drinks but starts no training. Once one runs, a faster treadmill
    // is felt at once: its speed goes to the new level 4.
    EXPECT_EQ(game.gymData.numberOfDrinksActive, 5);
    EXPECT_EQ(game.gymData.state, GymState::idle);
    EXPECT_EQ(game.gymData.currentTreadmillSpeed[5], 0);
    EXPECT_FALSE(buyGymWare(game, GymWare::endlessDrinks));
    game.gymData.state = GymState::active;
    EXPECT_TRUE(buyGymWare(game, GymWare::fasterTreadmills));
    EXPECT_EQ(game.gymData.currentTreadmillSpeed[5], 4);
}

TEST(DrinkRules, AFillCostsWhatIsMissing) {
    // Each missing drink is worth 10 percent and half a bill, rounded up: with 1 drunk, 4 are
    // missing, which makes 40 percent for 2 bills; with 2 drunk, 3 are missing, which makes 30
    // percent for 2 bills as well.
    for (const auto& [drunk, bills, percent] :
         {std::tuple{0, 3, 50}, {1, 2, 40}, {2, 2, 30}, {3, 1, 20}, {4, 1, 10}}) {
        Game game = gymWith(bills);
        game.gymData.selectedWorkerType[5] = 7;
        game.gymData.numberOfDrinksActive = drunk;
        EXPECT_EQ(drinkRefill(game).percent, percent);
        EXPECT_TRUE(buyDrinks(game, someDay));
        EXPECT_EQ(game.bills, 0) << drunk;
        EXPECT_EQ(game.gymData.numberOfDrinksActive, 5);
        EXPECT_FALSE(buyDrinks(game, someDay));
    }
}

TEST(DrinkRules, TheFirstDrinkStartsADayAtFullSpeed) {
    Game game = gymWith(2);
    EXPECT_TRUE(waitsForRunners(game));
    game.gymData.selectedWorkerType[5] = 7;
    // A fill from nothing costs 3 bills, so 2 don't buy it, and they must not be taken either.
    EXPECT_FALSE(buyDrinks(game, someDay));
    EXPECT_EQ(game.bills, 2);
    haveDrink(game, someDay);
    EXPECT_EQ(game.gymData.state, GymState::active);
    EXPECT_EQ(game.gymData.gymEndTime, someDay + 86400);
    // All nine places get the speed, also those without a treadmill or runner.
    EXPECT_EQ(game.gymData.currentTreadmillSpeed, List<double>::of(9, 3));

    // The next one only adds to the award, as does one whose video outlasted the training.
    haveDrink(game, someDay + 1000);
    EXPECT_EQ(game.gymData.gymEndTime, someDay + 86400);
    game.gymData.state = GymState::completed;
    haveDrink(game, someDay + 90000);
    EXPECT_EQ(game.gymData.state, GymState::completed);
    EXPECT_EQ(game.gymData.numberOfDrinksActive, 3);
}

TEST(DrinkRules, AVideoWhoseDrinkNobodyCanHaveAnyMorePaysABill) {
    Game full = gymWith(3);
    full.gymData.selectedWorkerType[5] = 7;
    ASSERT_TRUE(buyDrinks(full, someDay));
    haveDrink(full, someDay);
    EXPECT_EQ(full.bills, 1);
    EXPECT_EQ(full.gymData.numberOfDrinksActive, 5);

    // Nobody stands on a treadmill here, so the drink can't start a training and is paid out as a
    // bill.
    Game empty = gymWith(0);
    haveDrink(empty, someDay);
    EXPECT_EQ(empty.bills, 1);
    EXPECT_EQ(empty.gymData.state, GymState::idle);
}

TEST(TrainingRules, TapsMakeTheTreadmillsFasterUpToTheirTop) {
    Game game = gymWith(0);
    game.gymData.selectedWorkerType[5] = 7;
    Tapping tapping;
    for (int taps = 1; taps < 45; ++taps) EXPECT_EQ(tapTreadmills(game, tapping, someDay), Tapped::charged);
    EXPECT_EQ(game.gymData.state, GymState::idle);
    EXPECT_EQ(tapTreadmills(game, tapping, someDay), Tapped::faster);
    EXPECT_EQ(game.gymData.state, GymState::active);
    EXPECT_EQ(game.gymData.gymEndTime, someDay + 86400);
    int taps = 1;
    while (tapTreadmills(game, tapping, someDay + 9) != Tapped::faster) ++taps;
    // 92 taps make 89.24 and 93 make 90.21, so the second step takes about twice the 45 taps of
    // the first.
    EXPECT_EQ(taps, 93);  // each counts 0.97

    // Without taps the charge goes, the speed stays.
    tapTreadmills(game, tapping, someDay);
    for (int i = 0; i < 10; ++i) loseCharge(game, tapping);
    EXPECT_EQ(tapping.charge, 0);
    EXPECT_EQ(gymSpeed(game), 2);
    while (tapTreadmills(game, tapping, someDay) != Tapped::nothing) continue;
    EXPECT_EQ(gymSpeed(game), 3);
    // Only the step that started the training set its end; the later ones, at someDay + 9 too,
    // have not moved it.
    EXPECT_EQ(game.gymData.gymEndTime, someDay + 86400);
}

TEST(TrainingRules, EverybodyIsPaidOnceUpToTheCap) {
    Game game = gymWith(0);
    GymData& gym = game.gymData;
    gym.selectedWorkerType = {0, 0, 0, 11, 12, 13, 0, 0, 0};
    gym.workerWorkoutBonus[11] = 200;
    gym.workerWorkoutBonus[12] = 450;
    gym.workerWorkoutBonus[13] = 300;
    game.workersAwarded[13] = 2;
    gym.currentTreadmillSpeed = List<double>::of(9, 8);
    gym.numberOfDrinksActive = 3;
    gym.state = GymState::active;
    EXPECT_TRUE(collectTraining(game).empty());
    gym.state = GymState::completed;
    const auto paid = collectTraining(game);
    ASSERT_EQ(paid.size(), 3U);
    // Speed 8 and 3 drinks make 80 + 30 = 110 percent. Type 12 has 450 and gets just the 50 that
    // are left up to 500.
    const int percents[] = {110, 50, 110};
    for (std::size_t i = 0; i < paid.size(); ++i) {
        EXPECT_EQ(paid[i].percent, percents[i]);
        EXPECT_EQ(paid[i].best, i > 0);
    }
    EXPECT_EQ(gym.workerWorkoutBonus[12], 500);
    // Whoever has reached his best leaves the treadmill. Type 11 has 310 now and stays for the
    // next training; type 13 is done at 410, as his two awards count towards it.
    EXPECT_EQ(gym.selectedWorkerType, (List<int>{0, 0, 0, 11, 0, 0, 0, 0, 0}));
    EXPECT_EQ(gym.state, GymState::idle);
    EXPECT_EQ(gymSpeed(game), 0);
    EXPECT_EQ(gym.numberOfDrinksActive, 0);
    // The state is idle again, so a second call finds nothing to pay.
    EXPECT_TRUE(collectTraining(game).empty());
}

TEST(WorkoutRules, WhoMayRun) {
    Game game = gymWith(0, 10);
    game.gymData.selectedWorkerType = {0, 0, 0, 4, 5, 0, 0, 0, 0};
    game.workersAwarded[6] = 2;
    game.gymData.workerWorkoutBonus[6] = 300;
    game.gymData.workerWorkoutBonus[7] = 390;
    // Type 5 already runs in slot 5 itself, which doesn't make him taken there. Type 4 runs in
    // another slot, and type 11 is beyond the ten who have been met.
    EXPECT_EQ(runnerFor(game, 5, 5), Runner::free);
    EXPECT_EQ(runnerFor(game, 5, 4), Runner::taken);
    EXPECT_EQ(runnerFor(game, 5, 6), Runner::done);
    EXPECT_EQ(runnerFor(game, 5, 7), Runner::free);
    EXPECT_EQ(runnerFor(game, 5, 11), Runner::stranger);
    EXPECT_FALSE(workoutFull(game, 6));  // the rest came with trophies
    game.achievementProgress[Task::trophies] = 1;
    EXPECT_EQ(runnerFor(game, 5, 6), Runner::free);
}

}  // namespace
