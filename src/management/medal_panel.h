// What floats beside the boss on the workers' tab: a medal that waits for whoever deserves it, and three
// robots that stand for all nine, to be improved at once.
//
// A tap on the medal darkens the tab; whoever has none yet stands in the light, and the one who is tapped
// gets it.
#pragma once

#include <array>
#include <list>
#include <optional>

#include "floor/face.h"
#include "game/hold.h"
#include "scene/lift.h"
#include "scene/props.h"

struct Scene;

class MedalPanel : public View {
  public:
    MedalPanel(Scene& scene, const Ref<Group>& parent);

    Prop<Group> group;

    void refresh();
    /** All robots at once, while that can be paid; the medal makes room for them. */
    void offerRobots();
    void slide(bool in);
    /** The one who was tapped gets the medal. */
    void award(int slot);
    /** Nobody gets it now; it goes on waiting. */
    void closeDialog();
    /** What isn't paid yet won't be: the player goes to another factory. */
    void settle();
    bool shown() const { return group->visible; }
    /** After the workers' sheets changed. */
    void updateSprites();

  private:
    void takePlace();
    void createMedal();
    void createRobots();
    void tapMedal();
    void openDialog();
    void bob();
    void land(int slot);
    void pressRobots();
    void upgradeRobots();

    Scene& scene_;
    Prop<Group> medal_;
    Prop<Sprite> picture_;
    Ref<Picture> shadow_;
    Ref<Sprite> cross_;
    Ref<Box> shade_;
    std::optional<Lift> cards_;  // while somebody is chosen
    std::list<Lift> lit_;        // who deserves it
    std::optional<Hold> held_;
    stage::Timer justOpened_{stage_.schedule};
    bool awarding_ = false;

    Prop<Group> robots_;
    std::array<Face, 3> heads_;
    Ref<Text> price_;
    Ref<Sprite> coin_;
    bool buying_ = false;
};
