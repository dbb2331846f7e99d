#include "rewards/mystery_box.h"

#include "floor/power_up_effects.h"
#include "game/numbers.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

// Places on the panel, counted from its middle
constexpr Point boxPlace{0, -122};
constexpr double titleX = 0;
constexpr double picturedTitleX = -80;  // these words begin at their place
constexpr Point closePlace{284, -331};

constexpr int opens = 600;  // milliseconds after it was paid for
constexpr int tells = 300;  // later, when the prize has left the box
constexpr int boxStays = 150;
constexpr double haloBesides = 0.6;  // once there is more to be told
constexpr double prizeRises = 32;
const Pace movesAside{.time = 350, .ease = Ease::inOutQuad};
const Pace prizeLeaves{.time = 300, .ease = Ease::outQuad};
const Pace prizeSettles{.time = 350, .ease = Ease::inQuad};

constexpr int threeBillsOnceIn = 5;

constexpr double billsApart = 54;
const Pace billFlies{.time = 800, .ease = Ease::outQuad};
constexpr double billDelay = 150;
constexpr double nextBill = 200;

}  // namespace

const GiftDialog::Look MysteryBox::look{.panel = "graphics2/brontell_mystery_box_bg_01.png",
                                        .halo = "graphics2/brontell_starball_04.png",
                                        .boxes = "graphics2/brontell_mystery_box_03.png",
                                        .shut = "mystery-close",
                                        .boxSize = 1.4,
                                        .place = boxPlace,
                                        .offer = "collect",
                                        .strip = false,
                                        .offerDown = 175};

MysteryBox::MysteryBox(Scene& scene, PowerUp gift, bool free)
    : GiftDialog(scene, Flyer::mysteryBox, gift, free, look) {
    createCross();
    present_->visible = halo_->visible = true;
    turnHalo();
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
    if (inside_ == gift_) moveAside();
    triple();
    after(opens, [this] { reveal(); });
}

void MysteryBox::draw() {
    Game& game = scene_.game;
    inside_ = openMysteryBox(game, gift_);
    if (inside_ != PowerUp::none) return;
    bills_ = randomBetween(1, threeBillsOnceIn) == threeBillsOnceIn ? 3 : 2;
    game.bills += bills_;
    underway_.fly(bills_);
    game.billsOwed = 0;
}

/** There is more to be told about a gift. */
void MysteryBox::moveAside() {
    const Point place = drawn_.at(besideWords.x, besideWords.y);
    tween(present_, {.x = place.x, .y = place.y}, movesAside);
    prize_->place(place.x, place.y);
    halo_->place(place.x, place.y);
    drawn_.size(halo_, haloBesides);
}

void MysteryBox::reveal() {
    openBox("mystery-open", boxStays);
    inside_ == PowerUp::none ? showBills() : raisePrize();
    after(tells, [this] { tell(); });
}

void MysteryBox::raisePrize() {
    if (inside_ != gift_) showPrize(PowerUpEffects::lookOf(inside_).prize);
    prize_->visible = true;
    prize_->toFront();
    const double y = prize_->y;
    tween(prize_, {.y = y - prizeRises * scene_.layout.scalerY}, prizeLeaves, [this, y] {
        tween(prize_, {.y = y}, prizeSettles);
        pulsePrize(false);
    });
}

void MysteryBox::showBills() {
    nameStart("collect");
    for (int i = 0; i < bills_; ++i) {
        const double down = (i - (bills_ - 1) / 2.0) * billsApart;
        flyingBills_.push_back(drawn_.sprite(panel_, scene_.sheets->powerUpIcons, "bigbill",
                                             {boxPlace.x, boxPlace.y + down}, 1.3));
    }
}

void MysteryBox::tell() {
    const bool gift = inside_ == gift_;
    const bool bills = inside_ == PowerUp::none;
    if (!gift && !bills) {
        title_.set(scene_.texts[PowerUpEffects::lookOf(inside_).title]);
        title_->x = (scene_.specialFont ? picturedTitleX : titleX) * scene_.layout.scaler;
    }
    halo_->visible = true;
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
    tween(shade_, {.alpha = 0}, {.time = 950, .ease = Ease::inQuad});
    const Point counter = panel_->fromScreen(scene_.statusBar->bill->toScreen({}));
    for (int i = 0; i < bills_; ++i) {
        const bool last = i == bills_ - 1;
        Pace pace = billFlies;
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
