/*
 * Turns a scene into a list of visible things and a grid of answers to taps, and puts into words
 * how two such looks differ. The constructor names the known objects first, because the walk
 * through the stage and the probing of the grid both look names up. Comparing pairs each thing
 * with one of the other look, then tells what found no partner, which pairs lie the other way
 * round and which taps reach somebody else. An empty text means that no difference was found.
 */
#include "look.h"

#include <algorithm>
#include <cmath>
#include <regex>
#include <set>
#include <sstream>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/speech_bubble.h"
#include "floor/worker.h"
#include "game/game.h"
#include "gym/gym.h"
#include "gym/gym_boss.h"
#include "gym/treadmill.h"
#include "gym/visit.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/podium.h"
#include "menu/menu.h"
#include "rewards/flying_reward.h"
#include "rewards/rewards.h"
#include "scene/bill_tv.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"
#include "stage/stage.h"
#include "stage/touches.h"

namespace {

constexpr double near = 24;   // so far things float and rock
constexpr double seen = 0.1;  // what is fainter doesn't count
constexpr double grid = 32;   // from tap to tap

// nods() and passes() compare with these names, so the lists in the constructor have to use the
// constants. A name spelled differently there would lose its special treatment.
constexpr const char* nobody = "nobody";
constexpr const char* boss = "the boss";
constexpr const char* statusBar = "status bar";
constexpr const char* flyer = "what flies by";
constexpr const char* bubble = "the boss's bubble";

std::string withoutTime(const std::string& letters) {
    // A whole run of digits and colons is replaced at once: 59:10 and 1:02:03 both become 0:00, so
    // a clock that has moved on is no difference. The expression is built once and kept for later
    // calls.
    static const std::regex time(R"((\d+:)+\d\d)");
    return std::regex_replace(letters, time, "0:00");
}

/** The menu's tab blinks while a gift waits, the television flickers, and other things hang in the gym at
    every visit. */
std::string withoutMoods(const std::string& name) {
    // All pictures under decor/ count as the same one, but describe() adds the size, so two of
    // them are equal only if their rounded sizes are.
    return name == "giftblink"          ? "giftoff"
           : name == "color"            ? "gray"
           : name.starts_with("decor/") ? "decor"
                                        : name;
}

std::string describe(const Object& object) {
    // Letters are told without a size, since a running clock would change its width with its
    // digits. Place and extent are compared separately, within the tolerance.
    if (const auto* text = dynamic_cast<const Text*>(&object))
        return '"' + withoutTime(text->letters()) + '"';
    const std::string size =
        std::to_string(std::lround(object.width())) + " x " + std::to_string(std::lround(object.height()));
    if (const auto* sprite = dynamic_cast<const Sprite*>(&object))
        return "'" + withoutMoods(sprite->name()) + "' " + size;
    if (dynamic_cast<const Box*>(&object)) return "an area";
    return "a picture " + size;
}

std::string at(const stage::Point& place) {
    return " at " + std::to_string(std::lround(place.x)) + ", " + std::to_string(std::lround(place.y));
}

// Gives the middle of a cell, not its corner: row 2, column 3 is the point 112, 80.
stage::Point point(int row, int column) {
    return {(column + 0.5) * grid, (row + 0.5) * grid};
}

bool meet(const stage::Bounds& one, const stage::Bounds& other) {
    // Bounds that merely touch don't meet: 0 to 10 and 10 to 20 share no area, so neither lies
    // over the other.
    return one.xMin < other.xMax && other.xMin < one.xMax && one.yMin < other.yMax && other.yMin < one.yMax;
}

/** The boss nods: beside his head he may be there, or what is behind him. */
bool nods(const std::string& who, const std::string& other) {
    // Works in both directions, as either look may have caught the boss with his head to the side.
    // Any other pair of names remains a difference.
    const auto behind = [](const std::string& name) { return name == nobody || name == statusBar; };
    return (who == boss && behind(other)) || (behind(who) && other == boss);
}

/** Who comes and goes by himself, and is in nobody's way for long. */
bool passes(const std::string& who) {
    // Asked in two places that must agree: such a thing isn't listed among the things, and a tap
    // goes through it to whatever lies below.
    return who == flyer || who == bubble;
}

}  // namespace

bool Look::Thing::operator==(const Thing& other) const {
    // Each edge may be off by up to 24, so 100 equals 124 but not 125. This isn't transitive: 0
    // equals 20 and 20 equals 40, but 0 doesn't equal 40. Don't sort or group by it. The covered
    // area isn't compared at all, as it changes with every gesture.
    const auto close = [](double one, double another) { return std::abs(one - another) <= near; };
    return in == other.in && what == other.what && close(place.xMin, other.place.xMin) &&
           close(place.xMax, other.place.xMax) && close(place.yMin, other.place.yMin) &&
           close(place.yMax, other.place.yMax);
}

Look::Look(const Scene& scene) : root_(scene.stage.root()) {
    const Floor& floor = *scene.floor;
    const Overlays& over = scene.overlays;
    // Whoever is listed here is entered as one thing, and the walk doesn't go into it. The places
    // below merely lend their names to what they hold, and their contents are listed one by one.
    lively_ = {{floor.workerGroup, "the people"},
               {floor.itemGroup, "their work"},
               {floor.productGroup, "their products"},
               {floor.productCounterGroup, "the counts of products"},
               {floor.itemPickGroup, "products on their way"},
               {floor.handGroup, "their hands"},
               {floor.boss->group, boss},
               {floor.speechBubble->group, bubble},
               {scene.rewards->flyingReward->layer, flyer},
               {scene.menu->cabinet->gift, "the gift"}};
    // There is a visit only while somebody is in the gym; otherwise the pointer is null and there
    // is nothing to name.
    if (const Visit* gym = scene.gym->visit) {
        lively_.push_back({gym->boss->group, "the gym's boss"});
        lively_.push_back({gym->boss->bubble, bubble});
        for (const auto& treadmill : gym->treadmills) lively_.push_back({treadmill->group, "a treadmill"});
    }
    places_ = {{scene.statusBar->group, statusBar},
               {scene.tabs->group, "tabs"},
               {floor.orderBoard->group, "order board"},
               {floor.employeeBoard->group, "employee board"},
               {floor.backdrop->backgroundGroup, "hall"},
               {floor.backdrop->floorGroup, "hall's floor"},
               {scene.management->podium->group, "table board"},
               {scene.management->medalPanel->group, "medal panel"},
               {scene.shop->tv->group, "television"},
               {scene.shop->gymSign->group, "gym sign"},
               {over.management, "workers' cards"},
               {over.coinRainDialog, "coin rain"},
               {over.shop, "shop"},
               {over.settings, "settings"},
               {over.tasks, "tasks"},
               {over.collection, "collection"},
               {over.bank, "office"},
               {over.menu, "menu"},
               {over.collectDialog, "earnings"},
               {over.popUpBillShop, "bill shop"}};
    screen_ = {0, 0, scene.layout.contentWidth, scene.layout.contentHeight};
    see(root_, 1);
    // Of the lively, what stands still
    std::vector<Ref<Object>> still{floor.boss->camera, floor.boss->toy, floor.boss->iapOfferItem};
    // The walk stops at the group of people, so their benches and bodies have to be added one by
    // one. Tables are counted from 1.
    for (int table = 1; table <= tablesPerFactory; ++table) {
        still.emplace_back(floor.workers[table]->workbench);
        still.emplace_back(floor.workers[table]->body);
    }
    // see() begins at the object itself and knows nothing of the groups above it, so shown() is
    // asked first. These things are added behind all others in every look, so their position in
    // the list doesn't tell what they lie over.
    for (const auto& thing : still)
        if (thing->shown()) see(thing, 1);
    feel();
}

/** Of the thing that it belongs to. */
std::string Look::nameOf(const Ref<Object>& object) const {
    // Climbs from the object towards the root, so the innermost known group gives the name. At
    // each step the lively are tried before the places.
    for (Ref<Object> above = object; above; above = above->parent())
        for (const auto& known : {lively_, places_})
            for (const auto& [one, name] : known)
                if (one == above) return name;
    return "screen";
}

void Look::see(const Ref<Object>& object, double alpha) {
    // Faintness adds up on the way down: a child of 0.4 in a group of 0.2 comes to 0.08 and isn't
    // counted, though neither is below the limit alone.
    alpha *= object->alpha;
    if (!object->visible || alpha < seen) return;
    for (const auto& [one, name] : lively_)
        if (one == object) {
            if (passes(name)) return;
            // The place is a single point, the object's own origin, because its bounds change with
            // every movement of what it holds. The bounds are still kept as the area, for telling
            // what lies over what.
            const auto origin = object->toScreen({});
            things_.push_back({name, "", {origin.x, origin.y, origin.x, origin.y}, object->bounds()});
            return;
        }
    if (const auto* group = dynamic_cast<const Group*>(&*object)) {
        // Children are counted from 1 and visited from back to front. The order of the list
        // depends on it, and tellOrder() reads it as the order of drawing.
        for (int i = 1; i <= group->count(); ++i) see(group->child(i), alpha);
        return;
    }
    const stage::Bounds place = object->bounds();
    // What lies wholly beside the screen is left out, and so is what just touches its edge.
    if (place.xMax > screen_.xMin && place.xMin < screen_.xMax && place.yMax > screen_.yMin &&
        place.yMin < screen_.yMax)
        things_.push_back({nameOf(object), describe(*object), place, place});
}

/** Who would be asked first. */
std::string Look::answer(const stage::Point& place) const {
    for (const auto& asked : stage::Touches::under(root_, place))
        if (const std::string who = nameOf(asked); !passes(who)) return who;
    return nobody;
}

void Look::feel() {
    // A row counts while its middle is on the screen: with a height of 480 the last is row 14, at
    // 464, since row 15 would be at 496.
    for (int row = 0; (row + 0.5) * grid < screen_.yMax; ++row)
        for (int column = 0; (column + 0.5) * grid < screen_.xMax; ++column)
            answers_[{row, column}] = answer(point(row, column));
}

/** The first of them stands for all in the same place. */
void Look::tell(std::ostream& to, const char* where, const std::vector<Thing>& things) {
    std::map<std::string, std::vector<Thing>> places;
    for (const Thing& thing : things) places[thing.in].push_back(thing);
    for (const auto& [place, found] : places) {
        to << "  " << where << place << ": " << found.front().what << at(found.front().place.middle());
        if (found.size() > 1) to << " and " << found.size() - 1 << " more";
        to << "\n";
    }
}

void Look::tellOrder(std::ostream& to, const Shared& shared) {
    std::set<std::pair<std::string, std::string>> told;
    // The list is in this look's order and carries each thing's number in the other one. If A
    // comes before B here with the numbers 5 and 2, B lies over A here but under it in the new
    // game. That is told if their areas meet, and once for each pair of names.
    for (auto over = shared.begin(); over != shared.end(); ++over)
        for (auto under = shared.begin(); under != over; ++under) {
            const Thing& upper = *over->first;
            const Thing& lower = *under->first;
            if (under->second > over->second && meet(upper.area, lower.area) &&
                told.insert({upper.in, lower.in}).second)
                to << "  " << upper.in << " (" << upper.what << at(upper.area.middle()) << ") lies over "
                   << lower.in << " (" << lower.what << "), in a new game under it\n";
        }
}

std::string Look::differences(const Look& fresh) const {
    std::ostringstream found;
    std::vector<Thing> extra;
    Shared shared;
    std::vector<bool> met(fresh.things_.size());
    for (const Thing& thing : things_) {
        // Takes the first equal thing that has no partner yet. Two equal things here and one in
        // the new game thus leave one extra, instead of both being matched with the same one.
        std::size_t same = 0;
        while (same < met.size() && (met[same] || !(thing == fresh.things_[same]))) ++same;
        if (same == met.size()) {
            extra.push_back(thing);
        } else {
            met[same] = true;
            // The pointers lead into this look's own list, which doesn't change while they are in
            // use.
            shared.emplace_back(&thing, same);
        }
    }
    std::vector<Thing> missed;
    for (std::size_t i = 0; i < met.size(); ++i)
        if (!met[i]) missed.push_back(fresh.things_[i]);
    tell(found, "only here: ", extra);
    tell(found, "only in a new game: ", missed);
    tellOrder(found, shared);
    tellAnswers(found, fresh);
    return found.str();
}

void Look::tellAnswers(std::ostream& to, const Look& fresh) const {
    std::set<std::pair<std::string, std::string>> told;
    for (const auto& [place, who] : answers_) {
        // at() throws if the place is missing, so both looks must come from screens of the same
        // size in content units.
        const std::string& other = fresh.answers_.at(place);
        if (who != other && !nods(who, other) && !fresh.answersNear(place, who) &&
            told.insert({who, other}).second)
            to << "  a tap" << at(point(place.first, place.second)) << " reaches " << who
               << ", in a new game " << other << "\n";
    }
}

/** At the edge of something that floats its neighbour may answer. */
bool Look::answersNear(const std::pair<int, int>& place, const std::string& who) const {
    // Looks at the cell itself and its eight neighbours. It is asked of the new game's look: if
    // the name found here answers there one cell further on, the difference is put down to
    // floating.
    return std::ranges::any_of(answers_, [&](const auto& answer) {
        const auto& [row, column] = answer.first;
        return std::abs(row - place.first) <= 1 && std::abs(column - place.second) <= 1 &&
               answer.second == who;
    });
}
