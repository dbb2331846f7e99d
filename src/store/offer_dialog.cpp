/*
 * Builds the dialog for the offer that is current when it is made, and draws everything in the
 * constructor. The type and its slot are fixed there: they choose between a pack of bills and a
 * bundle with a tool or an auto clicker, and they decide the amount, the price and what the button
 * asks the desk for. Places are given for an unscaled screen and scaled when drawn. Afterwards
 * timers and tweens keep the boss's moods and the ball going by starting themselves again. The
 * comic is laid over the dialog on demand and removed by a tap.
 */
#include "store/offer_dialog.h"

#include <algorithm>

#include "game/economy.h"
#include "game/game.h"
#include "game/goods.h"
#include "game/numbers.h"
#include "game/offers.h"
#include "game/shop_rows.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/time_counter.h"
#include "store/cash_desk.h"

namespace {

constexpr double fall = 350;
constexpr double shadeAlpha = 0.8;

// All places are seen from the middle of the screen.
constexpr const char* bundleGround = "graphics/brontell_offer_06.png";
constexpr const char* billGround = "graphics/brontell_offer_09.png";
constexpr Point groundPlace{0, 52};
constexpr Point starPlace{-258, -174};
constexpr double starSize = 1.35;
constexpr Point closePlace{262, -174};
constexpr Point headlinePlace{0, -130};
constexpr double headlineSize = 0.9;
constexpr Point timePlace{0, -68};

// The big boss looks over the upper edge
constexpr Point bossPlace{0, -268};
constexpr double bossSize = 0.92;
constexpr double eyesUp = 20;
constexpr double mouthDown = 51;
constexpr int moodTime = 3000;
constexpr int landing = 850;  // until the dialog has settled
constexpr int mostTeeth = 13;

// Bills
constexpr Point ballPlace{-136, 62};
constexpr double ballSize = 1.75;
constexpr double pileSize = 1.35;
constexpr double turnTime = 12000;
const Pace ballAppears{.time = 500};
constexpr Point packTitle{-16, 32};
constexpr Point packAmount{-16, 88};
constexpr double packRoom = 250;

// A bundle: its thing above, its bills below
constexpr Point boxPlace{0, 82};
constexpr Point thingPlace{-159, 24};
constexpr Point pilePlace{-159, 136};
constexpr double smallPile = 0.8;
constexpr Point plusPlace{-159, 84};
constexpr double plusSize = 0.62;
constexpr double shadowDown = 4;
constexpr double shadowAlpha = 0.5;
constexpr double toolSize = 0.72;
constexpr double toolTurn = 32;
constexpr double gloveSize = 0.85;
constexpr Point nameAt{-84, 8};
constexpr Point aboutAt{-84, 46};
constexpr Point bundleAmount{-84, 138};
constexpr double bundleRoom = 300;
constexpr double numberRight = 16;

// The button with its price, and what it would have cost
constexpr Point buttonPlace{0, 272};
constexpr double buttonSize = 1.34;
constexpr double priceUp = 6;
constexpr double priceSize = 1.3;
constexpr double priceRoom = 190;
constexpr double phoneLetters = 24;
constexpr double pricePairUp = 20;
constexpr double oldDown = 20;
constexpr double oldSize = 0.85;
constexpr double strokeBeyond = 8;
constexpr double strokeHeight = 5;
constexpr double strokeTurn = -4;
constexpr Point tagPlace{128, -34};
constexpr double tagTurn = 50;
constexpr double tagSize = 0.72;
constexpr double tagTextRight = 10;
constexpr double pressTime = 150;

constexpr Colour oldPale = rgb(243, 230, 204);
constexpr Colour struckRed = rgb(214, 52, 40);

// The comic that explains the auto clicker
constexpr Point hintPlace{196, 8};
constexpr double hintSize = 0.7;
constexpr double tilt = 6;
constexpr double tiltedSize = 1.3;
const Pace uprights{.time = 150, .ease = Ease::outQuad};
constexpr Point comicClose{252, -124};

}  // namespace

// `slot_` is worked out from `type_`, so `type_` must be declared before it in the class: members
// are initialised in the order of their declaration, not of this list. Both must be set before the
// body runs, as nearly every part asks for one of them.
OfferDialog::OfferDialog(Scene& scene, CashDesk& desk)
    : SmallDialog(scene, scene.layers.questions, fall, shadeAlpha),
      scene_(scene),
      desk_(desk),
      type_(scene.game.iapData.currentOfferType),
      slot_(offerSlot(scene.game, type_)) {
    // The order is also the order of drawing: the boss comes first, so that the panel's ground can
    // cover his lower part.
    createBoss();
    createPanel();
    type_ == billOffer ? createBills() : createBundle();
    createButton();
    createCountdown();
    show();
    changeMood();
    // The first change is put off to 850 + 3000 = 3850, so that the time of the fall isn't taken
    // from the first mood. From then on changeMood() sets the timer itself, every 3000.
    mood_.after(landing + moodTime, [this] { changeMood(); });
}

OfferDialog::~OfferDialog() = default;

void OfferDialog::createBoss() {
    face_ = drawn_.sprite(panel, Frames(stage_.sheet("graphics/brontell_big_boss_heads1_04.png")),
                          "1-straight", bossPlace, bossSize);
    // Mouth and eyes are sprites of their own, set off from the head by distances that shrink with
    // it: the mouth is at -268 + 51 * 0.92, about -221, and the eyes are at about -286. Whoever
    // changes `bossSize` needn't touch the distances.
    mouth_ = drawn_.sprite(panel, Frames(stage_.sheet("graphics/brontell_big_boss_mouths_02.png")), "hidden",
                           {0, bossPlace.y + mouthDown * bossSize}, bossSize);
    eyes_ = drawn_.sprite(panel, Frames(stage_.sheet("graphics/brontell_big_boss_eyes_01.png")), "eyesdown",
                          {0, bossPlace.y - eyesUp * bossSize}, bossSize);
}

/** Glad to give, then worried what it costs him. */
void OfferDialog::changeMood() {
    glad_ = !glad_;
    // The smile grows with the trophies: none gives "1-happy", five give "6-happy", and from
    // twelve on it stays at "13-happy".
    const int teeth = std::min(static_cast<int>(trophiesWon(scene_.game)) + 1, mostTeeth);
    face_->show(glad_ ? "1-straight" : "1-worry");
    eyes_->show(glad_ ? "eyesdown" : "eyesup");
    mouth_->show(glad_ ? std::to_string(teeth) + "-happy" : "hidden");
    mood_.after(moodTime, [this] { changeMood(); });
}

void OfferDialog::createPanel() {
    drawn_.picture(panel, type_ == billOffer ? billGround : bundleGround, groundPlace);
    drawn_.sprite(panel, scene_.sheets->upgradeIcons, type_ == billOffer ? "offerstar" : "offerstar2",
                  starPlace, starSize);
    const Frames headlines(stage_.sheet("graphics/brontell_offer_headlines_01.png"));
    // The locale itself is the name of the frame, so the sheet needs one for every language the
    // game can be set to.
    drawn_.sprite(panel, headlines, scene_.game.locale, headlinePlace, headlineSize);
    const auto cross = drawn_.sprite(panel, scene_.sheets->upgradeIcons, "closebutton", closePlace);
    // The cross calls closeWanted() and takes nothing down itself.
    button(cross,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .ready = [this] { return ready(); },
            .sound = scene_.sounds->click},
           [this] { closeWanted(); });
}

void OfferDialog::createCountdown() {
    // The counter belongs to the scene and is moved into this panel, not made here. Its place and
    // scale are therefore set anew.
    TimeCounter& time = scene_.counter(Countdown::specialOffer);
    panel->insert(time.group);
    SmallDialog::write(time.group, timePlace);
    time.timeText->scale(1);
    time.show(true);
}

// What is offered

void OfferDialog::createBills() {
    // The offer borrows the pile and the title of an ordinary pack, the second or the third, but
    // the amount comes from the offer's own slot. createButton() makes the same choice for the old
    // price, so the two must be changed together.
    const bool cheap = slot_ == slot::special4;
    const int pack = cheap ? slot::package2 : slot::package3;
    ball_ = drawn_.picture(panel, "graphics/brontell_starball_blue2_01.png", ballPlace, ballSize);
    ball_->alpha = 0;
    tween(ball_, {.alpha = 1}, ballAppears);
    turn();
    drawn_.sprite(panel, scene_.sheets->billPiles, std::to_string(pack), ballPlace, pileSize);
    write(cheap ? "iap2" : "iap3", LetterSize::middle, packTitle, packRoom, stage::white);
    amount(goodsAt(slot_).bills, packAmount);
}

void OfferDialog::turn() {
    // Back to 0 before each round, which can't be seen as 360 looks the same. Without it the
    // second tween would run from 360 to 360 and the ball would stand still.
    ball_->rotation = 0;
    tween(ball_, {.rotation = 360}, {.time = turnTime}, [this] { turn(); });
}

void OfferDialog::createBundle() {
    drawn_.picture(panel, "graphics/brontell_offer_container_01.png", boxPlace);
    // Every type but the clicker is drawn as tools here; bills never get this far.
    const bool clicker = type_ == clickerOffer;
    // Picture, title and words are those of the shop's row as it stands now. They are read once
    // and don't follow a later change.
    const ShopRow sold =
        shopRow(scene_.game, clicker ? Upgrade::autoClicker : Upgrade::betterTools, scene_.now());
    const Frames& things = clicker ? scene_.sheets->boxingGlove : scene_.sheets->shopTools;
    // The same thing twice: first black, half clear and 4 lower as a shadow, then the real one on
    // top of it.
    for (const bool shadow : {true, false}) {
        const auto thing = drawn_.sprite(panel, things, sold.picture,
                                         {thingPlace.x, thingPlace.y + (shadow ? shadowDown : 0)},
                                         clicker ? gloveSize : toolSize);
        thing->rotation = clicker ? 0 : toolTurn;
        if (shadow) thing->tint = stage::black;
        if (shadow) thing->alpha = shadowAlpha;
    }
    write(sold.title, LetterSize::middle, nameAt, bundleRoom, stage::white, sold.titleNumber);
    write(sold.words, LetterSize::small, aboutAt, bundleRoom, gold, sold.wordsNumber);
    drawn_.sprite(panel, scene_.sheets->billPiles, "1", pilePlace, smallPile);
    drawn_.picture(panel, "graphics/brontell_plus_01.png", plusPlace, plusSize);
    amount(goodsAt(slot_).bills, bundleAmount);
    if (clicker) createHint();
}

/** From its left end; with the number, if there is one, it fills the room at most. */
void OfferDialog::write(std::string_view key, LetterSize size, Point at, double room, Colour tint,
                        const std::string& number) {
    const auto line = panel->group();
    SmallDialog::write(line, at);
    Label words(scene_, line, size, key);
    words->anchorX = 0;
    words->tint = tint;
    words.justify(stage::Text::Justify::left);
    // A second line goes below the first.
    auto oneLine = letters(scene_, line, size, "1");
    words->y = std::max(0.0, words->height() - oneLine->height()) / 2;
    oneLine.remove();
    double width = words->width();
    if (!number.empty()) {
        const auto counted = letters(scene_, line, size, number);
        counted->anchorX = 0;
        // The number follows the end of the words, and `width` then reaches to its end, so that
        // both count when the line is fitted.
        counted->x = width + numberRight * scene_.layout.scaler;
        counted->tint = tint;
        width = counted->x + counted->width();
    }
    // Words and number shrink together: 400 wide in a room of 300 gives 0.75. A line that fits
    // keeps its size.
    line->scale(std::min(1.0, room * scene_.layout.scaler / width));
}

void OfferDialog::amount(double bills, Point at) {
    const auto number = letters(scene_, panel, LetterSize::large, stage::numberText(bills));
    SmallDialog::write(number, at);
    number->anchorX = 0;
    number->tint = billGreen;
}

// What it costs

void OfferDialog::createButton() {
    const Layout& l = scene_.layout;
    const Game& game = scene_.game;
    buyButton = panel->group();
    SmallDialog::write(buyButton, buttonPlace);
    const auto face = drawn_.sprite(buyButton, scene_.sheets->shopButtons, "yellowoff", {}, buttonSize);
    const PriceLabel price(scene_, buyButton, game.iapData.iapPrices[slot_], phoneLetters * l.scaler);
    // With bills the price moves up by 20 instead of 6, to leave room for the old one below it.
    price.group->y = -(type_ == billOffer ? pricePairUp : priceUp) * l.scalerY;
    // At a scaler of 1, a price 100 wide gets the full 1.3, while one 190 wide gets 1.0 and just
    // fills the room. The 1.0 at the end keeps an empty price from dividing by zero.
    price.group->scale(std::min(priceSize, priceRoom * l.scaler / std::max(price.width(), 1.0)));
    if (type_ == billOffer)
        showOldPrice(game.iapData.iapPricesOnly[slot_],
                     slot_ == slot::special4 ? slot::package2 : slot::package3);
    button(buyButton,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .guard =
                [this] {
                    // Looked up at the press and not when the button is made, because the tools
                    // may have reached their highest level, or the auto clicker may have been
                    // acquired, while the dialog was open. Bills have no such limit.
                    const Game& now = scene_.game;
                    return !(type_ == toolsOffer && now.goldToolsMultiplier >= maxToolLevel) &&
                           !(type_ == clickerOffer && now.autoClickerLevel > 0);
                },
            .ready = [this] { return ready(); },
            .down = [face] { face->show("yellowon"); },
            .up = [face] { face->show("yellowoff"); },
            .sound = scene_.sounds->click},
           [this] { desk_.buy(slot_); });
}

/** Struck out, with what is saved on a tag. */
void OfferDialog::showOldPrice(double newAmount, int oldSlot) {
    const Layout& l = scene_.layout;
    const IapData& prices = scene_.game.iapData;
    const PriceLabel old(scene_, buyButton, prices.iapPrices[oldSlot], phoneLetters * l.scaler);
    old.tint(oldPale);
    old.group->y = oldDown * l.scalerY;
    old.group->scale(oldSize);
    // The label's width doesn't include its scale, so that is multiplied in. A label 100 wide
    // gives 85, and 8 beyond either end makes 101.
    const auto stroke = buyButton->box(old.width() * oldSize + 2 * strokeBeyond * l.scaler,
                                       strokeHeight * l.scalerY, struckRed);
    // Half the height as corner makes the ends round.
    stroke->corner = stroke->height() / 2;
    stroke->y = old.group->y;
    stroke->rotation = strokeTurn;

    // Reckoned from the bare numbers, as the other list holds the prices as they are written. When
    // nothing is saved the tag is left out, so "-0%" is never shown.
    const int saved = discount(newAmount, prices.iapPricesOnly[oldSlot]);
    if (saved == 0) return;
    // Picture and number share a group, so that they are turned and scaled as one.
    const auto tag = buyButton->group();
    drawn_.place(tag, tagPlace);
    tag->rotation = tagTurn;
    tag->scale(tagSize);
    drawn_.picture(tag, "graphics/brontell_offer_pricetag_01.png", {});
    letters(scene_, tag, LetterSize::middle, "-" + std::to_string(saved) + "%")->x = tagTextRight * l.scaler;
}

// What an auto clicker is

void OfferDialog::createHint() {
    const auto hint = drawn_.picture(panel, "graphics2/button_questionmark_03.png", hintPlace, hintSize);
    button(hint, {.time = pressTime, .ease = Ease::outQuad, .sound = scene_.sounds->click},
           [this] { showComic(); });
}

void OfferDialog::showComic() {
    comic_.remove();
    // Must be reset at each opening: left true from the last time, it would let a tap close the
    // comic while it is still turning upright.
    comicReady_ = false;
    // It goes into the dialog's outer group and not into the panel, so that its shade covers the
    // panel too.
    comic_ = group->group();
    const auto shade = comic_->box(stage_.actualWidth(), stage_.actualHeight(), stage::black);
    shade->alpha = shadeAlpha;
    const auto story = comic_->group();
    drawn_.picture(story, "graphics2/autoclicker_comic_02.png", {});
    const auto cross = drawn_.sprite(story, scene_.sheets->upgradeIcons, "closebutton", comicClose);
    // The cross appears once the story stands upright, the moment from which a tap counts. It has
    // no handler of its own: a tap anywhere on the comic closes it.
    cross->visible = false;
    // Leans to the left or to the right by chance, 6 either way, and starts at 1.3 times its size.
    story->rotation = randomBetween(0, 1) == 0 ? -tilt : tilt;
    story->scale(tiltedSize);
    tween(story, {.scaleX = 1, .scaleY = 1, .rotation = 0}, uprights, [this, cross] {
        cross->visible = true;
        comicReady_ = true;
    });
    onTouch(comic_, [this](const Touch& touch) {
        if (!touch.ended() || !comicReady_) return true;
        scene_.sounds->click();
        comic_.remove();
        return true;
    });
}
