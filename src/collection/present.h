// A present that was earned: its box opens, what was in it spreads and floats around, and each thing is taken
// by a tap. All of it is the player's already; leaving loses nothing.
#pragma once

#include <vector>

#include "game/list.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class Present : public View {
  public:
    Present(Scene& scene, const List<int>& products);

    stage::Signal<int> taken;  // each thing, by its number
    stage::Signal<int> empty;  // all are taken; the last one. The present may end here.

    struct Thing {
        int product = 0;
        bool touched = false;
        Prop<Group> group;
    };
    std::vector<Thing> things;

  private:
    void createThing(int product);
    void open();
    void spread();
    void floatAbout();
    bool touch(Thing& thing, const Touch& touch);
    void take(Thing& thing);

    Scene& scene_;
    Ref<Box> shade_;
    Ref<Group> group_;
    Ref<Sprite> box_;
    Frames pictures_;
    bool touchEnabled_ = false;
    stage::Timer floatTimer_{stage_.schedule};
};
