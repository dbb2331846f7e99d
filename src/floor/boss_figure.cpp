/*
 * Builds a boss from sprites placed around the middle of his chest and dresses him for the current
 * factory. The head group must exist before the face, since face, eyes and nose all hang in it;
 * dress() needs the body and the eyes.
 */
#include "floor/boss_figure.h"

#include <string>

#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr double headRaised = 8;
constexpr double headLowered = 10;
constexpr double handRaised = 32;
constexpr double bangDown = 26;
constexpr double bangWidth = 0.6;
constexpr double bangHeight = 0.3;

constexpr Colour redEyes = rgb(255, 20, 20);
constexpr int redEyedSet = 8;
constexpr int redNosedSet = 2;

}  // namespace

BossFigure::BossFigure(const Scene& scene) : scene_(scene), drawn_(scene) {}

void BossFigure::addBody(const Ref<Group>& group, const Frames& bodies) {
    body.remove();
    body = drawn_.sprite(group, bodies, {});
}

void BossFigure::addHead(const Ref<Group>& group) {
    head = group->group();
    drawn_.place(head, {0, -headUp});
    head.settle();
    // Measured from the same middle as the rest place: 50 up at rest, 58 raised, 40 lowered.
    head.upperY = drawn_.at(0, -headUp - headRaised).y;
    head.lowerY = drawn_.at(0, -headUp + headLowered).y;
    eyes = drawn_.sprite(head, scene_.sheets->bossEyes, "eyesstraight");
}

void BossFigure::addFace(const Frames& faces, double size) {
    face.remove();
    face = drawn_.sprite(head, faces, {}, {}, size);
    // A new face would cover the eyes, so they are put in again on top of it.
    head->insert(eyes);
}

void BossFigure::addPair(Prop<Sprite>& left, Prop<Sprite>& right, const Ref<Group>& group,
                         const Frames& frames, double down, double size) {
    for (Prop<Sprite>* part : {&left, &right}) {
        // Stopped first, so that no running motion goes on with a part that is being removed.
        part->anim.cancel();
        part->remove();
        *part = drawn_.sprite(group, frames, {}, {part == &left ? -handPlace.x : handPlace.x, down}, size);
    }
}

void BossFigure::addBangs(const Ref<Group>& group) {
    addPair(bangLeft, bangRight, group, scene_.sheets->bossHands, bangDown);
    for (Prop<Sprite>* bang : {&bangLeft, &bangRight}) {
        (*bang)->scaleX *= bangWidth;
        (*bang)->scaleY *= bangHeight;
        // Settled after the scaling, so that the flattened shape is the one it rests in.
        bang->settle();
        (*bang)->alpha = 0;
        (*bang)->blend = stage::Blend::add;
    }
}

void BossFigure::addHands(const Ref<Group>& group, const Frames& hands) {
    addPair(handLeft, handRight, group, hands, handPlace.y);
    handLeft.upperY = handRight.upperY = drawn_.at(0, handPlace.y - handRaised).y;
}

void BossFigure::dress() {
    const Game& game = scene_.game;
    // A factory without an entry counts as set 1. The body goes by the set but the nose by the
    // factory: factory 3 in set 2 wears "2-body" and "3-nose".
    const int set = game.currentFactorySet.get(game.currentFactory, 1);
    body->show(std::to_string(set) + "-body");
    eyes->tint = set == redEyedSet ? redEyes : stage::black;
    // Removed whatever the set, or a red nose would stay on the next boss.
    nose.remove();
    if (set == redNosedSet)
        nose = drawn_.sprite(head, scene_.sheets->bossFaces, std::to_string(game.currentFactory) + "-nose");
}
