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
    /** For what happens on the floor, perhaps by itself: it isn't heard behind a solo. */
    void playOnFloor(const stage::SoundRef& sound);
    /** Every button's: `.sound = scene_.sounds->click` */
    const std::function<void()> click = [this] { play(switchSound); };

    /** The tune of the place where the player is. It goes round until another one comes, and waits for the
       end of a solo. The work tune goes on where it was, all others begin anew. */
    void playTune(Tune tune);
    /** Once more, after a silence. */
    void playRoomTune();
    /** The same a moment later, unless it plays by then; calls that follow each other start it once. */
    void startBackgroundMusic();
    /** The work tune's next note is its first. */
    void rewind();
    /** Tunes and effects at the volumes that the player set. */
    void updateVolumes();

  private:
    friend class Solo;
    void begin(Tune tune);

    Scene& scene_;
    const bool fine_;           // the set at 48 kHz
    stage::SoundRef workTune_;  // it knows where it was stopped
    Tune room_ = Tune::work;
    int solos_ = 0;
};

/** A screen that brings music of its own is heard alone, from silence to silence. */
class Solo {
  public:
    Solo(Sounds& sounds, Tune tune);
    ~Solo();
    Solo(const Solo&) = delete;

  private:
    Sounds& sounds_;
};
