/*
 * Draws one task as a row and keeps its picture in step with the game. The constructor lays the
 * parts from back to front, and refresh then reads the task's state, on which the tick, rays, bar,
 * disc and numbers depend. celebrate plays the old goal out first, calls refresh when the bills
 * have gone, and reports through done, so its caller can hold back other input until the new goal
 * is on show.
 */
#include "office/task_row.h"

#include <algorithm>
#include <string>

#include "game/game.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

constexpr const char* iconSheet = "graphics/brontell_tasks_icons_03.png";

// A row's columns, from its left edge; the last two from its right edge
struct Columns {
    double icon, words, barEnd, tick;
};
constexpr Columns onTablet{82, 164, 208, 100};
constexpr Columns onPhone{70, 140, 164, 74};

// Up and down from its middle
constexpr double titleUp = 44;
constexpr double barDown = 2;
constexpr double progressDown = 47;

constexpr double edge = 5;  // between the rows
constexpr double shine = 4;
constexpr double tileSide = 58;
constexpr double tileCorner = 24;
constexpr double tickSize = 0.92;
constexpr double raysSize = 1.36;
constexpr double raysAlpha = 0.5;
constexpr double raysTurn = 24000;  // milliseconds
constexpr double titleRoom = 16;    // before the tick

constexpr double barHeight = 42;
constexpr double rim = 5;
constexpr double billSize = 0.95;
constexpr double billTurn = -10;
constexpr double billUp = 2;
constexpr double duckBills = 0.9;  // of their size
constexpr double stackStep = 6;

constexpr double rises = 16;
constexpr double riseTime = 600;
// The delay of 500 and the fade of 100 add up to riseTime, so the fade ends just as celebrate puts
// the bills back.
const Pace fades{.time = 100, .delay = 500};
constexpr double popped = 1.2;
const Pace settles{.time = 400, .ease = Ease::inQuad};

constexpr Colour odd = rgb(74, 147, 216);
constexpr Colour even = rgb(53, 121, 191);
constexpr Colour paper = rgb(223, 240, 255);
constexpr Colour ink = rgb(40, 26, 17);
constexpr Colour trough = rgb(110, 76, 52);
constexpr Colour green = rgb(92, 194, 76);

constexpr Colour darker(Colour c, float by) {
    return {c.r * by, c.g * by, c.b * by};
}

const Columns& columns(const Layout& l) {
    return l.iPad ? onTablet : onPhone;
}

}  // namespace

// Inside the row, measures are unscaled and start from its middle, as the group carries the
// layout's scale. So side_ is divided by the scaler: a screen 750 wide at scaler 1.25 gives 300 to
// either edge.
TaskRow::TaskRow(Scene& scene, const Ref<Group>& parent, int number, double y, double height)
    : View(scene.stage),
      task(number),
      scene_(scene),
      group_(parent->group()),
      side_(scene.layout.screenW / scene.layout.scaler / 2) {
    const Layout& l = scene.layout;
    group_->y = y;
    group_->scaleX = l.scaler;
    group_->scaleY = l.scalerY;
    // The height comes in screen measure; scalerY is taken out here because the group multiplies
    // by it again.
    createGround(height / l.scalerY);
    const Frames pieces(stage_.sheet(iconSheet));
    createIcon(pieces);
    createWords();
    createBar(pieces);
    const double tick = side_ - columns(l).tick;
    rays_ = picture(pieces, "rays", {tick, 0}, raysSize);
    rays_->alpha = raysAlpha;
    turnRays();
    collectButton = picture(scene.sheets->checkMarkButtons, "disabled", {tick, 0}, tickSize);
    refresh();
}

Ref<Box> TaskRow::area(const Bounds& edges, double corner, Colour colour) {
    const auto box = group_->box(edges.width(), edges.height(), colour);
    box->place(edges.middle().x, edges.middle().y);
    box->corner = corner;
    return box;
}

Ref<Sprite> TaskRow::picture(const Frames& frames, const char* name, Point place, double size) {
    const auto sprite = group_->sprite(frames, name);
    sprite->place(place.x, place.y);
    sprite->scale(size);
    return sprite;
}

void TaskRow::createGround(double height) {
    const Colour ground = task % 2 == 0 ? even : odd;
    const double up = height / 2;
    // Reaches 1 past the lower edge, into the next row, so that rounding leaves no gap between
    // them.
    area({-side_, -up, side_, up + 1}, 0, ground);
    area({-side_, -up, side_, shine - up}, 0, stage::white)->alpha = 0.18;
    area({-side_, up - edge, side_, up + 1}, 0, darker(ground, 0.82F));
}

void TaskRow::createIcon(const Frames& pieces) {
    const Colour ground = task % 2 == 0 ? even : odd;
    const double x = columns(scene_.layout).icon - side_;
    // This lower tile ends at 61 and the paper over it at 55, which leaves a dark rim of 6 below.
    area({x - tileSide, 3 - tileSide, x + tileSide, tileSide + 3}, tileCorner, darker(ground, 0.7F));
    area({x - tileSide, -tileSide, x + tileSide, tileSide - 3}, tileCorner, paper);
    area({x - tileSide + 10, 5 - tileSide, x + tileSide - 10, 17 - tileSide}, 6, stage::white);
    // In the order of the task numbers, which start at 1: task 1 takes the first name. A number
    // outside 1 to 7 would read past the array.
    constexpr const char* icons[] = {"awardstack", "boxes",  "workers", "trophies",
                                     "coins",      "robots", "ducks"};
    picture(pieces, icons[task - 1], {x, -1}, 1);
}

void TaskRow::createWords() {
    const Layout& l = scene_.layout;
    const double from = columns(l).words - side_;
    const Label title(scene_, group_, LetterSize::middle, "taskName" + std::to_string(task));
    title->place(from, -titleUp);
    title->anchorX = 0;
    // From the title's left edge to 16 before the tick's tile-wide space. On a phone with side_
    // 300 that is 300 - 74 - 58 - 16 + 160 = 312.
    const double room = side_ - columns(l).tick - tileSide - titleRoom - from;
    title.fit(room, 1 / l.scaler);
}

void TaskRow::createBar(const Frames& pieces) {
    const Layout& l = scene_.layout;
    const double left = columns(l).words - side_ - 2;
    const double right = side_ - columns(l).barEnd;
    const double up = barHeight / 2;
    area({left, barDown - up, right, barDown + up}, up, ink);
    const Bounds inside{left + rim, barDown - up + rim, right - rim, barDown + up - rim};
    area(inside, up - rim, trough);
    bar_ = area(inside, up - rim, green);
    // Held by its left end, so that refresh can change the width alone and the bar grows to the
    // right.
    bar_->anchorX = 0;
    bar_->x = inside.xMin;
    barWidth_ = inside.width();
    area({left + 16, barDown - up + rim + 3, right - 24, barDown - up + rim + 10}, 3, stage::white)->alpha =
        0.3;

    progress_ = letters(scene_, group_, LetterSize::middle);
    progress_->place((left + right) / 2, progressDown);
    progress_->scaleX = 1 / l.scaler;
    progress_->scaleY = 1 / l.scalerY;
    progress_->tint = gold;
    // Comes after the scaling, because celebrate pops the text from this resting size and lets it
    // settle back there.
    progress_.settle();

    disc_ = picture(pieces, "disc", {right - 6, barDown}, 1);
    const int count = static_cast<int>(billsFor(task));
    const double size = billSize * (count > 1 ? duckBills : 1);
    for (int i = 0; i < count; ++i) {
        // Spreads the stack evenly about billUp: five bills are lifted by -10, -4, 2, 8 and 14, a
        // single one by 2.
        const double lift = billUp + (i - (count - 1) / 2.0) * stackStep;
        Prop<Sprite>& bill = bills_.at(i);
        bill = picture(scene_.sheets->smallIcons, "bill", {disc_->x, barDown - lift}, size);
        bill->rotation = billTurn;
        bill.settle();
    }
}

void TaskRow::turnRays() {
    // The goal is counted from the present angle, so the next turn goes on where the last one
    // ended, without a jump.
    tween(rays_, {.rotation = rays_->rotation + 360}, {.time = raysTurn}, [this] { turnRays(); });
}

void TaskRow::refresh() {
    state_ = taskState(scene_.game, task);
    rays_->visible = state_.rewardAvailable;
    collectButton->show(state_.rewardAvailable ? "buttonoff" : "disabled");
    // Below twice its corner, 2 * 16 = 32, the box couldn't keep its round ends. A share that
    // gives 20 is therefore drawn 32 wide, and no progress at all hides the bar instead.
    bar_->ownWidth = std::max(state_.share() * barWidth_, 2 * bar_->corner);
    bar_->visible = state_.progress > 0;
    disc_->visible = !state_.done;
    for (const auto& bill : bills_) bill->visible = !state_.done;
    progress_->set(formatShortNumber(state_.progress) + " / " + formatShortNumber(state_.target));
}

void TaskRow::celebrate(Act done) {
    collectButton->show("buttonon");
    rays_->visible = false;
    for (std::size_t i = 0; i < bills_.size(); ++i) {
        Prop<Sprite>& bill = bills_.at(i);
        const double up = rises * static_cast<double>(i + 1);
        bill.slide = tween(bill, {.y = bill.rest.y - up}, {.time = riseTime});
        bill.anim = tween(bill, {.alpha = 0}, fades);
    }
    // The bills go back to their places and full alpha before refresh, which then decides by the
    // new state whether they are seen.
    after(static_cast<std::int64_t>(riseTime), [this, done = std::move(done)] {
        for (auto& bill : bills_) {
            bill.slide.cancel();
            bill.anim.cancel();
            bill.rest.restore(bill);
            bill->alpha = 1;
        }
        refresh();
        progress_->scaleX = popped * progress_.rest.scaleX;
        progress_->scaleY = popped * progress_.rest.scaleY;
        tween(progress_, progress_.rest.size(), settles);
        // Called once the new goal is shown, while the numbers are still shrinking back to their
        // size.
        done();
    });
}
