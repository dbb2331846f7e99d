#include "app/cloud_game.h"
#include "app/ties.h"
#include "menu/menu.h"

void Ties::tieMenu() {
    listen(scene_.menu->gameReplaced, [this] { startCloudGame(scene_); });
}
