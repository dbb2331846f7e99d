/*
 * Shows the terms over a slowly turning floor until the player accepts them. The constructor puts
 * the panel, words, link and button together, shows the dialog and starts the floor, whose
 * movement renews itself. The link and the button share opensTerms_, so neither reacts while the
 * terms are being opened. accept() saves the consent, removes the dialog from the menu and only
 * then calls back.
 */
#include "menu/terms_dialog.h"

#include <string>

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "game/saver.h"
#include "menu/menu.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "text/drawn_words.h"

namespace {

constexpr double fall = 250;

// On the panel
constexpr Point headlinePlace{0, -218};
constexpr Point freePlace{0, -104};
constexpr Point acceptPlace{0, 0};
constexpr Point linkPlace{0, 114};
constexpr Point okPlace{0, 208};
constexpr Point workerPlace{-214, -372};
constexpr double okSize = 1.3;
constexpr double wordsSize = 0.85;
constexpr double germanSize = 0.75;  // they need more words for it
constexpr Colour gold = rgb(255, 210, 87);
constexpr Colour sky = rgb(140, 200, 242);
constexpr Colour dark = rgb(61, 42, 28);
constexpr Point linkReach{440, 58};  // for thick fingers
constexpr double unseen = 0.001;
constexpr double lineHeight = 3;
constexpr double lineBelow = 20;  // the middle of the link

// The floor behind it: four tiles from top to bottom, turning and drifting.
constexpr double tileShare = 0.25;
constexpr double turn = 10;  // degrees
constexpr double drift = 0.5;
constexpr double farthest = 10;
constexpr double turnTime = 1500;

}  // namespace

TermsDialog::TermsDialog(Scene& scene, std::function<void()> accepted)
    : View(scene.stage),
      scene_(scene),
      dialog_(scene, scene.layers.terms, fall),
      accepted_(std::move(accepted)) {
    scene.overlays.termsDialog = dialog_.group;
    dialog_.put(dialog_.panel->picture("graphics/brontell_eula_tuvrak_01.png"), workerPlace);
    dialog_.put(dialog_.panel->picture(drawnWords(scene.game.locale).termsPanel), {});
    createWords();
    createLink();
    createButton();

    auto& floor = dialog_.back;
    floor->tint = stage::white;
    floor->fill("graphics/brontell_big_gift_floor_02.png");
    // The height over the width makes the tiles square: on a floor 800 wide and 1200 high, 0.375
    // of the width and 0.25 of the height are both 300.
    floor->fillScaleX = tileShare * floor->height() / floor->width();
    floor->fillScaleY = tileShare;
    dialog_.show();
    turnFloor();
}

void TermsDialog::createWords() {
    const DrawnWords& drawn = drawnWords(scene_.game.locale);
    // Without a drawn headline for the language, the two lines of text are left out as well.
    if (!drawn.termsHeadline) return;
    // Only for the accept line; the line above it keeps wordsSize in German too.
    const double size = drawn.locale == "DE" ? germanSize : wordsSize;
    dialog_.put(dialog_.panel->picture(drawn.termsHeadline), headlinePlace);
    dialog_.write(Label(scene_, dialog_.panel, LetterSize::middle, "eulaText2Part1"), freePlace, wordsSize);
    const Label accept(scene_, dialog_.panel, LetterSize::middle, "eulaText2Part2");
    dialog_.write(accept, acceptPlace, size);
    accept->tint = gold;
}

void TermsDialog::createLink() {
    const DrawnWords& drawn = drawnWords(scene_.game.locale);
    link = dialog_.panel->group();
    dialog_.write(link, linkPlace);
    double width = drawn.termsLinkWidth;
    if (drawn.termsLink) {
        dialog_.put(link->picture(drawn.termsLink), {});
    } else {
        const Label words(scene_, link, LetterSize::small, "eulaTerms");
        words->tint = sky;
        // Measured on the screen, so it is brought back to the unscaled units of the line and the
        // reach: 300 at a scaler of 2 becomes 150.
        width = words->width() / scene_.layout.scaler;
    }
    dialog_.put(link->box(width, lineHeight, dark), {0, lineBelow});
    const auto reach = link->box(linkReach.x, linkReach.y);
    dialog_.put(reach, {});
    reach->alpha = unseen;

    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return dialog_.ready() && !opensTerms_; };
    // Set as soon as the press counts, before the link acts, so that the button can't accept in
    // between; openTerms() clears it.
    press.decided = [this] { opensTerms_ = true; };
    button(link, std::move(press), [this] { openTerms(); });
}

void TermsDialog::createButton() {
    ok = dialog_.panel->group();
    dialog_.write(ok, okPlace);
    dialog_.put(ok->sprite(scene_.sheets->bigButtons, "greenoff"), {});
    dialog_.write(Label(scene_, ok, LetterSize::middle, "ok"), {0, -6}, okSize);

    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return dialog_.ready() && !opensTerms_; };
    press.decided = [this] {
        // Before the first game they aren't there yet.
        scene_.sounds->click();
    };
    button(ok, std::move(press), [this] { accept(); });
}

void TermsDialog::turnFloor() {
    auto& floor = dialog_.back;
    // Keeps the offset from growing for as long as the dialog stays: at 10.5 it goes on from 0.5.
    if (floor->fillY > farthest) floor->fillY -= farthest;
    // The values are added to the present ones, so each round of 1500 milliseconds turns by 10
    // degrees more and goes on where the last one stopped.
    tween(floor, {.fillY = drift, .fillRotation = turn}, {.time = turnTime, .by = true},
          [this] { turnFloor(); });
}

void TermsDialog::openTerms() {
    const std::string page = std::string(publisher::website) + "/eula/";
    // The popup is the fallback for when the link doesn't open.
    if (!scene_.device.links.open(page)) scene_.device.links.popup(page);
    opensTerms_ = false;
}

void TermsDialog::accept() {
    // Set and saved before the dialog goes, so the consent is kept whatever the callback does.
    scene_.game.eulaShown = true;
    scene_.saver->saveGame();
    // Moved into a local, because the reset destroys this dialog with its members; after it only
    // locals may be used.
    const auto accepted = std::move(accepted_);
    scene_.menu->termsDialog.reset();
    // From here on there is no dialog.
    if (accepted) accepted();
}
