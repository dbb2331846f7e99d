// What the player hears, by what it is for: short effects, and one tune at a time behind them. Phones whose
// speaker likes 48 kHz get the finer of two sets. The player switches tunes and effects off on their own.
#pragma once

#include <array>
#include <functional>

#include "stage/sound.h"

struct Scene;

enum class Tune {
    work,
    hurry,     // a power-up
    rage,      // a wild one
    musicBox,  // a beat lasts 400 ms
    training,  // in the gym
    draw,      // before a gift box is picked
    fanfare    // for a trophy, once
};

class Sounds {
  public:
    explicit Sounds(Scene& scene);

    stage::SoundRef switchSound;                    // a button
    stage::SoundRef cashSound;                      // coins and bills come in
    stage::SoundRef blingSound;                     // it worked
    stage::SoundRef blingSound2;                    // it worked even better
    stage::SoundRef levelUpSound;                   // a factory rises
    std::array<stage::SoundRef, 10> powerUpSounds;  // counted from 1, each higher than the last
    stage::SoundRef whooshSound;                    // paper flies past
    stage::SoundRef cameraSound;
    stage::SoundRef balloonPop1;    // a bubble of the wrap
    stage::SoundRef firekick3;      // the glove hits the boss
    stage::SoundRef ice1;           // ice cracks
    stage::SoundRef lotterySound1;  // the picked gift box shakes for four seconds
    stage::SoundRef lotterySound2;  // and opens

    void loadSounds();
    void play(const stage::SoundRef& sound);
    /** Every button's: `.sound = scene_.sounds->click` */
    const std::function<void()> click = [this] { play(switchSound); };

    /** Goes round until another tune comes. The work tune goes on where it was, all others begin anew. */
    void playTune(Tune tune);
    /** The tune of the place where the player is: the factory or the gym. */
    void playRoomTune();
    /** Silence, and a moment later the room's tune; calls that follow each other start it once. */
    void startBackgroundMusic();
    /** Tunes and effects at the volumes that the player set. */
    void updateVolumes();

  private:
    Scene& scene_;
    const bool fine_;           // the set at 48 kHz
    stage::SoundRef workTune_;  // it knows where it was stopped
};
