/*
 * Sends bills and a medal from one point to a pattern of places, lets them hover there and fly off
 * when tapped. When a flight ends it starts two loops, hover() for the place and beat() for the
 * wings, each renewed by the end of its own tween. A tap goes through take(), whose last tween
 * leads to taken(), and that fires allTaken once no prize is visible. Callbacks keep a prize's
 * index, since the vector may move its elements as it grows.
 */
#include "menu/prizes.h"

#include <algorithm>

#include "game/game.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

// Where they hover, by how many there are: clear of each other with their wings. A medal comes last.
constexpr double aside = 132;
// Picked by count - 1, so a gift holds one to six prizes, the medal included. The last place goes
// to the medal if there is one: with four bills it hovers at {0, 0}, between them.
const std::vector<std::vector<Point>> patterns{
    {{0, 0}},
    {{-aside, 0}, {aside, 0}},
    {{-aside, -70}, {aside, -70}, {0, 90}},
    {{-aside, -80}, {aside, -80}, {-aside, 90}, {aside, 90}},
    {{-aside, -160}, {aside, -160}, {-aside, 160}, {aside, 160}, {0, 0}},
    {{-aside, -170}, {aside, -170}, {-aside, 0}, {aside, 0}, {-aside, 170}, {aside, 170}},
};

const Pace flight{.time = 400, .ease = Ease::inQuad, .delay = 400};
constexpr double medalStart = 0.5;

constexpr double hovers = 1500;
constexpr int mostAway = 16;
constexpr int latest = 15;  // milliseconds, so that they don't hover alike
const Pace beats{.time = 300, .ease = Ease::inOutQuad};
constexpr double beatTurn = 15;

constexpr double shadow = 0.7;
constexpr double billShadowDown = 2;
constexpr double medalShadowDown = 4;
constexpr double billWing = 40;
constexpr double medalWing = 20;
constexpr double wingSize = 0.62;
constexpr Point wingRoot{0.06, 0.68};  // where it grows from, within its picture

const Pace home{.time = 300, .ease = Ease::inQuad};
// The 200 of delay and 100 of fading end together with the 300 of home, so a prize is gone just as
// it arrives.
const Pace fades{.time = 100, .ease = Ease::inQuad, .delay = 200};
constexpr double billSize = 0.25;
constexpr double medalSize = 0.8;
constexpr double medalRises = 128;

}  // namespace

Prizes::Prizes(Scene& scene, const Ref<Group>& parent, Point box, const Gift& gift)
    : View(scene.stage), scene_(scene) {
    const int count = gift.bills + (gift.medal ? 1 : 0);
    const auto& pattern = patterns[count - 1];
    underway_.fly(gift.bills);
    for (int i = 0; i < count; ++i) create(parent, box, pattern[i], i == gift.bills);
    if (gift.medal) prizes.back().group->toBack();
}

void Prizes::create(const Ref<Group>& parent, Point box, Point place, bool medal) {
    const Layout& l = scene_.layout;
    Prize prize{.group = parent->group(), .medal = medal};
    const auto& frames = medal ? scene_.sheets->upgradeIcons : scene_.sheets->powerUpIcons;
    const char* face = medal ? "medalbig" : "bigbill";
    prize.leftWing = addWing(prize, -1);
    prize.rightWing = addWing(prize, 1);
    const auto below = prize.group->sprite(frames, face);
    below->tint = stage::black;
    below->alpha = shadow;
    below->y = medal ? medalShadowDown : billShadowDown;
    prize.group->sprite(frames, face);

    prize.group->scaleX = l.scaler;
    prize.group->scaleY = l.scalerY;
    prize.group->place(box.x + place.x * l.scaler, box.y + place.y * l.scalerY);
    // Recorded at the final place and full size, before the prize goes back to the box; hover()
    // and take() reckon from it.
    prize.rest = Rest(prize.group);
    prize.group->place(box.x, box.y);
    if (medal) prize.group->scale(medalStart * l.scaler);

    const std::size_t number = prizes.size();
    prizes.push_back(prize);
    tween(prize.group, prize.rest.place(), flight, [this, number] {
        prizes[number].flown = true;
        hover(number);
        beat(number, 1);
    });
    if (medal) tween(prize.group, prize.rest.size(), flight);
    onTouch(prize.group, [this, number](const Touch& touch) {
        if (touch.phase == Touch::Phase::ended) take(number);
        return true;
    });
}

Ref<Sprite> Prizes::addWing(const Prize& prize, int side) {
    const auto wing = prize.group->sprite(scene_.sheets->wings, prize.medal ? "gold" : "white");
    wing->anchor(wingRoot.x, wingRoot.y);
    wing->scaleX = side * wingSize;
    wing->scaleY = wingSize;
    wing->x = side * (prize.medal ? medalWing : billWing);
    return wing;
}

void Prizes::hover(std::size_t number) {
    const Prize& prize = prizes[number];
    if (prize.taken) return;
    const Layout& l = scene_.layout;
    // Aims around the resting place and not the present one, so the steps don't add up to a drift:
    // at a scaler of 2 a prize stays within 32 of it.
    tween(prize.group,
          {.x = prize.rest.x + randomBetween(-mostAway, mostAway) * l.scaler,
           .y = prize.rest.y + randomBetween(-mostAway, mostAway) * l.scalerY},
          {.time = hovers, .ease = Ease::inOutQuad, .delay = static_cast<double>(randomBetween(1, latest))},
          [this, number] { hover(number); });
}

void Prizes::beat(std::size_t number, int way) {
    const Prize& prize = prizes[number];
    tween(prize.leftWing, {.rotation = -way * beatTurn}, beats);
    // Only the right wing's tween calls back; if both did, the beats would double each time.
    tween(prize.rightWing, {.rotation = way * beatTurn}, beats, [this, number, way] { beat(number, -way); });
}

void Prizes::take(std::size_t number) {
    Prize& prize = prizes[number];
    // A bill can't be taken before it has flown out, 800 milliseconds after the start; a medal
    // can, even in flight.
    if (prize.taken || (!prize.flown && !prize.medal)) return;
    prize.taken = true;
    // Counted up first, so the first prize plays sound 1 and a sixth one sound 6.
    scene_.sounds->play(scene_.sounds->powerUpSounds[++takenCount_]);
    // Has to come before the new tweens: flight or hovering would pull the group against them, and
    // a later cancel would be aimed at them too.
    stage_.tweens.cancel(prize.group);
    const auto& bill = scene_.statusBar->bill;
    const double size = prize.medal ? medalSize : billSize;
    Goal goal{
        .x = bill->x, .y = bill->y, .scaleX = size * prize.rest.scaleX, .scaleY = size * prize.rest.scaleY};
    if (prize.medal) {
        goal.x = prize.group->x;
        goal.y = prize.group->y - medalRises * scene_.layout.scalerY;
    }
    tween(prize.group, {.alpha = 0}, fades);
    tween(prize.group, goal, home, [this, number] {
        prizes[number].group->visible = false;
        taken(prizes[number].medal);
    });
}

void Prizes::taken(bool medal) {
    scene_.sounds->play(scene_.sounds->blingSound);
    // Only the bills were announced to underway_ in the constructor, so a medal doesn't land
    // there.
    if (!medal) underway_.land(1);
    const bool landed = std::ranges::none_of(prizes, [](const Prize& prize) { return prize.group->visible; });
    if (landed) allTaken();
}
