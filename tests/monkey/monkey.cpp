/*
 * Plays the game by random deeds, all drawn from one seeded generator, while a ledger checks the
 * bills after the frames that pass in wait(). play() draws a deed by its weight; the deed then
 * works on the running game by touches, suspends it, or ends the phone and starts it again. A new
 * start goes through open() and begin(), which gives the ledger its new count before it is asked
 * again. returnToFloor() goes the other way about: it keeps looking for a way back to a usable
 * floor, and prefers what it has tried least.
 */
#include "monkey.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <set>
#include <sstream>

#include "beginnings.h"
#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "game/record.h"
#include "game/saver.h"
#include "game/standing.h"
#include "gym/gym.h"
#include "gym/gym_tabs.h"
#include "gym/visit.h"
#include "menu/menu.h"
#include "scene/network_time.h"
#include "scene/tabs.h"
#include "stage/touches.h"
#include "travels.h"

namespace {

// Fixed, so that the beginning made for a seed doesn't depend on the day on which the test runs.
constexpr Seconds someDay = 1'700'000'000;
constexpr std::int64_t hour = 3600;

}  // namespace

// random_ is declared before phone and so is ready when the beginning is drawn from it; the order
// of these members must stay.
Monkey::Monkey(const std::string& profile, unsigned seed)
    : random_(seed), phone(profile, someBeginning(random_, someDay)) {
    begin();
}

// Both ends can come up, and `to` must not be less than `from`. For -100 to 100 the remainder by
// 201 is 0 to 200, and adding -100 gives the range. The standard fixes the numbers of std::mt19937
// but not those of its distributions, so a seed means the same with every library.
int Monkey::dice(int from, int to) {
    return from + static_cast<int>(random_() % static_cast<unsigned>(to - from + 1));
}

// Without any plan

void Monkey::play() {
    struct Habit {
        int often;
        const char* name;
        void (Monkey::*deed)();
    };
    // The numbers are weights, not percentages: they add up to 1182, so something is tapped in 400
    // of 1182 deeds. A changed weight or a new row changes what every seed does.
    static constexpr Habit habits[] = {
        {200, "taps anywhere", &Monkey::tapAnywhere},
        {400, "taps something", &Monkey::tapThing},
        {150, "taps what came last", &Monkey::tapNewest},
        {20, "taps fast", &Monkey::tapFast},
        {60, "taps hastily", &Monkey::tapHastily},
        {90, "drags", &Monkey::drag},
        {30, "has two fingers", &Monkey::twoFingers},
        {100, "rests", &Monkey::rest},
        {60, "answers the phone's question", &Monkey::answerAlert},
        {30, "presses the back key", &Monkey::pressBack},
        {10, "takes a call", &Monkey::takeCall},
        {5, "sleeps", &Monkey::sleep},
        {3, "sets the clock", &Monkey::changeClock},
        {5, "finds or loses the network", &Monkey::changeNetwork},
        {5, "has services that fail, or work again", &Monkey::breakServices},
        {1, "follows a link", &Monkey::followLink},
        {3, "wipes the game off", &Monkey::wipeOff},
        {3, "loads a game from his account", &Monkey::loadGame},
        {4, "has no power left", &Monkey::loseBattery},
        {3, "is given money", &Monkey::inherit},
    };
    static const int all = std::transform_reduce(std::begin(habits), std::end(habits), 0, std::plus(),
                                                 [](const Habit& habit) { return habit.often; });
    int drawn = dice(1, all);
    // Takes off weights until nothing is left. 200 ends at the first habit; 250 leaves 50 after it
    // and ends at the second. Since no more than the sum is drawn, the walk can't run past the
    // table.
    const Habit* habit = habits;
    while ((drawn -= habit->often) > 0) ++habit;
    // Written down before the deed, so that the diary shows the state it started from, and names
    // it even if it goes wrong half way.
    note(habit->name);
    (this->*habit->deed)();
}

// Braces are evaluated from left to right, so x is drawn before y, and a seed finds the same spot
// again.
stage::Point Monkey::anywhere() {
    return {phone.width() * dice(0, 100) / 100, phone.height() * dice(0, 100) / 100};
}

std::vector<Ref<Object>> Monkey::inReach() {
    auto things = stage::Touches::inReach(phone.handset->stage.root());
    const stage::Bounds screen{0, 0, phone.width(), phone.height()};
    // Taps go to the middle of a thing, so one whose middle lies off the screen can't be hit. The
    // rest keep their order, on which tapNewest() relies.
    std::erase_if(things, [&](const auto& thing) { return !screen.contains(thing->bounds().middle()); });
    return things;
}

void Monkey::touch(Phase phase, int finger, stage::Point at) {
    if (phase == Phase::began) {
        // The ledger must hear of the finger before the game does, while the prices he taps on are
        // still on the screen.
        ledger_.fingerDown();
        note("  " + stage::numberText(at.x) + " " + stage::numberText(at.y));
    }
    phone.handset->touch(phase, finger, at.x, at.y);
}

void Monkey::note(const std::string& deed) {
    const Game& state = game();
    std::ostringstream line;
    line << phone.clock.now() << " " << deed << " (tab " << state.selectedTab << ", factory "
         << state.currentFactory << ", " << state.bills << " bills" << (state.uiActive ? "" : ", busy");
    for (const std::string& place : whereabouts(scene())) line << ", " << place;
    line << ")";
    diary_.push_back(line.str());
}

std::string Monkey::tell(unsigned seed) {
    const auto file = std::filesystem::temp_directory_path() / ("monkey-" + std::to_string(seed));
    std::ofstream text(file.string() + ".txt");
    for (const std::string& line : diary_) text << line << "\n";
    phone.handset->stage.draw();
    phone.handset->stage.savePng(file.string() + ".png");
    return file.string() + ".txt, .png";
}

void Monkey::tap(stage::Point place) {
    touch(Phase::began, 1, place);
    wait(dice(1, 5) * MonkeysPhone::frameTime);
    touch(Phase::ended, 1, place);
    wait(MonkeysPhone::frameTime);
}

// Runs whole frames: 30 milliseconds take two of 20, and 0 takes none. If the game has ended
// meanwhile, it is started again here, so after any wait() the handset may be another one. Don't
// hold a reference to the game, the scene or the device across it.
void Monkey::wait(std::int64_t milliseconds) {
    for (const auto end = phone.clock.now() + milliseconds; phone.clock.now() < end;) {
        phone.frame();
        EXPECT_EQ(ledger_.look(), "");
    }
    if (phone.device().ended()) {
        phone.close();
        open();
    }
}

void Monkey::tapAnywhere() {
    for (int taps = dice(1, 8); taps > 0; --taps) tap(anywhere());
}

void Monkey::tapThing() {
    const auto things = inReach();
    if (things.empty()) return rest();
    const Ref<Object> thing = oneOf(things);
    tap(thing);
    // The middle is asked for again, so the second tap follows a thing that the first one has
    // moved.
    if (dice(1, 4) == 1) tap(thing);
}

/** What lies on top was opened last. */
void Monkey::tapNewest() {
    const auto things = inReach();
    if (things.empty()) return rest();
    // One of the last five, or of all if there are fewer: of 12 things those at 7 to 11, of 3
    // those at 0 to 2.
    tap(things[things.size() -
               static_cast<std::size_t>(dice(1, std::min(5, static_cast<int>(things.size()))))]);
    wait(dice(0, 500));
}

/** Somewhere on the floor, or where it happens to be. */
void Monkey::tapFast() {
    const stage::Point place = anywhere();
    for (int taps = dice(20, 100); taps > 0; --taps) tap(place);
}

/** Again at the same spot, before he has read what the first tap has opened. */
void Monkey::tapHastily() {
    const auto things = inReach();
    if (things.empty()) return rest();
    const stage::Point place = oneOf(things)->bounds().middle();
    for (int taps = dice(2, 3); taps > 0; --taps) {
        tap(place);
        wait(dice(100, 700));
    }
}

/** Straight up or down, aside, or anywhere. */
void Monkey::drag() {
    const stage::Point from = anywhere();
    stage::Point to = anywhere();
    // Half of the drags keep their x, a quarter keep their y, and a quarter go aslant.
    const int way = dice(1, 4);
    if (way <= 2) to.x = from.x;
    if (way == 3) to.y = from.y;
    const int steps = dice(1, 20);
    touch(Phase::began, 1, from);
    for (int i = 1; i <= steps; ++i) {
        wait(MonkeysPhone::frameTime);
        // Even steps that end exactly at the goal: from 100 to 200 in four steps it is 125, 150,
        // 175, 200. A single step jumps the whole way.
        touch(Phase::moved, 1, {from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps});
    }
    touch(dice(0, 5) == 0 ? Phase::cancelled : Phase::ended, 1, to);
    wait(dice(0, 1000));
    if (dice(0, 1) == 1) tapThing();  // lists are drawn to what is wanted
}

void Monkey::twoFingers() {
    const auto things = inReach();
    const auto somewhere = [&] {
        // Even when there is something to touch, one finger in four comes down anywhere. Both may
        // choose the same thing.
        return things.empty() || dice(1, 4) == 1 ? anywhere() : oneOf(things)->bounds().middle();
    };
    const std::map<int, stage::Point> places{{1, somewhere()}, {2, somewhere()}};
    for (const auto& [finger, place] : places) {
        touch(Phase::began, finger, place);
        wait(dice(0, 100));
    }
    const int first = dice(1, 2);
    touch(Phase::ended, first, places.at(first));
    wait(dice(0, 300));
    // 3 - first is the other finger. It stays down after the first has gone, and one time in three
    // slides up or down before it is lifted.
    stage::Point rests = places.at(3 - first);
    if (dice(1, 3) == 1) {
        rests.y += dice(-100, 100);
        touch(Phase::moved, 3 - first, rests);
    }
    touch(Phase::ended, 3 - first, rests);
    wait(dice(0, 100));
}

void Monkey::rest() {
    wait(dice(20, 4000));
}

void Monkey::answerAlert() {
    if (const device::Alert* alert = phone.device().alerts.open())
        phone.device().alerts.answer(dice(0, static_cast<int>(alert->buttons.size())));
    wait(dice(0, 1000));
}

/** It closes what lies in front, and nothing beneath that. */
void Monkey::pressBack() {
    // A screen counts as in front when something that can be touched lies within it, found by
    // climbing from each thing through its parents.
    std::set<std::string> inFront;
    const auto open = openScreens(scene());
    for (const Ref<Object>& thing : inReach())
        for (Ref<Object> part = thing; part; part = part->parent())
            for (const auto& [name, screen] : open)
                if (part == screen) inFront.insert(name);
    phone.handset->back();
    // No frame runs between the two looks, so what is gone was closed by the key. With the
    // settings in front and the tasks beneath, the settings may go, or neither, but not the tasks
    // alone.
    const auto left = openScreens(scene());
    const auto gone = [&left](const std::string& name) { return !left.contains(name); };
    if (inFront.empty() || std::ranges::any_of(inFront, gone)) return;
    for (const auto& [name, screen] : open)
        EXPECT_TRUE(inFront.contains(name) || !gone(name))
            << "the back key closed " << name << " under " << *inFront.begin();
}

// What may happen at any moment

/** Perhaps from where there is no network. */
void Monkey::takeCall() {
    static constexpr int longest[] = {10, 300, 900};  // seconds
    phone.handset->suspend();
    // First the longest time is drawn, then the real one from 0 up to it, so short calls are the
    // likeliest. No frame runs meanwhile.
    phone.clock.advance(1000 * dice(0, oneOf(longest)));
    // Before the game resumes, so that it wakes with the new network already there.
    if (dice(1, 3) == 1) changeNetwork();
    phone.handset->resume();
}

void Monkey::sleep() {
    phone.handset->suspend();
    phone.clock.advance(1000 * hour * dice(1, 60));
    phone.handset->resume();
}

void Monkey::changeClock() {
    phone.handset->suspend();
    // Half the time the clock is set right again, otherwise up to 100 hours off either way. Only
    // today() is shifted; now(), by which frames and the ledger count, goes on undisturbed.
    phone.clock.ahead = dice(0, 1) == 0 ? 0 : hour * dice(-100, 100);
    phone.handset->resume();
}

void Monkey::changeNetwork() {
    phone.connect(dice(0, 2) > 0);
}

void Monkey::breakServices() {
    // Drawn anew for each service, so the same deed that breaks one also mends it later.
    const auto sometimes = [this] { return dice(1, 4) == 1; };
    device::LocalDevice& device = phone.device();
    device.store.offline = sometimes();
    device.store.forbidden = sometimes();
    device.store.silent = sometimes();
    device.ads.fails = sometimes();
    device.ads.impatient = sometimes();
    device.ads.speechless = sometimes();
    device.ads.late = sometimes();
    device.share.fails = sometimes();
    device.links.fails = sometimes();
    device.gameNetwork.fails = sometimes();
    device.cloud.fails = sometimes();
    device.cloud.silent = sometimes();
}

void Monkey::followLink() {
    phone.handset->open(eventLink);
}

void Monkey::wipeOff() {
    phone.close();
    if (dice(0, 1) == 1) phone.clock.advance(1000 * hour * dice(0, 60));
    open();
}

void Monkey::loseBattery() {
    phone.kill();
    // Must come before open(), which starts the ledger afresh from what the disk holds; after that
    // there would be nothing to compare.
    EXPECT_EQ(ledger_.lookAtDisk(), "");
    open();
}

void Monkey::open() {
    phone.start(dice(1, 20) == 1 ? eventLink : "");
    begin();
}

void Monkey::begin() {
    // Read before the frames below, while the disk still holds what the game was started with. A
    // record that can't be summarised counts as no bills.
    const auto saved = summariseRecord(phone.record());
    while (!scene().networkTime) phone.frame();  // the game hasn't been read yet
    // The frames above go straight to the phone, because wait() would ask the ledger, which still
    // has the count from before the start.
    ledger_.begin(saved ? saved->cloudSaveBills.value_or(0) : 0);
    wait(dice(0, 8000));
}

/** Of this phone, or of another one on which he has played. Something may be under way. */
void Monkey::loadGame() {
    // Asked for in any other state, the load wouldn't be one that a player could begin.
    if (game().gameLoading || !game().cloudSaveAvailable || phone.device().covered()) return;
    const auto now = static_cast<Seconds>(phone.clock.today());
    const std::string copy = dice(0, 1) == 0 ? phone.record() : someBeginning(random_, now);
    if (judgeRecord(copy).harvests <= 1) return;  // nobody keeps a game that he hasn't played
    scene().cloud->account.take({.result = device::CloudAnswer::Result::done, .text = copy});
    scene().cloud->openDialog();
    scene().cloud->dialog->loadWanted();
    // Not by wait(): the ledger would judge the new game by the books of the old one. It begins
    // anew once the game has come.
    phone.frame();
    phone.frame();
    ledger_.begin(ledger_.fromCloud());
    wait(dice(0, 8000));
}

/** Somebody gives him money, so that he sees what it buys. */
void Monkey::inherit() {
    game().money += std::pow(10, dice(3, 20));
    game().money2 += std::pow(10, dice(3, 10));
    const int bills = dice(0, 50);
    game().bills += bills;
    ledger_.given(bills);
    // Saved at once, since the ledger counts the present from now on and would miss it on the disk
    // if the battery failed next.
    scene().saver->saveNow();
}

// He wants to play on

bool Monkey::onFloor() {
    const Game& state = game();
    return !state.gameLoading && state.uiActive && !state.selectionMode && !inGym(state) &&
           state.selectedTab == floorTab && state.currentFactory <= factoriesPerRound && floorClear(scene());
}

/** Out of the gym, and out of the event, leads a key in the menu. */
bool Monkey::takeWayOut() {
    // Answers whether it has tapped, not whether he is out. While the back key is hidden it taps
    // the menu's tab, so leaving takes at least two calls.
    const bool gym = inGym(game());
    if (!gym && game().currentFactory != eventFactoryNumber) return false;
    const Ref<Object> key = scene().menu->cabinet->back;
    const Ref<Object> menu =
        gym ? Ref<Object>(scene().gym->visit->tabs->tabs[menuTab]) : Ref<Object>(scene().tabs->tabs[menuTab]);
    tap(key->shown() ? key : menu);
    return true;
}

/** Whatever was tried least may lead on. A cross that did nothing while the game was saved is tried again
    beside the keys that come back. */
void Monkey::tryThings(Tries& tries) {
    constexpr int near = 60;  // where a thing is, though a number beside it has grown
    auto things = inReach();
    if (things.empty()) return;
    // Taken before the list is thinned out, so that the tap is counted under the same key by which
    // the things were compared.
    const auto choice = things.size();
    const auto tried = [&](const Ref<Object>& thing) -> int& {
        const stage::Point middle = thing->bounds().middle();
        // A middle at 130, 200 falls into field 2, 3 and stays there until x reaches 180. A thing
        // not tried yet starts at 0.
        return tries[{choice, static_cast<int>(middle.x) / near, static_cast<int>(middle.y) / near}];
    };
    const int fewest = tried(*std::ranges::min_element(things, {}, tried));
    std::erase_if(things, [&](const auto& thing) { return tried(thing) > fewest; });
    const Ref<Object> thing = oneOf(things);
    // Counted before the tap, which may move the thing or take it away.
    ++tried(thing);
    tap(thing);
}

bool Monkey::returnToFloor() {
    constexpr int patience = 1000;  // deeds: nobody leaves the event while a power-up runs
    Tries tries;
    for (int deeds = 0; deeds < patience; ++deeds) {
        if (onFloor()) return true;
        // An open question of the phone goes first. Otherwise 1 closes the topmost, or on Apple
        // looks for the way out as 2 does; 3 taps the floor's tab if the tabs are shown; 4 to 8
        // try things. Where 2 finds no way out, or 3 no tabs, things are tried as well.
        const int way = dice(1, 8);
        const bool knowsWay = !game().gameLoading && scene().tabs->group->shown();
        if (phone.device().alerts.open())
            answerAlert();
        else if (way == 1 && !game().isApple)
            phone.handset->app.closeTopmost();
        else if (way == 3 && knowsWay)
            tap(scene().tabs->tabs[floorTab]);
        else if (game().gameLoading || way > 2 || !takeWayOut())
            tryThings(tries);
        wait(dice(0, 1500));
    }
    return false;
}
