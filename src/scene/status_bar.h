// The bar at the top: coins, bills, the arrows to the other factories, the factory's level, and the
// power-up that runs.
#pragma once

#include <optional>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class StatusBar : public View {
  public:
    explicit StatusBar(Scene& scene);

    Ref<Group> group;
    Ref<Group> bg;
    Ref<Sprite> bg1;
    Ref<Sprite> bg2;  // its middle panel: others place themselves by it
    Ref<Sprite> bg3;
    Ref<Sprite> bill;  // where bills fly to
    Prop<Text> billCount;
    Ref<Sprite> billPlusButton;
    Ref<Sprite> coin;
    Prop<Text> moneyCount;
    Prop<Sprite> factoryButton;
    Prop<Sprite> leftButton;  // "arrowoff", "arrowon"
    Prop<Sprite> rightButton;
    Prop<Sprite> energyBar;  // the level's fill

    stage::Signal<> billShopWanted;  // the plus beside the bills
    stage::Signal<> earningsWanted;  // the factory button: what all factories made, or the event's

    void updateMoneyCount(bool pop = false);
    /** `shown` stands for the real number while bills are still on their way. */
    void updateBillCount(bool noPop = false, std::optional<double> shown = {});
    void updateProgressBar();
    void animateProgressBarLevelUp(bool showLevel = false);
    void stopProgressBarGlow();
    void updateIconVisibility(bool popArrows = false);
    void setupFactoryButton();
    /** Dresses the bar for the current factory. */
    void changeTheme();

    /** The power-up bar; while it shows, a power-up runs in this factory. */
    bool powerUpShown() const;
    void showPowerUp(double shareLeft, int secondsLeft);
    void hidePowerUp();
    void startGlow();
    void stopGlow();

  private:
    Scene& scene_;
};
