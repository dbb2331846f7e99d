#include "game/daily.h"

#include "game/calendar.h"
#include "game/economy.h"
#include "game/numbers.h"

namespace {

constexpr double firstDays = 48;  // hours

int flyingBills(const Game& game, Seconds now) {
    double hours = game.startTime ? roundHalfUp((now - *game.startTime) / 3600) : 0;
    return hours > 0 && hours < firstDays ? flyingBillsInTheFirstDays : flyingBillsAvailablePerDay;
}

}  // namespace

void refillDailyQuotas(Game& game, Seconds now) {
    const Day today = dayOfMonth(now);
    if (game.lastProductBoxDay != today) game.prodBoxesCollectedToday = 0;
    if (game.shopVideoAdDay != today) game.shopVideoAdsLeft = shopTvAdsAvailableDaily;
    if (game.doublerAdDay != today) game.doublerAdsLeftToday = doublerAdsAvailablePerDay;
    if (game.dailyDoubleAdDay != today) game.dailyDoubleAdsLeftToday = game.dailyDoubleAdsAvailablePerDay;
    if (game.eventAdDay != today) game.eventAdsLeftToday = eventAdsAvailablePerDay;
    if (game.flyingBillDay != today) game.flyingBillsAvailableToday = flyingBills(game, now);
}

void countBankDays(Game& game, Seconds now) {
    int today = dayOfYear(now);
    int last = game.lastBankCollectDay;
    bool yesterday = last + 1 == today || (today == 1 && last >= 365);
    if (yesterday && game.lastBankAddDay != today) {
        game.bankDaysInARow++;
        game.lastBankAddDay = today;
    } else if (!yesterday && last != today) {
        game.bankDaysInARow = 1;
    }
}
