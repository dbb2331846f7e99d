#include "store/price_label.h"

#include <cmath>
#include <numbers>

#include "game/game.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

// The phone's letters have no outline: darker ones behind them make one, a little deeper below.
constexpr Colour outlineColour = rgb(61, 42, 28);
constexpr double outline = 0.11;  // of their size
constexpr double deeper = 0.04;
constexpr int outlineSteps = 12;

// Up to this share of its button a price stays as it is; a wider one shall fill so much of it
constexpr double full = 0.88;
constexpr double fills = 0.8;
constexpr double farTooWide = 1.5;  // a price that long looks better on a small line
constexpr double fillsSmall = 1 / 1.55;
constexpr double amazonScale = 0.75;

}  // namespace

PriceLabel::PriceLabel(const Scene& scene, const Ref<Group>& parent, const std::string& price, double size)
    : group(parent->group()) {
    if (scene.game.bitmapIapPrices) {
        text_ = letters(scene, group, LetterSize::middle, price);
        return;
    }
    const char* font = scene.game.isApple ? "Verdana-Bold" : "DroidSans-Bold";
    for (int i = 0; i < outlineSteps; ++i) {
        const double angle = 2 * std::numbers::pi * i / outlineSteps;
        const auto behind = group->text(price, font, size);
        behind->place(size * outline * std::cos(angle), size * (outline * std::sin(angle) + deeper));
        behind->tint = outlineColour;
    }
    text_ = group->text(price, font, size);
}

double priceScale(double widest, double button, bool ownLetters, bool amazon) {
    const double share = widest / button;
    double scale = 1;
    if (share > farTooWide)
        scale = fillsSmall / share;
    else if (share > full)
        scale = fills / share;
    return amazon && !ownLetters ? scale * amazonScale : scale;
}
