/*
 * Runs the event from its announcement to its reward. Signals from the clock, the files and the
 * countdown lead to checkEventState(), which works out the state from the server's time and passes
 * on to follow(), complete() or clearAway(). The player's way in and out goes through enterEvent()
 * and leave(), while the dialog and the earnings window are made when needed and dropped when
 * closed. The state lives in the game's eventData; doubledProfits there and lastHarvest_ here see
 * to it that a watched video is paid once. open() has to come first, as it makes the files and the
 * guide that the other methods use.
 */
#include "events/events.h"

#include "events/event_dialog.h"
#include "events/event_earnings.h"
#include "events/event_files.h"
#include "events/event_guide.h"
#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/harvest.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/countdowns.h"
#include "game/daily.h"
#include "game/event_presets.h"
#include "game/events.h"
#include "game/offline.h"
#include "game/saver.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

constexpr int nextEventDelay = 2000;  // after one was finished
constexpr int videoDoubt = 7000;      // milliseconds, after which Android's players are paid for a video
constexpr int lookAgain = 100;        // whether something else is still shown
constexpr Seconds longAway = 120;     // after which the player is told what was earned

}  // namespace

Events::Events(Scene& scene) : View(scene.stage), scene_(scene) {
    // The scene points back here for as long as this object lives; the destructor clears the
    // pointer.
    scene.events = this;
}

Events::~Events() {
    scene_.events = nullptr;
}

void Events::open() {
    leaveOtherEnvironment(scene_.game);
    files_ = std::make_unique<EventFiles>(scene_);
    guide = std::make_unique<EventGuide>(scene_);
    listen(files_->changed, [this] { checkEventState(); });
    listen(guide->arranged, [this] { buttonMoves(); });
    listen(guide->gaveUp, [this] { serverSilent(); });
    // The event factory is settled before anything looks at the event. A refresh then asks the
    // server which event is on; otherwise the held one is judged by the new time.
    listen(scene_.networkTime->measured, [this](bool refresh) {
        bookWork();
        refresh ? files_->checkRemoteEventId() : checkEventState();
    });
    listen(scene_.networkTime->changed, [this] {
        lookForEvent();
        stateChanged();
    });
    listen(scene_.countdownEnded, [this](Countdown kind) {
        if (kind != Countdown::event) return;
        // First the new state, then the guide: remove(true) judges by that state, so news of an
        // event that has just opened stay, while those of one that has just ended go.
        checkEventState();
        guide->remove(true);
    });
    listen(scene_.floor->factorySwitch->entered, [this] { factoryEntered(); });
    listen(scene_.eventLinkFollowed, [this](LinkNews news) {
        if (news == LinkNews::needsTrophy) guide->showLocked();
        if (news == LinkNews::startsSoon) guide->showWaiting();
    });
    // Forced, because the player asked: the window opens even when nothing has been earned.
    listen(scene_.statusBar->earningsWanted, [this] {
        if (inEvent(scene_.game)) showProfitsUI(true);
    });
    // Comes last, so that the listeners above are in place when the answer arrives.
    initEvent();
}

void Events::initEvent() {
    // The time is asked for first, since checkEventState() does nothing until it is known.
    if (!scene_.networkTime->server.empty()) scene_.networkTime->checkTime(true);
}

/** Nobody could be asked when the last one was over, or what was asked for didn't arrive. */
void Events::lookForEvent() {
    const Game& game = scene_.game;
    const bool none = game.eventData.eventState == EventState::unknown;
    // Without a trophy there is no event to take part in, and without the time its state couldn't
    // be told.
    if (none && timeKnown(game) && trophiesWon(game) > 0) files_->checkRemoteEventId();
}

/** As soon as the time is known: an employee of the day, whose time was over, loses by waiting. */
void Events::bookWork() {
    Game& game = scene_.game;
    // Only for an event that was entered and a player who is elsewhere.
    if (eventEntered(game) && !inEvent(game)) settleFactory(game, eventFactoryNumber, scene_.now());
}

void Events::forget() {
    files_->deleteAll();
    scene_.game.eventData.eventState = EventState::unknown;
    // Lets dress() work again; otherwise the next event would appear in the old pictures.
    scene_.game.eventGraphicsSetupOk = false;
}

// What the event is

void Events::checkEventState() {
    Game& game = scene_.game;
    EventData& event = game.eventData;
    // Also guards the offset that is read below: it may be used only once the time is known.
    if (!timeKnown(game) || !event.remoteEventIdReceived) return;
    if (event.eventConnectingState) return;                 // the floor first catches up with the time away
    if (event.eventState == EventState::completed) return;  // until its result is closed
    // Remembered before the state is overwritten: only an event that was active and is now unknown
    // has to be cleared away.
    const bool ran = event.eventState == EventState::active;
    // The server's time is the own clock plus the offset: 1000 with an offset of -20 gives 980. A
    // wrong clock on the phone thus doesn't move the event.
    event.eventState = eventStateAt(game, scene_.now() + *game.networkTimeOffset);
    if (event.eventState == EventState::completed)
        complete();
    else if (event.eventState != EventState::unknown)
        follow();
    else if (ran && event.localEventId != 0)
        clearAway();  // nobody entered it; perhaps there is another one
    stateChanged();
}

/** It comes, or it runs. */
void Events::follow() {
    Game& game = scene_.game;
    // Only times that were newly adopted restart the countdown and are worth saving.
    if (adoptEventTimes(game)) {
        scene_.counter(Countdown::event).resetTimer();
        scene_.saver->saveGame();
    }
    if (game.eventData.eventState == EventState::activeNotSupported) guide->showUpdateApp();
    // Comes again with each check while the event runs; the guide itself tells of it only once.
    if (game.eventData.eventState == EventState::active) guide->showEventAvailable();
}

/** Its time is up. Whoever is elsewhere sees it when they come back; what lies on its tables waits there. */
void Events::complete() {
    Game& game = scene_.game;
    removeProfitsUI();
    if (scene_.floor->employeeBoard->dialogShown()) scene_.floor->employeeBoard->closeDialog();
    if (dialog_) dialog_->updateDialogState();
    if (game.activeEOTDFactory == eventFactoryNumber) scene_.floor->employeeBoard->removeEotd();
    // Emptied before standStill(), whose harvest adds to it.
    lastHarvest_ = 0;
    if (inEvent(scene_.game)) standStill();
    completed();
    scene_.saver->saveGame();
}

// Notes what the last harvest paid, in case the reward for a video is still to come: money going
// from 500 to 620 adds 120 to lastHarvest_. If the double was granted before, nothing is noted.
void Events::harvestLast() {
    const Game& game = scene_.game;
    const double before = game.money2;
    const bool doubled = game.eventData.doubledProfits;
    scene_.floor->harvest->harvestProducts(HarvestType::ending);
    if (!doubled) lastHarvest_ += game.money2 - before;
    scene_.saver->saveGame();
}

/** The news that its video was watched came after the event's end. */
void Events::doubleLast() {
    // Flag and sum are both taken and cleared in one go, so a second call finds nothing to pay.
    // With 120 noted, 120 is paid once more.
    if (!std::exchange(scene_.game.eventData.doubledProfits, false)) return;
    scene_.floor->harvest->payAgain(std::exchange(lastHarvest_, 0));
    scene_.saver->saveGame();
    showEventDialog();
}

// The end as seen from inside, either when the time runs out or when the player comes back later.
// The harvest comes first, while power-up and work are still as they were.
void Events::standStill() {
    Floor& floor = *scene_.floor;
    harvestLast();
    floor.powerUps->endPowerUp(runningIn(scene_.game.factory[eventFactoryNumber]));
    floor.workLoop->stopCurrentFactoryWork();
    // Tables count from 1. Only employed workers take the closing stance, and they are woken
    // before it.
    for (int table = 1; table <= tablesPerFactory; ++table)
        if (Worker& worker = *floor.workers[table]; employed(worker.slot())) {
            worker.wakeUp();
            worker.eventCompletedStance();
        }
    scene_.sounds->play(scene_.sounds->blingSound2);
    showEventDialog();
}

// Runs after each change of factory. Elsewhere the event's windows have no place; in the event
// factory an event that is over is brought to its standstill now.
void Events::factoryEntered() {
    files_->lookForMissing();
    if (!inEvent(scene_.game)) {
        closeEventDialog();
        removeProfitsUI();
    } else if (eventOver(scene_.game)) {
        standStill();
    }
    buttonMoves();
}

// In and out

bool Events::busy() const {
    const Game& game = scene_.game;
    return inGym(game) || game.selectionMode || acts(game, PowerUp::motivator) || acts(game, PowerUp::rage) ||
           scene_.floor->employeeBoard->dialogShown();
}

// The order of the questions matters: an unsupported event is answered even without the time, and
// with the time unknown the press only asks for it and isn't made up for later. Inside the factory
// the button opens and closes the dialog, but once the event is over it no longer closes it.
void Events::eventButtonPressed() {
    Game& game = scene_.game;
    const EventData& event = game.eventData;
    if (busy() || !guide->takesTouches()) return;
    if (event.eventState == EventState::activeNotSupported) return guide->showUpdateApp();
    if (!timeKnown(game)) {
        scene_.networkTime->checkTime(true);
        return;
    }
    if (event.eventState == EventState::waiting) {
        scene_.counter(Countdown::event).bumpAnim();
        return guide->showWaiting();
    }
    if (!inEvent(scene_.game)) {
        if (enterEvent()) welcome();
    } else if (!dialog_) {
        showEventDialog();
    } else if (!eventOver(game)) {
        closeEventDialog();
    }
}

// Returns false and changes nothing in the factories when there is no way in. A running event
// needs its files whole; a completed one can be entered without them, so that its result can still
// be seen.
bool Events::enterEvent() {
    Game& game = scene_.game;
    EventData& event = game.eventData;
    const bool open = event.eventState == EventState::active || event.eventState == EventState::completed;
    const bool whole = files_->checkEventFiles();
    if (!open || busy() || (!whole && event.eventState != EventState::completed)) return false;
    guide->remove();  // it keeps the player on the menu
    // Kept before the switch below changes the current factory; leave() finds the way back by it.
    game.lastFactoryBeforeEventFactory = game.currentFactory;
    scene_.floor->factorySwitch->leaveFactory();
    // Compared before lastPlayedId is set further down. Only the first visit resets the stats; a
    // later one goes on with what is there.
    const bool first = event.lastPlayedId != event.localEventId;
    if (first) resetEventStats(game);
    initializeEventFactoryStats(game);
    if (first) enterTestEvent(game);
    // Before the factory is entered, so that it already appears in the event's pictures.
    if (whole) dress();
    event.lastPlayedId = event.lastNotifiedEvent = event.localEventId;
    scene_.floor->tabSwitch->selectTab(floorTab);
    scene_.floor->factorySwitch->enterFactory(eventFactoryNumber);
    scene_.saver->saveGame();
    stateChanged();
    buttonMoves();
    return true;
}

void Events::welcome() {
    if (eventOver(scene_.game)) return;  // its result is shown already
    // Who has earned nothing yet gets the dialog in its opening form, others see their earnings.
    if (scene_.game.factory[eventFactoryNumber].totalMoneyEarned == 0)
        showEventDialog(true);
    else
        showProfitsUI();
}

/** Once for each event. */
void Events::dress() {
    Game& game = scene_.game;
    // finishEvent() and forget() take this flag back for the next event.
    if (game.eventGraphicsSetupOk) return;
    // Holds only while the files are whole, which enterEvent() has tested before it calls this.
    const EventDefinition& event = files_->definition();
    scene_.floor->backdrop->palettes[eventFactorySet] = {event.behind, event.floor, event.wall};
    scene_.sheets->setupEventSprites(files_->sprite100Sheet, files_->sprite128Sheet);
    // Comes after the palette and the sprites, as it dresses the floor with them.
    scene_.floor->dressAnew();
    game.eventGraphicsSetupOk = true;
    dressed();
}

void Events::backToFactories() {
    leave();
    scene_.saver->saveGame();
}

// Doesn't save: backToFactories() does so at once, finishEvent() only after the reward is booked.
void Events::leave() {
    // These would keep the player here.
    scene_.floor->employeeBoard->closeDialog();
    scene_.floor->employeeBoard->putOffChoice();
    scene_.floor->powerUps->leaveMachines();
    closeEventDialog();
    removeProfitsUI();
    scene_.floor->factorySwitch->changeFactory(factoryBeforeEvent(scene_.game));
    scene_.floor->tabSwitch->selectTab(floorTab);
    stateChanged();
    buttonMoves();
}

void Events::connect() {
    closeEventDialog();
    guide->showConnecting();
}

// The state is brought up to date before it is judged. After 90 seconds away nothing opens, after
// 300 the earnings do; an event that is over shows its result however short the absence was.
void Events::tellNews(Seconds away) {
    guide->remove();
    checkEventState();
    if (eventOver(scene_.game))
        showEventDialog();
    else if (away > longAway)
        showProfitsUI();
}

// The dialog and the reward

void Events::showEventDialog(bool start) {
    // Listeners are added only when the dialog is made; a dialog that is already open is updated
    // and brought to the front.
    if (!dialog_) {
        dialog_ = std::make_unique<EventDialog>(scene_);
        listen(dialog_->closing, [this] { closeEventDialog(); });
        listen(dialog_->leaving, [this] { backToFactories(); });
        listen(dialog_->finishing, [this] { finishEvent(); });
    }
    dialog_->updateDialogState(start);
    dialog_->shown() ? dialog_->toFront() : dialog_->show();
    buttonMoves();
}

void Events::closeEventDialog() {
    if (!dialog_) return;
    dialog_.reset();
    buttonMoves();
}

void Events::finishEvent() {
    Game& game = scene_.game;
    if (!eventOver(game)) return;
    leave();
    // The leading colons call the game's function of the same name, which returns the number of
    // gift boxes won.
    const int boxes = ::finishEvent(game);
    game.eventGraphicsSetupOk = false;  // the next one brings its own
    if (boxes > 0) {
        scene_.sounds->play(scene_.sounds->blingSound2);
        giftBoxesEarned(boxes);
    }
    scene_.saver->saveGame();
    stateChanged();
    // The reward has two seconds to itself before the search for the next event begins.
    after(nextEventDelay, [this] { clearAway(); });
}

void Events::clearAway() {
    endTestEvent(scene_.game);
    files_->checkEventFiles();  // lets go of what isn't held any more
    initEvent();
}

// The earnings

void Events::showProfitsUI(bool force) {
    Game& game = scene_.game;
    const auto [money, products] = getFactoryStatistics(game, eventFactoryNumber, scene_.now());
    // Unless forced, the window stays away when either money or products is zero.
    if (!force && (money == 0 || products == 0)) return;
    if (!earnings_) {
        earnings_ = std::make_unique<EventEarnings>(scene_);
        listen(earnings_->closing, [this] { removeProfitsUI(); });
        listen(earnings_->collecting, [this] { collectProfits(); });
        listen(earnings_->videoWanted, [this] { watchVideo(); });
    }
    earnings_->shown() ? earnings_->toFront() : earnings_->show();
}

void Events::removeProfitsUI() {
    if (!earnings_) return;
    earnings_.reset();
}

void Events::back() {
    // One window per press, the earnings first. Doubled earnings aren't closed this way, nor is
    // the result of an event that is over.
    if (earnings_ && !scene_.game.eventData.doubledProfits) {
        removeProfitsUI();
    } else if (dialog_ && !eventOver(scene_.game)) {
        closeEventDialog();
    }
}

void Events::collectProfits() {
    Game& game = scene_.game;
    removeProfitsUI();
    if (!inEvent(scene_.game)) return;
    Floor& floor = *scene_.floor;
    // It is saved as soon as it is paid.
    const bool doubled = std::exchange(game.eventData.doubledProfits, false);
    // Runs only for a doubled reward: the video also wakes the sleeping workers, while the boss
    // below wakes in either case.
    for (int table = 1; doubled && table <= tablesPerFactory; ++table)
        if (Worker& worker = *floor.workers[table]; worker.slot().isSleeping) worker.wakeUp();
    if (floor.boss->isSleeping) floor.boss->wakeUp();
    if (!floor.harvest->harvestProducts(HarvestType::reward, doubled)) {
        game.eventData.doubledProfits = doubled;  // what can't be taken now is worth as much later
        return;
    }
    floor.workLoop->setToWork();
    scene_.saver->saveGame();
}

void Events::watchVideo() {
    if (!scene_.gameAds) return;
    Game& game = scene_.game;
    // Counted before the video starts, so one that is cancelled uses up its turn as well.
    useToday(game, game.eventAdDay, game.eventAdsLeftToday, scene_.now());
    scene_.gameAds->showVideoAd({.videoAdType = "eventdouble",
                                 .reward = whileHere([this] { rewardVideoAd(); }),
                                 .cancel = whileHere([this] {
                                     if (earnings_) earnings_->videoEnded();
                                 })});
    // Not on Apple's devices: there only the reward callback pays.
    if (!game.isApple) videoDoubt_.after(videoDoubt, [this] { settleVideo(); });
}

/** Android's services may forget to tell of a reward. One that was closed early can't be told from it. */
void Events::settleVideo() {
    // Looks only once. If the reward has arrived or the window was closed in the meantime, nothing
    // more is paid.
    const bool open = earnings_ && !scene_.game.eventData.doubledProfits;
    if (open && !scene_.gameAds->fullScreenBlackRect) rewardVideoAd();
}

void Events::rewardVideoAd() {
    // The reward is here, so the doubt timer mustn't bring a second one.
    videoDoubt_.cancel();
    Game& game = scene_.game;
    if (!eventEntered(game)) return;  // it is over, and there may be another one
    // Saved when the flag is first set, before anything is shown. The repeated calls below find it
    // set and don't save again.
    if (!std::exchange(game.eventData.doubledProfits, true)) scene_.saver->saveGame();
    // Whoever was away for the video first sees what all factories made.
    if (scene_.overlays.collectDialog->visible) return after(lookAgain, [this] { rewardVideoAd(); });
    scene_.sounds->play(scene_.sounds->blingSound);
    if (!inEvent(game)) enterEvent();
    // After the event's end the last harvest is paid again at once; while it runs, the window
    // shows the earnings and collectProfits() uses the flag.
    if (inEvent(game)) eventOver(game) ? doubleLast() : showProfitsUI();
    if (earnings_) earnings_->videoEnded();
}
