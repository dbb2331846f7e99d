/*
 * Works out the album's layout in one pass from the title screen's top and bottom. The strip hangs
 * from the top, the pages take what is left above the dots and the count, and the rest is measured
 * from those edges. Drawn distances are scaled across and down separately.
 */
#include "collection/album_places.h"

#include "scene/scene.h"
#include "scene/title_screen.h"

namespace {

// As drawn
constexpr double stripHeight = 199;
constexpr double dotsUp = 61;  // from the bottom
constexpr double countUp = 28;
constexpr double pagesUp = 76;
constexpr double countRight = 111;
constexpr double stageUp = 23;  // from the strip's lower edge
// From the right edge of the screen; the smaller phone value moves the plate further out.
constexpr double plateLeft = 156;
constexpr double plateLeftPhone = 132;  // else it would cover who stands there
constexpr double plateUp = 96;

}  // namespace

AlbumPlaces::AlbumPlaces(const Scene& scene, const TitleScreen& screen) {
    const Layout& l = scene.layout;
    // The screen may be wider than the content: with 320 and 360 the edges lie at -20 and 340.
    const double left = l.contentWidth / 2 - l.screenW / 2;
    const double right = l.contentWidth / 2 + l.screenW / 2;
    strip = {left, screen.top(), right, screen.top() + stripHeight * l.scalerY};
    pages = {left, strip.yMax, right, screen.bottom() - pagesUp * l.scalerY};
    stage = {l.contentWidth / 2, strip.yMax - stageUp * l.scalerY};
    plate = {right - (l.iPad ? plateLeft : plateLeftPhone) * l.scaler, strip.yMax - plateUp * l.scalerY};
    dots = {l.contentWidth / 2, screen.bottom() - dotsUp * l.scalerY};
    count = {left + countRight * l.scaler, screen.bottom() - countUp * l.scalerY};
    // Last, because it divides the finished page area.
    grid = CardGrid(l, pages);
}
