// The way back into the game, whatever the player was doing when he left it. One list of steps, from top to
// bottom: what time it is, which questions are over, what was made meanwhile, and what there is to see now.
//
// In the event's factory the list rests until its server has told the time, or isn't reached. A start takes
// the same steps while the title picture is shown.
#pragma once

#include <memory>

#include "game/game.h"
#include "scene/props.h"

struct Scene;

class WayBack : public View {
  public:
    explicit WayBack(Scene& scene);

    /** The phone was in his pocket for so long. */
    void take(Seconds pocketed);

    // The steps
    void tellTime(Seconds pocketed = 0);
    void catchUp();
    enum class Server { notNeeded, answered, silent };
    void tellNews(Seconds away, Server server = Server::notNeeded);

  private:
    bool staysInGym(Seconds pocketed);
    void checkNetwork();
    bool waitsForServer();
    void goOn(Server server);
    void tidyUp();

    Scene& scene_;
    Seconds away_ = 0;  // since a factory was last on screen
    std::shared_ptr<void> serverAnswers_;
    stage::Timer uploadCheck_{stage_.schedule};
};
