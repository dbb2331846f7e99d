/*
 * Lets confetti, bills and coins fall in timed waves. The constructor draws all random places
 * once; a public call then goes through begin and rain, whose timer hands one wave after another
 * to a drop method, and each piece ends in drop, which moves and fades it. Faded sprites wait in
 * resting_ for piece to use them again. All showers share one timer, one wave counter and one
 * group, so a new shower takes these over from the last. coinRainOngoing keeps show and burst out
 * until coinsEnd_ clears it.
 */
#include "rewards/confetti_rain.h"

#include <algorithm>
#include <string>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr const char* sheet = "graphics/brontell_confetti_02.png";
constexpr int scraps = 16;

// Where pieces fall, seen from the boss
constexpr int above = 256;
constexpr int below = 32;
// Coins land lower than floor confetti, which reaches at most 32 under the boss's line.
constexpr int deskFrom = 48;
constexpr int deskTo = 100;
constexpr double startUp = 32;  // over the upper edge
constexpr double burstUp = 48;
constexpr double burstSize = 0.4;
constexpr double burstTime = 500;
constexpr double fadeBefore = 100;  // milliseconds before they land

// How many waves, and how many milliseconds from one to the next
constexpr int confettiWaves = 16;
constexpr int confettiPeriod = 120;
constexpr int fullScreenPeriod = 150;
constexpr int burstPeriod = 200;
constexpr int billPeriod = 120;
// Must not exceed the number of waves drawn if no place is to be used twice in one shower.
constexpr int mostBillWaves = 49;
constexpr int coinPeriod = 80;
constexpr int coinsLie = 1000;  // when the last ones have fallen
constexpr double coinFalls = 500;
constexpr double coinLies = 1100;
// The first waves make a heap. From then on only each fifth coin stays: nobody misses those below.
constexpr std::size_t heapWaves = 3;
constexpr int onTop = 5;
constexpr int perWave = 30;  // bills or coins
constexpr int fewWaves = 5;
constexpr int leastWaves = 6;  // when there would be fewer than those few

constexpr double manyCoins = 500;
constexpr int longJoy = 6000;

// One wave for each 30: 300 gives 10, while 5 gives 0 and is raised to 6. The cap comes before the
// cast, since a double too large for an int has no defined result.
int wavesFor(double amount) {
    const int waves = static_cast<int>(std::min(amount, 1e6)) / perWave;
    return waves < fewWaves ? leastWaves : waves;
}

// Numbers wrap round the 16 pictures: 0 gives "1", 15 gives "16", 16 gives "1" again.
std::string scrap(int number) {
    return std::to_string(number % scraps + 1);
}

/** The boss watches for so many milliseconds. */
int joyOver(int billWaves) {
    // 21 waves or more give the long joy, 11 to 20 give 2000, fewer 1500.
    if (billWaves > 20) return longJoy;
    return billWaves > 10 ? 2000 : 1500;
}

}  // namespace

ConfettiRain::ConfettiRain(Scene& scene)
    : View(scene.stage),
      group(own(scene.layers.rain->group())),
      scene_(scene),
      light_(own(scene.layers.questions->group())),
      looks_(stage_.sheet(sheet)) {
    // Bill and coin join the scraps in one set of frames, so that a resting sprite can come back
    // as any of them.
    for (const char* icon : {"bill", "coin"}) looks_.add(*scene.sheets->smallIcons.find(icon));
    drawPlaces();
}

// Uses the layout as it is at construction; a later change does not move the places.
void ConfettiRain::drawPlaces() {
    const Layout& l = scene_.layout;
    const Point boss{l.screenW / 2, l.bossLineY};
    const int half = static_cast<int>(l.contentWidth / 2);
    const int bottom = static_cast<int>(l.contentHeight - boss.y);
    const auto units = [&l](int from, int to) { return randomBetween(from, to) * l.scaler; };
    for (Wave& wave : places_)
        for (Place& place : wave) {
            place.x = boss.x + randomBetween(-half, half);
            place.floorY = boss.y + randomBetween(-above, below) * l.scalerY;
            // Only the upper limit is scaled: bottom is already a distance on the screen, from the
            // boss's line to the lower edge.
            place.screenY = boss.y + randomBetween(static_cast<int>(-above * l.scalerY), bottom);
            place.coinY = boss.y + randomBetween(deskFrom, deskTo) * l.scalerY;
            place.turn = randomBetween(-180, 180);
            // Between 0.9 and 1.5 times the scaler.
            place.size = units(9, 15) / 10;
            place.startX = units(-32, 32);
            place.burst = {units(-32, 32), units(-32, 32)};
            place.burstStartX = units(-16, 16);
        }
}

/** Before whatever is open now. What opens later covers it. */
void ConfettiRain::begin() {
    // removeImmediately may have hidden the group.
    group->visible = true;
    (scene_.overlays.open() ? scene_.layers.flyers : scene_.layers.rain)->insert(group);
    // Each shower starts with the first wave again; dropCoins relies on this to know how many have
    // fallen.
    wave_ = 0;
}

// wave_ is raised before the drop method runs, so inside it the first wave counts as 1. The
// remainder keeps the index within the 50 waves drawn.
void ConfettiRain::rain(int period, int times, void (ConfettiRain::*wave)(const Wave&)) {
    rain_.every(
        period, [this, wave] { (this->*wave)(places_[wave_++ % waves]); }, times);
}

bool ConfettiRain::show(bool fullScreen) {
    if (coinRainOngoing) return false;
    begin();
    fullScreen ? rain(fullScreenPeriod, confettiWaves, &ConfettiRain::dropFullScreen)
               : rain(confettiPeriod, confettiWaves, &ConfettiRain::dropConfetti);
    return true;
}

// The first wave falls at once instead of waiting for the timer, which then brings the other 15.
// burst_ has to be set before, as dropBurst reads it.
bool ConfettiRain::burst(Point at) {
    if (coinRainOngoing) return false;
    begin();
    burst_ = at;
    dropBurst(places_[wave_++]);
    rain(burstPeriod, confettiWaves - 1, &ConfettiRain::dropBurst);
    return true;
}

void ConfettiRain::moneyRain(double bills) {
    const int count = wavesFor(bills);
    scene_.floor->boss->wakeUp();
    scene_.floor->bossAnim->talk->billRain(joyOver(count));
    begin();
    light_->toFront();
    // After begin, which has just put the group into another layer. The next shower's begin takes
    // it out of the light again.
    light_->insert(group);
    rain(billPeriod, std::min(count, mostBillWaves), &ConfettiRain::dropBills);
}

// Five coins make 6 waves, and the end comes after 80 * 7 + 1000 = 1560 ms.
void ConfettiRain::coinRain(double coins) {
    const int count = std::min(wavesFor(coins), waves);
    scene_.floor->boss->wakeUp();
    scene_.floor->bossAnim->talk->coinRain(coins >= manyCoins ? longJoy : 2500);
    begin();
    coinRainOngoing = true;
    coinsEnd_.after(coinPeriod * (count + 1) + coinsLie, [this] {
        // Cleared before the signal, so that a listener can start confetti right away.
        coinRainOngoing = false;
        coinRainEnded();
    });
    rain(coinPeriod, count, &ConfettiRain::dropCoins);
}

// coinsEnd_ keeps running: a coin rain cut short still sends coinRainEnded and clears its flag at
// the planned time.
void ConfettiRain::removeImmediately() {
    rain_.cancel();
    group->visible = false;
    group->removeChildren();
    // These sprites were children of the group just emptied; reused, they would not be seen.
    resting_.clear();
}

void ConfettiRain::dropConfetti(const Wave& wave) {
    for (int i = 0; i < pieces; ++i) dropScrap(i, wave[i], wave[i].floorY, 500);
}

void ConfettiRain::dropFullScreen(const Wave& wave) {
    // The way down can be the whole screen, hence almost twice the time.
    for (int i = 0; i < pieces; ++i) dropScrap(i, wave[i], wave[i].screenY, 960);
}

// Fading takes the last 100 ms, so a scrap is gone as it lands: with 500 it fades from 400 on.
void ConfettiRain::dropScrap(int number, const Place& p, double toY, double time) {
    drop({.piece = scrap(number),
          .from = {p.x + p.startX, -startUp * scene_.layout.scalerY},
          .to = {p.x, toY},
          .size = p.size,
          .turn = p.turn,
          .pace = {.time = time},
          .fadeAt = time - fadeBefore});
}

// All pieces start at one height above the middle of the burst and spread to their own places
// around it.
void ConfettiRain::dropBurst(const Wave& wave) {
    for (int i = 0; i < pieces; ++i) {
        const Place& p = wave[i];
        const Point to{burst_.x + p.burst.x, burst_.y + p.burst.y};
        drop({.piece = scrap(i),
              .from = {to.x + p.burstStartX, burst_.y - burstUp * scene_.layout.scalerY},
              .to = to,
              .size = burstSize * p.size,
              .turn = p.turn,
              .pace = {.time = burstTime},
              .fadeAt = burstTime - fadeBefore});
    }
}

// Uses 30 of the 40 places. Each bill sets off a millisecond after the one before. The fade ends
// at 600 and the first lands at 601, so bills vanish just before the floor.
void ConfettiRain::dropBills(const Wave& wave) {
    for (int i = 0; i < perWave; ++i) {
        const Place& p = wave[i];
        drop({.piece = "bill",
              .from = {p.x + p.startX, -startUp * scene_.layout.scalerY},
              .to = {p.x, p.floorY},
              .size = scene_.layout.scaler,
              .turn = p.turn,
              .pace = {.time = 600, .delay = i + 1.0},
              .fadeAt = 500});
    }
}

void ConfettiRain::dropCoins(const Wave& wave) {
    for (int i = 0; i < perWave; ++i) {
        const Place& p = wave[i];
        // True for all coins of the first three waves, then for numbers 0, 5, 10 and so on, 6 of
        // 30. Those fade at 1600 ms, the others on landing at 500.
        const bool stays = wave_ <= heapWaves || i % onTop == 0;
        drop({.piece = "coin",
              .from = {p.x + p.startX, -startUp * scene_.layout.scalerY},
              .to = {p.x, p.coinY},
              .size = scene_.layout.scaler,
              .turn = p.turn,
              .pace = {.time = coinFalls, .ease = Ease::inQuad},
              .fadeAt = coinFalls + (stays ? coinLies : 0),
              .fadeTime = 30});
    }
}

// Two tweens run on each sprite, one for the way and one for the fade; the end of the fade ends
// both.
void ConfettiRain::drop(const Fall& fall) {
    const auto falling = piece(fall.piece);
    falling->place(fall.from.x, fall.from.y);
    falling->scale(fall.size);
    falling->rotation = fall.turn;
    stage_.tweens.start(falling, {.x = fall.to.x, .y = fall.to.y}, fall.pace);
    stage_.tweens.start(falling, {.alpha = 0}, {.time = fall.fadeTime, .delay = fall.fadeAt},
                        [this, falling] {
                            // A move still running would drag the sprite along after piece has
                            // handed it out again, so it is cancelled before the sprite goes to
                            // rest.
                            stage_.tweens.cancel(falling);
                            falling->visible = false;
                            resting_.push_back(falling);
                        });
}

// Takes the sprite that came to rest last, or makes one when none is free. A used one comes back
// transparent and hidden, so both are reset here; drop sets place, size and turn.
Ref<Sprite> ConfettiRain::piece(const std::string& name) {
    Ref<Sprite> found;
    if (resting_.empty()) {
        found = group->sprite(looks_);
    } else {
        found = resting_.back();
        resting_.pop_back();
    }
    found->show(name);
    found->alpha = 1;
    found->visible = true;
    return found;
}
