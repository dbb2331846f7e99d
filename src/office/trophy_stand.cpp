/*
 * Shows how far the round has come, as a trophy in layers: a dark picture, a bright copy inside a
 * clipping window, and a rim on top. The stand has to be made first, since the trophy's place is
 * reckoned from the stand's rest. Fill, glow and throbbing run in anim, travel and bumps in slide,
 * so one can be stopped without the other. In the ceremony, stopThrobbing must come between
 * present and bringNext, or the throbbing would go on scaling the new trophy.
 */
#include "office/trophy_stand.h"

#include <algorithm>
#include <string>

#include "game/boss_thoughts.h"
#include "game/economy.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

// Where it stands, seen from the desk's upper edge, and how far it moves down where there is more room
constexpr double standDown = 108;
constexpr double lowestFoot = 308;  // above the tabs
constexpr double shareOfRoom = 0.4;
constexpr double standMiddle = 45;
constexpr double numbersDown = 43;
constexpr double numbersWidth = 256;
constexpr double tickDown = 74;
constexpr double tickGap = 36;
constexpr double tickSize = 0.36;
constexpr double faintTick = 0.3;

// The trophy
constexpr double trophySize = 1.5;
constexpr double trophyUp = 4;  // its foot, above the stand
constexpr Colour shadow{0.3, 0.3, 0.3};
constexpr double windowWidth = 128;
constexpr double fullHeight = 96;
const Pace fills{.time = 500, .ease = Ease::inOutQuad, .delay = 300};
constexpr int glowDelay = 1000;
const Pace slides{.time = 350, .ease = Ease::outQuad};
const Pace bumps{.time = 250, .ease = Ease::outQuad};
constexpr double bumped = 1.1;

// The ceremony
constexpr double swollen = 1.5;
const Pace throbs{.time = 600, .ease = Ease::outQuad};
const Pace slidesIn{.time = 300, .ease = Ease::outQuad};

const char* const rims[] = {
    "graphics/brontell_trophies_medium_strokes_09.png",  "graphics/brontell_trophies2_medium_strokes_05.png",
    "graphics/brontell_trophies3_medium_strokes_05.png", "graphics/brontell_trophies4_medium_strokes_03.png",
    "graphics/brontell_trophies5_medium_strokes_02.png", "graphics/brontell_trophies6_medium_strokes_01.png",
    "graphics/brontell_trophies7_medium_strokes_01.png",
};

}  // namespace

// Numbers 42 to 49 are the low ones: 44 gives 60 and 45 gives 78, while 41 and 50 have the full
// 96.
double trophyHeight(int trophy) {
    if (trophy < 42 || trophy > 49) return fullHeight;
    return trophy % 2 == 0 ? 60 : 78;
}

Frames trophyRims(stage::Stage& stage) {
    Frames all;
    for (const char* file : rims) all.add(stage.sheet(file));
    return all;
}

// share_ is read once, so levels gained later don't move the fill of a stand that is already
// there.
TrophyStand::TrophyStand(Scene& scene, const Room& room, const TrophyGoal& goal)
    : View(scene.stage),
      scene_(scene),
      share_(trophyProgress(scene.game).share()),
      height_(trophyHeight(goal.trophy)),
      away_(room.foot + fullHeight * trophySize),
      aside_(-2 * room.halfWidth) {
    createStand(room, goal);
    createTrophy(room);
    // A goal of 0 means that all are won; then the last trophy is shown.
    showTrophy(goal.trophy > 0 ? goal.trophy : numberOfTrophies);
    fill();
    // The fill is over after 300 + 500 = 800 milliseconds, so the glow starts on a finished
    // picture.
    glowStart_.after(glowDelay, [this] { glow(); });
}

void TrophyStand::createStand(const Room& room, const TrophyGoal& goal) {
    stand_ = room.onDesk->group();
    const double space = std::max(0.0, room.foot - lowestFoot - standDown);
    // With a foot of 616 there are 200 to spare, and the stand sits at 108 + 0.4 * 200 = 188. With
    // 400 it stays at 108, and below 308 it moves up as the foot does: 300 gives 100.
    stand_->y = std::min(standDown + shareOfRoom * space, room.foot - lowestFoot + standDown);
    stand_.settle();
    stand_->picture("graphics/brontell_trophy_stand_01.png")->y = standMiddle;
    numbers_ = stand_->group();
    const auto levels = letters(scene_, numbers_, LetterSize::middle, trophyProgress(scene_.game).text());
    levels->y = numbersDown;
    levels->tint = gold;
    levels->scale(std::min(room.letters, numbersWidth / levels->width()));
    const bool won = goal.trophy == 0;
    // Relies on the order of the states: complete has to come after reached, or finished factories
    // would count as not there yet.
    const auto there = [](TrophyGoal::State state) { return state >= TrophyGoal::reached; };
    const bool any = won || std::ranges::any_of(goal.factories, there);
    for (int i = 1; i <= factoriesPerRound; ++i) tick(i, won ? TrophyGoal::complete : goal.factories[i], any);
}

/** Ticks come with the first factory that is high enough; the others wait in the dark. */
void TrophyStand::tick(int place, TrophyGoal::State state, bool others) {
    if (!others) return;
    const bool complete = state == TrophyGoal::complete;
    const auto mark = numbers_->sprite(scene_.sheets->powerUpIcons, complete ? "check" : "checkblack");
    // Place 3 is the middle one, so places 1 to 5 stand at -72, -36, 0, 36 and 72.
    mark->place((place - 3) * tickGap, tickDown);
    mark->scale(tickSize);
    if (state < TrophyGoal::reached) mark->alpha = faintTick;
}

void TrophyStand::createTrophy(const Room& room) {
    trophy = room.onDesk->group();
    trophy->y = standing(height_);
    trophy->scale(trophySize);
    trophy.settle();
    dark_ = trophy->sprite(scene_.sheets->mediumTrophies);
    dark_->tint = shadow;
    window_ = trophy->clip(windowWidth, height_);
    bright_ = window_->sprite(scene_.sheets->mediumTrophies);
    rim_ = trophy->sprite(trophyRims(stage_));
    rim_->alpha = 0.5;
}

void TrophyStand::showTrophy(int number) {
    for (const Ref<Sprite>& picture : {Ref<Sprite>(rim_), Ref<Sprite>(dark_), Ref<Sprite>(bright_)})
        picture->show(std::to_string(number));
}

/** Where a trophy of this height has its middle. */
double TrophyStand::standing(double height) const {
    // For a stand at 108 a trophy of 96 has its middle at 108 - 4 - 72 = 32, and one of 60 at 59,
    // so both stand on the same line.
    return stand_.rest.y - trophyUp - height / 2 * trophySize;
}

/** The window rises while the picture in it stays where it is. */
void TrophyStand::fill() {
    // The bright picture is the window's child, so it gets the opposite offset, and both tweens
    // need the same pace to keep it still. At height 96 and a share of 0.25 the window stops 72
    // down, and the lowest 24 of the picture show.
    window_->y = height_;
    bright_->y = -height_;
    const double hidden = (1 - share_) * height_;
    window_.anim = tween(window_, {.y = hidden}, fills);
    bright_.anim = tween(bright_, {.y = -hidden}, fills);
}

void TrophyStand::finishFill() {
    window_.anim.cancel();
    bright_.anim.cancel();
    window_->y = (1 - share_) * height_;
    bright_->y = -window_->y;
}

// Keeps no phase of its own but reads it from the rim's alpha. From 0.5 it first fades to 0, then
// swings between 0.8 and 0. While chosen it swings faster, between 0.5 and 0.95; after leave() the
// running swing ends before the slow ones return.
void TrophyStand::glow() {
    const double alpha = rim_->alpha;
    Goal goal{.alpha = alpha < 0.5 ? 0.8 : 0.0};
    Pace pace{
        .time = 1000, .ease = alpha < 0.5 ? Ease::inQuad : Ease::outQuad, .delay = alpha < 0.5 ? 500.0 : 0.0};
    if (chosen_) {
        goal.alpha = alpha < 0.8 ? 0.95 : 0.5;
        pace = {.time = 500, .ease = alpha < 0.8 ? Ease::inQuad : Ease::outQuad};
    }
    rim_.anim.cancel();
    rim_.anim = tween(rim_, goal, pace, [this] { glow(); });
}

void TrophyStand::choose() {
    chosen_ = true;
    glowStart_.cancel();
    rim_->alpha = 1;
    glow();
    for (Prop<Sprite>* picture : {&rim_, &dark_}) {
        // The bump runs in slide, because the rim's anim is already busy with its alpha.
        picture->slide.cancel();
        (*picture)->scale(bumped);
        picture->slide = tween(*picture, {.scaleX = 1, .scaleY = 1}, bumps);
    }
}

void TrophyStand::slide(double down, bool visible) {
    finishFill();
    for (Prop<Group>* part : {&stand_, &trophy}) {
        (*part)->visible = true;
        part->slide.cancel();
        // Stand and trophy travel the same distance, so they stay together. Hiding waits for the
        // end of the way, or they would vanish at once.
        part->slide =
            tween(*part, {.y = part->rest.y + down}, slides, [part, visible] { (*part)->visible = visible; });
    }
}

void TrophyStand::hide() {
    // Takes the stand to away_, which is 96 * 1.5 = 144 beyond the foot.
    slide(away_ - stand_.rest.y, false);
}

void TrophyStand::show() {
    slide(0, true);
}

void TrophyStand::present() {
    // If the timer still ran, glow would take the rim's anim away from throb.
    glowStart_.cancel();
    finishFill();
    stand_.slide.cancel();
    trophy.slide.cancel();
    rim_.anim.cancel();
    stand_->visible = false;
    trophy->visible = true;
    trophy->place(0, presentDown);
    trophy->toFront();
    throb();
}

void TrophyStand::throb() {
    // The direction comes from an exact comparison with the resting scale, so the trophy has to
    // start at 1.5; from there it swells to 2.25 and back.
    const bool grows = trophy->scaleX == trophy.rest.scaleX;
    const double size = trophy.rest.scaleX * (grows ? swollen : 1);
    rim_.anim = tween(rim_, {.alpha = grows ? 1 : 0.5}, throbs);
    trophy.anim = tween(trophy, {.scaleX = size, .scaleY = size}, throbs, [this] { throb(); });
}

void TrophyStand::stopThrobbing() {
    rim_.anim.cancel();
    trophy.anim.cancel();
    trophy->scale(trophy.rest.scaleX);
}

void TrophyStand::bringNext(int number) {
    showTrophy(number);
    // The new trophy may have another height, so its rest is corrected before restore puts it
    // there.
    trophy.rest.y = standing(trophyHeight(number));
    window_->areaHeight = fullHeight;
    // Without offsets the window uncovers the whole bright picture.
    window_->y = bright_->y = 0;
    numbers_->visible = false;
    stand_->visible = true;
    trophy->visible = true;
    for (Prop<Group>* part : {&stand_, &trophy}) {
        part->rest.restore(*part);
        (*part)->x = aside_;
        part->slide = tween(*part, {.x = 0}, slidesIn);
    }
    glow();
}
