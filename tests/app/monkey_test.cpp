// Somebody taps, drags, leaves and comes back without any plan, while workers are packed in bubble wrap,
// freeze or resign. Whatever has happened: who wants to play on can, and everybody works.
#include <algorithm>
#include <fstream>
#include <random>

#include "collection/album.h"
#include "collection/collection.h"
#include "events/events.h"
#include "floor/boss.h"
#include "floor/bubble_wrap.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/ice_block.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/speech_bubble.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/record.h"
#include "game/work.h"
#include "menu/gift_draw.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "menu/rate_dialog.h"
#include "menu/reminder_question.h"
#include "menu/settings.h"
#include "player.h"
#include "rewards/daily_bank.h"
#include "rewards/rewards.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "store/store.h"

namespace {

// Serves as the record's time and as each factory's suspendTime, so the two never disagree.
constexpr Seconds someDay = 1'700'000'000;

/** Five factories with people and robots at all tables, and bills for an employee of the day. */
std::string fullHouse() {
    // A fresh game is altered and written out as a record rather than handed over in memory, so
    // the tests begin by loading it as any start would.
    Game game = newGame();
    game.eulaShown = true;
    game.firstTimeStart = false;
    game.bills = 30;
    game.achievementProgress[Task::trophies] = 1;
    game.lastActiveFactory = factoriesPerRound;
    int type = 0;
    for (int number = 1; number <= factoriesPerRound; ++number) {
        Factory& factory = game.factory[number];
        factory.opened = true;
        // The factories stand at levels 4, 8, 12, 16 and 20.
        factory.factoryLevel = 4 * number;
        factory.suspendTime = someDay;
        for (WorkerStats& slot : factory.workerStats) {
            slot.enabled = true;
            // The type runs on across the factories, so nobody is employed twice. Levels follow
            // from it and stay between 1 and 10: type 9 has level 10, type 10 has level 1. Each
            // fourth type also gets a robot numbered like the factory, as types 4 and 8 do in the
            // first.
            slot.workerType = ++type;
            slot.level = 1 + type % 10;
            if (type % 4 == 0) slot.robotType = number;
        }
    }
    return writeRecord(game, someDay);
}

// One run of the monkey: the device profile to play on and the seed that fixes its deeds.
struct Monkey {
    const char* phone;
    unsigned seed;
};

// GoogleTest finds this by the argument's type; without it a failing test would show its parameter
// as raw bytes.
void PrintTo(const Monkey& monkey, std::ostream* out) {
    *out << monkey.phone;
}

// Keeps a player and the dice that choose his deeds. The methods come in two halves: play() makes
// disorder, and the later ones clear it up by taps and closings and then check the floor.
// Everything goes through the accessors, which look up game and scene anew on each call, so they
// still fit after the test has closed and opened the player again.
class MonkeyTest : public testing::TestWithParam<Monkey> {
  protected:
    MonkeyTest() : player(GetParam().phone), random_(GetParam().seed) {
        // The game's own chance gets the same seed as the monkey's dice, so that a failure can be
        // repeated.
        seedRandom(GetParam().seed);
        // The order counts: the running game is closed, the record is put in its place, and only
        // then does open() start a game that reads it. The stream is a temporary and is closed at
        // the end of its statement, so the file is complete by then.
        player.close();
        std::ofstream(player.folder / "brontell.dat") << fullHouse();
        open();
    }
    void open() {
        player.start();
        player.wait(6000);
    }

    Game& game() { return player.game(); }
    Scene& scene() { return player.scene(); }
    EmployeeBoard& board() { return *scene().floor->employeeBoard; }
    // Slots count from 1 to 9, as in the game's own lists.
    Worker& worker(int slot) { return *scene().floor->workers[static_cast<std::size_t>(slot)]; }
    bool asksToQuit() { return scene().menu->quitDialog && scene().menu->quitDialog->shown(); }
    // True while the floor does not take ordinary play: the interface is off, somebody is being
    // selected, or the board shows a dialog.
    bool busy() { return !game().uiActive || game().selectionMode || board().dialogShown(); }

    // Both ends can come up: dice(0, 5) has six results and dice(-10, 10) has 21. The end must not
    // lie below the start, for with to = from - 1 the remainder would be taken by zero.
    int dice(int from, int to) {
        return from + static_cast<int>(random_() % static_cast<unsigned>(to - from + 1));
    }
    // Returns a reference into the choices, so they must outlive its use, and they must not be
    // empty. With 16 choices the dice give 1 to 16, and the index is 0 to 15.
    template <class Choices>
    const auto& oneOf(const Choices& choices) {
        return choices[static_cast<std::size_t>(dice(1, static_cast<int>(std::size(choices))) - 1)];
    }

    // Without any plan

    void play() {
        using Deed = void (MonkeyTest::*)();
        // How often a deed stands here is its weight: of 16 entries five are tapAround, four
        // tapThing and two drag, and the other five deeds have one each. In a round of 100 deeds
        // fate is met about six times.
        static constexpr Deed deeds[] = {
            &MonkeyTest::tapAround, &MonkeyTest::tapAround,  &MonkeyTest::tapAround, &MonkeyTest::tapAround,
            &MonkeyTest::tapAround, &MonkeyTest::tapThing,   &MonkeyTest::tapThing,  &MonkeyTest::tapThing,
            &MonkeyTest::tapThing,  &MonkeyTest::drag,       &MonkeyTest::drag,      &MonkeyTest::twoFingers,
            &MonkeyTest::rest,      &MonkeyTest::leaveAgain, &MonkeyTest::goBack,    &MonkeyTest::meetFate};
        (this->*oneOf(deeds))();
    }
    // Whole percents of the screen, with 0 and 100 included, so the very edges are touched too.
    // The braces fix the order of the two throws: first x, then y.
    stage::Point anywhere() {
        return {player.width() * dice(0, 100) / 100, player.height() * dice(0, 100) / 100};
    }
    void tapAround() {
        for (int taps = dice(1, 8); taps > 0; --taps) {
            const auto [x, y] = anywhere();
            // Asked before each tap, for the one before may have opened or closed the dialog.
            // While it is shown, the tap goes to the middle column and its height is squeezed into
            // the lower half: 0 becomes half the height, the full height stays.
            const bool dialog = board().dialogShown();  // its buttons are below its middle
            dialog ? player.tap(player.width() / 2, (y + player.height()) / 2) : player.tap(x, y);
        }
    }
    void tapThing() {
        const StatusBar& bar = *scene().statusBar;
        // Built anew for each tap, since the views may have changed since the last one.
        const std::vector<Ref<Object>> things{board().group,
                                              scene().tabs->tabs[static_cast<std::size_t>(dice(1, 4))],
                                              scene().floor->boss->body,
                                              scene().floor->speechBubble->texture,
                                              scene().floor->orderBoard->texture,
                                              bar.leftButton,
                                              bar.rightButton,
                                              bar.factoryButton,
                                              bar.billPlusButton,
                                              worker(dice(1, 9)).body};
        // When the game asks whether to quit, this deed answers no; otherwise any of the things is
        // hit with equal chance.
        player.tap(asksToQuit() ? scene().menu->quitDialog->no : oneOf(things));
    }
    void drag() {
        const auto from = anywhere();
        const auto to = anywhere();
        // At 20 milliseconds a step the drag lasts between 20 and 400 milliseconds, from a flick
        // to a slow pull.
        const int steps = dice(1, 20);
        touch(Phase::began, 1, from);
        for (int i = 1; i <= steps; ++i) {
            player.wait(20);
            touch(Phase::moved, 1, {from.x + (to.x - from.x) * i / steps, to.y});
        }
        // One drag in six is cancelled, as when the system takes the touch away, instead of ending
        // with a lifted finger.
        touch(dice(0, 5) == 0 ? Phase::cancelled : Phase::ended, 1, to);
    }
    void twoFingers() {
        const stage::Point places[] = {anywhere(), anywhere()};
        // Both fingers go down before the first is lifted, so their touches always overlap. The
        // pause after each event is up to 100 milliseconds and may be nothing at all.
        for (const auto phase : {Phase::began, Phase::ended})
            for (const int finger : {1, 2}) {
                touch(phase, finger, places[finger - 1]);
                player.wait(dice(0, 100));
            }
    }
    void rest() { player.wait(dice(20, 3000)); }
    // One absence in four is long, the others last from 0 to 20, which includes coming back at
    // once.
    void leaveAgain() { player.away(dice(0, 3) == 0 ? dice(600, 90000) : dice(0, 20)); }
    void goBack() { player.handset->app.back(); }

    // What other views let happen

    void meetFate() {
        // A video is made ready each time, so that the board can offer its reward whatever was
        // used up before.
        board().video = EmployeeBoard::Video::ready;
        // While a touched button waits for its video, the only fate is the video's end, with the
        // reward or without it.
        if (board().uiButtonTouched)
            return dice(0, 1) == 0 ? board().rewardVideoAd() : board().cancelReward();
        if (busy()) return;
        // Four and five both lead to cover(), which is therefore twice as likely as each of the
        // others.
        switch (dice(1, 5)) {
            case 1:
                return scene().floor->powerUps->startPowerUp(static_cast<PowerUp>(dice(1, 7)));
            case 2:
                return resign(dice(1, 9));
            case 3:
                return shout();
            default:
                cover(dice(Incident::bubbleWrap, Incident::iceBlock), dice(1, factoriesPerRound));
        }
    }
    void cover(int kind, int factory) {
        Incident& incident = game().incidents[kind];
        const auto& slots = game().factory[factory].workerStats;
        // An incident can be in one factory at a time, and a factory can have one cover at a time;
        // 0 stands for none. If either is taken, or a table is not enabled, nothing happens.
        if (incident.activeFactory != 0 || coveredBy(game(), factory) != 0) return;
        if (!std::ranges::all_of(slots, &WorkerStats::enabled)) return;
        // The game's state changes first, for the two refreshes that follow have to find it.
        incident.activeFactory = factory;
        scene().floor->incidents->refresh();
        scene().floor->workLoop->refreshFloor();
    }
    void resign(int slot) {
        Incident& incident = game().incidents[Incident::resignation];
        const int factory = game().currentFactory;
        WorkerStats& stats = game().factory[factory].workerStats[slot];
        // Nobody resigns while another resignation is open, in a covered factory, or as employee
        // of the day.
        if (incident.activeFactory != 0 || coveredBy(game(), factory) != 0 || stats.isEOTD) return;
        incident.activeFactory = factory;
        // The type must be noted before the next statement wipes the slot, or it would be lost.
        incident.incidentStatus[slot] = stats.workerType;
        // All fields fall back to their defaults except isSleeping. The new value is built
        // completely before it is assigned, so the old isSleeping can still be read.
        stats = {.isSleeping = stats.isSleeping};
        worker(slot).removeReadyProducts();
        worker(slot).enabled = false;
        // The factory stays the same; changing to it makes the floor show the emptied table.
        scene().floor->factorySwitch->changeFactory(factory);
    }
    /** The megaphone was caught. */
    void shout() {
        const Incidents& incidents = *scene().floor->incidents;
        // Looked up once, so one shout breaks the wrap or the ice but never both. Without a cover,
        // or before its view exists, it does nothing.
        const int cover = coveredBy(game(), game().currentFactory);
        if (cover == Incident::bubbleWrap && incidents.bubbleWrap) incidents.bubbleWrap->breakAllBubbles();
        if (cover == Incident::iceBlock && incidents.iceBlock) incidents.iceBlock->breakAllIce();
    }

    // Then he wants to play on

    /** What flew into his finger, came by itself or waited after an absence is put away. */
    void putPresentsAway() {
        // Runs before each tap of the second half, because anything lying on top would catch that
        // tap. The bank is dropped without being collected. Up to three layers of the store are
        // closed, with half a second for each, and the loop ends as soon as closeTopmost() finds
        // none.
        Rewards& rewards = *scene().rewards;
        rewards.closeEarnings();
        rewards.closeGiftDialog();
        rewards.dailyBank.reset();
        for (int i = 0; i < 3 && scene().store->closeTopmost(); ++i) player.wait(500);
        if (scene().collection->album) scene().collection->close();
        scene().events->back();
    }
    template <class... Place>
    void tap(const Place&... place) {
        // Takes a thing or a pair of coordinates, whatever player.tap() accepts. It first clears
        // the way and goes back to the floor's tab, so the tap reaches what the caller meant.
        putPresentsAway();
        if (game().selectedTab != floorTab)
            player.tap(scene().tabs->tabs[floorTab]);  // a product box led away
        player.tap(place...);
    }

    /** The gift of the day is unpacked by taps, and there is no other way out. */
    void takePrizes() {
        // Asked afresh each time, because a tap may end the draw; the loop then stops instead of
        // reaching into prizes that are gone.
        const auto prizes = [this] {
            return scene().menu->draw ? scene().menu->draw->prizes.get() : nullptr;
        };
        for (std::size_t i = 0; prizes() && i < prizes()->prizes.size(); ++i) {
            player.tap(prizes()->prizes[i].group);
            player.wait(600);
        }
    }
    /** It asks after the gift, and only an answer ends it. */
    void declineReminders() {
        if (const auto& asks = scene().menu->reminderQuestion) player.tap(asks->question.answers[1]);
    }
    /** Whatever was opened can be closed again, one thing after the other. */
    void returnToFloor() {
        // Twelve passes that still find something are too many and count as a failure.
        constexpr int deepest = 12;
        int closed = 0;
        player.wait(4000);  // somebody may still be falling, or a present opening
        // The pause stands in the loop's last clause, so it follows the final pass as well. Three
        // things to close make four passes: three count, and the fourth finds nothing and ends the
        // loop.
        for (bool more = true; more && closed < deepest; player.wait(1500)) {
            putPresentsAway();
            takePrizes();
            declineReminders();
            // closeTopmost() is called in every pass, for it stands first. A draw whose prizes are
            // not there yet must keep the loop going, or it would open later over the floor.
            more = player.handset->app.closeTopmost() || scene().menu->draw ||  // which opens slowly
                   scene().menu->reminderQuestion;
            closed += more;
        }
        EXPECT_LT(closed, deepest);
        EXPECT_TRUE(game().uiActive);
        // A selection somebody left open is ended by tapping the board, since busy() would
        // otherwise stay true.
        if (game().selectionMode) tap(board().group);
        player.wait(500);
        tap(scene().tabs->tabs[floorTab]);
        player.wait(500);
        EXPECT_FALSE(busy() || asksToQuit());
        EXPECT_EQ(game().selectedTab, floorTab);
    }
    void freeTables() {
        const auto covered = [this] { return coveredBy(game(), game().currentFactory) != 0; };
        const double reach = player.width() / 10;
        for (int taps = 0; taps < 9000 && covered(); ++taps) {
            // The taps go round the nine tables, at most 1000 for each. They are scattered in 21
            // steps up to a tenth of the screen's width to every side of the worker, since one
            // spot alone might not break the whole cover.
            const auto& group = worker(taps % 9 + 1).group;
            tap(group->x + reach * dice(-10, 10) / 10, group->y + reach * dice(-10, 10) / 10);
        }
        player.wait(2000);
        EXPECT_FALSE(covered());
        EXPECT_TRUE(scene().floor->workLoop->tapsEnabled);
    }
    void earn() {
        // During a bonus job, products that are used up count as income too: five left becoming
        // three adds 2 even if the money stands still.
        const auto income = [this] { return game().money - game().bonusJobProductsLeft; };
        const double before = income();
        for (int taps = 0; taps < 600 && income() <= before; ++taps) {
            // Taps on the floor make products, and with every tenth the boss is tapped too. It
            // stops at the first gain, so 600 is only the limit for a floor that yields nothing.
            tap(player.width() / 2, 0.85 * player.height());
            if (taps % 10 == 0) tap(scene().floor->boss->body);
        }
        EXPECT_GT(income(), before);
    }
    void setToWork() {
        // Two taps at most have to wake a sleeper; who still sleeps is reported by
        // seeEverybodyWork().
        for (int slot = 1; slot <= tablesPerFactory; ++slot)
            for (int taps = 0; taps < 2 && worker(slot).isSleeping; ++taps) tap(worker(slot).body);
        for (int harvests = 0; harvests < 2; ++harvests) {
            tap(scene().floor->boss->body);
            player.wait(600);
        }
    }
    // Counts in steps of progress, so that finishing a product is no step back. With 10 steps to a
    // product, two ready and progress 9 give 29; three ready and progress 1 give 31, though the
    // progress alone has fallen.
    double made(int slot) {
        const WorkItem& item = *scene().floor->items[static_cast<std::size_t>(slot)];
        return (worker(slot).readyCount + worker(slot).finalizing) * item.maxProgress + item.progress;
    }
    void seeEverybodyWork() {
        putPresentsAway();
        // Ten places for nine tables, so the slot number is the index and place 0 stays unused.
        std::array<double, 10> before{};
        for (int slot = 1; slot <= tablesPerFactory; ++slot)
            before[static_cast<std::size_t>(slot)] = made(slot);
        // Nobody taps during these two seconds, so what changes is the workers' own doing.
        player.wait(2000);
        for (int slot = 1; slot <= tablesPerFactory; ++slot) {
            SCOPED_TRACE("table " + std::to_string(slot));
            const Worker& one = worker(slot);
            EXPECT_FALSE(one.isSleeping);
            EXPECT_EQ(one.group->visible, one.enabled);
            EXPECT_EQ(one.leftHand->visible && one.rightHand->visible, one.enabled);
            EXPECT_EQ(one.tool->visible, one.enabled && !one.tableFull);
            // Whoever has a full table rests with good reason and is not measured. This is asked
            // after the wait, so it also covers a table that filled up meanwhile.
            if (one.enabled && !one.tableFull) {
                EXPECT_NE(made(slot), before[static_cast<std::size_t>(slot)]);
            }
        }
        EXPECT_EQ(scene().floor->workerGroup->x, 0);
    }

    using Phase = stage::Touch::Phase;
    // Goes to the stage directly, phase by phase, which drags and overlapping fingers need.
    void touch(Phase phase, int finger, stage::Point at) {
        player.handset->stage.touch(phase, finger, at.x, at.y);
    }

    Player player;

  private:
    std::mt19937 random_;
};

TEST_P(MonkeyTest, LeavesAFactoryThatWorks) {
    // The rounds follow each other in the same game, so disorder can pile up over 1200 deeds.
    // After a round with a failure it stops, for the later ones would only repeat it.
    for (int round = 1; round <= 12 && !HasFailure(); ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        for (int i = 0; i < 100; ++i) {
            play();
            // The deeds may have ended the game; then it is opened again and plays on from its
            // record, not from a new full house.
            if (!player.handset->phone.ended()) continue;
            player.close();
            open();
        }
        // The order matters: the floor must be reached before its tables can be freed, covered
        // tables would hinder the work, and all must be awake before their work is measured.
        returnToFloor();
        freeTables();
        earn();
        setToWork();
        seeEverybodyWork();
    }
}

INSTANTIATE_TEST_SUITE_P(Phones, MonkeyTest,
                         testing::Values(Monkey{"android", 1}, Monkey{"tablet", 2}, Monkey{"short", 3}),
                         [](const auto& test) { return std::string(test.param.phone); });

}  // namespace
