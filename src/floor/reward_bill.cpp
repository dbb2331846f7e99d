/*
 * Gives the player one bill and shows it travelling in two legs of 500 ms: fly lifts it, cross
 * takes it to the status bar. The game state is changed and saved before anything moves, so an
 * interrupted flight costs nothing.
 */
#include "floor/reward_bill.h"

#include <utility>

#include "game/game.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

constexpr double turned = -36;
constexpr double grown = 1.4;
constexpr double rise = 64;
const Pace pace{.time = 500, .ease = Ease::inQuad};

}  // namespace

RewardBill::RewardBill(Scene& scene)
    : View(scene.stage),
      scene_(scene),
      bill_(own(scene.layers.flyers->sprite(scene.sheets->smallIcons, "bill"))) {
    bill_->visible = false;
}

void RewardBill::fly(Point from, Act landed) {
    const Layout& l = scene_.layout;
    ++scene_.game.bills;
    // Pairs with land() in cross; until then the bill counts as under way.
    underway_.fly(1);
    scene_.saver->saveGame();
    bill_->place(from.x, from.y);
    bill_->scaleX = l.scaler;
    bill_->scaleY = l.scalerY;
    bill_->rotation = turned;
    bill_->visible = true;
    scene_.sounds->play(scene_.sounds->blingSound);
    // It rises 64 while growing from 1 to 1.4 and turning from -36 degrees to upright.
    const Goal above{.y = from.y - rise * l.scalerY,
                     .scaleX = grown * l.scaler,
                     .scaleY = grown * l.scalerY,
                     .rotation = 0};
    flight_ = tween(bill_, above, pace, [this, landed = std::move(landed)] { cross(landed); });
}

void RewardBill::cross(Act landed) {
    // Looked up when the second leg begins, so it fits where the status bar is then.
    const Point bills = scene_.statusBar->bill->toScreen({});
    const Goal there{
        .x = bills.x, .y = bills.y, .scaleX = scene_.layout.scaler, .scaleY = scene_.layout.scalerY};
    flight_ = tween(bill_, there, pace, [this, landed = std::move(landed)] {
        bill_->visible = false;
        scene_.sounds->play(scene_.sounds->blingSound2);
        underway_.land();
        // The callback is optional, and runs last, when the bill is hidden and counted.
        if (landed) landed();
    });
}
