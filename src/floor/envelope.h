// Somebody has resigned; his letter floats over the empty table until it is opened.
#pragma once

#include <optional>

#include "game/hold.h"
#include "scene/props.h"

struct Scene;

class Envelope : public View {
  public:
    Envelope(Scene& scene, int slot);

    Ref<Group> group;

  private:
    void bob();
    void open();

    Scene& scene_;
    Prop<Sprite> shadow_;
    Prop<Sprite> envelope_;
    std::optional<Hold> opening_;
};
