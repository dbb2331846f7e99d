/*
 * Puts a yes or no question and hands the answer as a bool to the callback of the latest show().
 */
#include "menu/quit_dialog.h"

#include "scene/scene.h"

namespace {

constexpr Question::Look look{.picture = "graphics/brontell_exit_bg_03.png",
                              .title = "exitTitle",
                              .titleY = -120,
                              .words = "exitQuestion",
                              .wordsY = -46,
                              .firstAnswer = 55,
                              .titleColour = Question::gold,
                              .fall = 250};

}  // namespace

// Yes has to stay first in this list: the header binds answers[0] to yes and answers[1] to no.
QuitDialog::QuitDialog(Scene& scene)
    : View(scene.stage),
      question_(scene, scene.overlays.quitDialog, look,
                {{"red", "yes", [this] { answer(true); }}, {"green", "no", [this] { answer(false); }}}) {}

void QuitDialog::show(std::function<void(bool)> answered) {
    // Must hold something callable, since answer() calls it for either button.
    answered_ = std::move(answered);
    question_.show();
}

void QuitDialog::answer(bool quits) {
    if (!quits) close();
    answered_(quits);
}
