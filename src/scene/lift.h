// Something that stands in the light for a while, before a darkness or a page that covers its own layer. When
// the lift ends it is back in its place. It may be lifted again meanwhile, and the lifts end in any order.
//
//   shade_ = shadeIn(scene_.layers.dialogs);
//   lit_.emplace(scene_.floor->boss->group, scene_.layers.dialogs);
#pragma once

#include "scene/props.h"

class Lift {
  public:
    Lift(const Ref<Object>& what, const Ref<Group>& to);
    ~Lift();
    Lift(const Lift&) = delete;

    Ref<Group> light;  // holds it now, where it is seen at the same place of the screen

  private:
    Ref<Group> place_;  // is kept free for it
};
