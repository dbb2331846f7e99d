// From the title picture to the first frame of play. The ring on the title picture sets the pace: each
// time it has come to its next place, the next phase begins.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class Rooms;
class WayBack;
class LoadingScreen;

class StartUp : public View {
  public:
    StartUp(Scene& scene, Rooms& rooms, WayBack& wayBack);
    ~StartUp() override;

    /** Behind the title picture: the phone has been opened. */
    void launch();
    /** At once, in the first factory: the player has chosen another game, and this is it. */
    void goOn();

    /** 0 before the game is loaded, then 1 to 5; the last one ends in play. */
    int phase() const { return phase_; }

  private:
    void bootGame();
    void takeUpGame();
    void continueLoading();
    void askForTerms();
    void startServices();
    void askForTracking();
    void startPlay();
    void firstFrame(int untilSlogan);
    void finish();
    void enter();

    Scene& scene_;
    Rooms& rooms_;
    WayBack& wayBack_;
    std::unique_ptr<LoadingScreen> loadingScreen_;  // until the first frame of play
    int phase_ = 0;
    bool newRound_ = false;  // the last game ended in the middle of a trophy's ceremony
};
