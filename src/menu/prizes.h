// What flies out of the gift of the day: bills and sometimes a medal, on wings. They are the player's
// already; a tap sends each one home, every next one a tone higher.
#pragma once

#include <vector>

#include "game/daily_draw.h"
#include "scene/props.h"
#include "scene/underway.h"
#include "stage/signal.h"

struct Scene;

class Prizes : public View {
  public:
    /** From the middle of the box, which is the middle of their pattern too. */
    Prizes(Scene& scene, const Ref<Group>& parent, Point box, const Gift& gift);

    stage::Signal<> allTaken;

    struct Prize {
        Ref<Group> group;
        Ref<Sprite> leftWing, rightWing;
        Rest rest;
        bool medal = false;
        bool flown = false;  // out of the box
        bool taken = false;
    };
    std::vector<Prize> prizes;

  private:
    void create(const Ref<Group>& parent, Point box, Point place, bool medal);
    Ref<Sprite> addWing(const Prize& prize, int side);
    void hover(std::size_t number);
    void beat(std::size_t number, int way);
    void take(std::size_t number);
    void taken(bool medal);

    Scene& scene_;
    Underway underway_{scene_, Currency::bills};
    std::size_t takenCount_ = 0;
};
