/*
 * Plays a draw whose outcome is fixed before it begins: the constructor draws the gift, and the
 * box that is touched decides only the colour and where the show starts. pick() sets it going, and
 * from there timers and the ends of tweens lead on through shake() and open() to flash(), after
 * which `finished` is sent. `picked_` shuts out a second pick, and `open_` ends the shaking. The
 * gift is handed to the game only in open(), so a draw destroyed earlier hasn't given anything.
 */
#include "menu/gift_draw.h"

#include <string>

#include "game/game.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/time_counter.h"

namespace {

constexpr int places = 4;
constexpr int colours = 5;

// The boxes stand a little below the middle
constexpr double column = 150;
constexpr double columnTablet = 174;
constexpr double row = 138;
constexpr double down = 20;
constexpr double boxSize = 1.2;

// The floor: four tiles from top to bottom, turning and drifting
constexpr double tileShare = 0.25;
constexpr double turn = 10;  // degrees
constexpr double drift = 0.5;
constexpr double farthest = 10;
constexpr double turnTime = 1500;

constexpr int drumDelay = 40;
// Longer than `grows`, so the box shakes for about three of these four seconds.
constexpr int suspense = 4000;
constexpr double dark = 0.85;
constexpr double darkTime = 300;
const Pace slides{.time = 300, .ease = Ease::inQuad};
constexpr double grown = 1.4;
const Pace grows{.time = 1000, .ease = Ease::inOutQuad};
constexpr double shakeAside = 8;
const Pace shakes{.time = 60, .ease = Ease::inQuad};

const Pace brightens{.time = 100};
const Pace falls{.time = 300, .ease = Ease::inQuad, .delay = 50};

// The lid flies off, and light comes out
constexpr double lidUp = 30;  // its picture's middle, above the box's
constexpr double lidFlies = 420;
constexpr double lidTurns = 200;
const Pace lidGoes{.time = 600, .ease = Ease::outQuad};
constexpr double lightTurn = 12;
constexpr double lightTime = 1500;
const Pace lightGrows{.time = 400, .ease = Ease::outQuad};

// A lucky leaf shows that it helped
constexpr double leafUp = 210;
const Pace leafGrows{.time = 1000, .ease = Ease::outQuad};
// 900 and 100 make 1000: the leaf is gone just when it has finished growing.
const Pace leafFades{.time = 100, .ease = Ease::outQuad, .delay = 900};

const Pace flashes{.time = 800};

/** Five colours in an order drawn by chance. */
std::array<int, colours> shuffledColours() {
    std::array<int, colours> order{1, 2, 3, 4, 5};
    // From the last slot down, each swaps with itself or one before it, so no colour is lost or
    // doubled. The four boxes take the first four, and the fifth colour is left out.
    for (int i = colours - 1; i > 0; --i) std::swap(order[i], order[randomBetween(0, i)]);
    return order;
}

}  // namespace

GiftDraw::GiftDraw(Scene& scene)
    : View(scene.stage),
      screen(scene,
             {.bar = "biggift", .title = "bigGift", .ground = "graphics/brontell_big_gift_floor_01.png"}),
      scene_(scene),
      solo_(*scene.sounds, Tune::draw),
      gift_(drawGift(scene.game)) {
    scene.overlays.dailyDraw = screen.group;
    const auto& floor = screen.ground;
    // A tile is a quarter of the floor's height, and this makes it as wide as it is high: on a
    // floor 400 wide and 800 high, 0.25 * 800 / 400 = 0.5, so two tiles across.
    floor->fillScaleX = tileShare * floor->height() / floor->width();
    floor->fillScaleY = tileShare;
    turnFloor();
    // Made before the boxes, so it darkens the floor and not them.
    darkness_ = screen.group->box(floor->width(), floor->height(), stage::black);
    darkness_->place(floor->x, floor->y);
    darkness_->alpha = 0;
    createBoxes();
    listen(screen.crossPressed, [this] { closeWanted(); });
}

void GiftDraw::turnFloor() {
    const auto& floor = screen.ground;
    // Each round adds 0.5, so 10.5 goes back to 0.5 and the number can't grow without end.
    if (floor->fillY > farthest) floor->fillY -= farthest;
    tween(floor, {.fillY = drift, .fillRotation = turn}, {.time = turnTime, .by = true},
          [this] { turnFloor(); });
}

void GiftDraw::createBoxes() {
    const Layout& l = scene_.layout;
    faces_.add(stage_.sheet("graphics/brontell_giftbox1_05.png"));
    faces_.add(stage_.sheet("graphics/brontell_giftbox2_05.png"));
    const auto order = shuffledColours();
    const double across = l.iPad ? columnTablet : column;
    // Places count from 1 and `boxes[0]` stays unused, since 0 in `picked_` means that nothing is
    // picked.
    for (int place = 1; place <= places; ++place) {
        Box& box = boxes[place];
        box.colour = order[place - 1];
        box.group = screen.group->group();
        box.group->scaleX = boxSize * l.scaler;
        box.group->scaleY = boxSize * l.scalerY;
        // Odd places stand on the left, even ones on the right. On a phone, before scaling, place
        // 3 is 150 left of the middle and 20 + 138 = 158 below it; place 1 is at 20 - 138 = -118,
        // so above it.
        box.group->place(middle().x + (place % 2 == 1 ? -across : across) * l.scaler,
                         middle().y + (down + (place <= 2 ? -row : row)) * l.scalerY);
        // Comes after scaling and placing, as pick() and slideAside() count from `rest`.
        box.group.settle();
        box.group->sprite(faces_, "shadow");
        box.face = box.group->sprite(faces_, std::to_string(box.colour) + "-close");
        onTouch(box.group, [this, place](const Touch& touch) {
            if (touch.phase == Touch::Phase::ended) pick(place);
            return true;
        });
    }
}

void GiftDraw::pick(int place) {
    // The other boxes can still be touched while they slide away.
    if (picked()) return;
    picked_ = place;
    screen.cross->visible = false;
    stage_.audio.stop(0);
    after(drumDelay, [this] { scene_.sounds->play(scene_.sounds->lotterySound1); });
    tween(darkness_, {.alpha = dark}, {.time = darkTime});
    slideAside(place);
    auto& box = boxes[place].group;
    box->toFront();
    tween(box,
          {.x = middle().x,
           .y = middle().y,
           .scaleX = grown * box.rest.scaleX,
           .scaleY = grown * box.rest.scaleY},
          grows, [this] { shake(); });
    after(suspense, [this] { open(); });
}

/** The others leave closed: nobody learns what they held. */
void GiftDraw::slideAside(int place) {
    const double width = scene_.layout.screenW;
    // They leave on the side away from the picked box: if that is 1 or 3, on the left, they go to
    // the right, a screen's width from its column.
    const double goal = boxes[place].group.rest.x + (place % 2 == 1 ? width : -width);
    for (int other = 1; other <= places; ++other)
        if (other != place) tween(boxes[other].group, {.x = goal}, slides);
}

void GiftDraw::shake() {
    if (open_) return;
    auto& box = boxes[picked_].group;
    // Each step goes to the side where the box isn't, and its end starts the next, until `open_`
    // is set. The tween is kept in `anim` for open() to cancel.
    const int side = box->x <= middle().x ? 1 : -1;
    box.anim =
        tween(box, {.x = middle().x + side * shakeAside * scene_.layout.scaler}, shakes, [this] { shake(); });
}

/** From here on everything is the player's; what follows only shows it. */
void GiftDraw::open() {
    open_ = true;
    takeGift(scene_.game, gift_, scene_.now());
    scene_.counter(Countdown::bigGift).resetTimer(true);
    scene_.saver->saveGame();

    scene_.sounds->play(scene_.sounds->lotterySound2);
    auto& box = boxes[picked_];
    // A shake may be halfway. It must stop before x is set, or it would pull the box aside again.
    box.group.anim.cancel();
    box.group->x = middle().x;
    box.face->show(std::to_string(box.colour) + "-open");
    tween(darkness_, {.alpha = 0}, brightens);
    shine();
    prizes = std::make_unique<Prizes>(scene_, screen.group->group(), middle(), gift_);
    listen(prizes->allTaken, [this] { flash(); });
    throwLid();  // under which they were
    tween(box.group, {.y = box.group->y + scene_.layout.screenH}, falls);
    if (scene_.game.luckyLeafOwned && gift_.medal) showLeaf();
}

void GiftDraw::shine() {
    const auto light = screen.group->picture("graphics/brontell_gift_light_01.png");
    light->place(middle().x, middle().y);
    light->scale(0);
    tween(light, {.scaleX = scene_.layout.scaler, .scaleY = scene_.layout.scalerY}, lightGrows);
    turnLight(light);
    // The light was added last and would cover the box.
    boxes[picked_].group->toFront();
}

void GiftDraw::turnLight(const Ref<Picture>& light) {
    tween(light, {.rotation = lightTurn}, {.time = lightTime, .by = true},
          [this, light] { turnLight(light); });
}

void GiftDraw::throwLid() {
    const auto& box = boxes[picked_].group;
    const auto lid = screen.group->sprite(stage::Frames(stage_.sheet("graphics/brontell_gift_lids_01.png")),
                                          std::to_string(boxes[picked_].colour));
    lid->scaleX = box->scaleX;
    lid->scaleY = box->scaleY;
    lid->place(box->x, box->y - lidUp * box->scaleY);
    // These are distances from where the lid stands: alpha -1 takes it from 1 to 0, and x grows by
    // half of 420, so 210 to the right before scaling.
    tween(lid,
          {.x = lidFlies / 2 * scene_.layout.scaler,
           .y = -lidFlies * scene_.layout.scalerY,
           .rotation = lidTurns,
           .alpha = -1},
          {.time = lidGoes.time, .ease = lidGoes.ease, .by = true});
}

void GiftDraw::showLeaf() {
    const Layout& l = scene_.layout;
    const auto leaf = screen.group->sprite(scene_.sheets->upgradeIcons, "luckyleaf");
    leaf->scaleX = l.scaler;
    leaf->scaleY = l.scalerY;
    leaf->place(middle().x, l.contentHeight / 2 - leafUp * l.scalerY);
    tween(leaf, {.scaleX = 2 * l.scaler, .scaleY = 2 * l.scalerY}, leafGrows);
    tween(leaf, {.alpha = 0}, leafFades);
}

void GiftDraw::flash() {
    white_ = own(shadeIn(scene_.layers.dialogs));
    white_->tint = stage::white;
    // `finished` waits until the white is complete, so the draw can be removed unseen behind it.
    tween(white_, {.alpha = 1}, flashes, [this] { finished(); });
}
