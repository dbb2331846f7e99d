// Every screen and dialog of the game, with the way to it.
#pragma once

#include <vector>

#include "gallery/visitor.h"

struct Screen {
    const char* name;
    Visitor::Before before;
    void (*way)(Visitor& visitor);
};

extern const std::vector<Screen> screens;
