// What a worker makes: the product that he pushes aside, the pile that it lands on, and the tool that it
// takes.
#include <algorithm>
#include <string>

#include "floor/floor.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/offline.h"
#include "game/orders.h"
#include "game/tools.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

// The left hand pushes: where it takes hold of the product, how far it goes, and its shares of the time
// that the product slides.
constexpr Point pushFrom{-24, -30};
constexpr double pushWay = 50;
constexpr double pushTime = 0.3;
constexpr double backTime = 0.5;

constexpr double pileAside = 117;    // from the material
constexpr double productHeight = 8;  // of each one on the pile
constexpr int loosePile = 10;  // what comes upon these lies closer, else a pile would hide the row above
constexpr double pressedHeight = 2.5;
constexpr double staggered = 7;  // to either side, in turn

// Below the top two one in three is drawn, where the pile is loose: one sees what lies there, and that it is
// much. Only the top one lies in full light.
constexpr int oneInThree = 3;
constexpr float belowTop = 0.88F;
constexpr float darker = 0.04F;  // each than the one above it

// A product that lands on the pile
constexpr double landsWider = 1.14;
constexpr double landsLower = 0.84;
constexpr double halfProduct = 27;  // of its height: its foot stays where it is
const Pace springsBack{.time = 130, .ease = Ease::outQuad};

constexpr int lastTool = 11;

}  // namespace

void Worker::finalizeWork() {
    const auto& item = scene_.floor->items[id];
    face.look("eyesstraight", "mouthsmile");
    item->material->visible = false;
    item->progress = 0;
    stroke_.cancel();
    rightHand.anim.cancel();
    if (productSwipeAnimation) landProduct();  // the one before it is still on its way
    finalizing = productSwipeAnimation = true;
    newProduct_ = {.sprite = scene_.floor->workLoop->createProductSprite(id),
                   .type = productInWork(scene_.game),
                   .value = productValue(scene_.game)};
    pushProduct();
}

void Worker::pushProduct() {
    const Layout& l = scene_.layout;
    leftHand.anim.cancel();
    leftHand->place(l.itemPositionsX[id] + pushFrom.x * l.scaler,
                    l.itemPositionsY[id] + pushFrom.y * l.scalerY);
    leftHand.anim =
        tween(leftHand, {.x = leftHand->x + pushWay * l.scaler},
              {.time = pushTime * swipeSpeed(), .ease = Ease::outQuad}, [this] { letProductGo(); });
    const Point top = onPile(std::min(slot().readyCount + 1, highestPile));
    newProduct_.slide = tween(newProduct_.sprite, {.x = top.x, .y = top.y},
                              {.time = swipeSpeed(), .ease = Ease::outQuad}, [this] { endSwipe(); });
}

/** His eyes follow it, his hand goes back. */
void Worker::letProductGo() {
    if (pickUpActive) return;
    face.gaze("eyesdownleft");
    leftHand.anim = tween(leftHand, {.x = leftHand.rest.x, .y = leftHand.lowerY},
                          {.time = backTime * swipeSpeed(), .ease = Ease::inQuad});
}

void Worker::endSwipe() {
    if (slot().isSleeping) return dropProduct();
    landProduct();
    productSwipeAnimation = false;
    scene_.floor->workLoop->pickUpMaterial(id);
    if (!tableFull()) updateAnimation();
    resumeWork();
}

void Worker::countProduct() {
    slot().stackValue += newProduct_.value * xpBonus() * scene_.game.goldToolsMultiplier;
    ++slot().readyCount;
}

void Worker::landProduct() {
    countProduct();
    newProduct_.slide.cancel();
    const int readyCount = slot().readyCount;
    if (readyCount < highestPile) {
        const Point top = onPile(readyCount);
        newProduct_.sprite->place(top.x, top.y);
        addNewReadyProduct(newProduct_.sprite, newProduct_.type);
        bounce(newProduct_.sprite);
    } else {
        newProduct_.sprite.remove();
        readyProductCounter->set(readyCount);
        readyProductCounter->visible = group->visible;
    }
    newProduct_ = {};
    finalizing = false;
}

void Worker::bounce(const Ref<Sprite>& product) {
    const Layout& l = scene_.layout;
    const double y = product->y;
    const double width = product->scaleX;
    product->scaleX = landsWider * width;
    product->scaleY = landsLower * l.scalerY;
    product->y = y + (1 - landsLower) * halfProduct * l.scalerY;
    tween(product, {.y = y, .scaleX = width, .scaleY = l.scalerY}, springsBack);
}

void Worker::dropProduct() {
    newProduct_.sprite.remove();
    newProduct_ = {};
    finalizing = productSwipeAnimation = false;
}

Point Worker::onPile(int place) const {
    const Layout& l = scene_.layout;
    const int loose = std::min(place, loosePile);
    const double height = productHeight * (loose - 1) + pressedHeight * (place - loose);
    const double aside = pileAside + (place % 2 == 0 ? staggered : -staggered);
    return {l.itemPositionsX[id] + aside * l.scaler, l.itemPositionsY[id] - height * l.scalerY};
}

void Worker::addNewReadyProduct(const Ref<Sprite>& product, int productId, int place) {
    if (productId == 0) productId = productInWork(scene_.game);
    if (place == 0) place = std::max(1, slot().readyCount);
    auto& record = slot().readyStack;
    if (record.has(place)) record[place] = productId;
    if (!product) return;
    readyProducts_.push_back(product);
    cover(place - 2);
    shadePile();
}

void Worker::cover(int place) {
    if (readyProducts_.size() < 3 || (place <= loosePile && place % oneInThree == 1)) return;
    const auto covered = readyProducts_.end() - 3;
    const auto above = covered + 1;
    const auto liesOn = [&l = scene_.layout](const Prop<Sprite>& product, const Prop<Sprite>& below) {
        return product->meets(*below, {(below.rest.x - product.rest.x) / l.scaler,
                                       (below.rest.y - product.rest.y) / l.scalerY});
    };
    // Thin things would hang in the air without it.
    if (!liesOn(above[1], *above) || std::none_of(readyProducts_.begin(), covered,
                                                  [&](const auto& below) { return liesOn(*above, below); }))
        return;
    covered->remove();
    readyProducts_.erase(covered);
}

void Worker::shadePile() {
    float light = belowTop;
    for (std::size_t below = readyProducts_.size() - 1; below-- > 0; light -= darker)
        readyProducts_[below]->tint = {light, light, light};
}

double Worker::getStackValue() {
    if (newProduct_.sprite) {
        countProduct();
        dropProduct();
        scene_.floor->workLoop->pickUpMaterial(id);
    }
    return slot().stackValue;
}

void Worker::removeReadyProducts(bool countForBonusJob) {
    Game& game = scene_.game;
    if (countForBonusJob && bonusJobHere(game))
        game.bonusJobProductsLeft = std::max(0, game.bonusJobProductsLeft - slot().readyCount);
    emptyTable(slot());
    hideReadyProducts();
    showProgress();
}

void Worker::showProgress() {
    const WorkItem& item = *scene_.floor->items[id];
    progressBall->frame(tableFull() ? fullBall : ballFrame(item.progress, item.maxProgress));
}

void Worker::hideReadyProducts() {
    for (auto& product : readyProducts_) product.remove();
    readyProducts_.clear();
    readyProductCounter->visible = false;
    nextGlance_.cancel();
}

void Worker::updateAnimation() {
    const Game& game = scene_.game;
    const int factory = factoryOnFloor(game);
    int number = requiredTool(game, game.currentFactorySet[factory], productInWork(game));
    if (number < 1 || number > lastTool) number = chisel;
    pose_ = &poseOf(number);
    tool->show(std::to_string(number));

    const Layout& l = scene_.layout;
    const Point rest = pose_->rest;
    raised_ = at(rest.x + pose_->raised.x, rest.y + pose_->raised.y);
    hit_ = at(rest.x + pose_->hit.x, rest.y + pose_->hit.y);
    grip_ = {pose_->hand.x * l.scaler, pose_->hand.y * l.scalerY};
    tool->scaleX = l.scalerY * (pose_->mirrored ? -1 : 1);
    tool->scaleY = l.scalerY * (pose_->upsideDown ? -1 : 1);
    tool->rotation = pose_->rotation;
    if (tableFull()) waitingStance();
}

void Worker::updateToolSprite() {
    stroke_.cancel();
    const Ref<Sprite> old = tool;
    tool = part(scene_.floor->handGroup, scene_.sheets->tools);
    tool->place(old->x, old->y);
    tool->visible = old->visible;
    old->remove();
    rightHand->toFront();
    updateAnimation();
}
