/*
 * Puts a frame, a face and a rosette into one group and switches between two states: somebody
 * shown who wears the rosette, or nobody, with the rosette lying in the frame. Places are scaled
 * when the portrait is built, which ends in the empty state.
 */
#include "floor/portrait.h"

#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

// Seen from the middle of the frame
constexpr double frameUp = 2;
constexpr double headUp = 22;
constexpr double headSize = 0.95;

// The rosette, while nobody wears it
constexpr double waitsUp = 18;

}  // namespace

Portrait::Portrait(Scene& scene, const Ref<Group>& parent, Point rosette) : group(parent->group()) {
    const Layout& l = scene.layout;
    // `up` counts upwards from the frame's middle, hence the minus: 18 becomes y = -18 times the
    // vertical scale.
    const auto picture = [&](const Frames& frames, std::string_view name, double up) {
        const auto sprite = group->sprite(frames, name);
        sprite->y = -up * l.scalerY;
        sprite->scaleX = l.scaler;
        sprite->scaleY = l.scalerY;
        return sprite;
    };
    picture(scene.sheets->productBg, "1", frameUp);
    face_ = Face(scene, group);
    face_.group->y = -headUp * l.scalerY;
    face_.group->scale(headSize);
    rosette_ = picture(scene.sheets->upgradeIcons, "rosette", waitsUp);
    worn_ = {rosette.x * l.scaler, rosette.y * l.scalerY};
    showNobody();
}

void Portrait::show(const WorkerStats& who) {
    // A robot type other than 0 decides; workerType counts only without one.
    who.robotType != 0 ? face_.robot(who.robotType) : face_.person(who.workerType);
    face_.mouth("mouthsmile");
    face_.group->visible = true;
    // Back to its resting state first, then onto the wearer; the other way round the restoring
    // could undo the new place.
    rosette_.rest.restore(rosette_);
    rosette_->place(worn_.x, worn_.y);
}

void Portrait::showNobody() {
    face_.group->visible = false;
    rosette_.rest.restore(rosette_);
}
