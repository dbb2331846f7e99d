/*
 * Shows progress by turning sectors about one point. goTo() drops the running tweens, asks
 * angleAt() where each sector belongs, and sets it there at once or starts a new tween. Pausing,
 * resuming and stopping all work on that same list of tweens.
 */
#include "app/loading_ring.h"

#include <algorithm>

namespace {

constexpr int sectors = 36;
constexpr double sectorAngle = 360.0 / sectors;
constexpr double sectorSize = 79;  // on a screen 768 wide
constexpr double usualWidth = 768;

}  // namespace

LoadingRing::LoadingRing(stage::Stage& stage, const stage::Ref<stage::Group>& parent, double x, double y,
                         double position)
    : View(stage), ring_(own(parent->group())), start_(position) {
    const double size = sectorSize * stage.screen().width / usualWidth;
    ring_->place(x, y);
    for (int i = 0; i < sectors; i++) {
        auto sector = ring_->picture("graphics/progressball_sector01.png", size, size);
        // Anchored at a corner, a sector swings about the ring's own point.
        sector->anchor(0, 1);
        sectors_.push_back(sector);
    }
    goTo(0, 0);
}

double LoadingRing::angleAt(int sector, double position) const {
    const double own = sector * sectorAngle;
    const bool leading = sector == sectors - 1;
    // At position 0.5 the front stands at 180 degrees: sector 10 rests at its own 100, while
    // sector 20, due at 200, still waits at 180. The last sector follows the position to the end,
    // reaching 360 and not its own 350.
    return !leading && own / 360 <= position ? own : position * 360;
}

void LoadingRing::goTo(double position, double time, bool silent) {
    stop();
    position = std::clamp(position, 0.0, 1.0);
    for (int i = 0; i < sectors; i++) {
        const double angle = angleAt(i, position);
        if (time <= 0) {
            sectors_[i]->rotation = angle;
            continue;
        }
        Act done;
        // All tweens take the same time, so one of them speaks for the whole move.
        if (i == sectors - 1 && !silent) done = [this] { completed(); };
        moves_.push_back(tween(sectors_[i], {.rotation = angle}, {.time = time}, done));
    }
}

void LoadingRing::reset() {
    stop();
    wasReset();
    goTo(start_, 0);
}

void LoadingRing::pause() {
    for (auto& move : moves_) move.pause();
    paused();
}

void LoadingRing::resume() {
    for (auto& move : moves_) move.resume();
    resumed();
}

void LoadingRing::stop() {
    for (auto& move : moves_) move.cancel();
    moves_.clear();
}
