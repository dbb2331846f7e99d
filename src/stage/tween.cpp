/*
 * Keeps one shared Run for each tween and writes its values straight into the object's fields.
 * Tweens owns the runs, while a Tween holds only a weak pointer, so its calls do nothing once the
 * run is dropped. advance() measures time from the clock, reads the start values when the delay
 * has passed, writes the fields and then drops what is over. show() writes values for another
 * moment through the same list of changes.
 */
#include "stage/tween.h"

#include <algorithm>
#include <cmath>

namespace stage {

double eased(Ease ease, double share) {
    // At 0 the power alone would give 2^-10, about 0.001, so zero is set apart.
    const auto inExpo = [](double s) { return s <= 0 ? 0 : std::exp2(10 * (s - 1)); };
    if (share <= 0) return 0;
    if (share >= 1) return 1;
    const double rest = 1 - share;
    switch (ease) {
        case Ease::linear:
            return share;
        case Ease::inQuad:
            return share * share;
        case Ease::outQuad:
            return 1 - rest * rest;
        case Ease::inOutQuad:
            // Both halves meet at 0.5: a share of 0.25 gives 0.125, one of 0.75 gives 1 - 2 *
            // 0.0625 = 0.875.
            return share < 0.5 ? 2 * share * share : 1 - 2 * rest * rest;
        case Ease::inExpo:
            return inExpo(share);
        case Ease::outExpo:
            return 1 - inExpo(rest);
    }
    return share;
}

struct Tween::Run {
    struct Change {
        // Points into `object`, which the run's shared pointer keeps alive.
        double* field;
        double from;
        double to;
    };

    const Clock& clock;
    std::shared_ptr<Object> object;
    Goal goal;
    Pace pace;
    Tweens::Done done;
    std::int64_t started;         // moved on by each pause
    std::int64_t pausedAt = -1;   // -1 while it runs
    std::vector<Change> changes;  // filled when it begins, after its delay
    bool begun = false;
    bool over = false;

    void pause() {
        if (pausedAt < 0) pausedAt = clock.now();
    }

    // Started at 1000, paused at 1300 and resumed at 1500, it counts from 1200: 300 ms have
    // passed, as before the pause.
    void resume() {
        if (pausedAt >= 0) started += clock.now() - pausedAt;
        pausedAt = -1;
    }

    void readStart() {
        changes.clear();
        const auto change = [this](double& field, std::optional<double> to) {
            // With `by`, a field at 10 and a goal of 5 end at 15, else at 5.
            if (to) changes.push_back({&field, field, pace.by ? field + *to : *to});
        };
        change(object->x, goal.x);
        change(object->y, goal.y);
        change(object->scaleX, goal.scaleX);
        change(object->scaleY, goal.scaleY);
        change(object->rotation, goal.rotation);
        change(object->alpha, goal.alpha);
        if (auto* picture = dynamic_cast<Picture*>(object.get())) change(picture->ownWidth, goal.ownWidth);
        if (auto* box = dynamic_cast<Box*>(object.get())) {
            change(box->ownWidth, goal.ownWidth);
            change(box->fillX, goal.fillX);
            change(box->fillY, goal.fillY);
            change(box->fillRotation, goal.fillRotation);
        }
    }

    void advance() {
        if (object->removed()) over = true;
        const auto moved = static_cast<double>(clock.now() - started) - pace.delay;
        // What is started within a frame begins with the next one.
        if (over || pausedAt >= 0 || clock.now() == started || moved < 0) return;
        if (!std::exchange(begun, true)) readStart();

        over = moved >= pace.time;
        show(moved);
        // `done` is taken out before the call, and `over` already stands, so running() is false
        // inside it.
        if (over && done) std::exchange(done, {})();
    }

    void show(double moved) const {
        const bool there = moved >= pace.time;
        const double share = there ? 1 : eased(pace.ease, moved / pace.time);
        // The end is written as `to` itself, since the sum could miss it by a rounding error.
        for (const auto& [field, from, to] : changes) *field = there ? to : from + (to - from) * share;
    }
};

void Tween::cancel() {
    if (const auto run = run_.lock()) run->over = true;
}

void Tween::pause() {
    if (const auto run = run_.lock()) run->pause();
}

void Tween::resume() {
    if (const auto run = run_.lock()) run->resume();
}

bool Tween::running() const {
    const auto run = run_.lock();
    return run && !run->over && !run->object->removed();
}

Tween Tweens::start(const Ref<Object>& object, const Goal& goal, const Pace& pace, Done done) {
    Tween tween;
    if (!object) return tween;
    const auto run = std::make_shared<Tween::Run>(
        Tween::Run{clock_, object.shared(), goal, pace, std::move(done), clock_.now()});
    runs_.push_back(run);
    tween.run_ = run;
    return tween;
}

void Tweens::cancel(const Ref<Object>& object) {
    // Only marks the runs; the list stays intact for an advance() that may be going through it.
    for (const auto& run : runs_)
        if (run->object == object.shared()) run->over = true;
}

void Tweens::advance() {
    // Goes through a copy, because `done` may start tweens and so make the list grow.
    for (const auto& run : std::vector(runs_)) run->advance();
    std::erase_if(runs_, [](const auto& run) { return run->over; });
}

void Tweens::show(std::int64_t ahead) const {
    for (const auto& run : runs_) {
        const double moved = static_cast<double>(clock_.now() + ahead - run->started) - run->pace.delay;
        if (run->over || run->pausedAt >= 0 || run->object->removed()) continue;
        if (!run->begun && ahead == 0) {  // it may begin elsewhere
            run->show(0);
            // A preview has read these start values early. Dropping them, after the fields are put
            // back, lets the tween read fresh ones when it begins; so show(0) has to come before
            // the next advance().
            run->changes.clear();
        } else if (moved >= 0) {
            if (run->changes.empty()) run->readStart();
            run->show(moved);
        }
    }
}

int Tweens::count() const {
    // Delayed and paused runs count too.
    return static_cast<int>(std::ranges::count(runs_, false, &Tween::Run::over));
}

}  // namespace stage
