/*
 * Lays out a card for each type of worker, page by page, and signals the type when a free one is
 * tapped. Place decides where a card lies, but the cards are kept by type, and so are the methods'
 * arguments. Face and words are made once with the card; background, feet and heights are set by
 * dress, at first and whenever the choice changes. A tap doesn't choose by itself: whoever listens
 * calls choose.
 */
#include "gym/runner_cards.h"

#include "game/discoveries.h"
#include "game/workout.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* cardSheet = "gym_assets/brontell_gym_selection_buttons_04.png";
constexpr double dotGap = 26;
constexpr double pressTime = 80;
constexpr double cardShare = 0.95;  // of its room: some have words below

// On a card, from its middle
constexpr double faceSize = 0.92;
constexpr double faceUp = 8;
constexpr double runnerUp = 12;  // he stands on a belt
constexpr double footSize = 0.9;
constexpr Point footPlaces[] = {{-15, 26}, {14, 26}};
constexpr double wordsDown = 52.5;
constexpr double runnersWordsDown = 66;

}  // namespace

// The number of pages is a whole division, so the types have to fill their pages: a remainder
// would get none. The body comes after the members because createCard needs the grid, the size and
// the treadmill.
RunnerCards::RunnerCards(Scene& scene, const Ref<Group>& parent, const Bounds& area, Point dots,
                         int treadmill)
    : View(scene.stage),
      pages(scene, parent,
            {.count = numberOfWorkerTypes / CardGrid::cards, .touch = area, .dots = dots, .gap = dotGap}),
      scene_(scene),
      grid_(scene.layout, area),
      size_(cardShare * grid_.cardSize),
      treadmill_(treadmill),
      cards_(List<Card>::of(numberOfWorkerTypes)) {
    for (int place = 1; place <= numberOfWorkerTypes; ++place) createCard(workerAt(place), place);
}

void RunnerCards::createCard(int workerType, int place) {
    Card& card = cards_[workerType];
    // Places, slots and sheets are counted from 1, hence the steps down and up again: the last
    // place of a page stays on its sheet, and the next one opens the following sheet at slot 1.
    card.group = pages.sheets[(place - 1) / CardGrid::cards + 1]->group();
    const Point at = grid_.card((place - 1) % CardGrid::cards + 1);
    card.group->place(at.x, at.y);
    card.group->scale(size_);
    card.back = Placing(scene_).sprite(card.group, Frames(stage_.sheet(cardSheet)), "normal", {});
    card.face = Face(scene_, card.group);
    card.face.group->scale(faceSize);
    // Negative, so that the face is mirrored.
    card.face.group->scaleX = -faceSize;
    scene_.game.workersDiscovered[workerType] ? card.face.person(workerType) : card.face.stranger(workerType);
    card.words = write(card.group, workerType);
    dress(workerType);

    button(card.group,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .rest = {size_, size_},
            .guard =
                [this, workerType] {
                    // Asked at the tap and not when the card was drawn, as somebody may have been
                    // taken since.
                    return !pages.turning() && runnerFor(scene_.game, treadmill_, workerType) == Runner::free;
                },
            .sound = scene_.sounds->click},
           [this, workerType] { tapped(workerType); });
    pages.carry(card.group);
}

// Gives an empty reference for strangers and for those who have neither an award nor a bonus. Full
// training is asked first, so that its word stands in place of a percentage.
Ref<Object> RunnerCards::write(const Ref<Group>& card, int workerType) const {
    const Game& game = scene_.game;
    if (!game.workersDiscovered[workerType]) return {};
    if (fullyTrained(game, workerType)) {
        const Label most(scene_, card, LetterSize::small, scene_.specialFont ? "maxSmall" : "maxPlain");
        most->tint = gold;
        return most;
    }
    if (game.workersAwarded[workerType] == 0 && game.gymData.workerWorkoutBonus[workerType] == 0) return {};
    const auto bonus = letters(scene_, card, LetterSize::small,
                               stage::numberText(experiencePercent(game, workerType)) + "%");
    bonus->tint = gold;
    return bonus;
}

void RunnerCards::dress(int workerType) {
    Card& card = cards_[workerType];
    const Runner runner = runnerFor(scene_.game, treadmill_, workerType);
    // A stranger never shines, even when he is chosen. Who shines or runs elsewhere gets the belt,
    // his feet and more height.
    const bool shines = workerType == chosen_ && runner != Runner::stranger;
    const bool runs = shines || runner == Runner::taken;
    // The order counts: a chosen one who is also taken looks selected, not reserved. What is left
    // for the last picture is neither free nor taken.
    card.back->show(shines                   ? "normalselected"
                    : runs                   ? "reserved"
                    : runner == Runner::free ? "normal"
                                             : "unknown");
    const Placing drawn(scene_);
    // Removed each time, since dress may come again for the same card and would otherwise add a
    // second pair.
    card.feet.remove();
    if (runs) {
        card.feet = card.group->group();
        card.group->insert(card.feet, 2);  // behind his chin
        for (const Point place : footPlaces)
            drawn.sprite(card.feet, scene_.sheets->feet, std::to_string(workerType), place, footSize);
    }
    // The face stands at -8, or at -8 - 12 = -20 on a belt; the words move from 52.5 down to 66 to
    // make room.
    drawn.place(card.face.group, {0, -faceUp - (runs ? runnerUp : 0)});
    drawn.place(card.words, {0, runs ? runnersWordsDown : wordsDown});
}

void RunnerCards::choose(int workerType) {
    // The new choice is stored before the old card is dressed, as dress compares with it;
    // otherwise the old card would go on shining. 0 means that nobody was chosen yet.
    const int before = std::exchange(chosen_, workerType);
    if (before != 0) dress(before);
    dress(workerType);
}

void RunnerCards::turnTo(int workerType) {
    pages.goTo((workerType - 1) / CardGrid::cards + 1);
}
