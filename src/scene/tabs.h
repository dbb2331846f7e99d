// The four tabs at the bottom (floor, workers, shop, menu) and their badges.
#pragma once

#include <array>

#include "scene/props.h"

struct Scene;

class Tabs : public View {
  public:
    explicit Tabs(Scene& scene);

    Ref<Group> group;
    std::array<Ref<Object>, 5> tabs;  // counted from 1
    Ref<Sprite> shopNotification;     // badge of the workers' tab
    Ref<Sprite> shopNotification2;    // badge of the shop's tab
    Ref<Sprite> menuNotification;

    /** Lights the tab and darkens the others. */
    void show(int tab);
    void resetTouchListeners();
    void updateRoundCompleteNotification();
    void updateMenuButton();
    void updatePurchaseNotifications();
    void setupFactoryIconSprites();
    void bringNavigationToFront();
    /** All four back to their resting size. */
    void rest();

  private:
    Scene& scene_;
};
