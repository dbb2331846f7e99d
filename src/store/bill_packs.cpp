/*
 * Lays out a column of cards inside a clip, each with its paper, pile, title, amount and buy
 * button. The prices come on a second path: showPrices() hangs a label on each button once the
 * desk's list has arrived, or at once if the game already has them. The cards must therefore be
 * made first, as they fill `buttons` and set `buttonWidth_`. A press hands the pack's number to
 * the desk, and a drag shifts the whole column a little until it springs back.
 */
#include "store/bill_packs.h"

#include <algorithm>
#include <cmath>

#include "game/game.h"
#include "game/goods.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "store/cash_desk.h"

namespace {

/** What lies on a card, seen from its middle. Tall cards have the title over the whole width. */
struct Card {
    const char* picture;
    double pile;
    double left;  // of what is written
    double titleUp;
    double titleWidth;
    double below;  // amount and button
    Point button;
    double pileSize;
};
constexpr Card tabletCard{
    "graphics/brontell_bill_card_ipad_01.png", -271, -176, 26, 330, 20, {258, -4}, 0.86};
constexpr Card shortCard{
    "graphics/brontell_bill_card_iphone4_01.png", -212, -130, 26, 240, 20, {196, -4}, 0.8};
constexpr Card tallCard{"graphics/brontell_bill_card_iphone5_01.png", -212, -130, 44, 410, 22, {190, 20}, 1};

// The iPad is asked for first, then the iPhone 4 shape; whatever is neither gets the tall card.
const Card& cardFor(const Layout& layout) {
    return layout.iPad ? tabletCard : layout.iPhone4 ? shortCard : tallCard;
}

constexpr double billRight = 26;
constexpr double billSize = 1;
constexpr double amountRight = 62;
constexpr double buttonFace = 174;  // of the picture's width
constexpr double priceUp = 4;
constexpr double shortButton = 0.85;
constexpr double pressTime = 200;
constexpr Colour billGreen = rgb(182, 240, 138);

constexpr double androidLetters = 28;
constexpr double appleLetters = 24;
constexpr double androidTabletLetters = 36;
constexpr double appleTabletLetters = 32;

// With an area 400 high a row is 100, so the list gives way by 25 up or down.
constexpr double giveWay = 0.25;  // of a row
const Pace springsBack{.time = 250, .ease = Ease::outQuad};

double lettersFor(const Scene& scene) {
    const bool apple = scene.game.isApple;
    const double size = scene.layout.iPad ? (apple ? appleTabletLetters : androidTabletLetters)
                                          : (apple ? appleLetters : androidLetters);
    return size * scene.layout.scaler;
}

}  // namespace

BillPacks::BillPacks(Scene& scene, CashDesk& desk, const Ref<Group>& parent, double width, double height)
    : View(scene.stage), scene_(scene), desk_(desk) {
    frame_ = own(parent->clip(width, height));
    cards_ = frame_->group();
    const double row = height / count;
    most_ = giveWay * row;
    // The rows lie evenly around the origin: for packs 1 to 4 the factors are -1.5, -0.5, 0.5 and
    // 1.5. The 2.0 keeps the division from being whole, which would push all cards down by half a
    // row.
    for (int pack = 1; pack <= count; pack++) createCard(pack, (pack - (count + 1) / 2.0) * row, row);
    onTouch(cards_, [this](const Touch& touch) {
        drag(touch);
        return false;
    });
    listen(desk.prices.arrived, [this] { showPrices(); });
    // The prices may have come before this view began to listen, so it can't count on the signal
    // alone.
    if (scene.game.productCallbackReceived || inGym(scene.game)) showPrices();
}

void BillPacks::createCard(int pack, double y, double rowHeight) {
    const Layout& l = scene_.layout;
    const Card& look = cardFor(l);
    const auto card = cards_->group();
    card->y = y;
    const auto put = [&](const Ref<Object>& part, double right, double down, double size = 1) {
        part->place(right * l.scaler, down * l.scalerY);
        part->scaleX = size * l.scaler;
        part->scaleY = size * l.scalerY;
    };
    const auto paper = card->sprite(stage_.sheet(look.picture), pack % 2 == 1 ? "1" : "2");
    put(paper, 0, 0);
    // A paper taller than its row is flattened to fit: 120 high in a row of 100 gives 0.83. Only
    // the paper yields; what lies on it keeps the layout's scale.
    paper->scaleY = std::min(l.scalerY, rowHeight / paper->height());
    put(card->sprite(scene_.sheets->billPiles, std::to_string(pack)), look.pile, -3, look.pileSize);

    const Label title(scene_, card, LetterSize::middle, "iap" + std::to_string(pack));
    title->anchorX = 0;
    title->place(look.left * l.scaler, -look.titleUp * l.scalerY);
    // Long titles shrink and short ones are never enlarged: 300 wide in a room of 240 gives 0.8.
    title->scale(std::min(1.0, look.titleWidth * l.scaler / title->width()));

    put(card->sprite(scene_.sheets->smallIcons, "bill"), look.left + billRight, look.below, billSize);
    const auto amount = letters(scene_, card, LetterSize::large, stage::numberText(goodsAt(pack).bills));
    amount->anchorX = 0;
    amount->place((look.left + amountRight) * l.scaler, look.below * l.scalerY);
    amount->tint = billGreen;
    createButton(card, pack);
}

void BillPacks::createButton(const Ref<Group>& card, int pack) {
    const Layout& l = scene_.layout;
    // A reference into the array, so that showPrices() finds the button later by its pack number.
    // Place 0 stays empty.
    const auto& made = buttons[static_cast<std::size_t>(pack)] = card->group();
    made->place(cardFor(l).button.x * l.scaler, cardFor(l).button.y * l.scalerY);
    if (l.iPhone4) made->scale(shortButton);
    const auto face = made->sprite(scene_.sheets->shopButtons, "yellowoff");
    face->scaleX = l.scaler;
    face->scaleY = l.scalerY;
    buttonWidth_ = buttonFace * l.scaler;
    button(made,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .down = [face] { face->show("yellowon"); },
            .up = [face] { face->show("yellowoff"); },
            .sound = scene_.sounds->click},
           [this, pack] { desk_.buy(pack); });
}

void BillPacks::showPrices() {
    const Game& game = scene_.game;
    // Two passes, because all prices share one scale: the widest label must be known before any of
    // them is scaled.
    double widest = 0;
    for (int pack = 1; pack <= count; pack++) {
        const auto at = static_cast<std::size_t>(pack);
        // This runs again whenever prices arrive, so the former label has to leave the button
        // first.
        prices_[at].group.remove();
        prices_[at] = PriceLabel(scene_, buttons[at], game.iapData.iapPrices[pack], lettersFor(scene_));
        prices_[at].group->y = -priceUp * scene_.layout.scalerY;
        widest = std::max(widest, prices_[at].width());
    }
    const double scale = priceScale(widest, buttonWidth_, game.bitmapIapPrices, game.amazonBuild);
    for (int pack = 1; pack <= count; pack++) prices_[static_cast<std::size_t>(pack)].group->scale(scale);
}

/** Sideways it lets the finger go on: it may mean the next factory. */
void BillPacks::drag(const Touch& touch) {
    const double down = touch.y - touch.yStart;
    const bool far = scrolls(touch, scene_.layout.scalerY);
    if (grip_.begins(touch, far)) {
        back_.cancel();
        // Where the column would be had the finger not moved yet. If the grip begins after 12 down
        // with the column at 0, this is -12, and the first move gives 0 instead of a jump.
        from_ = cards_->y - down;
    }
    if (!grip_.goesOn(touch)) return;
    if (touch.moved()) {
        cards_->y = std::clamp(from_ + down, -most_, most_);
        // Until the finger has gone far enough the column follows it without claiming it; after
        // that the cards hold the finger.
        if (!far) return;
        grip_.taken = true;
        return cards_->hold(touch.finger);
    }
    grip_.taken = false;
    back_ = tween(cards_, {.y = 0}, springsBack);
}
