// The gym's hall: an orange floor, a light wall and four things on it, in another order each time.
#pragma once

#include "scene/lift.h"
#include "scene/props.h"

struct Scene;

class Hall : public View {
  public:
    explicit Hall(Scene& scene);
    ~Hall() override;

    Ref<Group> group;
    Ref<Box> floor;  // what is tapped

  private:
    void createWall();
    void decorate();

    Scene& scene_;
    const Lift statusBar_;
};
