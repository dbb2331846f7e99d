// The next trophy on its stand before the desk. It is dark, and fills up with colour from below as the
// factories of the round rise. Once all are won, the last one stays there in its colours.
#pragma once

#include "game/trophy.h"
#include "office/room.h"

/** Some trophies are low. They are drawn in the middle of their frames. */
double trophyHeight(int trophy);
/** The bright edges around them, by their numbers. */
Frames trophyRims(stage::Stage& stage);

class TrophyStand : public View {
  public:
    TrophyStand(Scene& scene, const Room& room, const TrophyGoal& goal);

    Prop<Group> trophy;

    /** Sinks below the screen, and comes back. */
    void hide();
    void show();
    /** The player looks at it: it bumps and shines. */
    void choose();
    void leave() { chosen_ = false; }

    // The ceremony
    static constexpr double presentDown = 200;  // below the desk's edge
    /** The trophy alone, below the desk, where it throbs. */
    void present();
    void stopThrobbing();
    /** The following one comes in from the left, on its stand. */
    void bringNext(int number);

  private:
    void createTrophy(const Room& room);
    void showTrophy(int number);
    double standing(double height) const;
    void createStand(const Room& room, const TrophyGoal& goal);
    void tick(int place, TrophyGoal::State state, bool others);
    void fill();
    void finishFill();
    void glow();
    void throb();
    void slide(double down, bool visible);

    Scene& scene_;
    const double share_;   // of the levels
    const double height_;  // of the window that fills up
    const double away_;
    const double aside_;
    Prop<Group> stand_;
    Prop<Sprite> rim_;
    Prop<Sprite> dark_;
    Prop<Clip> window_;
    Prop<Sprite> bright_;
    Ref<Group> numbers_;
    stage::Timer glowStart_{stage_.schedule};
    bool chosen_ = false;
};
