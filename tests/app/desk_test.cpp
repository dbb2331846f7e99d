// The program on a phone whose SDL sleeps as long as the game is put away, as Android's does.
#include <SDL.h>

#include "game/work.h"
#include "player.h"

namespace {

constexpr int minute = 60'000;

stage::HandClock* phoneClock;

Uint32 phoneTicks() {
    return static_cast<Uint32>(phoneClock->now());
}

void happens(Uint32 type) {
    SDL_Event event{.common = {.type = type, .timestamp = phoneTicks()}};
    SDL_PeepEvents(&event, 1, SDL_ADDEVENT, 0, 0);
}

int sleepAMinute(SDL_Event* /*event*/, int /*longest*/) {
    phoneClock->advance(minute);
    for (const auto type : {SDL_APP_WILLENTERFOREGROUND, SDL_APP_DIDENTERFOREGROUND, SDL_QUIT}) happens(type);
    return 1;
}

}  // namespace

#define SDL_GetTicks phoneTicks
#define SDL_WaitEventTimeout sleepAMinute
#define main program
#include "brontell.cpp"

namespace {

TEST(Desk, TheWholeAbsenceCounts) {
    Player player;
    player.wait(9000);
    phoneClock = &player.clock;
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    happens(SDL_APP_WILLENTERBACKGROUND);
    Desk(*player.handset).play();
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
    const Game& game = player.game();
    EXPECT_EQ(game.factory[1].workerStats[5].readyCount, tableRoom(game, 1))
        << "he had time to fill his table";
}

}  // namespace
