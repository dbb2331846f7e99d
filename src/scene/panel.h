// The panel of a dialog: it drops in while the screen behind it grows dark, tells its title, and has a cross
// to go away by. What lies on it is its owner's; so is what the cross does.
//
//   Panel panel_{scene_, {.picture = "graphics2/brontell_cloud_save_bg_01.png", .title = "cloud"}};
//   listen(panel_.crossPressed, [this] { close(); });
//   panel_.put(panel_.panel->sprite(scene_.sheets->bigButtons, "greenoff"), {0, 200});
//   panel_.show();
#pragma once

#include "scene/label.h"
#include "scene/small_dialog.h"
#include "stage/signal.h"

/** Places are counted from the panel's middle, in the units in which it is drawn. */
struct PanelLook {
    const char* picture;
    const char* title = "";  // the key of its words; none: it is drawn on the panel, or there is none
    Point titlePlace = {0, -290};
    Colour titleColour = stage::white;
    Point crossPlace = {284, -331};
    bool cross = true;
    double down = 0;  // from the middle of the screen
    double shade = 0.75;
    double fall = 250;  // milliseconds
};

class Panel : public SmallDialog {
  public:
    /** In the layer of dialogs, unless told otherwise. */
    Panel(Scene& scene, const PanelLook& look, const Ref<Group>& layer = {});

    Ref<Picture> picture;
    Label title;
    Ref<Sprite> cross;

    stage::Signal<> crossPressed;  // and sprung back
};
