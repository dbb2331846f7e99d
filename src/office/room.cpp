#include "office/room.h"

#include "scene/scene.h"

namespace {

constexpr double deskWidth = 768;
constexpr double topHeight = 68;
constexpr double drawer = 256;  // a tile of the desk's front

}  // namespace

Room::Room(const Scene& scene, const Ref<Group>& screen, double tabs, double bottom) {
    const Layout& l = scene.layout;
    deskY = l.topInset + l.screenH / 2;
    screenFoot = tabs;
    halfWidth = l.screenW / 2 / l.scaler;
    foot = (tabs - deskY) / l.scalerY;
    letters = 1 / l.scaler;
    for (Ref<Group>* layer : {&wall, &desk, &onDesk, &before}) {
        *layer = screen->group();
        (*layer)->place(l.screenW / 2, deskY);
        (*layer)->scaleX = l.scaler;
        (*layer)->scaleY = l.scalerY;
    }
    const auto front = desk->box(2 * halfWidth, (bottom - deskY) / l.scalerY);
    front->anchor(0.5, 0);
    front->fill("graphics/brontell_big_boss_table1_02.png");
    front->fillScaleX = drawer / front->width();
    front->fillScaleY = drawer / front->height();
    front->fillX = front->fillY = 0;
    const auto top = desk->picture("graphics/brontell_big_boss_desk_01.png");
    top->y = topHeight / 2;
    top->scaleX = 2 * halfWidth / deskWidth;
}
