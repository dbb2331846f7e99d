/*
 * Chooses a title picture by the size of the screen and lays it on a black backdrop with the
 * loading ring. titlePicture() goes through one chain of cases for Apple phones or another for the
 * rest, where the first match wins, and then fits the height to the whole screen. The constructor
 * replaces a picture that cannot be used and enlarges it where it would leave a gap. The subtitle
 * is added by a call of its own.
 */
#include "app/loading_screen.h"

#include <algorithm>
#include <map>

#include "device/profile.h"
#include "text/drawn_words.h"

namespace {

constexpr double ringHeight = 0.871;  // of the screen, where a picture has no place of its own for it

// Pictures whose own shape is kept: height for each unit of width.
constexpr double tallest = 2.1653333333333333;
constexpr double tall = 1.775;
constexpr double middling = 1.5;
constexpr double broad = 1.3333333333333333;

// The order of the cases matters. A screen of 320 by 480 has r = 1.5 and is caught by the range
// below 1.55, so Default.png is left for taller ones such as 320 by 568.
TitlePicture appleTitle(double w, double h) {
    const double r = h / w;
    if (w == 768) return {"Default-Portrait.png", w, h};
    if (w == 640 && h == 960) return {"Default@2x.png", w, h};
    if (r <= 1.4) return {"Default-Portrait.png", w, broad * w, broad * w * 0.916};
    // The ring keeps its spot on the picture, 0.371 of the picture's height below the middle. For
    // 1000 by 1450 the picture is 1500 high and the ring sits at 725 + 556.5 = 1281.5.
    if (r < 1.55) return {"Default@2x.png", w, middling * w, h / 2 + (ringHeight - 0.5) * middling * w};
    if (w == 320) return {"Default.png", w, h};
    if (w == 1125 && h == 2436) return {"Default-812h@3x.png", w, h};
    if (w == 750 && h == 1334) return {"Default-667h@2x.png", w, h};
    if (w == 1242 && h == 2208) return {"Default-736h@3x.png", w, h};
    if (w == 480 && h == 800) return {"Default-568h@2x.png", w, tall * w, 716};
    // About 651 wide on a screen of 600: the sides run over the edges so that the picture fills
    // the height in its own shape.
    if (w == 600 && h == 976) return {"Default@2x.png", 976 / 1.5, 976, 850};
    if (w == 1200 && h == 1920) return {"Default-Portrait.png", w, tall * w, 1750};
    if (w > 600 && r > 2) return {"Default-812h@3x.png", w, tallest * w, h * 0.8725};
    return {"Default-568h@2x.png", w, h};
}

/** The ring of the square-shouldered picture, on the heights where it sits elsewhere. */
double squareRing(double h, double r) {
    // Heights must match exactly: 1280 puts the ring at 1085.4, while 1281 falls through to the
    // general share.
    static const std::map<double, double> byHeight{
        {1280, 0.848}, {1824, 0.867}, {1216, 0.865}, {2560, 0.848}};
    if (const auto found = byHeight.find(h); found != byHeight.end()) return h * found->second;
    // A ring height of 0 means none of its own; titlePicture() then puts in its usual share of the
    // height.
    return r == 1.5025 ? 0 : h * 0.865;
}

TitlePicture otherTitle(double w, double h, double actual) {
    const double r = h / w;
    // The whole height for each unit of content height, 1 when the content fills the screen.
    const double bars = actual / h;
    const double eightByFiveRing = h * (h == actual ? 0.872 : 0.87);
    // With w = 1000 and both heights 2200, the ring sits at 1100 + 806.6 = 1906.6, which is 0.745
    // of the way from the middle to the picture's lower edge.
    if (r > 2) return {"Splash-812h@3x.png", w, tallest * w, actual * 0.5 + 0.5 * tallest * w * 0.745};
    if (r >= 1.9) return {"Splash-800x1600_19_20.png", w, h, h * 0.872};
    if (w == 1440) return {"Splash-736h@3x.png", w, h, h * 0.871};
    if (w == 720 && h == 1280) return {"Splash-568h@2x.png", w, h, h * 0.871};
    if ((w == 800 && h == 1280) || r == 1.6) return {"Splash-800x1280.png", w, h, eightByFiveRing};
    if ((w == 768 && h == 1024) || r <= 1.45) return {"Splash-Portrait.png", w, h};
    if (w == 320) return {"Splash@2x.png", w, h};
    if (w == 1334) return {"Splash-667h@2x.png", w, h};
    if (w == 1080 && h < 1920) return {"Splash-800x1280.png", w, h, eightByFiveRing};
    if (w == 1080 || w == 1242) return {"Splash-736h@3x.png", w, h};
    if (w == 640 && h == 960) return {"Splash@2x.png", w, h};
    if (w == 480 && h == 800) return {"Splash-568h@2x.png", w, tall * w, 716};
    if (w == 600 && h == 976) return {"Splash@2x.png", 976 / 1.5, 976, 850};
    if (r >= 1.57 && r <= 1.68) return {"Splash-800x1280.png", w, h};
    if (r >= 1.68) return {"Splash-568h@2x.png", w, r / bars * w, h * 0.871};
    // titlePicture() multiplies by the same factor later, so dividing here keeps the shape. With w
    // = 1000, h = 1500 and actual = 1600, 1406.25 becomes 1500 again.
    return {"Splash@2x.png", w, 1.5 / bars * w, squareRing(h, r)};
}

}  // namespace

TitlePicture titlePicture(const device::Profile& profile, double actual) {
    const auto [w, h] = profile.content();
    TitlePicture title = profile.apple() ? appleTitle(w, h) : otherTitle(w, h, actual);
    // Stretches a height reckoned for the content to the whole screen: 1800 becomes 1920 if h is
    // 1800 and actual 1920. The ring's height is not stretched.
    title.height *= actual / h;
    if (title.ringY == 0) title.ringY = h * ringHeight;
    return title;
}

LoadingScreen::LoadingScreen(stage::Stage& stage, const Ref<Group>& layer, const device::Profile& profile)
    : View(stage), group(own(layer->group())) {
    const double w = stage.screen().width;
    const double h = stage.screen().height;
    const double actual = stage.actualHeight();
    auto backdrop = group->box(w, actual, stage::black);
    backdrop->place(w / 2, actual / 2);

    auto title = titlePicture(profile, actual);
    auto picture = group->picture(title.file, title.width, title.height);
    if (!picture->usable()) {
        picture.remove();
        // The whole record is replaced, not only the file, because the scale and the ring below
        // are reckoned from its measures.
        title = {.file = "Default-568h@2x.png", .width = w, .height = tall * w, .ringY = h * 0.87};
        picture = group->picture(title.file, title.width, title.height);
    }
    picture->place(w / 2, h / 2);
    // Screens taller than every picture get a larger one, and the ring stays on its spot.
    const double covers = std::max({1.0, actual / title.height, stage.actualWidth() / title.width});
    picture->scale(covers);
    // The picture grows about the middle, so the ring's distance from there grows with it: h =
    // 1000, ringY = 871 and covers = 1.1 give 500 + 408.1 = 908.1.
    ring = std::make_unique<LoadingRing>(stage, group, w / 2, h / 2 + covers * (title.ringY - h / 2));
}

void LoadingScreen::showSubtitle(std::string_view locale, double topInset) {
    const char* file = drawnWords(locale).subtitle;
    // Without a drawn subtitle for the locale, none is shown.
    if (!file) return;
    // Measures are meant for a height of 1024; at 2048 the subtitle is 680 by 200.
    const double size = stage_.screen().height / 1024;
    auto subtitle = group->picture(file, 340 * size, 100 * size);
    subtitle->anchorY = 0;
    subtitle->place(stage_.screen().width / 2, topInset);
}
