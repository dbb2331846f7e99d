#include "rewards/floor_covered.h"

#include "game/game.h"
#include "scene/scene.h"
#include "scene/tabs.h"

bool floorCovered(const Scene& scene) {
    const Game& game = scene.game;
    return game.gymEnabled || game.selectionMode || game.selectedTab == menuTab ||
           scene.overlays.open({&Overlays::piggyBank});
}
