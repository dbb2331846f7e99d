/*
 * Ties the store to the shop and the menu, and the ads to the network time and the employee board.
 */
#include "app/ties.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "menu/menu.h"
#include "scene/game_ads.h"
#include "scene/network_time.h"
#include "shop/shop.h"
#include "store/cash_desk.h"
#include "store/store.h"

void Ties::tieStore() {
    EmployeeBoard& board = *scene_.floor->employeeBoard;
    listen(scene_.gameAds->availabilityChanged, [this] {
        // The connection may be unknown; the network time is told only of a definite yes or no.
        if (const auto connected = scene_.gameAds->networkConnection)
            scene_.networkTime->networkIs(*connected);
    });
    // The board hears of either end of the video, the reward or the cancelling.
    listen(board.videoWanted, [this, &board] {
        scene_.gameAds->showVideoAd({.videoAdType = "eotd",
                                     .reward = [&board] { board.rewardVideoAd(); },
                                     .cancel = [&board] { board.cancelReward(); }});
    });
    // Done once, not on a signal. It needs the shop's bill page, so the shop must be open before.
    scene_.store->showPacksIn(scene_.shop->billPage(), scene_.shop->pageSize());
    listen(scene_.store->granted, [this](double) { scene_.shop->refresh(); });
    listen(scene_.gameReplaced,
           [&desk = *scene_.store->cashDesk](const Game&, const Scene::Then&) { desk.close(); });
    listen(scene_.store->cashDesk->termsWanted, [this] { scene_.menu->checkEula(true); });
}
