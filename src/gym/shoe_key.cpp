/*
 * Puts a key into the status bar that shows a shoe or the time left, and signals when it is
 * pressed. It also registers the gym's counter with the scene and takes it away again at its end.
 * After the start nothing here calls refresh, so whoever changes the training has to.
 */
#include "gym/shoe_key.h"

#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/time_counter.h"

namespace {

constexpr const char* tabletSheet = "gym_assets/brontell_gym_buttons_ipad_02.png";
constexpr const char* phoneSheet = "gym_assets/brontell_gym_buttons_iphone_02.png";
constexpr double wordsUp = 4;

}  // namespace

ShoeKey::ShoeKey(Scene& scene)
    : View(scene.stage), group(own(scene.statusBar->group->group())), scene_(scene) {
    const Layout& l = scene.layout;
    group->place(l.screenW / 2, scene.statusBar->bg->y);
    face_ = group->sprite(stage_.sheet(l.iPad ? tabletSheet : phoneSheet), "shoeon");
    face_->scaleX = l.scaler;
    face_->scaleY = l.scalerY;
    button(group,
           {.time = 150,
            .ease = Ease::outQuad,
            .guard = [this] { return scene_.game.uiActive && !scene_.overlays.popUpBillShop->visible; },
            .sound = scene_.sounds->click},
           [this] { pressed(); });
    // Registered before refresh, which looks it up in the scene. There is one entry for the gym,
    // so two keys at once would share it and the first to go would take it along.
    scene.counters[Countdown::gym] =
        std::make_unique<TimeCounter>(scene, group, Countdown::gym, 0, -wordsUp * l.scalerY);
    scene.counter(Countdown::gym).hide();
    refresh();
}

ShoeKey::~ShoeKey() {
    // The counter is drawn in this key's group and mustn't outlast it.
    scene_.counters.erase(Countdown::gym);
}

void ShoeKey::refresh() {
    const GymData& gym = scene_.game.gymData;
    TimeCounter& time = scene_.counter(Countdown::gym);
    gym.state == GymState::active ? time.show() : time.hide();
    face_->show(gym.state == GymState::active ? "emptyon" : "shoeon");  // it may have ended unseen
}
