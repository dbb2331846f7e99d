/*
 * Builds the list of task rows and leads a collected reward through its steps: the press pays and
 * saves, the release starts the row's show, and the end of the show frees the keys. actionStarted_
 * spans all of this and holds back both the other ticks and the cross. collecting_ brings the
 * outcome of the press to the release.
 */
#include "office/tasks.h"

#include "game/game.h"
#include "game/saver.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double rowHeight = 170;
constexpr double rowHeightShort = 160;
constexpr double rowHeightTablet = 150;
constexpr Colour ground = rgb(53, 121, 191);  // as an eighth row would have it
constexpr Colour scrollBar = rgb(191, 224, 250);
constexpr double duskHeight = 96;
constexpr double barShare = 5 / 6.0;  // of the list's window

double heightOf(const Layout& l) {
    return (l.iPad ? rowHeightTablet : l.iPhone4 ? rowHeightShort : rowHeight) * l.scalerY;
}

}  // namespace

Tasks::Tasks(Scene& scene)
    : View(scene.stage),
      screen(scene, {.bar = "achievements", .title = "tasks"}),
      list(scene, screen.group, scene.layout.screenW, screen.bottom() - screen.top(), heightOf(scene.layout),
           barShare),
      scene_(scene) {
    list.window->place(scene.layout.screenW / 2, (screen.top() + screen.bottom()) / 2);
    screen.ground->tint = ground;
    list.bar->tint = scrollBar;
    createDusk();
    createRows();
    listen(screen.crossPressed, [this] {
        if (!actionStarted_) closeWanted();
    });
    // Tasks count from 1 and the rows from 0, so task 1 refreshes rows[0].
    listen(scene.taskGrew, [this](int task) { rows[static_cast<std::size_t>(task) - 1]->refresh(); });
}

void Tasks::createDusk() {
    const double height = duskHeight * scene_.layout.scalerY;
    list.dusk = list.window->picture("graphics/brontell_tasks_fade_01.png", list.window->width(), height);
    // Places count from the middle: in a window 800 high, a dusk of 96 sits at 352 and ends at the
    // lower edge, 400.
    list.dusk->y = (list.window->height() - height) / 2;
}

void Tasks::createRows() {
    const double height = heightOf(scene_.layout);
    for (int task = 1; task <= numberOfTasks; ++task) {
        rows.push_back(std::make_unique<TaskRow>(scene_, list.rows, task, (task - 0.5) * height, height));
        // The handlers below may keep this reference, since the vector holds pointers and its
        // growth doesn't move the rows.
        TaskRow& row = *rows.back();
        button(row.collectButton,
               {.time = 150,
                .ease = Ease::outQuad,
                .ready = [this] { return !actionStarted_; },
                .decided = [this, &row] { pressed(row); }},
               [this, &row] { released(row); });
        list.carry(row.collectButton);
    }
    list.setLength(numberOfTasks * height);
}

/** The bills are paid here, once; all that follows only shows it. */
void Tasks::pressed(const TaskRow& row) {
    actionStarted_ = true;
    collecting_ = collectTask(scene_.game, row.task);
    if (collecting_) {
        underway_.fly(billsFor(row.task));
        scene_.saver->saveGame();
    }
    scene_.sounds->play(collecting_ ? scene_.sounds->levelUpSound : scene_.sounds->switchSound);
}

void Tasks::released(TaskRow& row) {
    // Nothing was paid, so there is no show to wait for and the keys are freed at once.
    if (!collecting_) {
        actionStarted_ = false;
        return;
    }
    rewardsCollectedAtThisView = true;
    row.celebrate([this] {
        actionStarted_ = collecting_ = false;
        underway_.land();
    });
}
