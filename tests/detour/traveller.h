// A player of many weeks, with rich factories full of people. He knows his way to every room and out of every
// dialog, and finds it by touches, as anybody does.
#pragma once

#include <functional>
#include <optional>

#include "line.h"
#include "player.h"

class Traveller : public Player {
  public:
    Traveller();

    /** With the factories that he had at first. */
    void startOver();
    /** Nothing of its own will come up in the next hour. */
    void clearDiary();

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

    void enterEvent();
    void enterGym();

    /** How long the servers of the world leave him waiting when he is back, in milliseconds. */
    using Answers = std::optional<int>;
    static constexpr Answers atOnce = 0;
    static constexpr Answers never{};  // there is no network
    /** Then waits until whatever came of it is on the screen. */
    void callAway(std::int64_t seconds, Answers answers);
    /** Comes back after a few seconds, and puts it away again before much can have happened. */
    void glance(Answers answers);
    /** There is a network again, and the game has found it. */
    void reconnect();

  private:
    void leave(std::int64_t seconds, Answers answers);

    Line* line_ = nullptr;
};

/** Something that he does, by its name. */
struct Way {
    const char* name;
    void (*go)(Traveller& player);
};
inline void PrintTo(const Way& way, std::ostream* to) {
    *to << way.name;
}
