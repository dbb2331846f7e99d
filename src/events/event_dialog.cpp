/*
 * Builds one panel that serves both the running event and its result. The constructor makes the
 * rows, the two ways and the collect button once; updateDialogState then places, shows and hides
 * them by whether the event is over, whether its reward is uncollected and whether the player is
 * just starting. It has to be called after construction, since until then the rows have no place
 * of their own and no choice is hidden. Presses raise closing, leaving or finishing, and whoever
 * listens has to act on them.
 */
#include "events/event_dialog.h"

#include <algorithm>

#include "game/countdowns.h"
#include "game/economy.h"
#include "game/events.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"

namespace {

constexpr const char* tallPanel = "graphics2/brontell_time_challenge_popup_03.png";
constexpr const char* resultPanel = "graphics2/brontell_time_challenge_result_popup_02.png";
constexpr double tallHeight = 830;
constexpr double resultHeight = 640;

// Places are seen from the middle of either panel.
constexpr double headlineY = -326;
// The result panel is 190 less tall than the other, so its headline and cross sit about 100 nearer
// the middle.
constexpr double resultHeadlineY = -226;
constexpr Point crossPlace{270, -386};
constexpr double resultCrossY = -290;
constexpr PanelLook look{.picture = tallPanel, .crossPlace = crossPlace, .down = 32, .shade = 0.7};

constexpr double progressY = -168;
constexpr double nextGoalY = 38;
constexpr double resultY = -32;

// In a row
constexpr double titleY = -69;
constexpr double titleWidth = 470;
constexpr Point factoryPlace{-196, 26};
constexpr Point barPlace{-48, 24};
constexpr Point boxPlace{112, 2};
constexpr double boxSize = 0.8;
constexpr Point billPlace{206, 4};
constexpr double billSize = 1.4;
constexpr double countY = 58;
constexpr Colour lilac = rgb(215, 165, 255);

constexpr double wayAside = 140;
constexpr double wayY = 248;
constexpr double wayTextY = 334;
constexpr double wayWidth = 260;
constexpr double backSize = 128;
constexpr double startY = 280;
constexpr double collectY = 220;
constexpr double collectWidth = 250;

}  // namespace

EventDialog::EventDialog(Scene& scene) : EventPanel(scene, look, headlineY, scene.layers.questions) {
    progress_ = row("progress");
    nextGoal_ = row("nextGoal");
    createWays();
    createCollectButton();
    // The rows and keys were added after the cross and could otherwise cover it.
    cross->toFront();
    listen(crossPressed, [this] {
        if (!actionStarted_) close();
    });
    fillRows();
    scene.overlays.eventDialog = group;
}

// Everything in a row is placed relative to its own group, so updateDialogState can move the whole
// row by setting one y.
EventDialog::Row EventDialog::row(std::string_view key) {
    const Ref<Group> own = panel->group();
    icon(own, scene_.sheets->upgradeIcons, "package", boxPlace, boxSize);
    icon(own, scene_.sheets->smallIcons, "bill", billPlace, billSize);
    return {.group = own,
            .title = words(own, key, {0, titleY}, titleWidth),
            .level = EventLevel(scene_, own, factoryPlace, barPlace, 1),
            .boxes = number(own, {boxPlace.x, countY}, lilac),
            .bills = number(own, {billPlace.x, countY}, billGreen)};
}

void EventDialog::createWays() {
    ways_ = panel->group();
    const auto on = icon(ways_, scene_.sheets->menuIcons, "timechallenge", {-wayAside, wayY});
    words(ways_, "challenge", {-wayAside, wayTextY}, wayWidth);
    // Goes through close and not straight to closing, because the event may have ended since the
    // dialog was last updated.
    press(on, {}, [this] { close(); });
    const auto home = ways_->picture("graphics2/brontell_back_from_event_button_05.png", backSize, backSize);
    put(home, {wayAside, wayY});
    words(ways_, "backToFactories", {wayAside, wayTextY}, wayWidth);
    press(home, {}, [this] { leaving(); });
}

void EventDialog::createCollectButton() {
    collectButton_ = panel->group();
    wideKey(collectButton_);
    collectText_ = words(collectButton_, "collect", {}, collectWidth);
    // The clock decides at the press, not the words on the button: if the event ends while "start"
    // is still shown, the press leads to finishing.
    press(collectButton_, {}, [this] { eventOver(scene_.game) ? finishing() : closing(); });
}

/** Whoever wants to close it when the event has just ended sees the result first. */
void EventDialog::close() {
    const Game& game = scene_.game;
    if (!eventOver(game)) return closing();
    // With a reward still uncollected nothing happens here; only the collect button leads on.
    if (!eventUncollected(game)) finishing();
}

void EventDialog::fillRows() {
    const Factory& factory = scene_.game.factory[eventFactoryNumber];
    const int level = factory.factoryLevel;
    const bool due = factory.upgradeRequired;
    const EventReward soFar = eventRewardStep(level, due);
    progress_.level.show(eventLevelLook(scene_.game));
    progress_.boxes->set(soFar.allBoxes);
    progress_.bills->set(soFar.allBills);

    // A level that is itself a multiple of levelsPerStep counts as reached only while its upgrade
    // is due. Were a step 25 levels, level 50 would have the goal 75 when due, and otherwise still
    // 50, as 49 / 25 gives 1.
    const int reached = due ? level / levelsPerStep : (level - 1) / levelsPerStep;
    // The goal stops at the last level, where the mark turns into a check.
    const int goal = std::min((reached + 1) * levelsPerStep, maxFactoryLevel);
    const EventReward next = eventRewardStep(goal, true);
    nextGoal_.level.show({.level = goal, .mark = level >= maxFactoryLevel ? "check" : "lightning"});
    nextGoal_.boxes->set("+" + std::to_string(next.boxes));
    nextGoal_.bills->set("+" + std::to_string(next.bills));
}

void EventDialog::updateDialogState(bool starting) {
    const double down = scene_.layout.scalerY;
    const Game& game = scene_.game;
    const bool over = eventOver(game);
    const bool reward = over && eventUncollected(game);
    // The end of the event outweighs a start, so the two are never both true below.
    starting = starting && !over;

    picture->show(over ? resultPanel : tallPanel);
    // The two pictures differ in height, so the height has to change along with the picture.
    picture->ownHeight = over ? resultHeight : tallHeight;
    headline_->y = (over ? resultHeadlineY : headlineY) * down;
    progress_.group->y = (over ? resultY : progressY) * down;
    progress_.title.set(scene_.texts[over ? "finalResult" : "progress"]);
    fit(progress_.title, titleWidth);
    nextGoal_.group->y = nextGoalY * down;
    nextGoal_.group->visible = !over;

    ways_->visible = !over && !starting;
    collectButton_->visible = over || starting;
    collectButton_->y = (over ? collectY : startY) * down;
    collectText_.set(scene_.texts[starting ? "start" : reward ? "collect" : "close"]);
    fit(collectText_, collectWidth);
    // While a reward waits the cross is hidden, which leaves the collect button as the way out.
    cross->visible = !reward;
    cross->y = (over ? resultCrossY : crossPlace.y) * down;
    // For the result the rows are read again, since the level may have risen after the constructor
    // filled them.
    if (over) fillRows();
}
