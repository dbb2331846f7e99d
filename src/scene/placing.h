// Puts things where they were drawn to be: places and sizes are told in the units of the drawings.
//
//   const Placing drawn(scene_);
//   drawn.sprite(panel, scene_.sheets->smallIcons, "bill", {22, -8});
//   drawn.place(price, {-34, -6});  // letters have their size already
#pragma once

#include <string_view>

#include "scene/layout.h"
#include "scene/props.h"

struct Scene;

class Placing {
  public:
    explicit Placing(const Scene& scene);

    Point at(double x, double y) const { return {x * layout_.scaler, y * layout_.scalerY}; }
    void place(const Ref<Object>& object, Point there) const {
        object->place(there.x * layout_.scaler, there.y * layout_.scalerY);
    }
    void size(const Ref<Object>& object, double by = 1) const {
        object->scaleX = by * layout_.scaler;
        object->scaleY = by * layout_.scalerY;
    }
    Ref<Sprite> sprite(const Ref<Group>& parent, const Frames& frames, std::string_view name,
                       Point there = {}, double by = 1) const {
        return put(parent->sprite(frames, name), there, by);
    }
    Ref<Picture> picture(const Ref<Group>& parent, std::string_view file, Point there = {},
                         double by = 1) const {
        return put(parent->picture(file), there, by);
    }

  private:
    template <class Kind>
    Ref<Kind> put(const Ref<Kind>& made, Point there, double by) const {
        size(made, by);
        place(made, there);
        return made;
    }

    const Layout& layout_;
};
