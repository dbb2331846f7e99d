// Sees to it that the copy in the player's account doesn't grow old: some seconds after the game was taken up
// again it asks for a new one, if one is due.
#pragma once

#include "scene/props.h"

struct Scene;

class AutoUpload : public View {
  public:
    explicit AutoUpload(Scene& scene);

    /** Calls that follow each other ask once. */
    void check();

  private:
    bool due() const;

    Scene& scene_;
    stage::Timer asks_{stage_.schedule};
};
