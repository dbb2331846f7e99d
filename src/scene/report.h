// Tells the makers what players reach and do, and nothing at all unless the publisher switched that on.
//
//   report(scene, Milestone{"golden_tools_purchased"});
//   report(scene, PlayerAction{"userAction", "billConsumed", "factoryUpgradeHurry", 12});
#pragma once

#include "device/analytics.h"

struct Scene;

using device::Milestone;
using device::PlayerAction;

/** Starts the services, once the game is loaded. */
void startReports(Scene& scene);
void report(Scene& scene, const Milestone& milestone);
void report(Scene& scene, const PlayerAction& action);
