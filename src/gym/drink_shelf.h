// The drinks machine as it looks: five cans, lit one by one as they are drunk.
#pragma once

#include <array>

#include "game/drinks.h"
#include "scene/props.h"

class DrinkShelf {
  public:
    /** In units of the art. */
    DrinkShelf(stage::Stage& stage, const Ref<Group>& parent);

    Ref<Group> group;
    std::array<Ref<Sprite>, mostDrinks> lights;

    void light(int drinks) const;
};
