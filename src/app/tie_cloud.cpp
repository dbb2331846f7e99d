/*
 * Joins the cloud to the menu, the floor and the management, and feeds its achievements with
 * progress from all over the game. The listeners hold no state of their own: they pass a signal
 * on, at most after a look at the selected tab or the kind of task.
 */
#include "app/ties.h"
#include "cloud/cloud.h"
#include "collection/collection.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/tab_switch.h"
#include "game/game.h"
#include "management/management.h"
#include "menu/cabinet.h"
#include "menu/menu.h"
#include "rewards/flying_reward.h"
#include "rewards/rewards.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_effects.h"

void Ties::tieCloud() {
    Cloud& cloud = *scene_.cloud;
    Menu& menu = *scene_.menu;
    listen(menu.cloudWanted, [&cloud] { cloud.openDialog(); });
    // A tab change closes the cloud's dialog whichever tab comes next. The photo is prepared only
    // on the way to the workers, and only if the boss's camera can be seen there.
    listen(scene_.floor->tabSwitch->selected, [this](int tab) {
        scene_.cloud->closeDialog();
        if (tab == workersTab && scene_.floor->boss->camera->visible) scene_.cloud->preparePhoto();
    });
    listen(scene_.floor->boss->photoWanted, [&cloud] { cloud.takePhoto(); });
    listen(scene_.floor->incidents->postcardWanted, [&cloud] { cloud.showPostcard(); });
    listen(cloud.photoClosed, [this] {
        // Another tab may be selected by the time the photo closes, and the management mustn't
        // appear over it.
        if (scene_.game.selectedTab == workersTab) scene_.management->show();
    });
    tieAchievements();
}

void Ties::tieAchievements() {
    Achievements& achievements = scene_.cloud->achievements;
    Menu& menu = *scene_.menu;
    listen(menu.achievementsWanted, [&achievements] { achievements.show(); });
    listen(achievements.changed, [&menu] { menu.cabinet->refresh(); });

    using namespace achievement;
    // One signal stands for progress of several kinds, so staff, robots and medals are all looked
    // at each time.
    listen(scene_.management->progressed, [&achievements] {
        achievements.checkStaff();
        achievements.check(firstRobot, allRobots);
        achievements.check(firstMedal, hundredMedals);
    });
    listen(scene_.rewards->flyingReward->caught,
           [&achievements](int) { achievements.check(firstFlyers, thousandFlyers); });
    listen(scene_.shop->effects->factoryOpened, [&achievements](int) { achievements.check(secondFactory); });
    listen(scene_.collection->productsFound,
           [&achievements] { achievements.check(firstProducts, allProducts); });
    listen(scene_.taskGrew, [&achievements](int task) {
        // This signal tells of other tasks too; only the trophies count here.
        if (task != Task::trophies) return;
        achievements.check(firstTrophy, twentyTrophies);
        achievements.check(thirtyTrophies, ninetyTrophies);
    });
}
