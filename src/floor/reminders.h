// Tells the player who is away that the factory waits, and brings every countdown up to date.
#pragma once

#include "scene/props.h"

struct Scene;

class Reminders : public View {
  public:
    explicit Reminders(Scene& scene);

    /** Sets them all anew, counted from now; takes them back if the player wants none. */
    void enableNotification();
    /** So that they are right at once, not only with the next second. What has run out ends. */
    void updateTimeCounters();

  private:
    Scene& scene_;
};
