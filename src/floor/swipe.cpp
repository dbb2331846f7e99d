/*
 * Turns touches on the floor into a sideways drag and, if that goes far enough, into a change of
 * factory. floorSwipeTouch() follows one finger through move() and end(); end() either slides
 * everything back or starts slidePageOut(), whose last tween calls finishPageChange(). What has to
 * move is asked of layers() each time, as it depends on the tab and on other rooms. From the slide
 * out until shortly after the change, locked_ keeps new touches and slides away.
 */
#include "floor/swipe.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/tab_switch.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr double startDistance = 12;  // these two in units of the art
constexpr double jumpDistance = 80;
constexpr double pageShare = 1.0 / 12;  // of the screen's width
constexpr double dragShare = 0.89;
constexpr double slideTime = 200;
constexpr int lockTime = 150;  // after a page has changed
const Pace fadesIn{.time = lockTime};

}  // namespace

// On a screen 1000 wide the page turns when the drag is more than 83, and the floor stops
// following beyond 890.
Swipe::Swipe(Scene& scene)
    : View(scene.stage),
      scene_(scene),
      startThreshold_(startDistance * scene.layout.scaler),
      pageThreshold_(std::floor(pageShare * scene.layout.screenW)),
      dragLimit_(dragShare * scene.layout.screenW),
      jumpLimit_(jumpDistance * scene.layout.scaler) {}

// Groups that come in by add() rest at x = 0. Those that come in by addProp() have a resting place
// of their own and a slide that others may have started, which is why both are handed on.
std::vector<Swipe::Layer> Swipe::layers() const {
    std::vector<Layer> all;
    const auto add = [&](const Ref<Group>& group) {
        if (group) all.push_back({group});
    };
    const auto addProp = [&](Prop<Group>& group) {
        if (group) all.push_back({group, group.rest.x, &group.slide});
    };
    add(scene_.floor->backdrop->backgroundGroup);
    add(scene_.floor->backdrop->floorGroup);
    add(scene_.floor->bossAnim->sight.flyingReward->parent());
    add(scene_.layers.talk);
    addProp(scene_.floor->boss->group);
    if (scene_.game.selectedTab == floorTab) {
        addProp(scene_.floor->orderBoard->group);
        addProp(scene_.floor->employeeBoard->group);
    }
    moving(addProp);
    for (const auto& group :
         {scene_.floor->workerGroup, scene_.floor->productGroup, scene_.floor->itemGroup,
          scene_.floor->handGroup, scene_.floor->productCounterGroup, scene_.floor->itemPickGroup})
        add(group);
    return all;
}

bool Swipe::allowed() const {
    const Game& game = scene_.game;
    return !inGym(game) && factoriesOpen(game) > 1 && !inEvent(game) && !scene_.game.selectionMode &&
           !powerUpRuns(scene_.game) && game.uiActive && !scene_.overlays.menu->visible;
}

// One group is enough to tell: its place is 0 and it moves along with all the others.
bool Swipe::displaced() const {
    return scene_.floor->workerGroup->x != 0;
}

bool Swipe::floorSwipeTouch(const Touch& touch) {
    if (locked_) return false;
    if (!allowed()) {
        // This may become forbidden in the middle of a drag, so the floor has to be brought back.
        // The grip is emptied last, since letGo() still asks it for the finger.
        if (grip_.taken) slideBackToZero();
        letGo();
        grip_ = {};
        return false;
    }
    // The earlier of two must go twice as far as turns the page: thumbs that drum slip. Who comes while the
    // floor moves means nothing by it.
    if (!grip_.taken && grip_.begins(touch, std::abs(dragOf(touch)) > 2 * pageThreshold_)) previousDrag_ = 0;
    if (grip_.goesOn(touch)) touch.over() ? end(touch) : move(touch);
    return false;
}

// At the first factory a drag to the right counts as 0, at the last one a drag to the left. In
// factory 1 of 3, a finger 50 to the right gives 0 and one 50 to the left gives -50.
double Swipe::dragOf(const Touch& touch) const {
    const bool first = scene_.game.currentFactory == 1;
    const bool last = scene_.game.currentFactory == factoriesOpen(scene_.game);
    return std::clamp(touch.x - touch.xStart, last ? 0 : -scene_.layout.screenW,
                      first ? 0 : scene_.layout.screenW);
}

void Swipe::move(const Touch& touch) {
    const double drag = dragOf(touch);
    // The drag is remembered even when this move is ignored, so a leap costs one move and no more.
    // At a scaler of 1, after drags of 20 and 110 the second is dropped (90 is over 80), and 115
    // is followed again.
    const bool jumped = std::abs(drag - std::exchange(previousDrag_, drag)) > jumpLimit_;
    const bool still = !grip_.taken && std::abs(drag) <= startThreshold_;
    if (jumped || still || scene_.game.clickingActive) return;
    // The floor goes with the finger, so a drag to the right uncovers the previous factory. At a
    // width of 1000, 90 gives -1, -90 gives 1 and 83 still gives 0.
    towards_ = std::abs(drag) <= pageThreshold_ ? 0 : drag > 0 ? -1 : 1;
    // There a list wants the finger, too; it soon shows what he means.
    const bool overList = scene_.game.selectedTab == shopTab;
    if (overList && towards_ == 0 && scrolls(touch, scene_.layout.scalerY)) {
        if (grip_.taken) slideBackToZero();
        return letGo();
    }
    if (!grip_.taken) {
        grip_.taken = true;
        // A slide back may still be running and would pull against the finger.
        stopSliding();
        // The side comes from the drag and not from towards_, which is usually still 0 this early.
        scene_.sheets->prepareFactory(scene_.game.currentFactory + (drag > 0 ? -1 : 1));
    }
    lightArrows(towards_);
    // Until then it may be a tap that has slipped.
    if (towards_ != 0 || overList) scene_.floor->backdrop->floorGroup->hold(touch.finger);
    // The layers stay where the last move left them; the arrow and towards_ are already up to
    // date.
    if (std::abs(drag) > dragLimit_) return;
    for (const Layer& layer : layers()) layer.object->x = layer.restX + drag;
}

void Swipe::end(const Touch& touch) {
    // What the finger has passed, as the tabs, may have kept its last moves from the floor.
    if (grip_.taken && dragOf(touch) != previousDrag_) {
        // Set beforehand so that move() sees no difference to the last drag and can't take this
        // late step for a leap.
        previousDrag_ = dragOf(touch);
        move(touch);
    }
    const bool far = std::abs(dragOf(touch)) > pageThreshold_;
    const bool stays = scene_.game.clickingActive || scene_.overlays.dailyBank->visible ||
                       scene_.overlays.shareDialog->visible;
    // Has to be read before letGo(), which sets towards_ to 0.
    const int towards = far && !stays ? towards_ : 0;
    letGo();
    if (towards != 0)
        slidePageOut(towards);
    else if (displaced())
        slideBackToZero();
}

// Gives up the finger and the arrows but moves nothing; the caller decides where the floor goes.
void Swipe::letGo() {
    if (grip_.taken) {
        scene_.floor->backdrop->floorGroup->letGo(grip_.finger());
        lightArrows(0);
    }
    grip_.taken = false;
    towards_ = 0;
}

void Swipe::lightArrows(int towards) {
    scene_.statusBar->leftButton->show(towards < 0 ? "arrowon" : "arrowoff");
    scene_.statusBar->rightButton->show(towards > 0 ? "arrowon" : "arrowoff");
}

// All layers take equally long, so `done` hangs on the last one alone and runs once. The tween is
// also stored as the group's own slide, so that others who cancel that stop this one.
void Swipe::slide(double by, Ease ease, std::function<void()> done) {
    stopSliding();
    const auto moved = layers();
    for (const Layer& layer : moved) {
        const bool last = &layer == &moved.back();
        slides_.push_back(tween(layer.object, {.x = layer.restX + by}, {.time = slideTime, .ease = ease},
                                last ? std::move(done) : nullptr));
        if (layer.slide) *layer.slide = slides_.back();
    }
}

// Cancels slides that others have started on these groups, too, and not just those begun here.
void Swipe::stopSliding() {
    for (const Layer& layer : layers())
        if (layer.slide) layer.slide->cancel();
    for (Tween& running : slides_) running.cancel();
    slides_.clear();
}

void Swipe::slideBackToZero() {
    if (!locked_) slide(0, Ease::inQuad, {});
}

void Swipe::giveUp() {
    if (locked_ || !displaced()) return;
    letGo();
    grip_ = {};
    rest();
}

void Swipe::rest() {
    stopSliding();
    for (const Layer& layer : layers()) layer.object->x = layer.restX;
}

// Towards the next factory (1) everything goes one screen to the left, towards the previous one
// (-1) to the right. The new hall gets the same 200 ms, so it arrives as the old floor leaves. The
// lock comes first and lasts about 200 + 150 = 350 ms.
void Swipe::slidePageOut(int towards) {
    locked_ = true;
    turns_.emplace(scene_.game);
    scene_.floor->backdrop->turnInto(scene_.game.currentFactory + towards, slideTime);
    slide(-towards * scene_.layout.screenW, Ease::outQuad, [this, towards] { finishPageChange(towards); });
}

/** The hall is there already; all that stands and hangs in it fades in. */
void Swipe::welcome() {
    const Floor& floor = *scene_.floor;
    const auto fadeIn = [this](const Ref<Object>& object) {
        object->alpha = 0;
        return tween(object, {.alpha = 1}, fadesIn);
    };
    for (const Ref<Group>& group : std::initializer_list<Ref<Group>>{
             floor.boss->group, floor.orderBoard->group, floor.employeeBoard->group, floor.workerGroup,
             floor.itemGroup, floor.productGroup, floor.productCounterGroup, floor.handGroup,
             scene_.layers.talk})
        fadeIn(group);
    moving([&](Prop<Group>& group) { fadeIn(group); });
    for (auto& decoration : floor.backdrop->decorations)
        if (decoration) decoration.anim = fadeIn(decoration);
}

// The layers stand a whole screen away here. They are put back after the factory has changed, and
// welcome() makes them transparent in the same go, so they don't flash up. Choosing the tab that
// is already open closes what was opened in it and sets anew whether taps reach the tables of this
// factory.
void Swipe::finishPageChange(int towards) {
    scene_.floor->factorySwitch->changeToNeighbour(towards);
    scene_.floor->backdrop->endTurn();
    rest();
    welcome();
    turns_.reset();
    scene_.floor->tabSwitch->selectTab(scene_.game.selectedTab);
    scene_.timers.endChangeAnimTimer.after(lockTime, [this] { locked_ = false; });
}
