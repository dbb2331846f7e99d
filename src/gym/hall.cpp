#include "gym/hall.h"

#include <utility>

#include "game/list.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/half_hidden.h"
#include "scene/scene.h"
#include "scene/status_bar.h"

namespace {

constexpr const char* things = "gym_assets/brontell_gym_100x100_08.png";
constexpr const char* wallPaper = "graphics/brontell_wall_01.png";
constexpr double wallHeight = 140;  // below the status bar
constexpr double wallPanel = 256;
constexpr double tiles = 0.25;  // a tile's size, as a share of what is seen of the floor
constexpr Colour wallColour = rgb(224, 219, 206);
constexpr Colour floorColour = rgb(255, 161, 97);

/** Across as a share of the screen, and down from the status bar. */
struct Hook {
    double across;
    double onPhones;  // where the boss takes more room, and the drinks machine hides the last one
    double down;
};
constexpr Hook hooks[] = {{0.055, 0.055, 58}, {0.267, 0.267, 66}, {0.617, 0.64, 58}, {0.945, 0.88, 62}};

}  // namespace

Hall::Hall(Scene& scene)
    : View(scene.stage),
      group(own(scene.layers.gym->group())),
      scene_(scene),
      statusBar_(scene.statusBar->group, scene.layers.gym) {
    const Layout& l = scene.layout;
    const double top = l.topInset + wallHeight / 2 * l.scalerY;
    const double bottom = l.contentHeight - l.bottomInset;
    floor = group->box(l.screenW, bottom - top, floorColour);
    floor->place(l.screenW / 2, (top + bottom) / 2);
    floor->fill(floorTiles(1));
    floor->fillScaleX = tiles * (l.screenH - l.topInset - l.bottomInset) / floor->ownWidth;
    floor->fillScaleY = tiles;
    createWall();
    decorate();
    listen(scene.stage.acted, [this] { clearWall(); });
}

/** What the trainer says covers the last thing, too. */
void Hall::clearWall() {
    std::vector<Ref<Object>> withTalk = boards;
    withTalk.emplace_back(scene_.layers.talk);
    for (auto& thing : things_) hideHalfHidden(thing, &thing == &things_.back() ? withTalk : boards);
}

void Hall::createWall() {
    const Layout& l = scene_.layout;
    const double height = wallHeight * l.scalerY + l.statusBarHeight;
    const auto wall = group->box(l.screenW, height, wallColour);
    wall->place(l.screenW / 2, l.topInset + height / 2);
    wall->fill(wallPaper);
    wall->fillScaleX = wallPanel * l.scaler / wall->ownWidth;
    wall->stopTouches();
}

void Hall::decorate() {
    const Layout& l = scene_.layout;
    const auto& bar = scene_.statusBar;
    const double under = bar->bg->y + bar->bg2->height() * bar->bg2->scaleY / 2;
    List<int> order{1, 2, 3, 4};
    for (int i = order.size(); i > 1; --i) std::swap(order[i], order[randomBetween(1, i)]);
    for (int i = 1; i <= order.size(); ++i) {
        const auto thing = group->sprite(stage_.sheet(things), "decor/1-" + std::to_string(order[i]));
        thing->scaleX = l.scaler;
        thing->scaleY = l.scalerY;
        const Hook& hook = hooks[i - 1];
        thing->place((l.iPad ? hook.across : hook.onPhones) * l.screenW, under + hook.down * l.scalerY);
        things_.emplace_back(thing);
    }
}
