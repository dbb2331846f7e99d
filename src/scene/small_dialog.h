// What the small dialogs have in common: one question in the middle of the screen. It drops in from above
// and settles with a squash; until it is answered nothing behind it can be touched, and nothing that comes
// up meanwhile covers it.
#pragma once

#include "scene/props.h"

struct Scene;

class SmallDialog : public View {
  public:
    /** Hidden at first, in the layer where it shall stand. `fall` is how many milliseconds it takes from
        above the screen; `shade` how dark it grows behind it; `down` how far below the middle of the screen
        it comes to rest. */
    SmallDialog(Scene& scene, const Ref<Group>& layer, double fall, double shade = 1, double down = 0);

    Ref<Group> group;
    Ref<Box> back;     // covers the screen
    Ref<Group> panel;  // what drops in; its middle is where it comes to rest

    bool shown() const { return group->visible; }
    /** Its buttons answer once it has dropped in; from then on also while it does so again. */
    bool ready() const { return landed_; }
    void show();
    void hide();

    /** Places a part on the panel, in the units in which the panel is drawn. */
    void put(const Ref<Object>& part, Point at, double size = 1) const;
    /** Letters have their size already. */
    void write(const Ref<Object>& label, Point at, double size = 1) const;

  private:
    void dropIn();

    Scene& scene_;
    const double fall_;
    const double shade_;
    const double restY_;
    bool landed_ = false;
};
