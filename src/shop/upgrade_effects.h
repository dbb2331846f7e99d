// What the floor shows of an upgrade, at once: new tools in all hands, golden robots, the boss's better desk,
// a machine that starts. The state has changed before; here it becomes visible.
#pragma once

#include "game/boosts.h"
#include "game/shop_rows.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class UpgradeEffects : public View {
  public:
    explicit UpgradeEffects(Scene& scene);

    stage::Signal<int> factoryOpened;  // its number
    stage::Signal<> robotsGilded;      // after the workers' sheets changed
    stage::Signal<> tablesStrengthened;
    stage::Signal<> megaphoneBought;  // it flies in at once

    /** `before` is the row as it was when it was tapped. */
    void show(Upgrade upgrade, const ShopRow& before);
    /** Shows what came another way: in a bundle from the store, with a game from the cloud. */
    void catchUp();
    /** The building site has become a factory. */
    void showNewFactory();

  private:
    void reportFactory();
    void showBuilding();
    void showTools();
    void showClicker();
    void showGoldenRobots();
    void showStrongTables();
    void startMachine(PowerUp type);
    void letSomebodyResign();

    Scene& scene_;
    double tools_;  // what the floor shows
    int clicker_;
};
