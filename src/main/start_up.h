// From the title picture to the first frame of play. The ring on the title picture sets the pace: each
// time it has come to its next place, the next phase begins.
#pragma once

#include "scene/props.h"

struct Scene;

class StartUp : public View {
  public:
    explicit StartUp(Scene& scene);

    /** 0 before the game is loaded, then 1 to 5; the last one ends in play. */
    int phase() const { return phase_; }

  private:
    void bootGame();
    void continueLoading();
    void askForTerms();
    void startServices();
    void startPlay();
    void startSession();
    void firstFrame();
    void finish();

    Scene& scene_;
    int phase_ = 0;
};
