// The draw of the day: four gift boxes, of which the player picks one. It shakes, it opens, and what was in
// it flies out on wings. Whoever leaves before it has opened may draw again.
#pragma once

#include <array>
#include <memory>

#include "game/daily_draw.h"
#include "menu/prizes.h"
#include "scene/props.h"
#include "scene/sounds.h"
#include "scene/title_screen.h"
#include "stage/signal.h"

struct Scene;

class GiftDraw : public View {
  public:
    explicit GiftDraw(Scene& scene);

    stage::Signal<> closeWanted;  // before a pick
    stage::Signal<> finished;     // all prizes are taken

    TitleScreen screen;
    struct Box {
        Prop<Group> group;
        Ref<Sprite> face;
        int colour = 0;  // 1 to 5
    };
    std::array<Box, 5> boxes;        // by place: 1 and 2 above 3 and 4
    std::unique_ptr<Prizes> prizes;  // once it is open

    /** From here on there is no way back. */
    bool picked() const { return picked_ != 0; }

  private:
    void turnFloor();
    void createBoxes();
    void pick(int place);
    void slideAside(int place);
    void shake();
    void open();
    void throwLid();
    void shine();
    void turnLight(const Ref<Picture>& light);
    void showLeaf();
    void flash();
    Point middle() const { return {screen.ground->x, screen.ground->y}; }

    Scene& scene_;
    const Solo solo_;
    const Gift gift_;
    stage::Frames faces_;
    Ref<stage::Box> darkness_;
    Ref<stage::Box> white_;  // at the end, over everything
    int picked_ = 0;
    bool open_ = false;
};
