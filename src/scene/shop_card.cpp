/*
 * Holds three fixed plans for a shop card and picks one by the kind of device. The numbers count
 * from the middle of the card, to the right and downwards, in units of the card's picture, so
 * whoever places a part must still scale it. A plan belongs to its picture: change them together.
 */
#include "scene/shop_card.h"

#include "scene/layout.h"

namespace {

// The tile reaches from -281 - 67 = -348 to -214; the words begin 16 further on, at -198, and have
// 358 units until 160. A field that is left out here would be 0 without a warning from the
// language.
constexpr CardPlan tablet{.cards = "graphics2/brontell_shop_cards_ipad_01.png",
                          .tile = {-281, -4},
                          .tileWidth = 134,
                          .tileHeight = 90,
                          .left = -198,
                          .right = 160,
                          .title = -36,
                          .words = 17,
                          .wordsHeight = 70,
                          .steps = 2,
                          .values = 37,
                          .countdown = 1,
                          .urgentWords = 36,
                          .button = {258, -2},
                          .buttonSize = 1,
                          .barWidth = 742,
                          .barHeight = 58,
                          .bar = "graphics/brontell_premium_upgrades_titlebar_ipad_01.png"};
// The lowest tile of the three, 82, and the smallest button. The words have 66 units around 17,
// from -16 to 50, just below the title's middle at -34.
constexpr CardPlan shortPhone{.cards = "graphics2/brontell_shop_cards_iphone4_01.png",
                              .tile = {-232, -4},
                              .tileWidth = 116,
                              .tileHeight = 82,
                              .left = -162,
                              .right = 172,
                              .title = -34,
                              .words = 17,
                              .wordsHeight = 66,
                              .steps = 2,
                              .values = 35,
                              .countdown = 1,
                              .urgentWords = 33,
                              .button = {235, -3},
                              .buttonSize = 0.82,
                              .barWidth = 622,
                              .barHeight = 64,
                              .bar = "graphics/brontell_premium_upgrades_titlebar_01.png"};
// As wide as the short phone's, with the same title bar, but the tile is 118 high and the words
// get 88 units, from -26 to 62; so the title moves up to -46.
constexpr CardPlan tallPhone{.cards = "graphics2/brontell_shop_cards_iphone5_01.png",
                             .tile = {-232, -4},
                             .tileWidth = 116,
                             .tileHeight = 118,
                             .left = -162,
                             .right = 168,
                             .title = -46,
                             .words = 18,
                             .wordsHeight = 88,
                             .steps = 0,
                             .values = 44,
                             .countdown = -6,
                             .urgentWords = 38,
                             .button = {232, -3},
                             .buttonSize = 0.98,
                             .barWidth = 622,
                             .barHeight = 64,
                             .bar = "graphics/brontell_premium_upgrades_titlebar_01.png"};

}  // namespace

// The tablet is asked for first, and what is neither it nor the short phone gets the tall plan.
// The plans last as long as the program, so the reference may be kept.
const CardPlan& cardPlan(const Layout& layout) {
    return layout.iPad ? tablet : layout.iPhone4 ? shortPhone : tallPhone;
}
