/*
 * Lists the screens that can be pictured, each with a name, a function that prepares the game, or
 * null, and a way that leads a Visitor there. The preparing functions build on one another, from
 * veteran() up to legend(), and set their times relative to the moment they are given. Ways other
 * than those of the opening begin, directly or through another way, with start(), so what they
 * change afterwards is changed in a running game. The picture shows the moment at which the way
 * ends; its last wait therefore decides how far an animation has come.
 */
#include "gallery/screens.h"

#include <filesystem>

#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "collection/album.h"
#include "collection/collection.h"
#include "collection/people_pages.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/levels.h"
#include "floor/power_ups.h"
#include "game/calendar.h"
#include "game/cloud_copy.h"
#include "game/economy.h"
#include "game/job_offer.h"
#include "game/offers.h"
#include "game/presets.h"
#include "game/training.h"
#include "game/trophy.h"
#include "gym/drink_machine.h"
#include "gym/gym.h"
#include "gym/gym_shop.h"
#include "gym/training_dialog.h"
#include "gym/treadmill_keys.h"
#include "gym/visit.h"
#include "gym/worker_picker.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "menu/gift_draw.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "menu/settings.h"
#include "menu/testers_menu.h"
#include "office/office.h"
#include "office/office_screen.h"
#include "office/reset_dialog.h"
#include "office/tasks.h"
#include "rewards/confetti_rain.h"
#include "rewards/daily_bank.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_dialog.h"
#include "rewards/rewards.h"
#include "scene/clipboard.h"
#include "scene/game_ads.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "store/bill_shop.h"
#include "store/offers.h"
#include "store/store.h"

namespace {

using V = Visitor;

constexpr int started = 9000;  // milliseconds until the floor stands and the event server has answered
constexpr Seconds hour = 3600;

// --- Who plays ---

/** On the first evening: five people, and a second factory in sight. */
void beginner(Game& game, Seconds now) {
    game.startTime = now - hour;
    game.money = 8000;
    game.bills = 3;
    game.numberOfWorkers = 5;
    Factory& factory = game.factory[1];
    factory.factoryLevel = 7;
    // Exactly what level 7 asks for, so that level and earnings agree.
    factory.totalMoneyEarned = factory.levelMoneyRequirement[7];
    for (const int table : {1, 3, 5, 6, 8}) {
        // Type and level follow from the table: table 1 gets type 20 at level 2, table 8 type 160
        // at level 9.
        factory.workerStats[table] = {.workerType = 20 * table, .level = 1 + table};
        game.workersDiscovered[20 * table] = true;
    }
}

/** In the second round: four factories full of people and robots, a fifth that has just begun. */
void veteran(Game& game, Seconds now) {
    // The preset comes first; the lines below adjust what it leaves.
    beginPreset(game, {.preset = Preset::secondRound}, now);
    game.startTime = now - 200 * hour;
    // This end and the next lie ahead, so neither gift nor job is due yet. lucky() moves both to
    // the present.
    game.bigGiftCounterEndTime = now + 3 * hour;
    game.bonusJobCounterEndTime = now + 2 * hour;
    game.lastIncidentStartTime = now;
    game.iapData.iapBillsPurchased = 1;
    game.iapData.lastOfferType = billOffer;
    game.iapData.lastOfferTime = now;
    game.notificationPermitState = 1;
    game.cameraTutorialShown = game.doubleTutorialShown = game.mysteryTutorialShown = true;
    game.eventData.lastCollectedEventId = 1;
    // One number for each task, indexed by Task. champion() and legend() replace the one for
    // trophies afterwards.
    game.achievementProgress = {14, 52000, 31, 1, 120000, 9, 4};
    // The last factory of the round gets types 92, 95 and 97 at three tables. Nobody is seated at
    // table 6 here, which is the one openRecruit() asks for.
    for (const int table : {2, 5, 7})
        game.factory[factoriesPerRound].workerStats[table] = {.workerType = 90 + table};
    // Stops before the last factory, which was dealt with above.
    for (int number = 1; number < factoriesPerRound; ++number)
        for (int table = 1; table <= tablesPerFactory; ++table) {
            WorkerStats& slot = game.factory[number].workerStats[table];
            // Spreads the levels between 2 and 10 without chance, so that pictures from two runs
            // can be compared: table 4 in factory 3 has 12 % 9 = 3 and gets level 5.
            slot.level = 2 + (table * number) % 9;
            slot.readyCount = 3 * table;
            // Worth 500 for each finished piece: table 4 has 12 of them, worth 6000.
            slot.stackValue = 500 * slot.readyCount;
            slot.medal = table % 3 == 0;
            // In factory 2 robots stand at the even tables, so it shows both kinds of worker;
            // "workers-robots" goes there for that reason.
            if (number == 2 && table % 2 == 0) slot.robotType = game.currentFactorySet[number];
        }
}

/** A veteran with a gift and a job waiting. */
void lucky(Game& game, Seconds now) {
    // Has to come before the two lines below, as it sets both counters hours ahead.
    veteran(game, now);
    game.bigGiftCounterEndTime = now;
    game.bonusJobCounterEndTime = now;
}

/** Many rounds later. */
void champion(Game& game, Seconds now) {
    veteran(game, now);
    game.achievementProgress[Task::trophies] = 23;
}

/** All that the next trophy asks for is there. */
void winner(Game& game, Seconds now) {
    veteran(game, now);
    // Asked after veteran(), because the goal depends on the state of the game.
    const TrophyGoal goal = nextTrophy(game);
    // Includes the last factory, unlike the loop in veteran(): the trophy looks at the whole
    // round.
    for (int number = 1; number <= factoriesPerRound; ++number) {
        Factory& factory = game.factory[number];
        factory.factoryLevel = goal.level;
        // Earnings reach the requirement of the level after the goal, so the table of requirements
        // must have an entry at goal.level + 1.
        factory.totalMoneyEarned = factory.levelMoneyRequirement[goal.level + 1];
        factory.upgradeRequired = true;
    }
    // Just the price, with nothing left over.
    game.money = goal.price;
}

void trained(Game& game, Seconds now) {
    veteran(game, now);
    // This is what sets "gym" apart from "gym-first", which enters with a plain veteran.
    game.gymData.firstTime = false;
    game.gymData.treadmillLevel = {0, 3, 0, 3, 3, 3, 0, 3, 0};
    // Gives types 22, 44, 55, 66 and 88. "gym-award" sets speeds for the same five places, so the
    // two lists have to change together.
    for (const int place : {2, 4, 5, 6, 8}) game.gymData.selectedWorkerType[place] = 11 * place;
}

/** All trophies are won. */
void legend(Game& game, Seconds now) {
    // Builds on trained(), not on veteran(), because "gym-picker-won" goes to the gym with this
    // game.
    trained(game, now);
    game.achievementProgress[Task::trophies] = numberOfTrophies;
    // As many rewards collected as trophies won, so none is left waiting.
    game.achievementRewardsCollected[Task::trophies] = numberOfTrophies;
}

// The kind of offer is a template parameter, so that offered<toolsOffer> takes the same two
// arguments as the other preparing functions and can stand in the list by itself.
template <int type>
void offered(Game& game, Seconds now) {
    veteran(game, now);
    game.iapData.currentOfferType = type;
    game.iapData.lastOfferTime = now;
    // Still ahead when the way gets there, which takes some seconds only.
    game.specialOfferEndTime = now + 2 * hour;
}

// --- Ways ---

void start(V& v) {
    v.wait(started);
    // Takes away a daily bank that came by itself and would be in the picture. A way that wants
    // one has to ask for it afterwards, as sendPiggyBank() does.
    v.scene().rewards->dailyBank.reset();
    v.clearAir();
}

// Calls start() itself, so ways that use it don't. The number is a template parameter to let
// factory<2> stand in the list as a complete way.
template <int number>
void factory(V& v) {
    start(v);
    v.scene().floor->factorySwitch->changeFactory(number);
    v.wait(4000);
    v.clearAir();
}

template <PowerUp type>
void powerUp(V& v) {
    start(v);
    v.scene().floor->powerUps->startPowerUp(type);
    v.wait(2500);
}

template <Incident::Kind kind>
void befall(V& v) {
    start(v);
    v.game().incidents[kind].activeFactory = v.game().currentFactory;
    // A resignation needs more than the active factory: someone has to be gone. The type of the
    // person at table 5 is noted before the slot is emptied; the other way round it would be lost.
    if (kind == Incident::resignation) {
        WorkerStats& slot = v.game().factory[v.game().currentFactory].workerStats[5];
        v.game().incidents[kind].incidentStatus[5] = slot.workerType;
        slot = {};
    }
    // The lines above wrote straight into the game, so the scene has to be told to show it.
    v.refresh();
    v.wait(2000);
}

template <int number>
void tab(V& v) {
    start(v);
    v.turnTo(number);
}

void openRecruit(V& v) {
    factory<5>(v);
    v.turnTo(workersTab);
    // Opens place 6 in factory 5, one of those that veteran() leaves without a worker.
    v.scene().management->recruitScreen->open(6);
    v.wait(2500);
}

void shopPage(V& v, Clipboard::Page page) {
    tab<shopTab>(v);
    v.scene().shop->clipboard->turnTo(page);
    v.wait(1500);
}

void scrollShop(V& v, double share) {
    tab<shopTab>(v);
    ScrollList& list = v.scene().shop->upgrades->list;
    // A share of the furthest position instead of a number of pixels, so that it suits any screen
    // height and length of list: 0.5 is the middle, 1 the end.
    list.goTo(share * list.furthest());
    v.wait(300);
}

// Meant for a game prepared by offered(), which decides what kind of offer the dialog shows.
void offer(V& v) {
    start(v);
    v.wait(6000);
    v.scene().store->offers->showOfferDialog();
    v.wait(3500);
}

// Ends while the thing is still in the air. openPresent() shows what comes after the catch.
template <Flyer flyer>
void fly(V& v) {
    start(v);
    v.scene().rewards->flyingReward->appear({.flyer = flyer, .force = true});
    v.wait(3000);
}

template <Flyer box>
void openPresent(V& v) {
    start(v);
    // Begins with the catch itself, so the way neither waits for the flight nor has to hit a
    // moving target.
    v.scene().rewards->flyingReward->presentCaught(box);
    v.wait(4500);
}

void sendPiggyBank(V& v) {
    start(v);
    // Set before the check below, so that the check finds a bank waiting. start() has removed any
    // earlier one.
    v.game().trophyBankWaits = true;
    v.scene().rewards->checkDailyBank();
    v.wait(3000);
}

void openDraw(V& v) {
    tab<menuTab>(v);
    v.scene().menu->openDraw();
    v.wait(1500);
}

void openSettings(V& v) {
    tab<menuTab>(v);
    v.scene().menu->openSettings();
    v.wait(800);
}

void openTasks(V& v) {
    tab<menuTab>(v);
    v.scene().office->openTasks();
    v.wait(1500);
}

void openOffice(V& v) {
    tab<menuTab>(v);
    v.scene().office->open();
    v.wait(2000);
}

/** One of the three in the office. */
void officeTab(V& v, int number) {
    // Numbers count from 1. Three tabs share the width, so their middles lie at 1/6, 3/6 and 5/6:
    // on a width of 1080 that is 180, 540 and 900. The height is halfway between the top of the
    // tabs and the lower edge of the screen.
    openOffice(v);
    const double top = v.scene().office->screen->tabsTop();
    v.tap({v.width() * (2 * number - 1) / 6, (top + v.height()) / 2});
    v.wait(2000);
}

// One animation, stopped at different moments: the list asks for 1500, 6000, 10500 and 17000
// milliseconds to show its start, the safe, the end and the new round.
void celebrate(V& v, int milliseconds) {
    openOffice(v);
    v.scene().office->showResetAnimation();
    v.wait(milliseconds);
}

// The album is fetched only after open() and a second of waiting. The reference belongs to the
// scene, so callers use it on the spot and don't keep it.
Album& openAlbum(V& v) {
    tab<menuTab>(v);
    v.scene().collection->open();
    v.wait(1000);
    return *v.scene().collection->album;
}

void enterEvent(V& v) {
    start(v);
    // Enters before the factory is filled, so that whatever entering sets up can't wipe out the
    // level and workers written below.
    v.scene().events->enterEvent();
    v.wait(1500);
    Factory& factory = v.game().factory[eventFactoryNumber];
    factory.factoryLevel = 27;
    // Each table gets its own type and stack: table 1 has type 107 and 1 piece worth 90, table 4
    // type 128 and 4 pieces worth 360.
    for (int table = 1; table <= tablesPerFactory; ++table)
        factory.workerStats[table] = {
            .workerType = 100 + 7 * table, .level = 3, .readyCount = table, .stackValue = 90.0 * table};
    // Level and workers were written past the scene, which shows them only after this.
    v.refresh();
    v.clearAir();
    v.wait(1000);
}

void endEvent(V& v) {
    // With a length of one second the event is over by the time the next line looks at it. Callers
    // have entered the event before, so more than a second has passed since.
    v.game().eventData.localEventDuration = 1;
    v.scene().events->checkEventState();
    v.wait(2500);
}

// Takes a pointer to one of the guide's methods, so that the notes about waiting, being locked and
// connecting share one way. Such a method may have neither arguments nor a result.
void openAdvice(V& v, void (EventGuide::*advice)()) {
    start(v);
    ((*v.scene().events->guide).*advice)();
    v.wait(2500);
}

Visit& enterGym(V& v) {
    tab<shopTab>(v);
    v.scene().floor->gymDoor->enterGym();
    v.wait(2500);
    // Read only after the door has been used and the gym has had time to appear; before that there
    // need not be a visit.
    return *v.scene().gym->visit;
}

void openPicker(V& v) {
    Visit& visit = enterGym(v);
    // The keys to tap stand on the page of the runners, so the page has to be turned, and to have
    // arrived, before the tap.
    visit.turnTo(Visit::runners);
    v.wait(900);
    v.tap(visit.keys->keys[5].group);
    v.wait(900);
}

void gymShop(V& v, Clipboard::Page page) {
    Visit& visit = enterGym(v);
    visit.turnTo(Visit::shopTab);
    visit.shop->clipboard.turnTo(page);
    v.wait(1500);
}

CloudDialog& openCloud(V& v) {
    openSettings(v);
    v.scene().cloud->openDialog();
    v.wait(2500);
    // Not every profile need have this dialog. NotHere makes takePictures() name the screen as
    // absent and go on, where using the empty pointer would end the run.
    if (!v.scene().cloud->dialog) throw NotHere();
    return *v.scene().cloud->dialog;
}

// Saves and confirms, and returns the dialog still open, so that "cloud-load" and "cloud-save" can
// tap a further button with a saved game already there.
CloudDialog& saveToCloud(V& v) {
    CloudDialog& dialog = openCloud(v);
    v.tap(dialog.saveButton);
    v.tap(dialog.confirmButton);
    v.wait(1000);
    return dialog;
}

}  // namespace

// clang-format off
const std::vector<Screen> screens{
    // The start
    {"loading", nullptr, [](V& v) { v.wait(1200); }},
    {"terms", nullptr, [](V& v) { v.readsTerms = true; v.wait(started); }},
    {"first-start", nullptr, [](V& v) { v.wait(started); }},
    {"first-hint", nullptr, [](V& v) { v.wait(started + 9000); }},

    // The floor
    {"floor-beginner", beginner, factory<1>},
    {"floor-1", veteran, factory<1>},
    {"floor-complete", winner, factory<1>},
    {"floor-2", veteran, factory<2>},
    {"floor-3", veteran, factory<3>},
    {"floor-4", veteran, factory<4>},
    {"floor-5", veteran, factory<5>},
    {"floor-level-up", veteran, [](V& v) { start(v); v.scene().floor->levels->levelReached(1); v.wait(900); }},
    {"power-speed", veteran, powerUp<PowerUp::speed>},
    {"power-profit", veteran, powerUp<PowerUp::profit>},
    {"power-music", veteran, powerUp<PowerUp::music>},
    {"power-mug", veteran, powerUp<PowerUp::mug>},
    {"power-rage", veteran, powerUp<PowerUp::rage>},
    {"power-motivator", veteran, powerUp<PowerUp::motivator>},
    {"incident-wrap", veteran, befall<Incident::bubbleWrap>},
    {"incident-ice", veteran, befall<Incident::iceBlock>},
    {"incident-letter", veteran, befall<Incident::resignation>},
    {"employee", veteran, [](V& v) { start(v); v.scene().floor->employeeBoard->showDialog(); v.wait(1500); }},
    {"employee-choice", veteran, [](V& v) {
        start(v);
        v.scene().floor->employeeBoard->showDialog();
        v.wait(1500);
        // Paid only once the dialog has stood for a while; the picture is of the choice that
        // follows payment.
        v.scene().floor->employeeBoard->payBill();
        v.wait(1500);
    }},
    {"employee-chosen", veteran, [](V& v) {
        start(v);
        v.scene().floor->employeeBoard->showDialog();
        v.scene().floor->employeeBoard->payBill();
        // Chooses table 5 without a tap. The dialog is then opened a second time, to show it with
        // the choice made.
        v.scene().floor->employeeBoard->enableSelectedEotdWorker(5);
        v.wait(1500);
        v.scene().floor->employeeBoard->showDialog();
        v.wait(1500);
    }},

    // Workers
    {"workers-beginner", beginner, tab<workersTab>},
    {"workers", veteran, tab<workersTab>},
    {"workers-robots", veteran, [](V& v) { factory<2>(v); v.turnTo(workersTab); }},
    {"workers-robot-arrives", veteran, [](V& v) {
        start(v);
        v.game().robotShopAvailable = true;
        // More than enough for the robot, so that the price can't get in the way of the tap below.
        v.game().money = 1e20;
        // Brings everyone in factory 1 to the highest level of a person before the tab is opened
        // and the key on card 5 is tapped.
        for (WorkerStats& slot : v.game().factory[1].workerStats) slot.level = mostPersonLevel;
        v.turnTo(workersTab);
        v.tap(v.scene().management->cards[5]->key);
    }},
    {"workers-medal", lucky, [](V& v) {
        start(v);
        v.game().medalAvailable = true;
        // Replaces the pattern of veteran(), where every third table has a medal. In factory 1
        // that function gives table 2 level 4, so it gets one here, and table 3 level 5, so it
        // gets none.
        for (WorkerStats& slot : v.game().factory[1].workerStats) slot.medal = slot.level % 2 == 0;
        v.turnTo(workersTab);
        // Makes the tab take up the medals and the flag, which were written straight into the
        // game.
        v.scene().management->refresh();
        v.wait(1000);
        v.clearAir();
        v.tap(v.scene().management->medalPanel->group);
    }},
    {"recruit", veteran, openRecruit},

    // The shop and the store
    {"shop-beginner", beginner, tab<shopTab>},
    {"shop", veteran, tab<shopTab>},
    {"shop-middle", veteran, [](V& v) { scrollShop(v, 0.5); }},
    {"shop-end", veteran, [](V& v) { scrollShop(v, 1); }},
    {"shop-bills", veteran, [](V& v) { shopPage(v, Clipboard::bills); }},
    {"coin-rain", veteran, [](V& v) { tab<shopTab>(v); v.scene().shop->upgrades->coinRainWanted(); v.wait(1500); }},
    {"coin-rain-falls", veteran, [](V& v) { start(v); v.scene().rewards->confettiRain->coinRain(1500); v.wait(2500); }},
    {"bill-shop", veteran, [](V& v) { start(v); v.scene().store->billShop->show(); v.wait(1500); }},
    {"offer-bills", offered<billOffer>, offer},
    {"offer-tools", offered<toolsOffer>, offer},
    {"offer-clicker", offered<clickerOffer>, offer},
    {"video", veteran, [](V& v) { start(v); v.scene().gameAds->showVideoAd({.videoAdType = "powerup", .reward = [] {}}); v.wait(800); }},

    // Rewards
    {"earnings", veteran, [](V& v) { start(v); v.scene().rewards->showEarnings(Rewards::Visit::button); v.wait(2500); }},
    {"earnings-morning", veteran, [](V& v) { start(v); v.away(9 * hour); v.wait(7000); }},
    {"gift-box", veteran, openPresent<Flyer::giftBox>},
    {"gift-box-first", beginner, openPresent<Flyer::giftBox>},
    {"mystery-box", veteran, openPresent<Flyer::mysteryBox>},
    {"mystery-box-open", veteran, [](V& v) { openPresent<Flyer::mysteryBox>(v); v.tap(v.scene().rewards->giftDialog->doubler->billButton); v.wait(4000); }},
    {"piggy-bank-flies", veteran, sendPiggyBank},
    {"piggy-bank", veteran, [](V& v) {
        sendPiggyBank(v);
        // The pig exists only after sendPiggyBank(), since start() throws out the bank.
        v.tap(v.scene().rewards->dailyBank->pig);
        v.wait(1500);
    }},
    {"flies-bill", veteran, fly<Flyer::bill>},
    {"flies-gift-box", veteran, fly<Flyer::giftBox>},
    {"flies-coins", veteran, fly<Flyer::cashBag>},
    {"flies-duck", veteran, fly<Flyer::duck>},
    {"flies-product-box", veteran, fly<Flyer::productBox>},
    {"flies-mystery-box", veteran, fly<Flyer::mysteryBox>},

    // The menu
    {"menu-beginner", beginner, tab<menuTab>},
    {"menu", veteran, tab<menuTab>},
    {"menu-gift", lucky, tab<menuTab>},
    {"menu-complete", winner, tab<menuTab>},
    {"settings", veteran, openSettings},
    {"testers-menu", veteran, [](V& v) {
        start(v);
        // Has to happen between the start and the opening of the settings. That is why this way
        // repeats the steps of openSettings() instead of calling it.
        v.game().isBeta = v.game().cheats = true;
        v.turnTo(menuTab);
        v.scene().menu->openSettings();
        // Shown directly and lifted above the rest of the settings, without the gesture a tester
        // would use.
        v.scene().menu->settings->testersMenu->group->visible = true;
        v.scene().menu->settings->testersMenu->group->toFront();
        v.wait(800);
    }},
    {"draw", lucky, openDraw},
    {"draw-shakes", lucky, [](V& v) { openDraw(v); v.tap(v.scene().menu->draw->boxes[2].group); }},
    {"draw-open", lucky, [](V& v) { openDraw(v); v.tap(v.scene().menu->draw->boxes[2].group); v.wait(6000); }},
    {"rate", veteran, [](V& v) { start(v); v.scene().floor->levels->ratingWanted(); v.wait(1500); }},
    {"reminders", lucky, [](V& v) {
        openDraw(v);
        // veteran() leaves 1 here. Back at 0, the question is open again when the draw ends on the
        // next line.
        v.game().notificationPermitState = 0;
        v.scene().menu->draw->finished();
        v.wait(1500);
    }},
    {"quit", veteran, [](V& v) { start(v); v.handset().back(); v.wait(1500); }},

    // The big boss
    {"tasks", veteran, openTasks},
    {"tasks-end", veteran, [](V& v) { openTasks(v); v.scene().office->tasks->list.goToEnd(); v.wait(300); }},
    {"office", veteran, openOffice},
    {"office-complete", winner, openOffice},
    {"office-won", legend, openOffice},
    {"tasks-won", legend, openTasks},
    {"office-poster", veteran, [](V& v) { officeTab(v, 1); }},
    {"office-job", lucky, [](V& v) { officeTab(v, 1); }},
    {"office-locked", beginner, openOffice},
    {"office-vault", champion, [](V& v) { officeTab(v, 3); }},
    {"new-round", winner, [](V& v) { openOffice(v); v.scene().office->screen->trophyWanted(); v.wait(1500); }},
    {"ceremony-start", winner, [](V& v) { celebrate(v, 1500); }},
    {"ceremony-safe", winner, [](V& v) { celebrate(v, 6000); }},
    {"ceremony-end", winner, [](V& v) { celebrate(v, 10500); }},
    {"new-round-begins", winner, [](V& v) { celebrate(v, 17000); }},

    // Collections
    {"people", veteran, [](V& v) { openAlbum(v); }},
    {"people-unknown", beginner, [](V& v) { openAlbum(v).people->select(7); v.wait(800); }},
    {"products", veteran, [](V& v) { Album& album = openAlbum(v); v.tap(album.tabs[1]); }},
    {"products-present", veteran, [](V& v) { start(v); v.scene().collection->giveCollectionReward(5); v.wait(4500); }},

    // Events
    {"event-news", veteran, [](V& v) { start(v); v.game().eventData.lastNotifiedEvent = 0; v.scene().events->guide->showEventAvailable(); v.wait(2500); }},
    {"event-soon", veteran, [](V& v) { openAdvice(v, &EventGuide::showWaiting); }},
    {"event-locked", veteran, [](V& v) { openAdvice(v, &EventGuide::showLocked); }},
    {"event-update", veteran, [](V& v) { start(v); v.game().eventData.requiredEventVersion = 99; v.scene().events->checkEventState(); v.wait(2500); }},
    {"event-connecting", veteran, [](V& v) { openAdvice(v, &EventGuide::showConnecting); }},
    {"event-start", veteran, [](V& v) { start(v); v.scene().events->eventButtonPressed(); v.wait(2000); }},
    {"event-floor", veteran, enterEvent},
    {"event-workers", veteran, [](V& v) { enterEvent(v); v.turnTo(workersTab); }},
    {"event-shop", veteran, [](V& v) { enterEvent(v); v.turnTo(shopTab); }},
    {"event-menu", veteran, [](V& v) { enterEvent(v); v.turnTo(menuTab); }},
    {"event-over", veteran, [](V& v) {
        enterEvent(v);
        // Leaves before the event ends, so the end is noticed from the ordinary factories. In
        // "event-result" it comes while the player is still on the event's floor.
        v.scene().events->backToFactories();
        v.wait(1500);
        endEvent(v);
        v.turnTo(menuTab);
    }},
    {"event-dialog", veteran, [](V& v) { enterEvent(v); v.scene().events->showEventDialog(); v.wait(1500); }},
    {"event-earnings", veteran, [](V& v) { enterEvent(v); v.scene().events->showProfitsUI(true); v.wait(1500); }},
    {"event-result", veteran, [](V& v) { enterEvent(v); endEvent(v); }},

    // The gym
    {"gym-first", veteran, [](V& v) { enterGym(v); }},
    {"gym", trained, [](V& v) { enterGym(v); }},
    {"gym-runs", trained, [](V& v) {
        enterGym(v);
        startTraining(v.game(), v.now());
        // Set after startTraining(), so that nothing it enters can replace them. Every place runs
        // at the same speed.
        for (int place = 1; place <= tablesPerFactory; ++place) v.game().gymData.currentTreadmillSpeed[place] = 2;
        v.wait(3000);
    }},
    {"gym-runners", trained, [](V& v) { enterGym(v).turnTo(Visit::runners); v.wait(1500); }},
    {"gym-picker", trained, openPicker},
    {"gym-picker-won", legend, openPicker},
    {"gym-shop", trained, [](V& v) { gymShop(v, Clipboard::upgrades); }},
    {"gym-bills", trained, [](V& v) { gymShop(v, Clipboard::bills); }},
    {"gym-menu", trained, [](V& v) { enterGym(v).turnTo(Visit::menu); v.wait(1500); }},
    {"gym-drinks-first", trained, [](V& v) { enterGym(v).machine->open(); v.wait(1500); }},
    {"gym-drinks", trained, [](V& v) {
        Visit& visit = enterGym(v);
        startTraining(v.game(), v.now());
        v.game().gymData.numberOfDrinksActive = 2;
        // Tells the machine about the two drinks, which were entered in the game behind its back,
        // before it opens.
        visit.machine->refresh();
        visit.machine->open();
        v.wait(1500);
        // The button is there only at times. Where it is, the tap clears it away, so the picture
        // shows the machine itself, unlike "gym-drinks-first", which stops right after opening.
        if (visit.machine->dialog->okButton) v.tap(visit.machine->dialog->okButton);
        v.wait(1500);
    }},
    {"gym-training", trained, [](V& v) { enterGym(v).openDialog(); v.wait(1500); }},
    {"gym-award", trained, [](V& v) {
        start(v);
        startTraining(v.game(), v.now());
        for (const int place : {2, 4, 5, 6, 8}) v.game().gymData.currentTreadmillSpeed[place] = 3;
        // Training is begun and marked as completed while the player is still outside, so that
        // entering the gym meets a finished one. enterGym() can't be used here, as it would leave
        // no room for these lines.
        v.game().gymData.state = GymState::completed;
        v.turnTo(shopTab);
        v.scene().floor->gymDoor->enterGym();
        v.wait(4000);
    }},

    // The cloud and photographs
    {"cloud-connecting", veteran, [](V& v) { start(v); v.phone().cloud.silent = true; v.scene().cloud->account.forget(); openCloud(v); }},
    {"cloud-empty", veteran, [](V& v) {
        start(v);
        std::filesystem::remove(v.phone().cloud.account.path(cloudCopyName(v.game())));  // made by itself
        // Drops what is known of the account, so that the dialog can't go by what it learnt before
        // the copy was removed.
        v.scene().cloud->account.forget();
        openCloud(v);
    }},
    {"cloud-saved", veteran, [](V& v) { saveToCloud(v); }},
    {"cloud-load", veteran, [](V& v) { v.tap(saveToCloud(v).loadButton); }},
    {"cloud-save", veteran, [](V& v) { v.tap(saveToCloud(v).saveButton); }},
    {"cloud-older-app", veteran, [](V& v) { start(v); v.scene().cloud->offerLegacyGame(); v.wait(1500); }},
    {"photo", veteran, [](V& v) { start(v); v.scene().cloud->takePhoto(); v.wait(5500); }},
    {"postcard", veteran, [](V& v) { befall<Incident::resignation>(v); v.scene().cloud->showPostcard(); v.wait(5500); }},
};
// clang-format on
