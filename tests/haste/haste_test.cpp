// Whoever taps hastily, twice or three times at the same spot, gets what his first tap was for, and nothing
// else: no key answers that has opened under his finger, or lay behind what has closed.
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
#include "floor/floor.h"
#include "floor/levels.h"
#include "gallery/screens.h"
#include "game/economy.h"
#include "game/offers.h"
#include "moment.h"
#include "stage/touches.h"
#include "store/offers.h"
#include "store/store.h"

void PrintTo(const Screen& screen, std::ostream* to) {
    *to << screen.name;
}

namespace {

constexpr std::int64_t paces[] = {150, 300, 450};  // milliseconds from tap to tap
constexpr int someOfAKind = 2;
constexpr const char* fertileSeed = "5";  // finds all that players have run into, were nothing done about it
constexpr const char* bills = "record's b6";
// What may fly into his finger: presents, the bills under bubbles, the piggy bank.
constexpr const char* catches[] = {"record's fic", "record's in1b", "is at: bonus of the day"};

const char* fromOutside(const char* name, const char* otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

device::Profile phone() {
    return device::findProfile(fromOutside("PHONE", "android")).value();
}

std::string of(const Outcome& outcome, const std::string& what) {
    const auto found = outcome.find(what);
    return found == outcome.end() ? "" : found->second;
}

/** What more taps have done that one wouldn't have. They may do more of the same, and catch what flies past:
    that is no haste. */
Outcome surprises(const Outcome& more, const Outcome& one, const Outcome& none) {
    Outcome found;
    for (const char* what : catches)
        if (of(more, what) != of(one, what)) return found;
    for (const auto& [what, now] : more)
        if (now != of(one, what) && of(one, what) == of(none, what)) found[what] = now;
    return found;
}

std::string inWords(const Outcome& surprises) {
    constexpr std::size_t enough = 80;  // letters
    std::string words;
    for (const auto& [what, now] : surprises) words += "\n  " + what + ": " + now.substr(0, enough);
    return words;
}

/** Some taps at one place. */
struct Haste {
    stage::Point place;
    int taps = 2;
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
        if (left > 1) life.wait(haste.pace - Life::touch);
    }
}

/** Somebody with a full purse, or without any bill. */
class Trial {
  public:
    Trial(Moment& moment, bool broke) : moment_(moment), broke_(broke) {}

    /** Answers whether a tap there costs bills. */
    bool tap(const Haste& haste) {
        const Outcome once = live([&](Life& life) {
            const auto asked = life.under(haste.place);
            life.tap(haste.place);
            bool same = true;
            for (int more = 1; more < haste.taps; ++more) {
                life.wait(haste.pace - (more == 1 ? Life::touch : 0));
                same = same && life.under(haste.place) == asked;
            }
            if (same) life.end();
        });
        if (once.empty()) return false;  // the next taps are for the same key
        if (!never_) never_ = live([](Life&) {});
        Outcome found = surprises(live([&](Life& life) { tapOn(life, haste); }), once, *never_);
        if (!found.empty()) {
            const Outcome after = late(haste);
            std::erase_if(found, [&](const auto& one) { return one.second == of(after, one.first); });
        }
        EXPECT_TRUE(found.empty()) << haste.words() << (broke_ ? ", without bills" : "") << inWords(found);
        return of(once, bills) != of(*never_, bills);
    }

  private:
    /** The same key may have been busy at first. */
    Outcome late(const Haste& haste) {
        return live([&](Life& life) {
            const auto asked = life.under(haste.place);
            life.wait(haste.pace * (haste.taps - 1));
            if (life.under(haste.place) == asked) life.tap(haste.place);
        });
    }
    Outcome live(const std::function<void(Life&)>& deeds) {
        return moment_.live([&](Life& life) {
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
    /** Of many that are alike, as people and cards are, a few will do. */
    std::vector<Ref<Object>> keys(Visitor& visitor) {
        auto things = stage::Touches::inReach(visitor.handset().stage.root());
        const stage::Bounds screen{0, 0, visitor.width(), visitor.height()};
        std::erase_if(things, [&](const auto& thing) {
            return thing->catchable || !screen.contains(thing->bounds().middle());
        });
        std::ranges::shuffle(things, random_);
        std::map<std::pair<long, long>, int> alike;
        std::erase_if(things, [&](const auto& thing) {
            const stage::Bounds area = thing->bounds();
            return ++alike[{std::lround(area.width()), std::lround(area.height())}] > someOfAKind * tries_;
        });
        return things;
    }

    /** Somewhere on it. */
    Haste somehow(const Ref<Object>& key) {
        const auto share = [this] { return 0.2 + 0.1 * (random_() % 7); };
        const stage::Bounds area = key->bounds();
        const stage::Point place{area.xMin + share() * area.width(), area.yMin + share() * area.height()};
        const auto asked = stage::Touches::under(key->stage()->root(), place);
        return {.place = asked.empty() || asked.front() != key ? area.middle() : place,
                .taps = 2 + static_cast<int>(random_() % 2),
                .pace = paces[random_() % std::size(paces)]};
    }

    const int tries_ = std::atoi(fromOutside("TRIES", "1"));

  private:
    std::string seed_ = std::string(fromOutside("SEED", fertileSeed)) + GetParam().name;
    std::seed_seq drawnFrom_{seed_.begin(), seed_.end()};
    std::mt19937 random_{drawnFrom_};
};

TEST_P(HasteTest, DecidesNothingUnseen) {
    Visitor visitor(phone(), GetParam().before);
    try {
        GetParam().way(visitor);
    } catch (NotHere) {
        GTEST_SKIP() << "this phone doesn't have it";
    }
    Moment moment(visitor);
    Trial rich(moment, false);
    Trial broke(moment, true);
    for (const Ref<Object>& key : keys(visitor))
        for (int tries = 0; tries < tries_; ++tries) {
            const Haste haste = somehow(key);
            if (rich.tap(haste)) broke.tap(haste);
        }
}

std::string identifier(std::string name) {
    std::ranges::replace(name, '-', '_');
    return name;
}

INSTANTIATE_TEST_SUITE_P(Screens, HasteTest, testing::ValuesIn(screens),
                         [](const auto& test) { return identifier(test.param.name); });

/** What drops in by itself over somebody who taps on the floor. */
struct Guest {
    const char* dialog;  // the screen that comes
    const char* floor;   // and the one where he taps
    const char* name;    // of the place where he then is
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
};

void PrintTo(const Guest& guest, std::ostream* to) {
    *to << guest.dialog;
}

class GuestTest : public testing::TestWithParam<Guest> {};

const Screen& screen(const std::string& name) {
    return *std::ranges::find(screens, name, &Screen::name);
}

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
    EXPECT_FALSE(isThere(moment.live([](Life&) {})));
    const Outcome none = moment.live([](Life& life) { GetParam().comes(life.scene()); });
    EXPECT_TRUE(isThere(none));
    for (const stage::Point place : places) {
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

}  // namespace
