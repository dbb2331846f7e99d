/*
 * Sends a winged piggy bank over the floor and, once it is tapped, opens a panel that shows and
 * pays the bonus. One motion's end starts the next: flyOn() repeats itself until onTap() lets
 * open() through, showPanel() hands over to pulse(), and the key leads through pay() and
 * breakOpen() to fallApart() and land(). flight_ holds the pig's current motion, so a step that
 * breaks into an endless one cancels it first. tapped_ goes up in open() and is not taken back, so
 * one object opens once.
 */
#include "rewards/daily_bank.h"

#include "floor/boss.h"
#include "floor/floor.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "rewards/floor_covered.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/collect_key.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr const char* panelPicture = "graphics/brontell_bonus_popup_09.png";
constexpr const char* pigPicture = "graphics/brontell_piggybank_01.png";
constexpr const char* leftPicture = "graphics2/brontell_piggybank_broken1_01.png";
constexpr const char* rightPicture = "graphics2/brontell_piggybank_broken2_01.png";
constexpr const char* coinsPicture = "graphics2/brontell_coin_pile_01.png";

// The flight
constexpr double flyingSize = 0.4;
constexpr double startX = 0.8;  // of the width
constexpr double edge = 150;
constexpr double upper = 100;
constexpr double deep = 0.8;
constexpr double legTime = 5000;
constexpr double flapTime = 150;
constexpr Point wing{150, -50};
constexpr double wingSize = 2;

// The panel; places are counted from the middle of the screen
constexpr double panelDown = 4;
constexpr double titleY = -290;
constexpr double baseY = -244;
constexpr double pigY = -58;
constexpr double pigSize = 0.88;
constexpr double trophiesY = 134;
constexpr double daysY = 194;
constexpr double buttonY = 274;
constexpr double lineWidth = 536;
constexpr double wordsIn = 62;
constexpr double valueIn = 186;  // from the right
constexpr double mostIn = 62;
constexpr double shadeAlpha = 0.8;
constexpr double almostNothing = 0.001;
const Pace growsDark{.time = 500};
const Pace comesToMiddle{.time = 700, .ease = Ease::inOutQuad};
const Pace pulses{.time = 700, .ease = Ease::inOutQuad};
constexpr double pulsed = 1.1;
constexpr double shadowAlpha = 0.3;
constexpr double shadowDown = 10;

// It breaks: milliseconds from the press
const Pace swells{.time = 400, .ease = Ease::outQuad};
constexpr double swollen = 1.6;
// Later than the 400 ms of swells, so the pig stands swollen for 300 ms before it bursts.
constexpr int cracks = 700;
constexpr double gapes = 12;
constexpr double gapeAngle = 6;
// This delay and the two below count from fallApart(), which itself starts 700 ms after
// breakOpen().
const Pace gape{.time = 50, .ease = Ease::inQuad, .delay = 100};
const Pace fliesApart{.time = 100, .ease = Ease::inQuad, .delay = 550};
constexpr double apart = 0.75;  // of the width
const Pace toCounter{.time = 400, .ease = Ease::inOutQuad, .delay = 650};
constexpr double coinsSmall = 0.3;

}  // namespace

// bonus_ is drawn once here and is const, so the panel, the sum on the key and the payment agree.
// The pig must exist before its wings can beat and before hideWhereCovered() touches it.
DailyBank::DailyBank(Scene& scene, const Ref<Group>& layer)
    : View(scene.stage), scene_(scene), bonus_(drawBankBonus(scene.game)) {
    createPanel();
    createPig(layer);
    wings_.beat(flapTime);
    flyOn();
    hideWhereCovered();
    listen(stage_.acted, [this] { hideWhereCovered(); });
}

// Parts made later lie over earlier ones: the left wing shows behind the body, the right one
// before it. The halves and the coins wait unseen in the same group, so they share its place and
// size when it breaks.
void DailyBank::createPig(const Ref<Group>& layer) {
    const Layout& l = scene_.layout;
    pig = own(layer->group());
    scene_.overlays.piggyBank = pig;
    coins_ = drawn_.picture(pig, coinsPicture, {0, 50});
    shadow_ = drawn_.picture(pig, pigPicture, {0, shadowDown});
    shadow_->tint = stage::black;
    shadow_->alpha = shadowAlpha;
    const auto addWing = [&](int side) {
        const auto made = pig->sprite(scene_.sheets->wings, "gold");
        drawn_.place(made, {side * wing.x, wing.y});
        made->scaleX = side * wingSize * l.scaler;
        made->scaleY = wingSize * l.scalerY;
        return made;
    };
    wings_.left = addWing(-1);
    whole_ = drawn_.picture(pig, pigPicture);
    whole_->catchable = true;
    wings_.right = addWing(1);
    leftHalf_ = drawn_.picture(pig, leftPicture);
    rightHalf_ = drawn_.picture(pig, rightPicture);
    coins_->visible = shadow_->visible = leftHalf_->visible = rightHalf_->visible = false;
    pig->scale(flyingSize);
    pig->place(startX * l.contentWidth, l.bossLineY);
    onTouch(whole_, [this](const Touch& touch) { return onTap(touch); });
}

// Flies one leg to a random place and calls itself at its end. With a content width of 1000 and a
// scaler of 1, x falls between 150 and 850.
void DailyBank::flyOn() {
    const Layout& l = scene_.layout;
    const int margin = static_cast<int>(edge * l.scaler);
    const Goal there{
        .x = randomBetween(margin, static_cast<int>(l.contentWidth) - margin),
        .y = randomBetween(static_cast<int>(upper * l.scalerY), static_cast<int>(deep * l.contentHeight)) +
             l.topInset};
    flight_ = tween(pig, there, {.time = legTime, .ease = Ease::inOutQuad}, [this] { flyOn(); });
}

// The leg must not reach its end, where it would start another one against the motion that open()
// gives the pig.
void DailyBank::stopFlying() {
    whole_->catchable = false;
    flight_.cancel();
    wings_.fold();
}

/** Only over a floor of the player's own, that nothing covers. */
bool DailyBank::welcome() const {
    const Game& game = scene_.game;
    return game.selectedTab == floorTab && game.currentFactory <= factoriesPerRound && !floorCovered(scene_);
}

// After the tap the pig belongs to the dialog and stays in sight, whatever welcome() says.
void DailyBank::hideWhereCovered() {
    if (!tapped_) pig->visible = welcome();
}

// Answers false where the pig leaves a touch alone. Otherwise it answers true even if nothing
// opens, as when the touch has not ended yet.
bool DailyBank::onTap(const Touch& touch) {
    const Game& game = scene_.game;
    if (inGym(game) || !game.motivator.fingers.empty() || tapped_) return false;
    if (touch.ended() && game.uiActive && welcome()) open();
    return true;
}

// --- What is in it ---

void DailyBank::createPanel() {
    const Layout& l = scene_.layout;
    group_ = own(scene_.layers.dialogs->group());
    group_->place(l.contentWidth / 2, l.contentHeight / 2);
    shade = group_->box(stage_.actualWidth(), stage_.actualHeight(), stage::black);
    shade->visible = false;
    shade->alpha = almostNothing;
    shade->stopTouches();
    scene_.overlays.dailyBank = shade;
    panel_ = group_->group();
    panel_->visible = false;
    drawn_.picture(panel_, panelPicture, {0, panelDown});
    createLines();
    createButton();
}

void DailyBank::createLines() {
    const Layout& l = scene_.layout;
    const Label title(scene_, panel_, LetterSize::middle, "dailyBonus");
    title->y = titleY * l.scalerY;
    const auto base = letters(scene_, panel_, LetterSize::large, formatShortNumber(bonus_.base));
    base->y = baseY * l.scalerY;
    base->tint = gold;
    line(trophiesY, "trophies", bonus_.trophies, bonus_.trophies >= numberOfTrophies);
    line(daysY, "daysInARow", bonus_.days, bonus_.days >= mostBankDays);
}

// x is counted from the middle of the panel: the words start at -268 + 62 = -206, the number at
// 268 - 186 = 82, and the maximum is centred on 268 - 62 = 206.
void DailyBank::line(double y, const char* words, int value, bool most) {
    const auto put = [&](const Ref<Object>& part, double x, double anchorX) {
        part->anchorX = anchorX;
        drawn_.place(part, {x, y});
    };
    const Label label(scene_, panel_, LetterSize::middle, words);
    put(label, -lineWidth / 2 + wordsIn, 0);
    const auto times = letters(scene_, panel_, LetterSize::middle, "X " + std::to_string(value));
    times->tint = gold;
    put(times, lineWidth / 2 - valueIn, 0);
    if (most) put(Label(scene_, panel_, LetterSize::middle, "max"), lineWidth / 2 - mostIn, 0.5);
}

void DailyBank::createButton() {
    const Layout& l = scene_.layout;
    CollectKey key(scene_, panel_, l.scaler, scene_.sheets->powerUpIcons, "coins");
    key.name(scene_.texts["collect"]);
    key.sum->set(formatShortNumber(bonus_.reward()));
    key.sum->tint = gold;
    collectButton = key.group;
    collectButton->y = buttonY * l.scalerY;
    // decided runs when the key is let go, the last function once it has sprung back, so the coins
    // are booked before the pig begins to break.
    button(collectButton,
           {.time = 150, .ease = Ease::outQuad, .sound = scene_.sounds->click, .decided = [this] { pay(); }},
           [this] { breakOpen(); });
}

void DailyBank::open() {
    const Layout& l = scene_.layout;
    tapped_ = true;
    scene_.sounds->play(scene_.sounds->blingSound);
    stopFlying();
    shade->visible = true;
    group_->toFront();
    // Inserted last, the pig lies over the shade and the panel.
    group_->insert(pig);
    // Keeps the pig where it is seen while its parent changes: with the group at (500, 400), a pig
    // at (800, 200) becomes (300, -200).
    pig->place(pig->x - group_->x, pig->y - group_->y);
    tween(shade, {.alpha = shadeAlpha}, growsDark);
    flight_ = tween(pig, {.x = 0, .y = pigY * l.scalerY, .scaleX = pigSize, .scaleY = pigSize}, comesToMiddle,
                    [this] { showPanel(); });
}

void DailyBank::showPanel() {
    panel_->visible = shadow_->visible = true;
    pulse(true);
}

// Swings between 0.88 and 1.1 * 0.88 = 0.968 without an end of its own; breakOpen() has to cancel
// it.
void DailyBank::pulse(bool grows) {
    const double size = grows ? pulsed * pigSize : pigSize;
    flight_ = tween(pig, {.scaleX = size, .scaleY = size}, pulses, [this, grows] { pulse(!grows); });
}

// --- The player takes it ---

void DailyBank::pay() {
    payBankBonus(scene_.game, bonus_, scene_.now());
    underway_.fly(bonus_.reward());
    scene_.saver->saveGame();
    scene_.taskGrew(Task::earnings);
}

void DailyBank::breakOpen() {
    panel_->visible = false;
    flight_.cancel();
    flight_ = tween(pig, {.scaleX = swollen * pigSize, .scaleY = swollen * pigSize}, swells);
    after(cracks, [this] { fallApart(); });
}

// From here the halves gape at 100 to 150 ms and fly off at 550 to 650; then, until 1050, the
// pig's group with the coins shrinks towards the counter while the shade fades.
void DailyBank::fallApart() {
    const Layout& l = scene_.layout;
    scene_.sounds->play(scene_.sounds->levelUpSound);
    whole_->visible = shadow_->visible = false;
    coins_->visible = leftHalf_->visible = rightHalf_->visible = true;
    for (const auto& [half, side] : {std::pair{leftHalf_, -1}, std::pair{rightHalf_, 1}}) {
        tween(half, {.x = side * gapes * l.scaler, .rotation = side * gapeAngle}, gape);
        // The half is a child of the pig, so the way is divided by the pig's scale: on a width of
        // 1000, 750 / 1.408 is about 533 of its units. The capture copies the Ref, since the
        // loop's pairs are gone when the tween ends.
        tween(half, {.x = side * apart * l.contentWidth / pig->scaleX}, fliesApart,
              [half = half] { half->visible = false; });
    }
    tween(shade, {.alpha = almostNothing}, toCounter);
    const Point counter = group_->fromScreen(scene_.statusBar->coin->toScreen({}));
    flight_ = tween(pig, {.x = counter.x, .y = counter.y, .scaleX = coinsSmall, .scaleY = coinsSmall},
                    toCounter, [this] { land(); });
}

// No money moves here, as pay() has booked it. bankLanded() comes after the last use of this
// object's members.
void DailyBank::land() {
    underway_.land();
    scene_.sounds->play(scene_.sounds->cashSound);
    scene_.statusBar->popCoins();
    scene_.floor->boss->wakeUp();
    scene_.floor->boss->showMood("happy");
    scene_.rewards->bankLanded();
}
