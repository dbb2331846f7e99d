#include "store/older_video_ads.h"

#include <utility>

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "game/saver.h"
#include "scene/scene.h"

using device::AdEvent;

namespace {

// All in milliseconds.
constexpr int closeDelay = 4000;
constexpr int firstLook = 45000;
constexpr int nextLook = 60000;

/** Whoever doesn't want to be known is a user like any other. */
std::string optionsFor(const device::Ads& service) {
    const std::string id = service.phoneId();
    return "UserId:" + (id.empty() ? "userId" : id);
}

}  // namespace

OlderVideoAds::OlderVideoAds(Scene& scene) : View(scene.stage), scene_(scene), service_(scene.device.ads) {
    service_.start(std::string(publisher::olderKey(scene.game)), optionsFor(service_), false,
                   whileHere([this](AdEvent event) { hear(event); }));
    checkAdAvailability();
    lookUntilFound(firstLook);
}

void OlderVideoAds::lookUntilFound(int milliseconds) {
    look_.after(milliseconds, [this] {
        if (oneAdReceived_) return;
        checkAdAvailability();
        lookUntilFound(nextLook);
    });
}

bool OlderVideoAds::checkAdAvailability() {
    scene_.device.reachability.check(whileHere([this](bool connected) { networkIs(connected); }));
    if (!videoAdAvailable && networkConnection != false) service_.loadVideo();
    return videoAdAvailable;
}

void OlderVideoAds::networkIs(bool connected) {
    if (networkConnection == connected) return;
    networkConnection = connected;
    if (!connected) videoAdAvailable = false;
    availabilityChanged();
}

void OlderVideoAds::hear(AdEvent event) {
    if (event == AdEvent::loaded || event == AdEvent::ready) {
        setAvailable(scene_.game.isApple || networkConnection != false);
    } else if (event == AdEvent::loadFailed || event == AdEvent::notReady) {
        // An Apple phone that has found a video once can be trusted to have it still.
        if (!scene_.game.isApple || !oneAdReceived_) setAvailable(false);
    } else if (event == AdEvent::closed || event == AdEvent::showFailed) {
        closed();
    }
}

void OlderVideoAds::setAvailable(bool available) {
    oneAdReceived_ = oneAdReceived_ || available;
    if (videoAdAvailable == available) return;
    videoAdAvailable = available;
    availabilityChanged();
}

void OlderVideoAds::showVideoAd(VideoWish wish) {
    if (wish_) {
        if (wish.cancel) after(1, std::move(wish.cancel));
        return;
    }
    wish_ = std::move(wish);
    curtain_.fall([this] { startVideo(); });
}

void OlderVideoAds::startVideo() {
    if (!videoAdAvailable) return closed();
    stage_.audio.stop(0);
    paid_ = false;
    setAvailable(false);
    videoAdStartTime = scene_.now();
    close_.after(closeDelay, [this] { closed(); });
    service_.showVideo();
}

void OlderVideoAds::closed() {
    close_.cancel();
    if (!wish_) return;
    curtain_.lift();
    curtain_.bringMusicBack();
    pay();
    checkAdAvailability();
}

/** Energy drinks came later: it has nothing to say about them. Apple's players are paid for a video that
    can't be shown only as long as the last one has paid nothing. */
void OlderVideoAds::pay() {
    const auto wish = std::move(*wish_);
    wish_.reset();
    const bool again = std::exchange(paid_, true) && scene_.game.isApple;
    if (!again && wish.videoAdType != "energydrink") {
        wish.reward();
        scene_.saver->saveNow();
    } else if (wish.cancel) {
        wish.cancel();
    }
}
