// What a finger throws: a list of goods, a line of people. Tell where the finger is while it drags, and ask
// how far the thing glides on when it is let go.
//
//   fling_.begin();
//   fling_.follow(touch.y, touch.time);              // for every move
//   double on = fling_.glide(touch.time, layout.scalerY);
#pragma once

#include <cstdint>
#include <vector>

/** How long a thrown thing glides, in milliseconds; it slows down all the way. */
constexpr double glideTime = 200;

class Fling {
  public:
    void begin() { moves_.clear(); }
    void follow(double place, std::int64_t time) { moves_.push_back({place, time}); }
    /** The way that is still to go, in the finger's direction. 0 when it hardly moved, or came to rest before
       it let go. `scale` is that of the art. */
    double glide(std::int64_t now, double scale) const;

  private:
    struct Move {
        double place;
        std::int64_t time;
    };
    std::vector<Move> moves_;
};
