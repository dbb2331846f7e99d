// The phone puts the game away and takes it up again. Away, the game is saved and stands still; back, the
// factory has worked on, a new day may have begun, and whatever was open finds its place again.
#pragma once

#include <optional>
#include <string>

#include "game/game.h"
#include "scene/props.h"

struct Scene;
class WayBack;

class Lifecycle : public View {
  public:
    Lifecycle(Scene& scene, WayBack& wayBack);

    void suspend();
    void resume();
    /** Nothing is saved after this. */
    void exit();
    void open(const std::string& url);

    /** Settles the factory on screen and what waits to be set, and writes the game to the disk. */
    void keep();

  private:
    bool playing() const;

    Scene& scene_;
    WayBack& wayBack_;
    stage::Timer audioResumer_{stage_.schedule};
    std::optional<Seconds> putAway_;
    std::optional<std::string> openedBy_;  // while it was put away
};
