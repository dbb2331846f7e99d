/*
 * Builds the four tabs at the bottom with their badges, and reports a press through chosen; which
 * tab is lit is told from outside by show(). After every stage_.acted the menu's face and the
 * badges are worked out anew from the game, so their animations must survive being asked for
 * again. The badges are placed by the tabs and therefore made after them. They are siblings of the
 * tabs, not children, so they have to be dipped separately.
 */
#include "scene/tabs.h"

#include <string>

#include "game/badges.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

// Where the tabs stand, seen from the middle of the screen, in their own units.
constexpr double tabletPlaces[] = {-277, -66, 145, 316};
// One place for each tab from the floor on, so tab 1 reads index 0. On a phone 320 wide the size
// is 0.5, and the first tab stands at 160 - 231 * 0.5 = 44.5.
constexpr double phonePlaces[] = {-231, -56, 119, 262};
constexpr double phoneWidth = 640;
constexpr double tabHeight = 96;
constexpr Colour barColour = rgb(0x33, 0x24, 0x1a);

// The badges' places, as a share of their tabs.
constexpr double badgeAcross = 0.32;
constexpr double menuBadgeAcross = 0.22;  // on the small tab
constexpr double badgeUp = 0.36;

constexpr int listenDelay = 100;  // a touch from before the tabs isn't meant for them
constexpr double pressTime = 50;
constexpr double dipTime = 90;
constexpr double tabDip = 0.95;
constexpr double workersBadgeDip = 0.9;

constexpr double popFrom = 0.8;
constexpr double popTo = 1.3;
constexpr double popTime = 200;
// The delay is waited before every beat, not just the first. Badge keeps a pointer to its pulse
// and compares by address, so these have to outlive the badges.
constexpr Badge::Pulse hirePulse{.size = 1.1, .time = 200, .delay = 4000};
constexpr Badge::Pulse secondFactoryPulse{.size = 1.3, .time = 400, .delay = 300};
constexpr Badge::Pulse newItemPulse{.size = 1.3, .time = 200, .delay = 100};

// Indexed by ShopBadge's pulse, where 0 means that the badge keeps still.
constexpr const Badge::Pulse* shopPulses[] = {nullptr, &secondFactoryPulse, &newItemPulse};

constexpr int giftPause = 1500;
constexpr int blinkTime = 200;
constexpr int blinks = 6;  // on and off in turn

std::string factorySign(const Game& game) {
    return std::to_string(game.currentFactorySet[factoryOnFloor(game)]);
}

// Multiplies each axis by itself, since width and height may be scaled differently.
Goal times(const Rest& rest, double size) {
    return {.scaleX = size * rest.scaleX, .scaleY = size * rest.scaleY};
}

}  // namespace

Badge::Badge(Scene& scene, const Ref<Group>& group, Point place) : View(scene.stage) {
    sprite = group->sprite(scene.sheets->smallIcons, "notification2");
    sprite->scaleX = scene.layout.scaler;
    sprite->scaleY = scene.layout.scalerY;
    sprite->place(place.x, place.y);
    sprite->visible = false;
    // Records the size for this screen as the one that pops, beats and dips return to.
    sprite.settle();
}

void Badge::show(const char* frame) {
    sprite->show(frame);
    sprite->visible = true;
}

void Badge::hide() {
    sprite->visible = false;
}

// Jumps to 0.8 of its size, grows to 1.3 and then settles at 1.
void Badge::pop() {
    sprite.anim.cancel();
    sprite->scaleX = popFrom * sprite.rest.scaleX;
    sprite->scaleY = popFrom * sprite.rest.scaleY;
    sprite.anim = tween(sprite, times(sprite.rest, popTo), {.time = popTime, .ease = Ease::outQuad}, [this] {
        sprite.anim = tween(sprite, sprite.rest.size(), {.time = popTime, .ease = Ease::inQuad});
    });
}

// Comes after nearly every act, so a pulse that already runs is left alone: restarting it would
// start its delay over, and a badge waiting 4000 might never beat. Without a pulse before or now,
// it returns too and lets a pop finish. A beat that a dip has broken off is taken up by the first
// call after the dip.
void Badge::beckon(const Pulse* pulse) {
    if (pulse == pulse_ && (!pulse || sprite.anim.running())) return;
    sprite.anim.cancel();
    sprite.rest.restore(sprite);
    pulse_ = pulse;
    if (pulse_) beat();
}

// Waits, grows, shrinks and calls itself again. pulse_ can't be null in the callbacks, because
// beckon() cancels the tween before it changes the pointer.
void Badge::beat() {
    const Pace pace{.time = pulse_->time, .ease = Ease::inQuad, .delay = pulse_->delay};
    sprite.anim = tween(sprite, times(sprite.rest, pulse_->size), pace, [this] {
        sprite.anim = tween(sprite, sprite.rest.size(), {.time = pulse_->time, .ease = Ease::inQuad},
                            [this] { beat(); });
    });
}

void Badge::dip(double depth) {
    if (!sprite->visible) return;
    sprite.anim.cancel();
    sprite->scaleX = depth * sprite.rest.scaleX;
    sprite->scaleY = depth * sprite.rest.scaleY;
    sprite.anim = tween(sprite, sprite.rest.size(), {.time = dipTime, .ease = Ease::inQuad});
}

Tabs::Tabs(Scene& scene) : View(scene.stage), group(scene.layers.tabs->group()), scene_(scene) {
    createTabs();
    createBadges();
    show(scene.game.selectedTab);
    after(listenDelay, [this] {
        for (int tab = floorTab; tab <= menuTab; ++tab) listenToTab(tab);
    });
    listen(stage_.acted, [this] {
        updateMenuButton();
        updatePurchaseNotifications();
    });
}

void Tabs::createTabs() {
    const Layout& layout = scene_.layout;
    const double size = layout.iPad ? layout.collectbuttonScaler : layout.screenW / phoneWidth;
    const double sizeY = size * layout.contentHeight / layout.screenH;
    // The middle of the bar. With a content height of 480, no inset and a sizeY of 0.5 it lies at
    // 480 - 24 = 456, and the upper edge at 432.
    const double y = layout.contentHeight - layout.bottomInset - tabHeight / 2 * sizeY;
    const auto bar = group->box(layout.screenW, tabHeight * sizeY, barColour);
    bar->place(layout.screenW / 2, y);
    top = y - tabHeight / 2 * sizeY;

    const auto floor = group->group();
    const Frames& large = scene_.sheets->navigationButtons;
    // Index 0 stays empty, so that a tab's number is its index. The floor's face lies in a group
    // of its own, which carries the factory's icon along when the tab moves or dips.
    faces_ = {nullptr, floor->sprite(large), group->sprite(large), group->sprite(large),
              group->sprite(scene_.sheets->smallNavigationButtons)};
    tabs = {Ref<Object>(), Ref<Object>(floor), Ref<Object>(faces_[workersTab]), Ref<Object>(faces_[shopTab]),
            Ref<Object>(faces_[menuTab])};
    setupFactoryIconSprites();
    for (int tab = floorTab; tab <= menuTab; ++tab) {
        const double place = (layout.iPad ? tabletPlaces : phonePlaces)[tab - 1];
        tabs[tab]->place(layout.screenW / 2 + place * size, y);
        tabs[tab]->scaleX = layout.collectbuttonScaler;
        tabs[tab]->scaleY = sizeY;
        tabs[tab].settle();
    }
}

void Tabs::createBadges() {
    const auto badge = [this](Tab tab, double across) {
        const auto& on = tabs[tab];
        const Point corner{on->x + across * on->width() * on->scaleX,
                           on->y - badgeUp * tabHeight * on->scaleY};
        return std::make_unique<Badge>(scene_, group, corner);
    };
    // Mind the names: shopNotification sits on the workers' tab, shopNotification2 on the shop's.
    shopNotification = badge(workersTab, badgeAcross);
    shopNotification2 = badge(shopTab, badgeAcross);
    menuNotification = badge(menuTab, menuBadgeAcross);
}

void Tabs::listenToTab(int tab) {
    // With the interface inactive the guard may still answer true, but ready then says no. While
    // the player is clicking, a tab answers only if the motivator or the automatic clicking is at
    // work.
    const auto guard = [this] {
        const Game& game = scene_.game;
        if (!game.uiActive) return game.motivator.fingers.empty();
        const bool machine = acts(scene_.game, PowerUp::motivator) || scene_.game.autoClickEnabled;
        return !game.clickingActive || machine;
    };
    const Press press{.time = pressTime,
                      .ease = Ease::outQuad,
                      .rest = {tabs[tab].rest.scaleX, tabs[tab].rest.scaleY},
                      .guard = guard,
                      .ready = [this] { return scene_.game.uiActive; },
                      .sound = scene_.sounds->click};
    button(tabs[tab], press, [this, tab] {
        const Game& game = scene_.game;  // something may have opened meanwhile
        if (game.uiActive && !inGym(game)) chosen(tab);
    });
}

// The menu's face follows selectedTab in the game, not the argument, so selectedTab must be set
// before this is called.
void Tabs::show(int tab) {
    faces_[floorTab]->show(tab == floorTab ? "emptyon" : "emptyoff");
    faces_[workersTab]->show(tab == workersTab ? "shopon" : "shopoff");
    faces_[shopTab]->show(tab == shopTab ? "poweron" : "poweroff");
    factoryIcon_->show(factorySign(scene_.game));
    updateMenuButton();
}

void Tabs::dip(int tab) {
    auto& dipped = tabs[tab];
    dipped.anim.cancel();
    dipped->scaleX = tabDip * dipped.rest.scaleX;
    dipped->scaleY = tabDip * dipped.rest.scaleY;
    dipped.anim = tween(dipped, dipped.rest.size(), {.time = dipTime, .ease = Ease::inQuad});
    if (tab == workersTab) shopNotification->dip(workersBadgeDip);
    if (tab == shopTab) shopNotification2->dip(tabDip);
    if (tab == menuTab) menuNotification->dip(tabDip);
}

void Tabs::setupFactoryIconSprites() {
    factoryIcon_.remove();
    const Ref<Group> floor = faces_[floorTab]->parent();
    factoryIcon_ = floor->sprite(scene_.sheets->upgradeIcons, factorySign(scene_.game));
}

void Tabs::updateMenuButton() {
    // Hidden first and shown again only if due, so that an early return leaves no badge behind.
    menuNotification->hide();
    if (inGym(scene_.game) || scene_.overlays.recruitScreen->visible) return;
    const bool pointedAt = tabs[menuTab]->parent() != group;  // then it stands in the light without its badge
    if (!pointedAt && menuBadge(scene_.game)) menuNotification->show("notification2");

    const bool selected = scene_.game.selectedTab == menuTab;
    const bool gift = dailyDrawDue(scene_.game);
    if (!gift || selected) {
        giftTimer_.cancel();
        blinkTimer_.cancel();
    } else if (!giftTimer_.running()) {
        // Started only when it isn't running, or frequent acts would keep putting the blinking
        // off.
        giftTimer_.every(giftPause, [this] {
            blinksLeft_ = blinks;
            blinkGift();
        });
    }
    // While the gift blinks, blinkGift() owns the face.
    if (!blinkTimer_.running())
        faces_[menuTab]->show(gift ? (selected ? "gifton" : "giftoff") : (selected ? "menuon" : "menuoff"));
}

// Counts from 6 down to 1: even steps show the blink, odd ones the plain gift, so it ends plain.
// The last step comes 5 * 200 = 1000 after the first, before the next round at 1500.
void Tabs::blinkGift() {
    faces_[menuTab]->show(blinksLeft_ % 2 == 0 ? "giftblink" : "giftoff");
    if (--blinksLeft_ > 0) blinkTimer_.after(blinkTime, [this] { blinkGift(); });
}

void Tabs::updatePurchaseNotifications() {
    Game& game = scene_.game;
    const Overlays& over = scene_.overlays;
    if (inGym(game) || over.recruitScreen->visible) {
        shopNotification->hide();
        shopNotification2->hide();
        return;
    }
    if (over.tasks->visible || over.dailyDraw->visible || over.collectDialog->visible) return;

    const WorkersBadge workers = workersBadge(game);
    // Has to be read before show(), which makes the badge visible.
    const bool isNew = workers.shown && !shopNotification->sprite->visible;
    workers.shown ? shopNotification->show(workers.frame) : shopNotification->hide();
    shopNotification->beckon(workers.hire ? &hirePulse : nullptr);
    // Follows beckon(), which would cancel the pop if the pulse had just changed. A badge that
    // beckons doesn't pop, since that would break off its beat.
    if (isNew && !workers.hire) shopNotification->pop();

    const ShopBadge shop = shopBadge(game, scene_.now());
    shop.shown ? shopNotification2->show(shop.frame) : shopNotification2->hide();
    shopNotification2->beckon(shopPulses[shop.pulse]);
}
