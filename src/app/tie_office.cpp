/*
 * Opens the office from the menu and carries its news out: a new round, a celebration, or that it
 * has closed and the menu may return.
 */
#include "app/new_round.h"
#include "app/ties.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "menu/menu.h"
#include "office/office.h"
#include "rewards/confetti_rain.h"
#include "rewards/rewards.h"
#include "scene/tabs.h"

void Ties::tieOffice() {
    Office& office = *scene_.office;
    listen(scene_.menu->officeWanted, [&office] { office.open(); });
    listen(scene_.menu->tasksWanted, [&office] { office.openTasks(); });
    listen(scene_.floor->workLoop->workStarted, [&office] { office.checkAchievements(); });
    listen(office.closed, [this] {
        // A tab change closes the office as well, so the menu returns only if its tab is still
        // selected.
        if (scene_.game.selectedTab == menuTab) scene_.menu->show();
    });
    listen(office.newRoundDue, [this] { startNewRound(scene_); });
    listen(office.celebrating, [this] { scene_.rewards->confettiRain->show(true); });
    listen(scene_.floor->tabSwitch->selected, [&office](int tab) {
        // Closing comes first and for every tab; otherwise the office could be closed right after
        // it was prepared for the menu.
        office.close();
        if (tab == menuTab) office.prepare();
    });
}
