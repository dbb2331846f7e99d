/*
 * Milestones and player actions go to the device's analytics behind one switch,
 * attributionEnabled, which is read anew at each report.
 */
#include "scene/report.h"

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "scene/scene.h"
#include "stage/object.h"

void startReports(Scene& scene) {
    const Game& game = scene.game;
    device::Analytics& analytics = scene.device.analytics;
    if (game.attributionEnabled)
        analytics.followInstalls(std::string(publisher::attributionKey(game.isApple)),
                                 game.isApple ? game.iOSAppId : game.androidAppPackageName);
    // Stands outside that switch: the build alone decides here.
    if (!game.isApple && !game.amazonBuild) analytics.followActions();
}

void report(Scene& scene, const Milestone& milestone) {
    if (scene.game.attributionEnabled) scene.device.analytics.tell(milestone);
}

void report(Scene& scene, const PlayerAction& action) {
    if (scene.game.attributionEnabled) scene.device.analytics.tell(action);
}

// The bills are read at the moment of the call, so it belongs after the price was taken.
void reportTools(Scene& scene) {
    report(scene, Milestone{"golden_tools_purchased",
                            "bills_after_purchase:" + stage::numberText(scene.game.bills)});
}
