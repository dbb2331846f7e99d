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

  private:
    Scene& scene_;
};
