/*
 * Prices the next video by how many are left today, and books a watched one.
 */
#include "game/video_bills.h"

#include <algorithm>

#include "game/daily.h"
#include "game/economy.h"
#include "game/flyers.h"

namespace {

constexpr int firstPays = 2;
constexpr int othersPay = 1;

}  // namespace

int billsForVideo(const Game& game) {
    if (game.shopVideoAdsLeft == 0) return 0;
    return game.shopVideoAdsLeft >= shopTvAdsAvailableDaily ? firstPays : othersPay;
}

int earnVideoBills(Game& game, Seconds now) {
    // Worked out before useToday gets the count, as the price depends on it; max(1, 0) pays one
    // when none was left.
    const int bills = std::max(othersPay, billsForVideo(game));
    useToday(game, game.shopVideoAdDay, game.shopVideoAdsLeft, now);
    game.bills += bills;
    countFlyingBill(game, now);
    return bills;
}
