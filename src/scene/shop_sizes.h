// How large the clipboard and its cards are on this device. Both pages of the clipboard keep to it.
#pragma once

struct Layout;

struct ShopSizes {
    explicit ShopSizes(const Layout& layout);

    double scaleX = 1;
    double scaleY = 1;

    // On the screen
    double pageWidth = 0;  // what the frame leaves free
    double pageHeight = 0;
    double margin = 0;     // above the first row
    double rowHeight = 0;  // four fill the rest
    double pageDown = 0;   // its middle, below that of the frame
};
