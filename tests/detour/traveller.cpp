/*
 * Makes the saved game of a player who is far along, opens it on a simulated phone and moves
 * through it mostly by touches. startOver writes the record and startAnew opens a game from the
 * folder, lays a new Line under its network and waits until loading and the first answers are
 * over. The moves then tap and settle, so that the next one finds things at rest. line_ points
 * into an object that the handset owns, so leave, callAway and reconnect need the handset of the
 * latest startAnew.
 */
#include "traveller.h"

#include <fstream>
#include <memory>

#include "events/events.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/offers.h"
#include "game/presets.h"
#include "game/record.h"
#include "game/standing.h"
#include "gym/gym.h"
#include "gym/gym_tabs.h"
#include "gym/visit.h"
#include "line.h"
#include "rewards/flying_reward.h"
#include "scene/game_ads.h"
#include "scene/network_time.h"
#include "scene/tabs.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"

namespace {

constexpr Seconds day = 24 * 3600;
constexpr std::int64_t longestStart = 20'000;  // milliseconds, as these
constexpr std::int64_t answering = 13'000;     // until the store, the event server and the videos have
constexpr std::int64_t showing = 4'000;        // until all factories have told what they made
constexpr std::int64_t patience = 16'000;      // then nobody waits for the event server any more

// Two waits end a day after `now`, and the last incident and the last offer count as having just
// happened.
void putOff(Game& game, Seconds now) {
    game.bigGiftCounterEndTime = now + day;
    game.bonusJobCounterEndTime = now + day;
    game.lastIncidentStartTime = now;
    game.iapData.lastOfferTime = now;
}

Game beginning(Seconds now) {
    Game game = newGame();
    // The preset comes first, since the lines below change single values of what it made.
    beginPreset(game, {.preset = Preset::secondRound}, now);
    putOff(game, now);
    game.eulaShown = true;
    game.firstTimeStart = false;
    game.startTime = now - 100 * day;
    game.notificationPermitState = 1;
    game.shopTutorialNumber = 3;
    game.cameraTutorialShown = game.doubleTutorialShown = game.mysteryTutorialShown = true;
    game.medalAvailable = game.coinRainTutorialDone = true;
    game.factory[1].workerStats[2].medal = false;
    game.factory[1].workerStats[tablesPerFactory] = {};
    game.gymData.firstTime = false;
    // Two gym places are filled, each with the worker type of its own number.
    for (const int place : {2, 5}) {
        game.gymData.treadmillLevel[place] = 3;
        game.gymData.selectedWorkerType[place] = place;
    }
    game.iapData.iapBillsPurchased = 1;
    game.iapData.lastOfferType = billOffer;
    return game;
}

// Goes by the sprite's name; for an object that is no sprite the cast gives null and the answer is
// no.
bool isCross(const Object& object) {
    const auto* sprite = dynamic_cast<const Sprite*>(&object);
    return sprite &&
           (sprite->name() == "closebutton" || sprite->name() == "backoff" || sprite->name() == "xclose");
}

/** The topmost one. */
Ref<Object> cross(const Group& group) {
    // Children count from 1, and the last lies on top, so the search runs downwards and looks
    // through a whole group before it turns to what lies beneath. A hidden or fully transparent
    // child is passed over with everything inside it. Without a match the Ref is empty.
    for (int i = group.count(); i > 0; --i) {
        const Ref<Object> child = group.child(i);
        if (!child->visible || child->alpha <= 0) continue;
        if (isCross(*child)) return child;
        if (const auto* inner = dynamic_cast<const Group*>(&*child))
            if (const auto found = cross(*inner)) return found;
    }
    return {};
}

}  // namespace

Traveller::Traveller() : Player("android", online) {
    startOver();
}

void Traveller::startOver() {
    // With no handset left, startAnew skips close(), so no closing of the old game comes after the
    // record written below.
    handset.reset();
    seedRandom(1);  // the same factories
    const auto now = static_cast<Seconds>(clock.today());
    Game game = beginning(now);
    game.eventData.lastNotifiedEvent = events->current();
    // The stream is a temporary: it is flushed and closed at the end of this statement, before
    // startAnew opens the game.
    std::ofstream(folder / "brontell.dat") << writeRecord(game, now);
    startAnew();
}

void Traveller::startAnew() {
    if (handset) close();
    seedRandom(1);  // the same pictures hang on the walls
    start();
    auto line = std::make_unique<Line>();
    // Taken before the move, which empties `line` but leaves the object where it is.
    line_ = line.get();
    handset->phone.http.internet = std::move(line);
    handset->phone.gameNetwork.agreed = true;
    handset->phone.permissions.decided[device::Permission::reminders] = device::Permitted::yes;
    handset->phone.reachability.pretend = true;
    // Ends as soon as the game has loaded, or after 20,000 ms at the latest; the 13,000 ms for the
    // answers follow in either case.
    for (const auto latest = clock.now() + longestStart; game().gameLoading && clock.now() < latest;)
        wait(frame);
    wait(answering);
}

void Traveller::clearDiary() {
    putOff(game(), scene().now());
    scene().gameAds->videoAdStartTime = scene().now();  // else a gift box offers one
    scene().rewards->flyingReward->disappear();         // a tap could catch it
}

void Traveller::tapTab(int tab) {
    const auto place = static_cast<std::size_t>(tab);
    // The same number picks a tab from the gym's row or from the factory's, depending on where he
    // is now.
    inGym(game()) ? tap(scene().gym->visit->tabs->tabs[place]) : tap(scene().tabs->tabs[place]);
}

void Traveller::turnTo(int tab) {
    tapTab(tab);
    settle();
}

void Traveller::drag(double by, const std::function<void()>& meanwhile) {
    constexpr int steps = 12;
    constexpr int finger = 2;  // the first one taps
    using Phase = stage::Touch::Phase;
    const double x = width() / 2;
    const double y = (game().selectedTab == shopTab ? 0.88 : 0.29) * height();  // where no key is
    handset->touch(Phase::began, finger, x, y);
    // One step a frame: with `by` = 120 the finger goes 10 further each time and stands at x + 120
    // after the twelfth. `by` is a double, so the division loses nothing. The finger is still down
    // there while `meanwhile` runs.
    for (int i = 1; i <= steps; ++i) {
        wait(frame);
        handset->touch(Phase::moved, finger, x + by * i / steps, y);
    }
    if (meanwhile) meanwhile();
    handset->touch(Phase::ended, finger, x + by, y);
    settle();
}

void Traveller::tapCross() {
    tap(cross(*handset->stage.root()));
    settle();
}

void Traveller::pressBack() {
    handset->back();
    settle();
}

void Traveller::enterEvent() {
    // Does nothing if he is there already, so it can be repeated; it ends on the floor tab either
    // way.
    if (!inEvent(game())) scene().events->enterEvent();
    turnTo(floorTab);
}

void Traveller::enterGym() {
    if (!inGym(game())) {
        // The sign hangs in the shop, so that tab has to be open before the tap. Once he is in the
        // gym, turnTo below uses the gym's own tabs.
        turnTo(shopTab);
        tap(scene().shop->gymSign->group);
        settle();
    }
    turnTo(floorTab);
}

void Traveller::leave(std::int64_t seconds, Answers answers) {
    // An empty optional equals no number, so `never` gives false here. Below, `!answers` asks
    // whether it is empty, not whether it is 0: `never` cuts the line, 0 makes it quick and 3000
    // makes it slow.
    handset->phone.reachability.pretend = answers == atOnce;
    line_->become(!answers ? Line::cut : answers == atOnce ? Line::quick : Line::slow);
    away(seconds);
}

void Traveller::glance(Answers answers) {
    constexpr std::int64_t moment = 5;
    constexpr std::int64_t look = 100;
    leave(moment, answers);
    wait(look);
}

void Traveller::callAway(std::int64_t seconds, Answers answers) {
    leave(seconds, answers);
    // A slow line turns quick once the given time is over. With 3000 he waits 3,000 and then 4,000
    // ms after coming back; with `never` the line stays cut and he waits 16,000.
    if (answers) {
        wait(*answers);
        handset->phone.reachability.pretend = true;
        line_->become(Line::quick);
    }
    wait(answers ? showing : patience);
}

void Traveller::reconnect() {
    handset->phone.reachability.pretend = true;
    line_->become(Line::quick);
    // Told last, so that whatever the game asks on this news meets a quick line.
    scene().networkTime->networkIs(true);
    settle();
}
