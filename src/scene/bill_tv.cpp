/*
 * Runs a small television that slides in while a video can earn bills, flickers, and sends the
 * bills it earned to the status bar. turn(true) starts a timer that keeps calling refresh(), which
 * slides the television only when wanted() and out_ call for a change. A tap leads through
 * watch(), showBills() and fly() to the slide out. Meanwhile watching_ or flight_ makes it busy,
 * and refresh() leaves it alone.
 */
#include "scene/bill_tv.h"

#include "game/boosts.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/video_bills.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

constexpr int fromLevel = 5;  // of the first factory, in the first round

// In milliseconds
constexpr int shortestFlicker = 100;
constexpr int longestFlicker = 300;
constexpr int brightOneOf = 8;
constexpr int lookTime = 1000;  // until it sees that there is another video
const Pace slidesIn{.time = 200, .ease = Ease::outQuad};
const Pace slidesOut{.time = 200, .ease = Ease::inQuad};

// The bills at its upper corner, and how they fly
constexpr double billsAside = 70;
constexpr double billsUp = 62;
constexpr double billOffset = 6;
constexpr double billTurn = -18;
constexpr double rise = 64;
constexpr double grown = 1.5;
constexpr int mostTurn = 15;
const Pace rises{.time = 700, .ease = Ease::outQuad};
const Pace flies{.time = 500, .ease = Ease::inQuad};

}  // namespace

BillTv::BillTv(Scene& scene, const Ref<Group>& layer, Point home) : View(scene.stage), scene_(scene) {
    const Ref<Group> made = layer->group();
    made->scaleX = scene.layout.scaler;
    made->scaleY = scene.layout.scalerY;
    made->sprite(scene.sheets->tv, "shadow");
    texture_ = made->sprite(scene.sheets->tv, "gray");
    made->place(home.x, home.y);
    group = own(made);
    const double half = texture_->width() * made->scaleX;
    // Half the scaled width beyond the nearer edge. On a screen 400 wide, with a half width of 50,
    // a home at 300 waits at 450 and one at 100 waits at -50.
    hiddenX_ = home.x < scene.layout.screenW / 2 ? -half : scene.layout.screenW + half;
    group->x = hiddenX_;
    group->visible = false;

    const Ref<Group> stack = made->group();
    for (int i = 1; i <= 2; ++i) {
        // After the loop the member holds the second sprite, the one arrangeBills() hides when
        // there is a single bill. The two are turned by -18 and -36.
        secondBill_ = stack->sprite(scene.sheets->smallIcons, "bill");
        secondBill_->rotation = i * billTurn;
        if (i == 1) secondBill_->place(billOffset, billOffset);
    }
    stack->place(billsAside, -billsUp);
    bills_ = stack;
    air_ = own(scene.layers.flyers->group());
    air_->scaleX = scene.layout.scaler;
    air_->scaleY = scene.layout.scalerY;

    Press press{.time = 150, .ease = Ease::outQuad};
    press.rest = {group.rest.scaleX, group.rest.scaleY};
    press.guard = [this] { return !busy() && !out_; };
    press.ready = [this] { return scene_.game.uiActive; };
    press.sound = [this] {
        texture_->show("color");
        // Restarts the flicker timer, so that the colour stays for 300 milliseconds after the
        // press.
        flicker_.after(longestFlicker, [this] { flicker(); });
    };
    button(group, std::move(press), [this] { watch(); });
}

bool BillTv::hasVideo() const {
    return scene_.gameAds && scene_.gameAds->videoAdAvailable && billsForVideo(scene_.game) > 0;
}

bool BillTv::wanted() const {
    const Game& game = scene_.game;
    const bool met = trophiesWon(game) > 0 || game.factory[1].factoryLevel >= fromLevel;
    return on_ && hasVideo() && met && !powerUpRuns(scene_.game);
}

void BillTv::turn(bool on) {
    on_ = on;
    on ? lookLater() : looks_.cancel();
    refresh();
}

/** Another video may wait, or come. */
void BillTv::lookLater() {
    looks_.every(lookTime, [this] { refresh(); });
}

void BillTv::refresh() {
    if (busy()) return;
    // Equal means that something has to change: wanted and out slides in, unwanted and not out
    // slides out. out_ is then also the right direction to pass on.
    if (wanted() == out_) slide(out_);
    if (!out_) arrangeBills(billsForVideo(scene_.game));
}

void BillTv::slide(bool in) {
    out_ = !in;
    group.slide.cancel();
    if (in) {
        group->visible = true;
        flicker();
        group.slide = tween(group, {.x = group.rest.x}, slidesIn);
        return;
    }
    flicker_.cancel();
    group.slide = tween(group, {.x = hiddenX_}, slidesOut, [this] { group->visible = false; });
    // When turn(false) sent it away nobody is looking any more, so there is no signal and the
    // timer stays off.
    if (!on_) return;
    left();
    lookLater();
}

void BillTv::flicker() {
    const bool bright = randomBetween(1, brightOneOf) == 1;
    // The picture is left alone while busy, but the timer goes on. Otherwise about one change in
    // eight is bright.
    if (!busy()) texture_->show(!hasVideo() ? "off" : bright ? "color" : "gray");
    flicker_.after(randomBetween(shortestFlicker, longestFlicker), [this] { flicker(); });
}

void BillTv::arrangeBills(int bills) {
    // After a flight the bills still hang in air_, enlarged or moved; this brings them back to the
    // television and to their resting state.
    group->insert(bills_);
    bills_.rest.restore(bills_);
    bills_->visible = true;
    secondBill_->visible = bills > 1;
}

void BillTv::watch() {
    if (!hasVideo()) return refresh();
    watching_ = true;
    const auto show = whileHere([this](int bills) { showBills(bills); });
    scene_.gameAds->showVideoAd({.videoAdType = "shoptv",
                                 .reward =
                                     [&scene = scene_, show] {
                                         // Credits and saves through the scene alone and before
                                         // any animation, so the payment doesn't depend on the
                                         // television.
                                         const Seconds now = scene.now();
                                         const int bills = earnVideoBills(scene.game, now);
                                         scene.saver->saveGame();
                                         show(bills);
                                     },
                                 .cancel = whileHere([this] {
                                     watching_ = false;
                                     texture_->show("off");
                                     slide(false);
                                 })});
}

void BillTv::showBills(int bills) {
    watching_ = false;
    texture_->show("off");
    arrangeBills(bills);
    scene_.sounds->play(scene_.sounds->blingSound);
    underway_.fly(bills);
    group->visible = true;
    // air_ has the television's scale and now its place too, so the bills don't jump when they
    // change groups.
    air_->place(group->x, group->y);
    air_->insert(bills_);
    flight_ = tween(bills_,
                    {.y = bills_.rest.y - rise,
                     .scaleX = grown,
                     .scaleY = grown,
                     .rotation = randomBetween(-mostTurn, mostTurn)},
                    rises, [this] { fly(); });
    paid(bills);
}

void BillTv::fly() {
    // The tween works in the coordinates of air_, so the icon's place is converted by way of the
    // screen.
    const Point purse = air_->fromScreen(scene_.statusBar->bill->toScreen({}));
    flight_ =
        tween(bills_, {.x = purse.x, .y = purse.y, .scaleX = 1, .scaleY = 1, .rotation = 0}, flies, [this] {
            // Emptied first, so that whoever hears left() from the slide below no longer finds the
            // television busy.
            flight_ = {};
            bills_->visible = false;
            bills_->rotation = 0;
            scene_.sounds->play(scene_.sounds->cashSound);
            underway_.land();
            slide(false);
        });
}
