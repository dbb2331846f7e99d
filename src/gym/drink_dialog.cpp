/*
 * Builds one of four pages on a common panel and reports the player's wishes through signals; it
 * doesn't change the game itself. The constructor picks the shelf's size and place, the words and
 * the buttons by page, and shows the panel last, when everything is on it. Whoever opens the
 * dialog listens to the signals, does the buying and calls wait around a video, which holds back
 * the offer's buttons meanwhile.
 */
#include "gym/drink_dialog.h"

#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/doubler.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "text/drawn_words.h"

namespace {

constexpr const char* trainer = "gym_assets/brontell_tamsora_03.png";

// On the panel, from its middle
constexpr double headlineUp = 318;
constexpr Point shelfAlone{0, -112};
constexpr double shelfLarge = 1.5;
constexpr Point shelfBeside{-140, -64};
constexpr double shelfSmall = 1.2;
constexpr Point trainerPlace{146, -66};
constexpr double trainerSize = 0.98;
constexpr double percentDown = 64;  // how much the drinks add so far
constexpr Point hintPlace{0, 218};
constexpr double hintWidth = 520;
constexpr double pictureAside = 110;
constexpr double pictureSize = 1.3;
constexpr Point okPlace{0, 318};
constexpr double okSize = 0.8;
constexpr Point aloneOnPaper{0, 258};  // without a button below
constexpr double bonusSize = 1.6;
constexpr double offerDown = 196;
constexpr double wordsDown = 316;
constexpr double wordsAside = 116;
constexpr double wordsWidth = 220;

std::string plus(int percent) {
    return "+" + std::to_string(percent) + "%";
}

}  // namespace

// The page that explains the drinks has no cross: it is left by its OK button, so that the
// explanation is confirmed. The panel is made before the shelf, which hangs on it.
DrinkDialog::DrinkDialog(Scene& scene, Page page_)
    : View(scene.stage),
      page(page_),
      panel(scene, {.picture = "gym_assets/brontell_training_gym_dialog_bg_02.png",
                    .crossPlace = {282, -388},
                    .cross = page_ != Page::drinks}),
      shelf(scene.stage, panel.panel),
      scene_(scene) {
    scene.overlays.drinkDialog = panel.group;
    panel.put(panel.panel->picture(drawnWords(scene.game.locale).drinks), {0, -headlineUp});
    const int drunk = scene.game.gymData.numberOfDrinksActive;
    // The explaining page shows every can lit, as an example, whatever has been drunk.
    shelf.light(page == Page::drinks ? mostDrinks : drunk);
    if (page == Page::drinks || page == Page::full) {
        placeShelf(shelfBeside, shelfSmall);
        createTrainer();
    } else {
        placeShelf(shelfAlone, shelfLarge);
        // What the drinks add so far: their number times the percent of one, so 0% before the
        // first.
        write(std::to_string(drunk * percentPerDrink) + "%", {0, percentDown});
    }
    if (page == Page::runners) say("chooseWorkersHint", aloneOnPaper);
    if (page == Page::drinks) {
        say("energyDrinkHint", hintPlace);
        createOk();
    }
    if (page == Page::full) write(plus(mostDrinks * percentPerDrink), aloneOnPaper, bonusSize);
    if (page == Page::offer) createOffer();
    panel.show();
}

// Defined here, where Doubler is a complete type; the header only declares it, and unique_ptr
// needs the whole type to delete it.
DrinkDialog::~DrinkDialog() = default;

void DrinkDialog::placeShelf(Point place, double size) {
    panel.put(shelf.group, place, size);
}

void DrinkDialog::write(const std::string& words, Point place, double size) {
    const auto written = letters(scene_, panel.panel, LetterSize::large, words);
    written->tint = gold;
    panel.write(written, place, size);
}

void DrinkDialog::say(const char* key, Point place) {
    const Label hint(scene_, panel.panel, LetterSize::middle, key);
    hint->tint = gold;
    panel.write(hint, place);
    // Long translations shrink to the width of the paper.
    hint.fit(hintWidth * scene_.layout.scaler);
    // With the special font the hint on the explaining page is moved and sized by hand, after the
    // fitting above.
    if (!scene_.specialFont || page != Page::drinks) return;
    // These pictures begin at their left.
    hint->x = -pictureAside * scene_.layout.scaler;
    hint->scale(pictureSize);
}

void DrinkDialog::createTrainer() {
    panel.put(panel.panel->picture(trainer), trainerPlace, trainerSize);
}

void DrinkDialog::createOk() {
    okButton = panel.panel->group();
    okButton->sprite(scene_.sheets->collectButtons, "blue");
    panel.put(okButton, okPlace, okSize);
    const Label ok(scene_, okButton, LetterSize::middle, "ok");
    // Offsets the scale of the button around it, so that the word keeps its usual size: with a
    // scaler of 2 it is 1 / (0.8 * 2) = 0.625.
    ok->scale(1 / (okSize * scene_.layout.scaler));
    button(okButton,
           {.time = 150,
            .ease = Ease::outQuad,
            .ready = [this] { return panel.ready(); },
            .sound = scene_.sounds->click},
           [this] { understood(); });
}

// Two ways to pay side by side: on the left a video for one drink, on the right bills for all that
// are missing. The words below each tell how much speed it adds.
void DrinkDialog::createOffer() {
    offer = std::make_unique<Doubler>(
        scene_, panel.panel,
        DoublerOffer{
            .words = "",
            .strip = false,
            .videosLeft = [this] { return scene_.game.gymData.numberOfDrinksActive < mostDrinks; },
            .ready = [this] { return panel.ready() && !waits_ && !scene_.overlays.popUpBillShop->visible; },
            .watch = [this] { videoWanted(); },
            .pay = [this] { billsWanted(); }});
    panel.write(offer->group, {0, offerDown});
    const DrinkRefill refill = drinkRefill(scene_.game);
    offer->askBills(refill.bills);

    const double aside = wordsAside;
    const auto below = [&](const std::string& words, double x) {
        const auto written = letters(scene_, panel.panel, LetterSize::middle, words);
        written->tint = billGreen;
        panel.write(written, {x, wordsDown});
        return written;
    };
    below(plus(percentPerDrink), -aside);
    const auto all = below(plus(refill.percent), aside);
    const Label most(scene_, panel.panel, LetterSize::middle, "max");
    most->tint = billGreen;
    most.standOut(1);
    panel.write(most, {aside, wordsDown});
    const double unit = scene_.layout.scaler;
    const double gap = 8 * unit;
    // The percentage and the word beside it are centred as one line. With widths of 100 and 92 and
    // a gap of 8 the line is 200 wide, so the first moves by -50 and the second by 54. A line
    // wider than its space shrinks as a whole, and the shifts shrink with it.
    const double width = all->width() + gap + most->width();
    const double size = std::min(1.0, wordsWidth * unit / width);
    all->scale(size);
    most->scale(size);
    all->x += (all->width() - width) / 2 * size;
    most->x += (width - most->width()) / 2 * size;
}
