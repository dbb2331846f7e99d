/*
 * Plays a caught gift box as a timed scene and decides what is on offer after each raise. The
 * constructor sets four timers: the box appears, opens by itself, then the offer and the start key
 * follow. Opening lifts the prize out, and the end of that movement brings its strength and time.
 * After a raise the time is tripled, and the strip then either offers one more or has nothing left
 * to sell.
 */
#include "rewards/gift_box.h"

#include "game/boosts.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "rewards/rewards.h"
#include "scene/scene.h"

namespace {

constexpr double startWithStripDown = 67;  // with all the time there is, it stands on the strip
constexpr double timeBesideWords = 12;

// When what happens, in milliseconds from the catch
constexpr int boxComes = 200;
constexpr int boxOpens = 1500;
constexpr int doublerComes = 2500;
constexpr int startComes = 3900;
constexpr int startComesLate = 6700;  // a new player looks at the free offer first

constexpr int boxStays = 300;
const Pace prizeHops{.time = 150, .ease = Ease::outQuad};
const Pace prizeSettles{.time = 300, .ease = Ease::inQuad};

constexpr int knowsGifts = 3;  // factories

}  // namespace

bool learnsGifts(const Game& game) {
    return trophiesWon(game) == 0 && factoriesOpen(game) < knowsGifts;
}

// GiftDialog keeps a reference to this, not a copy, so it has to outlive each dialog; static
// storage sees to that.
const GiftDialog::Look GiftBox::look{.panel = "graphics/brontell_powerup_bg_02.png",
                                     .halo = "graphics/brontell_starball_03.png",
                                     .boxes = "graphics2/brontell_caught_gift_01.png",
                                     .boxSize = 1.1,
                                     .mouth = 12,
                                     .place = {-144, -155},
                                     .prizeSize = 1.15,
                                     .title = {-24, -286},
                                     .terms = {54, -193},
                                     .offer = "tripleTime",
                                     .strip = true,
                                     .offerDown = 67};

GiftBox::GiftBox(Scene& scene, PowerUp gift, bool free)
    : GiftDialog(scene, Flyer::giftBox, gift, free, look) {
    addedTime_ = letters(scene, doubler->group, LetterSize::middle);
    addedTime_->visible = false;
    after(boxComes, [this] { present_->visible = true; });
    after(boxOpens, [this] { open(); });
    after(doublerComes, [this] { showDoubler(); });
    after(free ? startComesLate : startComes, [this] { showStart(); });
}

void GiftBox::prepare(stage::Stage& stage) {
    GiftDialog::prepare(stage, look);
}

void GiftBox::open() {
    openBox(boxStays);
    title_->visible = true;
    raiseTreasure(prizeHops, prizeSettles, [this] { reveal(); });
}

void GiftBox::reveal() {
    icon_->visible = strength->visible = bar_->visible = true;
    shine();
    pulsePrize(false);
}

// The base class has already cleared free_ when it calls this, so a new player is recognised by
// learnsGifts(). Hiding billButton also makes offersMore() false, and pay() then takes no further
// bill.
void GiftBox::giveMore(bool byVideo) {
    if (byVideo) scene_.game.previousTripleAdTimeStamp = scene_.now();
    triple();
    if (learnsGifts(scene_.game)) {
        doubler->tv->visible = doubler->billButton->visible = false;
        doubler->words->y = 0;
    } else if (tripled_ == 1) {
        offerTime();
    } else {
        offerNothing();
    }
}

/** Once more as much. */
void GiftBox::offerTime() {
    // The second raise adds as much as the first one reached: with 10 minutes at this level the
    // bar shows 30, the strip offers +30, and then the bar shows 60.
    const Seconds once = powerUpDuration(gift_, factoryHere(scene_.game).factoryLevel);
    doubler->offerVideo(true);
    doubler->words.set(scene_.texts["addTime"]);
    addedTime_->set("+" + formatMinutesSeconds(3 * once));
    addedTime_->visible = true;
    // Words and time are centred as one line. With words 200 wide, a gap of 12 and a time of 88,
    // width is 300: the words run from -150 to 50, the time is centred at 106 and ends at 150.
    const double gap = timeBesideWords * scene_.layout.scaler;
    const double width = doubler->words->width() + gap + addedTime_->width();
    doubler->words->anchorX = 0;
    doubler->words->x = -width / 2;
    addedTime_->place((width - addedTime_->width()) / 2, doubler->words->y);
}

void GiftBox::offerNothing() {
    doubler->tv->visible = doubler->billButton->visible = false;
    doubler->words->visible = addedTime_->visible = false;
    showStart();
    startButton->y = startWithStripDown * scene_.layout.scalerY;
    doubler->burstStars({});
}

void GiftBox::take(const PowerUpTerms& terms) {
    scene_.rewards->finishGift(gift_, terms);
}
