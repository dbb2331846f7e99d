#include "traveller.h"

#include <fstream>

#include "game/new_game.h"
#include "game/numbers.h"
#include "game/offers.h"
#include "game/presets.h"
#include "game/record.h"
#include "game/standing.h"
#include "gym/gym.h"
#include "gym/gym_tabs.h"
#include "gym/visit.h"
#include "scene/tabs.h"

namespace {

constexpr Seconds day = 24 * 3600;
constexpr std::int64_t longestStart = 20'000;  // milliseconds, as these
constexpr std::int64_t answering = 13'000;     // until the store, the event server and the videos have

/** Nothing of its own will come up in the next hour. */
Game beginning(Seconds now) {
    Game game = newGame();
    beginPreset(game, {.preset = Preset::secondRound}, now);
    game.eulaShown = true;
    game.firstTimeStart = false;
    game.startTime = now - 100 * day;
    game.bigGiftCounterEndTime = now + day;
    game.bonusJobCounterEndTime = now + day;
    game.lastIncidentStartTime = now;
    game.notificationPermitState = 1;
    game.shopTutorialNumber = 3;
    game.cameraTutorialShown = game.doubleTutorialShown = game.mysteryTutorialShown = true;
    game.medalAvailable = game.coinRainTutorialDone = true;
    game.factory[1].workerStats[2].medal = false;
    game.factory[1].workerStats[tablesPerFactory] = {};
    game.gymData.firstTime = false;
    for (const int place : {2, 5}) {
        game.gymData.treadmillLevel[place] = 3;
        game.gymData.selectedWorkerType[place] = place;
    }
    game.iapData.iapBillsPurchased = 1;
    game.iapData.lastOfferType = billOffer;
    game.iapData.lastOfferTime = now;
    return game;
}

bool isCross(const Object& object) {
    const auto* sprite = dynamic_cast<const Sprite*>(&object);
    return sprite &&
           (sprite->name() == "closebutton" || sprite->name() == "backoff" || sprite->name() == "xclose");
}

/** The topmost one. */
Ref<Object> cross(const Group& group) {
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
    handset.reset();
    const auto now = static_cast<Seconds>(clock.today());
    Game game = beginning(now);
    game.eventData.lastNotifiedEvent = events->current();
    std::ofstream(folder / "brontell.dat") << writeRecord(game, now);
    startAnew();
}

void Traveller::startAnew() {
    if (handset) close();
    seedRandom(1);  // the same pictures hang on the walls
    start();
    handset->phone.gameNetwork.agreed = true;
    handset->phone.reachability.pretend = true;
    for (const auto latest = clock.now() + longestStart; game().gameLoading && clock.now() < latest;)
        wait(frame);
    wait(answering);
}

void Traveller::tapTab(int tab) {
    const auto place = static_cast<std::size_t>(tab);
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
    handset->stage.touch(Phase::began, finger, x, y);
    for (int i = 1; i <= steps; ++i) {
        wait(frame);
        handset->stage.touch(Phase::moved, finger, x + by * i / steps, y);
    }
    if (meanwhile) meanwhile();
    handset->stage.touch(Phase::ended, finger, x + by, y);
    settle();
}

void Traveller::tapCross() {
    tap(cross(*handset->stage.root()));
    settle();
}

void Traveller::pressBack() {
    handset->app.back();
    settle();
}
