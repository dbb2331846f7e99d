// The headlines of the gym's dialogs are pictures, in the player's language.
#pragma once

#include <string>
#include <string_view>

enum class GymHeadline { drinks, training, trainingDone };
std::string headlineFile(GymHeadline headline, std::string_view locale);
