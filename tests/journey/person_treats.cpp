// What he does now and then: gifts, tasks, videos, the machines, the big boss and his event.
#include <algorithm>

#include "events/event_guide.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/badges.h"
#include "game/staff.h"
#include "game/tasks.h"
#include "management/management.h"
#include "management/worker_card.h"
#include "menu/cabinet.h"
#include "menu/event_button.h"
#include "menu/gift_draw.h"
#include "office/office.h"
#include "office/office_screen.h"
#include "office/reset_dialog.h"
#include "office/tasks.h"
#include "person.h"
#include "scene/bill_tv.h"
#include "scene/tabs.h"
#include "shop/coin_rain_dialog.h"
#include "shop/shop.h"

/** When he takes up the phone. */
void Person::lookAround() {
    answerAll();
    lookIntoMenu();
    watchVideos();
    goRound();
    chooseEmployee();
    letItRain();
    startMachines();
    const EventState event = game().eventData.eventState;
    const bool open = event == EventState::active || event == EventState::completed;  // then its reward waits
    if (open && game().achievementProgress[Task::trophies] > 0) visitEvent();
}

void Person::lookIntoMenu() {
    if (!dailyDrawDue(game()) && !menuBadge(game())) return;
    openTab(menuTab);
    if (dailyDrawDue(game())) drawGift();
    if (rewardWaits(game())) collectTasks();
    if (roundComplete(game()) || game().bonusJobAvailableStatus == 1) visitBigBoss();
    openTab(floorTab);
}

void Person::drawGift() {
    const auto draw = [this] { return scene().menu->draw.get(); };
    tap(scene().menu->cabinet->gift, 800);
    for (int tries = 0; draw() && !draw()->picked() && tries < 3; ++tries) {
        answerAll();
        tap(draw()->boxes[2].group, 5000);
    }
    for (int tries = 0; draw() && draw()->prizes && tries < 60; ++tries) {
        for (std::size_t i = 0; draw() && i < draw()->prizes->prizes.size(); ++i)
            if (!draw()->prizes->prizes[i].taken) tap(draw()->prizes->prizes[i].group, 100);
        wait(300);
    }
    if (draw()) complain("the gift of the day can't be taken");
    wait(1500);
    answerAll();
}

void Person::collectTasks() {
    const auto tasks = [this] { return scene().office->tasks.get(); };
    tap(scene().menu->cabinet->keys[Cabinet::tasks], 800);
    for (int tries = 0; tasks() && tries < 60; ++tries) {
        answerAll();  // would he rate the game?
        const auto& rows = tasks()->rows;
        const auto due = std::ranges::find_if(rows, [](const auto& row) { return row->rewardAvailable(); });
        if (due == rows.end()) break;
        scrollTo((*due)->collectButton, tasks()->list.window);
        tap((*due)->collectButton, 2500);
    }
    if (rewardWaits(game())) complain("a task doesn't pay");
    answerAll();
    if (tasks()) tap(tasks()->screen.cross, 800);
}

/** He has a trophy, or a bonus job. */
void Person::visitBigBoss() {
    constexpr int ceremony = 25'000;
    const Office& office = *scene().office;
    tap(scene().menu->cabinet->keys[Cabinet::bigBoss], 1500);
    if (!office.screen) return;
    if (office.screen->goal.buyable) {
        tapWord("buyTrophy", 1500);
        if (office.resetDialog) tap(office.resetDialog->sellButton, ceremony);
        if (roundComplete(game())) complain("the trophy isn't sold");
    } else if (tap(drawing(screen(), "awardoff"), 1200)) {
        tapWord("start", 2000);
    }
    answerAll();
    if (office.screen) tap(office.screen->screen.cross, 800);
}

/** Those of the shop pay bills. */
void Person::watchVideos() {
    openTab(shopTab);
    wait(600);
    while (tap(scene().shop->tv->group, 9000)) answerAll();
    openTab(floorTab);
}

/** For a video somebody earns tenfold until the evening: the best one, of course. */
void Person::chooseEmployee() {
    const EmployeeBoard& board = *scene().floor->employeeBoard;
    if (game().eotdEndTime > 0 || !board.group->shown()) return;
    for (int tries = 0; tries < 3 && !board.dialogShown() && !game().selectionMode; ++tries) {
        answerAll();  // something may fly before it, or call him away
        openTab(floorTab);
        tap(drawing(board.group, "award"), 1500);
    }
    for (int tries = 0; tries < 20 && board.dialogShown(); ++tries)  // its television flickers, or waits
        if (!tap(drawing(screen(), "bright"), 8000) && !tap(drawing(screen(), "dim"), 8000)) wait(500);
    const auto& tables = here().workerStats;
    const auto best = std::ranges::max_element(tables, {}, &WorkerStats::level);
    if (game().selectionMode)
        tap(scene().floor->workers[static_cast<int>(best - tables.begin()) + 1]->body, 800);
    if (board.dialogShown()) tap(drawing(screen(), "closebutton"), 800);
    if (game().eotdEndTime == 0) complain("nobody became the employee of the day");
}

/** To who knows least: with it he has learned everything. */
void Person::giveMedal() {
    if (!medalWanted(game())) return;
    int who = 0;
    for (int table = 1; table <= tablesPerFactory; ++table)
        if (mayGetMedal(game(), table) &&
            (who == 0 || here().workerStats[table].level < here().workerStats[who].level))
            who = table;
    for (int tries = 0; tries < 3 && !here().workerStats[who].medal; ++tries) {
        answerAll();  // something may fly before it
        openTab(workersTab);
        tap(drawing(screen(), "medalbig"), 800);
        tap(scene().management->cards[who]->group, 1500);
    }
    if (!here().workerStats[who].medal) complain("a medal can't be given");
}

/** The first shower of coins costs nothing. */
void Person::letItRain() {
    const bool offered = shopRow(game(), Upgrade::coinRain, now()).key == ShopRow::Key::arrow;
    if (game().coinRainTutorialDone || !offered) return;
    buyInShop(Upgrade::coinRain);
    wait(800);
    if (scene().shop->coinRain) tap(scene().shop->coinRain->buttons[1]->group, 6000);
    if (!game().coinRainTutorialDone) complain("no coins rain");
}

/** The motivator is held down; who rages wants to be tapped. */
void Person::startMachines() {
    using Phase = stage::Touch::Phase;
    for (const Upgrade machine : {Upgrade::motivator, Upgrade::bossRage}) {
        if (shopRow(game(), machine, now()).key != ShopRow::Key::start) continue;
        buyInShop(machine);
        openTab(floorTab);
        while (acts(game(), PowerUp::motivator)) {
            const stage::Point finger{0.7 * player_.width(), 0.75 * player_.height()};
            player_.handset->touch(Phase::began, 1, finger.x, finger.y);
            wait(3000);
            player_.handset->touch(Phase::ended, 1, finger.x, finger.y);
            harvest();
        }
        while (acts(game(), PowerUp::rage)) {
            tapFloor(10);
            harvest();
        }
    }
}

/** A look at the sixth factory, and back to his own. */
void Person::visitEvent() {
    constexpr int aWhile = 10;
    for (int tries = 0; tries < 3 && game().currentFactory != eventFactoryNumber; ++tries) {
        if (scene().events->guide->shown()) {
            tap(scene().tabs->tabs[menuTab], 700);  // the big boss lets him do nothing else
        } else {
            openTab(floorTab);
            finishPowerUp();  // it hides the way
            openTab(menuTab);
        }
        tap(scene().menu->eventButton->group, 1500);
    }
    if (game().currentFactory != eventFactoryNumber) return complain("no way into the event");
    for (int i = 0; i < aWhile; ++i) workOn();
    leaveEvent();
}

void Person::leaveEvent() {
    for (int tries = 0; tries < 3 && game().currentFactory == eventFactoryNumber; ++tries) {
        openTab(floorTab);
        finishPowerUp();
        openTab(menuTab);
        tap(scene().menu->cabinet->back, 1500);
    }
    if (game().currentFactory == eventFactoryNumber) complain("no way out of the event");
}
