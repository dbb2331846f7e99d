// What a power-up looks and sounds like, and what it does to the factory on screen: people hurry in uniform
// or to the beat, the boss drinks coffee, rages or shouts. All of it is gone again when it stops.
#pragma once

#include <memory>
#include <string>

#include "game/boosts.h"
#include "scene/props.h"
#include "scene/sounds.h"

struct Scene;
class MotivatorTaps;
class MusicBeat;
class PowerUpEffects;

struct PowerUpLook {
    PowerUp type;
    const char* title;    // in a present
    const char* icon;     // what there is more of
    const char* picture;  // on the status bar; none: each factory has its own
    const char* prize;    // the large one, in a present; the same
    Tune tune;
    void (PowerUpEffects::*begin)();
    void (PowerUpEffects::*end)();
};

class PowerUpEffects : public View {
  public:
    explicit PowerUpEffects(Scene& scene);
    ~PowerUpEffects() override;

    static const PowerUpLook& lookOf(PowerUp type);
    /** What a factory of this set has instead of one for all: "7-2". */
    static std::string pictureIn(int set, PowerUp type);

    /** Everybody is awake now. What is on already begins anew. */
    void begin(PowerUp type);
    void stop();
    /** The motivator is over, also when nobody saw it: the boxing glove taps again if it did before. */
    void wakeGlove();

  private:
    static const PowerUpLook looks[];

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
