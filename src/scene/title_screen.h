// A screen of its own below the status bar: its title, a cross to leave it by, and a patterned ground that no
// touch passes. What stands on it is its owner's; so is what the cross does. As long as it is there, nothing
// else is opened.
//
//   TitleScreen screen_{scene_, {.bar = "settings", .title = "settings", .ground = "graphics/..._01.png"}};
//   listen(screen_.crossPressed, [this] { close(); });
#pragma once

#include "game/hold.h"
#include "scene/lift.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class TitleScreen : public View {
  public:
    struct Look {
        const char* bar;               // its frame among the title bars
        const char* title;             // the key of its words
        const char* ground = nullptr;  // a tile; else its owner colours it
    };

    TitleScreen(Scene& scene, const Look& look);

    Ref<Group> group;
    Ref<Box> ground;  // from the title to the bottom of the screen
    Ref<Sprite> cross;

    stage::Signal<> crossPressed;  // and sprung back

    double top() const { return ground->y - ground->height() / 2; }
    double bottom() const { return ground->y + ground->height() / 2; }

  private:
    void createTitle(const Look& look);

    Scene& scene_;
    const Hold held_;
    const Lift statusBar_;
    Ref<Sprite> bar_;
};
