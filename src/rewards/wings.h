// A pair of wings, which beat as long as what they carry is in the air.
//
//   wings_.left = group->sprite(scene.sheets->wings, "white");   // the other one lies above what flies
//   wings_.beat(300);                                            // milliseconds for each stroke
#pragma once

#include <array>

#include "scene/props.h"

class Wings : public View {
  public:
    using View::View;

    Ref<Sprite> left;
    Ref<Sprite> right;

    void beat(double time);
    /** It was caught: they are gone. */
    void fold();

  private:
    void stroke(double time, bool down);

    std::array<Tween, 2> strokes_;
};
