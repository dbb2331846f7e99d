#include "menu/menu.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "menu/event_button.h"
#include "menu/quit_dialog.h"
#include "menu/terms_dialog.h"
#include "scene/scene.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

constexpr int floorTab = 1;
constexpr int menuTab = 4;
constexpr int termsDue = 50;  // harvests, after which they can't wait any longer

}  // namespace

Menu::Menu(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.menu = this;
}

Menu::~Menu() = default;

void Menu::open() {
    if (!scene_.game.isApple) quitDialog = std::make_unique<QuitDialog>(scene_);
    cabinet = std::make_unique<Cabinet>(scene_);
    scene_.overlays.menu = cabinet->group;
    eventButton = std::make_unique<EventButton>(scene_, cabinet->group);
    updateEventButtonVisibility();
    listen(cabinet->pressed, [this](Cabinet::Key key) { openFrom(key); });
    listen(cabinet->backPressed, [this] { goBack(); });
    listen(eventButton->pressed, [this] { eventButtonPressed(); });
    listenToFloor();
}

void Menu::listenToFloor() {
    listen(scene_.floor->tabSwitch->selected, [this](int tab) { tab == menuTab ? show() : hide(); });
    listen(scene_.floor->tabSwitch->reselected, [this](int tab) {
        if (tab == menuTab) show();
    });
    listen(scene_.floor->workLoop->tabRefreshed, [this](int tab) {
        if (tab == menuTab) show();
    });
    listen(scene_.floor->powerUps->changed, [this] {
        if (cabinet->group->visible) show();
        updateEventButtonVisibility();
    });
    listen(scene_.countdownEnded, [this](Countdown kind) {
        if ((kind == Countdown::bigGift || kind == Countdown::bonusJob) && cabinet->group->visible) show();
    });
}

bool Menu::covered() const {
    const Overlays& over = scene_.overlays;
    const Ref<Object> screens[] = {over.tasks,    over.bank,      over.resetDialog,  over.collection,
                                   over.settings, over.dailyDraw, over.collectDialog};
    return std::ranges::any_of(screens, [](const Ref<Object>& screen) { return screen->visible; });
}

void Menu::show() {
    updateEventButtonVisibility();
    cabinet->refresh();
    scene_.floor->boss->group->visible = false;
    if (!covered()) {
        cabinet->group->visible = true;
        cabinet->group->toFront();
        scene_.tabs->bringNavigationToFront();
    }
    cabinet->rock();
    if (quitDialog && quitDialog->shown()) quitDialog->close();
    scene_.game.uiActive = true;
}

void Menu::hide() {
    cabinet->group->visible = false;
    scene_.bigGiftTimeCounter->hide();
    cabinet->rock();
}

void Menu::openFrom(Cabinet::Key key) {
    switch (key) {
        case Cabinet::tasks:
            tasksWanted();
            break;
        case Cabinet::collection:
            collectionWanted();
            break;
        case Cabinet::factories:
            factoriesWanted();
            break;
        case Cabinet::settings:
            break;
        case Cabinet::achievements:
            achievementsWanted();
            break;
        case Cabinet::bigBoss:
            officeWanted();
            break;
    }
    if (covered()) hide();
}

void Menu::goBack() {
    if (scene_.game.gymEnabled)
        scene_.floor->gymDoor->returnFromGym();
    else
        backToFactoriesWanted();
}

void Menu::updateEventButtonVisibility() {
    eventButton->updateVisibility();
}

void Menu::setEventButtonLocation() {
    eventButton->updateLocation();
}

void Menu::checkEula(bool forceShow) {
    const Game& game = scene_.game;
    if (game.eulaShown || termsDialog) return;
    if (forceShow || game.achievementProgress[Task::harvests] > termsDue || game.selectedTab != floorTab)
        termsDialog = std::make_unique<TermsDialog>(scene_);
}

void Menu::showTerms(std::function<void()> accepted) {
    termsDialog = std::make_unique<TermsDialog>(scene_, std::move(accepted));
}
