#include "collection/people_pages.h"

#include <string>

#include "floor/face.h"
#include "floor/placing.h"
#include "game/discoveries.h"
#include "game/people.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/sounds.h"

namespace {

constexpr const char* cardSheet = "graphics/brontell_workers_buttons_06.png";
constexpr double pressTime = 80;
constexpr double dotGap = 26;

// On a card
constexpr Point facePlace{0, 3};
constexpr Point experiencedFacePlace{0, -1};
constexpr Point experiencePlace{12, 45};
constexpr double coinLeft = 18;  // of the number
constexpr double coinSize = 0.5;

constexpr double figureUp = 62;  // from the stage
constexpr double figureSize = 1.05;
constexpr double nameUp = 4;
constexpr double plateHeight = 88;
constexpr Colour gold = rgb(254, 202, 0);

}  // namespace

PeoplePages::PeoplePages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places)
    : View(scene.stage),
      group(album->group()),
      pages(scene, group,
            {.count = numberOfWorkerTypes / CardGrid::cards,
             .touch = places.pages,
             .dots = places.dots,
             .gap = dotGap}),
      scene_(scene),
      cards_(List<Ref<Group>>::of(numberOfWorkerTypes)),
      backs_(List<Ref<Sprite>>::of(numberOfWorkerTypes)),
      stageFloor_(group->picture("graphics2/brontell_collection_stage_01.png")),
      figure_(scene, group, {places.stage.x, places.stage.y - figureUp * scene.layout.scalerY}, figureSize) {
    const Placing drawn(scene);
    const Layout& l = scene.layout;
    for (int place = 1; place <= numberOfWorkerTypes; ++place) createCard(workerAt(place), place, places);

    drawn.size(stageFloor_);
    stageFloor_->place(places.stage.x, places.stage.y);
    const auto plate = group->picture("graphics2/brontell_collection_plate_01.png");
    drawn.size(plate);
    plate->scaleY *= plateHeight / plate->height();
    plate->place(places.plate.x, places.plate.y);
    name = letters(scene, group, LetterSize::middle);
    name->place(places.plate.x, places.plate.y - nameUp * l.scalerY);
    const auto under = group->picture("graphics2/brontell_collection_count_01.png");
    drawn.size(under);
    under->place(places.count.x, places.count.y);
    collectedText =
        letters(scene, group, LetterSize::middle,
                std::to_string(workersMet(scene.game)) + " / " + std::to_string(numberOfWorkerTypes));
    collectedText->place(places.count.x, places.count.y);
    select(beginner);
}

PeoplePages::~PeoplePages() {
    group.remove();
}

void PeoplePages::createCard(int workerType, int place, const AlbumPlaces& places) {
    const Placing drawn(scene_);
    const int onPage = (place - 1) % CardGrid::cards + 1;
    const auto card = pages.sheets[(place - 1) / CardGrid::cards + 1]->group();
    const Point at = places.grid.card(onPage);
    card->place(at.x, at.y);
    card->scale(places.grid.cardSize);
    const bool known = scene_.game.workersDiscovered[workerType];
    const bool experienced = known && experiencePercent(scene_.game, workerType) != 100;
    backs_[workerType] =
        drawn.sprite(card, Frames(stage_.sheet(cardSheet)), known ? "normal" : "unknown", {});
    Face face(scene_, card);
    face.group->scaleX = -1;
    drawn.place(face.group, experienced ? experiencedFacePlace : facePlace);
    known ? face.person(workerType) : face.stranger(workerType);
    if (experienced) writeExperience(card, workerType);
    cards_[workerType] = card;
    button(card,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .rest = {places.grid.cardSize, places.grid.cardSize},
            .guard = [this] { return !pages.turning(); },
            .sound = [this] { scene_.sounds->play(scene_.sounds->switchSound); }},
           [this, workerType] { select(workerType); });
    pages.carry(card);
}

void PeoplePages::writeExperience(const Ref<Group>& card, int workerType) const {
    const Placing drawn(scene_);
    const auto bonus = letters(scene_, card, LetterSize::small,
                               stage::numberText(experiencePercent(scene_.game, workerType)) + "%");
    bonus->tint = gold;
    drawn.place(bonus, experiencePlace);
    const auto coin = drawn.sprite(card, scene_.sheets->smallIcons, "coin", experiencePlace, coinSize);
    coin->x = bonus->x - bonus->width() / 2 - coinLeft * scene_.layout.scaler;
}

void PeoplePages::show(bool shown) {
    group->visible = shown;
}

void PeoplePages::select(int workerType) {
    const auto& discovered = scene_.game.workersDiscovered;
    if (selected_ > 0) backs_[selected_]->show(discovered[selected_] ? "normal" : "unknown");
    selected_ = workerType;
    const bool known = discovered[workerType];
    backs_[workerType]->show(known ? "normalselected" : "unknownselected");
    name->set(known ? workerNames[workerType] : "?");
    figure_.wear(workerType, known);
}
