// The advertisements that the game shows: videos that pay, and now and then one that doesn't. It sees to it
// that a video waits whenever somebody may ask for one, tries again ever more patiently while none can be
// had, and settles every wish once, whatever the service says or forgets to say.
#pragma once

#include "scene/game_ads.h"
#include "store/ad_curtain.h"

namespace device {
class Ads;
enum class AdEvent;
}  // namespace device
struct Scene;

class VideoAds : public View, public GameAds {
  public:
    explicit VideoAds(Scene& scene);

    void initAds() override;
    bool checkAdAvailability() override;
    void showVideoAd(VideoWish wish) override;
    bool showInterstitialAd() override;
    void delayedMusicResume() override { curtain_.playMusic(); }

    int interstitialWatchedThisSession = 0;

  private:
    void startService();
    void hear(device::AdEvent event);
    void ready(device::AdEvent event);
    void networkIs(bool connected);
    void lookForNetwork();

    void askVideo();
    void answered(bool waits);
    void loadVideo();
    void retryLoadAd();
    void loadFailed();
    void setAvailable(bool available);

    bool startVideo();
    void rewarded();
    void closed();
    void giveUpWaiting();
    void settle(bool earned);
    void pay(const VideoWish& wish);
    void tellMakers(const std::string& type);
    void lift();

    bool othersAllowed() const;
    void startOther();
    void otherEnded();

    Scene& scene_;
    device::Ads& service_;
    AdCurtain curtain_{scene_, fullScreenBlackRect};

    bool ready_ = false;      // the service has said something
    bool withUnits_ = false;  // videos are asked for by their unit, and rewards may come late
    bool withPlacements_ = false;
    int failedLoads_ = 0;

    std::optional<VideoWish> wish_;  // asked for, and not settled
    bool playing_ = false;           // its video was started
    bool earned_ = false;
    std::optional<VideoWish> late_;  // its video ended without a reward, which may still come

    stage::Timer start_{stage_.schedule};
    stage::Timer retry_{stage_.schedule};
    stage::Timer queryPause_{stage_.schedule};
    stage::Timer query_{stage_.schedule};
    stage::Timer patience_{stage_.schedule};
    stage::Timer report_{stage_.schedule};
    stage::Timer otherPatience_{stage_.schedule};
};
