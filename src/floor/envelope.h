// A worker has left; the letter lies on the empty table.
#pragma once

#include "scene/props.h"

struct Scene;

class Envelope : public View {
  public:
    explicit Envelope(Scene& scene);

    Ref<Group> group;

  private:
    Scene& scene_;
};
