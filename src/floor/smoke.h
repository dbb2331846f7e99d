// Steam out of the boss's ears while he rages. It is there as long as this lives.
#pragma once

#include <vector>

#include "scene/props.h"

struct Scene;

class Smoke : public View {
  public:
    explicit Smoke(Scene& scene);

  private:
    struct Puff {
        Ref<Picture> picture;
        Point way;  // that it drifts
        Tween drift;
        Tween fade;
    };

    void blow();

    Scene& scene_;
    Ref<Group> group_;
    std::vector<Puff> puffs_;  // they take turns, to the right and to the left
    std::size_t next_ = 0;
    stage::Timer timer_{stage_.schedule};
};
