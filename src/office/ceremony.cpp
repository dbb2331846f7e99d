/*
 * Runs the show along a fixed timetable: the constructor starts the cheering and sets four timers,
 * all counted from that moment. The steps move the boss's right hand and the stand's trophy
 * directly, so whatever the boss and the stand were doing with them is stopped first. The last
 * timer only sends over.
 */
#include "office/ceremony.h"

#include "floor/floor.h"
#include "floor/power_ups.h"
#include "game/boosts.h"
#include "game/numbers.h"
#include "office/big_boss.h"
#include "office/trophy_stand.h"
#include "office/vault.h"
#include "scene/scene.h"

namespace {

// When what happens, in milliseconds from the beginning
constexpr int taken = 4000;
constexpr int nextComes = 6300;
// Used only as a distance from nextComes: the stand brings the trophy 200 ms after the vault is
// shut.
constexpr int nextSlidesIn = 6500;
constexpr int logoShows = 7100;
constexpr int end = 11300;

constexpr double ballSize = 320;
const Pace spins{.time = 12000};
constexpr double spinTurn = 1400;

// The trophy on its way: above his fist, then with it into the safe
constexpr double inHandUp = 64;
constexpr double stored = 0.9;  // its size there
// The trophy waits in his hand for a second and travels from 5000 to 5300. The hand then waits and
// returns from 5600 to 5900, well before nextComes at 6300.
const Pace carries{.time = 300, .ease = Ease::outQuad, .delay = 1000};
const Pace returns{.time = 300, .ease = Ease::outQuad, .delay = 300};

constexpr double logoWidth = 512;
constexpr double logoHeight = 358;
constexpr double logoShare = 0.25;  // of the screen, below the desk's edge
constexpr double logoGrows = 1.1;
const Pace throbs{.time = 40};

}  // namespace

Ceremony::Ceremony(Scene& scene, const Room& room, const Cast& cast, int next)
    : View(scene.stage),
      scene_(scene),
      fanfare_(*scene.sounds, Tune::fanfare),
      room_(room),
      cast_(cast),
      next_(next) {
    scene.floor->powerUps->endPowerUp(runningHere(scene.game));
    scene.sounds->play(scene.sounds->blingSound2);
    cast.vault.shut();
    createStarBall(room);
    cast.boss.cheer();
    cast.stand.present();
    after(taken, [this] { takeTrophy(); });
    after(nextComes, [this] { bringNext(); });
    after(logoShows, [this] { showLogo(); });
    after(end, [this] { over(); });
}

void Ceremony::createStarBall(const Room& room) {
    starBall_ = room.onDesk->picture("graphics/brontell_starball_03.png", ballSize, ballSize);
    starBall_->y = TrophyStand::presentDown;
    spin();
}

void Ceremony::spin() {
    // Back to 0, so that the next turn has the whole way to go again.
    starBall_->rotation = 0;
    starBall_.anim = tween(starBall_, {.rotation = spinTurn}, spins, [this] { spin(); });
}

/** It jumps into his right hand, the safe opens, and off it goes. */
void Ceremony::takeTrophy() {
    scene_.sounds->click();
    starBall_.remove();
    cast_.vault.showHole();
    // Before the hand's place is read below: the waving has to end and the fist to lie at rest.
    cast_.boss.lowerHands();
    cast_.stand.stopThrobbing();
    Prop<Group>& trophy = cast_.stand.trophy;
    Prop<Sprite>& hand = cast_.boss.rightHand;
    // The trophy starts 64 above the fist, and the fist ends 64 below the safe. As both move at
    // the same pace, the gap stays the same all the way.
    trophy->place(hand->x, hand->y - inHandUp);
    const Point safe{cast_.vault.safe->x, cast_.vault.safe->y};
    hand.anim = tween(hand, {.x = safe.x, .y = safe.y + inHandUp}, carries);
    trophy.anim = tween(trophy, {.x = safe.x, .y = safe.y, .scaleX = stored, .scaleY = stored}, carries,
                        [this] { putAway(); });
}

void Ceremony::putAway() {
    Prop<Sprite>& hand = cast_.boss.rightHand;
    hand.anim = tween(hand, hand.rest.place(), returns);
}

void Ceremony::bringNext() {
    cast_.vault.shut();
    // Hidden only once the vault is shut in front of it.
    cast_.stand.trophy->visible = false;
    cast_.boss.calmDown();
    scene_.sounds->click();
    after(nextSlidesIn - nextComes, [this] { cast_.stand.bringNext(next_); });
}

void Ceremony::showLogo() {
    const bool cup = randomBetween(1, 2) == 1;
    logo_ = room_.before->picture(cup ? "graphics/brontell_logo_06.png" : "graphics/brontell_logo2_01.png",
                                  logoWidth, logoHeight);
    // screenH is divided by the scaler because the place is given in the layer's own units.
    logo_->y = logoShare * scene_.layout.screenH / scene_.layout.scalerY;
    logo_.settle();
    throb();
    cast_.boss.urge();
}

void Ceremony::throb() {
    // The present size decides the next: 1 goes to 1.1 and back, 40 ms each way.
    const double size = logo_->scaleX == 1 ? logoGrows : 1;
    logo_.anim = tween(logo_, {.scaleX = size, .scaleY = size}, throbs, [this] { throb(); });
}
