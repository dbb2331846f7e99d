// The factory's floor and wall in the colours of its set, and the decorations on the wall.
#pragma once

#include <array>

#include "scene/props.h"

struct Game;
struct Scene;

class Backdrop : public View {
  public:
    explicit Backdrop(Scene& scene);

    Ref<Box> bgRect;
    Ref<Group> floorGroup;  // takes the taps on the floor
    Ref<Box> floorRect;
    Ref<Group> backgroundGroup;
    Ref<Box> wall;
    std::array<Ref<Sprite>, 5> decorations;  // counted from 1

    void setupDecorations();
    /** Colours, floor tiles and decorations of the current factory. */
    void changeTheme();

  private:
    Scene& scene_;
};

/** Draws anew what hangs on the walls of all factories. */
void setWallDecors(Game& game, const struct Layout& layout);
