#include "floor/face.h"

#include <string>

#include "game/people.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr int ninja = 94;  // his mask covers his mouth

constexpr Colour robotEyes = rgb(255, 20, 20);
constexpr Colour robotSockets = rgb(20, 20, 20);

Ref<Sprite> mirrored(const Scene& scene, const Ref<Group>& group, const Frames& frames) {
    auto sprite = group->sprite(frames);
    sprite->scaleX = -scene.layout.scaler;
    sprite->scaleY = scene.layout.scalerY;
    return sprite;
}

}  // namespace

Face::Face(Scene& scene, const Ref<Group>& parent) : group(parent->group()), scene_(&scene) {
    const Catalogue& sheets = *scene.sheets;
    head_ = mirrored(scene, group, sheets.heads);
    mouth_ = mirrored(scene, group, sheets.mouths);
    white_ = mirrored(scene, group, sheets.eyes);
    eyes_ = mirrored(scene, group, sheets.eyes);
    look("eyesstraight", "mouthstraight");
}

void Face::person(int type) {
    const EyeType& eye = workerEyeType[type];
    form_ = eye.whiteForm;
    head_->show(std::to_string(type));
    head_->silhouette.reset();
    eyes_->tint = {static_cast<float>(eye.r), static_cast<float>(eye.g), static_cast<float>(eye.b)};
    white_->tint = stage::white;
    eyes_->visible = white_->visible = true;
    mouth_->visible = type != ninja;
    gaze("eyesstraight");
}

void Face::stranger(int type) {
    head_->show(std::to_string(type));
    head_->silhouette = strangersColour;
    eyes_->visible = white_->visible = mouth_->visible = false;
}

void Face::robot(int set) {
    form_ = 1;
    head_->show(std::to_string(set) + "-robot");
    eyes_->tint = robotEyes;
    white_->tint = robotSockets;
    mouth_->visible = false;
    gaze("eyesstraight");
}

void Face::look(std::string_view eyes, std::string_view mouth, Lids lids) {
    gaze(eyes, lids);
    mouth_->show(mouth);
}

void Face::gaze(std::string_view eyes, Lids lids) {
    eyes_->show(eyes);
    const char* white = lids == Lids::open    ? "eyewhite-"
                        : lids == Lids::tired ? "eyewhitetired-"
                                              : "eyewhiteclosed-";
    white_->show(white + std::to_string(form_));
}

void Face::renew() {
    head_.remove();
    head_ = mirrored(*scene_, group, scene_->sheets->heads);
    head_->toBack();
}
