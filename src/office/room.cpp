/*
 * Divides the office's height at the desk's upper edge and makes the four layers that the
 * furniture stands on, all scaled alike and with their origin on that edge.
 */
#include "office/room.h"

#include <algorithm>

#include "scene/scene.h"

namespace {

constexpr double deskWidth = 768;
constexpr double roomyWall = 350;  // from its middle to the edge
constexpr double topHeight = 68;
constexpr double drawer = 256;      // a tile of the desk's front
constexpr double wallHeight = 328;  // that the boss needs with his hat on

}  // namespace

Room::Room(const Scene& scene, const Ref<Group>& screen, double top, double tabs, double bottom) {
    const Layout& l = scene.layout;
    deskY = l.topInset + l.screenH / 2;
    screenFoot = tabs;
    // A wall lower than 328 above the desk shrinks the layers: 246 gives 0.75. Lengths within them
    // are divided by the same number, so half a width of 384 becomes 512 and still reaches the
    // screen's edge.
    const double size = std::min(1.0, (deskY - top) / l.scalerY / wallHeight);
    halfWidth = l.screenW / 2 / l.scaler / size;
    foot = (tabs - deskY) / l.scalerY / size;
    hung = std::min(1.0, halfWidth / roomyWall);
    letters = 1 / l.scaler / size;
    for (Ref<Group>* layer : {&wall, &desk, &onDesk, &before}) {
        *layer = screen->group();
        (*layer)->place(l.screenW / 2, deskY);
        (*layer)->scaleX = l.scaler * size;
        (*layer)->scaleY = l.scalerY * size;
    }
    const auto front = desk->box(2 * halfWidth, (bottom - deskY) / l.scalerY / size);
    front->anchor(0.5, 0);
    front->fill("graphics/brontell_big_boss_table1_02.png");
    // A share of the front's own size, so that a tile stays 256 each way however wide the desk is.
    front->fillScaleX = drawer / front->width();
    front->fillScaleY = drawer / front->height();
    front->fillX = front->fillY = 0;
    const auto edge = desk->picture("graphics/brontell_big_boss_desk_01.png");
    edge->y = topHeight / 2;
    edge->scaleX = 2 * halfWidth / deskWidth;
}
