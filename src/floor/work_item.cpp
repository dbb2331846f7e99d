/*
 * Moves the piece of material on one table through a pick-up and holds how far its product has
 * come. pickUp, lift, setDown and finish run in that order, each started by the timer or tween of
 * the one before. Meanwhile the worker's pickUpActive is true, which keeps WorkLoop::advanceWork
 * from adding progress; finish clears it and sets him working again.
 */
#include "floor/work_item.h"

#include <string>

#include "floor/floor.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

// The left hand dives for the material, lifts it over the table's edge and sets it down.
const Pace dive{.time = 20, .ease = Ease::inQuad};
// 10 ms longer than the dive, so the hand has arrived when lift() takes over.
constexpr int diveTime = 30;
constexpr double below = 32;
constexpr double above = 16;
constexpr double tableTop = 18;   // below the material
constexpr double liftTime = 0.4;  // of a swipe's time
constexpr double setDownTime = 0.15;

}  // namespace

WorkItem::WorkItem(Scene& scene, int index_) : View(scene.stage), index(index_), scene_(scene) {
    const Layout& l = scene.layout;
    material = own(scene.floor->itemGroup->sprite(scene.sheets->materials));
    material->place(l.itemPositionsX[index], l.itemPositionsY[index]);
    material->scaleX = l.scaler;
    material->scaleY = l.scalerY;
    material.settle();
    material.upperY = material->y - above * l.scalerY;
    material.lowerY = material->y + below * l.scalerY;
    // The clip ends 18 below the material's place and lowerY lies 32 below it, so the piece starts
    // with its middle 14 under the edge and comes into view as it rises.
    behindTable_ = own(scene.floor->itemPickGroup->clip(l.contentWidth, material->y + tableTop * l.scalerY));
    behindTable_->anchor(0, 0);
    material->visible = employed(scene.game.factory[factoryOnFloor(scene.game)].workerStats[index]);
    renew();
}

void WorkItem::renew() {
    const Game& game = scene_.game;
    material->show(std::to_string(productFrame(factoryOnFloor(game), productInWork(game))));
    maxProgress = strokesPerProduct(game);
}

void WorkItem::pickUp() {
    Worker& worker = *scene_.floor->workers[index];
    worker.pickUpActive = true;
    worker.leftHand.anim.cancel();
    worker.leftHand.anim = tween(worker.leftHand, {.y = worker.leftHand.lowerY}, dive);
    picker_.after(diveTime, [this] { lift(); });
}

void WorkItem::lift() {
    Worker& worker = *scene_.floor->workers[index];
    behindTable_->insert(material);
    material->place(material.rest.x, material.lowerY);
    material->visible = scene_.floor->workLoop->tapsEnabled && employed(worker.slot());
    // For a swipe of 200 ms the rise takes 80, and setDown() 30.
    const Pace pace{.time = liftTime * worker.swipeSpeed(), .ease = Ease::inOutQuad};
    worker.leftHand.anim.cancel();
    worker.leftHand.anim =
        tween(worker.leftHand, {.y = worker.leftHand.rest.y - above * scene_.layout.scalerY}, pace);
    material.anim = tween(material, {.y = material.upperY}, pace, [this] { setDown(); });
}

void WorkItem::setDown() {
    Worker& worker = *scene_.floor->workers[index];
    // Out of the clip again, into the layer that showTables() and workersShopLayout() show and
    // hide.
    scene_.floor->itemGroup->insert(material);
    material->visible = worker.group->visible && !worker.frozen;
    const Pace pace{.time = setDownTime * worker.swipeSpeed(), .ease = Ease::inOutQuad};
    worker.leftHand.anim = tween(worker.leftHand, worker.leftHand.rest.place(), pace);
    material.anim = tween(material, material.rest.place(), pace, [this] { finish(); });
}

void WorkItem::finish() {
    Worker& worker = *scene_.floor->workers[index];
    // In the gym the pick-up stays open: pickUpActive remains true and he isn't set to work.
    if (inGym(scene_.game)) return;
    worker.pickUpActive = false;
    worker.progressBall->visible = !worker.frozen;
    if (worker.tableFull()) worker.progressBall->frame(fullBall);
    worker.work();
}
