// The pictures of the 440 things: twenty small ones on a sheet for each page, and all of them once more,
// large.
#pragma once

#include "scene/props.h"

struct Scene;

/** The frames of a page are named by the things' numbers, as those of the large ones are. */
Frames smallProducts(const Scene& scene, int page);
Frames largeProducts(const Scene& scene);
