// The factory at work: every 100 ms each table gets a little further, and a tap on the floor helps.
// Also who stands on the floor: the nine workers, their items and the products on their tables.
#pragma once

#include "scene/props.h"

struct Scene;

/** The piece of material on a table and how far its product has come. */
class WorkItem : public View {
  public:
    WorkItem(Scene& scene, int index, int productId);

    const int index;
    double progress = 0;
    double maxProgress = 1;
    Ref<Group> group;
    Ref<Sprite> material;

  private:
    friend class WorkLoop;
    Scene& scene_;
};

class WorkLoop : public View {
  public:
    explicit WorkLoop(Scene& scene);

    double clickPower = 1;  // what a tap on the floor adds to each table
    bool tapsEnabled = true;

    void startFactoryWork();
    void resumeFactoryWork();
    void stopCurrentFactoryWork();
    /** One step of all tables; `tap` is the extra step of a tap on the floor. */
    bool advanceWork(bool tap = false);
    bool pickUpMaterial(int slot);

    void rebuildWorkers();
    void createWorkItem(int slot, int productId);
    Ref<Sprite> createProductSprite(int slot, int productId = 0);
    /** Poses the floor anew for the selected tab. */
    void refreshFloor();
    /** Hides the workers while something covers the floor. */
    void workersShopLayout();

  private:
    Scene& scene_;
};
