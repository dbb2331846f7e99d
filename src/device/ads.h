// Advertisements that fill the screen: videos that the player watches for a reward, and others. While
// one is shown the game stands still. One listener hears all that happens.
#pragma once

#include <functional>
#include <string>

#include "device/turns.h"

namespace device {

enum class AdEvent {
    started,  // the service is ready for work
    ready,    // answers `askVideo`
    notReady,
    loaded,
    loadFailed,
    rewarded,  // the player has seen enough; comes before the end
    closed,
    showFailed,
    otherClosed,  // these two: an advertisement without a reward
    otherFailed,
};

class Ads {
  public:
    using Listener = std::function<void(AdEvent)>;

    virtual ~Ads() = default;
    /** `options` are those of the service that sells the advertisements. */
    virtual void start(const std::string& key, const std::string& options, Listener listener) = 0;
    virtual void loadVideo(const std::string& unit = {}) = 0;
    virtual void askVideo() = 0;
    virtual void showVideo() = 0;
    virtual void loadOther() = 0;
    virtual bool otherLoaded() const = 0;
    virtual void showOther() = 0;
    /** Must the player be offered the choice what advertisers may know? */
    virtual bool choiceNeeded() const = 0;
    virtual void showChoice() = 0;
};

}  // namespace device
