// A factory grows by the coins that it has earned: the boss cheers, the bar shines, there is a new product to
// make. At the end of every twenty levels it waits for its upgrade.
#pragma once

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class Levels : public View {
  public:
    explicit Levels(Scene& scene);

    /** This factory has reached another level. */
    stage::Signal<int> levelReached;
    /** A good moment to ask the player what the game is worth to him. */
    stage::Signal<> ratingWanted;

    /** After the factory has earned something: it may rise, which is celebrated and saved. In any case
        everybody on the floor goes back to work; the harvest relies on it. What the coin rain brings isn't
        stopped by the ends of twenty levels: `throughEnds`. */
    void checkLevelUp(int factory, bool throughEnds = false);
    /** The same for a factory whose coins still fly to the player: it rises at once, by so many levels, and
        tells of them when they land. */
    int rise(int factory, bool throughEnds = false);
    void tell(int factory, int gained);
    /** Its upgrade was bought: the next twenty levels begin, with empty tables. */
    void upgradeFactoryNow(int factory);

  private:
    void ring();
    void celebrate(int factory);
    void reportLevel(int factory);
    void askForRatingLater(int factory, int gained);

    Scene& scene_;
    stage::Timer rung_{stage_.schedule};
};
