/*
 * Builds the figure at one table, dresses him as the game's record says and answers whether he may
 * strike. The record is looked up through slot() each time, so one Worker can serve whichever
 * factory is on the floor. Body, face, medal, bench and ball hang in his own group; tool, hands,
 * counter and Zs lie in shared layers, which is why show() switches them one by one. changeWorker
 * picks the look, resetWorkerStats clears passing state, and takePlace brings him back to rest and
 * resumes his work.
 */
#include "floor/worker.h"

#include <string>

#include "floor/floor.h"
#include "floor/sleep_zs.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"

namespace {

// His parts, in drawn pixels from his place, which is the middle of his chest
constexpr Point headPlace{-8, -64};
constexpr Point medalPlace{14, 4};
constexpr double tableDown = 57;
constexpr Point ballPlace{-70, -58};
constexpr double ballSize = 1.4;
constexpr Point rightHandPlace{-16, 0};
constexpr double rightHandDown = 16;
constexpr Point leftHandPlace{-62, -12};
constexpr double leftHandDown = 32;
constexpr Point harvestPlace{50, 0};
constexpr Point rosettePlace{26, 12};
constexpr double rosetteSize = 0.4;
constexpr Point counterPlace{60, 34};
// Added to headPlace, this puts the Zs at -38, -58 from his chest.
constexpr Point sleepPlace{-30, 6};  // from the head
constexpr double touchSize = 200;

constexpr double sleepSize = 0.55;
constexpr double sleepTime = 800;  // of one step of the Zs, and a little more for each
constexpr int sleepSpread = 20;
constexpr int mostWaver = 3;
constexpr int mostHaste = 5;

}  // namespace

// The layout's lists count from 1: index 6 gives column 3 and row 2. Figure and hands are made
// first, since the later calls set their frames and visibility. show() comes last and has the
// final word on what is seen.
Worker::Worker(Scene& scene, int index)
    : View(scene.stage),
      id(index),
      scene_(scene),
      place_{scene.layout.workerLocationsX[(index - 1) % 3 + 1],
             scene.layout.workerLocationsY[(index - 1) / 3 + 1]},
      waver_(randomBetween(-mostWaver, mostWaver) * scene.layout.scaler),
      haste_(randomBetween(-mostHaste, mostHaste)) {
    createFigure();
    createHands();
    zs_ = std::make_unique<SleepZs>(scene, scene.floor->handGroup,
                                    at(headPlace.x + sleepPlace.x, headPlace.y + sleepPlace.y), sleepSize,
                                    sleepTime + randomBetween(0, sleepSpread));
    onTouch(touchArea_, [this](const Touch& touch) { return onTap(touch); });
    // advanceWork() passes over a free place until takePlace() sets this.
    initReady = employed(slot());
    updateAnimation();
    resetWorkerStats();
    changeWorker();
    show(employed(slot()));
}

Worker::~Worker() {
    stopWork();
}

// A reference into the game itself, so writing through it changes the record. Fetch it again after
// a change of factory, or it still means the worker of the former one.
WorkerStats& Worker::slot() const {
    return scene_.game.factory[factoryOnFloor(scene_.game)].workerStats[id];
}

Point Worker::at(double x, double y) const {
    return {place_.x + x * scene_.layout.scaler, place_.y + y * scene_.layout.scalerY};
}

Ref<Sprite> Worker::part(const Ref<Group>& parent, const Frames& frames, std::string_view name) const {
    auto sprite = parent->sprite(frames, name);
    sprite->scaleX = scene_.layout.scaler;
    sprite->scaleY = scene_.layout.scalerY;
    return sprite;
}

void Worker::createFigure() {
    const Layout& l = scene_.layout;
    const Catalogue& sheets = *scene_.sheets;
    const auto place = [&l](const Ref<Object>& object, Point p) {
        object->place(p.x * l.scaler, p.y * l.scalerY);
    };
    group = own(scene_.floor->workerGroup->group());
    group->place(place_.x, place_.y);
    body = part(group, sheets.bodies);
    medal_ = part(group, sheets.smallIcons, "medalsmall");
    place(medal_, medalPlace);
    // A negative scale mirrors them. part() gives a positive one, so a body made later has to be
    // turned again, as in updateSprites().
    body->scaleX = medal_->scaleX = -l.scaler;
    face = Face(scene_, group);
    place(head, headPlace);
    head.settle();
    workbench = part(group, sheets.workbenches);
    place(workbench, {0, tableDown});
    progressBall = part(group, sheets.progressBall);
    place(progressBall, ballPlace);
    progressBall->scaleX *= ballSize;
    progressBall->scaleY *= ballSize;
    progressBall.settle();
    // It lies there also while the place is free: who taps on it means the floor, whoever comes.
    touchArea_ = own(scene_.floor->workerGroup->box(touchSize * l.scaler, touchSize * l.scalerY));
    // Lies in workerGroup rather than in his own group, because show(false) hides that one with
    // all its parts.
    touchArea_->place(place_.x, place_.y);
    touchArea_->visible = false;
    touchArea_->touchable = true;
}

void Worker::createHands() {
    const Layout& l = scene_.layout;
    const Catalogue& sheets = *scene_.sheets;
    const auto& layer = scene_.floor->handGroup;
    // These parts lie outside his group, so at() gives them places on the floor instead of offsets
    // from his chest. lowerY is where WorkItem::pickUp() sends the left hand; with no way down it
    // equals the place of rest.
    const auto put = [this](auto& part, Point p, double down = 0) {
        const Point there = at(p.x, p.y);
        part->place(there.x, there.y);
        part.settle();
        part.lowerY = there.y + down * scene_.layout.scalerY;
    };
    tool = own(part(layer, sheets.tools));
    leftHand = own(part(layer, sheets.hands));
    put(leftHand, leftHandPlace, leftHandDown);
    rightHand = own(part(layer, sheets.hands));
    put(rightHand, rightHandPlace, rightHandDown);
    harvestText = own(layer->text("", bmOutlineFont24, l.fontSize24));
    harvestText->visible = false;
    put(harvestText, harvestPlace);
    rosette_ = own(part(layer, sheets.upgradeIcons, "rosette"));
    rosette_->scaleX *= rosetteSize;
    rosette_->scaleY *= rosetteSize;
    pinRosette(false);
    const Point pile = at(counterPlace.x, counterPlace.y);
    readyProductCounter = own(scene_.floor->productCounterGroup->text("", bmOutlineFont24, l.fontSize24));
    readyProductCounter->place(pile.x, pile.y);
    readyProductCounter->visible = false;
}

double Worker::level() const {
    return workLevel(scene_.game, factoryOnFloor(scene_.game), slot());
}

double Worker::xpBonus() const {
    // The leading :: picks the game's function over this method of the same name.
    return ::xpBonus(scene_.game, slot()) * (slot().isEOTD ? eotdBonus : 1);
}

int Worker::tableCapacity() const {
    return tableRoom(scene_.game, factoryOnFloor(scene_.game));
}

bool Worker::tableFull() const {
    return slot().readyCount >= tableCapacity();
}

bool Worker::canStrike() const {
    return employed(slot()) && !slot().isSleeping && !tableFull() && !frozen && !eventOver(scene_.game);
}

// A sleeper stays asleep through the reset, though the taps counted towards waking him start again
// at 0.
void Worker::resetWorkerStats() {
    const Game& game = scene_.game;
    workbench->show(std::to_string(game.factory[factoryOnFloor(game)].tableLevel));
    rosette_->visible = group->visible && slot().isEOTD;
    pickUpActive = animPaused = false;
    sleepClicks = 0;
    animPhase_ = 1;
    if (!slot().isSleeping) wakeUp();
}

// A robot type outranks a worker type, and with both 0 the last look stays. The speed power-up
// changes the body alone: worker type 7 wears 7, or 2-uniform if the factory's set is 2, while
// face and hands remain his own.
void Worker::changeWorker() {
    const Game& game = scene_.game;
    const int factory = factoryOnFloor(game);
    const WorkerStats& stats = slot();
    const auto wear = [&](const std::string& own) {
        const std::string uniform = std::to_string(game.currentFactorySet[factory]) + "-uniform";
        body->show(acts(game, PowerUp::speed) ? uniform : own);
    };
    if (stats.robotType != 0) {
        face.robot(stats.robotType);
        wear(std::to_string(stats.robotType) + "-robot");
        wearHands(goldenRobots(game, factory) ? "robothandgold" : "robothandregular");
    } else if (stats.workerType != 0) {
        const std::string look = std::to_string(stats.workerType);
        face.person(stats.workerType);
        wear(look);
        wearHands(look);
    }
    medal_->visible = stats.medal;
    rosette_->visible = group->visible && stats.isEOTD;
    // What isn't paid in coins is counted in white.
    const bool coins = factory != eventFactoryNumber && !bonusJobHere(game);
    harvestText->tint = coins ? gold : stage::white;
}

void Worker::wearHands(std::string_view look) {
    leftHand->show(look);
    rightHand->show(look);
}

void Worker::updateSprites() {
    body.remove();
    body = part(group, scene_.sheets->bodies);
    // part() makes the new body unmirrored, and as the newest child of the group it would cover
    // the face, medal and bench; so it is turned and sent to the back.
    body->scaleX *= -1;
    body->toBack();
    face.renew();
}

void Worker::updateEotd() {
    rosette_->visible = group->visible && slot().isEOTD;
    if (slot().isEOTD) face.mouth("mouthsmile");
}

/** It hangs over the edge of his table; ice covers it as it covers him. */
void Worker::pinRosette(bool underIce) {
    // His group measures from place_, handGroup doesn't. With place_.x at 300 and a scale of 1 the
    // rosette goes to 326 on handGroup, but to 26 in his group, next after the medal.
    const Ref<Group>& on = underIce ? group : scene_.floor->handGroup;
    on->insert(rosette_, underIce ? group->indexOf(medal_) + 1 : 0);
    const Point chest = at(rosettePlace.x, rosettePlace.y);
    const Point origin = underIce ? place_ : Point{};
    rosette_->place(chest.x - origin.x, chest.y - origin.y);
}

// The tool needs a worker who can strike, and the counter a pile of at least highestPile. The
// harvest text is hidden here with him, but showing him doesn't bring it back.
void Worker::show(bool shown) {
    group->visible = leftHand->visible = rightHand->visible = shown;
    tool->visible = shown && canStrike();
    rosette_->visible = shown && slot().isEOTD;
    zs_->group->visible = shown;
    readyProductCounter->visible = shown && slot().readyCount >= highestPile;
    if (!shown) harvestText->visible = false;
}

// Ends a swipe left half done: hands and head go back to rest, and finalizing is cleared so that
// advanceWork() counts his table again. A sleeping robot is woken before show(), which asks
// canStrike() about the tool. The item's progress isn't touched here.
void Worker::takePlace() {
    group->place(place_.x, place_.y);
    for (auto* part : {&leftHand, &rightHand}) (*part)->place(part->rest.x, part->rest.y);
    head->place(head.rest.x, head.rest.y);
    finalizing = false;
    initReady = true;
    if (slot().robotType != 0 && slot().isSleeping) wakeUp();
    show(true);
    showProgress();
    resumeWork();
}
