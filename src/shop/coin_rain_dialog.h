// Bills become coins: a shower or a storm of them, and the factory on screen rises. The first shower is free;
// the storm waits behind a padlock until then.
#pragma once

#include <array>
#include <memory>
#include <optional>

#include "game/coin_rain.h"
#include "scene/lift.h"
#include "scene/panel.h"
#include "scene/price_button.h"
#include "stage/signal.h"

class CoinRainDialog : public View {
  public:
    explicit CoinRainDialog(Scene& scene);

    stage::Signal<> closeWanted;
    stage::Signal<CoinRain> taken;  // it is paid and the player's; the dialog is gone after that
    stage::Signal<> billsShort;

    Panel panel;
    std::array<std::unique_ptr<PriceButton>, 3> buttons;  // counted from 1, as the kinds of rain are

  private:
    void letBossWatch();
    void createHeadline();
    void createOffer(CoinRain rain);
    void createLevel(const RainOffer& offer, double middle);
    void createCoins(CoinRain rain, const RainOffer& offer, double middle);
    void sell(CoinRain rain, const RainOffer& offer, double middle);

    Scene& scene_;
    std::optional<Lift> boss_;       // he looks on
    std::optional<Lift> talk_;       // and is glad of bills that are bought
    std::optional<Lift> statusBar_;  // the player sees what he has
};
