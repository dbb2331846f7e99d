/*
 * Puts the shop together from clipboard, upgrade list, television, gym sign and coin rain dialog,
 * and ties them to the rest of the game by signals. open builds first and listens afterwards,
 * because the listeners use what was built. Most news ends in refresh, which brings effects,
 * television and sign up to date even while the shop is closed, but the board only while the
 * player looks at it. What is bought passes through keep, which refreshes and then saves.
 */
#include "shop/shop.h"

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/levels.h"
#include "floor/power_ups.h"
#include "floor/speech_bubble.h"
#include "floor/swipe.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/upgrades.h"
#include "scene/bill_tv.h"
#include "scene/catalogue.h"
#include "scene/clipboard.h"
#include "scene/label.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "scene/shop_sizes.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/coin_rain_dialog.h"
#include "shop/gym_sign.h"
#include "shop/upgrade_effects.h"
#include "shop/upgrade_list.h"

namespace {

constexpr double overTabs = 3;  // the clipboard reaches so far down behind them

// Television and sign stand where the boards are on the floor
constexpr double signAside = 208;
constexpr double signDown = 11;

constexpr double newSignDown = 190;    // from the middle of the page
constexpr double newSignRoom = 152;    // between its stars
constexpr double newSignWords = 1.65;  // a worker's badge has the same, smaller
constexpr int blinkTime = 500;         // milliseconds
constexpr int blinks = 7;
constexpr int flashDelay = 200;
constexpr int beatTime = 1000;

/** How long the coins ring, and how many fall. */
struct Rings {
    int pause;
    int times;
    int coins;
};
constexpr Rings showerRings{300, 4, 500};
constexpr Rings stormRings{200, 19, 1500};

}  // namespace

Shop::Shop(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.shop = this;
}

Shop::~Shop() {
    // The scene holds a plain pointer, which must not outlive the shop.
    scene_.shop = nullptr;
}

void Shop::open() {
    createBoard();
    // Hangs in the group that createBoard makes, and is made after the clipboard so as to lie over
    // it.
    createNewSign();
    createSigns();
    hearRoom();
    hearFloor();
}

void Shop::createBoard() {
    const Layout& l = scene_.layout;
    const ShopSizes sizes(l);
    group = own(scene_.layers.cards->group());
    group->visible = false;
    scene_.overlays.shop = group;
    clipboard = std::make_unique<Clipboard>(scene_, group, sizes);
    // y grows downwards. With the tab's upper edge at 800, a scaler of 1 and a clipboard 500 high,
    // the bottom is at 803 and the middle at 553.
    const double bottom = scene_.tabs->tabs[shopTab]->bounds().yMin + overTabs * l.scaler;
    group->place(l.screenW / 2, bottom - clipboard->height() / 2);
    // The place just given becomes the rest.
    group.settle();
    upgrades = std::make_unique<UpgradeList>(scene_, clipboard->page(Clipboard::upgrades), sizes);
    effects = std::make_unique<UpgradeEffects>(scene_);
}

void Shop::createSigns() {
    const Layout& l = scene_.layout;
    const double y = l.bossLineY + signDown * l.scalerY;
    tv = std::make_unique<BillTv>(scene_, scene_.layers.boards,
                                  Point{l.screenW / 2 - signAside * l.scaler, y});
    gymSign = std::make_unique<GymSign>(scene_, Point{l.screenW / 2 + signAside * l.scaler, y});
    Sight& sight = scene_.floor->bossAnim->sight;
    sight.tv = tv->group;
    sight.gymSign = gymSign->group;
    for (const Ref<Object>& sign : {sight.tv, sight.gymSign}) scene_.floor->backdrop->boards.push_back(sign);
}

void Shop::hearRoom() {
    // A touch of the clipboard ends the announcement early: the blinking must stop too, or its
    // next beat would show the sign again.
    listen(clipboard->touched, [this] {
        blink_.cancel();
        newSign_->visible = false;
    });
    listen(clipboard->turned, [this] { pageTurned(); });
    listen(upgrades->bought, [this](Upgrade upgrade, const ShopRow& before) { deliver(upgrade, before); });
    listen(upgrades->billsShort, [this] { clipboard->beckon(); });
    listen(upgrades->coinRainWanted, [this] { openCoinRain(); });
    listen(tv->paid, [this](int bills) { scene_.floor->bossAnim->talk->bills(bills); });
    listen(tv->left, [this] { scene_.floor->bossAnim->talk->remove(); });  // he may have pointed at it
    listen(scene_.purseChanged, [this] {
        if (looking()) upgrades->refresh();
    });
}

void Shop::hearFloor() {
    listen(scene_.floor->swipe->moving, [this](const Swipe::Follows& follows) {
        // A closed board stays where it is, and so does a sign that is out or on its way out:
        // following the swipe would disturb its slide.
        if (group->visible) follows(group);
        if (!tv->out()) follows(tv->group);
        if (!gymSign->out()) follows(gymSign->group);
    });
    // Any other tab closes the shop, even if it wasn't open; close copes with that.
    listen(scene_.floor->tabSwitch->selected, [this](int tab) { tab == shopTab ? show() : close(); });
    listen(scene_.floor->workLoop->tabRefreshed, [this](int tab) {
        if (tab == shopTab) refresh();
    });
    listen(scene_.floor->factorySwitch->leaving, [this] { closeCoinRain(); });
    listen(scene_.floor->factorySwitch->entered, [this] { refresh(); });
    listen(scene_.floor->powerUps->changed, [this] { refresh(); });
    listen(scene_.floor->speechBubble->buildWanted, [this] { leadToBuilding(); });
    listen(scene_.networkTime->changed, [this] { refresh(); });
    listen(scene_.countdownEnded,
           [this](Countdown kind) { kind == Countdown::nextFactory ? openFactory() : refresh(); });
}

const Ref<Group>& Shop::billPage() const {
    return clipboard->page(Clipboard::bills);
}

Point Shop::pageSize() const {
    const ShopSizes sizes(scene_.layout);
    return {sizes.pageWidth, sizes.pageHeight};
}

bool Shop::looking() const {
    // The group alone doesn't tell: in the gym the player sees something else, and the board needs
    // no refreshing.
    return group->visible && !inGym(scene_.game);
}

void Shop::refresh() {
    effects->catchUp();
    tv->refresh();
    gymSign->refresh();
    if (!looking()) return;
    clipboard->refresh();
    upgrades->refresh();
}

void Shop::show() {
    group->visible = true;
    tv->turn(true);
    gymSign->turn(true);
    refresh();
    upgrades->play(true);
    beat_.every(beatTime, [this] { refresh(); });
    const bool hint = scene_.floor->speechBubble->constructionHint;
    // Comes after the group is visible, since pageTurned does little while nobody looks. A hint
    // about building forces the page of upgrades; otherwise the page shown last stays.
    clipboard->turnTo(hint ? Clipboard::upgrades : clipboard->shown());
}

void Shop::close() {
    closeCoinRain();
    tv->turn(false);
    gymSign->turn(false);
    // Dialog, television and sign are dealt with in any case; what follows is needed only if the
    // board was open.
    if (!group->visible) return;
    group->visible = false;
    beat_.cancel();
    upgrades->play(false);
}

void Shop::pageTurned() {
    // The boss learns of the page even when nobody looks, so this stands before the check.
    scene_.floor->bossAnim->sight.shopPage = clipboard->shown();
    if (!looking()) return;
    refresh();
    talk();
    announce();
}

void Shop::talk() {
    // As long as the hint stands, the boss neither drops what he says nor begins something new.
    if (scene_.floor->speechBubble->constructionHint) return;
    scene_.floor->bossAnim->talk->remove();
    if (!scene_.floor->boss->isSleeping) scene_.floor->bossAnim->talk->goOnWithTab();
}

void Shop::deliver(Upgrade upgrade, const ShopRow& before) {
    scene_.sounds->play(scene_.sounds->blingSound);
    scene_.floor->bossAnim->bossHappy();
    // Gets the row as it was before the purchase, because the game already holds the new state.
    effects->show(upgrade, before);
    keep();
    // Follows keep, so that the row has been refreshed before it pops.
    upgrades->row(upgrade).popStep();
    // Compares by the order of the enum: strongTables and whatever comes after it make the list go
    // to its end.
    if (upgrade >= Upgrade::strongTables) upgrades->list.goToEnd();
}

/** The player's money and what it bought are saved together. */
void Shop::keep() {
    scene_.floor->factorySwitch->changeFactoryTextures();
    refresh();
    scene_.saver->saveGame();
}

void Shop::openFactory() {
    // Opened and saved before sound and effect, so that the new factory doesn't depend on their
    // course.
    openNextFactory(scene_.game);
    scene_.saver->saveGame();
    scene_.sounds->play(scene_.sounds->blingSound);
    effects->showNewFactory();
    refresh();
}

void Shop::leadToBuilding() {
    clipboard->turnTo(Clipboard::upgrades);
    upgrades->list.goTo(0);
    after(flashDelay, [this] {
        // The player may have left the shop during the 200 ms, and then nothing flashes.
        if (scene_.game.selectedTab == shopTab) upgrades->row(Upgrade::nextFactory).flash();
    });
}

void Shop::createNewSign() {
    newSign_ = group->group();
    newSign_->y = newSignDown * scene_.layout.scalerY;
    const auto sign = newSign_->picture("graphics2/brontell_new_content_sign_01.png");
    sign->scaleX = scene_.layout.scaler;
    sign->scaleY = scene_.layout.scalerY;
    const Label words(scene_, newSign_, LetterSize::large, "newWorker");
    words.fit(newSignRoom * scene_.layout.scaler);
    words.standOut(newSignWords);
    newSign_->visible = false;
}

/** What joined the list is announced once, the first time that the player could see it. */
void Shop::announce() {
    newSign_->visible = false;
    blink_.cancel();
    const auto newest = static_cast<int>(newestItem(scene_.game));
    // With newest 5 and 3 noted, the sign appears and 5 is noted; the next call finds 5 <= 5 and
    // returns. On another page nothing is noted, so the news waits for the page of upgrades.
    if (clipboard->shown() != Clipboard::upgrades || newest <= scene_.game.shopTutorialNumber) return;
    scene_.game.shopTutorialNumber = newest;
    newSign_->visible = true;
    // The sign starts visible, so an odd number of changes leaves it hidden: 7 of them take 3.5
    // seconds.
    blink_.every(
        blinkTime, [this] { newSign_->visible = !newSign_->visible; }, blinks);
}

void Shop::openCoinRain() {
    // Keeps a second dialog from replacing the open one, and a new rain from being bought while
    // coinsFalling holds.
    if (coinRain || coinsFalling) return;
    coinRain = std::make_unique<CoinRainDialog>(scene_);
    scene_.overlays.coinRainDialog = coinRain->panel.group;
    listen(coinRain->closeWanted, [this] {
        closeCoinRain();
        talk();
    });
    listen(coinRain->billsShort, [this] { scene_.statusBar->billShopWanted(); });
    listen(coinRain->taken, [this](CoinRain rain) { letItRain(rain); });
}

void Shop::closeCoinRain() {
    // Called on leaving the tab or the factory as well, often with no dialog open.
    if (!coinRain) return;
    coinRain.reset();
}

void Shop::letItRain(CoinRain rain) {
    // The dialog goes first, and the boss, talk and status bar it lifted are released with it.
    // rain is a copy and outlives it.
    closeCoinRain();
    const bool storm = rain == CoinRain::storm;
    const Rings& rings = storm ? stormRings : showerRings;
    ring(storm);
    // Together with the ring just before, a shower rings 5 times in 1.2 seconds and a storm 20
    // times in 3.8.
    ring_.every(
        rings.pause, [this, storm] { ring(storm); }, rings.times);
    // Stands before keep, so that a level reached through the new coins is saved with them.
    scene_.floor->levels->checkLevelUp(scene_.game.currentFactory, true);
    coinsFell(rings.coins);
    keep();
}

void Shop::ring(bool storm) {
    scene_.sounds->play(storm ? scene_.sounds->blingSound2 : scene_.sounds->blingSound);
    scene_.statusBar->popCoins();
}
