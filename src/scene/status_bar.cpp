/*
 * Draws coins, bills, level and power-up at the top of the screen, and after every stage_.acted
 * reads the game anew: followPurse() writes the numbers, followScreens() decides what is visible.
 * Presses on its keys go out as signals, so the bar itself neither changes the factory nor opens a
 * screen. The constructor's order matters: the panels give the height that the rest is placed by,
 * and the level bar gives the factory button its place. settleBills() comes before the first
 * followPurse(), so that the bills don't pop at the start.
 */
#include "scene/status_bar.h"

#include <algorithm>

#include "game/boosts.h"
#include "game/game.h"
#include "game/level_bar.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/fill.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/tabs.h"
#include "scene/underway.h"

namespace {

// The widths of a screen that the three panels are drawn for
constexpr double tabletWidth = 768;
constexpr double phoneWidth = 640;

constexpr Colour besideNotch = rgb(0x33, 0x24, 0x1a);

// Coins above bills, at the left
constexpr double coinLeft = 4;
// In this group, distances across are multiplied by scaler where they are used and distances down
// by scalerY.
constexpr double coinUp = 17;
constexpr double billDown = 20;
constexpr double countRight = 42;  // from an icon to its number
constexpr double moneyDown = 1;
constexpr double billCountDown = 2;
constexpr double plusEdge = 12;        // its picture is empty there, at either side
constexpr double coinRoundCorner = 6;  // further from the edge where the screen's corners are round

// The level at the right, the factory button beside it, the arrows in the middle
constexpr double levelRight = 10;
constexpr double levelRoundCorner = 6;
constexpr double numberDown = 2;
constexpr double buttonLeft = 104;
constexpr double buttonLeftTablet = 120;
constexpr double buttonRoundCorner = 4;
constexpr double arrowAside = 54;
constexpr double underTick = 0.001;  // the factory button can't be seen there, but be pressed

constexpr double powerUpRight = 32;
constexpr double powerUpFillIn = 1;  // the fill begins within its ground

constexpr double popped = 1.3;
const Pace moneyPop{.time = 400, .ease = Ease::outQuad};
const Pace billPop{.time = 150, .ease = Ease::inQuad};
constexpr double buttonPopped = 1.2;
const Pace buttonPop{.time = 600, .ease = Ease::outQuad};

constexpr double arrowTime = 80;
constexpr double buttonTime = 150;

constexpr int levelUpTime = 3000;
const Pace pulse{.time = 300, .ease = Ease::inQuad};
// Must stay below 1: pulseOutline() and pulseGlow() take an alpha below 1 as the sign that the
// next stroke goes up.
constexpr double outlineDim = 0.4;
constexpr double glowStart = 0.8;
constexpr double glowBright = 0.6;
constexpr double glowDim = 0.2;

constexpr int beginnersLevel = 9;  // up to here a new player isn't shown where bills are sold

}  // namespace

StatusBar::StatusBar(Scene& scene) : View(scene.stage), scene_(scene) {
    group = scene.layers.statusBar->group();
    createStrip();
    createPanels();
    createPowerUpBar();
    createCounts();
    createLevelBar();
    createArrows();
    setupFactoryButton();
    changeTheme();
    settleBills();
    followPurse();
    followScreens();
    listen(stage_.acted, [this] {
        followPurse();
        followScreens();
    });
}

/** Beside a notch: lit and dark with the bar. */
void StatusBar::createStrip() {
    const Layout& l = scene_.layout;
    if (l.topInset <= 0) return;
    group->box(l.contentWidth, l.topInset, besideNotch)->place(l.contentWidth / 2, l.topInset / 2);
}

// The panels stand side by side around the middle of bg, which is then placed in the middle of the
// screen. On a phone 320 wide the scale is 320 / 640 = 0.5, so pictures 200 wide stand at -100, 0
// and 100. Their height shrinks further where the content is less high than the screen.
void StatusBar::createPanels() {
    const Layout& l = scene_.layout;
    const double scale = l.screenW / (l.iPad ? tabletWidth : phoneWidth);
    const double scaleY = scale * l.contentHeight / l.screenH;
    bg = group->group();
    const auto panel = [&](int column) {
        const auto sprite = bg->sprite(scene_.sheets->statusBar, "off");
        sprite->scaleX = scale;
        sprite->scaleY = scaleY;
        sprite->x = column * sprite->width() * scale;
        return sprite;
    };
    bg1 = panel(-1);
    bg2 = panel(0);
    bg3 = panel(1);
    // A second picture in the place of bg2, so that the glow can fade while the panel itself stays
    // as it is.
    bg2glow_ = panel(0);
    bg2glow_->visible = false;
    bg->place(l.screenW / 2, l.topInset + bg2->height() * scaleY / 2);
}

void StatusBar::createPowerUpBar() {
    const Layout& l = scene_.layout;
    powerUpGroup_ = bg->group();
    powerUpGroup_->x = powerUpRight * l.scaler;
    const auto part = [&](std::string_view name) {
        const auto sprite = powerUpGroup_->sprite(scene_.sheets->progressBar, name);
        sprite->scaleX = bg2->scaleX;
        sprite->scaleY = bg2->scaleY;
        return sprite;
    };
    // Made from back to front: the time has to come after the fill and the foreground, or they
    // would cover it.
    const auto ground = part("background");
    const auto fill = part("powerup");
    // Held at its left end, the fill stays put there whatever its width. With a ground 100 wide,
    // drawn at 0.5, and a scaler of 0.5 it begins at 0.5 - 25 = -24.5.
    fill->anchorX = 0;
    fill->x = powerUpFillIn * l.scaler - ground->width() * ground->scaleX / 2;
    powerUpFill_ = fill;
    part("foreground");
    powerUpTime_ = letters(scene_, powerUpGroup_, LetterSize::middle, "0:00");
    powerUpTime_->y = numberDown * l.scaler;
    powerUpOutline_ = part("outline");
    powerUpGroup_->visible = false;
}

void StatusBar::createCounts() {
    const Layout& l = scene_.layout;
    const auto icon = [&](std::string_view name) {
        const auto sprite = group->sprite(scene_.sheets->smallIcons, name);
        drawn_.size(sprite);
        return sprite;
    };
    // Reads the icon's place at once, so an icon must be placed before its number is made.
    const auto count = [&](const Ref<Sprite>& beside, double down, Colour tint) {
        const auto text = letters(scene_, group, LetterSize::middle, "0");
        text->anchorX = 0;
        text->place(beside->x + countRight * l.scaler, beside->y + down * l.scalerY);
        text->tint = tint;
        return text;
    };
    coin = icon("coins");
    const double corner = l.infinityDisplay ? coinRoundCorner : 0;
    // A coin 40 wide has its middle at (20 + 4) * 0.5 = 12 with a scaler of 0.5, and at 15 where
    // the corners are round.
    coin->place((coin->width() / 2 + coinLeft + corner) * l.scaler, bg->y - coinUp * l.scalerY);
    moneyCount = count(coin, moneyDown, gold);
    bill = icon("bill");
    bill->place(coin->x, bg->y + billDown * l.scalerY);
    billCount = count(bill, billCountDown, billGreen);

    billPlusButton = icon("billplusbutton");
    billPlusButton->visible = false;
    // A first place, beside the "0"; settleBills() moves the key again whenever the bills are
    // written.
    placeBillPlusButton();
    button(billPlusButton,
           {.time = buttonTime,
            .ease = Ease::outQuad,
            .guard =
                [this] {
                    return !scene_.overlays.popUpBillShop->visible && scene_.game.motivator.fingers.empty();
                },
            .sound = scene_.sounds->click},
           [this] { billShopWanted(); });
    // Both icons answer true to a touch except while the motivator acts, an exception that
    // passes() also makes for the arrows and the factory button.
    for (const auto& still : {coin, bill})
        onTouch(still, [this](const Touch&) { return !acts(scene_.game, PowerUp::motivator); });
}

void StatusBar::createLevelBar() {
    const Layout& l = scene_.layout;
    const auto part = [&](std::string_view name) {
        const auto sprite = group->sprite(scene_.sheets->progressBar, name);
        drawn_.size(sprite);
        const double corner = l.infinityDisplay ? levelRoundCorner : 0;
        // Each part counts from its own width, so all of them line up at the right. On a screen
        // 320 wide, with a part 100 wide and a scaler of 0.5, the middle is at 320 - 60 * 0.5 =
        // 290.
        sprite->place(l.screenW - (sprite->width() / 2 + levelRight + corner) * l.scaler, bg->y);
        return sprite;
    };
    progressBarBg_ = part("background");
    const auto fill = part("yellow");
    // The anchor moves to the left end, so x has to move by half the width as well: from 290 to
    // 265 in the example above.
    fill->anchorX = 0;
    fill->x -= fill->width() * l.scaler / 2;
    energyBar = fill;
    progressBarFg_ = part("foreground");
    progressBarOutline_ = part("outline");
    progressBarOutline_->alpha = 0;
    levelCount = letters(scene_, group, LetterSize::middle, "1");
    levelCount->place(progressBarBg_->x, progressBarBg_->y + numberDown * l.scalerY);
    progressBarBg_->stopTouches();
}

void StatusBar::createArrows() {
    leftButton = addArrow(false);
    rightButton = addArrow(true);
    // Made before setupFactoryButton() runs, which lays it on the button.
    lightningIcon_ = group->sprite(scene_.sheets->powerUpIcons, "lightning");
    drawn_.size(lightningIcon_);
    lightningIcon_->visible = false;
}

Ref<Sprite> StatusBar::addArrow(bool right) {
    const Layout& l = scene_.layout;
    const int side = right ? 1 : -1;
    const auto arrow = group->sprite(scene_.sheets->powerUpIcons, "arrowoff");
    arrow->place(l.screenW / 2 + side * arrowAside * l.scaler, bg->y);
    // One picture serves both sides: the right arrow is mirrored by its negative scaleX, which a
    // later change of size has to preserve.
    arrow->scaleX = -side * l.scaler;
    arrow->scaleY = l.scalerY;
    arrow->visible = false;
    // Looks the button up by its side at each press, since leftButton and rightButton are assigned
    // only after this method returns. The left arrow leads nowhere from factory 1, the right one
    // nowhere from the last of the round, and neither is ready while it pops.
    const auto leads = [this, right] {
        const auto& popping = (right ? rightButton : leftButton).anim;
        const int last = right ? factoriesPerRound : 1;
        return scene_.game.uiActive && scene_.game.currentFactory != last && !popping.running() &&
               !scene_.overlays.dailyBank->visible;
    };
    button(arrow,
           {.time = arrowTime,
            .ease = Ease::outQuad,
            .guard = [this] { return !passes(); },
            .ready = leads,
            .decided =
                [this, arrow] {
                    arrow->show("arrowon");
                    scene_.sounds->click();
                }},
           [this, right] { goToNeighbour(right); });
    return arrow;
}

// The arrow that the press lit goes dark in either case, even if the wish is dropped.
void StatusBar::goToNeighbour(bool right) {
    (right ? rightButton : leftButton)->show("arrowoff");
    const bool swiped = !scene_.game.uiActive;  // meanwhile, by another finger
    if (!swiped) neighbourWanted(right ? 1 : -1);
}

// Replaces the button by a new one that keeps the old one's visibility and alpha. Its picture is
// chosen by changeTheme(), so that has to follow.
void StatusBar::setupFactoryButton() {
    const Layout& l = scene_.layout;
    const bool shown = factoryButton->visible;
    const double alpha = factoryButton->alpha;
    factoryButton.remove();
    const auto made = group->sprite(scene_.sheets->upgradeIcons);
    drawn_.size(made);
    const double left = l.iPad ? buttonLeftTablet : buttonLeft;
    // Round corners push the level bar 6 units to the left, but the gap shrinks by 4, so the
    // button itself moves only 2.
    const double corner = l.infinityDisplay ? buttonRoundCorner : 0;
    made->place(progressBarBg_->x - (left - corner) * l.scaler, bg->y);
    made->visible = shown;
    made->alpha = alpha;
    factoryButton = made;
    // The new button was added after the icon and would cover it, hence the icon is brought to the
    // front each time.
    lightningIcon_->place(made->x, made->y);
    lightningIcon_->toFront();
    const auto opens = [this] {
        const int tab = scene_.game.selectedTab;
        return !passes() && scene_.game.uiActive && !factoryButton.anim.running() && tab != menuTab &&
               !powerUpRuns(scene_.game);
    };
    button(made,
           {.time = buttonTime,
            .ease = Ease::outQuad,
            .rest = {made->scaleX, made->scaleY},
            .guard = opens,
            .ready = [this] { return !scene_.overlays.collectDialog->visible; },
            .sound = scene_.sounds->click},
           [this] {
               // Asked again when the press has ended, since the state may have changed after the
               // guard let it begin.
               const bool busy = inEvent(scene_.game) && powerUpRuns(scene_.game);
               const bool taken = !scene_.game.uiActive;  // meanwhile a present was caught
               if (!taken && !busy) earningsWanted();
           });
}

bool StatusBar::passes() const {
    return inGym(scene_.game) || acts(scene_.game, PowerUp::motivator) || scene_.game.selectionMode;
}

// In the gym the last look is kept. The glowing panel isn't dressed here: startGlow() picks its
// picture when the glow begins.
void StatusBar::changeTheme() {
    const Game& game = scene_.game;
    if (inGym(game)) return;
    const bool event = inEvent(game);
    for (const auto& panel : {bg1, bg2, bg3}) panel->show(event ? "eventoff" : "off");
    coin->show(event ? "eventcoins" : "coins");
    moneyCount->tint = event ? stage::white : gold;
    factoryButton->show(std::to_string(game.currentFactorySet[game.currentFactory]));
    leftButton->show("arrowoff");
    rightButton->show("arrowoff");
}

// With 100 in the purse and 30 still flying, 70 are shown. If 80 are spent meanwhile, 20 - 30
// would be below zero, so 0 is shown until the rest has landed.
double StatusBar::arrived(Currency currency) const {
    double all = inPurse(scene_.game, currency);
    for (const Underway* flying : underway) all -= flying->holds(currency);
    return std::max(0.0, all);  // he may spend what he hasn't seen yet
}

void StatusBar::followPurse() {
    const Game& game = scene_.game;
    // Only ever switched on here: a first factory at level 10, or one trophy, is enough, and the
    // key then stays.
    if (trophiesWon(game) > 0 || game.factory[1].factoryLevel > beginnersLevel)
        billPlusButton->visible = true;
    // coinsShown_ is empty at first and so differs from every number, even 0: the first call
    // always writes.
    const double coins = arrived(coinsOf(game));
    if (coins != coinsShown_) moneyCount->set(formatShortNumber(coins));
    coinsShown_ = coins;
    if (arrived(Currency::bills) == billsShown_) return;
    // Settles first, because the pop is measured from the rest size that the new number gets. A
    // rest of 0.8 pops to 1.04 and shrinks back to 0.8.
    settleBills();
    billCount->scale(popped * billCount.rest.scaleX);
    billCount.anim = tween(billCount, billCount.rest.size(), billPop);
}

// Starts from the rest size, not from the current one, so that pops in quick succession don't add
// up.
void StatusBar::popCoins() {
    moneyCount.anim.cancel();
    moneyCount->scale(popped * moneyCount.rest.scaleX);
    moneyCount.anim = tween(moneyCount, moneyCount.rest.size(), moneyPop);
}

/** Many are written smaller, so that the key behind them doesn't lie under a power-up. */
void StatusBar::settleBills() {
    billsShown_ = arrived(Currency::bills);
    billCount.anim.cancel();
    billCount->set(*billsShown_);
    const double key = (billPlusButton->width() - plusEdge) * scene_.layout.scaler;
    // What is left between the number's start and the middle panel once the key has its share.
    // With room for 60, a number 80 wide is drawn at 0.75, while one 40 wide stays at 1. The text
    // must be set before its width is read.
    const double room = bg2->bounds().xMin - key - billCount->x;
    billCount->scale(std::min(1.0, room / billCount->width()));
    // Makes the fitted size the rest size, which both the key's place and the next pop rely on.
    billCount.settle();
    placeBillPlusButton();
}

void StatusBar::placeBillPlusButton() {
    const Layout& l = scene_.layout;
    // Takes the rest size, so that a pop under way doesn't push the key aside.
    const double written = billCount->width() * billCount.rest.scaleX;
    billPlusButton->x = billCount->x + written + billPlusButton->width() * l.scaler / 2;
    billPlusButton->y = billCount->y - billCountDown * l.scalerY;
}

void StatusBar::animateProgressBarLevelUp(bool showLevel) {
    progressBarOutline_.anim.cancel();
    // followScreens() would bring the level back after the next act, so the wish to hide it is
    // remembered until the pulsing ends.
    levelHidden_ = !showLevel;
    levelCount->visible = showLevel;
    if (inGym(scene_.game)) return;
    progressBarOutline_->alpha = 1;
    pulseOutline();
    levelUpEnd_.after(levelUpTime, [this] { endLevelUp(); });
}

// Calls itself at the end of each stroke, from 1 to 0.4 and back, until somebody cancels the
// tween.
void StatusBar::pulseOutline() {
    const double next = progressBarOutline_->alpha < 1 ? 1 : outlineDim;
    progressBarOutline_.anim = tween(progressBarOutline_, {.alpha = next}, pulse, [this] { pulseOutline(); });
}

void StatusBar::endLevelUp() {
    levelHidden_ = false;
    restOutline();
    scene_.game.levelingUp = false;
}

void StatusBar::restOutline() {
    progressBarOutline_.anim.cancel();
    const Game& game = scene_.game;
    progressBarOutline_->alpha = !inGym(game) && barLook(game, {}).shines ? 1 : 0;
}

// Leaves levelUpEnd_ running: endLevelUp() still comes and clears levelingUp.
void StatusBar::stopProgressBarGlow() {
    levelHidden_ = false;
    restOutline();
}

/** The gym has no level, and no neighbours. */
void StatusBar::clearForGym() {
    for (const Ref<Object>& part : std::initializer_list<Ref<Object>>{
             progressBarBg_, energyBar, progressBarFg_, progressBarOutline_, levelCount, factoryButton,
             leftButton, rightButton, lightningIcon_})
        part->visible = false;
}

// Derives everything from the game and the overlays on each call, so a part hidden by
// clearForGym() returns by itself after the gym. Whatever is made visible elsewhere lasts only
// until the next act, unless it is asked for here.
void StatusBar::followScreens() {
    const Game& game = scene_.game;
    if (inGym(game)) return clearForGym();
    const Overlays& over = scene_.overlays;
    const bool screens = over.collectDialog->visible || game.selectedTab == menuTab ||
                         over.resetDialog->visible || over.tasks->visible || over.shareDialog->visible;
    const bool menu = over.menu->visible;
    const bool buttons = screens || menu || over.coinRainDialog->visible || over.cameraTutorial->visible;
    const bool draw = over.dailyDraw->visible;
    const BarLook look = barLook(game, {.level = screens || (menu && !over.dailyDraw) || (draw && !buttons),
                                        .buttons = buttons || draw,
                                        .powerUp = powerUpRuns(game)});

    // Compared as text, not as pointers. On another ground the fill, the outline and the level are
    // hidden.
    const bool blocked = std::string_view(look.ground) != "background";
    progressBarBg_->visible = look.level;
    progressBarBg_->show(look.ground);
    for (const Ref<Object>& part :
         std::initializer_list<Ref<Object>>{energyBar, progressBarFg_, progressBarOutline_, levelCount})
        part->visible = look.level && !blocked;
    // Has to come after the loop, which has just set the level's visibility.
    if (levelHidden_) levelCount->visible = false;
    energyBar->show(look.fill);
    fillUp(energyBar, levelShare(game, game.currentFactory, growth));
    levelCount->set(game.factory[game.currentFactory].factoryLevel);
    // A running pulse owns the alpha; setting it here would disturb the stroke.
    if (!progressBarOutline_.anim.running()) progressBarOutline_->alpha = look.shines ? 1 : 0;

    factoryButton->visible = look.factoryButton;
    const bool hiring = over.recruitScreen->visible;  // for a table of this factory
    leftButton->visible = look.leftArrow && !hiring;
    rightButton->visible = look.rightArrow && !hiring;
    // A string_view can't be made from a null pointer, so no icon becomes an empty name.
    const std::string_view icon = look.icon ? look.icon : "";
    lightningIcon_->visible = !icon.empty();
    if (!icon.empty()) lightningIcon_->show(icon);
    factoryButton->alpha = icon == "check" ? underTick : 1;
}

void StatusBar::popArrows() {
    if (factoryButton->visible && !powerUpRuns(scene_.game) && factoriesOpen(scene_.game) > 1)
        for (auto* popping : {&leftButton, &rightButton, &factoryButton}) pop(*popping);
}

void StatusBar::pop(Prop<Sprite>& popping) {
    popping.anim.cancel();
    popping->scaleX = buttonPopped * popping.rest.scaleX;
    popping->scaleY = buttonPopped * popping.rest.scaleY;
    popping.anim = tween(popping, popping.rest.size(), buttonPop);
}

bool StatusBar::powerUpShown() const {
    return powerUpGroup_->visible;
}

// Meant to be called again and again: the fill and the time are renewed each time, but the glow
// starts only when the bar appears, or its pulse would begin afresh with every call.
void StatusBar::showPowerUp(double shareLeft, int secondsLeft) {
    fillUp(powerUpFill_, shareLeft);
    powerUpTime_->set(formatMinutesSeconds(secondsLeft));
    if (powerUpShown()) return;
    powerUpGroup_->visible = true;
    startGlow();
}

void StatusBar::hidePowerUp() {
    powerUpGroup_->visible = false;
    stopGlow();
}

void StatusBar::startGlow() {
    powerUpOutline_->visible = bg2glow_->visible = true;
    // At full alpha the first stroke goes down: the panel fades from 0.8 to 0.2, then swings
    // between 0.6 and 0.2.
    powerUpOutline_->alpha = 1;
    bg2glow_->alpha = glowStart;
    bg2glow_->show(inEvent(scene_.game) ? "eventon" : "on");
    pulseGlow();
}

void StatusBar::pulseGlow() {
    glow_.cancel();
    glowOutline_.cancel();
    const bool bright = powerUpOutline_->alpha < 1;
    glow_ = tween(bg2glow_, {.alpha = bright ? glowBright : glowDim}, pulse);
    // The outline leads: its alpha gives the direction, and only its tween calls back. The panel
    // has the same pace and so keeps in step.
    glowOutline_ = tween(powerUpOutline_, {.alpha = bright ? 1 : outlineDim}, pulse, [this] { pulseGlow(); });
}

void StatusBar::stopGlow() {
    glow_.cancel();
    glowOutline_.cancel();
    powerUpOutline_->visible = bg2glow_->visible = false;
}
