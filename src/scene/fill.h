// The coloured part of a bar. It grows from its left end, which stays within the round end of its frame,
// however little there is.
#pragma once

#include "scene/props.h"

/** Where it stands, and how long it is: `share` runs from 0 to 1. It rests where it is full. */
Goal filled(const Prop<Sprite>& fill, double share);
void fillUp(const Prop<Sprite>& fill, double share);
