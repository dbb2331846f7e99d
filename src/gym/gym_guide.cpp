/*
 * Points a beating hand at something on the screen, or darkens everything around it for a moment.
 * Both ways of pointing place the hand and then share one beat, which goes on until the hand is
 * hidden. The darkness ends by itself.
 */
#include "gym/gym_guide.h"

#include "scene/scene.h"

namespace {

constexpr int beatTime = 800;
constexpr double darkness = 0.8;
constexpr double fromLeft = 0.2;  // of a tab: beside it are words to read
constexpr double maskSize = 256;
constexpr double holeSize = 1.22;  // room for a key and the word below it
constexpr double wordBelow = 10;
constexpr double beyond = 2000;  // the edges of any screen
const Pace brightens{.time = 300, .ease = Ease::outQuad, .delay = 1200};

}  // namespace

GymGuide::GymGuide(Scene& scene) : View(scene.stage), scene_(scene), hand_(scene, scene.layers.hints) {}

void GymGuide::pointDownAt(const Ref<Object>& what) {
    const Bounds area = what->bounds();
    hand_.pointAt({area.xMin + fromLeft * area.width(), area.yMin}, 180);
    beat();
}

void GymGuide::pointUpAt(const Ref<Object>& what) {
    hand_.pointAt(what->bounds().middle());
    beat();
}

void GymGuide::beat() {
    hand_.show();
    hand_.beat(beatTime);
    beat_.every(beatTime, [this] { hand_.beat(beatTime); });
}

void GymGuide::hide() {
    beat_.cancel();
    hand_.hide();
}

void GymGuide::light(const Ref<Object>& what) {
    // While it is dark a second call changes nothing. The group goes after 1200 + 300 ms and stops
    // touches until then.
    if (dark_) return;
    dark_ = own(scene_.layers.dialogs->group());
    const Point middle = what->bounds().middle();
    dark_->place(middle.x, middle.y + wordBelow * scene_.layout.scalerY);
    const double size = holeSize * scene_.layout.scaler;
    dark_->picture("gym_assets/ringmask.png")->scale(size);
    const double hole = maskSize / 2 * size;
    const double far = hole + beyond / 2;
    const double wide = 2 * hole;
    // At a scaler of 1 the hole reaches 128 * 1.22, about 156, from the middle. The boxes at the
    // sides begin there and are as high as the hole; those above and below also cover the corners.
    for (const double side : {-far, far}) {
        dark_->box(beyond, wide, stage::black)->x = side;
        dark_->box(wide + 2 * beyond, beyond, stage::black)->y = side;
    }
    dark_->alpha = darkness;
    dark_->stopTouches();
    tween(dark_, {.alpha = 0}, brightens, [this] { dark_.remove(); });
}
