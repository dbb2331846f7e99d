// The head of the employee of the day in its frame, with his rosette.
#pragma once

#include "floor/face.h"
#include "scene/props.h"

struct Scene;
struct WorkerStats;

class Portrait {
  public:
    Portrait() = default;
    /** `rosette` is its place, seen from the middle of the frame. */
    Portrait(Scene& scene, const Ref<Group>& parent, Point rosette);

    Ref<Group> group;

    void show(const WorkerStats& who);
    /** The rosette lies in the frame and waits for somebody. */
    void showNobody();
    /** After the workers' sheets changed; it must be shown anew then. */
    void renew() { face_.renew(); }

  private:
    Face face_;
    Prop<Sprite> rosette_;
    Point worn_;
};
