// What time it is at the event server, and whether the phone can ask it.
#pragma once

#include "scene/props.h"

struct Scene;

class NetworkTime : public View {
  public:
    explicit NetworkTime(Scene& scene);

    /** Without `force` it asks only when there is need. */
    bool checkTime(bool force = false);
    /** Follows whether there is a network. */
    void watch();

  private:
    Scene& scene_;
};
