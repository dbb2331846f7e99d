// The ring on the title picture: 36 sectors that fan out as the game loads.
#pragma once

#include <vector>

#include "stage/view.h"

class LoadingRing : public stage::View {
  public:
    LoadingRing(stage::Stage& stage, const stage::Ref<stage::Group>& parent, double x, double y,
                double position = 0);

    /** The end of a move that takes time, unless it was silent or another one took its place. */
    stage::Signal<> completed;
    stage::Signal<> wasReset;
    stage::Signal<> paused;
    stage::Signal<> resumed;

    /** `position` runs from 0 to 1. A move without time is done at once, and silent. */
    void goTo(double position, double time = 200, bool silent = false);
    void reset();
    void pause();
    void resume();

  private:
    double angleAt(int sector, double position) const;
    void stop();

    stage::Ref<stage::Group> ring_;
    std::vector<stage::Ref<stage::Picture>> sectors_;
    std::vector<stage::Tween> moves_;
    double start_;
};
