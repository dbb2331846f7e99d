// From one factory to another: the old one goes on unseen, the new one shows what it did meanwhile. The
// floor, its people and the boss are the same for all; here they are dressed for the factory on screen.
#pragma once

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class FactorySwitch : public View {
  public:
    explicit FactorySwitch(Scene& scene);

    /** What flies over the floor goes with it; the state is still the old factory's. */
    stage::Signal<> leaving;
    /** Another factory is on screen: who shows something of it shows it anew. */
    stage::Signal<> entered;

    /** The factory on screen may be asked for, too: then all of it is shown anew. `noAutoclickAnim` lets the
        boxing glove tap on as if nothing had happened. False when nobody may leave now. */
    bool changeFactory(int factory, bool noAutoclickAnim = false);
    /** -1 to the previous one, 1 to the next; never to the event's. */
    bool changeToNeighbour(int towards);
    /** The half of it before the way, and the half after it. Only open factories can be entered; what lies
        beyond them leads to the last one. */
    void leaveFactory();
    void enterFactory(int factory, bool noAutoclickAnim = false);

    /** Dresses floor, people and boss for the factory on screen. */
    void refreshFactoryView();
    /** Its colours, its tiles, its furniture. */
    void changeFactoryTextures();
    /** The boss dozes off when everybody rests. */
    void updateBossSleep();

  private:
    int reachable(int factory) const;
    void refreshTable(int table);
    void resumeAutoClick(bool noAutoclickAnim);
    void endLevelUp();
    bool everybodyRests() const;

    Scene& scene_;
};
