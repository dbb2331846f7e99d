// A worker's head with its face: eyes that look about, lids that droop, a mouth. On the floor, on boards
// and cards, wherever one of the 220 or a robot looks at the player.
//
//   Face face(scene, card);
//   face.person(17);
//   face.look("eyesup", "mouthsmile");
#pragma once

#include <string_view>

#include "scene/props.h"

struct Scene;

constexpr Colour strangersColour = rgb(33, 66, 110);

class Face {
  public:
    enum class Lids { open, tired, closed };

    Face() = default;
    /** Looks to the left. All parts have their middle in the group's. */
    Face(Scene& scene, const Ref<Group>& parent);

    Prop<Group> group;

    void person(int type);
    /** Somebody whom the player hasn't met yet: a dark shape without a face. */
    void stranger(int type);
    /** By the factory set that it was bought in. */
    void robot(int set);
    void look(std::string_view eyes, std::string_view mouth, Lids lids = Lids::open);
    void gaze(std::string_view eyes, Lids lids = Lids::open);
    void mouth(std::string_view mood) { mouth_->show(mood); }
    /** After the workers' sheets changed; it must be dressed again then. */
    void renew();

  private:
    Scene* scene_ = nullptr;
    Ref<Sprite> head_;
    Ref<Sprite> mouth_;
    Ref<Sprite> white_;
    Ref<Sprite> eyes_;
    int form_ = 1;  // of the eyes
};
