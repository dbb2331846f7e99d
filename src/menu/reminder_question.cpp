/*
 * Asks about reminders as soon as it is built, and reports the choice as a bool.
 */
#include "menu/reminder_question.h"

#include "scene/scene.h"

namespace {

constexpr Question::Look look{.picture = "graphics/brontell_get_reminded_bg_05.png",
                              .title = "notificationPermitTitle",
                              .titleY = -96,
                              .words = "notificationPermitQuestion",
                              .wordsY = -4,
                              .firstAnswer = 106,
                              .titleColour = Question::gold};

}  // namespace

// The answers copy the callback, because the reference given here needn't outlive the constructor
// while a press comes much later. Their order is that of the enum in the header.
ReminderQuestion::ReminderQuestion(Scene& scene, const std::function<void(bool yes)>& answered)
    : View(scene.stage),
      question(scene, scene.overlays.reminderQuestion, look,
               {{"green", "yesplease", [answered] { answered(true); }},
                {"red", "nothanks", [answered] { answered(false); }}}),
      sheets_(scene, "notificationQuery") {
    question.show();
}
