// Somebody calls, whatever the player is doing in the event's factory or in the gym. Perhaps there is no
// network when he comes back, and perhaps the event or the training has ended meanwhile. He finds the game as
// a new one would show it and everybody at work, and what has ended tells so once.
#include <gtest/gtest.h>

#include <algorithm>
#include <optional>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "deeds.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/power_ups.h"
#include "floor/work_item.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "gym/gym.h"
#include "gym/training_dialog.h"
#include "gym/visit.h"
#include "look.h"
#include "menu/event_button.h"
#include "rewards/flying_reward.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr Seconds week = 7 * 86400;
constexpr double plenty = 1e9;
constexpr double product = 1e6;  // more strokes than any takes

struct Screen {
    const char* name;
    Overlays::Screen place;
};
constexpr Screen factories{"factories", &Overlays::collectDialog};
constexpr Screen eventEarnings{"event's earnings", &Overlays::eventEarnings};
constexpr Screen eventResult{"event", &Overlays::eventDialog};
const Screen screens[] = {factories,
                          eventEarnings,
                          eventResult,
                          {"applicants", &Overlays::recruitScreen},
                          {"medal", &Overlays::medalDialog},
                          {"camera", &Overlays::cameraTutorial},
                          {"coin rain", &Overlays::coinRainDialog},
                          {"bills", &Overlays::popUpBillShop},
                          {"advice", &Overlays::eventGuide},
                          {"gift of the day", &Overlays::dailyDraw},
                          {"settings", &Overlays::settings},
                          {"account", &Overlays::cloudDialog},
                          {"tasks", &Overlays::tasks},
                          {"collection", &Overlays::collection},
                          {"office", &Overlays::bank},
                          {"present", &Overlays::giftDialog},
                          {"offer", &Overlays::specialOffer},
                          {"employee of the day", &Overlays::employeeDialog},
                          {"photo", &Overlays::shareDialog},
                          {"rating", &Overlays::rateDialog},
                          {"reminders", &Overlays::reminderQuestion},
                          {"question whether to leave", &Overlays::quitDialog}};
using Names = std::set<std::string>;

enum class Finds {
    place,     // where he was, as he left it
    earnings,  // the event's factory, and what was made there
    home,      // his own factories
    list       // the same, and what they have made
};
struct Absence {
    const char* name;
    std::int64_t seconds;
    Traveller::Answers answers;
    Finds fromEvent;
    std::optional<Finds> fromGym;  // where the network matters little, a few are enough
};
constexpr Traveller::Answers late = 3000;
const Absence absences[] = {
    {"Seconds", 5, Traveller::atOnce, Finds::place, Finds::place},
    {"SecondsAndLateAnswer", 5, late, Finds::place, {}},
    {"SecondsAndNoNetwork", 5, Traveller::never, Finds::home, Finds::place},
    {"Minutes", 130, Traveller::atOnce, Finds::list, Finds::place},
    {"MinutesAndLateAnswer", 130, late, Finds::earnings, Finds::place},
    {"MinutesAndNoNetwork", 130, Traveller::never, Finds::home, {}},
    {"Long", 700, Traveller::atOnce, Finds::earnings, Finds::list},
    {"LongAndLateAnswer", 700, late, Finds::earnings, Finds::list},
    {"LongAndNoNetwork", 700, Traveller::never, Finds::home, {}},
};

/** By its place in the list. */
class AbsenceTest : public testing::TestWithParam<std::size_t> {
  protected:
    AbsenceTest() {
        prepare();
        player.startAnew();
        home_.emplace(lookAround());
        player.enterEvent();
        event_.emplace(lookAround());
        goHome();
        player.enterGym();
        gym_.emplace(lookAround());
        goHome();
    }

    Game& game() { return player.game(); }
    const Overlays& over() { return player.scene().overlays; }

    /** Where he may be then. */
    struct Rooms {
        Look menu;
        Look floor;
    };
    Rooms lookAround() {
        player.turnTo(menuTab);
        const Look menu(player.scene());
        player.turnTo(floorTab);
        return {menu, Look(player.scene())};
    }

    // Before

    /** People in the event's factory, and a training that goes on. */
    void prepare() {
        player.enterEvent();  // the first time nobody is there
        goHome();
        before_ = {
            .factory = game().factory, .gym = game().gymData, .money = game().money, .bills = game().bills};
        before_.gym.state = GymState::active;
        before_.gym.gymStartTime = player.scene().now();
        Factory& event = before_.factory[eventFactoryNumber];
        event.factoryLevel = 15;
        event.tableLevel = 5;
        for (int table = 1; table < tablesPerFactory; ++table)
            event.workerStats[table] = {.workerType = 100 + table, .level = 5};
        putBack();
    }
    void goHome() {
        if (inGym(game())) player.scene().floor->gymDoor->returnFromGym();
        if (inEvent(game())) player.scene().events->backToFactories();
    }
    /** Whatever the last absence has changed. */
    void putBack() {
        player.clearDiary();
        const Seconds now = player.scene().now();
        game().factory = before_.factory;
        for (Factory& factory : game().factory) factory.suspendTime = now;
        EventData& event = game().eventData;
        event.eventState = EventState::active;
        event.localEventDuration = event.remoteEventDuration = week;
        event.lastCollectedEventId = 1;
        event.lastPlayedId = event.localEventId;
        game().gymData = before_.gym;
        game().gymData.gymEndTime = now + week;
        refund();
    }
    /** What he has paid for, and whom he has hired. */
    void refund() {
        game().money = before_.money;
        game().money2 = plenty;
        game().bills = before_.bills;
        game().earnedEotdTime = 0;
        game().dailyDrawsLeft = 0;  // else a gift rocks on the menu
        if (!inEvent(game())) return;
        game().factory[eventFactoryNumber].workerStats[tablesPerFactory] = {};
        player.scene().floor->workers[tablesPerFactory]->resetWorkerStats();
    }

    // After

    Names open() {
        Names found;
        for (const Screen& screen : screens)
            if ((over().*screen.place)->visible) found.insert(screen.name);
        return found;
    }
    /** What is drawn after it, by size and place. The status bar and the event's button belong there, and
        bills can be bought from anywhere. */
    std::string liesOver(Ref<Object> screen) {
        if (!screen->visible) return "";
        const Ref<Object> allowed[] = {screen, player.scene().statusBar->group, over().popUpBillShop,
                                       player.scene().menu->eventButton->group};
        const auto belongs = [&](const Ref<Object>& other) {
            return std::ranges::any_of(allowed, [&](Ref<Object> one) {
                while (one && !(one == other)) one = one->parent();
                return static_cast<bool>(one);
            });
        };
        std::ostringstream found;
        const Ref<Group> root = player.handset->stage.root();
        for (int i = 1; i <= root->count(); ++i) {
            const auto& layer = dynamic_cast<const Group&>(*root->child(i));
            for (int k = 1; k <= layer.count(); ++k) {
                const Ref<Object> other = layer.child(k);
                const stage::Bounds place = other->bounds();
                if (other->shown() && place.width() > 0 && other->isBefore(screen) && !belongs(other))
                    found << place.width() << " x " << place.height() << " at " << place.middle().x << ", "
                          << place.middle().y << "; ";
            }
        }
        return found.str();
    }
    /** He sees the news, if there are any, and otherwise nothing but what may have stayed open. */
    void expectOpen(Names mayBe, const Screen* news = nullptr) {
        const Names found = open();
        if (news) {
            EXPECT_TRUE(found.contains(news->name)) << "he doesn't see " << news->name;
            EXPECT_EQ(liesOver(over().*news->place), "") << "lies over " << news->name;
            mayBe.insert(news->name);
        }
        for (const std::string& name : found) EXPECT_TRUE(mayBe.contains(name)) << name << " is open";
    }
    /** As a new game shows it, with people at work. */
    void expectRooms(const Rooms& fresh) {
        player.reconnect();
        player.scene().floor->employeeBoard->putOffChoice();
        player.putAside();
        player.scene().floor->powerUps->endPowerUp(runningHere(game()));
        refund();
        player.settle();
        const Visit* gym = player.scene().gym->visit;
        const bool onMenu = (gym ? gym->tab() : game().selectedTab) == menuTab;
        const bool over = game().eventData.eventState == EventState::completed;  // the menu tells so
        if (onMenu && !over) expectLook(fresh.menu, "menu");
        player.turnTo(floorTab);
        expectLook(fresh.floor, "floor");
        if (inGym(game())) return;
        EXPECT_TRUE(somebodyWorks());
        EXPECT_TRUE(presentsFly());
    }
    void expectLook(const Look& fresh, const char* room) {
        const std::string differences = Look(player.scene()).differences(fresh);
        EXPECT_TRUE(differences.empty()) << room << ":\n" << differences;
    }
    bool somebodyWorks() {
        const Floor& floor = *player.scene().floor;
        const auto done = [&floor] {
            double strokes = 0;
            for (int table = 1; table <= tablesPerFactory; ++table) {
                const Worker& worker = *floor.workers[table];
                const int made = worker.slot().readyCount + (worker.finalizing ? 1 : 0);
                strokes += floor.items[table]->progress + product * made;
            }
            return strokes;
        };
        const double before = done();
        player.wait(3000);  // all of them may be fetching material
        return done() > before;
    }
    bool presentsFly() {
        FlyingReward& flyer = *player.scene().rewards->flyingReward;
        const bool flies = flyer.appear({.flyer = Flyer::bill, .force = true});
        flyer.disappear();
        return flies;
    }

    void comeBackToEvent(const Names& before, bool ended) {
        const Finds finds = absence.fromEvent;
        // Who is busy with one of these isn't shown the list, and may as well stay.
        const Names found = open();
        const bool busy = found.contains("present") || found.contains("employee of the day");
        const bool list = finds == Finds::list && !busy;
        const bool home = finds == Finds::list && busy ? !inEvent(game()) : list || finds == Finds::home;
        EXPECT_EQ(inEvent(game()), !home);
        if (home) {
            // The presents and the collection are his own wherever he is.
            expectOpen({"collection", "present"}, list ? &factories : nullptr);
            expectRooms(*home_);
            if (!ended) return;
            player.enterEvent();
            expectOpen({}, &eventResult);
        } else if (!ended) {
            expectOpen(before, finds == Finds::earnings ? &eventEarnings : nullptr);
            return expectRooms(*event_);
        } else {
            expectOpen(before, &eventResult);
        }
        player.tapCross();
        expectOpen(before);
        expectRooms(*home_);
    }

    void comeBackToGym(const Names& before, bool ended) {
        if (absence.fromGym == Finds::list) {
            EXPECT_FALSE(inGym(game()));
            expectOpen({}, &factories);
            player.putAside();
            EXPECT_EQ(game().selectedTab, floorTab);
            expectRooms(*home_);
            if (!ended) return;
            player.enterGym();
        } else {
            ASSERT_TRUE(inGym(game()));
            expectOpen(before);
            if (!ended) expectRooms(*gym_);
        }
        if (ended) collectTraining();
        goHome();
        expectRooms(*home_);
    }
    /** Whoever reads or chooses something sees it afterwards. */
    void collectTraining() {
        const auto& dialog = player.scene().gym->visit->dialog;
        const auto& training = game().gymData.state;
        for (int layers = 0; layers < 3 && !(dialog && training == GymState::completed); ++layers) {
            player.handset->app.closeTopmost();
            player.settle();
        }
        ASSERT_TRUE(dialog);
        player.tap(dialog->mainButton);
        player.wait(3000);
        EXPECT_FALSE(dialog);
        EXPECT_EQ(training, GymState::idle);
    }

    struct Place {
        const char* name;
        const std::vector<Way>& deeds;
        void (Traveller::*enter)();
        void (*end)(Traveller&);
        void (AbsenceTest::*comeBack)(const Names& before, bool ended);
    };
    const Place fromEvent{"the event's factory", eventDeeds, &Traveller::enterEvent, endEventSoon,
                          &AbsenceTest::comeBackToEvent};
    const Place fromGym{"the gym", gymDeeds, &Traveller::enterGym, endTrainingSoon,
                        &AbsenceTest::comeBackToGym};
    /** While he does one thing it ends, while he does the next it doesn't, but he is called away twice; and
       the other way round in the next absence. */
    void leave(const Place& place) {
        bool ends = GetParam() % 2 == 1;
        for (const Way& deed : place.deeds) {
            ends = !ends;
            SCOPED_TRACE(std::string(place.name) + ": " + deed.name + (ends ? ", and it ends" : ""));
            const int failed = failures();
            goHome();
            putBack();
            (player.*place.enter)();
            deed.go(player);
            const Names before = open();
            const bool over = game().eventData.eventState == EventState::completed ||
                              game().gymData.state == GymState::completed;
            if (ends && !over) place.end(player);
            if (!ends) player.glance(absence.answers);
            player.callAway(absence.seconds, absence.answers);
            (this->*place.comeBack)(before, ends || over);
            player.reconnect();
            if (failures() == failed) continue;
            player.startOver();  // so that one fault isn't found again and again
            prepare();
        }
    }
    static int failures() {
        return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
    }

    const Absence absence = absences[GetParam()];
    Traveller player;

  private:
    struct {
        List<Factory> factory;
        GymData gym;
        double money;
        double bills;
    } before_;
    std::optional<Rooms> home_;
    std::optional<Rooms> event_;
    std::optional<Rooms> gym_;
};

TEST_P(AbsenceTest, LeadsBackIntoTheGame) {
    leave(fromEvent);
    if (absence.fromGym) leave(fromGym);
}

INSTANTIATE_TEST_SUITE_P(Away, AbsenceTest, testing::Range<std::size_t>(0, std::size(absences)),
                         [](const auto& test) { return std::string(absences[test.param].name); });

}  // namespace
