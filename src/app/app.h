// The game, as the phone sees it: it is started, put away, taken up again and ended, and told of the back
// key and of addresses that open it.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "stage/timer.h"

namespace stage {
class Stage;
}
namespace device {
struct Device;
}
struct Game;
struct Scene;
class Rooms;
class WayBack;
class StartUp;
class Lifecycle;
class BackKey;

class App {
  public:
    App(stage::Stage& stage, device::Device& device);
    ~App();

    void suspend();
    void resume();
    void back();
    /** What the back key does before it asks to leave; Apple phones have none. False when nothing is open. */
    bool closeTopmost();
    void exit();
    void open(const std::string& url);

    Game& game() { return *game_; }
    Scene& scene() { return *scene_; }

  private:
    void build();
    void replace(const Game& other, const std::function<void(Scene&)>& then);

    stage::Stage& stage_;
    device::Device& device_;
    std::unique_ptr<Game> game_;
    std::unique_ptr<Scene> scene_;
    std::unique_ptr<Rooms> rooms_;
    std::unique_ptr<WayBack> wayBack_;
    std::unique_ptr<StartUp> startUp_;
    std::unique_ptr<Lifecycle> lifecycle_;
    std::unique_ptr<BackKey> backKey_;
    std::shared_ptr<void> heard_;
    stage::Timer replacement_;
};
