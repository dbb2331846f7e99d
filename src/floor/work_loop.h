// The factory at work: every 100 ms each table gets a little further, and a tap on the floor helps.
// Also who stands on the floor: the nine workers, their material and the products on their tables.
#pragma once

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class WorkLoop : public View {
  public:
    explicit WorkLoop(Scene& scene);

    double clickPower = 1;    // what a tap on the floor adds to each table
    bool tapsEnabled = true;  // false while something covers the tables

    /** Play begins, or begins anew: with a new round, or a game from the cloud. */
    stage::Signal<> workStarted;
    /** The floor was to be refreshed while another tab, 2 to 4, covers it: whoever is on it refreshes that.
     */
    stage::Signal<int> tabRefreshed;

    void startFactoryWork();
    /** After the time away was made up for: a power-up that still runs goes on. */
    void resumeFactoryWork();
    /** Before the factory is left: nobody moves, the tables are empty. */
    void stopCurrentFactoryWork();
    /** After their tables were emptied, all who can strike again. */
    void setToWork();
    /** One step of all tables; `tap` is the extra step of a tap on the floor. */
    bool advanceWork(bool tap = false);
    bool pickUpMaterial(int slot);

    void rebuildWorkers();
    /** A new piece of material, of what the factory makes now. */
    void createWorkItem(int slot);
    /** Lies where the material lay. */
    Ref<Sprite> createProductSprite(int slot, int productId = 0);
    /** Poses the floor anew for the selected tab. */
    void refreshFloor();
    /** Hides the workers while something covers the floor. */
    void workersShopLayout();
    /** After upgrades, discoveries and power-ups. */
    void updateClickPower();

  private:
    void dressScene();
    void beginWork();
    void refreshTable(int slot);
    void showTables();
    void refreshIncidents();

    Scene& scene_;
};
