// What it costs not to wait.
#pragma once

#include "game/countdowns.h"

/** Bills that end a countdown at once, with so much of it left. The last minute is free. */
int hurryPrice(Countdown kind, Seconds left);
