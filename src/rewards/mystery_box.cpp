/*
 * Keeps a box shut until a bill, a video or a free raise opens it, then shows one of three
 * outcomes: the gift it was made with, another prize, or bills. giveMore() draws the outcome at
 * once, so that the base class saves it, and the opening is played afterwards: reveal() lifts the
 * prize out, tell() says what it is and brings the start key. Bills are credited at the draw, and
 * taking them only plays their flight to the counter.
 */
#include "rewards/mystery_box.h"

#include "floor/power_up_effects.h"
#include "game/numbers.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "text/special_font.h"

namespace {

// Places on the panel, counted from its middle
constexpr Point closePlace{284, -331};
constexpr double nameDown = 118;  // of what is told no more about

constexpr int opens = 600;  // milliseconds after it was paid for
constexpr int tells = 300;  // later, when the prize has left the box
constexpr int boxStays = 150;
const Pace prizeLeaves{.time = 300, .ease = Ease::outQuad};
const Pace prizeSettles{.time = 350, .ease = Ease::inQuad};

constexpr int threeBillsOnceIn = 5;

constexpr double billsPlace = -64;  // with nothing to tell about them they have the panel for themselves
constexpr double billSize = 1.6;
constexpr double billsApart = 90;
const Pace billFlies{.time = 800, .ease = Ease::outQuad};
constexpr double billDelay = 150;
constexpr double nextBill = 200;

}  // namespace

const GiftDialog::Look MysteryBox::look{.panel = "graphics2/brontell_mystery_box_bg_01.png",
                                        .halo = "graphics2/brontell_starball_04.png",
                                        .boxes = "graphics2/brontell_mystery_box_03.png",
                                        .boxSize = 1.4,
                                        .mouth = 30,
                                        .place = {0, -122},
                                        .prizeSize = 1.45,
                                        .title = {0, -286},
                                        .terms = {-62, 52},
                                        .offer = "collect",
                                        .strip = false,
                                        .offerDown = 175};

MysteryBox::MysteryBox(Scene& scene, PowerUp gift, bool free)
    : GiftDialog(scene, Flyer::mysteryBox, gift, free, look) {
    createCross();
    present_->visible = true;
    shine();
    showDoubler();
}

void MysteryBox::prepare(stage::Stage& stage) {
    GiftDialog::prepare(stage, look);
}

void MysteryBox::createCross() {
    closeButton = drawn_.sprite(panel_, scene_.sheets->upgradeIcons, "closebutton", closePlace);
    button(closeButton,
           {.time = 150,
            .ease = Ease::outQuad,
            .ready = [this] { return !busy_; },
            .decided = [this] { leave(); }},
           [this] {
               if (leaves_) scene_.rewards->finishGift(PowerUp::none, {});
           });
}

// --- It opens ---

void MysteryBox::giveMore(bool) {
    draw();
    closeButton->visible = doubler->group->visible = halo_->visible = false;
    triple();
    after(opens, [this] { reveal(); });
}

void MysteryBox::draw() {
    Game& game = scene_.game;
    inside_ = openMysteryBox(game, gift_);
    if (inside_ != PowerUp::none) return;
    // Of the numbers 1 to 5 only 5 brings three bills; the others bring two.
    bills_ = randomBetween(1, threeBillsOnceIn) == threeBillsOnceIn ? 3 : 2;
    game.bills += bills_;
    underway_.fly(bills_);
    // The bills just credited settle the one that was paid. With a gift inside it stays owed until
    // start().
    game.billsOwed = 0;
}

// If the box holds gift_ itself, the picture from createPrize() stays. The box has faded after 150
// + 150 ms, just when the prize ends its 300 ms rise and tell() is due.
void MysteryBox::reveal() {
    openBox(boxStays);
    if (inside_ == PowerUp::none)
        showBills();
    else if (inside_ != gift_)
        showPrize(PowerUpEffects::lookOf(inside_).prize);
    raiseTreasure(prizeLeaves, prizeSettles, [this] {
        shine();
        pulsePrize(false);
    });
    after(tells, [this] { tell(); });
}

void MysteryBox::showBills() {
    nameStart("collect");
    prize_->visible = false;
    // raiseTreasure() settles at rest.y, so the new place has to be set before it is called.
    treasure_.rest.y = halo_->y = billsPlace * scene_.layout.scalerY;
    for (int i = 0; i < bills_; ++i) {
        // Centred on the group: two bills stand at -45 and 45, three at -90, 0 and 90. Dividing by
        // 2.0 keeps the half.
        const double down = (i - (bills_ - 1) / 2.0) * billsApart;
        flyingBills_.push_back(
            drawn_.sprite(treasure_, scene_.sheets->powerUpIcons, "bigbill", {0, down}, billSize));
    }
}

// Strength and time were written for gift_, so another prize shows its name alone, and bills show
// neither.
void MysteryBox::tell() {
    const bool gift = inside_ == gift_;
    const bool bills = inside_ == PowerUp::none;
    if (!gift && !bills) {
        const Phrase name = scene_.texts[PowerUpEffects::lookOf(inside_).title];
        title_.set(name);
        title_->y = nameDown * scene_.layout.scalerY;
        // These words begin at their place where they are pictures.
        if (scene_.specialFont) title_->x = -scene_.specialFont->width(name.picture) / 2;
    }
    title_->visible = !bills;
    icon_->visible = strength->visible = bar_->visible = gift;
    showStart();
}

// --- The player takes it ---

void MysteryBox::take(const PowerUpTerms& terms) {
    inside_ == PowerUp::none ? collectBills() : scene_.rewards->finishGift(inside_, terms);
}

void MysteryBox::collectBills() {
    startButton->visible = false;
    // The counter's place is worked out below in the treasure's own coordinates, so the treasure
    // has to hold still from here on.
    treasure_.anim.cancel();
    tween(shade_, {.alpha = 0}, {.time = 950, .ease = Ease::inQuad});
    const Point counter = treasure_->fromScreen(scene_.statusBar->bill->toScreen({}));
    for (int i = 0; i < bills_; ++i) {
        const bool last = i == bills_ - 1;
        Pace pace = billFlies;
        // Three bills leave at 150, 350 and 550 ms and land at 950, 1150 and 1350. finishGift()
        // waits for the last one, when land(1) has been called as often as draw() announced with
        // fly().
        pace.delay = billDelay + i * nextBill;
        const Goal home{.x = counter.x,
                        .y = counter.y,
                        .scaleX = 0.5 * scene_.layout.scaler,
                        .scaleY = 0.5 * scene_.layout.scalerY};
        tween(flyingBills_[i], home, pace, [this, i, last] {
            flyingBills_[i]->visible = false;
            scene_.sounds->play(scene_.sounds->cashSound);
            underway_.land(1);
            if (last) scene_.rewards->finishGift(PowerUp::none, {});
        });
    }
}
