// An address has opened the game, or called it back. The one of the event lets the big boss tell about it.
#pragma once

#include <string>

struct Scene;

void followLink(Scene& scene, const std::string& url);
