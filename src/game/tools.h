// Which tool a worker holds, by factory set and product.
#pragma once

struct Game;

/** The tool's frame, 1 to 10. An event brings tools of its own. */
int requiredTool(const Game& game, int factorySet, int product);
