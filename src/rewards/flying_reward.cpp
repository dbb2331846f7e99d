/*
 * One group with two wings and a body for each kind of flyer serves for every flight: a countdown
 * calls appear(), which asks gate(), chooses a flyer, dresses the group and lets it take off. From
 * there it either ends in disappear(), when its time is up or something interrupts it, or is
 * caught by a tap and goes through pay(), pop() and land(). Two flags tell these states apart:
 * active and visible means flying, visible but not active means caught and still popping, and
 * active but not visible means flying under cover. What a catch brings depends on flyer_ until
 * land(), so a caught one must be settled before flyer_ changes. Both appear() and disappear()
 * start the next countdown.
 */
#include "rewards/flying_reward.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/bubble_wrap.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/ice_block.h"
#include "floor/incidents.h"
#include "floor/levels.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/calendar.h"
#include "game/countdowns.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/work.h"
#include "rewards/floor_covered.h"
#include "rewards/gift_box.h"
#include "rewards/mystery_box.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

// Milliseconds until the next one comes
struct Range {
    int from, to;
    int draw() const { return randomBetween(from, to); }
};
constexpr Range usualPause{30000, 50000};
constexpr Range withMegaphone{28000, 45000};
constexpr Range shortPause{3000, 4000};  // until it looks again whether the player has time
constexpr Range giftWithVideo{3000, 5000};
constexpr Range giftWithoutVideo{9000, 10000};
// Also in milliseconds, and used for every try while something is promised, even after one that
// was held back.
constexpr int promisedPause = 5000;
constexpr Range lifetime{10000, 12000};

// Seconds, unlike the pauses above: twenty minutes.
constexpr Seconds giftBoxPause = 1200;  // without a video, until a gift box is due

// Where it flies
constexpr double edge = 150;
// Heights below the top inset, before scaling. Only the upper end is replaced for the duck, which
// may go far lower.
constexpr Range band{100, 200};
constexpr double duckEdge = 100;
constexpr double duckDeep = 0.8;  // of the height
constexpr double legTime = 5000;
constexpr double duckLegTime = 3000;
const Pace comes{.time = 200};  // out of thin air, and goes there again

// Its wings, seen from its middle
constexpr double wingUp = 12;
constexpr double flapTime = 300;
constexpr double duckFlapTime = 150;
constexpr int batSet = 9;

// Caught, it pops up, and flies to the player's others
constexpr double popRise = 64;
constexpr double popSize = 1.5;
const Pace popUp{.time = 700, .ease = Ease::outQuad};
// 550 + 150 makes 700, the length of popUp: it is gone just when land() hides the group.
const Pace vanishes{.time = 150, .delay = 550};  // what doesn't fly on, while it pops up
const Pace home{.time = 500, .ease = Ease::inQuad};
constexpr int tilt = 15;

// With a sheet, name is a frame in it; without one, name is the picture itself, and only then is
// size applied.
struct Look {
    Flyer type;
    const char* wings;
    double wingAside;  // boxes are wide
    const char* name;
    Frames Catalogue::*sheet = nullptr;  // none: it is a picture of its own
    double size = 1;
};
constexpr Look looks[]{{Flyer::bill, "white", 52, "bill", &Catalogue::smallIcons},
                       {Flyer::giftBox, "white", 60, "graphics2/brontell_caught_gift_01.png", nullptr, 0.5},
                       {Flyer::cashBag, "white", 52, "cashbag", &Catalogue::powerUpIcons},
                       {Flyer::duck, "gold", 52, "goldduck", &Catalogue::powerUpIcons},
                       {Flyer::productBox, "white", 66, "package", &Catalogue::upgradeIcons},
                       {Flyer::mysteryBox, "gold", 60, "graphics2/brontell_mystery_box_03.png", nullptr, 0.5},
                       {Flyer::megaphone, "white", 52, "graphics2/brontell_megaphone.png"}};
// The constructor fills bodies_ from this table and dress() looks its row up here, so a flyer
// without a row would have neither body nor wings to show.
static_assert(tellsOfAll(looks));

// The flyer's value is its index in bodies_, which has Flyer::end places: the values must start at
// zero and end must stay last.
std::size_t placeOf(Flyer flyer) {
    return static_cast<std::size_t>(flyer);
}

}  // namespace

FlyingReward::FlyingReward(Scene& scene)
    : View(scene.stage), layer(own(scene.layers.flyers->group())), group(layer->group()), scene_(scene) {
    const Catalogue& sheets = *scene.sheets;
    const auto sprite = [this](const Frames& frames, const char* name, double size = 1) {
        const auto made = group->sprite(frames, name);
        made->scaleX = size * scene_.layout.scaler;
        made->scaleY = size * scene_.layout.scalerY;
        return made;
    };
    wings_.left = sprite(sheets.wings, "white");
    wings_.right = sprite(sheets.wings, "white");
    for (const Look& look : looks)
        bodies_[placeOf(look.type)] = look.sheet ? sprite(sheets.*look.sheet, look.name)
                                                 : sprite(Frames(stage_.sheet(look.name)), "", look.size);
    group->visible = false;
    group->catchable = true;
    scene.floor->bossAnim->sight.flyingReward = group;
    View::onTouch(group, [this](const Touch& touch) { return onTouch(touch); });
    // Looked at again each time this signal comes, so a flyer vanishes and returns as screens open
    // and close, while its flight and lifetime run on.
    listen(stage_.acted, [this] { hideWhereCovered(); });

    listen(scene.floor->workLoop->workStarted, [this] { startAppearCountdown(); });
    listen(scene.floor->factorySwitch->leaving, [this] { leaveFactory(); });
    listen(scene.floor->factorySwitch->entered, [this] { enterFactory(); });
    // Selecting the floor again brings nothing twice, because enterFactory() clears the seconds it
    // finds.
    listen(scene.floor->tabSwitch->selected, [this](int tab) {
        if (tab == floorTab) enterFactory();
    });
    listen(scene.floor->powerUps->beginning, [this] { disappear(); });
    // Anything else ends its flight first. A megaphone in flight is kept, in case bringMegaphone()
    // can't start a new one.
    listen(scene.floor->incidents->floorBlocked, [this] {
        if (flyer_ != Flyer::megaphone) disappear();
        bringMegaphone();
    });
}

// --- When one comes ---

void FlyingReward::startAppearCountdown(Pause pause) {
    // Decided anew at each countdown, and false for a shorter one. As appear() starts the
    // countdown before it chooses, choose() reads the answer of this very moment, not the one from
    // when the last pause began.
    forceGiftBox_ = pause == Pause::usual && !promised_ && giftBoxDue();
    appears_.after(drawPause(pause), [this] { appear(); });
}

void FlyingReward::promise(Flyer first) {
    promised_ = first;
    startAppearCountdown();
}

int FlyingReward::drawPause(Pause pause) {
    // Stands before the shorter pause, so a promised one that is held back is tried again after
    // five seconds, not three or four.
    if (promised_) return promisedPause;
    if (pause == Pause::shorter) return shortPause.draw();
    // forceGiftBox_ is only true when giftBoxDue() has just found gameAds, so the pointer isn't
    // null here.
    if (forceGiftBox_) return (scene_.gameAds->videoAdAvailable ? giftWithVideo : giftWithoutVideo).draw();
    return (scene_.game.megaphoneOwned ? withMegaphone : usualPause).draw();
}

/** Nobody has watched a video for long: a gift box offers one. */
bool FlyingReward::giftBoxDue() const {
    // No time at all counts as long ago. Exactly 1200 seconds doesn't yet, 1201 does.
    const auto longAgo = [this](const std::optional<Seconds>& time) {
        return !time || scene_.now() - *time > giftBoxPause;
    };
    const int tables = staffedTables();
    // An unknown connection counts as none. In factory 1 two tables must be staffed, elsewhere one
    // is enough, as in gate().
    return scene_.gameAds && scene_.gameAds->networkConnection.value_or(false) &&
           longAgo(scene_.gameAds->videoAdStartTime) && longAgo(giftBoxShownTime_) && tables > 0 &&
           (tables > 1 || scene_.game.currentFactory != 1);
}

int FlyingReward::staffedTables() const {
    const auto& workers = scene_.floor->workers;
    return static_cast<int>(
        std::ranges::count_if(workers, [](const auto& worker) { return employed(worker->slot()); }));
}

/** The player is busy with something else, or the floor isn't at work. */
bool FlyingReward::floorTaken(const FlightWish& wish) const {
    const Game& game = scene_.game;
    // An empty wish is unequal to the megaphone as well, so a covered floor holds back all but an
    // explicitly wished megaphone.
    const bool blocked = wish.flyer != Flyer::megaphone && coveredBy(game, game.currentFactory) != 0;
    return floorCovered(scene_) || scene_.rewards->bankFlies() || eventOver(game) ||
           eventEndsSoon(scene_.game, scene_.now()) || bonusJobHere(game) || blocked;
}

// The order decides the pause: an open gift or share dialog gives the usual one even while rage
// runs. A forced wish only overrides a flyer that is already there and the single table in factory
// 1; with no staffed table, or while a power-up runs, it is refused too.
FlyingReward::Gate FlyingReward::gate(const FlightWish& wish) const {
    const Overlays& over = scene_.overlays;
    const bool advertised = scene_.gameAds && scene_.gameAds->fullScreenBlackRect->visible;
    if (over.giftDialog->visible || over.shareDialog->visible) return Gate::usual;
    const bool rages = runsAnywhere(scene_.game, PowerUp::rage, scene_.now());
    if (advertised || rages || over.recruitScreen->visible) return Gate::shorter;
    // Visible without being active is one that was caught and hasn't landed yet.
    if ((active || group->visible) && !wish.force) return Gate::usual;
    if (floorTaken(wish)) return Gate::shorter;
    const int tables = staffedTables();
    if (tables == 0 || (tables == 1 && scene_.game.currentFactory == 1 && !wish.force)) return Gate::usual;
    return powerUpRuns(scene_.game) ? Gate::usual : Gate::open;
}

bool FlyingReward::appear(const FlightWish& wish) {
    const Gate found = gate(wish);
    // The countdown to the next one begins first: it decides whether this one must be a gift box.
    startAppearCountdown(found == Gate::shorter ? Pause::shorter : Pause::usual);
    if (found != Gate::open) return false;
    // First a caught one lands, while flyer_ still says what it was; then stop() ends the flight
    // of one that a forced wish replaces. Choosing before this would pay out the wrong kind.
    settle();
    stop();
    flyer_ = choose(wish);
    dress(flyer_);
    takeOff();
    return true;
}

Flyer FlyingReward::choose(const FlightWish& wish) {
    gift = drawGift();
    // A wish leaves promised_ untouched, so the promise is kept for a later flight.
    if (wish.flyer) return *wish.flyer;
    Flyer chosen = Flyer::giftBox;
    if (const auto promised = std::exchange(promised_, {})) {
        chosen = *promised;
        if (chosen == Flyer::giftBox) gift = PowerUp::music;
    } else if (forceGiftBox_) {
        // Noted even if the box becomes a mystery box below. Without it giftBoxDue() would stay
        // true, and the next would be forced again.
        giftBoxShownTime_ = scene_.now();
    } else {
        chosen = drawFlyer(scene_.game, scene_.now());
    }
    const bool video = scene_.gameAds && scene_.gameAds->videoAdAvailable &&
                       scene_.gameAds->networkConnection.value_or(false);
    // A promised or forced gift box can turn into a mystery box too, but only while a video can be
    // shown.
    return chosen == Flyer::giftBox && video && drawMystery(scene_.game) ? Flyer::mysteryBox : chosen;
}

// --- The flight ---

void FlyingReward::dress(Flyer flyer) {
    const Layout& l = scene_.layout;
    const bool duck = flyer == Flyer::duck;
    const bool bats = scene_.game.currentFactorySet.get(scene_.game.currentFactory) == batSet && !duck;
    const Look& look = *rowOf(looks, flyer);
    for (const auto& body : bodies_) body->visible = false;
    const Ref<Object>& body = bodies_[placeOf(flyer)];
    body->visible = true;
    // The order stays in the group from flight to flight: after a duck the right wing lies in
    // front, until the next body is brought before it.
    duck ? wings_.right->toFront() : body->toFront();  // it turns: one wing is before it
    if (flyer == Flyer::giftBox) GiftBox::prepare(stage_);
    if (flyer == Flyer::mysteryBox) MysteryBox::prepare(stage_);
    // The side both places and mirrors the wing: for a bill at scaler 1 they stand at -52 and 52,
    // the left one with scaleX -1.
    for (const auto& [wing, side] : {std::pair{wings_.left, -1}, std::pair{wings_.right, 1}}) {
        wing->show(bats ? "bat" : look.wings);
        wing->place(side * look.wingAside * l.scaler, -wingUp * l.scalerY);
        wing->scaleX = side * l.scaler;
        wing->visible = true;
    }
}

void FlyingReward::takeOff() {
    const Layout& l = scene_.layout;
    // Must be set before hideWhereCovered(), which does nothing for an inactive flyer and is what
    // makes the group visible here.
    active = true;
    // Takes back what the last flight left: the size of the pop, or the mirrored duck.
    group->scale(1);
    group->alpha = 0;
    fade_ = tween(group, {.alpha = 1}, comes);
    group->rotation = randomBetween(-5, 5);
    group->place(
        randomBetween(static_cast<int>(edge * l.scaler), static_cast<int>(l.contentWidth - edge * l.scaler)),
        band.draw() * l.scalerY + l.topInset);
    hideWhereCovered();
    wings_.beat(flyer_ == Flyer::duck ? duckFlapTime : flapTime);
    flyOn();
    scene_.floor->bossAnim->animateBoss();
    // While it fades out at the end it is still active and can be caught; stop() then cancels the
    // fade.
    lives_.after(lifetime.draw(),
                 [this] { fade_ = tween(group, {.alpha = 0}, comes, [this] { disappear(); }); });
}

/** From place to place; the duck roams everywhere, and looks where it goes. */
void FlyingReward::flyOn() {
    const Layout& l = scene_.layout;
    const bool duck = flyer_ == Flyer::duck;
    const double margin = (duck ? duckEdge : edge) * l.scaler;
    const double x = randomBetween(static_cast<int>(margin), static_cast<int>(l.contentWidth - margin));
    const double lowest = duck ? duckDeep * l.contentHeight : band.to * l.scalerY;
    // With scalerY 1 and a content height of 1000 the duck gets 100 to 800, the others 100 to 200.
    const double y =
        randomBetween(static_cast<int>(band.from * l.scalerY), static_cast<int>(lowest)) + l.topInset;
    // Compared with where it is now, so before the tween moves it. pop() reads the sign again.
    if (duck) group->scaleX = x < group->x ? -1 : 1;
    // Each leg starts the next one when it ends; only cancelling flight_ in stop() breaks the
    // chain. In 10 to 12 seconds that makes two full legs, or three to four for the duck.
    flight_ = tween(group, {.x = x, .y = y}, {.time = duck ? duckLegTime : legTime, .ease = Ease::inOutQuad},
                    [this] { flyOn(); });
}

void FlyingReward::stop() {
    flight_.cancel();
    fade_.cancel();
    // It may have been caught half faded.
    group->alpha = 1;
    wings_.fold();
}

void FlyingReward::hideWhereCovered() {
    // A caught one is left alone, so it stays visible until land() hides it.
    if (active) group->visible = !floorCovered(scene_);
}

double FlyingReward::disappear() {
    if (!active) return 0;
    active = false;
    // Read before the timer is cancelled and the group hidden. 7600 milliseconds give 8, 400 give
    // 0; one that was under cover gives 0 too, and so isn't brought back by enterFactory().
    const double left = group->visible ? roundHalfUp(static_cast<double>(lives_.pause()) / 1000) : 0;
    lives_.cancel();
    stop();
    group->visible = false;
    startAppearCountdown();
    if (!scene_.overlays.recruitScreen->visible) {
        scene_.floor->bossAnim->stopWatching();
        scene_.floor->bossAnim->animateBoss();
    }
    return left;
}

// Cuts the pop or the way to the status bar short, but does all that landing does.
void FlyingReward::settle() {
    if (active || !group->visible) return;
    stop();
    land();
}

void FlyingReward::bringMegaphone() {
    const Game& game = scene_.game;
    const bool helps = !active && group->visible && flyer_ == Flyer::megaphone;  // one was just caught
    // Force lets it replace what flies, but gate() can still refuse, for example while rage runs.
    if (game.megaphoneOwned && !helps && coveredBy(game, game.currentFactory) != 0)
        appear({.flyer = Flyer::megaphone, .force = true});
}

/** What flew in a factory flies there again when the player comes back. */
void FlyingReward::leaveFactory() {
    Game& game = scene_.game;
    if (!game.factory.has(game.currentFactory)) return;
    // Before the factory changes, because land() checks the level of the current one.
    if (flyer_ != Flyer::productBox) settle();  // a bag lifts the level of its factory
    game.factory[game.currentFactory].giftSecondsLeft = disappear();
    // Seven places, so factory numbers up to 6; at() throws beyond that.
    left_.at(game.currentFactory) = flyer_;
}

void FlyingReward::enterFactory() {
    Game& game = scene_.game;
    // Who comes through the menu, as from the gym, sees the floor a moment later.
    if (game.selectedTab == menuTab || !game.factory.has(game.currentFactory)) return;
    // Cleared as it is read, so it returns once. The seconds only tell that something waits: the
    // new flight gets a full lifetime. If left_ holds nothing here, the wish is empty and choose()
    // picks as usual.
    const bool waits = std::exchange(game.factory[game.currentFactory].giftSecondsLeft, 0) > 0;
    if (waits) appear({.flyer = left_.at(game.currentFactory)});
}

// --- The catch ---

bool FlyingReward::onTouch(const Touch& touch) {
    if (scene_.overlays.cameraTutorial->visible || scene_.game.selectedTab == menuTab ||
        scene_.game.selectionMode)
        return false;
    // It flies on while something else is about to open.
    const bool busy = !scene_.game.uiActive && !scene_.overlays.recruitScreen->visible;
    if (!touch.ended() || !active || busy) return true;
    // Before all else, so that a second tap during the pop pays nothing, and disappear() no longer
    // ends it.
    active = false;
    lives_.cancel();
    Game& game = scene_.game;
    Factory& factory = game.factory[game.currentFactory];
    if (scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
    // The answer replaces the drawn gift before presentCaught is sent, so listeners find the final
    // one.
    if (flyer_ == Flyer::giftBox) gift = openGiftBox(factory, gift);
    // Who has chased it with quick taps opens nothing else.
    if (flyer_ == Flyer::cashBag || flyer_ == Flyer::productBox) catching_.emplace(game);
    // Must come before pop(), whose react() tells the boss the sum.
    pay();
    scene_.floor->bossAnim->stopWatching();
    scene_.sounds->play(scene_.sounds->blingSound);
    pop();
    ++game.flyingItemsCatched;
    // The product box is counted only when it lands, so land() saves again.
    scene_.saver->saveGame();
    caught(game.flyingItemsCatched);
    if (flyer_ == Flyer::giftBox || flyer_ == Flyer::mysteryBox) presentCaught(flyer_);
    return true;
}

void FlyingReward::pay() {
    Game& game = scene_.game;
    // Only the bag has a drawn sum; everything else counts as one.
    sum_ = flyer_ == Flyer::cashBag ? drawCashBag(game) : 1;
    scene_.floor->floorTap->onBillCollected(flyer_, sum_);
    if (flyer_ == Flyer::bill) underway_.emplace(scene_, Currency::bills).fly(sum_);
    if (flyer_ != Flyer::cashBag) return;
    underway_.emplace(scene_, coinsOf(game)).fly(sum_);
    scene_.statusBar->growth = sum_;
}

void FlyingReward::pop() {
    // Before the new tweens are made, as it would cancel them.
    stop();
    react();
    const bool lands = flyer_ == Flyer::bill || flyer_ == Flyer::cashBag;
    if (!lands) fade_ = tween(group, {.alpha = 0}, vanishes);
    // Keeps a duck that flies left looking left: it grows to -1.5 instead of turning over through
    // zero.
    const double facing = group->scaleX < 0 ? -1 : 1;
    flight_ = tween(group,
                    {.y = group->y - popRise * scene_.layout.scalerY,
                     .scaleX = facing * popSize,
                     .scaleY = popSize,
                     .rotation = randomBetween(-tilt, tilt)},
                    popUp, [this] {
                        // Bill and bag go on for another 500 milliseconds, so they land 1200 after
                        // the tap; the rest land here after 700.
                        if (flyer_ == Flyer::bill) return flyTo(scene_.statusBar->bill);
                        if (flyer_ == Flyer::cashBag) return flyTo(scene_.statusBar->coin);
                        land();
                    });
}

void FlyingReward::react() {
    BossTalk& boss = *scene_.floor->bossAnim->talk;
    switch (flyer_) {
        case Flyer::bill:
            return boss.bills(sum_);
        case Flyer::cashBag:
            return boss.coins(sum_);
        case Flyer::duck:
            return boss.about(Talk::duck);
        case Flyer::megaphone:
            return useMegaphone();
        default:
            return boss.about(Talk::surprise);
    }
}

void FlyingReward::flyTo(const Ref<Sprite>& at) {
    // The status bar's sprite has other coordinates than this layer, so its place goes through the
    // screen. It is taken once, when this leg begins.
    const Point there = layer->fromScreen(at->toScreen({}));
    flight_ = tween(group, {.x = there.x, .y = there.y, .scaleX = 1, .scaleY = 1, .rotation = 0}, home,
                    [this] { land(); });
}

// Reached by the end of a tween or early through settle().
void FlyingReward::land() {
    group->visible = false;
    // Gives up the hold before the level is checked below. For other flyers it is empty, and this
    // does nothing.
    catching_.reset();
    if (flyer_ == Flyer::bill || flyer_ == Flyer::cashBag) {
        // Filled by pay() for just these two, so flyer_ must not have changed since the catch.
        underway_->land();
        scene_.sounds->play(scene_.sounds->cashSound);
    }
    if (flyer_ == Flyer::cashBag) {
        scene_.statusBar->growth = 0;
        scene_.statusBar->popCoins();
        scene_.floor->levels->checkLevelUp(scene_.game.currentFactory);
    }
    // In the gym a caught product box is neither counted nor announced.
    if (flyer_ == Flyer::productBox && !inGym(scene_.game)) {
        scene_.game.lastProductBoxDay = dayOfMonth(scene_.now());
        ++scene_.game.prodBoxesCollectedToday;
        productBoxCaught();
        scene_.saver->saveGame();
    }
    scene_.floor->bossAnim->animateBoss();
}

/** It breaks what blocks the floor; where nothing does, everybody works as if he heard it. */
void FlyingReward::useMegaphone() {
    Floor& floor = *scene_.floor;
    floor.tabSwitch->selectTab(floorTab);
    // Tables are counted from 1, and the last one is included.
    for (int table = 1; table <= tablesPerFactory; ++table) floor.workers[table]->wakeUp();
    // Asked once, before anything breaks. If the blocker's object isn't there, the last branch
    // starts the power-up instead.
    const int blocker = coveredBy(scene_.game, scene_.game.currentFactory);
    if (blocker == Incident::bubbleWrap && floor.incidents->bubbleWrap)
        floor.incidents->bubbleWrap->breakAllBubbles();
    else if (blocker == Incident::iceBlock && floor.incidents->iceBlock)
        floor.incidents->iceBlock->breakAllIce();
    else
        floor.powerUps->startPowerUp(PowerUp::megaphone);
    floor.tutorials->showStartLogo();
}
