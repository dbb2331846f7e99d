/*
 * Slides the gym's sign in from beyond the right edge and out again. turn notes whether somebody
 * looks, and refresh compares what wanted says with out_, which tells where the sign is heading
 * rather than where it stands. A tap enters the gym if the time is known; otherwise the boss
 * speaks and the network time is asked for.
 */
#include "shop/gym_sign.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr int fromFactories = 3;  // in the first round
const Pace slides{.time = 200, .ease = Ease::inQuad};

}  // namespace

GymSign::GymSign(Scene& scene, Point home) : View(scene.stage), scene_(scene) {
    const Ref<Group> made = scene.layers.boards->group();
    made->scaleX = scene.layout.scaler;
    made->scaleY = scene.layout.scalerY;
    made->place(home.x, home.y);
    texture_ = made->sprite(scene.sheets->gymEntry, "gymentry");
    // Taken over while it still stands at home: group.rest keeps that place for sliding in, though
    // x changes right below.
    group = own(made);
    hiddenX_ = scene.layout.screenW + texture_->width() * made->scaleX;
    group->x = hiddenX_;
    group->visible = false;

    Press press{.time = 150, .ease = Ease::outQuad};
    press.rest = {group.rest.scaleX, group.rest.scaleY};
    press.guard = [this] { return !out_; };
    press.ready = [this] { return scene_.game.uiActive; };
    press.sound = scene.sounds->click;
    button(group, std::move(press), [this] { answer(); });
}

void GymSign::answer() {
    if (timeKnown(scene_.game)) return scene_.floor->gymDoor->enterGym();
    scene_.floor->boss->wakeUp();
    scene_.floor->bossAnim->talk->about(Talk::connecting);
    scene_.networkTime->checkTime(true);
}

bool GymSign::wanted() const {
    const Game& game = scene_.game;
    const bool known = trophiesWon(game) > 0 || factoriesOpen(game) >= fromFactories;
    return on_ && known && !inEvent(game) && !powerUpRuns(scene_.game);
}

void GymSign::turn(bool on) {
    on_ = on;
    refresh();
}

void GymSign::refresh() {
    texture_->show(timeKnown(scene_.game) ? "gymentry" : "locked");
    // A sign that is wanted has out_ false, so the two differ when all is as it should be; only if
    // they are equal must it move.
    if (wanted() != out_) return;
    const bool in = out_;
    out_ = !in;
    group.slide.cancel();
    if (in) {
        group->visible = true;
        scene_.floor->bossAnim->talk->giveWay();
    }
    // The end of the slide goes by out_, so a sign that came in stays visible and one that left is
    // hidden.
    group.slide =
        tween(group, {.x = in ? group.rest.x : hiddenX_}, slides, [this] { group->visible = !out_; });
}
