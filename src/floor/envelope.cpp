#include "floor/envelope.h"

#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "game/game.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double shadowDown = 32;
constexpr double shadowWidth = 0.9;
constexpr double shadowHeight = 0.7;
constexpr double shadowAlpha = 0.25;

constexpr double rise = 8;
constexpr double shadowRise = 3;
const Pace bobs{.time = 1200, .ease = Ease::inOutQuad};

constexpr double pressed = 0.85;
constexpr double popTime = 150;

}  // namespace

Envelope::Envelope(Scene& scene, int slot)
    : View(scene.stage), group(own(scene.floor->handGroup->group())), scene_(scene) {
    const Layout& l = scene.layout;
    const double x = l.workerLocationsX[(slot - 1) % 3 + 1];
    const double y = l.workerLocationsY[(slot - 1) / 3 + 1];
    const auto picture = [&](Prop<Sprite>& part, double down, double width, double height) {
        const auto sprite = group->sprite(scene.sheets->upgradeIcons, "envelope");
        sprite->place(x, y + down * l.scalerY);
        sprite->scaleX = width * l.scaler;
        sprite->scaleY = height * l.scalerY;
        part = sprite;
        part.upperY = sprite->y;
    };
    picture(shadow_, shadowDown, shadowWidth, shadowHeight);
    shadow_->tint = stage::black;
    shadow_->alpha = shadowAlpha;
    shadow_.upperY -= shadowRise * l.scalerY;
    picture(envelope_, 0, 1, 1);
    envelope_.upperY -= rise * l.scalerY;
    bob();

    const auto passes = [this] { return scene_.overlays.dailyBank->visible || scene_.game.selectionMode; };
    button(envelope_,
           {.time = popTime,
            .ease = Ease::outQuad,
            .pressed = pressed,
            .guard = [passes] { return !passes(); },
            .ready = [this] { return scene_.game.uiActive; },
            .decided =
                [this] {
                    opening_.emplace(scene_.game);
                    scene_.sounds->play(scene_.sounds->whooshSound);
                }},
           [this] { open(); });
}

void Envelope::bob() {
    const bool up = envelope_->y == envelope_.rest.y;
    const auto move = [&](Prop<Sprite>& part, Act done) {
        part.slide = tween(part, {.y = up ? part.upperY : part.rest.y}, bobs, std::move(done));
    };
    move(shadow_, {});
    move(envelope_, [this] { bob(); });
}

/** The postcard settles the resignation, and lets the player go on when it is closed. */
void Envelope::open() {
    Game& game = scene_.game;
    if (!game.cameraTutorialShown) {
        game.cameraTutorialShown = true;
        scene_.saver->saveGame();
    }
    scene_.floor->incidents->postcardWanted();
    opening_.reset();
}
