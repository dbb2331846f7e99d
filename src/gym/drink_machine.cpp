/*
 * Shows the machine in the gym and turns the wishes of its dialog into drinks. A tap opens the
 * page that fits the training; from there a video or bills lead to the purchase, the save and then
 * cheer, which closes the dialog, lights the cans and tells the listeners. The speed has to be
 * read before the drinks are given, because the signal passes on the old one.
 */
#include "gym/drink_machine.h"

#include "game/purse.h"
#include "game/saver.h"
#include "game/training.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

constexpr double aside = 214;  // of the boss
constexpr double down = 8;
constexpr double pressed = 0.97;
const Pace slides{.time = 250, .ease = Ease::outQuad};

}  // namespace

DrinkMachine::DrinkMachine(Scene& scene)
    : View(scene.stage), group(own(scene.layers.gym->group())), scene_(scene), shelf_(scene.stage, group) {
    const Layout& l = scene.layout;
    group->scaleX = l.scaler;
    group->scaleY = l.scalerY;
    group->place(l.screenW / 2 + aside * l.scaler, l.bossLineY + down * l.scalerY);
    // Takes the place and scale just set as the resting state; slide relies on it for the way
    // back.
    group.settle();
    refresh();
    button(group,
           {.time = 150,
            .ease = Ease::outQuad,
            .pressed = pressed,
            .guard = [this] { return !dialog && scene_.game.gymData.state != GymState::completed; },
            .sound = scene_.sounds->click},
           [this] { open(); });
}

void DrinkMachine::refresh() {
    shelf_.light(scene_.game.gymData.numberOfDrinksActive);
}

void DrinkMachine::slide(bool in) {
    group.slide.cancel();
    // Beyond the right edge by the full width of the machine, so that nothing of it stays in
    // sight.
    const double out = scene_.layout.screenW + group->width() * group.rest.scaleX;
    group.slide = tween(group, {.x = in ? group.rest.x : out}, slides);
}

DrinkDialog::Page DrinkMachine::page() const {
    const GymData& gym = scene_.game.gymData;
    // Empty treadmills come first: until they are filled, neither drinks nor their explanation are
    // shown.
    if (waitsForRunners(scene_.game)) return DrinkDialog::Page::runners;
    if (gym.numberOfDrinksActive >= mostDrinks) return DrinkDialog::Page::full;
    const bool beginner = gym.firstTime && !explained_ && gym.numberOfDrinksActive == 0;
    return beginner ? DrinkDialog::Page::drinks : DrinkDialog::Page::offer;
}

void DrinkMachine::open() {
    dialog = std::make_unique<DrinkDialog>(scene_, page());
    // Remembered so that the OK button, which calls open again, leads on to the offer and not to
    // the same page.
    explained_ |= dialog->page == DrinkDialog::Page::drinks;
    listen(dialog->panel.crossPressed, [this] { close(); });
    listen(dialog->understood, [this] { open(); });
    listen(dialog->videoWanted, [this] { watch(); });
    listen(dialog->billsWanted, [this] { pay(); });
}

/** The drink is theirs when the video has been watched, wherever the player is by then. */
void DrinkMachine::watch() {
    dialog->wait(true);
    // The reward takes the scene and not this machine, which may be gone when the video ends.
    // Giving the drink and saving therefore need nothing from here; only the cheering is wrapped
    // in whileHere.
    Scene& scene = scene_;
    scene_.gameAds->showVideoAd(
        {.videoAdType = "energydrink",
         .reward =
             [&scene, cheer = whileHere([this](int before) { this->cheer(before); })] {
                 const int before = gymSpeed(scene.game);
                 haveDrink(scene.game, scene.now());
                 scene.saver->saveGame();
                 cheer(before);
             },
         .cancel = whileHere([this] {
             // The player may have closed the dialog during the video.
             if (dialog) dialog->wait(false);
         })});
}

void DrinkMachine::pay() {
    const int before = gymSpeed(scene_.game);
    if (buyDrinks(scene_.game, scene_.now())) {
        scene_.saver->saveGame();
        return cheer(before);
    }
    // The bill shop opens only when bills are short; a purchase refused for another reason does
    // nothing.
    if (!affords(scene_.game, {static_cast<double>(drinkRefill(scene_.game).bills)}))
        scene_.statusBar->billShopWanted();
}

void DrinkMachine::cheer(int speedBefore) {
    scene_.sounds->play(scene_.sounds->blingSound);
    close();
    refresh();
    drunk(speedBefore);
}
