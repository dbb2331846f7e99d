#include "game/flyers.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/calendar.h"
#include "game/daily.h"
#include "game/discoveries.h"
#include "game/economy.h"
#include "game/numbers.h"
#include "game/purse.h"
#include "game/standing.h"

namespace {

// The special ones come first: one roll of twenty, two more sides with the megaphone
constexpr int sides = 20;
constexpr int sidesWithMegaphone = 22;
constexpr int productBoxSide = 18;
constexpr int knowsSpecials = 4;  // factories; a player with a trophy knows them anyway

// Then the usual ones, by the bills that the player has: so many of `of` are bills and cash bags, the rest
// are gift boxes.
struct Odds {
    double billsBelow;
    int bills, bags, of;
};
constexpr Odds beginnersOdds{10, 3, 4, 20};
constexpr Odds odds[] = {{10, 2, 4, 16}, {20, 1, 5, 16}, {INFINITY, 1, 3, 20}};
constexpr int giftsOnly = 5;  // the first levels of every twenty are quickly done without cash

// A cash bag holds so many percent of the way to the next level; less where twenty levels come to their end
constexpr int leastShare = 10;
constexpr int mostShare = 15;
constexpr double lessAtTheEnd[levelsPerStep] = {0.4, 1, 1, 1,   1,   1,    1,    1,    1,    1,
                                                1,   1, 1, 0.8, 0.6, 0.55, 0.52, 0.48, 0.45, 0.42};

bool productBoxPossible(const Game& game, Seconds now) {
    return game.lastProductBoxDay != dayOfMonth(now) && game.prodBoxesCollectedToday < prodBoxesPerDay &&
           game.collectionPoints < mostCollectionPoints && trophiesWon(game) > 0 &&
           game.eventData.eventsSupported;
}

const Odds& oddsFor(const Game& game, Seconds now) {
    if (game.bills < beginnersOdds.billsBelow && inTheFirstDays(game, now)) return beginnersOdds;
    return *std::ranges::find_if(odds, [&game](const Odds& row) { return game.bills < row.billsBelow; });
}

Flyer drawUsual(const Game& game, Seconds now) {
    const Odds& row = oddsFor(game, now);
    const int draw = randomBetween(1, row.of);
    if (draw <= row.bills && game.flyingBillsAvailableToday > 0) return Flyer::bill;
    if (draw > row.bills + row.bags) return Flyer::giftBox;
    const int place = game.factory[game.currentFactory].factoryLevel % levelsPerStep;
    return place >= 1 && place <= giftsOnly ? Flyer::giftBox : Flyer::cashBag;
}

/** Coins from this level to the next. Where the table ends, or doesn't rise, the last step that did. */
double stepFrom(const Factory& factory) {
    const List<double>& needed = factory.levelMoneyRequirement;
    for (int level = std::min(factory.factoryLevel, maxFactoryLevel - 1); level > 0; --level)
        if (const double step = needed.get(level + 1) - needed.get(level); step > 0) return step;
    return 0;
}

}  // namespace

Flyer drawFlyer(const Game& game, Seconds now) {
    if (trophiesWon(game) > 0 || factoriesOpen(game) >= knowsSpecials) {
        const int roll = randomBetween(1, game.megaphoneOwned ? sidesWithMegaphone : sides);
        if (roll == productBoxSide && productBoxPossible(game, now)) return Flyer::productBox;
        if (roll > sides) return Flyer::megaphone;
        if (roll > productBoxSide && game.dailyDucksLeft > 0) return Flyer::duck;
    }
    return drawUsual(game, now);
}

std::optional<Task::Kind> payCatch(Game& game, Flyer flyer, double sum, Seconds now) {
    switch (flyer) {
        case Flyer::bill:
            game.bills += sum;
            countFlyingBill(game, now);
            return {};
        case Flyer::cashBag:
            earn(game, Income::harvest, sum);
            return Task::earnings;
        case Flyer::duck:
            game.dailyDucksDay = dayOfMonth(now);
            --game.dailyDucksLeft;
            ++game.achievementProgress[Task::ducks];
            return Task::ducks;
        case Flyer::giftBox:
        case Flyer::productBox:
        case Flyer::mysteryBox:
        case Flyer::megaphone:
        case Flyer::end:
            return {};
    }
    return {};
}

void countFlyingBill(Game& game, Seconds now) {
    useToday(game, game.flyingBillDay, game.flyingBillsAvailableToday, now);
}

bool drawMystery(const Game& game) {
    const int roll = randomBetween(1, 10);
    if (trophiesWon(game) > 0) return roll > 3;
    if (factoriesOpen(game) >= 4) return roll > 4;
    return factoriesOpen(game) == 3 && roll > 6;
}

double drawCashBag(const Game& game) {
    const Factory& factory = game.factory[game.currentFactory];
    const double share = randomBetween(leastShare, mostShare) / 100.0;
    const double less = lessAtTheEnd[factory.factoryLevel % levelsPerStep];
    return roundHalfUp(std::ceil(stepFrom(factory) * share) * less);
}

PowerUp drawGift() {
    const auto gifts = broughtBy(Bringer::giftBox);
    return gifts[randomBetween(1, gifts.size())];
}

PowerUp openGiftBox(Factory& factory, PowerUp drawn) {
    const auto gifts = broughtBy(Bringer::giftBox);
    const bool again = static_cast<int>(drawn) == factory.lastGiftBoxType;
    const PowerUp gift = again ? gifts[gifts.find(drawn) % gifts.size() + 1] : drawn;
    factory.lastGiftBoxType = static_cast<int>(gift);
    return gift;
}

PowerUp openMysteryBox(Game& game, PowerUp drawn) {
    if (!std::exchange(game.mysteryTutorialShown, true)) return PowerUp::rage;
    const int gifts = broughtBy(Bringer::giftBox).size();
    const auto machines = broughtBy(Bringer::shop);
    const int side = randomBetween(1, gifts + machines.size() + 1);  // the last one: bills
    return side <= gifts ? drawn : machines.get(side - gifts, PowerUp::none);
}
