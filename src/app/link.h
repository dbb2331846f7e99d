// An address has opened the game, or called it back. The one of the event lets the big boss tell about it;
// by another an older app hands over its game.
#pragma once

#include <string>

struct Scene;

void followLink(Scene& scene, const std::string& url);
