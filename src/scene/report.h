// Tells the makers what players reach and do, and nothing at all unless the publisher switched that on.
//
//   report(scene, Milestone{"first_factory_full"});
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
/** Better tools were bought, for bills or in a bundle. */
void reportTools(Scene& scene);
