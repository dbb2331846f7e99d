#include "game/event_link.h"

LinkNews newsAfterLink(const Game& game) {
    const bool news = game.eventData.eventState == "waiting" || game.isBeta;
    if (game.achievementProgress[Task::trophies] > 0) return news ? LinkNews::startsSoon : LinkNews::none;
    return game.lastActiveFactory > 1 && !game.specialFontEnabled ? LinkNews::needsTrophy : LinkNews::none;
}
