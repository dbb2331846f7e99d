// The way into the gym and back. The screen grows dark; when it is bright again, the player stands in the
// gym, and the factory works on unseen until they return.
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "game/hold.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class GymDoor : public View {
  public:
    explicit GymDoor(Scene& scene);

    /** Builds the gym, which lasts until the player leaves it. As long as nobody tells how, there is none,
       and the door stays shut. */
    std::function<std::unique_ptr<View>()> buildGym;
    stage::Signal<> entered;  // what falls or flies in the factory stays there

    void enterGym();
    /** False when there is no way back now; the player stays in the gym then. */
    bool returnFromGym();

  private:
    void goIn();
    bool leaveFactory();

    Scene& scene_;
    std::unique_ptr<View> gym_;
    Ref<Box> darkness_;
    std::optional<Hold> entering_;
};
