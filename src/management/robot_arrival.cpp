/*
 * Plays the change from a person to a robot on a worker's card. The constructor starts kick() and
 * fly() together, and their delays make the boot seem to cause the flight. The end of the flight
 * calls fall(), which brings the same card back from above as a robot and then calls landed_.
 * personShown_ tells the card which of the two to show meanwhile.
 */
#include "management/robot_arrival.h"

#include "management/worker_card.h"
#include "scene/catalogue.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

// The boot, seen from the card; it takes aim, kicks and is pulled back
constexpr Point bootPlace{-112, 24};
constexpr double aims = 30;  // degrees
constexpr double kicks = -30;
constexpr double kickWay = 64;
// The kick runs from 400 to 500 ms; the flight starts at 490, just before the boot is at its
// furthest.
const Pace kickPace{.time = 100, .ease = Ease::inExpo, .delay = 400};
constexpr double backWay = 32;
const Pace backPace{.time = 200, .delay = 500};

// Whoever is kicked flies out at the upper right
constexpr double beyond = 128;
constexpr double up = 256;
constexpr double turn = 30;
const Pace flight{.time = 360, .ease = Ease::outExpo, .delay = 490};

const Pace fallPace{.time = 600, .ease = Ease::inQuad};

}  // namespace

RobotArrival::RobotArrival(Scene& scene, WorkerCard& card, Act landed)
    : View(scene.stage),
      scene_(scene),
      held_(scene.game),
      card_(card),
      above_(card.group, card.group->parent()),
      landed_(std::move(landed)),
      statusBar_(scene.statusBar->group, scene.layers.cards) {
    card_.key->visible = false;
    card_.group.anim.cancel();
    // All ways below are measured from the resting place, so an unfinished animation must not
    // shift the start.
    card_.group.rest.restore(card_.group);
    // The surprise lasts until he is out of sight: 490 + 360 = 850 ms.
    card_.feel("eyesstraight", "mouthsurprise", static_cast<int>(flight.delay + flight.time));
    kick();
    fly();
}

RobotArrival::~RobotArrival() {
    // Also covers an arrival that is cut short, wherever the card happens to be.
    card_.group.rest.restore(card_.group);
    card_.group->rotation = 0;
}

void RobotArrival::kick() {
    const Placing drawn(scene_);
    const Point from = drawn.at(bootPlace.x, bootPlace.y);
    boot_ = own(card_.group->parent()->sprite(scene_.sheets->upgradeIcons, "boot"));
    drawn.size(boot_);
    boot_->place(card_.group.rest.x + from.x, card_.group.rest.y + from.y);
    boot_->rotation = aims;
    tween(boot_, {.x = boot_->x + kickWay * scene_.layout.scaler, .rotation = kicks}, kickPace, [this] {
        scene_.sounds->play(scene_.sounds->firekick3);
        tween(boot_, {.x = boot_->x - backWay * scene_.layout.scaler, .rotation = 0, .alpha = 0}, backPace,
              [this] { boot_.remove(); });
    });
}

void RobotArrival::fly() {
    const Layout& l = scene_.layout;
    tween(
        card_.group,
        {.x = l.contentWidth + beyond * l.scaler, .y = card_.group.rest.y - up * l.scalerY, .rotation = turn},
        flight, [this] { fall(); });
}

void RobotArrival::fall() {
    auto& card = card_.group;
    // Has to change before the refresh, which leaves the figure as it is while the person is
    // shown.
    personShown_ = false;
    card_.refresh();
    card_.key->visible = true;
    card->rotation = 0;
    // A whole content height above its place, so it comes in from beyond the upper edge.
    card->place(card.rest.x, card.rest.y - scene_.layout.contentHeight);
    tween(card, card.rest.place(), fallPace, [this] {
        const auto landed = landed_;  // this ends with it
        landed();
    });
}
