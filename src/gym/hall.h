// The gym's hall: an orange floor, a light wall and four things on it, in another order each time.
#pragma once

#include <vector>

#include "scene/lift.h"
#include "scene/props.h"

struct Scene;

class Hall : public View {
  public:
    explicit Hall(Scene& scene);

    Ref<Group> group;
    Ref<Box> floor;                   // what is tapped
    std::vector<Ref<Object>> boards;  // what comes and goes before the wall

  private:
    void createWall();
    void decorate();
    void clearWall();

    Scene& scene_;
    std::vector<Prop<Sprite>> things_;
    const Lift statusBar_;
};
