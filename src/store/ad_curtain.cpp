/*
 * Fades a black cover in over the scene and takes it away again, with the music fading out and
 * returning by a timer. The cover's Ref belongs to somebody else and has to outlive the curtain,
 * whose destructor still lifts it.
 */
#include "store/ad_curtain.h"

#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"

namespace {

// In milliseconds
constexpr double musicFade = 150;
constexpr double fadeTime = 200;
constexpr int musicDelay = 300;

}  // namespace

AdCurtain::AdCurtain(Scene& scene, Ref<Box>& cover) : View(scene.stage), scene_(scene), cover_(cover) {}

void AdCurtain::fall(std::function<void()> black) {
    if (!cover_) cover_ = shadeIn(scene_.layers.curtain);
    stage_.audio.fadeOut(stage::Audio::musicChannel, musicFade);
    cover_->alpha = 0;
    // An earlier fall that is still fading is dropped here, and its `black` is never called.
    fade_.cancel();
    fade_ = tween(cover_, {.alpha = 1}, {.time = fadeTime}, std::move(black));
}

void AdCurtain::lift() {
    fade_.cancel();
    cover_.remove();
    cover_ = {};
}

void AdCurtain::bringMusicBack() {
    music_.after(musicDelay, [this] { playMusic(); });
}

/** Unless something else has begun meanwhile: the draw of the day, or what the video brought. */
void AdCurtain::playMusic() {
    // The gym's tune goes before that of a running power-up.
    const Game& game = scene_.game;
    if (stage_.audio.playing(stage::Audio::musicChannel)) return;
    if (inGym(game)) return scene_.sounds->playTune(Tune::training);
    if (!powerUpRuns(game)) return scene_.sounds->playTune(Tune::work);
    scene_.sounds->playTune(runningHere(game) == PowerUp::music ? Tune::musicBox : Tune::hurry);
}
