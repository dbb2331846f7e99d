// From the title picture to the first frame of play. The ring on the title picture sets the pace: each
// time it has come to its next place, the next phase begins.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class Rooms;
class LoadingScreen;

class StartUp : public View {
  public:
    StartUp(Scene& scene, Rooms& rooms);
    ~StartUp() override;

    /** 0 before the game is loaded, then 1 to 5; the last one ends in play. */
    int phase() const { return phase_; }

  private:
    void bootGame();
    void continueLoading();
    void askForTerms();
    void startServices();
    void askForTracking();
    void startPlay();
    void startSession();
    void firstFrame();
    void finish();

    Scene& scene_;
    Rooms& rooms_;
    std::unique_ptr<LoadingScreen> loadingScreen_;  // until the first frame of play
    int phase_ = 0;
    bool newRound_ = false;  // the last game ended in the middle of a trophy's ceremony
};
