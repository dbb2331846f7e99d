// The bar at the top: coins, bills, the arrows to the other factories, the factory's level, and the
// power-up that runs. What a notch leaves of the screen above belongs to it.
//
// It follows the game by itself, and what lies over the floor. Coins and bills that still fly towards it are
// held back, see underway.h. A bill more or less makes their number pop, coins only do when asked.
#pragma once

#include <optional>
#include <vector>

#include "game/purse.h"
#include "scene/placing.h"
#include "stage/signal.h"

struct Scene;
class Underway;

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
    Ref<Text> levelCount;

    stage::Signal<> billShopWanted;      // the plus beside the bills
    stage::Signal<int> neighbourWanted;  // an arrow: -1 the previous factory, 1 the next
    stage::Signal<> earningsWanted;      // the factory button: what all factories made, or the event's

    std::vector<Underway*> underway;  // what flies here
    double growth = 0;                // coins among it that lift the factory's level

    /** Many came at once, or too few are there. */
    void popCoins();
    /** Shows the bills as they are by now, without a pop. */
    void settleBills();
    void animateProgressBarLevelUp(bool showLevel = false);
    void stopProgressBarGlow();
    /** They lead further than before. */
    void popArrows();
    void setupFactoryButton();
    /** Dresses the bar for the current factory. */
    void changeTheme();

    // The power-up bar, in the place of the arrows
    bool powerUpShown() const;
    void showPowerUp(double shareLeft, int secondsLeft);
    void hidePowerUp();
    void startGlow();
    void stopGlow();

  private:
    void clearForGym();
    void createStrip();
    void createPanels();
    void createPowerUpBar();
    void createCounts();
    void createLevelBar();
    void createArrows();
    Ref<Sprite> addArrow(bool right);
    /** A touch that the bar leaves to the floor. */
    bool passes() const;
    void pop(Prop<Sprite>& button);
    void goToNeighbour(bool right);
    /** What the player has, without what is underway. */
    double arrived(Currency currency) const;
    void followPurse();
    void followScreens();
    void placeBillPlusButton();
    void pulseOutline();
    void pulseGlow();
    void endLevelUp();
    /** The outline shines on while an upgrade is due. */
    void restOutline();

    Scene& scene_;
    const Placing drawn_{scene_};
    Ref<Sprite> bg2glow_;
    Ref<Sprite> progressBarBg_;
    Ref<Sprite> progressBarFg_;
    Prop<Sprite> progressBarOutline_;
    Ref<Sprite> lightningIcon_;

    Ref<Group> powerUpGroup_;
    Prop<Sprite> powerUpFill_;
    Ref<Sprite> powerUpOutline_;
    Ref<Text> powerUpTime_;

    Tween glow_;
    Tween glowOutline_;
    std::optional<double> coinsShown_;
    std::optional<double> billsShown_;
    stage::Timer levelUpEnd_{stage_.schedule};
    bool levelHidden_ = false;  // while the bar pulses for a new level
};
