// What somebody may be doing in the event's factory or in the gym when he is called away.
#pragma once

#include <vector>

#include "traveller.h"

/** From its floor. */
extern const std::vector<Way> eventDeeds;
extern const std::vector<Way> gymDeeds;

/** The time of what he plays is up in a moment. */
void endEventSoon(Traveller& player);
void endTrainingSoon(Traveller& player);
