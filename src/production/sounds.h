// The game's sounds and tunes by what they are for.
#pragma once

#include <array>

#include "stage/sound.h"

struct Scene;

class Sounds {
  public:
    explicit Sounds(Scene& scene);

    bool hqAudio = true;  // the 48 kHz set
    bool soundsLoaded = false;
    int backgroundMusicChannel = 0;

    stage::SoundRef titleMusic;
    stage::SoundRef gymMusic;
    stage::SoundRef powerupMusic;
    stage::SoundRef powerupMusic2;
    stage::SoundRef powerupMusic3;
    stage::SoundRef lotteryMusic;
    std::array<stage::SoundRef, 10> powerUpSounds;  // counted from 1
    stage::SoundRef whooshSound;
    stage::SoundRef cashSound;
    stage::SoundRef switchSound;
    stage::SoundRef levelUpSound;
    stage::SoundRef blingSound;
    stage::SoundRef blingSound2;
    stage::SoundRef cameraSound;
    stage::SoundRef balloonPop1;
    stage::SoundRef firekick3;
    stage::SoundRef ice1;
    stage::SoundRef lotterySound1;
    stage::SoundRef lotterySound2;

    void loadSounds();
    void play(const stage::SoundRef& sound);
    void startBackgroundMusic();
    /** Music and effects at the volumes that the player set. */
    void updateVolumes();

  private:
    Scene& scene_;
};
