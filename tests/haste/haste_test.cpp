// Whoever taps hastily, twice or three times at the same spot, gets what his first tap was for, and nothing
// else: no key answers that has opened under his finger, or lay behind what has closed.
//
// Two thumbs do what one would have done after the other, or alone.
//
// Whoever drums loses nothing by a tap that goes astray.
//
// On every screen some keys of each kind are tried once, somewhere on the key and at a pace drawn by chance.
// More can be asked for from outside:
//
//     TRIES=20 SEED=7 PHONE=tablet build/test/tests/test_haste --gtest_filter='*shop*'
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <random>

#include "events/events.h"
#include "floor/backdrop.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/levels.h"
#include "floor/worker.h"
#include "gallery/screens.h"
#include "game/economy.h"
#include "game/employee_of_the_day.h"
#include "game/offers.h"
#include "gym/gym.h"
#include "gym/gym_shop.h"
#include "gym/visit.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/worker_card.h"
#include "menu/gift_draw.h"
#include "menu/menu.h"
#include "moment.h"
#include "monkey/travels.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "stage/touches.h"
#include "store/offers.h"
#include "store/store.h"

// GoogleTest finds a PrintTo by the namespace of its argument, so this one has to stand outside
// the unnamed namespace, next to Screen. Without it a failure would show the parameter as raw
// bytes.
void PrintTo(const Screen& screen, std::ostream* to) {
    *to << screen.name;
}

namespace {

constexpr std::int64_t paces[] = {150, 300, 450};  // milliseconds from tap to tap
constexpr int someOfAKind = 2;
constexpr const char* fertileSeed = "5";  // finds all that players have run into, were nothing done about it
// An Outcome maps names to values, both as text. These are the names under which it holds the two
// purses; of() looks them up.
constexpr const char* bills = "record's b6";
constexpr const char* coins = "record's m2";
// What may fly into his finger: presents, the bills under bubbles, the piggy bank.
constexpr const char* catches[] = {"record's fic", "record's in1b", "is at: bonus of the day"};

// A variable that is set but empty counts as set and is handed on as it is; the other value is for
// a missing one only.
const char* fromOutside(const char* name, const char* otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

device::Profile phone() {
    // The name may come from outside, so value() is used, which throws if there is no such
    // profile. Tests that name their phone themselves just dereference the result.
    return device::findProfile(fromOutside("PHONE", "android")).value();
}

const Screen& screen(const std::string& name) {
    // The result of the search is not checked, so the name has to be one from the list of screens.
    return *std::ranges::find(screens, name, &Screen::name);
}

std::string of(const Outcome& outcome, const std::string& what) {
    const auto found = outcome.find(what);
    // A missing entry reads as an empty text, so something that appears or disappears compares as
    // a change like any other.
    return found == outcome.end() ? "" : found->second;
}

/** What more taps have done that one wouldn't have. They may do more of the same, and catch what flies past:
    that is no haste. */
Outcome surprises(const Outcome& more, const Outcome& one, const Outcome& none) {
    Outcome found;
    // A catch that only one of the two has made may have changed much else, so then the whole
    // comparison is given up and nothing is reported.
    for (const char* what : catches)
        if (of(more, what) != of(one, what)) return found;
    // An entry counts if the single tap has left it alone and the further ones have not. With 100
    // bills untouched, 100 after one tap and 95 after three, it is reported; with 95 after one tap
    // and 90 after two, it is more of the same.
    for (const auto& [what, now] : more)
        if (now != of(one, what) && of(one, what) == of(none, what)) found[what] = now;
    return found;
}

std::string inWords(const Outcome& surprises) {
    // Values may be long, and the start is enough to recognise them in a failure's message.
    constexpr std::size_t enough = 80;  // letters
    std::string words;
    for (const auto& [what, now] : surprises) words += "\n  " + what + ": " + now.substr(0, enough);
    return words;
}

/** Some taps at one place. */
struct Haste {
    stage::Point place;
    int taps = 2;
    // From the start of one tap to the start of the next, so it must not be shorter than
    // Life::tapTime, which is taken off each wait.
    std::int64_t pace = 0;  // milliseconds from tap to tap

    std::string words() const {
        const auto whole = [](double number) { return std::to_string(std::lround(number)); };
        return std::to_string(taps) + " taps at " + whole(place.x) + ", " + whole(place.y) + ", " +
               std::to_string(pace) + " ms apart";
    }
};

void tapOn(Life& life, const Haste& haste) {
    for (int left = haste.taps; left > 0; --left) {
        life.tap(haste.place);
        // No wait follows the last tap: whatever the caller does next happens as soon as the
        // finger has lifted. GuestTest relies on that to let its dialog come right after a tap.
        if (left > 1) life.wait(haste.pace - Life::tapTime);
    }
}

/** Somebody with a full purse, or without any bill. */
class Trial {
  public:
    Trial(Moment& moment, bool broke) : moment_(moment), broke_(broke) {}

    /** Answers whether a tap there costs bills. */
    bool tap(const Haste& haste) {
        // One tap, then a look at the place at each moment when a further tap would come: with 3
        // taps at 300 ms, 300 and 600 ms after the first began. If the same things lie there each
        // time, the life is ended early and its empty Outcome stops the trial below.
        const Outcome once = live([&](Life& life) {
            const auto asked = life.under(haste.place);
            life.tap(haste.place);
            bool same = true;
            for (int more = 1; more < haste.taps; ++more) {
                // The first tap has already used up tapTime of its interval; the looks after it
                // take no time, so later waits are a full pace.
                life.wait(haste.pace - (more == 1 ? Life::tapTime : 0));
                same = same && life.under(haste.place) == asked;
            }
            if (same) life.end();
        });
        if (once.empty()) return false;  // the next taps are for the same key
        // Played once, at the first key that needs it, and kept for the others. That holds because
        // the lives of one Moment start from the same state, and the purse is the same throughout
        // a Trial.
        if (!never_) never_ = live([](Life&) {});
        Outcome found = surprises(live([&](Life& life) { tapOn(life, haste); }), once, *never_);
        // What a single tap at the time of the last one would have done as well is no surprise:
        // the key was only not ready before. Such entries are taken out, and the rest fails the
        // test.
        if (!found.empty()) {
            const Outcome after = late(haste);
            std::erase_if(found, [&](const auto& one) { return one.second == of(after, one.first); });
        }
        EXPECT_TRUE(found.empty()) << haste.words() << (broke_ ? ", without bills" : "") << inWords(found);
        // Compares one tap with none. Places that were left early above answer false too, so the
        // caller doesn't try them without bills.
        return of(once, bills) != of(*never_, bills);
    }

  private:
    /** The same key may have been busy at first. */
    Outcome late(const Haste& haste) {
        return live([&](Life& life) {
            const auto asked = life.under(haste.place);
            // The moment of the last hasty tap: 3 taps at 450 ms give 900. He taps only if the
            // same things lie there as at the start, otherwise the tap would be meant for another
            // key.
            life.wait(haste.pace * (haste.taps - 1));
            if (life.under(haste.place) == asked) life.tap(haste.place);
        });
    }
    Outcome live(const std::function<void(Life&)>& deeds) {
        return moment_.live([&](Life& life) {
            // The purse is emptied inside the life, so the visitor himself keeps his bills for the
            // next Trial. The frame after it lets the scene run once before anything is tapped,
            // and the life without taps gets the same frame.
            if (broke_) life.game().bills = 0;
            life.wait(Visitor::frameTime);
            deeds(life);
        });
    }

    Moment& moment_;
    const bool broke_;
    std::optional<Outcome> never_;
};

class HasteTest : public testing::TestWithParam<Screen> {
  protected:
    void SetUp() override {
        try {
            // The visitor has been made with the screen's own preparations by now, as he is a
            // member; this walks the rest of the way. A screen that a phone lacks announces itself
            // by NotHere and is skipped, not failed.
            GetParam().way(visitor);
        } catch (NotHere) {
            GTEST_SKIP() << "this phone doesn't have it";
        }
    }

    /** Of many that are alike, as people and cards are, a few will do. */
    std::vector<Ref<Object>> keys() {
        // Takes whatever can be reached by touch and then thins it out, first by place and then by
        // likeness.
        auto things = stage::Touches::inReach(visitor.handset().stage.root());
        const stage::Bounds screen{0, 0, visitor.width(), visitor.height()};
        std::erase_if(things, [&](const auto& thing) {
            return thing->catchable || !screen.contains(thing->bounds().middle());
        });
        // Must come before the thinning out below: that keeps the first ones it meets, so without
        // shuffling it would be the same cards on each run, whatever the seed.
        std::ranges::shuffle(things, random_);
        // Things of the same size, rounded to whole units, count as one kind. Of each kind 2 stay,
        // or 40 with TRIES=20.
        std::map<std::pair<long, long>, int> alike;
        std::erase_if(things, [&](const auto& thing) {
            const stage::Bounds area = thing->bounds();
            return ++alike[{std::lround(area.width()), std::lround(area.height())}] > someOfAKind * tries_;
        });
        return things;
    }

    /** Somewhere on it. */
    Haste somehow(const Ref<Object>& key) {
        // One of 0.2, 0.3 and so on to 0.8 of the width or height, which keeps off the edges.
        const auto share = [this] { return 0.2 + 0.1 * (random_() % 7); };
        const stage::Bounds area = key->bounds();
        const stage::Point place{area.xMin + share() * area.width(), area.yMin + share() * area.height()};
        const auto asked = stage::Touches::under(key->stage()->root(), place);
        // If something else lies on top at the drawn place, the middle is taken instead, so that
        // the tap is meant for this key wherever possible.
        return {.place = asked.empty() || asked.front() != key ? area.middle() : place,
                .taps = 2 + static_cast<int>(random_() % 2),
                .pace = paces[random_() % std::size(paces)]};
    }

    // Takes arrays and vectors alike. They must not be empty, as the remainder would then be a
    // division by zero; the test with two thumbs draws no pairs if it has fewer than two keys.
    template <class Choices>
    const auto& oneOf(const Choices& choices) {
        return choices[random_() % std::size(choices)];
    }

    Visitor visitor{phone(), GetParam().before};
    const int tries_ = std::atoi(fromOutside("TRIES", "1"));

  private:
    // The next three are initialised in the order in which they stand, each from the one before,
    // so they must not change places. With the screen's name in the seed, a screen draws the same
    // whether it runs alone through a filter or among all others.
    std::string seed_ = std::string(fromOutside("SEED", fertileSeed)) + GetParam().name;
    std::seed_seq drawnFrom_{seed_.begin(), seed_.end()};
    std::mt19937 random_{drawnFrom_};
};

TEST_P(HasteTest, DecidesNothingUnseen) {
    Moment moment(visitor);
    Trial rich(moment, false);
    Trial broke(moment, true);
    for (const Ref<Object>& key : keys())
        for (int tries = 0; tries < tries_; ++tries) {
            // Place, number and pace are drawn anew for each try. The trial without bills repeats
            // exactly the same taps, and only where they have turned out to cost bills.
            const Haste haste = somehow(key);
            if (rich.tap(haste)) broke.tap(haste);
        }
}

/** How one thumb is busy on a key while the other taps another one. */
struct Manner {
    const char* name;
    std::int64_t before;  // milliseconds until the other one comes
    std::int64_t after;   // and that it stays when that has gone
    double slides = 0;    // as a share of the screen's width, meanwhile
};
// The mishaps below pick from these by index, so new ones belong at the end.
constexpr Manner manners[] = {
    {"together", 0, 0},
    {"resting", 60, 100},
    {"resting for long", 60, 300},
    {"sliding up", 60, 200, 0.055},
};

/** What two thumbs do, both at once or one after the other. */
class Thumbs {
  public:
    // The manner is kept by reference and has to outlive this object; those in use here are in a
    // constant table.
    Thumbs(Moment& moment, const Manner& manner) : moment_(moment), manner_(manner) {}

    void together(stage::Point busy, stage::Point other) {
        // Both at once: the second finger taps while the first is still down. This is the run that
        // the four others have to explain.
        const Outcome both = live([&](Life& life) { hold(life, busy, [&] { life.tap(other, 2); }); });
        // The same hold with a pause of a tap's length in place of the other thumb, so that it
        // lasts as long as in the run with both.
        const auto one = [&](Life& life) { hold(life, busy, [&] { life.wait(Life::tapTime); }); };
        const auto two = [&](Life& life) { life.tap(other, 2); };
        const auto after = [](auto first, auto second, stage::Point where) {
            return [=](Life& life) {
                // Both are noted before the first deed, since it may lead to another place, and
                // the bar with the key to more bills may have changed by then.
                const auto place = whereabouts(life.scene());
                const bool everywhere = life.scene().statusBar->billPlusButton->bounds().contains(where);
                first(life);
                life.wait(calm);
                // Elsewhere the second one wouldn't have meant it, unless it is the key to more bills.
                if (everywhere || whereabouts(life.scene()) == place) second(life);
            };
        };
        std::string told;
        // It is enough that one of these comes to the same: only one thumb was heard, or both
        // were, in either order. The remaining ones are then not played. If none does, the message
        // lists for each of them what is different.
        for (const std::function<void(Life&)>& deeds : std::vector<std::function<void(Life&)>>{
                 one, two, after(one, two, other), after(two, one, busy)}) {
            const Outcome found = differences(both, live(deeds));
            if (found.empty()) return;
            told += inWords(found) + "\n  or";
        }
        const auto whole = [](stage::Point at) {
            return std::to_string(std::lround(at.x)) + ", " + std::to_string(std::lround(at.y));
        };
        ADD_FAILURE() << "a thumb " << manner_.name << " at " << whole(busy) << ", the other at "
                      << whole(other) << told;
    }

  private:
    static constexpr std::int64_t calm = 700;  // milliseconds in which everything has acted

    // Place is a copy, so after sliding the finger lifts where it has slid to. Y grows downwards,
    // so sliding up takes something off; 0.055 of the width in a single move.
    void hold(Life& life, stage::Point place, const std::function<void()>& meanwhile) {
        using Phase = stage::Touch::Phase;
        life.touch(Phase::began, place);
        life.wait(manner_.before);
        if (manner_.slides > 0) {
            place.y -= manner_.slides * life.scene().layout.screenW;
            life.touch(Phase::moved, place);
        }
        meanwhile();
        life.wait(manner_.after);
        life.touch(Phase::ended, place);
    }
    Outcome live(const std::function<void(Life&)>& deeds) {
        return moment_.live([&](Life& life) {
            life.wait(Visitor::frameTime);
            deeds(life);
        });
    }
    /** Something was harvested, or begun, a moment earlier. */
    static bool alike(const std::string& what, const std::string& one, const std::string& other) {
        // The run with both takes another time than one thumb after the other, so some numbers may
        // differ a little. With 1,000,000 coins a difference under 1,000 passes; a time may be off
        // by less than 5 seconds. For all else the tolerance is 0, so 5 bills and 4 are different.
        // Text that is no number reads as 0 and has to be equal.
        constexpr double harvest = 1e-3;  // of all coins
        constexpr double someTime = 1e9;  // seconds since 1970
        constexpr double moment = 5;
        const double a = std::atof(one.c_str());
        const double b = std::atof(other.c_str());
        const double most = what == coins ? harvest * a : a > someTime ? moment : 0;
        return one == other || std::abs(a - b) < most;
    }
    static Outcome differences(const Outcome& one, const Outcome& other) {
        Outcome found;
        // The first loop finds what differs or is missing in the other run, the second what is
        // only there. Without the second, a thing that both thumbs together have prevented would
        // go unnoticed.
        for (const auto& [what, now] : one)
            if (!alike(what, now, of(other, what))) found[what] = now;
        for (const auto& [what, then] : other)
            if (!one.contains(what)) found[what] = "nothing for " + then;
        return found;
    }

    Moment& moment_;
    const Manner& manner_;
};

TEST_P(HasteTest, LetsTwoThumbsDoOneThingAfterTheOther) {
    Moment moment(visitor);
    const auto all = keys();
    // Both draws are made from the same keys, so the two thumbs may also meet on one.
    for (int pairs = all.size() < 2 ? 0 : 2 * tries_; pairs > 0; --pairs)
        Thumbs(moment, oneOf(manners)).together(somehow(oneOf(all)).place, somehow(oneOf(all)).place);
}

/** What has gone wrong, or would in the worst way. */
struct Mishap {
    const char* name;
    const char* screen;
    // Brings the screen into the state in question. It runs before busy and other are asked for
    // their places, so these may depend on what it has moved.
    void (*begins)(Visitor& visitor);
    const Manner& manner;
    stage::Point (*busy)(Scene& scene);
    stage::Point (*other)(Scene& scene);
};

// The numbers are template arguments so that at<73, 56> is an ordinary function, which fits the
// pointers in Mishap. It means 73 percent of the content's width and 56 percent of its height.
template <int across, int down>
stage::Point at(Scene& scene) {  // in hundredths of the screen
    return {across * scene.layout.contentWidth / 100, down * scene.layout.contentHeight / 100};
}

constexpr Mishap mishaps[] = {
    {"BuysInTheGym", "shop",
     [](Visitor& visitor) {
         UpgradeList& upgrades = *visitor.scene().shop->upgrades;
         // Brings the row to the middle of the window: with the row at 900 and a window 400 high,
         // the list goes to 700 and the row shows at 200. Out of the window its button couldn't be
         // tapped.
         upgrades.list.goTo(upgrades.row(Upgrade::coinRain).group->y - upgrades.list.window->height() / 2);
     },
     manners[2],
     [](Scene& scene) {
         return scene.shop->upgrades->row(Upgrade::coinRain).button.group->bounds().middle();
     },
     [](Scene& scene) { return scene.shop->gymSign->group->bounds().middle(); }},
    {"EntersTheGymWhileTheStoreAsks", "shop-bills", [](Visitor&) {}, manners[1],
     [](Scene& scene) { return scene.shop->gymSign->group->bounds().middle(); }, at<73, 56>},
    {"GivesTheMedalToWhoeverIsThere", "workers-medal",
     [](Visitor& visitor) {
         visitor.scene().management->medalPanel->closeDialog();
         // The dialog needs time to go; otherwise its remains and not the cards would lie under
         // the thumbs.
         visitor.wait(1000);
     },
     manners[2], [](Scene& scene) { return scene.management->cards[1]->group->bounds().middle(); },
     [](Scene& scene) { return scene.management->medalPanel->group->bounds().middle(); }},
    {"ChoosesWhoeverIsThere", "employee", [](Visitor&) {}, manners[3], at<50, 56>, at<68, 71>},
    {"OpensTheEmployeesDialogBehindTheBills", "floor-3", [](Visitor&) {}, manners[1], at<82, 18>,
     [](Scene& scene) { return scene.statusBar->billPlusButton->bounds().middle(); }},
    {"CelebratesBehindThePoster", "office-complete", [](Visitor&) {}, manners[0], at<50, 84>, at<17, 96>},
    {"CelebratesBehindTheShelves", "office-complete", [](Visitor&) {}, manners[0], at<50, 84>, at<83, 96>},
};

void PrintTo(const Mishap& mishap, std::ostream* to) {
    *to << mishap.name;
}

class MishapTest : public testing::TestWithParam<Mishap> {};

TEST_P(MishapTest, DoesntHappen) {
    const Mishap& mishap = GetParam();
    const Screen& begins = screen(mishap.screen);
    // A fixed phone, whatever PHONE says, because some of the places are given as shares of this
    // one's screen.
    Visitor visitor(*device::findProfile("android"), begins.before);
    begins.way(visitor);
    mishap.begins(visitor);
    // Taken only after everything is set up, as each life in it starts from here.
    Moment moment(visitor);
    Scene& scene = visitor.scene();
    // Once with each of the two places held and the other one tapped, since it may matter which
    // thumb came first.
    Thumbs(moment, mishap.manner).together(mishap.busy(scene), mishap.other(scene));
    Thumbs(moment, mishap.manner).together(mishap.other(scene), mishap.busy(scene));
}

INSTANTIATE_TEST_SUITE_P(Thumbs, MishapTest, testing::ValuesIn(mishaps),
                         [](const auto& test) { return std::string(test.param.name); });

std::string identifier(std::string name) {
    // GoogleTest allows only letters, digits and underscores in the names of parameters, and the
    // screens' names have hyphens.
    std::ranges::replace(name, '-', '_');
    return name;
}

INSTANTIATE_TEST_SUITE_P(Screens, HasteTest, testing::ValuesIn(screens),
                         [](const auto& test) { return identifier(test.param.name); });

/** Taps of one thumb, or of the next finger, that are as quick as hasty ones and yet are meant. */
struct MeantTest : testing::Test {
    using Phase = stage::Touch::Phase;

    // To be called first in each test: before it there is no visitor, and the other helpers use
    // him unchecked. The screen is known only inside the test, which is why he isn't made along
    // with the fixture.
    void comeTo(const char* name) {
        const Screen& there = screen(name);
        visitor = std::make_unique<Visitor>(*device::findProfile("android"), there.before);
        there.way(*visitor);
        visitor->clearAir();
    }
    void touch(Phase phase, stage::Point place, int finger) {
        visitor->handset().touch(phase, finger, place.x, place.y);
    }
    // 40 ms down and 60 ms up, so taps that follow one another start 100 ms apart. That is quicker
    // than any of the hasty paces above, and still each one has to count.
    void tap(stage::Point place, int finger = 1) {
        touch(Phase::began, place, finger);
        visitor->wait(40);
        touch(Phase::ended, place, finger);
        visitor->wait(60);
    }

    std::unique_ptr<Visitor> visitor;
};

TEST_F(MeantTest, TheFloorGetsAllTapsThoughTheOtherThumbChangesTheFactory) {
    comeTo("floor-5");
    Scene& scene = visitor->scene();
    int heard = 0;
    scene.floor->backdrop->floorGroup->onTouch([&](const stage::Touch& touch) {
        if (touch.began()) ++heard;
        return false;
    });
    const stage::Point free{scene.layout.workerLocationsX[1], scene.layout.workerLocationsY[1]};
    for (int i = 1; i <= 20; ++i) {
        // The second finger goes down before the fifth tap and lifts before the sixth, so the
        // whole fifth tap falls into its press, and those after it into the change of factory.
        if (i == 5) touch(Phase::began, scene.statusBar->leftButton->bounds().middle(), 2);
        if (i == 6) touch(Phase::ended, scene.statusBar->leftButton->bounds().middle(), 2);
        tap(free);
        EXPECT_EQ(heard, i);
    }
    EXPECT_EQ(scene.game.currentFactory, 4);
}

TEST_F(MeantTest, KeysOfATabThatHeHasOpenedHimselfAnswerWhereHeTappedTheFloor) {
    comeTo("floor-2");
    Scene& scene = visitor->scene();
    const auto level = [&scene] { return scene.game.factory[2].workerStats[1].level; };
    // Enough for any number of levels here, so a level that is missing at the end was lost by the
    // tap and not for want of money.
    scene.game.money = 1e20;
    // A first visit, just to learn where the key will be. Back on the floor, the same place is
    // tapped while the key isn't there.
    visitor->turnTo(workersTab);
    const stage::Point key = scene.management->cards[1]->key->bounds().middle();
    visitor->turnTo(floorTab);
    const int before = level();
    tap(key);
    tap(scene.tabs->tabs[workersTab]->bounds().middle());
    // The first tap on the key thus starts 260 ms after the one on the floor at the same place:
    // two taps of 100 ms and these 60. By time and place alone it would look like haste, but a tap
    // on the tab lies between.
    visitor->wait(60);
    for (int i = 0; i < 3; ++i) tap(key);
    EXPECT_EQ(level(), before + 3);
}

TEST_F(MeantTest, KeysAnswerWhoHasTurnedThroughTheTabsToThem) {
    comeTo("floor-1");
    Scene& scene = visitor->scene();
    // Across is a share of the key's width from its left edge. With the wait, the taps start 300
    // ms apart, one of the hasty paces.
    const auto tapOn = [&](const Ref<Object>& key, double across) {
        const stage::Bounds area = key->bounds();
        tap({area.xMin + across * area.width(), area.middle().y});
        visitor->wait(200);
    };
    tapOn(scene.tabs->tabs[shopTab], 0.8);
    tapOn(scene.tabs->tabs[menuTab], 0.2);
    tapOn(scene.menu->cabinet->keys[Cabinet::settings], 0.5);
    EXPECT_TRUE(scene.overlays.settings->visible);
}

TEST_F(MeantTest, NothingIsBoughtByTwoThumbsThatTurnToTheNextFactory) {
    comeTo("workers");
    Scene& scene = visitor->scene();
    scene.game.money = 1e12;
    stage::Point place = scene.management->cards[3]->key->bounds().middle();
    // Both fingers go down on a key that sells something and are dragged 20 times 0.02 of the
    // width to the left, 0.4 in all. That turns to factory 2, and lifting them must not count as a
    // tap on the key.
    for (const int finger : {1, 2}) touch(Phase::began, place, finger);
    for (int moves = 0; moves < 20; ++moves) {
        place.x -= 0.02 * scene.layout.screenW;
        for (const int finger : {1, 2}) touch(Phase::moved, place, finger);
        visitor->wait(20);
    }
    for (const int finger : {1, 2}) touch(Phase::ended, place, finger);
    visitor->wait(1000);
    EXPECT_EQ(scene.game.currentFactory, 2);
    // An exact comparison: the smallest purchase would show.
    EXPECT_EQ(scene.game.money, 1e12);
}

/** What can't be taken back, or is read only once. */
struct Choice {
    const char* screen;
    // A lambda fits this pointer only if it returns exactly Ref<Object>, so those in the table
    // that hand out a group name that type themselves.
    Ref<Object> (*thing)(Scene& scene);
    bool (*made)(const Scene& scene);
};

// In the last row the choice is to dismiss the news, so it counts as made once the guide is no
// longer visible.
constexpr Choice choices[] = {
    {"employee-choice", [](Scene& scene) -> Ref<Object> { return scene.floor->workers[5]->group; },
     [](const Scene& scene) { return scene.game.eotdEndTime > 0; }},
    {"workers-medal", [](Scene& scene) -> Ref<Object> { return scene.management->cards[5]->group; },
     [](const Scene& scene) { return scene.game.medalsAwarded > 0; }},
    {"draw", [](Scene& scene) -> Ref<Object> { return scene.menu->draw->boxes[2].group; },
     [](const Scene& scene) { return scene.menu->draw->picked(); }},
    {"event-news", [](Scene& scene) { return scene.overlays.eventGuide; },
     [](const Scene& scene) { return !scene.overlays.eventGuide->visible; }},
};

void PrintTo(const Choice& choice, std::ostream* to) {
    *to << choice.screen;
}

// Takes its parameter through the interface alone, because MeantTest already is a testing::Test
// and TestWithParam would bring in a second one.
struct ChoiceTest : MeantTest, testing::WithParamInterface<Choice> {};

TEST_P(ChoiceTest, IsMadeByATapAndNotByASwipe) {
    comeTo(GetParam().screen);
    Scene& scene = visitor->scene();
    const stage::Point there = GetParam().thing(scene)->bounds().middle();
    constexpr double ways[] = {0.4, 0.12};  // as shares of the screen's width: from elsewhere, and within it
    // Each swipe starts to the left of the thing, moves by 0.02 of the width every 20 ms and lifts
    // exactly on it: about 20 moves for the long way and 6 for the short one.
    for (const double way : ways) {
        stage::Point place{there.x - way * visitor->width(), there.y};
        touch(Phase::began, place, 1);
        for (; place.x < there.x; place.x += 0.02 * visitor->width()) {
            touch(Phase::moved, place, 1);
            visitor->wait(20);
        }
        touch(Phase::ended, there, 1);
        visitor->wait(1000);
        EXPECT_FALSE(GetParam().made(scene)) << way;
    }
    // In the same life as the swipes: a plain tap on the very same point must still work. It also
    // proves that the point was right, without which the swipes would have passed for nothing.
    tap(there);
    visitor->wait(1000);
    EXPECT_TRUE(GetParam().made(scene));
}

INSTANTIATE_TEST_SUITE_P(Swipes, ChoiceTest, testing::ValuesIn(choices),
                         [](const auto& test) { return identifier(test.param.screen); });

/** What drops in over somebody who taps on the floor: by itself, or because his other thumb has caught it. */
struct Guest {
    const char* dialog;  // the screen that comes
    const char* floor;   // and the one where he taps
    const char* name;    // of the place where he then is
    // Lets the dialog come at the moment of the call, in the middle of the taps, by setting what
    // it depends on and then calling what shows it.
    void (*comes)(Scene& scene);
};

constexpr Guest guests[] = {
    {"offer-bills", "floor-1", "special offer",
     [](Scene& scene) {
         scene.game.iapData.currentOfferType = billOffer;
         scene.game.specialOfferEndTime = scene.now() + specialOfferDuration;
         scene.store->offers->showOfferDialog();
     }},
    {"rate", "floor-1", "rating", [](Scene& scene) { scene.floor->levels->ratingWanted(); }},
    {"event-result", "event-floor", "event's dialog",
     [](Scene& scene) {
         scene.game.eventData.localEventDuration = 1;
         scene.events->checkEventState();
     }},
    {"mystery-box", "flies-mystery-box", "present",
     [](Scene& scene) {
         // Finger 2 stands for the other thumb. The present is looked up when it is caught, as it
         // flies.
         const stage::Point there = scene.floor->bossAnim->sight.flyingReward->bounds().middle();
         for (const auto phase : {stage::Touch::Phase::began, stage::Touch::Phase::ended})
             scene.stage.touch(phase, 2, there.x, there.y);
     }},
};

void PrintTo(const Guest& guest, std::ostream* to) {
    *to << guest.dialog;
}

class GuestTest : public testing::TestWithParam<Guest> {};

// The dialog isn't open yet when the taps begin, so its keys are looked up beforehand by another
// visitor who has it open. He uses the same phone() as the test, so that the places agree.
std::vector<stage::Point> keysOf(const Screen& dialog) {
    Visitor visitor(phone(), dialog.before);
    dialog.way(visitor);
    std::vector<stage::Point> places;
    for (const Ref<Object>& key : stage::Touches::inReach(visitor.handset().stage.root()))
        places.push_back(key->bounds().middle());
    return places;
}

TEST_P(GuestTest, IsNotAnsweredByWhoTapsOn) {
    constexpr std::int64_t pace = 150;
    constexpr int before = 4;  // taps
    constexpr int after = 7;   // while it drops in, and as soon as it stands there
    const auto places = keysOf(screen(GetParam().dialog));
    const Screen& floor = screen(GetParam().floor);
    Visitor visitor(phone(), floor.before);
    floor.way(visitor);
    const auto isThere = [](const Outcome& outcome) {
        return !of(outcome, std::string("is at: ") + GetParam().name).empty();
    };
    Moment moment(visitor);
    // The name has to be absent before and present once the dialog has come; otherwise the
    // comparisons below would prove nothing.
    EXPECT_FALSE(isThere(moment.live([](Life&) {})));
    const Outcome none = moment.live([](Life& life) { GetParam().comes(life.scene()); });
    EXPECT_TRUE(isThere(none));
    for (const stage::Point place : places) {
        // The dialog comes as soon as the fourth tap has lifted, and the next one follows at once.
        // With more = 0 only the four taps on the floor are made, so what they have done
        // themselves is not held against the seven later ones.
        const auto play = [&](int more) {
            return moment.live([&](Life& life) {
                tapOn(life, {place, before, pace});
                GetParam().comes(life.scene());
                tapOn(life, {place, more, pace});
            });
        };
        const Outcome found = surprises(play(after), play(0), none);
        EXPECT_TRUE(found.empty()) << Haste{place, after, pace}.words() << inWords(found);
    }
}

INSTANTIATE_TEST_SUITE_P(Floor, GuestTest, testing::ValuesIn(guests),
                         [](const auto& test) { return identifier(test.param.dialog); });

/** Where somebody drums, and what he hits once beside it. */
struct Stray {
    const char* name;
    const char* screen;
    void (*begins)(Visitor& visitor);
    stage::Point (*hit)(Scene& scene);
    // Added to the place that is hit. For the tabs that is 0.02 of the width below their top edge,
    // so he drums 0.10 above it, on the floor.
    stage::Point drums;  // seen from there, as shares of the screen's width
};

template <int across>
stage::Point onTabs(Scene& scene) {  // in hundredths of the screen
    const double width = scene.layout.screenW;
    return {across * width / 100, scene.tabs->top + 0.02 * width};
}

constexpr Stray strays[] = {
    {"ShopsTab",
     "floor-1",
     [](Visitor& visitor) {
         visitor.turnTo(shopTab);
         // The shop is left scrolled to its end, so that its tab opens there when the stray tap
         // hits it and the drumming goes on over those rows.
         visitor.scene().shop->upgrades->list.goToEnd();
         visitor.turnTo(floorTab);
     },
     onTabs<78>,
     {0, -0.12}},
    {"WorkersTab",
     "floor-1",
     [](Visitor& visitor) {
         visitor.game().robotShopAvailable = true;
         for (int slot = 1; slot <= tablesPerFactory; ++slot)
             visitor.game().factory[1].workerStats[slot].level = mostPersonLevel;
         visitor.refresh();
     },
     onTabs<44>,
     {0, -0.12}},
    {"GymsShopsTab", "gym-runs", [](Visitor&) {}, onTabs<78>, {0, -0.12}},
    {"EmployeesBoard",
     "floor-1",
     [](Visitor& visitor) { visitor.game().earnedEotdTime = eotdTime; },
     [](Scene& scene) {
         const stage::Bounds board = scene.floor->employeeBoard->group->bounds();
         // Just inside the lower edge of the board. With 0.11 downwards he drums 0.09 of the width
         // below the board, and a little to its left.
         return stage::Point{board.middle().x, board.yMax - 0.02 * scene.layout.screenW};
     },
     {-0.04, 0.11}},
};

void PrintTo(const Stray& stray, std::ostream* to) {
    *to << stray.name;
}

class StrayTest : public testing::TestWithParam<std::tuple<Stray, const char*>> {};

TEST_P(StrayTest, CostsWhoeverDrumsNothing) {
    constexpr std::int64_t drummed[] = {120, 150, 190, 240};  // milliseconds from tap to tap
    constexpr int before = 6;                                 // taps
    constexpr std::int64_t notices = 1100;                    // until he sees what he has done
    constexpr double scatter = 0.02;
    // Phone is the parameter's second half here and hides the function of that name, so PHONE has
    // no influence on this test.
    const auto& [stray, phone] = GetParam();
    const Screen& there = screen(stray.screen);
    Visitor visitor(*device::findProfile(phone), there.before);
    there.way(visitor);
    // He can afford whatever his finger may fall on, so a purchase can't fail for want of bills or
    // coins and thereby stay hidden.
    visitor.game().bills = 5000;
    visitor.game().money = 1e12;
    stray.begins(visitor);
    visitor.clearAir();
    Moment moment(visitor);
    const Outcome none = moment.live([](Life&) {});
    for (const std::int64_t pace : drummed) {
        const Outcome found = moment.live([&](Life& life) {
            const stage::Point hit = stray.hit(life.scene());
            // Seeded from the pace inside the life, so that a failure can be played again with the
            // same scatter.
            std::mt19937 random(static_cast<unsigned>(pace));
            std::normal_distribution<> astray(0, scatter);
            const auto drum = [&](std::int64_t taps) {
                for (; taps > 0; --taps) {
                    const double width = visitor.width();
                    // The scatter is a normal distribution: about two thirds of the taps lie
                    // within 0.02 of the width of the middle, across and down alike.
                    life.tap({hit.x + (stray.drums.x + astray(random)) * width,
                              hit.y + (stray.drums.y + astray(random)) * width});
                    life.wait(pace - Life::tapTime);
                }
            };
            drum(before);
            life.tap(hit);
            life.wait(pace - Life::tapTime);
            // The division drops the remainder: after the stray tap come 9 more at 120 ms, but
            // only 4 at 240.
            drum(notices / pace);
        });
        // Only what he would lose is compared with a life without taps. Other things may well have
        // changed, such as the tab that is open.
        for (const char* what : {bills, coins, "record's eo"})
            EXPECT_EQ(of(found, what), of(none, what)) << what << ", a tap every " << pace << " ms";
    }
}

INSTANTIATE_TEST_SUITE_P(Drumming, StrayTest,
                         testing::Combine(testing::ValuesIn(strays),
                                          testing::Values("android", "tablet", "short")),
                         [](const auto& test) {
                             return std::get<0>(test.param).name + std::string("_") + std::get<1>(test.param);
                         });

/** One key sells them all, the next one as soon as the last is bought. */
struct Ware {
    const char* name;
    const char* screen;
    void (*begins)(Game& game);
    Ref<Object> (*key)(Scene& scene);
    // The price of the one that is for sale after begins(), and of the one that takes its place
    // under the same key.
    double price;  // in bills
    double next;
};

template <Upgrade upgrade>
Ref<Object> inShop(Scene& scene) {
    UpgradeList& upgrades = *scene.shop->upgrades;
    // Scrolls the row to the middle of the window before handing out its button. As this changes
    // the scene, it is called before the Moment is taken, so that the lives in it start with the
    // key in place.
    upgrades.list.goTo(upgrades.row(upgrade).group->y - upgrades.list.window->height() / 2);
    return upgrades.row(upgrade).button.group;
}
template <GymWare ware>
Ref<Object> inGymsShop(Scene& scene) {
    return scene.gym->visit->shop->row(ware).button.group;
}

// Each one starts where at least two purchases are still to come. The treadmills' 150 and 200 are
// the fifth and sixth price in the gym's rules.
constexpr Ware wares[] = {
    {"Clickers", "shop", [](Game& game) { game.autoClickerLevel = 1; }, inShop<Upgrade::fasterClicker>, 250,
     500},
    {"Tools", "shop", [](Game& game) { game.goldToolsMultiplier = 2; }, inShop<Upgrade::betterTools>, 200,
     300},
    {"Tables", "shop", [](Game& game) { game.spaceMultiplier = 2; }, inShop<Upgrade::strongerTables>, 250,
     300},
    {"Treadmills", "gym-shop", [](Game&) {}, inGymsShop<GymWare::nextTreadmill>, 150, 200},
};

void PrintTo(const Ware& ware, std::ostream* to) {
    *to << ware.name;
}

class WareTest : public testing::TestWithParam<std::tuple<Ware, const char*>> {};

TEST_P(WareTest, ComesAloneUnlessTheNextIsMeant) {
    constexpr double purse = 5000;
    constexpr std::int64_t quick = 140;  // milliseconds from tap to tap
    const auto& [ware, phone] = GetParam();
    const Screen& there = screen(ware.screen);
    Visitor visitor(*device::findProfile(phone), there.before);
    there.way(visitor);
    ware.begins(visitor.game());
    visitor.game().bills = purse;
    visitor.wait(1100);  // the shop looks once a second
    const stage::Point key = ware.key(visitor.scene())->bounds().middle();
    Moment moment(visitor);
    const auto spends = [&](int taps) {
        // Each call starts again from the same Moment with the full purse, so the six taps are not
        // on top of the four.
        const Outcome after = moment.live([&](Life& life) { tapOn(life, {key, taps, quick}); });
        return purse - std::atof(of(after, bills).c_str());
    };
    // Four taps start within 420 ms and must buy a single one: 5000 - 250 leaves 4750 for the
    // clickers. With the sixth, at 700 ms, he evidently wants the next one as well, and 750 are
    // gone.
    EXPECT_EQ(spends(4), ware.price);
    EXPECT_EQ(spends(6), ware.price + ware.next) << "nobody must pause for it";
}

INSTANTIATE_TEST_SUITE_P(Twice, WareTest,
                         testing::Combine(testing::ValuesIn(wares), testing::Values("android", "tablet")),
                         [](const auto& test) {
                             return std::get<0>(test.param).name + std::string("_") + std::get<1>(test.param);
                         });

}  // namespace
