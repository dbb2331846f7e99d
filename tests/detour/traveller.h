// A player of many weeks, with rich factories full of people. He knows his way to every room and out of every
// dialog, and finds it by touches, as anybody does.
#pragma once

#include <functional>

#include "player.h"

class Traveller : public Player {
  public:
    Traveller();

    /** Wiped off and opened again: a new game, made from what was saved. */
    void startAnew();
    /** Whatever moved a moment ago stands still. */
    void settle() { wait(1500); }

    /** Of the factory, or of the gym while he is there. */
    void tapTab(int tab);
    void turnTo(int tab);
    /** `meanwhile` happens before he lets go. */
    void drag(double by, const std::function<void()>& meanwhile = {});

    /** These close what lies on top. */
    void tapCross();
    void pressBack();
};

/** Something that he does, by its name. */
struct Way {
    const char* name;
    void (*go)(Traveller& player);
};
inline void PrintTo(const Way& way, std::ostream* to) {
    *to << way.name;
}
