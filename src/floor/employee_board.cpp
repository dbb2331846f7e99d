/*
 * Shows the sign beside the boss and leads the player from buying time to choosing a worker. A tap
 * opens the dialog or, when bought time is waiting, the choice; bills and watched videos meet in
 * grant(), which either refreshes the views of a time that runs or moves on to the choice. dress()
 * derives the look from the game's state, so the state is changed first, and an animation that
 * should survive has to start after it. The time counter belongs to the board and is lent to the
 * dialog.
 */
#include "floor/employee_board.h"

#include "floor/backdrop.h"
#include "floor/boss_anim.h"
#include "floor/employee_dialog.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/employee_of_the_day.h"
#include "game/offline.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

constexpr const char* signSheet = "graphics2/brontell_employee_of_the_day_board_02.png";

// The board, seen from the boss; and what is on it, seen from its middle
constexpr double boardRight = 208;
constexpr double boardDown = 11;
constexpr double boardShadowDown = 4;
constexpr double awardShadowDown = 74;
constexpr double awardShadowWidth = 92;
constexpr double awardShadowHeight = 0.2;
constexpr double awardShadowAlpha = 0.3;
constexpr Point rosettePlace{-64, 37};
constexpr Point closePlace{40, -54};
constexpr double closeSize = 1.5;

constexpr double pressed = 0.97;
const Pace springsBack{.time = 150, .ease = Ease::outQuad};

constexpr double rise = 6;
const Pace floats{.time = 2000, .ease = Ease::inOutQuad};
constexpr double grown = 1.1;
const Pace pulses{.time = 500, .ease = Ease::inOutQuad};

constexpr double popped = 1.25;  // with the new head on it
const Pace pops{.time = 250, .ease = Ease::outQuad};

constexpr double shadeAlpha = 0.5;

}  // namespace

EmployeeBoard::EmployeeBoard(Scene& scene) : View(scene.stage), scene_(scene) {
    group = scene.layers.boards->group();
    scene.floor->backdrop->boards.emplace_back(group);
    timeCounter = std::make_unique<TimeCounter>(scene, group, Countdown::employeeOfTheDay);
    timeCounter->hide();
    createSign();
    // What another factory has made is settled on the first signal, and the views follow on the
    // second. removeEotd() goes in the same order.
    listen(scene.countdownEnding, [this](Countdown kind) {
        if (kind == Countdown::employeeOfTheDay) settleElsewhere();
    });
    listen(scene.countdownEnded, [this](Countdown kind) {
        if (kind == Countdown::employeeOfTheDay) showEnd();
    });
    updateEmployeeBoard();
}

// Defined here because the header only declares EmployeeDialog and TimeCounter, and unique_ptr
// must know the whole type to delete it.
EmployeeBoard::~EmployeeBoard() = default;

void EmployeeBoard::createSign() {
    const Layout& l = scene_.layout;
    sign_ = group->group();
    sign_->place(l.screenW / 2 + boardRight * l.scaler, l.bossLineY + boardDown * l.scalerY);
    const Frames looks(stage_.sheet(signSheet));
    // A square with corners of half its width is a circle; scaled to 0.2 in height it becomes a
    // shadow 92 wide and 18.4 high. Both shadows hang on sign_, not on art_, so they stay in place
    // while art_ floats or grows.
    awardShadow_ = sign_->box(awardShadowWidth * l.scaler, awardShadowWidth * l.scaler, stage::black);
    awardShadow_->corner = awardShadow_->ownWidth / 2;
    awardShadow_->y = awardShadowDown * l.scalerY;
    awardShadow_->scaleY = awardShadowHeight;
    awardShadow_->alpha = awardShadowAlpha;
    boardShadow_ = drawn_.sprite(sign_, scene_.sheets->orderBoard, "shadow", {0, boardShadowDown});
    art_ = sign_->group();
    texture_ = drawn_.sprite(art_, looks, "board", {});
    portrait_ = Portrait(scene_, art_, rosettePlace);
    closeSign_ = drawn_.sprite(art_, scene_.sheets->smallIcons, "xclose", closePlace, closeSize);

    onTouch(sign_, [this](const Touch& touch) { return answer(touch); });
}

// Whether the board may act now. This is asked at the touch, again after the sign has sprung back,
// and before grant() opens the choice by itself.
bool EmployeeBoard::free() const {
    const Game& game = scene_.game;
    return group->visible && game.uiActive && game.selectedTab == floorTab &&
           game.motivator.fingers.empty() && !eventOver(game) &&
           !scene_.overlays.open({&Overlays::piggyBank});
}

/** The end of a touch counts, so that what lies over the board, as the boss's bubble does, comes first. */
bool EmployeeBoard::answer(const Touch& touch) {
    if (!free() || !sign_->bounds().contains({touch.xStart, touch.yStart})) return false;
    // Touches that began on the board are kept before they end, too, and a second tap during the
    // 150 ms of springing back does nothing.
    if (!touch.ended() || press_.running()) return true;
    scene_.sounds->click();
    sign_->scale(pressed);
    press_ = tween(sign_, {.scaleX = 1, .scaleY = 1}, springsBack, [this, touch] {
        // While it sprang back the floor may have changed.
        if (free()) stage_.act(touch, [this] { onTap(); });
    });
    return true;
}

void EmployeeBoard::onTap() {
    // Time that is earned but given to nobody leads to the choice instead of the dialog. During a
    // choice the same tap calls it off.
    if (scene_.game.selectionMode || scene_.game.earnedEotdTime > 0)
        chooseWorker(!scene_.game.selectionMode);
    else
        showDialog();
}

// Look

void EmployeeBoard::updateEmployeeBoardVisibility() {
    const bool shown = employeeBoardShown(scene_.game);
    // Nothing changed, so a running animation isn't restarted by dress().
    if (shown == group->visible) return;
    group->visible = shown;
    dress();
    if (!shown) putOffChoice();  // its tap would end that
}

void EmployeeBoard::updateEmployeeBoard() {
    const Game& game = scene_.game;
    updateEmployeeBoardVisibility();
    dress();
    const int factory = factoryOnFloor(game);
    const int chosen = eotdSlot(game, factory);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.floor->workers[slot]->updateEotd();
    // Slot 0 is nobody. The portrait is left as it was then, but the dialog is told, for it has a
    // look of its own for that.
    if (chosen != 0) portrait_.show(game.factory[factory].workerStats[chosen]);
    if (dialog_) dialog_->showEmployee(chosen);
}

void EmployeeBoard::createEmployeeBoardHead() {
    // The new portrait is filled again by the update that follows.
    portrait_.renew();
    updateEmployeeBoard();
}

void EmployeeBoard::dress() {
    const bool running = scene_.game.eotdEndTime > 0 && !scene_.game.selectionMode;
    texture_->show(running ? "board" : "award");
    boardShadow_->visible = portrait_.group->visible = running;
    awardShadow_->visible = !running;
    closeSign_->visible = scene_.game.selectionMode;
    // floatAward() and pulse() compare with the rest values to know which way to go. One that was
    // cut off halfway must be put back first, or the next would start with the way home.
    art_.anim.cancel();
    art_.rest.restore(art_);
    if (scene_.game.selectionMode)
        pulse();
    else if (!running && group->visible)
        floatAward();
}

void EmployeeBoard::floatAward() {
    // From rest it rises by 6, from anywhere else it returns to rest; the end of each tween calls
    // this again until dress() cancels it.
    const double up = art_->y == art_.rest.y ? -rise * scene_.layout.scalerY : 0;
    art_.anim = tween(art_, {.y = art_.rest.y + up}, floats, [this] { floatAward(); });
}

void EmployeeBoard::pulse() {
    const double size = art_->scaleX == art_.rest.scaleX ? grown : 1;
    art_.anim = tween(art_, {.scaleX = size, .scaleY = size}, pulses, [this] { pulse(); });
}

// The employee of the day

void EmployeeBoard::chooseWorker(bool choosing) {
    // Set before anything else, as dress() reads it at the end.
    scene_.game.selectionMode = choosing;
    // Lifts and shade of an earlier call go first, so choosing twice doesn't darken the floor
    // twice.
    lit_.clear();
    shade_.remove();
    if (choosing) {
        const Layers& layers = scene_.layers;
        shade_ = layers.dialogs->box(stage_.actualWidth(), stage_.actualHeight(), stage::black);
        shade_->place(scene_.layout.contentWidth / 2, scene_.layout.contentHeight / 2);
        shade_->alpha = shadeAlpha;
        // Lifted into the shade's own layer after the shade was made, so they lie above it. The
        // board comes along because a tap on it ends the choice.
        for (const Ref<Group>& stays : {layers.people, layers.covers, Ref<Group>(group)})
            lit_.emplace_back(stays, layers.dialogs);
    }
    scene_.floor->workLoop->refreshFloor();
    dress();
}

void EmployeeBoard::putOffChoice() {
    if (scene_.game.selectionMode) chooseWorker(false);
}

void EmployeeBoard::enableSelectedEotdWorker(int slot) {
    chooseEotd(scene_.game, slot, scene_.now());
    chooseWorker(false);
    updateEmployeeBoard();
    // Only now, since the dress() within updateEmployeeBoard() cancels the animation and restores
    // the size.
    art_->scale(popped);
    art_.anim = tween(art_, art_.rest.size(), pops);
    scene_.saver->saveGame();
    scene_.sounds->play(scene_.sounds->blingSound);
}

/** What he has made unseen is worth the most until now. */
void EmployeeBoard::settleElsewhere() {
    const int factory = scene_.game.activeEOTDFactory;
    // 0 means that no factory has one. The factory on screen is passed over; only one out of sight
    // is settled here.
    if (factory != 0 && factory != scene_.game.currentFactory)
        settleFactory(scene_.game, factory, scene_.now());
}

void EmployeeBoard::removeEotd() {
    settleElsewhere();
    endEotd(scene_.game);
    showEnd();
}

void EmployeeBoard::showEnd() {
    updateEmployeeBoard();
    updateView();
    if (scene_.game.selectedTab <= workersTab) scene_.floor->workLoop->refreshFloor();
}

void EmployeeBoard::grant(int factory) {
    // True when the time runs already: then only the views have to follow. Otherwise a worker must
    // be chosen, and if the dialog has closed meanwhile nothing opens by itself.
    const bool running = grantEotdTime(scene_.game, factory, scene_.now());
    scene_.saver->saveGame();
    if (running) {
        timeCounter->updateTime();
        updateView();
    } else if (dialog_) {
        putDialogAway();
        // free() looks at the board's visibility and the selected tab, so the dialog is put away
        // and this brought up to date before it is asked.
        updateEmployeeBoardVisibility();
        if (free()) chooseWorker(true);  // else the time waits for a tap on the board
        scene_.floor->bossAnim->animateBoss();
    }
}

/** Two fingers can press both buttons at once. */
bool EmployeeBoard::sells() const {
    return !uiButtonTouched && !eotdFull(scene_.game, scene_.now());
}

void EmployeeBoard::payBill() {
    if (!sells()) return;
    if (scene_.game.bills < 1) return scene_.statusBar->billShopWanted();
    // Taken before grant(), whose save then holds both the spent bill and the time.
    --scene_.game.bills;
    scene_.sounds->play(scene_.sounds->blingSound);
    grant(scene_.game.currentFactory);
}

void EmployeeBoard::watchVideo() {
    if (!sells()) return;
    // Set before the signal goes out: a listener that answers at once clears it again, and setting
    // it afterwards would lock the buttons.
    uiButtonTouched = true;
    // The player can be in another factory when the reward comes; the time is granted for the one
    // where he asked.
    videoFactory_ = scene_.game.currentFactory;
    videoWanted();
}

void EmployeeBoard::rewardVideoAd() {
    // sells() isn't asked here: a video that was watched is paid for, whatever has changed since.
    uiButtonTouched = false;
    scene_.sounds->play(scene_.sounds->blingSound);
    grant(videoFactory_);
}

void EmployeeBoard::cancelReward() {
    uiButtonTouched = false;
    updateView();
}

// The dialog

bool EmployeeBoard::dialogShown() const {
    return dialog_ != nullptr;
}

void EmployeeBoard::showDialog() {
    if (!dialog_) {
        uiButtonTouched = false;
        dialog_ = std::make_unique<EmployeeDialog>(scene_);
        // The dialog's constructor leaves it unfilled. Both calls reach it through dialog_, so
        // they have to come after the assignment.
        updateView();
        updateEmployeeBoard();
        scene_.floor->bossAnim->animateBoss();
    }
}

void EmployeeBoard::closeDialog() {
    if (!dialog_) return;
    putDialogAway();
    scene_.floor->bossAnim->animateBoss();
}

void EmployeeBoard::putDialogAway() {
    timeCounter->hide();
    // Back to the board before the dialog is destroyed, or the counter's group would go with the
    // dialog's.
    group->insert(timeCounter->group);
    dialog_.reset();
    scene_.floor->tabSwitch->selectTab(1);
    scene_.floor->workLoop->refreshFloor();
}

void EmployeeBoard::updateView() {
    if (dialog_) dialog_->updateView();
}
