#include "scene/fling.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::size_t looksBack = 4;  // moves
constexpr std::int64_t rest = 100;    // milliseconds after which the finger lay still
constexpr double speedUp = 2;
constexpr double fastest = 60;
constexpr double wayPerSpeed = 0.3;

}  // namespace

double Fling::glide(std::int64_t now, double scale) const {
    if (moves_.size() <= looksBack || now - moves_.back().time > rest) return 0;
    const Move& last = moves_.back();
    const Move& before = moves_[moves_.size() - 1 - looksBack];
    const double way = last.place - before.place;
    if (way == 0) return 0;

    // A device may tell several moves at once: that is as fast as it gets.
    const auto time = static_cast<double>(last.time - before.time);
    const double most = fastest * scale;
    const double speed = time > 0 ? std::min(speedUp * std::abs(way / time), most) : most;
    return way * speed * wayPerSpeed;
}
