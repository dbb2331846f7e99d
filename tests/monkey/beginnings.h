// Saved games that the monkey finds on the phone: from the first day to many trophies later.
#pragma once

#include <random>
#include <string>

#include "game/game.h"

std::string someBeginning(std::mt19937& random, Seconds now);
