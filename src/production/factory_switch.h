// From one factory to another: the old one goes on unseen, the new one shows what it did meanwhile.
#pragma once

#include "scene/props.h"

struct Scene;

struct ChangeFactory {
    int prevFactory = 1;
    int nextFactory = 1;
    bool noAutoclickAnim = false;
};

class FactorySwitch : public View {
  public:
    explicit FactorySwitch(Scene& scene);

    bool changeFactory(const ChangeFactory& change);
    void refreshFactoryView();
    void changeFactoryTextures();
    void updateFactoryMultiplier();
    void updateBossSleep();

    /** Keeps what stands on the floor in the factory's record. */
    void storeFactoryState();
    /** Pays the factory on screen for the time since its state was stored. */
    void applyOfflineProgress();

  private:
    Scene& scene_;
};
