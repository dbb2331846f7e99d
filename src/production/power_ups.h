// Seven things that make a factory fly for a few seconds: uniforms, the desk toy, music, coffee, rage,
// the motivator and the megaphone. One at a time in each factory.
#pragma once

#include "scene/props.h"

struct Scene;

enum class PowerUp {
    none = 0,
    speed = 1,
    profit = 2,
    music = 3,
    mug = 4,
    rage = 5,
    motivator = 6,
    megaphone = 7
};

class PowerUps : public View {
  public:
    explicit PowerUps(Scene& scene);

    Ref<Group> button;  // in the status bar, with the picture of what runs
    Ref<Sprite> image;

    void createPowerUpItems();
    void startPowerUp(PowerUp type, int doubler = 1);
    bool endPowerUp(PowerUp type);
    void updatePowerupLevelBonus(PowerUp type);
    /** The tick, once a second. */
    void showPowerUpBar();
    void hidePowerUpBar();
    /** Takes the effect away before the factory is left; its time runs on. */
    void pausePowerUps();
    void resumePowerUps(bool withHarvest = false);

  private:
    Scene& scene_;
};
