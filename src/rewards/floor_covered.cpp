#include "rewards/floor_covered.h"

#include "game/game.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/tabs.h"

bool floorCovered(const Scene& scene) {
    const Game& game = scene.game;
    // Behind the title picture play has begun: who starts into wrap or ice sees the megaphone at once.
    return inGym(game) || game.selectionMode || game.selectedTab == menuTab ||
           scene.overlays.open({&Overlays::piggyBank, &Overlays::loadingScreen});
}
