/*
 * Builds the office out of its pieces and lets three tabs rule them. The poster, the trophy, the
 * boss's head and the safe are pressed just as the tabs are, and each such press goes through
 * press() to select(), which puts away what the other tabs show, brings out its own and turns the
 * boss towards it. Wishes that go beyond this screen leave as signals. Once beginCeremony() has
 * made the ceremony, celebrating() is true, and neither the tabs nor the cross answer any more.
 */
#include "office/office_screen.h"

#include <algorithm>
#include <utility>

#include "floor/floor.h"
#include "floor/power_ups.h"
#include "game/boosts.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/standing.h"
#include "office/big_boss.h"
#include "office/ceremony.h"
#include "office/factory_cards.h"
#include "office/job_poster.h"
#include "office/trophy_stand.h"
#include "office/vault.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double tabHeight = 96;
constexpr double tabGap = 3;
constexpr double phoneTab = 320;
constexpr double lockedTab = 0.98;  // the vault's, before it springs back
constexpr double openedTab = 0.9;
constexpr Colour dark = rgb(51, 36, 26);  // behind the tabs

constexpr double wallTile = 0.25;  // of the wall's height

constexpr double creditsSize = 512;
constexpr double shade = 0.7;

// On a phone the tab's picture, 320 wide, is fitted to the collect button's width: a width of 240
// gives 0.75.
double tabScale(const Layout& l) {
    return l.iPad ? l.collectbuttonScaler : l.collectButtonWidth / phoneTab;
}

double bottomOf(const Layout& l) {
    return l.contentHeight - l.bottomInset;
}

}  // namespace

// room_ is measured from screen, and sheets_ needs scene_, so the order in which the class
// declares these members must stay.
OfficeScreen::OfficeScreen(Scene& scene)
    : View(scene.stage),
      screen(scene, {.bar = "bank", .title = "bigBoss", .ground = "graphics/brontell_big_boss_wall1_01.png"}),
      goal(nextTrophy(scene.game)),
      scene_(scene),
      trophies_(static_cast<int>(trophiesWon(scene.game))),
      room_(scene, screen.group, screen.top(), bottomOf(scene.layout) - tabHeight * tabScale(scene.layout),
            bottomOf(scene.layout)) {
    screen.ground->fillScaleY = wallTile;
    // Both fill scales are shares of the wall's own size, so the one across is corrected to keep
    // the tiles square: on a wall 400 wide and 600 high they are 0.375 and 0.25, which is 150 each
    // way.
    screen.ground->fillScaleX = wallTile * screen.ground->height() / screen.ground->width();
    furnish();
    createTabs();
    listenToTabs();
    listen(screen.crossPressed, [this] {
        if (!celebrating()) closeWanted();
    });
    listen(poster_->started, [this] { jobWanted(); });
    listen(cards_->trophyWanted, [this] {
        if (selected_ == trophy) trophyWanted();  // else another finger has turned to something else
    });
    listen(vault_->creditsWanted, [this] { showCredits(); });
    listen(scene.floor->powerUps->changed, [this] {
        tabs_[jobs]->desaturation = jobsRefused() ? 1 : 0;
        poster_->poster->visible = !jobsRefused();
        poster_->updateBonusJobStatus();
    });
}

OfficeScreen::~OfficeScreen() = default;

/** From the wall to the front. */
void OfficeScreen::furnish() {
    const auto open = [this] { return answers(); };
    vault_ = std::make_unique<Vault>(scene_, room_, screen.group, trophies_);
    poster_ = std::make_unique<JobPoster>(scene_, room_, open);
    boss_ = std::make_unique<BigBoss>(scene_, room_, trophies_);
    stand_ = std::make_unique<TrophyStand>(scene_, room_, goal);
    cards_ = std::make_unique<FactoryCards>(scene_, room_, goal, open);
}

void OfficeScreen::createTabs() {
    const Layout& l = scene_.layout;
    const double size = tabScale(l);
    tabBar_ = screen.group->group();
    const auto bar = tabBar_->box(l.screenW, tabHeight * size, dark);
    bar->place(l.screenW / 2, (room_.screenFoot + bottomOf(l)) / 2);
    bar->stopTouches();
    const SheetRef looks = stage_.sheet(l.iPad ? "graphics/brontell_big_boss_buttons1_ipad_04.png"
                                               : "graphics/brontell_big_boss_buttons1_iphone_04.png");
    // All start with the same picture, so that they are spaced alike; updateTabFrames() then gives
    // each its own. As the tabs count from 1, the middle one is 2, and the offsets are -1, 0 and 1
    // steps.
    for (const Tab tab : {jobs, trophy, vault}) {
        tabs_[tab] = tabBar_->sprite(looks, "trophyoff");
        tabs_[tab]->scale(size);
        tabs_[tab]->place(l.screenW / 2 + (tab - trophy) * (tabs_[tab]->width() * size + tabGap), bar->y);
    }
    tabs_[jobs]->desaturation = jobsRefused() ? 1 : 0;
    updateTabFrames();
}

void OfficeScreen::listenToTabs() {
    const Press springs{.time = 150, .ease = Ease::outQuad};
    press(tabs_[jobs], springs, jobs);
    press(poster_->poster, springs, jobs);
    press(tabs_[trophy], springs, trophy);
    press(stand_->trophy, {.time = 150, .pressed = 1}, trophy);
    press(boss_->head, {.time = 150, .pressed = 1}, trophy);
    press(tabs_[vault], {.time = 30, .ease = Ease::inQuad}, vault);
    press(vault_->safe, springs, vault);
}

void OfficeScreen::press(const Ref<Object>& object, Press how, Tab tab) {
    how.ready = [this] { return answers(); };
    // The way to the jobs is mute while a power-up runs, since select() will turn it down.
    how.decided = [this, tab] {
        if (tab != jobs || !jobsRefused()) scene_.sounds->click();
    };
    button(object, how, [this, object, tab] {
        // Asked again, because a ceremony or the question may have begun between the touch and
        // this moment.
        if (!answers()) return;
        select(tab);
        // The safe leads to the same tab, but only a press on the tab itself makes it spring.
        if (object == tabs_[vault]) springVaultTab();
    });
}

/** Not during the ceremony, nor while the player is asked about a new round: the tabs show below that. */
bool OfficeScreen::answers() const {
    return !celebrating() && !scene_.overlays.resetDialog->visible;
}

/** A factory that flies on a power-up can't begin a job. */
bool OfficeScreen::jobsRefused() const {
    return powerUpRuns(scene_.game);
}

void OfficeScreen::updateTabFrames() {
    tabs_[jobs]->show(selected_ == jobs ? "awardon" : "awardoff");
    tabs_[trophy]->show(selected_ == trophy ? "trophyon" : "trophyoff");
    tabs_[vault]->show(vault_->locked() ? "lockoff" : selected_ == vault ? "vaulton" : "vaultoff");
}

// A tab that is refused leaves selected_ as it was. The page turns only when the tab really
// changes, but its show method runs each time: as trophy is selected from the start, a first press
// on it turns no page and still brings out the stand and the cards.
void OfficeScreen::select(Tab tab) {
    if (tab == jobs && jobsRefused()) return;
    if (tab == vault && vault_->locked()) {
        boss_->turnTo(BigBoss::Sight::lockedVault);
        return vault_->rattle();
    }
    if (std::exchange(selected_, tab) != tab) stage_.turnPage();
    updateTabFrames();
    if (tab == jobs) showJobs();
    if (tab == trophy) showTrophy();
    if (tab == vault) showVault();
}

void OfficeScreen::showJobs() {
    boss_->hideBubble();
    vault_->close();
    stand_->hide();
    cards_->hide();
    boss_->turnTo(BigBoss::Sight::poster);
    poster_->show();
}

void OfficeScreen::showTrophy() {
    vault_->close();
    poster_->hide();
    stand_->show();
    stand_->choose();
    cards_->show();
    boss_->turnTo(BigBoss::Sight::trophy);
}

void OfficeScreen::showVault() {
    boss_->hideBubble();
    poster_->hide();
    stand_->leave();
    stand_->hide();
    cards_->hide();
    boss_->turnTo(BigBoss::Sight::vault);
    vault_->open();
}

// Jumps to a smaller size, then grows back: at a tab scale of 1 it starts from 0.98 if the vault
// is locked, otherwise from 0.9.
void OfficeScreen::springVaultTab() {
    const double size = tabScale(scene_.layout);
    tabs_[vault]->scale((vault_->locked() ? lockedTab : openedTab) * size);
    tween(tabs_[vault], {.scaleX = size, .scaleY = size}, {.time = 150, .ease = Ease::outQuad});
}

void OfficeScreen::showCredits() {
    if (credits_) return;
    const Layout& l = scene_.layout;
    credits_ = screen.group->group();
    const auto backdrop = credits_->box(l.screenW, l.contentHeight, stage::black);
    backdrop->place(l.screenW / 2, l.contentHeight / 2);
    backdrop->alpha = shade;
    // Keeps touches from the office beneath; the picture alone closes the credits, when a touch on
    // it ends.
    backdrop->stopTouches();
    const auto picture = credits_->picture("graphics2/brontell_credits_04.png", creditsSize * l.scaler,
                                           creditsSize * l.scalerY);
    picture->place(l.screenW / 2, l.contentHeight / 2);
    onTouch(picture, [this](const Touch& touch) {
        if (!touch.ended()) return false;
        credits_.remove();
        // Emptied too, or the check at the top would never let the credits open again.
        credits_ = {};
        return true;
    });
}

void OfficeScreen::beginCeremony() {
    // goal was judged before the trophy was bought, so the one to come next is a number higher,
    // held at the last trophy when none follows it.
    ceremony_ = std::make_unique<Ceremony>(scene_, room_, Ceremony::Cast{*boss_, *stand_, *vault_},
                                           std::min(goal.trophy + 1, numberOfTrophies));
    listen(ceremony_->over, [this] { ceremonyOver(); });
    // Not before it has begun: then a power-up may end, which brings the poster back.
    tabBar_->visible = screen.cross->visible = poster_->poster->visible = false;
    cards_->remove();
}
