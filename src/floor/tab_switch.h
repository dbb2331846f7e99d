// What slides in and out when the player chooses one of the four tabs: the floor with its people, the
// workers' cards, the shop, the menu. The boss stays at his desk, until the menu covers him.
#pragma once

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class TabSwitch : public View {
  public:
    explicit TabSwitch(Scene& scene);

    /** Another tab was chosen: what belongs to it comes, all else goes. Tells which, from 1. */
    stage::Signal<int> selected;
    /** The tab on screen was tapped again: what was opened in it closes. */
    stage::Signal<int> reselected;

    /** Nothing happens while the player must first finish something else. `quiet` is for the gym, whose tabs
        these are then: all is shown anew, and the tab doesn't dip. */
    void selectTab(int tab, bool quiet = false);
    /** The camera for a photo of everybody, once all tables are taken, or the star of an offer that runs; the
        toy pushes both aside. */
    void arrangeDesk();

  private:
    bool refuses(int tab, bool quiet) const;
    void leaveFloor();
    void showFloor();
    void showOverTables(int tab);
    void coverBoss();
    void slideBoards(bool in);

    Scene& scene_;
};
