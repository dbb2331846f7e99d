/*
 * Plays as a player would who comes back to his factory, and reports through test failures what
 * doesn't work. First the tables are tapped free, then taps and harvests go on until something is
 * earned, and last everybody must be seen working. Nearly every tap goes through comeBack(), since
 * the one before may have opened a page or led to another factory. Loops are bounded, so a game
 * that is stuck ends in a failure and not in an endless run.
 */
#include "inspection.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <string>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "game/work.h"
#include "monkey.h"
#include "scene/status_bar.h"
#include "scene/underway.h"

namespace {

constexpr int manyTaps = 9000;    // ice on nine tables, or their bubbles
constexpr int enoughTaps = 4000;  // for one product, whatever level the factory has
// With landing after each look this comes to 1,500 seconds of game time at most.
constexpr int manyLooks = 1000;
constexpr int landing = 1500;  // milliseconds until everybody who falls or is thrown in sits
constexpr int aWhile = 2000;

class Inspection {
  public:
    explicit Inspection(Monkey& monkey) : monkey_(monkey) {}

    void freeTables() {
        comeBack();
        // Asks about the current factory on each call, because a tap may have led to another one.
        const auto covered = [this] { return coveredBy(game(), game().currentFactory) != 0; };
        // Goes round the tables, which count from 1, instead of finishing one before the next.
        for (int taps = 0; taps < manyTaps && covered(); ++taps) tapAround(taps % tablesPerFactory + 1);
        EXPECT_FALSE(covered());
        monkey_.wait(landing);
    }

    /** Coins are no measure: who has very many doesn't see a few more. A bonus job takes what is made. */
    void earn() {
        // Rises by one wherever a product goes. With 200 harvests and 5 products left the value is
        // 195; a normal harvest makes it 201 - 5 = 196, and one for the job makes it 200 - 4 =
        // 196.
        const auto harvested = [this] {
            return game().achievementProgress[Task::harvests] - game().bonusJobProductsLeft;
        };
        double before = harvested();
        for (int taps = 0; taps < enoughTaps; ++taps) {
            tapAround(taps % tablesPerFactory + 1);
            if (taps % 10 == 0) harvest();
            if (harvested() > before) return;
            before = harvested();  // a new round or another game has fewer
        }
        ADD_FAILURE() << "nothing can be earned";
    }

    /** Something may come in between; then he looks again. */
    void seeEverybodyWork() {
        std::string wrong;
        for (int looks = 0; looks < 5; ++looks) {
            setToWork();
            comeBack();
            if (coveredBy(game(), game().currentFactory) != 0) freeTables();  // he was led to another factory
            const auto before = madeByAll();
            const int factory = game().currentFactory;
            monkey_.wait(aWhile);
            // The two snapshots would belong to different places, so this look says nothing and
            // another one follows.
            if (!monkey_.onFloor() || game().currentFactory != factory) continue;
            wrong = compare(before);
            if (wrong.empty()) return;
        }
        EXPECT_EQ(wrong, "");
    }

  private:
    using Made = std::array<double, tablesPerFactory + 1>;

    Game& game() { return monkey_.game(); }
    Floor& floor() { return *monkey_.scene().floor; }
    Worker& worker(int slot) { return *floor().workers[slot]; }

    // True if somebody is employed in the factory that is on show.
    bool staffed() {
        const auto& tables = game().factory[game().currentFactory].workerStats;
        return std::ranges::any_of(tables, employed);
    }
    /** To a factory where somebody works: he may have built one and hired nobody yet. While something makes
       it fly, no arrow leads away. */
    void comeBack() {
        auto& asked = monkey_.phone.device().alerts;
        // Each look answers the phone's alerts, returns to the floor and moves one factory to the
        // left if nobody works here. The wait lets flying things land, so that the arrow can
        // appear by the next look.
        for (int looks = 0; looks < manyLooks; ++looks) {
            while (asked.open()) asked.answer(0);
            if (!monkey_.onFloor() && !monkey_.returnToFloor()) break;
            if (staffed()) return;
            if (const auto& arrow = monkey_.scene().statusBar->leftButton; arrow->shown()) monkey_.tap(arrow);
            monkey_.wait(landing);
        }
        ADD_FAILURE() << "no way back to work";
    }
    void tapOn(const Ref<Object>& object) {
        comeBack();
        monkey_.tap(object);
    }
    void tapAround(int slot) {
        comeBack();
        const double reach = monkey_.phone.width() / 10;
        // Read after comeBack(), since the same slot may now stand in another factory.
        const auto& group = worker(slot).group;
        // Lands up to a tenth of the screen's width from the worker in both directions. On a width
        // of 320 that is 32 to either side. Multiplying by reach first keeps the fraction in the
        // division.
        monkey_.tap(
            {group->x + reach * monkey_.dice(-10, 10) / 10, group->y + reach * monkey_.dice(-10, 10) / 10});
    }
    void harvest() { tapOn(floor().boss->body); }
    void setToWork() {
        // Up to three taps wake a sleeper, and nobody is tapped who is already awake.
        for (int slot = 1; slot <= tablesPerFactory; ++slot)
            for (int taps = 0; taps < 3 && worker(slot).slot().isSleeping; ++taps) tapOn(worker(slot).body);
        // Harvests clear full tables, where nobody would work. The second takes what was finished
        // while the first landed.
        for (int harvests = 0; harvests < 2; ++harvests) {
            harvest();
            monkey_.wait(landing);
        }
    }

    /** Where pages and dialogs open, and none is open. */
    bool anythingInFront() {
        const Layers& layers = monkey_.scene().layers;
        const Ref<Group> empty[] = {layers.pages,     layers.dialogs, layers.billShop, layers.questions,
                                    layers.pointedAt, layers.title,   layers.terms,    layers.curtain};
        // Children count from 1. An empty group or a hidden child blocks nothing, so a child
        // counts when it is shown and has some width.
        return std::ranges::any_of(empty, [](const Ref<Group>& layer) {
            for (int i = 1; i <= layer->count(); ++i)
                if (layer->child(i)->shown() && layer->child(i)->bounds().width() > 0) return true;
            return false;
        });
    }
    Made madeByAll() {
        Made made{};
        for (int slot = 1; slot <= tablesPerFactory; ++slot) {
            const WorkItem& item = *floor().items[slot];
            // Finished products count as full items, so the value doesn't fall back when an item
            // is completed. With a maxProgress of 100, two ready, one finalizing and a progress of
            // 30 make 330. Place 0 stays unused.
            made[static_cast<std::size_t>(slot)] =
                (worker(slot).slot().readyCount + worker(slot).finalizing) * item.maxProgress + item.progress;
        }
        return made;
    }
    // Returns the first thing that is wrong, or an empty string. An empty table must show no
    // worker, hands or tool, and a full one no tool; work has to move on just where somebody is
    // employed and has room.
    std::string compare(const Made& before) {
        const Made after = madeByAll();
        for (int slot = 1; slot <= tablesPerFactory; ++slot) {
            const Worker& one = worker(slot);
            const std::string table = "table " + std::to_string(slot) + ": ";
            const bool works = employed(one.slot()) && !one.tableFull();
            const auto place = static_cast<std::size_t>(slot);
            if (one.slot().isSleeping) return table + "sleeps";
            // Catches both cases, somebody employed who isn't seen and somebody seen who isn't
            // employed.
            if (one.group->visible != employed(one.slot())) return table + "not seen, or seen and gone";
            if ((one.leftHand->visible && one.rightHand->visible) != employed(one.slot()))
                return table + "hands";
            if (one.tool->visible != works) return table + "tool";
            if (works && after[place] == before[place]) return table + "does nothing";
        }
        if (!floor().boss->group->shown()) return "no boss";
        if (anythingInFront()) return "something has stayed in front";
        // Whatever still holds bills or coins after the waits hasn't delivered them.
        const auto flies = [](const Underway* one) {
            return one->holds(Currency::bills) + one->holds(Currency::coins) > 0;
        };
        if (std::ranges::any_of(monkey_.scene().statusBar->underway, flies))
            return "bills or coins never land";
        return floor().workerGroup->x == 0 ? "" : "everybody stands aside";
    }

    Monkey& monkey_;
};

}  // namespace

void inspectFactory(Monkey& monkey) {
    Inspection inspection(monkey);
    // Covered tables come first, because the later steps need workers who can be reached.
    inspection.freeTables();
    inspection.earn();
    inspection.seeEverybodyWork();
}
