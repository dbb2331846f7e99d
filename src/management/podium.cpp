/*
 * Draws the stand that sells the next table level and keeps it in step with the game. refresh()
 * redraws it from the level of the factory on the floor, while showPayable() changes just the
 * board's face. A tap runs press(), which checks the coins and starts a short spring; when that
 * ends, upgrade() pays and passes the new tables on to the workers. buying_ marks the time between
 * the two, and settle() can still call the purchase off then. The glow is a loop of its own, held
 * by pulse_.
 */
#include "management/podium.h"

#include <algorithm>
#include <string>
#include <utility>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/prices.h"
#include "game/staff.h"
#include "game/standing.h"
#include "game/work.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

// Seen from the boss, and what is on it from its middle
constexpr double left = 208;
constexpr double down = 11;
constexpr Point tablePlace{0, -63};
constexpr double tableGlowUp = 5;
constexpr Point roomPlace{2, -84};
constexpr double meterY = 10;
constexpr double priceY = 46;
constexpr double priceX = 6;
constexpr double coinGap = 28;
constexpr double coinSize = 0.8;
constexpr double away = 350;

const Pace buys{.time = 120, .ease = Ease::inQuad};
constexpr double pressedSize = 0.95;
constexpr double refusedTime = 120;

// Its shine, by how many times more a table holds
const Pace pulses{.time = 1100, .ease = Ease::inOutQuad};
constexpr double dim = 0.3;
// Picked by the whole multiplier less one: 2 gives white, 3 yellow, and 4 or more the last.
constexpr Colour glowColours[] = {stage::white, stage::white, rgb(255, 255, 0), rgb(150, 255, 255)};

/** Every tenth level has a sound of its own. */
constexpr int levelsPerScale = 10;

}  // namespace

Podium::Podium(Scene& scene) : View(scene.stage), scene_(scene) {
    const Layout& l = scene.layout;
    const Placing drawn(scene);
    group = scene.layers.cards->group();
    scene.floor->backdrop->boards.emplace_back(group);
    group->place(l.screenW / 2 - left * l.scaler, l.bossLineY + down * l.scalerY);
    // The resting place is taken before the shift to the left, because slide() measures both its
    // ends from it.
    group.settle();
    group->x -= away * l.scaler;
    boardGlow_ = drawn.picture(group, "graphics/brontell_podium_glow_06.png", {});
    board_ = drawn.sprite(group, scene.sheets->podium, "1", {});
    boardGlow_->toFront();
    table_ = drawn.sprite(group, scene.sheets->workbenches, "1", tablePlace);
    tableGlow_ = drawn.sprite(group, Frames(stage_.sheet("graphics/brontell_tables_glow_01.png")), "1",
                              {tablePlace.x, tablePlace.y - tableGlowUp});
    createTexts();
    updateGlow();
    // group.anim also carries the end of a purchase, so the guard turns presses away while buying_
    // is set.
    button(group,
           {.time = 0,
            .rest = {1, 1},
            .guard = [this] { return !buying_; },
            .ready = [this] { return !eventOver(scene_.game) && !scene_.overlays.medalDialog->visible; },
            .down = [this] { group.anim.cancel(); },
            .keeps = false},
           [this] { press(); });
}

void Podium::createTexts() {
    const Placing drawn(scene_);
    room_ = letters(scene_, group, LetterSize::middle);
    drawn.place(room_, roomPlace);
    meter_ = Meter(scene_, group, scene_.sheets->smallProgressMeter);
    drawn.place(meter_.group, {0, meterY});
    coin_ = drawn.sprite(group, scene_.sheets->smallIcons, "coin", {0, priceY}, coinSize);
    price_ = letters(scene_, group, LetterSize::middle);
    // With the anchor at its left edge, the price's x is where the text begins; placePrice()
    // counts on that.
    price_->anchorX = 0;
    drawn.place(price_, {0, priceY});
}

void Podium::refresh() {
    const Game& game = scene_.game;
    const int factory = factoryOnFloor(game);
    const int level = game.factory[factory].tableLevel;
    const std::string name = std::to_string(level);
    showPayable();
    table_->show(name);
    tableGlow_->show(name);
    room_->set(tableRoom(game, factory));
    // Past Meter::cells the meter starts again in its second colour: with 10 cells, level 13 would
    // show 3.
    level <= Meter::cells ? meter_.show(level) : meter_.show(level - Meter::cells, 2);

    const bool event = inEvent(game);
    price_->set(formatShortNumberRounded(tablePrice(game)));
    price_->tint = event ? stage::white : gold;
    coin_->show(event ? "eventcoin" : "coin");
    price_->visible = coin_->visible = level < maxTableLevel;
    // Comes after the text is set, since the place depends on its width.
    placePrice();
}

void Podium::showPayable() {
    const Game& game = scene_.game;
    const bool best = game.factory[factoryOnFloor(game)].tableLevel >= maxTableLevel;
    // The order matters: a purchase under way keeps face 2 whatever the coins say, and an ended
    // event outranks the highest level.
    board_->show(buying_ ? "2" : eventOver(game) ? "3" : best ? "4" : canUpgradeTable(game) ? "1" : "3");
}

void Podium::placePrice() {
    const double s = scene_.layout.scaler;
    // At a scaler of 1, a price 50 wide begins at -20 + 6 = -14 and its coin sits at -42.
    price_->x = -0.4 * price_->width() + priceX * s;
    coin_->x = price_->x - coinGap * s;
}

void Podium::slide(bool in, double time) {
    // A slide still running would otherwise set the visibility at its end, against the newer one.
    group.slide.cancel();
    const double x = group.rest.x - (in ? 0 : away * scene_.layout.scaler);
    if (in) group->visible = true;
    // On the way out the group is hidden only at the end, so that the move can be seen.
    group.slide =
        tween(group, {.x = x}, {.time = time, .ease = Ease::outQuad}, [this, in] { group->visible = in; });
    in ? updateGlow() : pulse_.cancel();
}

void Podium::show(bool shown) {
    group->visible = shown;
    shown ? updateGlow() : pulse_.cancel();
}

void Podium::settle() {
    if (!std::exchange(buying_, false)) return;
    // The payment happens in upgrade(), at the end of this tween; without the tween no coins are
    // taken. The size has to be put back by hand.
    group.anim.cancel();
    group->scale(group.rest.scaleX);
}

void Podium::updateGlow() {
    const bool shines = scene_.game.spaceMultiplier > 1;
    boardGlow_->visible = tableGlow_->visible = shines;
    // Stopped before the early return as well, so that no loop runs on hidden pictures.
    pulse_.cancel();
    if (!shines) return;
    const int times = std::clamp(static_cast<int>(scene_.game.spaceMultiplier), 1, 4);
    boardGlow_->tint = tableGlow_->tint = glowColours[times - 1];
    pulse();
}

void Podium::pulse() {
    // From full light it goes to dim, from anywhere else to full, so a loop cut off at 0.6
    // brightens first.
    const double alpha = boardGlow_->alpha == 1 ? dim : 1;
    // Only this tween calls back, which keeps a single loop for both pictures.
    pulse_ = tween(boardGlow_, {.alpha = alpha}, pulses, [this] { pulse(); });
    tween(tableGlow_, {.alpha = alpha}, pulses);
}

void Podium::press() {
    if (!scene_.overlays.management->visible) return;  // it is on its way out
    const Game& game = scene_.game;
    scene_.floor->boss->wakeUp();
    scene_.management->pressed();
    const int level = game.factory[factoryOnFloor(game)].tableLevel;
    if (level >= maxTableLevel) return;
    if (!canUpgradeTable(game)) {
        scene_.sounds->click();
        scene_.management->dip(group, refusedTime);
        return scene_.management->complain();
    }
    const auto& sounds = *scene_.sounds;
    // level is the one before the purchase. Level 3 plays sound 3 and level 9 the level-up sound;
    // from 10 on the index is one higher, so 14 plays sound 5.
    const int step = level % levelsPerScale;
    const bool full = level == levelsPerScale - 1 || level == maxTableLevel - 1;
    scene_.sounds->play(full ? sounds.levelUpSound
                             : sounds.powerUpSounds[level < levelsPerScale ? step : step + 1]);
    buying_ = true;
    board_->show("2");
    group->scale(pressedSize);
    group.anim = tween(group, group.rest.size(), buys, [this] {
        // Cleared first, or the refresh after the upgrade would still show the pressed face.
        buying_ = false;
        upgrade();
    });
}

/** The coins may have gone elsewhere meanwhile. */
void Podium::upgrade() {
    Game& game = scene_.game;
    // Nothing was bought; refresh() takes the board back from its pressed face.
    if (!upgradeTable(game)) return refresh();
    // Read after paying, so this is the new level and level - 1 the one just left.
    const int level = game.factory[factoryOnFloor(game)].tableLevel;
    // Slots count from 1. A free place gets the new table too, but only the employed go back to
    // work.
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.floor->workers[slot];
        worker.workbench->show(std::to_string(level));
        if (employed(worker.slot())) worker.resumeWork();  // who waited has room again
    }
    scene_.management->refresh();
    if (!scene_.management->medalPanel->shown())
        scene_.floor->bossAnim->talk->tablesUpgraded(tableCapacity[level] - tableCapacity[level - 1]);
}
