/*
 * Picks the answer to an opened link: without trophies needsTrophy or none, with them startsSoon
 * or none; trophyBought silences both.
 */
#include "game/event_link.h"
#include "game/standing.h"

LinkNews newsAfterLink(const Game& game) {
    if (game.trophyBought) return LinkNews::none;  // nothing disturbs its ceremony
    const bool news = game.eventData.eventState == EventState::waiting || game.isBeta;
    if (trophiesWon(game) > 0) return news ? LinkNews::startsSoon : LinkNews::none;
    return factoriesOpen(game) > 1 && !game.specialFontEnabled ? LinkNews::needsTrophy : LinkNews::none;
}
