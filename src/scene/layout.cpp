#include "scene/layout.h"

#include <cmath>

#include "device/profile.h"

namespace {

// An Apple phone with a notch that doesn't tell its insets.
constexpr int notchedWidth = 1125;
constexpr int notchedHeight = 2436;
constexpr double notchTop = 132;
constexpr double notchBottom = 102;

// Where a work item lies, seen from its worker.
constexpr double itemLeft = 57;
constexpr double itemDown = 17;

// The nine stand between boss and tabs: the first row so far below him, and below the last one its keys. In
// their usual places somebody's head or the foot of a key may be covered.
constexpr double belowBoss = 180;
constexpr double leastBelowBoss = 173;
constexpr double keyFoot = 103;
constexpr double leastKeyFoot = 84;
constexpr double tabHeight = 96;

// So much room between boss and tabs, on a screen as wide as a phone's picture, have the two signs and below
// them the clipboard. A screen that is less high than the last, for each unit of its width, is a tablet then.
constexpr double pictureWidth = 640;
constexpr double shortClipboard = 639;
constexpr double tallClipboard = 776;
constexpr double leastShort = 1.5;

struct Screen {
    double w, h, aspect;
    double contentWidth, contentHeight;
    bool apple;
};

struct Class {
    bool iPad;
    bool iPhone4;
    double scaler;
};

Class tablet(double scaler) {
    return {true, false, scaler};
}
Class shortPhone(double scaler) {
    return {false, true, scaler};
}
Class tallPhone(double scaler) {
    return {false, false, scaler};
}

/** The first rule that fits decides. */
Class usualClass(const Screen& s) {
    const auto [w, h, a, contentWidth, contentHeight, apple] = s;
    const double byTablet = w / 768;
    const double byPhone = w / 640;
    if (w == 768 && h == 1024) return tablet(byTablet);
    if (contentWidth == 1488 && contentHeight == 2266) return tablet(byTablet);
    if (apple && a > 1.4 && a <= 1.49) return tablet(byTablet);
    if (a <= 40.0 / 29) return tablet(a <= 1.25 ? byTablet * 0.9 : byTablet);
    if (a > 1.55 && a < 1.65) return shortPhone(w == 1200 && h <= 1920 ? byPhone * 0.95 : byPhone);
    if (w == 1200 && h <= 1920) return shortPhone(byPhone);
    if (w == 720 && h < 1200) return tablet(byTablet);
    if (h == 1136) return tallPhone(1);
    if (w == 640 && h == 960) return shortPhone(1);
    if (w == 768 && h == 1280) return shortPhone(byPhone);
    if (w == 800 && h < 1280) return tablet(byTablet);
    if (w == 600 && h == 1024) return shortPhone(byPhone);
    if (w <= 640 && h < 960) return shortPhone(byPhone);
    if (w == 1080 && h < 1920) return shortPhone(byPhone);
    if (w == 750) return tallPhone(byTablet * 1.14);
    if (w == 1080 && h == 1920) return tallPhone(byTablet * 1.18);
    if (w == 720 && h == 1280) return tallPhone(byTablet * 1.12);
    if (w == 540) return tallPhone(byPhone * 0.95);
    return tallPhone(byPhone);
}

double bossLine(const Layout& l) {
    if (l.iPad) return std::floor(0.192 * l.screenH);
    if (l.screenH == 1136) return 0.175 * l.screenH;
    if (l.iPhone4) return (l.screenH < 960 ? 0.19 : 0.201) * l.screenH;
    return 0.173 * l.screenH;
}

void belong(Layout& l, const Class& kind) {
    l.iPad = kind.iPad;
    l.iPhone4 = kind.iPhone4;
    l.scaler = kind.scaler;
    l.bossLineY = bossLine(l) + l.topInset;
}

double tabsTop(const Layout& l) {
    const double size = l.screenW / (l.iPad ? 768 : 640) * l.contentHeight / l.screenH;
    return l.contentHeight - l.bottomInset - tabHeight * size;
}

bool holdsClipboard(const Layout& l) {
    const double room = (tabsTop(l) - l.bossLineY) / l.screenW * pictureWidth;
    return l.iPad || room >= (l.iPhone4 ? shortClipboard : tallClipboard);
}

/** The middle row stands so far below the middle of the screen, and the others so far from it. */
struct Rows {
    double down, apart;
};

Rows rowsOf(const Layout& l) {
    if (!l.iPhone4) return {90, 212};
    return l.aspectRatio >= 1.6 && l.contentWidth != 800 ? Rows{98, 202} : Rows{86, 190};
}

/** All stands closer, and is drawn smaller, where the nine would be in each other's way. */
void placeRows(Layout& l) {
    const Rows rows = rowsOf(l);
    const double top = l.bossLineY;
    const double bottom = tabsTop(l);
    const double middle = l.iPhone4 ? l.screenH / 2 + l.topInset : l.contentHeight / 2;
    double centre = middle + rows.down * l.scalerY;
    double row = rows.apart * l.scalerY;
    if (centre - row < top + leastBelowBoss * l.scalerY || centre + row > bottom - leastKeyFoot * l.scalerY) {
        const double needed = (belowBoss + 2 * rows.apart + keyFoot) * l.scalerY;
        const double share = std::fmin(1, (bottom - top) / needed);
        l.scaler *= share;
        l.scalerY *= share;
        row *= share;
        const double highest = top + belowBoss * l.scalerY + row;
        const double lowest = bottom - keyFoot * l.scalerY - row;
        centre = std::fmin(std::fmax(middle + rows.down * l.scalerY, highest), lowest);
    }
    l.workerLocationsY = {0, centre - row, centre, centre + row};
}

void placeTables(Layout& l) {
    const double column = (l.iPad ? 232 : 212) * l.scaler;
    l.workerLocationsX = {0, std::floor(l.screenW / 2 - column), std::floor(l.screenW / 2),
                          std::floor(l.screenW / 2 + column)};
    for (int k = 1; k <= 9; k++) {
        l.itemPositionsX[k] = l.workerLocationsX[(k - 1) % 3 + 1] - itemLeft * l.scaler;
        l.itemPositionsY[k] = l.workerLocationsY[(k - 1) / 3 + 1] + itemDown * l.scalerY;
    }
}

}  // namespace

Layout layoutFor(const device::Profile& profile) {
    Layout l;
    const auto content = profile.content();
    l.contentWidth = content.width;
    l.contentHeight = content.height;

    // Content units for each pixel; the content fills the screen one way and leaves bars the other.
    const double unit = std::fmax(content.width / profile.pixelWidth, content.height / profile.pixelHeight);
    const double actualHeight = profile.pixelHeight * unit;
    l.screenW = content.width;
    l.topInset = profile.insets.top * unit;
    l.bottomInset = profile.insets.bottom * unit;
    l.screenH = actualHeight - l.topInset - l.bottomInset;
    if (profile.apple() && l.screenW == notchedWidth && actualHeight == notchedHeight &&
        (l.topInset == 0 || l.bottomInset == 0)) {
        l.topInset = notchTop;
        l.bottomInset = notchBottom;
    }
    l.aspectRatio = l.screenH / l.screenW;

    belong(l, usualClass(
                  {l.screenW, l.screenH, l.aspectRatio, l.contentWidth, l.contentHeight, profile.apple()}));
    if (!holdsClipboard(l))
        belong(l, l.aspectRatio >= leastShort ? shortPhone(l.screenW / 640) : tablet(l.screenW / 768));
    l.scalerY = l.scaler * (l.contentHeight - l.topInset - l.bottomInset) / l.screenH;
    if (l.iPad && l.contentHeight == 1024 && l.bottomInset != 0) l.scalerY *= 0.965;
    placeRows(l);

    const double a = l.aspectRatio;
    l.infinityDisplay = !profile.apple() && ((a > 1.92 && a < 1.93) || (a > 2.05 && a < 2.06));
    l.closeButtonXPosition = (l.iPad ? 0.07 : 0.08) * l.screenW;
    l.collectButtonWidth = l.iPad ? 322 : 0.5 * l.screenW;
    l.collectbuttonScaler = l.iPad ? l.screenW / 768 : 0.5 * l.screenW / 318;
    l.fontSize18 = 24 * l.scaler;
    l.fontSize24 = 30 * l.scaler;
    l.fontSize36 = 42 * l.scaler;
    l.statusBarHeight = 80 * l.scaler;
    placeTables(l);
    return l;
}
