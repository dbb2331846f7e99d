/*
 * Brings the clipboard's measures from units of its picture to the screen, by the width of the
 * content.
 */
#include "scene/shop_sizes.h"

#include "scene/layout.h"

namespace {

constexpr double tabletWidth = 768;
constexpr double phoneWidth = 640;
constexpr double tabletShape = 4.0 / 3;

// The page in units of the clipboard's picture
constexpr struct {
    double width, height, down, margin;
} tablet{742, 546, 37, 13}, shortPhone{622, 510, 36, 8}, tallPhone{622, 657, 37, 12};
constexpr int rows = 4;

}  // namespace

ShopSizes::ShopSizes(const Layout& l) {
    scaleX = scaleY = l.contentWidth / (l.iPad ? tabletWidth : phoneWidth);
    // A tablet stretches downwards by its free height: 768 by 1024 without insets gives 1, with 64
    // of insets 0.9375.
    if (l.iPad) scaleY *= (l.contentHeight - l.topInset - l.bottomInset) / l.contentWidth / tabletShape;
    const auto& page = l.iPad ? tablet : l.iPhone4 ? shortPhone : tallPhone;
    pageWidth = page.width * scaleX;
    pageHeight = page.height * scaleY;
    pageDown = page.down * scaleY;
    margin = page.margin * scaleY;
    // At scale 1 a tablet's row is (546 - 13) / 4 = 133.25 high.
    rowHeight = (pageHeight - margin) / rows;
}
