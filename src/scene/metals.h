// Better tools shine in the colour of their metal, and so does what they earn.
#pragma once

#include "scene/props.h"

struct Metal {
    double multiplier;
    const char* tool;  // its frame among the small icons
    Colour colour;
};

/** Of the tools that multiply by so much. */
const Metal& metalOf(double multiplier);
