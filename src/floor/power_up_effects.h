// What a power-up does to the factory on screen: people hurry in uniform or to the beat, the boss drinks
// coffee, rages or shouts. All of it is gone again when it stops.
#pragma once

#include <memory>

#include "game/boosts.h"
#include "scene/props.h"

struct Scene;
class MotivatorTaps;
class MusicBeat;

class PowerUpEffects : public View {
  public:
    explicit PowerUpEffects(Scene& scene);
    ~PowerUpEffects() override;

    /** Everybody is awake now. What is on already begins anew. */
    void begin(PowerUp type);
    void stop();
    /** The motivator is over, also when nobody saw it: the boxing glove taps again if it did before. */
    void wakeGlove();
    /** Nothing acts, and no glove waits for its end. */
    void startAnew();

  private:
    struct Effect;
    static const Effect effects[];

    void wakeEverybody();

    // Those that end as they begin show what acts now.
    void changeClothes();
    void setOutToy();
    void putAwayToy();
    void startMusic();
    void stopMusic();
    void changeHands();
    void enrage();
    void calmDown();
    void holdFloor();
    void letFloorGo();
    void shout();
    void fallSilent();

    Scene& scene_;
    PowerUp on_ = PowerUp::none;  // what is to be seen
    std::unique_ptr<MusicBeat> beat_;
    std::unique_ptr<MotivatorTaps> taps_;
    bool gloveRests_ = false;  // until the motivator is over
    stage::Timer shouts_{stage_.schedule};
};
