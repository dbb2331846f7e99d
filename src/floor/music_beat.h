// Music makes everybody work ten times as fast: a box in the status bar beats, notes fly out of it, and all
// heads nod. It plays as long as this lives.
#pragma once

#include "scene/props.h"

struct Scene;

class MusicBeat : public View {
  public:
    explicit MusicBeat(Scene& scene);
    ~MusicBeat() override;

  private:
    void beat();
    void pulse();
    void blowNote();

    Scene& scene_;
    bool down_ = false;  // the heads
    int nextFlight_ = 1;
    std::size_t nextNote_ = 1;
};
