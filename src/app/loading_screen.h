// The title picture that the player sees until the factory is ready, with the ring on it.
#pragma once

#include <memory>
#include <string>

#include "app/loading_ring.h"
#include "scene/props.h"

namespace device {
struct Profile;
}

/** Which title picture fits a screen, how large it is shown, and the height of the ring on it. */
struct TitlePicture {
    std::string file;
    double width = 0;
    double height = 0;
    double ringY = 0;
};

/** `actual` is the height of the whole screen in the game's units. */
TitlePicture titlePicture(const device::Profile& profile, double actual);

class LoadingScreen : public View {
  public:
    LoadingScreen(stage::Stage& stage, const Ref<Group>& layer, const device::Profile& profile);

    /** The game's name in the player's letters, below the top inset. */
    void showSubtitle(std::string_view locale, double topInset);

    Ref<Group> group;
    std::unique_ptr<LoadingRing> ring;
};
