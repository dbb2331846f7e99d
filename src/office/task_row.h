// One of the seven tasks: what it is about, how far the player is, and a tick that pays when its goal is
// reached.
#pragma once

#include <array>

#include "game/tasks.h"
#include "scene/props.h"

struct Scene;

class TaskRow : public View {
  public:
    /** `y` is its middle. */
    TaskRow(Scene& scene, const Ref<Group>& parent, int task, double y, double height);

    const int task;
    Ref<Sprite> collectButton;

    void refresh();
    bool rewardAvailable() const { return state_.rewardAvailable; }
    /** The bills rise out of their disc; then the next goal is shown. */
    void celebrate(Act done);

  private:
    Ref<Box> area(const Bounds& edges, double corner, Colour colour);
    Ref<Sprite> picture(const Frames& frames, const char* name, Point place, double size);
    void createGround(double height);
    void createIcon(const Frames& pieces);
    void createWords();
    void createBar(const Frames& pieces);
    void turnRays();

    Scene& scene_;
    TaskState state_;
    Ref<Group> group_;
    const double side_;    // from its middle to its edges
    double barWidth_ = 0;  // when it is full
    Ref<Box> bar_;
    Ref<Sprite> disc_;
    std::array<Prop<Sprite>, 5> bills_;  // from the lowest up
    Prop<Text> progress_;
    Ref<Sprite> rays_;
};
