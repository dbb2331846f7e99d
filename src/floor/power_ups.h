// Things that make a factory fly for a few seconds: uniforms, the desk toy, music, coffee, rage,
// the motivator and the megaphone. One at a time in each factory; while its factory isn't on screen its
// time runs on. In the end the boss takes all that lies on the tables.
#pragma once

#include <memory>

#include "game/boosts.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class PowerUpEffects;

/** How the player came by it. */
struct PowerUpTerms {
    double doubler = 1;    // 3 when a bill or a video tripled it
    double additions = 1;  // 2 with extra time
    bool free = false;     // a gift: the boss needs no rest after it
};

class PowerUps : public View {
  public:
    explicit PowerUps(Scene& scene);
    ~PowerUps() override;

    Ref<Group> button;  // in the status bar, with the picture of what runs
    Ref<Sprite> image;

    /** One is about to begin: what explains something gives way. */
    stage::Signal<> beginning;
    /** One has begun or ended on screen: what can't be done meanwhile looks different now. */
    stage::Signal<> changed;

    void createPowerUpItems();
    /** What ran before ends. */
    void startPowerUp(PowerUp type, const PowerUpTerms& terms = {});
    /** False when another one runs, or none. */
    bool endPowerUp(PowerUp type);
    /** The bar and its button, as long as something runs here; once a second by itself. */
    void showPowerUpBar();
    /** Takes the effect away before the factory is left; its time runs on. */
    void pausePowerUps();
    void resumePowerUps();
    /** Rage and motivator end where they are left for good. What was made stays on the tables. */
    void leaveMachines();

  private:
    Factory& factory() const;
    void restAfter(PowerUp type, bool rested);
    void endUnseen();

    Scene& scene_;
    std::unique_ptr<PowerUpEffects> effects_;
    PowerUp told_ = PowerUp::none;  // with the last `changed`
    stage::Timer tick_{stage_.schedule};
};
