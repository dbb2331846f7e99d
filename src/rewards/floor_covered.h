// Does the player see the floor now, and nothing else? Only then something comes flying.
#pragma once

struct Scene;

bool floorCovered(const Scene& scene);
