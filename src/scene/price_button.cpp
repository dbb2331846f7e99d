/*
 * Draws a button in one of two shapes and runs the sale on it. offer() keeps its price in asked_,
 * while the other faces and hide() clear it, so that a change of the purse touches the button only
 * while it shows a price. In a sale the press copies asked_ to read_, the tap compares the two,
 * and agreed_ carries the answer over to the end of the spring.
 */
#include "scene/price_button.h"

#include <algorithm>
#include <utility>

#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

// Where coin and price stand on the two faces, in units of the art
struct Look {
    Point icon;
    double iconSize;
    Point words;
    double room;   // for the price
    double lower;  // how far both sink with a grey key
};
constexpr Look wide{{-56, -4}, 0.74, {25, -4}, 102, 4};
constexpr Look square{{0, -26}, 0.84, {0, 24}, 104, 6};
constexpr double wordsAlone = 0;  // in the middle, without a coin

const Pace springsBack{.time = 200, .ease = Ease::outQuad};
constexpr double bounce = 0.9;

const Look& lookOf(PriceButton::Shape shape) {
    return shape == PriceButton::Shape::wide ? wide : square;
}

struct Coin {
    const char* icon;
    const char* face;
    const char* lit;
};
Coin coinOf(Currency currency) {
    switch (currency) {
        case Currency::coins:
            return {"coin", "yellowoff", "yellowon"};
        case Currency::eventCoins:
            return {"eventcoin", "yellowoff", "yellowon"};
        case Currency::bills:
            break;
    }
    return {"bill", "greenoff", "greenon"};
}

}  // namespace

PriceButton::PriceButton(Scene& scene, const Ref<Group>& parent, Point place)
    : PriceButton(scene, parent, place, scene.layout.iPad ? Shape::wide : Shape::square) {}

PriceButton::PriceButton(Scene& scene, const Ref<Group>& parent, Point place, Shape shape)
    : View(scene.stage), scene_(scene), shape_(shape) {
    const Look& look = lookOf(shape);
    const Ref<Group> made = parent->group();
    made->place(place.x, place.y);
    made->scale(scene.layout.scaler);
    group = own(made);

    const Catalogue& sheets = *scene.sheets;
    face_ = made->sprite(shape == Shape::wide ? sheets.shopButtons : sheets.menuIcons, "greenoff");
    const auto icon = made->sprite(sheets.smallIcons, "bill");
    icon->place(look.icon.x, look.icon.y);
    icon->scale(look.iconSize);
    // Handed over only now, because a Prop takes its rest from where the thing stands at that
    // moment. showPrice() reckons from this rest; the same holds for the words and the group.
    icon_ = icon;
    const auto words = letters(scene, made, LetterSize::middle);
    words->place(look.words.x, look.words.y);
    // Undoes the group's scale, since letters have their size already.
    words->scale(1 / scene.layout.scaler);
    words_ = words;
    listen(scene.purseChanged, [this] {
        // Drawn anew only when the answer flips, not with every coin.
        if (asked_ && affords(scene_.game, *asked_) != affordable_) offer(*asked_);
    });
}

void PriceButton::face(const char* name) {
    asked_.reset();
    group->visible = true;
    face_->show(name);
}

void PriceButton::offer(Price price) {
    if (std::exchange(currency_, price.currency) != price.currency) group->becomeAnother();
    const Coin coin = coinOf(price.currency);
    affordable_ = affords(scene_.game, price);
    face(affordable_ ? coin.face : "disabled");
    // Must come after face(), which clears it.
    asked_ = price;
    icon_->show(coin.icon);
    // offerFree() may have moved the words to the middle.
    words_->x = words_.rest.x;
    if (price.currency == Currency::bills)
        words_->set(price.amount);
    else
        words_->set(formatShortNumberRounded(price.amount));
    showPrice(true, affordable_);
}

void PriceButton::offerFree(std::string_view words) {
    currency_ = Currency::bills;
    face("greenoff");
    words_->x = wordsAlone;
    words_->set(words);
    showPrice(true, true);
    // These two lines must follow showPrice(), which shows the coin and sets the height of the
    // words. Without a coin the square button, too, takes the wide one's height.
    icon_->visible = false;
    words_->y = lookOf(Shape::wide).words.y;
}

void PriceButton::showPrice(bool shown, bool affordable) {
    const Look& look = lookOf(shape_);
    icon_->visible = words_->visible = shown;
    const double down = affordable ? 0 : look.lower;
    icon_->y = icon_.rest.y + down;
    words_->y = words_.rest.y + down;
    // Back to full size first: the factor below is never above 1, so words once shrunk would stay
    // small. A price 136 wide in a room of 102 is scaled by 0.75.
    words_->scale(1 / scene_.layout.scaler);
    words_->scale(words_->scaleX * std::min(1.0, look.room / (words_->width() * words_->scaleX)));
}

void PriceButton::showDone() {
    face("completed");
    showPrice(false, true);
}

void PriceButton::showArrow() {
    face("arrowbutton");
    showPrice(false, true);
}

// Clears asked_ through face(), so a purse that changes during payment doesn't turn the button
// back to an offer.
void PriceButton::light() {
    face(coinOf(currency_).lit);
}

void PriceButton::hide() {
    asked_.reset();
    group->visible = false;
}

void PriceButton::rest() {
    restsUntil_ = stage_.clock().now() + stage::readTime;
}

void PriceButton::sells(Sale sale) {
    Press press{.time = springsBack.time, .ease = springsBack.ease};
    press.rest = {group.rest.scaleX, group.rest.scaleY};
    press.guard = std::move(sale.guard);
    press.ready = [this] { return stage_.clock().now() >= restsUntil_; };
    press.down = [this] { read_ = asked_; };
    press.decided = [this, tapped = std::move(sale.tapped), inSteps = sale.inSteps] {
        // The price is compared before tapped() is called, so tapped() may change the face.
        // Without a price both are empty and thus equal, and the sale can go ahead.
        agreed_ = asked_ == read_ && (!tapped || tapped());
        if (agreed_ && !inSteps) rest();
        group->scale((agreed_ ? bounce : 0.95) * group.rest.scaleX);
    };
    button(group, std::move(press), [this, bought = std::move(sale.bought)] {
        // Taking the answer away here makes one agreement good for one purchase.
        if (std::exchange(agreed_, false) && bought) bought();
    });
}
