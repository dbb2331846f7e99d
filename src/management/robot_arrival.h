// A boot kicks somebody who has learned everything out of the factory, and a robot falls into his place.
// All of it is settled before it begins; here it is only seen, and until he has landed nothing else opens.
#pragma once

#include "game/hold.h"
#include "scene/lift.h"
#include "scene/props.h"

struct Scene;
class WorkerCard;

class RobotArrival : public View {
  public:
    RobotArrival(Scene& scene, WorkerCard& card, Act landed);
    ~RobotArrival() override;

    /** The person can still be seen. */
    bool personShown() const { return personShown_; }

  private:
    void kick();
    void fly();
    void fall();

    Scene& scene_;
    const Hold held_;
    WorkerCard& card_;
    const Lift above_;  // the others
    Act landed_;
    const Lift statusBar_;  // one flies out behind it, and the other drops in
    Ref<Sprite> boot_;
    bool personShown_ = true;
};
