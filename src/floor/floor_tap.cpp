#include "floor/floor_tap.h"

#include <algorithm>
#include <cmath>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "floor/speech_bubble.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

constexpr int decayTime = 30;  // milliseconds until a tap is forgotten
constexpr int mostRapidTaps = 30;
constexpr int clickingTime = 150;  // milliseconds in which the next tap must follow
constexpr int bubbleClickingTime = 350;

constexpr double tapAside = 100;  // of machines, from the middle

const Pace handUp{.time = 100, .ease = Ease::inQuad};

// The flash under the hand
constexpr double bangAlpha = 0.5;
constexpr double bangSize = 1.6;
const Pace bangFades{.time = 200};

// What a tap is worth flies up beside the desk.
constexpr Point worthPlace{80, 0};
constexpr double worthRise = 40;
constexpr double worthSmall = 0.5;
constexpr int worthCounters = 15;
const Pace worthFlies{.time = 400, .ease = Ease::outQuad};
const Pace worthFades{.time = 80, .delay = 320};

int takeTurn(int& next, int count) {
    const int now = next;
    next = next % count + 1;
    return now;
}

}  // namespace

FloorTap::FloorTap(Scene& scene) : View(scene.stage), scene_(scene) {
    View::onTouch(scene.floor->backdrop->floorGroup, [this](const Touch& touch) { return onTouch(touch); });
    decay_.every(decayTime, [this] { rapidTapCount_ = std::max(0, rapidTapCount_ - 1); });
}

bool FloorTap::onTouch(const Touch& touch) {
    if (acts(scene_.game, PowerUp::motivator)) return onMotivatorTouch(touch);
    return touch.began() && onFloorTap({.x = touch.x});
}

bool FloorTap::onFloorTap(const FloorTouch& tap) {
    const Game& game = scene_.game;
    if (inGym(game)) return false;
    if (!scene_.floor->workLoop->tapsEnabled) {
        if (coveredBy(game, game.currentFactory) != Incident::bubbleWrap) return false;
        if (!tap.autoclick) startClickingMode(bubbleClickingTime);
        return true;
    }
    if (eventOver(game)) return false;
    if (rapidTapCount_ > mostRapidTaps && !tap.forced) return true;
    if (!tap.autoclick) ++rapidTapCount_;
    if (!game.uiActive) return false;
    if (scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
    if (!tap.autoclick) startClickingMode(clickingTime);
    const bool hit = tapWorkers();
    showTapFeedback(tap.x, hit, tap.forced && !tap.megaphoneClick, tap.megaphoneClick);
    scene_.floor->workLoop->advanceWork(true);
    return false;
}

void FloorTap::tapInTurn(FloorTouch tap) {
    leftTurn_ = !leftTurn_;
    tap.x = scene_.layout.contentWidth / 2 + (leftTurn_ ? -tapAside : tapAside) * scene_.layout.scaler;
    onFloorTap(tap);
}

bool FloorTap::tapWorkers() {
    bool hit = false;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.floor->workers[slot];
        if (!worker.canStrike() || worker.pickUpActive) continue;
        hit = true;
        if (worker.productSwipeAnimation) continue;
        worker.speedUp();
        scene_.floor->items[slot]->progress += scene_.floor->workLoop->clickPower;
    }
    return hit;
}

void FloorTap::startClickingMode(std::int64_t milliseconds) {
    if (clickingModeEnd_.running()) scene_.game.clickingActive = true;
    clickingModeEnd_.after(milliseconds, [this] { endClickingMode(); });
}

void FloorTap::endClickingMode() {
    clickingModeEnd_.cancel();
    scene_.game.clickingActive = false;
}

bool FloorTap::showTapFeedback(double x, bool workerHit, bool motivator, bool megaphone) {
    const Side side = x > scene_.layout.contentWidth / 2 ? Side::right : Side::left;
    if (motivator || megaphone) {
        if (scene_.game.selectedTab != floorTab) return true;
        if (motivator) bounceDesk(side);
        if (megaphone && scene_.floor->workLoop->clickPower != 1) raiseHand(side);
        showWorth(side);
        return true;
    }
    raiseHand(side, workerHit);
    if (workerHit) showWorth(side);
    return false;
}

void FloorTap::bounceDesk(Side side) {
    Boss& boss = *scene_.floor->boss;
    for (auto* part : {&boss.desk, &boss.motivatorButtons})
        (*part)->y = side == Side::left ? part->lowerY : part->rest.y;
}

/** The boss lifts his hand, and bangs it on the desk. */
void FloorTap::raiseHand(Side side, bool flash) {
    Boss& boss = *scene_.floor->boss;
    const auto raise = [&](Prop<Sprite>& part, double rest, double up) {
        part.anim.cancel();
        part->y = rest;
        part.anim = tween(part, {.y = up}, handUp, [=, this, &part] {
            part->y = rest;
            if (flash) bang(side);
        });
    };
    Prop<Sprite>& hand = side == Side::left ? boss.handLeft : boss.handRight;
    if (flash && hand.anim.running()) bang(side);  // the next tap comes before he is done with the last
    raise(hand, hand.rest.y, hand.upperY);
    if (!acts(scene_.game, PowerUp::rage)) return;
    Prop<Sprite>& flame = side == Side::left ? boss.handFlameLeft : boss.handFlameRight;
    raise(flame, hand.rest.y + boss.handFlameYOffset, hand.upperY + boss.handFlameYOffset);
}

void FloorTap::bang(Side side) {
    Prop<Sprite>& flash = side == Side::left ? scene_.floor->boss->bangLeft : scene_.floor->boss->bangRight;
    flash.anim.cancel();
    flash.rest.restore(flash);
    flash->alpha = bangAlpha;
    flash->visible = true;
    flash.anim = tween(
        flash, {.scaleX = flash.rest.scaleX * bangSize, .scaleY = flash.rest.scaleY * bangSize, .alpha = 0},
        bangFades);
}

void FloorTap::showWorth(Side side) {
    if (scene_.floor->workLoop->clickPower == 1) return;
    const Layout& l = scene_.layout;
    Boss& boss = *scene_.floor->boss;
    const double outwards = side == Side::left ? -1 : 1;
    const int offset = takeTurn(nextOffset_, boss.clickCounterXoffsetTable.size());
    const double rotation =
        boss.clickCounterRotationTable[takeTurn(nextRotation_, boss.clickCounterRotationTable.size())];
    auto& worth = boss.clickCounters[static_cast<std::size_t>(takeTurn(nextCounter_, worthCounters))];
    worth.anim.cancel();
    worth.slide.cancel();
    worth->place(outwards * worthPlace.x * l.scaler, worthPlace.y * l.scalerY);
    worth->scale(worth.rest.scaleX * worthSmall);
    worth->rotation = 0;
    worth->alpha = 1;
    worth->visible = true;
    worth.anim = tween(worth,
                       {.x = worth->x + outwards * boss.clickCounterXoffsetTable[offset],
                        .y = worth->y - boss.clickCounterYoffsetTable[offset] - worthRise * l.scalerY,
                        .scaleX = worth.rest.scaleX,
                        .scaleY = worth.rest.scaleY,
                        .rotation = rotation},
                       worthFlies);
    worth.slide = tween(worth, {.alpha = 0}, worthFades);
}

/** Whoever holds the floor may let go anywhere; but a tap on somebody, or on what the boss says, is his. */
void FloorTap::keepFinger(const Touch& touch) {
    if (touch.began()) scene_.floor->backdrop->floorGroup->hold(touch.finger);
    const double way = std::hypot(touch.x - touch.xStart, touch.y - touch.yStart);
    if (!touch.ended() || way > stage::tapSlip * scene_.layout.screenW) return;
    if (touch.yStart > scene_.floor->boss->desk->bounds().yMax) {
        for (const auto& worker : scene_.floor->workers)
            if (worker->tapped(touch)) return;
        return;
    }
    const auto tapped = [&touch](const Ref<Group>& group) {
        return group->visible && group->bounds().contains(touch.place());
    };
    if (tapped(scene_.floor->speechBubble->group)) scene_.floor->speechBubble->onTap(touch);
    if (tapped(scene_.floor->boss->group)) scene_.floor->boss->onTap(touch);
}

bool FloorTap::onMotivatorTouch(const Touch& touch) {
    std::set<std::int64_t>& fingers = scene_.game.motivator.fingers;
    if (scene_.game.selectedTab != floorTab) {  // there the finger is on a key
        fingers.clear();
        return false;
    }
    keepFinger(touch);
    if (touch.began()) {
        fingers.insert(touch.finger);
        Boss& boss = *scene_.floor->boss;
        for (auto* hand : {&boss.handLeft, &boss.handRight}) (*hand)->y = hand->rest.y;
        boss.motivatorButtons->show("on");
        scene_.floor->bossAnim->bossHappy();
    }
    if (touch.over()) fingers.erase(touch.finger);
    return false;
}

void FloorTap::onBillCollected(Flyer flyer, double sum) {
    if (const auto task = payCatch(scene_.game, flyer, sum, scene_.now())) scene_.taskGrew(*task);
}
