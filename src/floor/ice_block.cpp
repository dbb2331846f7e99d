/*
 * Puts blocks of ice over frozen workers and breaks them tap by tap. The number of taps left lies
 * in the game's incident data, and the look of a block follows from it through iceStage(). A
 * finger and the megaphone's sweep both end in tap(), which lowers the number, shakes the ice and
 * throws splinters; when the stage changes it calls dress() and, at stage 0, breakBlock(). The
 * last block to break ends the sweep and the incident and sends off the bill.
 */
#include "floor/ice_block.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/worker.h"
#include "game/blockers.h"
#include "game/numbers.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* iceSheet = "graphics/brontell_ice_03.png";
constexpr const char* splinterSheet = "graphics/brontell_ice_particles_02.png";
constexpr const char* stages[] = {"", "1", "2", "3"};
constexpr int overMouth = 3;  // place in the head: the eyes look through whole ice

// Where a finger meets the ice, seen from the worker: the pictures are larger, and reach over other tables.
constexpr double iceAside = 80;
constexpr double iceUp = 126;
constexpr double iceDown = 74;

constexpr double shaken = 2;  // to the left and down
const Pace shakesBack{.time = 80, .ease = Ease::inQuad};

// A splinter starts a quarter of its way from the finger.
constexpr int splinterWay = 64;
constexpr double splinterStart = 0.25;
constexpr int splinterTurn = 10;
const Pace splinterFlies{.time = 200, .ease = Ease::inQuad};
constexpr int splintersOfCrack = 6;

constexpr int clickingTime = 150;
constexpr int sweepTime = 20;  // milliseconds from one tap on all blocks to the next
constexpr int sweepWidth = 64;

}  // namespace

IceBlock::IceBlock(Scene& scene)
    : View(scene.stage), group(own(scene.layers.covers->group())), scene_(scene), bill_(scene) {
    const auto sheet = scene.stage.sheet(splinterSheet);
    for (auto& splinter : splinters_) {
        splinter = group->sprite(sheet, std::to_string(randomBetween(1, 4)));
        splinter->scaleX = scene.layout.scaler;
        splinter->scaleY = scene.layout.scalerY;
        splinter->visible = false;
    }
}

int& IceBlock::tapsLeft(int slot) {
    return scene_.game.incidents[Incident::iceBlock].incidentStatus[slot];
}

void IceBlock::enable() {
    group->visible = true;
    if (!orders_) orders_.emplace(scene_.floor->orderBoard->group, scene_.layers.covers);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        if (tapsLeft(slot) <= 0) continue;
        if (!blocks_[slot].front) createBlock(slot);
        dress(slot);
        scene_.floor->workers[slot]->freeze();
    }
}

// The taps left stay as they are, so enable() can show the blocks as far broken as before.
void IceBlock::disable() {
    group->visible = false;
    orders_.reset();
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        blocks_[slot].front->visible = blocks_[slot].back->visible = false;
        if (scene_.floor->workers[slot]->frozen) scene_.floor->workers[slot]->release();
    }
}

void IceBlock::createBlock(int slot) {
    const Worker& worker = *scene_.floor->workers[slot];
    const auto sheet = scene_.stage.sheet(iceSheet);
    const auto make = [&](Prop<Sprite>& ice, const Ref<Group>& parent, Point middle) {
        const auto sprite = own(parent->sprite(sheet));
        sprite->place(middle.x, middle.y);
        sprite->scaleX = scene_.layout.scaler;
        sprite->scaleY = scene_.layout.scalerY;
        ice = sprite;
    };
    // The front belongs to the head and moves with it. Taking off the head's place at rest puts
    // the ice on the worker's own origin: a head at (3, -40) gets its ice at (-3, 40).
    make(blocks_[slot].front, worker.head, {-worker.head.rest.x, -worker.head.rest.y});
    make(blocks_[slot].back, worker.group, {});
    blocks_[slot].back->show("back");
    onTouch(blocks_[slot].front, [this, slot](const Touch& touch) {
        // The finger must have come down on the ice, but the splinters fly from where it lifts.
        // Without the look at the taps left, a broken block would count on below zero.
        if (touch.ended() && tapsLeft(slot) > 0 && onIce(slot, {touch.xStart, touch.yStart}))
            tap(slot, touch.place());
        return false;
    });
}

/** As far as it is broken */
void IceBlock::dress(int slot) {
    Block& block = blocks_[slot];
    const int stage = iceStage(tapsLeft(slot));
    block.front->show(stages[stage]);
    block.front->parent()->insert(block.front, stage == 1 ? overMouth : 1);
    block.back->toBack();
    block.front->visible = block.back->visible = stage > 0;
}

bool IceBlock::onIce(int slot, Point place) const {
    const Layout& l = scene_.layout;
    const Ref<Group>& worker = scene_.floor->workers[slot]->group;
    // Measured from the worker, with the screen's scale taken out: at scalerY 1 and a worker at y
    // 300, the ice takes touches from y 174 to 374.
    const double down = (place.y - worker->y) / l.scalerY;
    return std::abs(place.x - worker->x) <= iceAside * l.scaler && -iceUp <= down && down <= iceDown;
}

void IceBlock::tap(int slot, Point place) {
    // The stage before this tap: the number is read first and lowered afterwards.
    const int before = iceStage(tapsLeft(slot)--);
    scene_.floor->floorTap->startClickingMode(clickingTime);
    scene_.floor->floorTap->showTapFeedback(place.x, false);
    scene_.sounds->play(scene_.sounds->ice1);

    // Broken ice reaches up to his chest only.
    const double chest = scene_.floor->workers[slot]->group->y;
    if (before > 1) place.y = std::max(place.y, chest);
    splinter(place);
    shake(blocks_[slot].front);
    shake(blocks_[slot].back);
    const int stage = iceStage(tapsLeft(slot));
    if (stage == before) return;
    dress(slot);
    scatter(slot, stage == 0 ? splintersOfBlock : splintersOfCrack);
    if (stage == 0) breakBlock(slot, place);
}

void IceBlock::shake(Prop<Sprite>& ice) {
    ice.anim.cancel();
    // From the place at rest, not from where the last shake left it, so quick taps don't make the
    // ice wander.
    ice->place(ice.rest.x - shaken * scene_.layout.scaler, ice.rest.y + shaken * scene_.layout.scalerY);
    ice.anim = tween(ice, ice.rest.place(), shakesBack);
}

void IceBlock::breakBlock(int slot, Point place) {
    scene_.sounds->play(scene_.sounds->blingSound);
    scene_.floor->workers[slot]->release();
    if (anyLeft(scene_.game.incidents[Incident::iceBlock])) return;
    // The sweep has to end here: sweep() and finishSweep() go on as long as its timer runs.
    stopSweep();
    scene_.sounds->play(scene_.sounds->blingSound2);
    endIncident(scene_.game, Incident::iceBlock);
    // While the bill flies, finishing() is true and keeps breakAllIce() from starting again.
    bill_.fly(place, [this] { scene_.floor->incidents->rewarded(Incident::iceBlock); });
}

/** Pieces of the whole block */
void IceBlock::scatter(int slot, int pieces) {
    const Layout& l = scene_.layout;
    const Ref<Group>& worker = scene_.floor->workers[slot]->group;
    for (; pieces > 0; --pieces)
        splinter({worker->x + randomBetween(-splinterWay, splinterWay) * l.scaler,
                  worker->y + randomBetween(0, splinterWay) * l.scalerY});
}

void IceBlock::splinter(Point place) {
    const Layout& l = scene_.layout;
    // Taken in turn: the splinter used longest ago is stopped and thrown again. A tap that breaks
    // a block takes 1 + 14, which is the share of each table in the array.
    auto& flying = splinters_[nextSplinter_];
    nextSplinter_ = (nextSplinter_ + 1) % splinters_.size();
    flying.anim.cancel();
    const Point way{randomBetween(-splinterWay, splinterWay) * l.scaler,
                    randomBetween(-splinterWay, splinterWay) * l.scalerY};
    flying->place(place.x + splinterStart * way.x, place.y + splinterStart * way.y);
    flying->rotation = randomBetween(-splinterTurn, splinterTurn);
    flying->alpha = 1;
    flying->visible = true;
    // The whole way is added to the starting place: with a way of 64 the splinter starts 16 from
    // the finger and ends at 80.
    flying.anim = tween(flying, {.x = flying->x + way.x, .y = flying->y + way.y, .alpha = 0}, splinterFlies);
}

void IceBlock::breakAllIce() {
    if (finishing()) return;
    sweeping_.emplace(scene_.game);
    // The timer must run before the first round, because sweep() taps nothing without it. A block
    // with thirty taps left breaks after that round and 29 more, about 580 milliseconds later.
    sweep_.every(sweepTime, [this] { sweep(); });
    sweep();
}

// Goes through the remaining rounds without waiting. Each takes one tap from each block left, and
// the last one to break stops the timer and with it the loop.
void IceBlock::finishSweep() {
    while (sweep_.running()) sweep();
}

void IceBlock::stopSweep() {
    if (!sweep_.running()) return;
    sweep_.cancel();
    sweeping_.reset();
}

void IceBlock::sweep() {
    const Layout& l = scene_.layout;
    for (int slot = 1; slot <= tablesPerFactory && sweep_.running(); ++slot) {
        if (tapsLeft(slot) <= 0) continue;
        const Ref<Group>& worker = scene_.floor->workers[slot]->group;
        tap(slot, {worker->x + randomBetween(-sweepWidth, sweepWidth) * l.scaler,
                   worker->y + randomBetween(-sweepWidth, sweepWidth) * l.scalerY});
    }
}
