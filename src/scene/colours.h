// The colours by which the player knows what is counted, in every room.
#pragma once

#include "scene/props.h"

constexpr Colour gold = rgb(254, 202, 0);         // coins, and what earns them
constexpr Colour billGreen = rgb(152, 230, 110);  // bills
