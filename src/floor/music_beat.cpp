/*
 * Keeps a beat for as long as the object lives. beat() turns the heads, pulses the box and sends
 * off a note; the end of the box's tween calls beat() again, so there is no timer. The box and its
 * notes belong to the boss and are only borrowed: the constructor shows and places them, the
 * destructor hides them and restores their size.
 */
#include "floor/music_beat.h"

#include <string>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/work.h"
#include "scene/scene.h"

namespace {

constexpr double boxUp = 8;  // from where the button lies
// One nod down or up; down and up again take 400 ms.
const Pace halfBeat{.time = 200, .ease = Ease::inQuad};
constexpr int smallest = 95;  // percent
const Pace noteFlies{.time = 590};

}  // namespace

MusicBeat::MusicBeat(Scene& scene) : View(scene.stage), scene_(scene) {
    const MusicBox& box = scene.floor->boss->musicBox;
    const Game& game = scene.game;
    const std::string look = std::to_string(game.currentFactorySet[factoryOnFloor(game)]) + "-3";
    for (const auto& part : {box.shadow, box.texture}) {
        part->show(look);
        part->place(scene.floor->powerUps->button->x,
                    scene.floor->powerUps->button->y - boxUp * scene.layout.scalerY);
    }
    box.group->visible = true;
    box.group->toFront();
    // Last, because the notes start from where the box has just been placed.
    beat();
}

MusicBeat::~MusicBeat() {
    MusicBox& box = scene_.floor->boss->musicBox;
    box.group->visible = false;
    for (auto& note : box.notes) {
        note.anim.cancel();
        note->alpha = 0;
    }
    for (auto* part : {&box.shadow, &box.texture}) {
        // Also breaks the chain of beats: the texture's tween would otherwise call beat() on an
        // object that is gone.
        part->anim.cancel();
        (*part)->scaleX = part->rest.scaleX;
        (*part)->scaleY = part->rest.scaleY;
    }
    for (const auto& worker : scene_.floor->workers) worker->animateMusicHead();
}

void MusicBeat::beat() {
    down_ = !down_;
    for (const auto& worker : scene_.floor->workers)
        if (worker->group->visible) worker->nod(down_);
    // Width and height are drawn apart, so the box also changes its shape a little.
    pulse();
    blowNote();
}

void MusicBeat::pulse() {
    MusicBox& box = scene_.floor->boss->musicBox;
    const auto& rest = box.texture.rest;
    // Taken once for both parts, so that the shadow keeps the shape of the box. Multiplying comes
    // before dividing, which keeps the fraction: 97 percent of a scale of 2 is 194 / 100 = 1.94.
    const Goal size{.scaleX = rest.scaleX * randomBetween(smallest, 100) / 100,
                    .scaleY = rest.scaleY * randomBetween(smallest, 100) / 100};
    box.shadow.anim = tween(box.shadow, size, halfBeat);
    // Only one of the two tweens goes on to the next beat; with both, the beats would double each
    // time.
    box.texture.anim = tween(box.texture, size, halfBeat, [this] { beat(); });
}

void MusicBeat::blowNote() {
    MusicBox& box = scene_.floor->boss->musicBox;
    const auto& [sourceX, sourceY, x, y] = box.directionTable[nextFlight_];
    auto& note = box.notes[nextNote_];
    nextFlight_ = nextFlight_ % box.directionTable.size() + 1;
    // Notes are taken from 1 to size() - 1 and then from 1 again; with four entries that is 1, 2,
    // 3, 1. There must be at least two.
    nextNote_ = nextNote_ % (box.notes.size() - 1) + 1;
    // A flight takes 590 ms and a beat 200, so about three notes are in the air at once. One whose
    // turn comes early is cut off and starts anew.
    note.anim.cancel();
    note->place(box.texture->x + sourceX, box.texture->y + sourceY);
    note->alpha = 1;
    note.anim = tween(note, {.x = box.texture->x + x, .y = box.texture->y + y, .alpha = 0}, noteFlies);
}
