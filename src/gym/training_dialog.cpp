/*
 * Shows what the training's state calls for: the trainer and her hints while it is idle, otherwise
 * speed and drinks with the bonus they bring. The constructor reads the state once and builds the
 * whole panel from it, while the button reads it again when tapped. The dialog changes nothing in
 * the training itself; it only signals closed or collected, and the listener does the rest.
 */
#include "gym/training_dialog.h"

#include "game/drinks.h"
#include "game/training.h"
#include "game/workout.h"
#include "gym/drink_shelf.h"
#include "gym/speed_meter.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "text/drawn_words.h"

namespace {

// On the panel, from its middle
constexpr double headlineUp = 318;
constexpr double textWidth = 520;
constexpr double topText = -238;
constexpr double lowText = 214;
constexpr Point buttonPlace{0, 318};
constexpr double buttonSize = 0.8;

constexpr Point trainerPlace{0, -62};
constexpr double trainerSize = 0.98;
constexpr Point firstTrainerPlace{-50, -14};
constexpr double firstTrainerSize = 0.8;
constexpr Point coinPlace{170, -6};
constexpr Point capPlace{170, 46};
constexpr double coinSize = 1;

constexpr Point meterPlace{-156, -30};
constexpr double meterSize = 2.5;
constexpr Point shelfPlace{96, -26};
constexpr double shelfSize = 1.45;
constexpr double resultDown = 214;
constexpr double resultSize = 1.3;

constexpr int mostSpeed = 10;
constexpr int percentPerSpeed = 10;
constexpr int collectWaits = 1000;  // it comes unasked: no tap that was meant for something else may collect

}  // namespace

// A finished training that opens the dialog by itself has no cross, so that collecting is the way
// out. If the dialog was open before, the cross stays.
TrainingDialog::TrainingDialog(Scene& scene, bool wasOpen)
    : View(scene.stage),
      panel(scene, {.picture = "gym_assets/brontell_training_gym_dialog_bg_02.png",
                    .crossPlace = {282, -388},
                    .cross = wasOpen || scene.game.gymData.state != GymState::completed}),
      scene_(scene) {
    scene.overlays.trainingDialog = panel.group;
    const GymState state = scene.game.gymData.state;
    const bool done = state == GymState::completed;
    const DrawnWords& drawn = drawnWords(scene.game.locale);
    panel.put(panel.panel->picture(done ? drawn.trainingDone : drawn.training), {0, -headlineUp});
    if (state == GymState::idle) {
        createTrainer();
    } else {
        createResult();
        say(done ? "bonusReceived" : "collectBonusHint", topText);
    }
    // While the training runs the button already says what it will do, but it is grey.
    createButton(state == GymState::idle ? "ok" : "collect", state == GymState::active);
    listen(panel.crossPressed, [this] { closed(); });
    // A tap counts only after 1000 ms, and only when the panel is ready too.
    if (done) {
        ready_ = false;
        after(collectWaits, [this] { ready_ = true; });
    }
    panel.show();
}

TrainingDialog::~TrainingDialog() = default;

// Takes the key of a text and fits the words into 520 units of the panel, as their length depends
// on the language. For words that are put together here there is write.
void TrainingDialog::say(const char* key, double y) {
    const Label words(scene_, panel.panel, LetterSize::middle, key);
    words->tint = gold;
    panel.write(words, {0, y});
    words.fit(textWidth * scene_.layout.scaler);
}

void TrainingDialog::write(const std::string& words, Point place, double size) {
    const auto written = letters(scene_, panel.panel, LetterSize::large, words);
    written->tint = gold;
    panel.write(written, place, size);
}

void TrainingDialog::createTrainer() {
    // Before the first runners are chosen, the trainer is smaller and further left, at -50, which
    // leaves room for the coin and the highest bonus at 170.
    const bool first = waitsForRunners(scene_.game);
    panel.put(panel.panel->picture("gym_assets/brontell_tamsora_04.png"),
              first ? firstTrainerPlace : trainerPlace, first ? firstTrainerSize : trainerSize);
    say(first ? "chooseWorkersHint" : "trainingHint", lowText);
    if (!first) return;
    say("trainingExplanation", topText);
    panel.put(panel.panel->sprite(scene_.sheets->smallIcons, "coin"), coinPlace, coinSize);
    write("+" + stage::numberText(workoutCap(scene_.game)) + "%", capPlace);
}

// Serves a running training as well as a finished one.
void TrainingDialog::createResult() {
    const int speed = gymSpeed(scene_.game);
    const int drinks = scene_.game.gymData.numberOfDrinksActive;
    // The meter and the shelf are gone at the end of this method, but their groups stay on the
    // panel.
    const SpeedMeter meter(stage_, panel.panel);
    meter.show(speed, mostSpeed);
    panel.put(meter.group, meterPlace, meterSize);
    // Each speed is worth 10 percent: speed 7 lights seven of the ten lights and reads "+70%". The
    // number stands below the meter, as the one for the drinks does below the shelf.
    write("+" + std::to_string(speed * percentPerSpeed) + "%", {meterPlace.x, resultDown}, resultSize);
    const DrinkShelf shelf(stage_, panel.panel);
    shelf.light(drinks);
    panel.put(shelf.group, shelfPlace, shelfSize);
    write("+" + std::to_string(drinks * percentPerDrink) + "%", {shelfPlace.x, resultDown}, resultSize);
}

void TrainingDialog::createButton(const char* title, bool grey) {
    mainButton = panel.panel->group();
    mainButton->sprite(scene_.sheets->collectButtons, "blue");
    mainButton->desaturation = grey ? 1 : 0;
    panel.put(mainButton, buttonPlace, buttonSize);
    const Label word(scene_, mainButton, LetterSize::middle, title);
    // Undoes the button's own scale, so that the word keeps its letter size: at a scaler of 1 it
    // is 1 / 0.8 = 1.25.
    word->scale(1 / (buttonSize * scene_.layout.scaler));
    button(mainButton,
           {.time = 150,
            .ease = Ease::outQuad,
            .ready = [this] { return panel.ready() && ready_; },
            .sound = scene_.sounds->click},
           [this] {
               // Read once before either signal, so that a listener who changes the state can't
               // set off the second one as well. While the training is active a tap signals
               // nothing.
               const GymState state = scene_.game.gymData.state;
               if (state == GymState::idle) closed();
               if (state == GymState::completed) collected();
           });
}
