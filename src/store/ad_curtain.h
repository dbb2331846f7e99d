// What hides the game while an advertisement comes, plays and goes: the screen turns black, the music fades,
// and nothing can be touched. Afterwards the right music comes back.
#pragma once

#include <functional>

#include "scene/props.h"

struct Scene;

class AdCurtain : public View {
  public:
    /** `cover` is where others look whether the screen is hidden. */
    AdCurtain(Scene& scene, Ref<Box>& cover);
    ~AdCurtain() override { lift(); }

    /** Calls when the screen is black. */
    void fall(std::function<void()> black);
    void lift();
    /** A moment later; calls that follow each other start it once. */
    void bringMusicBack();
    void playMusic();

  private:
    Scene& scene_;
    Ref<Box>& cover_;
    Tween fade_;
    stage::Timer music_{stage_.schedule};
};
