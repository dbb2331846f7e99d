/*
 * Passes an address on to the cloud and, if it is the event's, tells the scene what news it
 * brings.
 */
#include "app/link.h"

#include "cloud/cloud.h"
#include "device/device.h"
#include "game/game.h"
#include "scene/scene.h"

void followLink(Scene& scene, const std::string& url) {
    if (scene.game.gameLoading) {
        scene.device.openedBy = url;  // as if it had opened the game
        return;
    }
    scene.cloud->hearLegacyApp(url);
    // Set afresh by each address followed, so a different one clears the mark of an earlier event
    // link.
    scene.game.universalLinkToEvent = url == eventLink;
    if (!scene.game.universalLinkToEvent) return;
    const LinkNews news = newsAfterLink(scene.game);
    if (news != LinkNews::none) scene.eventLinkFollowed(news);
}
