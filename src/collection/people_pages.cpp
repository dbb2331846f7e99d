/*
 * Fills the shared album pages with workers and shows the chosen one large on the stage. Each card
 * is drawn once from what the game knows at that moment: a face, or a dark shape for a stranger,
 * with the bonus where there is one. Choosing a card updates the cards, the name on the plate and
 * the figure together.
 */
#include "collection/people_pages.h"

#include <algorithm>
#include <string>

#include "floor/face.h"
#include "game/discoveries.h"
#include "game/people.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

constexpr double dotGap = 26;

// On a card
constexpr Point facePlace{0, -8};
constexpr Point experiencedFacePlace{0, -12};
constexpr Point experiencePlace{12, 45};
// From the left edge of the number, since half its width is added to this.
constexpr double coinLeft = 18;  // of the number
constexpr double coinSize = 0.5;

constexpr double figureUp = 62;  // from the stage
constexpr double figureSize = 1.05;
constexpr double nameUp = 4;
constexpr double plateHeight = 88;
constexpr double nameWidth = 220;  // on it

}  // namespace

PeoplePages::PeoplePages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places)
    : AlbumPages(scene, album, places,
                 {.known = scene.game.workersDiscovered, .chosenCard = "normalselected", .dotGap = dotGap}),
      figure_(scene, group, {places.stage.x, places.stage.y - figureUp * scene.layout.scalerY}, figureSize) {
    for (int place = 1; place <= numberOfWorkerTypes; ++place) {
        // The place decides where the card lies, the worker type is its id; the two need not be
        // equal.
        const int workerType = workerAt(place);
        draw(createCard(workerType, place), workerType);
    }
    const auto plate = group->picture("graphics2/brontell_collection_plate_01.png");
    drawn_.size(plate);
    // Stretches the plate to the wanted height whatever the picture has: one of 110 is multiplied
    // by 0.8. The width stays.
    plate->scaleY *= plateHeight / plate->height();
    plate->place(places.plate.x, places.plate.y);
    // Made after the plate, so that it stands on it.
    name = letters(scene, group, LetterSize::middle);
    name->place(places.plate.x, places.plate.y - nameUp * scene.layout.scalerY);
    collectedText->set(std::to_string(workersMet(scene.game)) + " / " + std::to_string(numberOfWorkerTypes));
    // Last, because it uses the cards, the name and the figure. Called from the constructor, it
    // reaches this class's own select().
    select(beginner);
}

void PeoplePages::draw(const Ref<Group>& card, int workerType) {
    const bool known = scene_.game.workersDiscovered[workerType];
    // At 100 percent experience adds nothing, so no number is written and the face keeps its usual
    // place. A stranger's bonus is not given away.
    const bool experienced = known && experiencePercent(scene_.game, workerType) != 100;
    Face face(scene_, card);
    face.group->scaleX = -1;
    drawn_.place(face.group, experienced ? experiencedFacePlace : facePlace);
    known ? face.person(workerType) : face.stranger(workerType);
    if (experienced) writeExperience(card, workerType);
}

void PeoplePages::writeExperience(const Ref<Group>& card, int workerType) const {
    const auto bonus = letters(scene_, card, LetterSize::small,
                               stage::numberText(experiencePercent(scene_.game, workerType)) + "%");
    bonus->tint = gold;
    drawn_.place(bonus, experiencePlace);
    const auto coin = drawn_.sprite(card, scene_.sheets->smallIcons, "coin", experiencePlace, coinSize);
    // The number is centred, so its left edge depends on its length. Only the coin's x changes:
    // with a number 40 wide and a scale of 1 it stands 38 to the left.
    coin->x = bonus->x - bonus->width() / 2 - coinLeft * scene_.layout.scaler;
}

void PeoplePages::select(int workerType) {
    AlbumPages::select(workerType);
    const bool known = scene_.game.workersDiscovered[workerType];
    name->set(known ? workerNames[workerType] : "?");
    // Measured after the text is set. A name 440 wide is halved at a scale of 1, while one that
    // fits stays at 1 and is never enlarged.
    name->scale(std::min(1.0, nameWidth * scene_.layout.scaler / name->width()));
    figure_.wear(workerType, known);
}
