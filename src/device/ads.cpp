/*
 * Plays the part of an advertisement service with timers alone. Requests set or check flags, and
 * their events come on a later turn through hear, which passes them to the one listener. A video
 * or other advertisement must be loaded before it is shown, and showing it uses it up.
 */
#include "device/ads.h"

namespace device {

namespace {

// In milliseconds.
constexpr std::int64_t loading = 1000;
constexpr std::int64_t watching = 3000;  // until the reward is earned
constexpr std::int64_t closing = 300;

}  // namespace

void LocalAds::start(const std::string&, const std::string&, bool others, Listener listener) {
    listener_ = std::move(listener);
    if (others) loadOther();
    tell(network, slowness);
}

void LocalAds::loadVideo(const std::string&) {
    turns_.later(
        [this] {
            videoLoaded_ = !fails;
            hear(videoLoaded_ ? AdEvent::loaded : AdEvent::loadFailed);
        },
        loading);
}

void LocalAds::askVideo() {
    tell(videoLoaded_ && !fails ? AdEvent::ready : AdEvent::notReady);
}

void LocalAds::showVideo() {
    if (!videoLoaded_ || fails) return tell(AdEvent::showFailed);
    videoLoaded_ = false;
    showing_ = true;
    // No event will come to clear the flag, so a timer does it after 3300 ms.
    if (speechless) return turns_.later([this] { showing_ = false; }, watching + closing);
    // The closing is told at 3300 ms; an ordinary reward comes at 3000, a late one at 3600.
    if (!impatient) tell(AdEvent::rewarded, late ? watching + 2 * closing : watching);
    tell(AdEvent::closed, watching + closing);
}

void LocalAds::loadOther() {
    turns_.later([this] { otherLoaded_ = !fails; }, loading);
}

void LocalAds::showOther() {
    if (!otherLoaded_ || fails) return tell(AdEvent::otherFailed);
    otherLoaded_ = false;
    showing_ = true;
    tell(AdEvent::otherClosed, watching);
}

void LocalAds::showChoice() {
    alerts_.show({.title = "Your data",
                  .text = "May advertisers know what you like?",
                  .buttons = {"Agree", "Don't agree"}});
}

void LocalAds::tell(AdEvent event, std::int64_t milliseconds) {
    turns_.later([this, event] { hear(event); }, milliseconds);
}

void LocalAds::hear(AdEvent event) {
    // Cleared before the listener runs, so that it already finds the screen free.
    if (event == AdEvent::closed || event == AdEvent::otherClosed) showing_ = false;
    if (listener_) listener_(event);
}

}  // namespace device
