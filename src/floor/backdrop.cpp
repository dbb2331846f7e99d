#include "floor/backdrop.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "floor/floor.h"
#include "floor/swipe.h"
#include "game/game.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/half_hidden.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr const char* lowestEdge = "graphics/brontell_iphone_x_bottom_01.png";

constexpr double screensWide = 3;     // so that a swipe never shows an end
constexpr double wallHeight = 140;    // below the status bar
constexpr double wallPanel = 256;     // how wide a piece of wallpaper is; it is as high as the wall
constexpr double tilesAcross = 0.25;  // a floor tile's size, as a share of what is seen of the floor
constexpr const char* wallPaper = "graphics/brontell_wall_01.png";

constexpr double skirtingFrom = 0.87;  // where the skirting board begins, as a share of the wall

constexpr int decorationsOnWall = 4;
constexpr double nailAbove = 33;  // how far a decoration reaches up, down and aside from its middle
constexpr double footBelow = 39;
constexpr double halfDecoration = 33;

// Two boards cover much of the wall; these are distances from the boss in the middle.
constexpr double besideBoss = 85;  // between him and a board there is room for one
constexpr double boardMiddle = 208;
constexpr double boardEnd = 296;
constexpr double boardUp = 76;
constexpr double smallest = 0.62;  // above a board, where there is less room than elsewhere
constexpr double overBoard = 8;    // so far above it, for some are a little higher

constexpr int iceSet = 6;         // the colours of a factory frozen in
constexpr int bubbleWrapSet = 2;  // and of one that is wrapped, with floor and back exchanged

/** Where a factory's decorations hang: across as a share of the screen; how low, between the two below. */
constexpr double highestHook = 90;
constexpr double lowestHook = 170;
constexpr Point hooks[][decorationsOnWall] = {
    {{0.08, 130}, {0.38, 110}, {0.66, 120}, {0.91, 150}},
    {{0.06, 140}, {0.35, 160}, {0.70, 110}, {0.88, 130}},
    {{0.07, 145}, {0.40, 100}, {0.63, 90}, {0.85, 170}},
    {{0.10, 145}, {0.33, 100}, {0.72, 105}, {0.92, 160}},
    {{0.015, 140}, {0.36, 150}, {0.60, 165}, {0.84, 130}},
    {{0.015, 140}, {0.36, 150}, {0.60, 165}, {0.84, 130}},
};

/** By set, from 1: behind the floor, floor, wall. */
const List<Palette> setColours{
    {rgb(114, 108, 94), rgb(132, 126, 109), rgb(81, 77, 67)},
    {rgb(200, 111, 186), rgb(237, 141, 226), rgb(115, 75, 150)},
    {rgb(130, 150, 170), rgb(150, 170, 190), rgb(80, 100, 120)},
    {rgb(165, 130, 90), rgb(185, 150, 105), rgb(115, 90, 65)},
    {rgb(109, 155, 112), rgb(127, 175, 131), rgb(74, 105, 76)},
    {rgb(159, 219, 232), rgb(221, 247, 246), rgb(114, 188, 205)},
    {rgb(255, 185, 210), rgb(252, 145, 190), rgb(180, 90, 125)},
    {rgb(90, 150, 210), rgb(110, 170, 230), rgb(50, 100, 150)},
    {rgb(77, 96, 118), rgb(96, 118, 145), rgb(40, 54, 69)},
    {rgb(107, 166, 58), rgb(129, 200, 62), rgb(54, 91, 44)},
    {rgb(116, 116, 116), rgb(143, 143, 143), rgb(64, 64, 64)},
    {rgb(126, 160, 90), rgb(154, 201, 109), rgb(75, 99, 54)},
    {rgb(0, 148, 254), rgb(100, 203, 255), rgb(0, 105, 170)},
    {rgb(255, 130, 130), rgb(255, 180, 180), rgb(120, 40, 40)},
};

List<int> shuffledNumbers() {
    List<int> numbers{1, 2, 3, 4};
    for (int i = numbers.size(); i > 1; --i) std::swap(numbers[i], numbers[randomBetween(1, i)]);
    return numbers;
}

}  // namespace

Backdrop::Backdrop(Scene& scene) : View(scene.stage), palettes(setColours), scene_(scene) {
    createLowestEdge();
    bgRect = scene_.layers.hall->box(0, 0);
    floorGroup = scene_.layers.hall->group();
    floorGroup->ground = true;
    backgroundGroup = scene_.layers.hall->group();
    nextHall_ = scene_.layers.hall->group();
    nextHall_->flat = true;
    createWall();
    createFloor();
    onTouch(floorGroup, [this](const Touch& touch) {
        return scene_.floor->swipe && scene_.floor->swipe->floorSwipeTouch(touch);
    });
    setWallDecors();
    setupDecorations();
    changeTheme();
    listen(scene.stage.acted, [this] { clearWall(); });
}

void Backdrop::createLowestEdge() {
    const Layout& layout = scene_.layout;
    if (layout.bottomInset <= 0) return;
    const auto edge = scene_.layers.hall->picture(lowestEdge, layout.contentWidth, layout.bottomInset);
    edge->place(layout.contentWidth / 2, layout.contentHeight - layout.bottomInset / 2);
}

void Backdrop::createWall() {
    const Layout& layout = scene_.layout;
    const double height = wallHeight * layout.scalerY + layout.statusBarHeight;
    wall = backgroundGroup->box(screensWide * layout.screenW, height);
    wall->place(layout.screenW / 2, layout.topInset + height / 2);
    wall->fill(wallPaper);
    wall->fillScaleX = wallPanel * layout.scaler / wall->ownWidth;
}

/** The floor begins behind the wall and ends behind the tabs. */
void Backdrop::createFloor() {
    const Layout& layout = scene_.layout;
    const auto& tab = scene_.tabs->tabs[1];
    const auto& bar = scene_.statusBar->bg1;
    bgRect->ownWidth = layout.screenW;
    bgRect->ownHeight = layout.contentHeight - layout.topInset - layout.bottomInset -
                        tab->height() * tab->scaleY - bar->height() * bar->scaleY;
    bgRect->place(layout.screenW / 2, wall->y + bgRect->ownHeight / 2);

    floorRect = floorGroup->box(screensWide * layout.screenW, bgRect->ownHeight);
    floorRect->place(bgRect->x, bgRect->y);
    const double seen = layout.screenH - layout.topInset - layout.bottomInset;
    floorRect->fillScaleX = tilesAcross * seen / floorRect->ownWidth;
    floorRect->fillScaleY = tilesAcross;
}

/** Where a decoration hangs: between status bar and skirting board, and beside the boards, so that all show
   it whole. On a narrow screen the outer ones hang above the boards, as large as there is room; where there
   is too little, they hide behind them until these slide away. */
void Backdrop::hang(WallDecor& decor, Point hook) const {
    const Layout& l = scene_.layout;
    const auto& bar = scene_.statusBar->bg1;
    const double highest = bar->height() * bar->scaleY + nailAbove * l.scalerY;
    const double lowest = skirtingFrom * wall->height() - footBelow * l.scalerY;
    double y = std::lerp(highest, lowest, (hook.y - highestHook) / (lowestHook - highestHook));

    const double middle = l.screenW / 2;
    const double screenEnd = middle / l.scaler - halfDecoration;
    double aside = std::abs(hook.x * l.contentWidth - middle) / l.scaler;
    if (aside < boardMiddle) {
        aside = besideBoss;
    } else if (screenEnd >= boardEnd + halfDecoration) {
        aside = std::clamp(aside, boardEnd + halfDecoration, screenEnd);
    } else {
        const double hidden = l.bossLineY - l.topInset + (nailAbove - boardUp) * l.scalerY;
        const double room = (hidden - highest) / l.scalerY - overBoard;
        const double size = room / (nailAbove + footBelow);
        const bool above = size >= smallest;
        aside = above ? boardMiddle : boardEnd - halfDecoration;
        y = above ? highest : hidden;
        if (above && size < 1) {
            decor.size = size;
            y -= (1 - size) * nailAbove * l.scalerY;
        }
    }
    decor.x = middle + std::copysign(aside * l.scaler, hook.x - 0.5);
    decor.y = y;
}

void Backdrop::setWallDecors() {
    decors = {};
    for (const auto& places : hooks) {
        const std::string set = std::to_string(scene_.game.currentFactorySet[decors.size() + 1]) + "-";
        const List<int> inside = shuffledNumbers();
        const List<int> outside = shuffledNumbers();
        List<WallDecor> onWall;
        for (int i = 1; i <= decorationsOnWall; ++i) {
            WallDecor decor{.decorType = set + std::to_string(inside[i]),
                            .outsideDecorType = set + std::to_string(outside[i])};
            hang(decor, places[i - 1]);
            onWall.add(decor);
        }
        decors.add(onWall);
    }
}

void Backdrop::setupDecorations() {
    for (int i = 1; i <= decorationsOnWall; ++i) {
        decorations[i].remove();
        decorations[i] = backgroundGroup->sprite(scene_.sheets->wallDecorations);
        put(decorations[i], decors[scene_.game.currentFactory][i]);
    }
}

void Backdrop::put(Prop<Sprite>& decoration, const WallDecor& decor) const {
    decoration->show(decor.decorType);
    decoration->place(decor.x, decor.y + scene_.layout.topInset);
    Placing(scene_).size(decoration, decor.size);
    decoration.settle();
}

/** What hangs outside, where people are hired, is seen whole. What the boss says and thinks covers the wall,
   too, but reaches past the two beside him. */
void Backdrop::clearWall() {
    std::vector<Ref<Object>> withTalk = boards;
    withTalk.emplace_back(scene_.layers.talk);
    for (int i = 1; i <= decorationsOnWall; ++i) {
        Prop<Sprite>& decoration = decorations[i];
        if (decoration->parent() == backgroundGroup) {
            const bool besideHim = 1 < i && i < decorationsOnWall;
            hideHalfHidden(decoration, besideHim ? boards : withTalk);
        } else {
            decoration.anim.cancel();
            decoration->alpha = 1;
        }
    }
}

Palette Backdrop::coloursOf(int factory) const {
    const Game& game = scene_.game;
    if (game.incidents[Incident::iceBlock].activeFactory == factory) return palettes[iceSet];
    if (game.incidents[Incident::bubbleWrap].activeFactory != factory)
        return palettes[game.currentFactorySet[factory]];
    Palette wrapped = palettes[bubbleWrapSet];
    std::swap(wrapped.back, wrapped.floor);
    return wrapped;
}

void Backdrop::turnInto(int factory, double time) {
    endTurn();
    const Palette colours = coloursOf(factory);
    const auto copy = [this](const Ref<Box>& part, Colour tint) {
        const auto made = nextHall_->box(part->ownWidth, part->ownHeight, tint);
        made->place(part->x, part->y);
        made->fillScaleX = part->fillScaleX;
        made->fillScaleY = part->fillScaleY;
        return made;
    };
    copy(bgRect, colours.back);
    copy(floorRect, colours.floor)->fill(floorTiles(scene_.game.factory[factory].factoryUpgradeLevel));
    copy(wall, colours.wall)->fill(wallPaper);
    nextHall_->alpha = 0;
    tween(nextHall_, {.alpha = 1}, {.time = time});
}

void Backdrop::endTurn() {
    nextHall_->removeChildren();
}

void Backdrop::changeTheme() {
    const Game& game = scene_.game;
    const int factory = game.currentFactory;
    const Palette colours = coloursOf(factory);
    bgRect->tint = colours.back;
    floorRect->tint = colours.floor;
    floorRect->fill(floorTiles(game.factory[factory].factoryUpgradeLevel));
    wall->tint = colours.wall;

    for (int i = 1; i <= decorationsOnWall; ++i) {
        if (!(decorations[i]->parent() == backgroundGroup))
            continue;  // they hang outside, where people are hired
        put(decorations[i], decors[factory][i]);
    }
}
