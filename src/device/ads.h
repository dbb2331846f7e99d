// Advertisements that fill the screen: videos that the player watches for a reward, and others. While
// one is shown the game stands still. One listener hears all that happens.
#pragma once

#include <functional>
#include <string>

#include "device/alerts.h"

namespace device {

enum class AdEvent {
    // The service is ready for work. Apple's runs on one of three networks: videos of the second are asked
    // for by their unit, those of the third by their placement.
    started,
    startedWithUnits,
    startedWithPlacements,
    ready,  // answers `askVideo`
    notReady,
    loaded,
    loadFailed,
    rewarded,  // the player has seen enough; with units it may come after the end
    closed,
    showFailed,
    otherClosed,  // these two: an advertisement without a reward
    otherFailed,
};

class Ads {
  public:
    using Listener = std::function<void(AdEvent)>;

    virtual ~Ads() = default;
    /** By which advertisers know this phone; empty where its owner doesn't want to be known. */
    virtual std::string phoneId() const = 0;
    /** `options` are those of the service that sells the advertisements; `others`: the game also shows some
        without a reward. */
    virtual void start(const std::string& key, const std::string& options, bool others,
                       Listener listener) = 0;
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

/** Has videos of a few seconds that show nothing. */
class LocalAds : public Ads {
  public:
    LocalAds(Turns& turns, Alerts& alerts) : turns_(turns), alerts_(alerts) {}

    bool fails = false;         // nothing can be loaded, or shown
    bool impatient = false;     // the player closes the video before its end
    bool speechless = false;    // nothing is told of a video that is shown
    bool late = false;          // the reward is told after the end
    std::int64_t slowness = 0;  // milliseconds until it is ready for work
    AdEvent network = AdEvent::started;
    std::string id;  // of the phone

    /** The game stands still meanwhile. */
    bool showing() const { return showing_; }

    std::string phoneId() const override { return id; }
    void start(const std::string& key, const std::string& options, bool others, Listener listener) override;
    void loadVideo(const std::string& unit = {}) override;
    void askVideo() override;
    void showVideo() override;
    void loadOther() override;
    bool otherLoaded() const override { return otherLoaded_; }
    void showOther() override;
    bool choiceNeeded() const override { return true; }
    void showChoice() override;

  private:
    void tell(AdEvent event, std::int64_t milliseconds = 0);
    void hear(AdEvent event);

    Turns& turns_;
    Alerts& alerts_;
    Listener listener_;
    bool videoLoaded_ = false;
    bool otherLoaded_ = false;
    bool showing_ = false;
};

}  // namespace device
