/*
 * Draws the board beside the boss, with the current product, its value and its multiplier, and
 * runs the boxing glove that taps the floor automatically. The constructor builds the parts once,
 * and updateOrderBoard() fills them from scene_.game whenever that has changed. A part's rest
 * holds its place and size without animation; squeezes, beats and punches start from it and return
 * to it. The glove follows scene_.game.autoClickEnabled, and its timers lie in scene_.timers, so
 * disableAutoClick() can stop all of them before a new start.
 */
#include "floor/order_board.h"

#include <algorithm>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/tutorials.h"
#include "floor/work_item.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/tools.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/metals.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "text/forms.h"

namespace {

// The board, seen from the boss; and what is on it, seen from its middle
constexpr double boardLeft = 208;
constexpr double boardDown = 11;
constexpr double shadowDown = 6;
constexpr double productY = -18;
constexpr double productScale = 1.25;
// Glove, shadow, board and paper are made before it, which makes the product the fifth.
constexpr int productLayer = 5;  // from the back: on its paper, below all texts
constexpr double lineY = 46;     // value and multiplier share a line
// The line reaches from -66 to 66. The coin stands at -66 + 14 = -52, the value begins at -66 + 33
// = -33, and the multiplier ends at 66.
constexpr double lineHalf = 66;
constexpr double lineGap = 8;
constexpr double coinScale = 0.62;
constexpr double coinMiddle = 14;
constexpr double coinWidth = 33;  // with the gap beside it
constexpr double awardX = -58;
constexpr double awardY = -56;
constexpr double awardScale = 0.6;
constexpr double lightX = 70;
constexpr double lightY = -72;
constexpr double touchWidth = 184;
constexpr double touchHeight = 182;
constexpr double bigMultiplierY = 12;  // before the product's feet: it beats, and the value stays readable
constexpr double bigMultiplierTurn = -5;

// Two bills for a job that is done
constexpr double billsAside = 64;
constexpr double billTurn = 15;
constexpr double billTurnMore = 11;
constexpr double billOffset = 6;

// The big multiplier beats; long numbers have less room to
struct Beat {
    double size, up, down;
};
constexpr Beat shortBeat{1.5, 100, 400};
constexpr Beat longBeat{1.2, 80, 200};
constexpr Beat veryLongBeat{1.02, 80, 200};

// A tap squeezes all that is on the board
constexpr double boardSqueezed = 0.97;
constexpr double productSqueezed = 1.1;
constexpr double textSqueezed = 0.9;
const Pace springBack{.time = 150, .ease = Ease::outQuad};

// The boxing glove rests behind the board, peeps out while it taps, and hits the boss when it is switched
constexpr double gloveX = 40;
constexpr double peepsOut = 44;
constexpr double gloveY = -30;
constexpr double punchWidth = 124;  // to his cheek
const Pace punchBack{.time = 600, .ease = Ease::outQuad, .delay = 80};
// The glove waits 80 ms at his cheek before it slides back, so the hit comes just as it leaves.
constexpr int hitDelay = 100;
constexpr int punchDelay = 200;
constexpr double tapAside = 100;

}  // namespace

OrderBoard::OrderBoard(Scene& scene) : View(scene.stage), scene_(scene) {
    group = scene.layers.boards->group();
    scene.floor->backdrop->boards.emplace_back(group);
    // First, because what is made later is drawn above: the glove has to lie behind the board.
    createGlove();
    createBoard();
    createTexts();
    updateOrderBoard();
}

// Places a part by its distance from the middle of the board, in unscaled units, and settles it
// there as its rest. Its size must be set before, since the rest keeps the scale too.
template <class Kind>
void OrderBoard::put(Prop<Kind>& part, const Ref<Kind>& made, double x, double y) {
    const Layout& l = scene_.layout;
    const double middleX = l.screenW / 2 - boardLeft * l.scaler;
    const double middleY = l.bossLineY + boardDown * l.scalerY;
    part = made;
    part->place(middleX + x * l.scaler, middleY + y * l.scalerY);
    part.settle();
}

void OrderBoard::createBoard() {
    const auto picture = [&](Prop<Sprite>& part, const Frames& frames, std::string_view name, double x,
                             double y, double scale = 1) {
        const auto sprite = group->sprite(frames, name);
        drawn_.size(sprite, scale);
        put(part, sprite, x, y);
    };
    const Catalogue& sheets = *scene_.sheets;
    picture(shadow_, sheets.orderBoard, "shadow", 0, shadowDown);
    picture(texture, sheets.orderBoard, "1", 0, 0);
    picture(container_, sheets.productBg, "1", 0, 0);
    createOrderBoardProduct();
    picture(coin_, sheets.smallIcons, "coin", -lineHalf + coinMiddle, lineY, coinScale);
    picture(award_, sheets.powerUpIcons, "bestproduct", awardX, awardY, awardScale);
}

void OrderBoard::createOrderBoardProduct() {
    // Makes a second call possible: the old product goes, and the new one is put back into the
    // same layer instead of on top of the texts.
    product.remove();
    const auto sprite = group->sprite(scene_.sheets->products);
    drawn_.size(sprite, productScale);
    put(product, sprite, 0, productY);
    group->insert(product, productLayer);
}

void OrderBoard::createTexts() {
    // The anchor tells which end stays put when the text changes its length: 0 the left one, 0.5
    // the middle, 1 the right one.
    const auto text = [&](Prop<Text>& part, LetterSize size, double x, double y, double anchorX) {
        const auto made = letters(scene_, group, size);
        made->anchorX = anchorX;
        put(part, made, x, y);
    };
    text(valueText, LetterSize::small, coinWidth - lineHalf, lineY, 0);
    text(bonusJobCounterText_, LetterSize::middle, 0, lineY, 0.5);
    text(bigMultiplier, LetterSize::middle, 0, bigMultiplierY, 0.5);
    bigMultiplier->rotation = bigMultiplierTurn;
    bigMultiplier->visible = false;
    text(multiplierText, LetterSize::small, lineHalf, lineY, 1);

    autoClickerIndicator =
        group->sprite(scene_.stage.sheet("graphics2/brontell_autoclicker_on_off_light_01.png"), "off");
    drawn_.size(autoClickerIndicator);
    autoClickerIndicator->place(texture->x + lightX * scene_.layout.scaler,
                                texture->y + lightY * scene_.layout.scalerY);

    const auto area = group->box(touchWidth * scene_.layout.scaler, touchHeight * scene_.layout.scalerY);
    area->place(texture->x, texture->y);
    // Never drawn, it only takes the touches, so the whole board answers as one rectangle whatever
    // is shown on it.
    area->visible = false;
    area->touchable = true;
    onTouch(area, [this](const Touch& touch) { return onTap(touch); });
}

void OrderBoard::createGlove() {
    const auto sprite = group->sprite(scene_.sheets->boxingGlove, "off");
    drawn_.size(sprite);
    put(glove_, sprite, gloveX, gloveY);
}

void OrderBoard::createBillStack() {
    const auto stack = group->group();
    // The stack is a single part, so that it can be shown, hidden and squeezed as a whole.
    put(bonusJobRewardBillStack, stack, billsAside, -billsAside);
    for (int i = 1; i <= 2; ++i) {
        const auto bill = stack->sprite(scene_.sheets->smallIcons, "bill");
        drawn_.size(bill);
        // 15 + 11 = 26 degrees for the first bill and 15 + 22 = 37 for the second, which lies on
        // top. The first is moved up and to the left, so that it peeps out.
        bill->rotation = billTurn + i * billTurnMore;
        if (i == 1) drawn_.place(bill, {-billOffset, -billOffset});
    }
}

// Can be called at any time, as it sets each part from the records anew. In the gym the board is
// left as it was.
void OrderBoard::updateOrderBoard() {
    const Game& game = scene_.game;
    if (inGym(game)) return;
    const bool bonusJob = bonusJobHere(game);
    texture->show(std::to_string(boardAtLevel(game.factory[game.currentFactory].factoryLevel)));
    container_->show(bonusJob ? "2" : "1");
    showOrder(bonusJob);
    showMultiplier(bonusJob);
    // After both texts are set and the multiplier is shown or hidden, because it measures them.
    fitLine();
    showGlove(scene_.game.autoClickEnabled);
    scene_.statusBar->energyBar->desaturation = bonusJob ? 1 : 0;
}

void OrderBoard::showOrder(bool bonusJob) {
    const Game& game = scene_.game;
    const Factory& factory = game.factory[game.currentFactory];
    // A bonus job has a product of its own, while the factory keeps its current one for
    // afterwards.
    const int made = bonusJob ? game.bonusJobId : factory.currentProductId;
    product->show(std::to_string(productFrame(game.currentFactory, made)));

    const bool event = inEvent(game);
    valueText->set(factory.productValues.get(factory.factoryLevel));
    valueText->tint = event ? stage::white : gold;
    coin_->show(event ? "eventcoin" : "coin");
    // The value and the counter share the same line, so one of them is hidden.
    valueText->visible = coin_->visible = !bonusJob;

    bonusJobCounterText_->set(game.bonusJobProductsLeft);
    bonusJobCounterText_->visible = award_->visible = bonusJob;
    // Made when the first bonus job is shown, and kept from then on.
    if (bonusJob && !bonusJobRewardBillStack) createBillStack();
    bonusJobRewardBillStack->visible = bonusJob;
}

void OrderBoard::showMultiplier(bool bonusJob) {
    const Game& game = scene_.game;
    const double multiplier = orderMultiplier(game);
    multiplierText->set("X " + stage::numberText(multiplier));
    multiplierText->tint = bigMultiplier->tint = metalOf(game.goldToolsMultiplier).colour;
    const bool profit = acts(game, PowerUp::profit);
    // A factor of 1 isn't worth showing; during the profit boost the big multiplier takes over.
    multiplierText->visible = !profit && !bonusJob && multiplier != 1;
    bigMultiplier->visible = profit;
    if (profit) bigMultiplier->set(writeFraction(profitText(profitBoost(game)), game.locale));
}

/** Long numbers shrink until both have room on their line. */
void OrderBoard::fitLine() {
    const double s = scene_.layout.scaler;
    double used = valueText->width();
    if (multiplierText->visible) used += lineGap * s + multiplierText->width();
    // 2 * 66 - 33 leaves 99 units beside the coin. At a scaler of 1, a value of 80 and a
    // multiplier of 40 need 80 + 8 + 40 = 128, so both shrink to 99 / 128, about 0.77. Short ones
    // aren't enlarged.
    const double share = std::min(1.0, (2 * lineHalf - coinWidth) * s / used);
    for (auto* text : {&valueText, &multiplierText}) {
        // A squeeze that still runs would bring the text back to its former size.
        text->anim.cancel();
        (*text)->scale(share);
        // The new size becomes the rest, so that the next squeeze returns to it.
        text->settle();
    }
}

// One half of a beat; the end of the tween calls it again for the other half, until
// stopMultiplier() cancels it. The text is written anew each time, so it follows a boost that
// changes.
void OrderBoard::animateMultiplier() {
    const double value = profitBoost(scene_.game);
    bigMultiplier.anim.cancel();
    bigMultiplier->set(writeFraction(profitText(value), scene_.game.locale));
    bigMultiplier->visible = true;
    multiplierText->visible = false;

    const bool isLong = stage::numberText(value).size() > 2;
    // 10 has two characters and beats short, 100 beats long, 1000 very long.
    const Beat& beat = !isLong ? shortBeat : value > 999 ? veryLongBeat : longBeat;
    const double rest = bigMultiplier.rest.scaleX;
    // The size itself tells which half is next: at rest it grows, at any other size it goes back.
    // With the short beat that is 100 ms up to 1.5 times the size and 400 ms down.
    const bool grows = bigMultiplier->scaleX == rest;
    const double size = grows ? rest * beat.size : rest;
    bigMultiplier.anim =
        tween(bigMultiplier, {.scaleX = size, .scaleY = size},
              {.time = grows ? beat.up : beat.down, .ease = Ease::inQuad}, [this] { animateMultiplier(); });
}

void OrderBoard::stopMultiplier() {
    bigMultiplier.anim.cancel();
    // Back to rest, or the next animateMultiplier() would begin by shrinking.
    bigMultiplier->scale(bigMultiplier.rest.scaleX);
    bigMultiplier->visible = false;
    multiplierText->visible = orderMultiplier(scene_.game) != 1;
}

void OrderBoard::selectNextProduct(int factory) {
    // The product of a bonus job isn't replaced when the factory rises meanwhile.
    if (bonusJobIn(scene_.game, factory)) return;
    setFactoryProduct(factory, productAtLevel(scene_.game.factory[factory].factoryLevel));
}

void OrderBoard::setFactoryProduct(int factory, int id) {
    Game& game = scene_.game;
    Factory& record = game.factory[factory];
    record.currentProductId = id;
    // The record is changed for whichever factory it is, but tables, tools and board show the one
    // on screen.
    if (factory != game.currentFactory) return;
    const std::string material = std::to_string(productFrame(factory, id));
    const std::string tool = std::to_string(requiredTool(game, game.currentFactorySet[factory], id));
    for (int table = 1; table <= tablesPerFactory; ++table) {
        // A table may have no item and no worker, so each is tested by itself.
        if (auto& item = scene_.floor->items[table]) {
            item->material->show(material);
            // How many clicks a piece takes depends on the level, so this also has to be set when
            // the product stays the same.
            item->maxProgress = record.productClicks.get(record.factoryLevel, 1);
        }
        if (auto& worker = scene_.floor->workers[table]) {
            worker->tool->show(tool);
            worker->updateAnimation();
        }
    }
    // After the record, from which the board reads the product.
    updateOrderBoard();
}

bool OrderBoard::onTap(const Touch& touch) {
    const Game& game = scene_.game;
    if (acts(scene_.game, PowerUp::motivator) || inGym(game) || eventOver(game) || game.selectionMode)
        return false;
    // The press is claimed, but only the release acts.
    if (!touch.ended()) return touch.began();

    squash();
    scene_.floor->boss->wakeUp();
    // Asked before the switch below: he talks about the product when the tap turns the glove on,
    // or when there is none, but not when it turns it off.
    if (!scene_.game.autoClickEnabled) scene_.floor->bossAnim->talk->about(Talk::product);
    if (game.autoClickerLevel > 0) {
        scene_.floor->tutorials->removeAutoClickerTutorial();
        toggleAutoClick();
    }
    return true;
}

void OrderBoard::squash() {
    const auto squeeze = [this](auto& part, double by) {
        // The squeeze starts from the rest and not from the present size, so quick taps don't add
        // up. The product swells to 1.1 while the rest shrinks.
        part.anim.cancel();
        part->scaleX = by * part.rest.scaleX;
        part->scaleY = by * part.rest.scaleY;
        part.anim = tween(part, part.rest.size(), springBack);
    };
    for (auto* part : {&texture, &shadow_, &container_}) squeeze(*part, boardSqueezed);
    squeeze(product, productSqueezed);
    for (auto* part : {&valueText, &multiplierText}) squeeze(*part, textSqueezed);
    // Apart from the texts because one list can't hold pointers to parts of different kinds.
    for (auto* part : {&award_, &coin_}) squeeze(*part, textSqueezed);
    squeeze(bonusJobRewardBillStack, textSqueezed);
}

void OrderBoard::toggleAutoClick() {
    // Has to be read first, as disableAutoClick() clears the flag.
    const bool on = !scene_.game.autoClickEnabled;
    disableAutoClick();
    scene_.game.autoClickEnabled = on;
    showGlove(on);
    // The boss is hit either way, with sound only when it is switched on. The flag is already set,
    // so the glove returns to the right place.
    punch(on);
    if (on) startTapping();
}

// Switches it on whatever the state was. The tapping starts at once, the punch follows after 200
// ms; `immediate` shows the glove without that wait and gives the punch its sound.
void OrderBoard::enableAutoClick(bool immediate) {
    // Stops the timers of an earlier start, so that there is one row of taps and one waiting
    // punch.
    disableAutoClick();
    scene_.game.autoClickEnabled = true;
    if (immediate) showGlove(true);
    scene_.timers.autoClickDelayedAnimTimer.after(punchDelay, [this, immediate] {
        punch(immediate);
        showGlove(true);
    });
    startTapping();
}

void OrderBoard::disableAutoClick() {
    scene_.game.autoClickEnabled = false;
    showGlove(false);
    scene_.timers.autoClickerTimer.cancel();
    scene_.timers.autoClickResumeTimer.cancel();
    scene_.timers.autoClickDelayedAnimTimer.cancel();
}

void OrderBoard::showGlove(bool on) {
    const int level = scene_.game.autoClickerLevel;
    // Levels 2 and 3 have pictures of their own, such as "on2" or "off3"; the others share "on"
    // and "off".
    const std::string look = level == 2 || level == 3 ? std::to_string(level) : "";
    glove_->show((on ? "on" : "off") + look);
    autoClickerIndicator->show(on ? "on" : "off");
    glove_->visible = autoClickerIndicator->visible = level > 0;
    // During a punch the tween moves the glove and ends at gloveRest() anyway; setting it here
    // would make it jump.
    if (!glove_.anim.running()) glove_->x = gloveRest();
}

// Depends on the flag, so autoClickEnabled has to be set before anything asks for it. At a scaler
// of 1 the glove stands 44 further out when it is on.
double OrderBoard::gloveRest() const {
    return glove_.rest.x + (scene_.game.autoClickEnabled ? peepsOut : 0) * scene_.layout.scaler;
}

void OrderBoard::punch(bool withSound) {
    glove_.anim.cancel();
    // It jumps to his cheek, and only the way back is animated.
    glove_->x = glove_.rest.x + punchWidth * scene_.layout.scaler;
    glove_.anim = tween(glove_, {.x = gloveRest()}, punchBack);
    bossHit_.after(hitDelay, [this, withSound] {
        // He is woken before he is hit, so that the bump meets a boss who is awake.
        scene_.floor->boss->wakeUp();
        scene_.floor->boss->fingerBumpAnim(withSound);
    });
}

void OrderBoard::startTapping() {
    taps_.begin();
    // The period is taken from the level at the start; another level counts from the next start
    // on.
    scene_.timers.autoClickerTimer.every(glovePeriod(scene_.game.autoClickerLevel), [this] { tapFloor(); });
}

void OrderBoard::tapFloor() {
    // Asked at each tick, so the glove pauses while nobody can work and goes on by itself, without
    // stopping the timer.
    const auto side = taps_.next(anybodyWorks());
    if (side == GloveTaps::Side::none) return;
    const double aside = (side == GloveTaps::Side::left ? -tapAside : tapAside) * scene_.layout.scaler;
    // Marked as automatic, 100 units left or right of the middle of the floor.
    scene_.floor->floorTap->onFloorTap({.x = scene_.layout.contentWidth / 2 + aside, .autoclick = true});
}

// Somebody has to be employed and awake, with room on the table; one such worker is enough.
bool OrderBoard::anybodyWorks() const {
    return std::ranges::any_of(scene_.floor->workers, [](const auto& worker) {
        return employed(worker->slot()) && !worker->tableFull() && !worker->slot().isSleeping;
    });
}
