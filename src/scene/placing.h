// Puts things where they were drawn to be: places and sizes are told in the units of the drawings.
#pragma once

#include <string_view>

#include "scene/props.h"
#include "scene/scene.h"

class Placing {
  public:
    explicit Placing(const Scene& scene) : layout_(scene.layout) {}

    Point at(double x, double y) const { return {x * layout_.scaler, y * layout_.scalerY}; }
    void place(const Ref<Object>& object, Point there) const {
        object->place(there.x * layout_.scaler, there.y * layout_.scalerY);
    }
    void size(const Ref<Object>& object, double by = 1) const {
        object->scaleX = by * layout_.scaler;
        object->scaleY = by * layout_.scalerY;
    }
    Ref<Sprite> sprite(const Ref<Group>& parent, const Frames& frames, std::string_view name, Point there,
                       double by = 1) const {
        auto made = parent->sprite(frames, name);
        size(made, by);
        place(made, there);
        return made;
    }
    Ref<Picture> picture(const Ref<Group>& parent, std::string_view file, Point there) const {
        auto made = parent->picture(file);
        size(made);
        place(made, there);
        return made;
    }

  private:
    const Layout& layout_;
};
