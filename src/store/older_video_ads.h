// The older way to show videos that pay, for a service that sells nothing else and is known to forget the end
// of a video: whoever asked for one is paid at the latest a moment after it began. It can stand in for
// VideoAds at any time:
//
//   scene.gameAds = std::make_unique<OlderVideoAds>(scene);
#pragma once

#include "scene/game_ads.h"
#include "store/ad_curtain.h"

namespace device {
class Ads;
enum class AdEvent;
}  // namespace device
struct Scene;

class OlderVideoAds : public View, public GameAds {
  public:
    explicit OlderVideoAds(Scene& scene);

    bool checkAdAvailability() override;
    void showVideoAd(VideoWish wish) override;
    /** It has none. */
    bool showInterstitialAd() override { return true; }
    void delayedMusicResume() override { curtain_.playMusic(); }

  private:
    void networkIs(bool connected);
    void hear(device::AdEvent event);
    void lookUntilFound(int milliseconds);
    void setAvailable(bool available);
    void startVideo();
    void closed();
    void pay();

    Scene& scene_;
    device::Ads& service_;
    AdCurtain curtain_{scene_, fullScreenBlackRect};
    bool oneAdReceived_ = false;
    std::optional<VideoWish> wish_;
    bool paid_ = false;  // since the last video began
    stage::Timer close_{stage_.schedule};
    stage::Timer look_{stage_.schedule};
};
