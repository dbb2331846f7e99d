#include "app/link.h"

#include "cloud/cloud.h"
#include "game/game.h"
#include "scene/scene.h"

void followLink(Scene& scene, const std::string& url) {
    scene.cloud->hearLegacyApp(url);
    scene.game.universalLinkToEvent = url == eventLink;
    if (!scene.game.universalLinkToEvent) return;
    const LinkNews news = newsAfterLink(scene.game);
    if (news != LinkNews::none) scene.eventLinkFollowed(news);
}
