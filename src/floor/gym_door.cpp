/*
 * Darkens the screen, swaps the factory for the gym behind it, and brightens it again. Entering
 * takes two steps: enterGym() makes sure that no gym or darkness is there yet, then goIn() checks
 * the game again once it is dark and lets leaveFactory() pack up the floor. The way back needs no
 * darkness: the gym is dropped and the saved factory entered again.
 */
#include "floor/gym_door.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/speech_bubble.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"
#include "scene/tabs.h"

namespace {

const Pace growsDark{.time = 150, .ease = Ease::inQuad};
constexpr int darkTime = 5;  // milliseconds: one dark frame at least
const Pace growsBright{.time = 120, .ease = Ease::inQuad, .delay = 30};

}  // namespace

GymDoor::GymDoor(Scene& scene) : View(scene.stage), scene_(scene) {}

void GymDoor::enterGym() {
    if (!buildGym || gym_ || darkness_) return;
    entering_.emplace(scene_.game);
    darkness_ = shadeIn(scene_.layers.curtain);
    tween(darkness_, {.alpha = 1}, growsDark, [this] { after(darkTime, [this] { goIn(); }); });
}

/** Much may have happened while it grew dark. */
void GymDoor::goIn() {
    // The hold from enterGym() ends here, so a refused entry lets go of it too.
    entering_.reset();
    const Game& game = scene_.game;
    const bool open = timeKnown(game) && game.selectedTab == shopTab && game.uiActive;
    if (!open || !leaveFactory()) return darkness_.remove();
    gym_ = buildGym();
    tween(darkness_, {.alpha = 0}, growsBright, [this] { darkness_.remove(); });
}

bool GymDoor::leaveFactory() {
    Game& game = scene_.game;
    scene_.floor->tabSwitch->selectTab(floorTab);
    // If the tab didn't change, the attempt ends here, before the factory is left or its number
    // overwritten.
    if (game.selectedTab != floorTab) return false;
    scene_.floor->factorySwitch->leaveFactory();
    for (int table = 1; table <= tablesPerFactory; ++table) scene_.floor->workers[table]->pauseWork();
    scene_.floor->tutorials->removeTutorials();

    // Saved before the next line overwrites it; returnFromGym() finds the way back by this number.
    game.lastFactoryBeforeGym = game.currentFactory;
    game.currentFactory = gymNumber;
    for (const Ref<Object>& hidden : std::initializer_list<Ref<Object>>{
             scene_.tabs->group, scene_.floor->boss->group, scene_.floor->speechBubble->group,
             scene_.floor->employeeBoard->group})
        hidden->visible = false;
    entered();
    return true;
}

bool GymDoor::returnFromGym() {
    if (!gym_ || scene_.game.selectionMode) return false;
    Game& game = scene_.game;
    gym_.reset();
    scene_.tabs->group->visible = true;
    scene_.sounds->playTune(Tune::work);  // a power-up that still runs brings its own
    // An unset number, or one below 1, leads to factory 1.
    scene_.floor->factorySwitch->enterFactory(std::max(1, game.lastFactoryBeforeGym.value_or(1)));
    scene_.floor->tabSwitch->selectTab(floorTab, true);  // also out of the collection
    scene_.floor->workLoop->refreshFloor();
    return true;
}
