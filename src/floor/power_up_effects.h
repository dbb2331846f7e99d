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

  private:
    struct Effect;
    static const Effect effects[];

    void wakeEverybody();
    /** So many times as fast as the boss's taps. */
    void hurry(double times);
    void slowDown();

    void putOnUniforms();
    void takeOffUniforms();
    void setOutToy();
    void putAwayToy();
    void startMusic();
    void stopMusic();
    void takeMug();
    void emptyMug();
    void enrage();
    void calmDown();
    void holdFloor();
    void letFloorGo();
    void shout();
    void fallSilent();

    Scene& scene_;
    PowerUp on_ = PowerUp::none;
    std::unique_ptr<MusicBeat> beat_;
    std::unique_ptr<MotivatorTaps> taps_;
    bool gloveRests_ = false;  // until the motivator is over
};
