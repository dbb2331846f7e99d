// What one room tells and another must hear. The ties of each room have a file of their own (tie_shop.cpp);
// they hold as long as the rooms do.
#pragma once

#include "scene/scene.h"

class Ties : public View {
  public:
    explicit Ties(Scene& scene) : View(scene.stage), scene_(scene) {}
    /** Once all rooms are furnished. */
    void tie() {
        tieShop();
        tieMenu();
        tieEvents();
        tieStore();
        tieRewards();
        tieCollection();
        tieOffice();
        tieCloud();
        tieGym();
    }

  private:
    void tieShop();
    void tieMenu();
    void tieEvents();
    void tieStore();
    void tieRewards();
    void tieCollection();
    void tieOffice();
    void tieCloud();
    void tieAchievements();
    void tieGym();

    Scene& scene_;
};
