#include "rewards/floor_covered.h"

#include <algorithm>

#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/game.h"
#include "scene/scene.h"
#include "scene/tabs.h"

bool floorCovered(const Scene& scene) {
    const Game& game = scene.game;
    const Overlays& over = scene.overlays;
    const Ref<Object> screens[] = {
        over.collectDialog,  over.quitDialog,   over.dailyBank,   over.collection,    over.cameraTutorial,
        over.coinRainDialog, over.specialOffer, over.eventGuide,  over.recruitScreen, over.medalDialog,
        over.shareDialog,    over.giftDialog,   over.eventDialog, over.eventEarnings};
    return game.gymEnabled || game.selectionMode || game.selectedTab == menuTab ||
           scene.floor->employeeBoard->dialogShown() ||
           std::ranges::any_of(screens, [](const auto& screen) { return screen->visible; });
}
