#include "game/purse.h"
#include "game/standing.h"

namespace {

template <class AnyGame>
auto& purse(AnyGame& game, Currency currency) {
    switch (currency) {
        case Currency::coins:
            return game.money;
        case Currency::eventCoins:
            return game.money2;
        case Currency::bills:
            break;
    }
    return game.bills;
}

}  // namespace

Currency coinsOf(const Game& game) {
    return inEvent(game) ? Currency::eventCoins : Currency::coins;
}

double inPurse(const Game& game, Currency currency) {
    return purse(game, currency);
}

bool affords(const Game& game, const Price& price) {
    return inPurse(game, price.currency) >= price.amount;
}

bool pay(Game& game, const Price& price) {
    if (!affords(game, price)) return false;
    purse(game, price.currency) -= price.amount;
    return true;
}
