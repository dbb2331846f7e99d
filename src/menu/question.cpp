/*
 * Builds a panel from a look and a list of answers, and lets one answer through per showing.
 * show() sets open_, the first accepted press clears it, and then that answer's act runs.
 */
#include "menu/question.h"

#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double answerStep = 120;
constexpr double answerWordUp = 5;
constexpr double answerWidth = 340;
constexpr double titleWidth = 540;
constexpr double picturedTitle = 1.4;  // words that are pictures have one size

}  // namespace

Question::Question(Scene& scene, Ref<Object>& overlay, const Look& look, std::vector<Answer> choices)
    : View(scene.stage), scene_(scene), dialog_(scene, scene.layers.questions, look.fall, look.shade) {
    overlay = dialog_.group;
    dialog_.back->tint = look.ground;
    dialog_.put(dialog_.panel->picture(look.picture), {});
    const Label title(scene, dialog_.panel, LetterSize::large, look.title);
    const double size = scene.specialFont ? picturedTitle : 1;
    dialog_.write(title, {0, look.titleY});
    title.fit(titleWidth * scene.layout.scaler, size);
    title->tint = look.titleColour;
    // Reads the first character, so words may be empty but not null.
    if (*look.words)
        dialog_.write(Label(scene, dialog_.panel, LetterSize::middle, look.words), {0, look.wordsY});
    // Answers follow in the order of the list, 120 apart: from 55 the second stands at 175.
    double y = look.firstAnswer;
    for (const Answer& choice : choices) {
        create(choice, y);
        y += answerStep;
    }
}

void Question::create(const Answer& answer, double y) {
    const auto made = dialog_.panel->group();
    answers.push_back(made);
    dialog_.write(made, {0, y});
    dialog_.put(made->sprite(scene_.sheets->collectButtons, answer.face), {});
    const Label word(scene_, made, LetterSize::middle, answer.word);
    dialog_.write(word, {0, -answerWordUp});
    word.fit(answerWidth * scene_.layout.scaler);
    Press press{.time = 150, .ease = Ease::outQuad};
    // open_ is shared by the answers, so once one is decided the others no longer react.
    press.ready = [this] { return open_ && dialog_.ready(); };
    press.decided = [this] {
        // Cleared here and not after the act, which may already have ended the question.
        open_ = false;
        scene_.sounds->click();
    };
    button(made, std::move(press), answer.act);
}

void Question::show() {
    open_ = true;
    dialog_.show();
}
