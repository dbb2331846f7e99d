/*
 * Shows one key for each treadmill and lets the player choose who runs there. A press goes through
 * press() to pick(), which hides the keys and opens the picker; put() stores and saves the answer,
 * and closePicker() brings the keys back. The picker exists only while somebody is being chosen,
 * and its presence blocks the keys. What a key looks like is read anew from the game's data
 * whenever the keys are shown.
 */
#include "gym/treadmill_keys.h"

#include "game/saver.h"
#include "gym/worker_picker.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* keySheet = "gym_assets/brontell_training_gym_buttons_03.png";
constexpr int columns = 3;
constexpr double faceUp = 45;
constexpr double headDown = 8;  // its middle is above that of the face
constexpr double pressTime = 90;
constexpr double popped = 1.2;
const Pace popsBack{.time = 200, .ease = Ease::inQuad};

}  // namespace

TreadmillKeys::TreadmillKeys(Scene& scene)
    : View(scene.stage),
      keys(List<Key>::of(tablesPerFactory)),
      scene_(scene),
      group_(own(scene.layers.gym->group())) {
    for (int place = 1; place <= tablesPerFactory; ++place) createKey(place);
    group_->visible = false;
}

void TreadmillKeys::createKey(int place) {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    Key& key = keys[place];
    const auto made = group_->group();
    made->place(l.workerLocationsX[static_cast<std::size_t>((place - 1) % columns + 1)],
                l.workerLocationsY[static_cast<std::size_t>((place - 1) / columns + 1)]);
    key.group = made;
    key.face = drawn.sprite(made, Frames(stage_.sheet(keySheet)), "buttonoff", {});
    key.plus = drawn.picture(made, "gym_assets/brontell_icon_plus_01.png", {0, -faceUp});
    key.head = Face(scene_, made);
    // The face is mirrored before settle(), and put() multiplies by the scale at rest, so the pop
    // keeps the face turned the same way.
    key.head.group->scaleX = -1;
    drawn.place(key.head.group, {0, headDown - faceUp});
    key.head.group.settle();
    button(made,
           {.time = pressTime,
            .ease = Ease::inQuad,
            .rest = {1, 1},
            .guard = [this] { return !picker; },
            .sound =
                [this, place] {
                    scene_.sounds->click();
                    // This is told here because press() returns without a word for a treadmill of
                    // level 0.
                    if (scene_.game.gymData.treadmillLevel[place] == 0) notBought();
                }},
           [this, place] { press(place); });
}

// Without a level there is only the disabled face; with one there is either a plus or the runner's
// head, never both.
void TreadmillKeys::dress(int place) {
    const GymData& gym = scene_.game.gymData;
    const Key& key = keys[place];
    const bool owned = gym.treadmillLevel[place] != 0;
    const int runner = gym.selectedWorkerType[place];
    key.face->show(owned ? "buttonoff" : "disabledbuttonoff");
    key.plus->visible = owned && runner == 0;
    key.head.group->visible = owned && runner != 0;
    if (runner == 0) return;
    Face head = key.head;
    head.person(runner);
    head.mouth("mouthsmile");
}

void TreadmillKeys::show() {
    group_->visible = true;
    for (int place = 1; place <= tablesPerFactory; ++place) dress(place);
}

void TreadmillKeys::hide() {
    group_->visible = false;
}

// During an active training an occupied treadmill cannot be changed, but an empty one can still
// get a runner. Hidden keys do nothing, even if the callback of a press comes after hide().
void TreadmillKeys::press(int place) {
    const GymData& gym = scene_.game.gymData;
    if (!group_->visible || gym.treadmillLevel[place] == 0) return;
    if (gym.selectedWorkerType[place] != 0 && gym.state == GymState::active) return trainingRuns();
    pick(place);
}

void TreadmillKeys::pick(int place) {
    hide();
    picker = std::make_unique<WorkerPicker>(scene_, place);
    listen(picker->selected, [this, place](int workerType) { put(place, workerType); });
    listen(picker->cancelled, [this] { closePicker(); });
    picking(true);
}

// Does nothing without a picker, so it can be called at any time. The keys are back before
// picking(false) is told.
void TreadmillKeys::closePicker() {
    if (!picker) return;
    picker.reset();
    show();
    picking(false);
}

// The choice is stored before closePicker(), since that dresses the keys from the game's data.
// Only then does the head pop to 1.2 of its size and shrink back; a pop still going on is
// cancelled first, or both would pull at the scale.
void TreadmillKeys::put(int place, int workerType) {
    scene_.game.gymData.selectedWorkerType[place] = workerType;
    scene_.saver->saveGame();
    closePicker();
    auto& head = keys[place].head.group;
    head.anim.cancel();
    head->scaleX = popped * head.rest.scaleX;
    head->scaleY = popped * head.rest.scaleY;
    head.anim = tween(head, head.rest.size(), popsBack);
}
