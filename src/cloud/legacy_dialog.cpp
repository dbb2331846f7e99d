/*
 * Asks the older app for its game by opening an address, and reads the game out of the address
 * that comes back. The ok key sets asked_ and opens the request; answerIn() accepts an answer only
 * while asked_ is set, and close() or showCompletion() clears it. Three timers run beside this:
 * for the late cross, the busy wheel and the end of the tick.
 */
#include "cloud/legacy_dialog.h"

#include <charconv>
#include <string_view>

#include "device/device.h"
#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "text/drawn_words.h"

namespace {

constexpr const char* request = "brontelllegacy://MIGRATIONreq";
constexpr std::string_view answer = "brontell://MIGRATIONres?";  // and the saved game, as addresses write it

/** Addresses write what they can't hold as % and two digits. */
std::string plain(std::string_view written) {
    std::string text;
    for (std::size_t i = 0; i < written.size(); ++i) {
        unsigned char letter = 0;
        const char* digits = written.data() + i + 1;
        // Both digits must be there and be hexadecimal, or the % stays as it is: %7B becomes {,
        // while %4G and a % with one character after it are copied unchanged.
        const bool coded = written[i] == '%' && i + 2 < written.size() &&
                           std::from_chars(digits, digits + 2, letter, 16).ptr == digits + 2;
        text += coded ? static_cast<char>(letter) : written[i];
        if (coded) i += 2;
    }
    return text;
}

/** Where words are pictures, they are drawn on the panel, and so is the English title. */
const char* titleFor(const Scene& scene) {
    return scene.specialFont || scene.game.locale == "EN" ? "" : "transferDataTitle";
}

constexpr Point titlePlace{0, -318};
constexpr Point crossPlace{286, -356};
constexpr Point questionPlace{0, -200};
constexpr Point okPlace{0, 196};
constexpr Point hintPlace{0, 292};
constexpr double wordWidth = 540;

constexpr int wayOutDelay = 8000;  // milliseconds
constexpr int busyTime = 5000;
constexpr int chimeDelay = 100;
constexpr int completionTime = 2000;
constexpr double pressTime = 150;
constexpr double pressed = 0.9;

}  // namespace

LegacyDialog::LegacyDialog(Scene& scene)
    : View(scene.stage),
      panel(scene, {.picture = drawnWords(scene.game.locale).legacyPanel,
                    .title = titleFor(scene),
                    .titlePlace = titlePlace,
                    .crossPlace = crossPlace,
                    .cross = false}),
      scene_(scene) {
    scene.overlays.legacyDialog = panel.group;
    panel.cross->show("closeblue");
    listen(panel.crossPressed, [this] { close(); });
    // Made before createWords(), which puts the ok label where this button stands.
    okButton = panel.panel->sprite(scene.sheets->collectButtons, "green");
    panel.put(okButton, okPlace);
    okButton->scaleX = scene.layout.collectbuttonScaler;
    checkMark = panel.panel->sprite(scene.sheets->powerUpIcons, "check");
    panel.put(checkMark, okPlace, 2);
    checkMark->visible = false;
    createWords();
    button(okButton,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .pressed = pressed,
            .ready = [this] { return panel.ready(); },
            .sound = scene_.sounds->click},
           [this] { askForGame(); });
}

void LegacyDialog::createWords() {
    ok_ = Label(scene_, panel.panel, LetterSize::middle, "ok");
    ok_->place(okButton->x, okButton->y);
    if (scene_.specialFont) return;
    question_ = Label(scene_, panel.panel, LetterSize::middle, "transferDataQuestion");
    hint_ = Label(scene_, panel.panel, LetterSize::small, "transferDataHint");
    panel.write(question_, questionPlace);
    panel.write(hint_, hintPlace);
    for (const Label* label : {&question_, &hint_}) label->fit(wordWidth * scene_.layout.scaler);
}

void LegacyDialog::show() {
    showQuestion(true);
    panel.cross->visible = false;
    // The end of an earlier completion may still be due, and would close the dialog just shown.
    end_.cancel();
    panel.show();
    // The cross follows the ok button, so it stays hidden if the tick has replaced the question
    // within the 8 seconds.
    wayOut_.after(wayOutDelay, [this] { panel.cross->visible = okButton->visible; });
}

void LegacyDialog::close() {
    // An answer that arrives after closing is ignored. busyEnd_ runs on, so that the wheel still
    // stops.
    asked_ = false;
    wayOut_.cancel();
    panel.hide();
}

void LegacyDialog::showQuestion(bool shown) {
    for (const Ref<Object>& part :
         {Ref<Object>(question_), Ref<Object>(hint_), Ref<Object>(ok_), Ref<Object>(okButton)})
        part->visible = shown;
    checkMark->visible = !shown;
}

/** Nobody tells whether the other app took the question: the wheel stops by itself. */
void LegacyDialog::askForGame() {
    asked_ = true;
    scene_.device.alerts.busy(true);
    // Another press starts the 5 seconds again.
    busyEnd_.after(busyTime, [this] { scene_.device.alerts.busy(false); });
    scene_.device.links.open(request);
}

std::optional<std::string> LegacyDialog::answerIn(const std::string& url) const {
    if (!asked_ || !url.starts_with(answer)) return std::nullopt;
    // An address with nothing after the question mark gives an empty string, not nullopt; the
    // caller has to tell the two apart.
    return plain(std::string_view(url).substr(answer.size()));
}

void LegacyDialog::showCompletion() {
    // The question is settled, so a second answer finds nothing asked.
    asked_ = false;
    showQuestion(false);
    panel.cross->visible = false;
    after(chimeDelay, [this] { scene_.sounds->play(scene_.sounds->blingSound); });
    end_.after(completionTime, [this] { close(); });
}
