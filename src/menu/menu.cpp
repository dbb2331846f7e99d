/*
 * Decides when the menu is in sight, and owns the dialogs and screens that belong to it. The
 * cabinet stands while the menu's tab is chosen and no page covers it; changes of tab and closed
 * pages lead to show() or hide(), and both report through `steppedBack`. Apart from that it looks
 * after the reminders: the player's answer is stored in the game, acted on after a delay, and
 * taken back if the phone refuses. open() must run before show() or hide(), for it makes the
 * cabinet and the event button, which they use without a check.
 */
#include "menu/menu.h"

#include <algorithm>

#include "device/device.h"
#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/levels.h"
#include "floor/power_ups.h"
#include "floor/reminders.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "game/presets.h"
#include "game/reminder_notes.h"
#include "game/saver.h"
#include "game/standing.h"
#include "menu/event_button.h"
#include "menu/gift_draw.h"
#include "menu/quit_dialog.h"
#include "menu/rate_dialog.h"
#include "menu/reminder_question.h"
#include "menu/settings.h"
#include "menu/terms_dialog.h"
#include "menu/testers_menu.h"
#include "scene/game_ads.h"
#include "scene/read_ahead.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

constexpr int termsDue = 50;  // harvests, after which they can't wait any longer

constexpr int musicDelay = 100;  // after the draw

// Until the reminders are set, once they are allowed: the phone needs its time to learn of it
constexpr int fromSettings = 2000;
constexpr int fromSettingsApple = 6000;
constexpr int fromQuestion = 3000;

const device::Plea reminderPlea{
    .reason = {.title = "Notification access required",
               .text = "Notification access is required to send notifications"},
    .pointer = {.title = "Alert",
                .text = "Without the ability to take notification, this app cannot properly function. "
                        "Please grant notification access within Settings."}};

/** Older ones remind whoever doesn't mind. */
bool phoneAsks(const Game& game) {
    return game.isApple || game.android13plus;
}

}  // namespace

Menu::Menu(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.menu = this;
}

// Stands here, where the types that the header only names are complete: unique_ptr needs that to
// destroy them.
Menu::~Menu() = default;

void Menu::open() {
    if (!scene_.game.isApple) quitDialog = std::make_unique<QuitDialog>(scene_);
    cabinet = std::make_unique<Cabinet>(scene_);
    scene_.overlays.menu = cabinet->group;
    scene_.floor->backdrop->boards.emplace_back(cabinet->group);
    // The cabinet's group becomes its home, so the cabinet has to be made first.
    eventButton = std::make_unique<EventButton>(scene_, cabinet->group);
    updateEventButtonVisibility();
    listen(cabinet->pressed, [this](Cabinet::Key key) { openFrom(key); });
    listen(cabinet->giftPressed, [this] { openDraw(); });
    listen(cabinet->backPressed, [this] { goBack(); });
    listen(eventButton->pressed, [this] { eventButtonPressed(); });
    listenToFloor();
    readTitleBars(scene_);
}

void Menu::listenToFloor() {
    // Neither the settings nor a draw outlive a change of tab: both go before the menu is shown or
    // hidden.
    listen(scene_.floor->tabSwitch->selected, [this](int tab) {
        closeScreens();
        readTitleBars(scene_);
        tab == menuTab ? show() : hide();
    });
    listen(scene_.floor->tabSwitch->reselected, [this](int tab) {
        if (tab != menuTab) return;
        closeScreens();
        show();
    });
    listen(scene_.floor->levels->ratingWanted, [this] { askToRate(); });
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
    // Whatever closes a page, and in whatever order
    listen(stage_.acted, [this] {
        // Something happens only when the two differ. After a page over the menu was closed,
        // `seen` is true while the cabinet is still hidden, and so the menu comes back.
        const bool seen = scene_.game.selectedTab == menuTab && !covered();
        if (seen != cabinet->group->visible) seen ? show() : hide();
    });
}

/** A page fills the screen. */
bool Menu::covered() const {
    return std::ranges::any_of(everyScreen, [this](Overlays::Screen screen) {
        const Ref<Object>& group = scene_.overlays.*screen;
        // A dialog in another layer doesn't count: the menu stays in sight behind it.
        return group->visible && group->parent() == scene_.layers.pages;
    });
}

void Menu::show() {
    updateEventButtonVisibility();
    cabinet->refresh();
    scene_.floor->boss->group->visible = false;
    if (!covered()) cabinet->group->visible = true;
    firstPictures_ = Settings::prepare(scene_);
    cabinet->rock();
    if (quitDialog && quitDialog->shown()) quitDialog->close();
    steppedBack(covered());
}

void Menu::hide() {
    cabinet->group->visible = false;
    scene_.counter(Countdown::bigGift).hide();
    cabinet->rock();
    // Asked, and not simply true: a change of tab hides the menu too, and then no page need be
    // open.
    steppedBack(covered());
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
            openSettings();
            break;
        case Cabinet::achievements:
            achievementsWanted();
            break;
        case Cabinet::bigBoss:
            officeWanted();
            break;
    }
    // The listeners have run by now, so a page that one of them opened is counted. If none was
    // opened, the menu stays.
    if (covered()) hide();
}

void Menu::closeScreens() {
    settings.reset();
    // This also runs at each change of tab; without a draw the music is left as it is.
    if (!draw) return;
    scene_.sounds->startBackgroundMusic();
    draw.reset();
}

void Menu::openSettings() {
    settings = std::make_unique<Settings>(scene_);
    listen(settings->closeWanted, [this] { closeSettings(); });
    listen(settings->cloudWanted, [this] { cloudWanted(); });
    listen(settings->reminderSwitched, [this] {
        // The switch turns the state over: allowed becomes off, while refused and not yet asked
        // both become on.
        const bool on = scene_.game.notificationPermitState != Reminding::allowed;
        switchReminders(on, scene_.game.isApple ? fromSettingsApple : fromSettings);
    });
    if (settings->testersMenu)
        listen(settings->testersMenu->chosen, [this](const PresetWish& wish) { beginPreset(wish); });
    hide();
    updateEventButtonVisibility();
}

void Menu::closeSettings() {
    settings.reset();
    show();
}

void Menu::openDraw() {
    draw = std::make_unique<GiftDraw>(scene_);
    hide();
    listen(draw->closeWanted, [this] { closeDraw(); });
    listen(draw->finished, [this] { finishDraw(); });
}

void Menu::closeDraw() {
    closeScreens();
    show();
}

void Menu::finishDraw() {
    scene_.counter(Countdown::bigGift).resetTimer(true);
    // Gone before closeDraw(), so closeScreens() finds no draw and doesn't start the background
    // music. The room's tune comes after `musicDelay` instead.
    draw.reset();
    closeDraw();
    scene_.sounds->play(scene_.sounds->cashSound);
    after(musicDelay, [this] {
        scene_.sounds->playRoomTune();
        scene_.sounds->play(scene_.sounds->levelUpSound);
    });
    const Game& game = scene_.game;
    // One or the other, never both: whoever still has to answer about reminders gets no
    // advertisement this time. Nor does a player who has bought bills or has these advertisements
    // disabled.
    if (game.notificationPermitState == Reminding::notAsked)
        askAboutReminders();
    else if (scene_.gameAds && game.iapData.iapBillsPurchased == 0 && !game.interstitialAdsDisabled)
        scene_.gameAds->showInterstitialAd();
}

void Menu::askToRate() {
    if (rateDialog) return;
    rateDialog = std::make_unique<RateDialog>(scene_, [this] { rateDialog.reset(); });
    scene_.sounds->play(scene_.sounds->blingSound2);
}

void Menu::askAboutReminders() {
    reminderQuestion = std::make_unique<ReminderQuestion>(scene_, [this](bool yes) {
        reminderQuestion.reset();
        switchReminders(yes, fromQuestion);
    });
}

/** Off is off at once; on is true only as long as the phone doesn't refuse. */
void Menu::switchReminders(bool on, int delay) {
    Game& game = scene_.game;
    game.notificationPermitState = on ? Reminding::allowed : Reminding::refused;
    scene_.saver->saveGame();
    if (settings) settings->showReminders();
    // The wait of an earlier yes must not run out after a no.
    reminderRefresh_.cancel();
    // In spite of its name it is called for off as well, once the new answer is stored.
    if (!on) return scene_.floor->reminders->enableNotification();
    // Starts before the phone is asked, so that a refusal can cancel it. After a yes to the
    // question 3000 ms are running; if the phone says no after 1000, `refused` is stored, the
    // timer stops, and enableNotification is called at once instead of later.
    reminderRefresh_.after(delay, [this] { scene_.floor->reminders->enableNotification(); });
    if (!phoneAsks(game)) return;
    scene_.device.permissions.ask(device::Permission::reminders, reminderPlea,
                                  whileHere([this](device::Permitted answer) {
                                      if (answer == device::Permitted::no) refuseReminders();
                                  }));
}

void Menu::refuseReminders() {
    // If the player has switched them off meanwhile, there is nothing left to take back.
    if (scene_.game.notificationPermitState == Reminding::allowed) switchReminders(false, 0);
}

void Menu::putAway() {
    // A running timer means that enableNotification is still to come. It is called now instead.
    if (!reminderRefresh_.running()) return;
    reminderRefresh_.cancel();
    scene_.floor->reminders->enableNotification();
}

void Menu::setReminders() {
    int& answer = scene_.game.notificationPermitState;
    const device::Permitted phone = scene_.device.permissions.state(device::Permission::reminders);
    // Where the phone doesn't ask, the player's answer stands whatever its state.
    if (answer == Reminding::allowed && phoneAsks(scene_.game) && phone != device::Permitted::yes) {
        // A clear no becomes `refused`. Any other state but yes becomes `notAsked`, so
        // finishDraw() puts the question again after the next draw.
        answer = phone == device::Permitted::no ? Reminding::refused : Reminding::notAsked;
        if (settings) settings->showReminders();
    }
    scene_.floor->reminders->enableNotification();
}

void Menu::beginPreset(const PresetWish& wish) {
    beginsAnew();
    // A copy: the preset changes this one, and the running game stays untouched until gameReplaced
    // is called.
    Game game = scene_.game;
    ::beginPreset(game, wish, scene_.now());
    const bool mishaps = wish.bubbleWrap || wish.ice || wish.resignation;
    // The callback keeps only the flag and takes the menu from the scene it is given, so it
    // doesn't depend on this one still being there.
    scene_.gameReplaced(game, [mishaps](Scene& scene) {
        if (mishaps) scene.menu->mishapsWanted();
    });
}

void Menu::goBack() {
    if (inGym(scene_.game))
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
    // One of the three is enough: being forced, a 51st harvest (50 is not yet more than
    // `termsDue`), or any tab but the floor's.
    if (forceShow || game.achievementProgress[Task::harvests] > termsDue || game.selectedTab != floorTab)
        termsDialog = std::make_unique<TermsDialog>(scene_);
}

void Menu::showTerms(std::function<void()> accepted) {
    termsDialog = std::make_unique<TermsDialog>(scene_, std::move(accepted));
}
