#include "store/video_ads.h"

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "game/saver.h"
#include "scene/report.h"
#include "scene/scene.h"

using device::AdEvent;

namespace {

// All in milliseconds.
constexpr int startDelay = 500;        // on Apple phones
constexpr int firstStartDelay = 2000;  // there too, when the terms were accepted a moment ago
constexpr int networkDelay = 1000;     // on Android, when there is no network yet
constexpr int firstLoadDelay = 10000;
constexpr int queryPause = 1000;  // between two questions, on Apple phones
constexpr int queryDelay = 2000;  // after a video, there too
constexpr int reloadDelay = 50;
constexpr int reloadDelayUnanswered = 2000;
constexpr int patience = 6000;  // for a word of the service, once the screen is black

// How long to wait after so many loads that failed
struct Backoff {
    int fewerThan;
    int afterFailure;
    int afterRetry;
};
constexpr Backoff backoffs[] = {{5, 7000, 7000}, {10, 15000, 22000}, {1 << 30, 30000, 45000}};

const Backoff& backoff(int failures) {
    const Backoff* step = backoffs;
    while (failures >= step->fewerThan) step++;
    return *step;
}

constexpr int reportDelay = 300;
constexpr int reportEvery = 5;  // videos, up to the fiftieth
constexpr int lastReported = 50;
constexpr const char* otherType = "interstitial";

constexpr Seconds watchedAnyway = 25;  // an Apple phone that says nothing for so long has shown the video

// An advertisement without a reward keeps its distance from the last one of either kind.
constexpr int fewOthers = 3;  // watched since the game was started
constexpr Seconds distance = 180;
constexpr Seconds longDistance = 480;

std::string optionsFor(const Game& game, device::Permitted tracking) {
    const std::string unit = "RewardedAdUnitId:" + std::string(publisher::advertising(game).startUnit);
    if (game.amazonBuild) return unit;
    if (!game.isApple) return "VideoNetwork:false,CMPEnabled:1,ImpressionReport:1," + unit;
    const bool choice = tracking == device::Permitted::yes;
    return std::string("CMPEnabled:") + (choice ? '1' : '0') + ",ImpressionReport:0,RegIOSAttr:1," + unit;
}

}  // namespace

VideoAds::VideoAds(Scene& scene) : View(scene.stage), scene_(scene), service_(scene.device.ads) {
    if (scene.game.isApple)
        scene.device.reachability.watch(whileHere([this](bool connected) { networkIs(connected); }));
    else
        lookForNetwork();
}

// The service

void VideoAds::initAds() {
    const Game& game = scene_.game;
    int delay = 0;
    if (game.isApple) {
        delay = game.ftueEulaShown ? firstStartDelay : startDelay;
    } else if (!game.amazonBuild) {
        networkConnection = scene_.device.reachability.connected();
        if (!*networkConnection || game.firstTimeStart) delay = networkDelay;
    }
    if (delay > 0)
        start_.after(delay, [this] { startService(); });
    else
        startService();
    retry_.after(firstLoadDelay, [this] { retryLoadAd(); });
}

void VideoAds::startService() {
    const Game& game = scene_.game;
    const auto tracking = scene_.device.permissions.state(device::Permission::tracking);
    service_.start(std::string(publisher::advertising(game).key), optionsFor(game, tracking),
                   !game.interstitialAdsDisabled && !game.amazonBuild,
                   whileHere([this](AdEvent event) { hear(event); }));
}

void VideoAds::hear(AdEvent event) {
    if (!ready_) ready(event);
    switch (event) {
        case AdEvent::started:
        case AdEvent::startedWithUnits:
        case AdEvent::startedWithPlacements:
            return;
        case AdEvent::ready:
        case AdEvent::notReady:
            return answered(event == AdEvent::ready);
        case AdEvent::loaded:
            if (!scene_.game.isApple && networkConnection != true) lookForNetwork();
            setAvailable(networkConnection != false);
            if (!videoAdAvailable) loadFailed();  // it is asked for again, once there is a network
            return;
        case AdEvent::loadFailed:
            return loadFailed();
        case AdEvent::rewarded:
            return rewarded();
        case AdEvent::closed:
        case AdEvent::showFailed:
            return closed();
        case AdEvent::otherClosed:
            interstitialWatchedThisSession++;
            tellMakers(otherType);
            return otherEnded();
        case AdEvent::otherFailed:
            return otherEnded();
    }
}

/** Apple's service says how videos are to be loaded; Android's may say anything first. */
void VideoAds::ready(AdEvent event) {
    const bool started = event == AdEvent::started || event == AdEvent::startedWithUnits ||
                         event == AdEvent::startedWithPlacements;
    if (scene_.game.isApple && !started) return;
    ready_ = true;
    if (!scene_.game.isApple) {
        // Its first load is due by now, and found nobody to ask.
        if (!retry_.running()) retryLoadAd();
        return;
    }
    withUnits_ = event == AdEvent::startedWithUnits;
    withPlacements_ = event == AdEvent::startedWithPlacements;
    if (othersAllowed()) service_.loadOther();
    retryLoadAd();
}

void VideoAds::networkIs(bool connected) {
    if (networkConnection == connected) return;
    networkConnection = connected;
    availabilityChanged();
}

void VideoAds::lookForNetwork() {
    scene_.device.reachability.check(whileHere([this](bool connected) { networkIs(connected); }));
}

// A video that waits

bool VideoAds::checkAdAvailability() {
    if (!videoAdAvailable) askVideo();
    return videoAdAvailable;
}

void VideoAds::askVideo() {
    if (!ready_) return;
    if (!scene_.game.isApple) lookForNetwork();
    if (networkConnection == false) return setAvailable(false);
    if (scene_.game.isApple) {
        if (queryPause_.running()) return;
        queryPause_.after(queryPause, [] {});
    }
    service_.askVideo();
}

void VideoAds::answered(bool waits) {
    if (waits) failedLoads_ = 0;
    const bool available = waits && networkConnection != false;
    if (available) retry_.cancel();
    setAvailable(available);
}

void VideoAds::setAvailable(bool available) {
    if (videoAdAvailable == available) return;
    videoAdAvailable = available;
    availabilityChanged();
}

void VideoAds::loadVideo() {
    const auto& ours = publisher::advertising(scene_.game);
    const bool old = scene_.game.isApple && scene_.device.profile.systemVersion.starts_with('8');
    if (withPlacements_)
        service_.loadVideo(std::string(ours.placement));
    else if (withUnits_ || !scene_.game.isApple)
        service_.loadVideo(std::string(old ? publisher::oldAppleUnit : ours.unit));
    else
        service_.loadVideo();
}

void VideoAds::retryLoadAd() {
    if (!ready_ || videoAdAvailable) return;
    if (!scene_.game.isApple) lookForNetwork();
    loadVideo();
    retry_.after(backoff(++failedLoads_).afterRetry, [this] { retryLoadAd(); });
}

void VideoAds::loadFailed() {
    retry_.after(backoff(++failedLoads_).afterFailure, [this] { retryLoadAd(); });
    availabilityChanged();
}

// Watching one

void VideoAds::showVideoAd(VideoWish wish) {
    if (wish_) {  // two fingers pressed two buttons
        if (wish.cancel) after(1, std::move(wish.cancel));
        return;
    }
    wish_ = std::move(wish);
    playing_ = earned_ = false;
    otherPatience_.cancel();
    curtain_.fall([this] {
        playing_ = startVideo();
        patience_.after(patience, [this] { giveUpWaiting(); });
    });
}

bool VideoAds::startVideo() {
    if (!videoAdAvailable) return false;
    stage_.audio.stop(0);
    late_.reset();
    setAvailable(false);
    if (scene_.game.isApple) scene_.timers.workTimer.pause();
    videoAdStartTime = scene_.now();
    service_.showVideo();
    return true;
}

void VideoAds::rewarded() {
    if (playing_) {
        earned_ = true;
    } else if (late_) {
        const auto wish = std::move(*late_);
        late_.reset();
        pay(wish);
    }
}

/** Also tells of a video that couldn't be shown. One that was given up before has nothing to settle. */
void VideoAds::closed() {
    if (playing_) {
        lift();
        if (!earned_ && withUnits_) late_ = wish_;
        settle(earned_);
    }
    if (scene_.game.isApple)
        query_.after(queryDelay, [this] { askVideo(); });
    else
        askVideo();
    if (videoAdAvailable) return;
    if (scene_.game.isApple)
        retry_.after(reloadDelay, [this] { retryLoadAd(); });
    else
        loadVideo();
}

/** The service has said nothing. Android's players get the benefit of the doubt. */
void VideoAds::giveUpWaiting() {
    const bool seen = playing_ && (earned_ || scene_.now() - *videoAdStartTime > watchedAnyway);
    lift();
    if (!videoAdAvailable) {
        if (scene_.game.isApple)
            retry_.after(reloadDelayUnanswered, [this] { retryLoadAd(); });
        else
            loadVideo();
    }
    settle(!scene_.game.isApple || seen);
    checkAdAvailability();
}

void VideoAds::settle(bool earned) {
    const auto wish = std::move(*wish_);
    wish_.reset();
    playing_ = earned_ = false;
    if (earned) return pay(wish);
    if (wish.cancel) wish.cancel();
}

/** Nobody watches a video twice for one reward: it is on the disk before anything else happens. */
void VideoAds::pay(const VideoWish& wish) {
    wish.reward();
    scene_.saver->saveNow();
    tellMakers(wish.videoAdType);
}

/** The makers follow what is watched, where they follow anything. */
void VideoAds::tellMakers(const std::string& type) {
    Game& game = scene_.game;
    if (!game.attributionEnabled) return;
    const bool paid = type != otherType;
    if (paid) game.videoAdsWatchedTotal++;
    report_.after(reportDelay, [this, type, paid] {
        report(scene_, Milestone{"ad_watched", "adType:" + type});
        if (!paid && !scene_.game.isApple) report(scene_, PlayerAction{"videos", "showVideoAd", type});
        const int watched = scene_.game.videoAdsWatchedTotal;
        if (paid && watched % reportEvery == 0 && watched <= lastReported)
            report(scene_, Milestone{"videos_watched_" + std::to_string(watched)});
    });
}

void VideoAds::lift() {
    patience_.cancel();
    otherPatience_.cancel();
    curtain_.lift();
    curtain_.bringMusicBack();
    if (scene_.game.isApple) scene_.timers.workTimer.resume();
}

// Advertisements without a reward

/** Whoever has ever bought bills sees none. */
bool VideoAds::othersAllowed() const {
    return !scene_.game.interstitialAdsDisabled && scene_.game.iapData.iapBillsPurchased <= 0;
}

bool VideoAds::showInterstitialAd() {
    if (!othersAllowed() || wish_ || fullScreenBlackRect) return true;
    const Seconds wait = interstitialWatchedThisSession < fewOthers ? distance : longDistance;
    if (videoAdStartTime && scene_.now() - *videoAdStartTime < wait) return true;
    if (!service_.otherLoaded()) return true;
    curtain_.fall([this] { startOther(); });
    return false;
}

void VideoAds::startOther() {
    otherPatience_.after(patience, [this] { lift(); });
    stage_.audio.stop(0);
    if (!service_.otherLoaded()) return;
    videoAdStartTime = scene_.now();
    if (scene_.game.isApple) scene_.timers.workTimer.pause();
    service_.showOther();
}

void VideoAds::otherEnded() {
    if (othersAllowed()) service_.loadOther();
    if (!wish_) lift();
}
