#include "menu/quit_dialog.h"

#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double fall = 250;
constexpr double shade = 0.75;

// On the panel
constexpr Point titlePlace{0, -120};
constexpr Point questionPlace{0, -46};
constexpr double picturedTitle = 1.4;  // words that are pictures have one size
constexpr Colour gold = rgb(255, 210, 87);
constexpr double yesY = 55;
constexpr double noY = yesY + 120;

}  // namespace

QuitDialog::QuitDialog(Scene& scene) : View(scene.stage), scene_(scene), dialog_(scene, fall, shade) {
    dialog_.put(dialog_.panel->picture("graphics/brontell_exit_bg_03.png"), {});
    const Label title(scene, dialog_.panel, LetterSize::large, "exitTitle");
    dialog_.write(title, titlePlace, scene.specialFont ? picturedTitle : 1);
    title->tint = gold;
    dialog_.write(Label(scene, dialog_.panel, LetterSize::middle, "exitQuestion"), questionPlace);
    createButton(yes, "red", "yes", yesY, true);
    createButton(no, "green", "no", noY, false);
}

void QuitDialog::createButton(Ref<Group>& made, const char* face, const char* key, double y, bool quits) {
    made = dialog_.panel->group();
    dialog_.write(made, {0, y});
    dialog_.put(made->sprite(scene_.sheets->collectButtons, face), {});
    dialog_.write(Label(scene_, made, LetterSize::middle, key), {0, -5});
    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return open_ && dialog_.ready(); };
    press.sound = [this] {
        open_ = false;
        scene_.sounds->play(scene_.sounds->switchSound);
    };
    button(made, std::move(press), [this, quits] { answer(quits); });
}

void QuitDialog::show(std::function<void(bool)> answered) {
    answered_ = std::move(answered);
    open_ = true;
    dialog_.show();
}

void QuitDialog::answer(bool quits) {
    if (!quits) close();
    answered_(quits);
}
