// Tells the player who is away that the factory waits, and brings every countdown up to date.
#pragma once

#include "scene/props.h"

struct Scene;

class Reminders : public View {
  public:
    explicit Reminders(Scene& scene);

    void enableNotification();
    void updateTimeCounters();

  private:
    Scene& scene_;
};
