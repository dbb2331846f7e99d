/*
 * Draws one candidate in the line: figure, level bar, and above him his lasting bonus or the word
 * that he is new. The constructor arranges the parts, in a tube if he is a clone, and leaves him
 * waiting in the dark; stepIntoLight(), wait() and lookDown() then change his looks. What shall
 * darken with him hangs in shaded_, what shall stay bright hangs directly in group.
 */
#include "management/applicant.h"

#include <algorithm>

#include "game/game.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/placing.h"
#include "scene/scene.h"

namespace {

// His parts, seen from the middle of his chest: the left ones, then the right ones
constexpr Point headPlace{8, -64};
constexpr Point handPlaces[] = {{-16, 8}, {30, 8}};
constexpr Point footPlaces[] = {{-16, 48}, {16, 48}};
constexpr Point shadowPlace{0, 55};
constexpr double headDrops = 2;
constexpr double levelY = 120;

// In the tube he floats a little
constexpr Point tubePlace{0, -44};
constexpr double glass = 0.3;
constexpr Point floating{-9, -15};
constexpr Point floatingHead{2, -52};
constexpr Point floatingHands[] = {{-22, -15}, {21, -15}};
constexpr Point floatingFeet[] = {{-10, 15}, {13, 15}};

constexpr Point bonusPlace{16, -120};
constexpr double bonusOverTube = -158;
constexpr double newX = 4;
constexpr double coinSize = 0.8;
constexpr double coinGap = 20;
constexpr double coinUp = 3;

constexpr Colour dark{0.5F, 0.5F, 0.5F};
constexpr Colour fresh = rgb(80, 255, 0);
constexpr int goodLevel = 3;

}  // namespace

Applicant::Applicant(Scene& scene, const Ref<Group>& line, const Candidate& candidate, Point place)
    : who(candidate), group(line->group()), scene_(scene) {
    const Placing drawn(scene);
    group->place(place.x, place.y);
    shaded_ = group->group();
    shaded_->flat = true;
    figure_ = Figure(scene, shaded_, shaded_);
    figure_.person(who.type);
    // Brings each part to the front as it is placed, so the hands end up over body and head, and
    // the feet over the hands. The arrays of places must have at least as many entries as there
    // are parts.
    const auto arrange = [&](const auto& parts, const Point* places) {
        for (std::size_t i = 0; i < parts.size(); ++i) {
            drawn.place(parts[i], places[i]);
            parts[i]->toFront();
        }
    };
    drawn.place(figure_.shadow, shadowPlace);
    drawn.place(figure_.body, who.clone ? floating : Point{});
    drawn.place(figure_.face.group, who.clone ? floatingHead : headPlace);
    // Must follow the placing: wait() and stepIntoLight() measure the head from this rest.
    figure_.face.group.settle();
    arrange(figure_.hands, who.clone ? floatingHands : handPlaces);
    arrange(figure_.feet, who.clone ? floatingFeet : footPlaces);
    // The level is held between 1 and 10 to name a frame of the bar, so a level of 12 shows the
    // bar for 10.
    level_ = drawn.sprite(shaded_, scene.sheets->smallLevelBar, std::to_string(std::clamp(who.level, 1, 10)),
                          {0, levelY});
    if (who.clone) createTube();
    createBonus();
    wait();
}

// The same picture is used twice: once behind the figure, and once over it at 0.3 alpha, so that
// he seems to stand inside the glass.
void Applicant::createTube() {
    const Placing drawn(scene_);
    constexpr const char* tube = "graphics/brontell_clone_tube_01.png";
    const auto back = drawn.picture(shaded_, tube, tubePlace);
    shaded_->insert(back, 2);  // right before his shadow
    drawn.picture(shaded_, tube, tubePlace)->alpha = glass;
}

/** What he is worth for good, or that the player hasn't met him yet. */
void Applicant::createBonus() {
    const Game& game = scene_.game;
    const Placing drawn(scene_);
    const double y = who.clone ? bonusOverTube : bonusPlace.y;
    const double worth = lastingBonus(game, who.type);
    // A factor of 1 means no bonus; 1.25 is shown as "125%".
    if (worth != 1) {
        const auto bonus = group->group();
        bonus_ = bonus;
        drawn.place(bonus, {bonusPlace.x, y});
        const auto text = letters(scene_, bonus, LetterSize::small, stage::numberText(100 * worth) + "%");
        text->tint = gold;
        const auto coin = drawn.sprite(bonus, scene_.sheets->smallIcons, "coin", {0, -coinUp}, coinSize);
        // The coin stands left of the centred text: with a text 60 wide and scaler 1 its middle is
        // at -30 - 20 = -50.
        coin->x = -text->width() / 2 - coinGap * scene_.layout.scaler;
    } else if (trophiesWon(game) > 0 && !game.workersDiscovered[who.type]) {
        new_ = Label(scene_, group, LetterSize::small, "newWorker");
        new_->tint = fresh;
        drawn.place(new_, {newX, y});
    }
}

// The head is set from its rest, not from where it is now, so repeated calls don't let it sink
// further. A clone's head stays in place, as he floats.
void Applicant::wait() {
    shaded_->tint = dark;
    figure_.face.look("eyestired", "mouthsad", Face::Lids::tired);
    const auto& head = figure_.face.group;
    head->y = head.rest.y + (who.clone ? 0 : headDrops * scene_.layout.scalerY);
}

void Applicant::stepIntoLight() {
    shaded_->tint = stage::white;
    figure_.face.look("eyesstraight", "mouthsmile");
    figure_.face.group->y = figure_.face.group.rest.y;
}

// Neither wait() nor stepIntoLight() brings back the shadow, the bonus or the word hidden here.
void Applicant::lookDown() {
    figure_.face.look("eyesdown", "mouthworry");
    figure_.shadow->visible = bonus_->visible = new_->visible = false;
}

// Any lasting bonus will do, whatever the level; without one, level 2 isn't enough and level 3 is.
bool Applicant::promising() const {
    return bonus_ || who.level >= goodLevel;
}
