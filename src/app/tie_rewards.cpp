#include "app/ties.h"
#include "menu/menu.h"
#include "rewards/rewards.h"

void Ties::tieRewards() {
    listen(scene_.menu->factoriesWanted, [this] { scene_.rewards->showEarnings(Rewards::Visit::menu); });
    listen(scene_.rewards->menuWanted, [this] { scene_.menu->show(); });
}
