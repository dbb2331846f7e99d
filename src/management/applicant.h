// Somebody who waits in the rain for a job, with his level below him. He stands in the dark and is sad, until
// the lamp shines on him. A clone waits in a tube.
#pragma once

#include "floor/figure.h"
#include "game/hiring.h"
#include "scene/label.h"
#include "scene/props.h"

struct Scene;

class Applicant {
  public:
    Applicant(Scene& scene, const Ref<Group>& line, const Candidate& who, Point place);

    const Candidate who;
    Ref<Group> group;

    void wait();
    void stepIntoLight();
    /** The ground opens under him. */
    void lookDown();
    void hideLevel() { level_->visible = false; }
    /** Good, or better than others: the boss is glad to see him. */
    bool promising() const;

  private:
    void createTube();
    void createBonus();

    Scene& scene_;
    Ref<Group> shaded_;  // all that is dark while he waits
    Figure figure_;
    Ref<Sprite> level_;
    Ref<Object> bonus_;  // what he is worth more than others
    Label new_;          // the player has never met him
};
