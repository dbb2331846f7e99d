/*
 * Hangs the safe on the wall and, when there is at least one trophy, builds the shelves with their
 * pages ahead of time. They wait hidden below, and open and close only move them and the door.
 * open_ changes at once, before the motion is over, and both methods cancel what still runs, so a
 * change of mind halfway turns door and shelves round. While locked() is true there are neither
 * shelves nor pages, so open may be called only when it is false.
 */
#include "office/vault.h"

#include <algorithm>
#include <string>

#include "game/economy.h"
#include "office/trophy_stand.h"
#include "scene/catalogue.h"
#include "scene/pages.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

// The safe, right of the boss
constexpr double safeShare = 0.703;  // of the way to the edge
constexpr double safeUp = 184;
constexpr double safeSize = 0.94;
constexpr double frameSize = 256;
constexpr double flyTurn = -359;
const Pace flies{.time = 350, .ease = Ease::outQuad};
constexpr double rattled = 0.98;
constexpr double bumped = 0.95;
const Pace bumps{.time = 150, .ease = Ease::outQuad};

// The shelves, as they are drawn
constexpr double shelvesTop = 34;  // below the desk's edge
constexpr double shelvesWidth = 768;
constexpr double shelvesHeight = 382;
const Pace slides{.time = 400, .ease = Ease::outQuad};

constexpr int perPage = 10;
constexpr int perRow = 5;
constexpr double rows[] = {0.345, 0.769};  // where trophies stand, in shares of the height
constexpr double columnShare = 0.19;       // of the screen's width
constexpr double trophySize = 1.1;
constexpr double unknownHeight = 84;
constexpr Point shadowPlace{3, 49};  // under the foot
constexpr double shadowWide = 0.94;
constexpr double shadowFlat = 0.34;
constexpr Colour nextOnFirstPage{0, 0, 0};
constexpr Colour nextLater{0.3, 0.3, 0.3};
constexpr double dotsUp = 24;  // above the tabs
constexpr double fewDots = 64;
constexpr double manyDots = 32;
constexpr int fewPages = 4;

// The trophies hop one after the other when the shelves come out.
constexpr double hopHeight = 20;
constexpr int hopDelay = 40;
const Pace hops{.time = 150, .ease = Ease::inOutQuad};

constexpr int creditsTrophy = 50;
constexpr double tapped = 0.85;

/** All that are won, and what comes next. */
int pagesFor(int trophies) {
    if (trophies < perPage) return 1;
    return std::min(trophies / perPage + 1, numberOfTrophies / perPage);
}

}  // namespace

// right_ is counted from the safe, where the door hangs: the rest of the way to the edge and a
// whole frame more. A halfWidth of 320 gives 95 + 256 = 351.
Vault::Vault(Scene& scene, const Room& room, const Ref<Group>& screen, int trophies)
    : View(scene.stage),
      scene_(scene),
      trophies_(trophies),
      right_((1 - safeShare) * room.halfWidth + frameSize) {
    createSafe(room);
    createShelves(room, screen);
}

// Stands here because the header only declares Pages, and unique_ptr needs the whole type to
// delete it.
Vault::~Vault() = default;

void Vault::createSafe(const Room& room) {
    safe = room.wall->group();
    safe->place(safeShare * room.halfWidth, -safeUp);
    safe->scale(safeSize * room.hung);
    const SheetRef sheet = stage_.sheet("graphics/brontell_vault_door_03.png");
    // Made before the door, so that it lies behind it and shows when the door has gone.
    hole = safe->sprite(sheet, "2");
    hole.settle();
    door_ = safe->sprite(sheet, locked() ? "4" : "1");
    door_.settle();
}

void Vault::createShelves(const Room& room, const Ref<Group>& screen) {
    if (locked()) return;
    const Layout& l = scene_.layout;
    shelves_ = screen->group();
    // Moved down by this much, the shelves' upper edge comes to lie below the place where the tabs
    // begin.
    shelvesAway_ = room.screenFoot - room.deskY;
    const auto cabinet = shelves_->picture("graphics/brontell_vault_cabinet_01.png");
    const double top = room.deskY + shelvesTop * l.scalerY;
    cabinet->place(l.screenW / 2, (top + room.screenFoot) / 2);
    cabinet->scaleX = l.screenW / shelvesWidth;
    cabinet->scaleY = (room.screenFoot - top) / shelvesHeight;
    cabinet->stopTouches();
    const int pages = pagesFor(trophies_);
    pages_ =
        std::make_unique<Pages>(scene_, shelves_,
                                Pages::Look{.count = pages,
                                            .touch = {0, top, l.screenW, room.screenFoot},
                                            .dots = {l.screenW / 2, room.screenFoot - dotsUp * l.scalerY},
                                            .gap = pages <= fewPages ? fewDots : manyDots});
    pages_->dots->visible = pages > 1;
    for (int number = 1; number <= pages * perPage; ++number) createPlace(number, room);
    shelves_->y = shelvesAway_;
    shelves_->visible = false;
}

void Vault::createPlace(int number, const Room& room) {
    const Layout& l = scene_.layout;
    const int page = (number - 1) / perPage + 1;
    const int place = (number - 1) % perPage;
    const auto spot = pages_->sheets[page]->group();
    const double size = std::min(trophySize * l.scaler, columnShare * l.screenW / 118);
    spot->scale(size);
    const double top = room.deskY + shelvesTop * l.scalerY;
    spot->place(l.screenW * (0.5 + (place % perRow - 2) * columnShare),
                top + rows[place / perRow] * (room.screenFoot - top) - trophyHeight(1) / 2 * size);
    const auto shadow = spot->sprite(scene_.sheets->powerUpIcons, "shadow");
    shadow->place(shadowPlace.x, shadowPlace.y);
    shadow->scaleX = shadowWide;
    shadow->scaleY = shadowFlat;
    const bool known = number <= trophies_ + 1;
    Prop<Sprite> trophy =
        spot->sprite(scene_.sheets->mediumTrophies, known ? std::to_string(number) : "unknown");
    const double height = known ? trophyHeight(number) : unknownHeight;
    // Pictures are placed by their middle, so lower ones move down until their feet meet the
    // shelf: 84 high gives 6, and 60 gives 18.
    trophy->y = (trophyHeight(1) - height) / 2;  // on the shelf
    trophy.settle();
    if (number == trophies_ + 1) {
        trophy->tint = page == 1 ? nextOnFirstPage : nextLater;
        trophy->desaturation = 1;
    }
    // Filled in order of number, so trophy n is at n - 1; wave counts on that.
    places_.push_back(trophy);
    if (number != creditsTrophy) return;
    button(spot,
           {.time = 150,
            .ease = Ease::outQuad,
            .pressed = tapped,
            .guard = [this] { return !pages_->turning(); },
            .sound = scene_.sounds->click},
           [this] {
               // The place can be pressed before it is won, but the credits come only with the
               // trophy.
               if (trophies_ >= creditsTrophy) creditsWanted();
           });
    pages_->carry(spot);
}

void Vault::rattle() {
    scene_.sounds->click();
    door_.anim.cancel();
    door_->scale(rattled);
    door_.anim = tween(door_, door_.rest.size(), bumps);
}

void Vault::bump() {
    hole.anim.cancel();
    hole->scale(bumped);
    hole.anim = tween(hole, hole.rest.size(), bumps);
}

// May be called again while open: the hole bumps and the trophies hop once more, but the door
// isn't sent off a second time.
void Vault::open() {
    bump();
    wave();
    if (!open_) {
        door_.anim.cancel();
        door_.anim =
            tween(door_, {.x = right_, .rotation = flyTurn}, flies, [this] { door_->visible = false; });
    }
    open_ = true;
    shelves_->visible = true;
    shelves_.slide.cancel();
    shelves_.slide = tween(shelves_, {.y = 0}, slides);
}

void Vault::close() {
    if (!open_) return;
    open_ = false;
    // Cancelled first, as the opening flight would hide the door at its end.
    door_.anim.cancel();
    door_->visible = true;
    door_.anim = tween(door_, {.x = door_.rest.x, .rotation = 0}, flies);
    shelves_.slide.cancel();
    shelves_.slide = tween(shelves_, {.y = shelvesAway_}, slides, [this] { shelves_->visible = false; });
}

/** One after the other, and only when all stand still. */
void Vault::wave() {
    if (std::ranges::any_of(places_, [](const auto& trophy) { return trophy.anim.running(); })) return;
    const int first = (pages_->page() - 1) * perPage;
    // Starts are 40 apart, so the tenth trophy leaves at 360 and is down again at 660
    // milliseconds.
    for (int i = 0; i < perPage; ++i) hop(places_[first + i], i * hopDelay);
}

/** Each comes down by itself, whatever page is shown by then. */
void Vault::hop(Prop<Sprite>& trophy, int delay) {
    Pace up = hops;
    up.delay = delay;
    trophy.anim = tween(trophy, {.y = trophy.rest.y - hopHeight}, up,
                        [this, &trophy] { trophy.anim = tween(trophy, trophy.rest.place(), hops); });
}

void Vault::shut() {
    door_.anim.cancel();
    door_.rest.restore(door_);
    // Set by hand, so that a door stopped in mid-flight hangs straight again.
    door_->rotation = 0;
    // Replaces the locked picture too. locked() goes on answering by trophies_, which is fixed, so
    // a vault made without trophies still has no shelves afterwards.
    door_->show("1");
    door_->visible = true;
}
