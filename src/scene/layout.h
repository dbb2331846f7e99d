// Where things stand, on every phone and tablet: worked out once from the screen, read by every view.
#pragma once

#include <array>

struct Game;
namespace device {
struct Profile;
}

struct Layout {
    // The content area, in the game's units, and what the real screen shows of it.
    double contentWidth = 0;
    double contentHeight = 0;
    double screenW = 0;
    double screenH = 0;  // without the insets
    double topInset = 0;
    double bottomInset = 0;
    double aspectRatio = 0;

    // The class of device; a tall phone is neither.
    bool iPad = false;
    bool iPhone4 = false;
    bool infinityDisplay = false;

    double scaler = 1;   // of all art, across
    double scalerY = 1;  // and down

    double closeButtonXPosition = 0;
    double collectButtonWidth = 0;
    double collectbuttonScaler = 1;
    double fontSize18 = 0;
    double fontSize24 = 0;
    double fontSize36 = 0;
    double statusBarHeight = 0;
    double bossLineY = 0;

    // The three columns and rows of tables, and the nine places of work items, all counted from 1.
    std::array<double, 4> workerLocationsX{};
    std::array<double, 4> workerLocationsY{};
    std::array<double, 10> itemPositionsX{};
    std::array<double, 10> itemPositionsY{};

    double rightPoint() const { return workerLocationsX[3]; }
};

/** Names of the outlined letters. */
inline constexpr const char* bmOutlineFont18 = "brontell_font_18px_with_stroke_05";
inline constexpr const char* bmOutlineFont24 = "brontell_font_24px_with_stroke_14";
inline constexpr const char* bmOutlineFont36 = "brontell_font_36_px_with_stroke_05";

Layout layoutFor(const device::Profile& profile);
