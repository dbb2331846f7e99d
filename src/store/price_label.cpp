#include "store/price_label.h"

#include "game/game.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

constexpr double shadowAway = 2;
constexpr double shadowAlpha = 0.8;

// Up to these shares of its button a price stays as it is; a wider one shall fill so much of it
constexpr double fullOwn = 0.88;  // the game's letters have thick outlines
constexpr double fullPhone = 0.95;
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
    const auto shadow = group->text(price, font, size);
    shadow->place(shadowAway, shadowAway);
    shadow->tint = stage::black;
    shadow->alpha = shadowAlpha;
    text_ = group->text(price, font, size);
}

double priceScale(double widest, double button, bool ownLetters, bool amazon) {
    const double share = widest / button;
    double scale = 1;
    if (share > farTooWide)
        scale = fillsSmall / share;
    else if (share > (ownLetters ? fullOwn : fullPhone))
        scale = fills / share;
    return amazon && !ownLetters ? scale * amazonScale : scale;
}
