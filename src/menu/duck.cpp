/*
 * Counts quick taps on a duck and answers them with small jumps, a counter and three payments of
 * bills, each made once. tapped() leads through it all: it winds up the timer that calls forget(),
 * counts, lets earned() choose a bonus for pay(), and ends with bounce(). The bill that flies to
 * the status bar is also a lock, for nothing more is earned while it is visible. When all three
 * bonuses are collected, taps do nothing.
 */
#include "menu/duck.h"

#include <algorithm>

#include "game/game.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

constexpr int patience = 1000;  // milliseconds from one tap to the next

// From how many taps on
constexpr int bounces = 5;
constexpr int countShown = 30;
/** How large the logo jumps. */
constexpr struct {
    // The largest number must stay first, because bounce() takes the first row that is reached:
    // 350 taps pass over 1000, 500 and 400 and get 1.07.
    int taps;
    double size;
} jumps[] = {{1000, 1.1}, {500, 1.09}, {400, 1.08}, {300, 1.07}, {200, 1.06}, {100, 1.05}, {20, 1.02}};

constexpr double dipped = 0.95;
const Pace springsBack{.time = 100, .ease = Ease::inQuad};
const Pace logoShrinks{.time = 150, .ease = Ease::inQuad};

// The bill rises beside the duck, waits, and flies to the others
constexpr double rises = 96;
constexpr double grows = 1.5;
constexpr int leans = 5;  // degrees at most
constexpr double flight = 700;
constexpr double waits = 300;
constexpr double amountLeft = 34;

}  // namespace

struct Duck::Bonus {
    int taps;
    int bills;
    const char* amount;
    // Points to the flag in Game, so that one loop can ask and set all three.
    bool Game::*collected;
};

/** The dearest first. */
const Duck::Bonus Duck::bonuses[] = {
    {10000, 5, "5 X ", &Game::duckBonus3collected},
    {1000, 3, "3 X ", &Game::duckBonus2collected},
    {100, 1, "", &Game::duckBonus1collected},
};

Duck::Duck(Scene& scene, const Ref<Group>& parent, const Ref<Picture>& logo)
    : View(scene.stage), scene_(scene), logo_(logo) {
    const Layout& l = scene.layout;
    bill_ = parent->group();
    const auto bill = bill_->sprite(scene.sheets->smallIcons, "bill");
    bill->scaleX = l.scaler;
    bill->scaleY = l.scalerY;
    amount_ = letters(scene, bill_, LetterSize::middle);
    // Held at its right edge, so a longer amount grows away from the bill and not into it.
    amount_->anchorX = 1;
    amount_->x = -amountLeft * l.scaler;
    amount_->tint = billGreen;
    bill_->visible = false;
    body = parent->sprite(scene.sheets->upgradeIcons, "duck");
    body->scaleX = l.scaler;
    body->scaleY = l.scalerY;
    counter = letters(scene, parent, LetterSize::middle, "0");
    counter->visible = false;
    // Every phase of the touch is taken, but only letting go counts as a tap.
    onTouch(body, [this](const Touch& touch) {
        if (touch.phase == Touch::Phase::ended) tapped();
        return true;
    });
}

void Duck::settle() {
    body.settle();
    logo_.settle();
    // The duck has settled by now; pay() later lets the bill start from this place.
    bill_->place(body->x, body->y);
    bill_.settle();
}

void Duck::tapped() {
    const Game& game = scene_.game;
    // The tap that collects the last bonus still runs to its end, and its timer hides the counter
    // afterwards.
    if (std::ranges::all_of(bonuses, [&](const Bonus& bonus) { return game.*bonus.collected; })) return;
    rest_.after(patience, [this] { forget(); });
    ++taps_;
    if (const Bonus* bonus = earned()) pay(*bonus);
    if (taps_ >= bonuses[0].taps) {
        // The tap that fills the round is the first of the next one, so bounce() already sees 1
        // and nothing jumps.
        taps_ = 1;
        counter->visible = false;
    }
    bounce();
    counter->set(taps_);
    counter->visible = taps_ >= countShown;
}

void Duck::forget() {
    taps_ = 0;
    counter->visible = false;
}

const Duck::Bonus* Duck::earned() {
    // Nothing is lost by waiting: the comparison below is "at least", so a later tap of the same
    // series gets the bonus.
    if (bill_->visible) return nullptr;
    for (const Bonus& bonus : bonuses)
        if (taps_ >= bonus.taps && !(scene_.game.*bonus.collected)) return &bonus;
    return nullptr;
}

void Duck::bounce() {
    if (taps_ >= bounces) {
        // The old movement goes first, and the size is taken from the resting one. However fast
        // the taps come, the duck dips to 0.95 and doesn't shrink further.
        body.anim.cancel();
        body->scaleX = dipped * body.rest.scaleX;
        body->scaleY = dipped * body.rest.scaleY;
        body.anim = tween(body, body.rest.size(), springsBack);
    }
    for (const auto& [from, size] : jumps) {
        if (taps_ < from) continue;
        logo_.anim.cancel();
        logo_->scaleX = size * logo_.rest.scaleX;
        logo_->scaleY = size * logo_.rest.scaleY;
        logo_.anim = tween(logo_, logo_.rest.size(), logoShrinks);
        return;
    }
}

/** Nobody taps so often again because he was called away. */
void Duck::pay(const Bonus& bonus) {
    scene_.game.*bonus.collected = true;
    scene_.game.bills += bonus.bills;
    // The bills are booked at once but arrive 700 + 300 + 700 = 1700 milliseconds later; land()
    // must follow at the end of the flight.
    underway_.fly(bonus.bills);
    scene_.saver->saveGame();

    const Layout& l = scene_.layout;
    amount_->set(bonus.amount);
    // The last flight left the bill at the status bar with another scale.
    bill_.rest.restore(bill_);
    bill_->rotation = 0;
    bill_->visible = true;
    bill_->toFront();
    // After the bill, so that it comes up from behind the duck.
    body->toFront();
    scene_.sounds->play(scene_.sounds->blingSound);
    const Goal up{.x = bill_.rest.x + rises * l.scaler,
                  .y = bill_.rest.y - rises * l.scalerY,
                  .scaleX = grows,
                  .scaleY = grows,
                  .rotation = randomBetween(-leans, leans)};
    tween(bill_, up, {.time = flight, .ease = Ease::outQuad});
    const auto& home = scene_.statusBar->bill;
    // Both movements are started now. The delay of 1000 milliseconds lets the first one end and
    // the bill hang still for 300 before this one takes over.
    tween(bill_, {.x = home->x, .y = home->y, .scaleX = 1, .scaleY = 1, .rotation = 0},
          {.time = flight, .ease = Ease::outQuad, .delay = flight + waits}, [this] {
              // This also lets earned() give the next bonus.
              bill_->visible = false;
              underway_.land();
              scene_.sounds->play(scene_.sounds->cashSound);
          });
}
