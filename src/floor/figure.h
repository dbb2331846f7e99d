// Somebody from head to foot who looks at the player: on the cards of the workers, and in the line of those
// who want a job.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "floor/face.h"
#include "scene/props.h"

struct Scene;

class Figure {
  public:
    Figure() = default;
    /** His hands may lie in front of what stands before him: in a group of their own. */
    Figure(Scene& scene, const Ref<Group>& parent, const Ref<Group>& hands);

    Ref<Picture> shadow;
    Ref<Sprite> body;
    Face face;
    std::array<Prop<Sprite>, 2> hands;  // left, right
    std::array<Ref<Sprite>, 2> feet;

    void person(int type);
    /** Somebody whom the player hasn't met yet: a dark shape without a face. */
    void stranger(int type);
    /** By the factory set that it was bought in. */
    void robot(int set, bool golden);

  private:
    void wear(const std::string& body, const std::string& hand, const std::string& foot,
              std::optional<Colour> silhouette = {});
};
