// Videos that pay: a room asks for one, and hears whether the player has earned what it promised.
//
//   scene_.gameAds->showVideoAd({.videoAdType = "powerup", .reward = [this] { triple(); },
//                                .cancel = whileHere([this] { showButtons(); })});
//
// The answer always comes after the call, at the earliest in the next frame. The screen is covered and the
// music silent until then; both come back by themselves.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game/game.h"
#include "scene/props.h"
#include "stage/signal.h"

/** What a video is watched for. `reward` is called once at most, and must pay at once and save, whatever has
    become of the view that asked. `cancel` is called when the video ended without it, never after it; where
    the news of a watched video come late, a reward may still follow. */
struct VideoWish {
    std::string videoAdType;  // "shoptv", "eventdouble", "dailydouble", "powerup", "eotd", "energydrink"
    std::function<void()> reward;
    std::function<void()> cancel = {};
};

class GameAds {
  public:
    virtual ~GameAds() = default;

    bool videoAdAvailable = false;          // a video waits: buttons that ask for one are shown
    std::optional<bool> networkConnection;  // no answer yet; while a video is loading, buttons may say so
    stage::Signal<> availabilityChanged;    // of a video or of the network, and when one couldn't be loaded
    Ref<Box> fullScreenBlackRect;           // covers the game while an advertisement comes, plays and goes
    std::optional<Seconds> videoAdStartTime;

    /** Starts the service that brings them, once the scene stands. */
    virtual void initAds() {}
    /** Asks whether a video is ready; the answer changes `videoAdAvailable`. True when there is one already.
     */
    virtual bool checkAdAvailability() = 0;
    virtual void showVideoAd(VideoWish wish) = 0;
    /** An advertisement without a reward, where the game has any. True when none is shown. */
    virtual bool showInterstitialAd() = 0;
    /** The right music for what is on screen, after a silence. */
    virtual void delayedMusicResume() = 0;
};
