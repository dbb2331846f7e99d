/*
 * Builds the gym, passes signals between its parts and decides what each tab shows. Taps on the
 * floor go to the training rules, and keepPace() hands the resulting speed and charge to the
 * treadmills, as does a timer that lets the charge run down. When the countdown ends, finish()
 * leads to the result, and collect() turns it into bonuses that rise one after another. tab_ and
 * labelsLeft_ decide which touches count, so they have to be up to date before anything reads
 * them.
 */
#include "gym/visit.h"

#include "game/saver.h"
#include "game/workout.h"
#include "gym/drink_machine.h"
#include "gym/gym_boss.h"
#include "gym/gym_guide.h"
#include "gym/gym_shop.h"
#include "gym/gym_tabs.h"
#include "gym/hall.h"
#include "gym/shoe_key.h"
#include "gym/training_dialog.h"
#include "gym/treadmill.h"
#include "gym/treadmill_keys.h"
#include "gym/worker_picker.h"
#include "scene/bill_tv.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/tabs.h"

namespace {

constexpr int chargeTime = 50;  // milliseconds
constexpr int bonusTime = 200;  // from one to the next
constexpr int lookAgain = 100;  // until the result can be shown
constexpr double tvAside = 208;
constexpr double tvDown = 11;
// The place in the second column of the second row, where the first runner is led to.
constexpr int middle = 5;

}  // namespace

// Everything is furnished before hear() listens to it. The charge runs down every 50 milliseconds
// on all tabs, though the treadmills follow only on the floor.
Visit::Visit(Scene& scene) : View(scene.stage), treadmills(tablesPerFactory), scene_(scene) {
    furnish();
    hear();
    hearTraining();
    scene.sounds->playTune(Tune::training);
    showFloor(true);
    charge_.every(chargeTime, [this] {
        loseCharge(scene_.game, tapping_);
        keepPace();
    });

    const GymData& gym = scene.game.gymData;
    const bool nobody = gym.selectedWorkerType[middle] == 0;
    if (nobody && runnerFound(scene.game, middle)) guide->pointDownAt(tabs->tabs[runners]);
    // The training may have ended before this visit began, and then no countdown will tell of it.
    if (gym.state == GymState::completed) showResult();
    if (nobody && gym.firstTime && gym.state == GymState::idle) openDialog();
}

// Defined here, where the classes that the header only declares are complete, as unique_ptr needs
// them to be for deleting.
Visit::~Visit() = default;

/** Later ones stand before earlier ones. */
void Visit::furnish() {
    const Layout& l = scene_.layout;
    hall = std::make_unique<Hall>(scene_);
    boss = std::make_unique<GymBoss>(scene_);
    machine = std::make_unique<DrinkMachine>(scene_);
    for (int place = 1; place <= tablesPerFactory; ++place)
        treadmills[place] = std::make_unique<Treadmill>(scene_, place);
    keys = std::make_unique<TreadmillKeys>(scene_);
    tv =
        std::make_unique<BillTv>(scene_, scene_.layers.gym,
                                 Point{l.screenW / 2 - tvAside * l.scaler, l.bossLineY + tvDown * l.scalerY});
    hall->boards = {machine->group, tv->group, scene_.overlays.menu};
    shop = std::make_unique<GymShop>(scene_);
    shoeKey = std::make_unique<ShoeKey>(scene_);
    // The tabs do not answer while a picker is open or bonuses are still rising, so nobody turns
    // away from the floor in the middle of an award.
    tabs = std::make_unique<GymTabs>(scene_,
                                     [this] { return scene_.game.uiActive && !keys->picker && !awarding(); });
    guide = std::make_unique<GymGuide>(scene_);
}

void Visit::hear() {
    listen(tabs->chosen, [this](int tab) { turnTo(tab); });
    listen(keys->notBought, [this] { boss->say(GymBoss::Says::buyTreadmill); });
    listen(keys->trainingRuns, [this] { boss->say(GymBoss::Says::trainingRuns); });
    listen(keys->picking, [this](bool picks) {
        shoeKey->group->visible = boss->group->visible = !picks;
        if (picks) guide->hide();
    });
    listen(shop->billsShort, [this] { boss->say(GymBoss::Says::getMore); });
    // The purchase may be told when the player has already left the shop. Turning to the current
    // tab once more draws its keys or treadmills with what was bought.
    listen(shop->bought, [this](GymWare) {
        machine->refresh();
        if (tab_ != shopTab) turnTo(tab_);  // a quick finger is there already
    });
    listen(shoeKey->pressed, [this] { openDialog(); });
    onTouch(hall->floor, [this](const Touch& touch) {
        if (touch.began()) tap(touch);
        return true;  // the factory's floor lies below, with letters that could be opened
    });
}

void Visit::hearTraining() {
    listen(machine->drunk, [this](int speedBefore) {
        drink(speedBefore);
        // An open dialog is built again, so that it tells of the training as it is after the
        // drink.
        if (dialog) openDialog();
    });
    listen(scene_.countdownEnded, [this](Countdown kind) {
        if (kind == Countdown::gym) finish();
    });
}

// A tap counts only on the open floor, with no dialog and no bonuses rising. One that changes
// nothing may lead the player out, and one that only adds charge moves the bar without saving. A
// gain in speed or a drink goes on to be saved.
void Visit::tap(const Touch& touch) {
    Game& game = scene_.game;
    if (tab_ != floor || awarding() || dialog || !game.uiActive || !treadmillsAnswer(game)) return;
    const Tapped tapped = tapTreadmills(game, tapping_, scene_.now());
    if (tapped == Tapped::nothing) return leadOut();
    boss->bang(touch.x);
    if (tapped == Tapped::charged) return keepPace();
    tapped == Tapped::drunk ? drink(1) : keepPace();
    if (gymSpeed(game) == topGymSpeed(game)) boss->pose();
    scene_.saver->saveGame();
    shoeKey->refresh();
}

/** The treadmills run while they have speed or charge. */
void Visit::keepPace() {
    if (tab_ != floor) return;
    const Game& game = scene_.game;
    const bool runs = treadmillsAnswer(game) && (gymSpeed(game) > 0 || tapping_.charge > 0);
    for (const auto& treadmill : treadmills) {
        // Called only on a change, because run() starts its loops afresh: at 50 milliseconds a
        // tick no swing would ever come to its end. An empty treadmill never counts as running,
        // and its run() returns at once.
        if (runs != treadmill->running()) runs ? treadmill->run() : treadmill->rest();
        treadmill->pace(tapping_.charge / fullCharge);
    }
}

void Visit::drink(int speedBefore) {
    machine->refresh();
    shoeKey->refresh();
    boss->pose();
    for (const auto& treadmill : treadmills) treadmill->drink(speedBefore);
}

void Visit::openDialog() {
    // The new dialog is made while the old one still stands, so the old one can be asked for its
    // cross; only then is it replaced. Without an old dialog the answer is false.
    dialog = std::make_unique<TrainingDialog>(scene_, dialog && dialog->panel.cross->visible);
    listen(dialog->closed, [this] { dialog.reset(); });
    listen(dialog->collected, [this] { collect(); });
}

/** The day is over. */
void Visit::finish() {
    shoeKey->refresh();
    machine->close();
    keepPace();
    scene_.saver->saveGame();
    showResult();
}

/** Whoever reads or chooses something sees it afterwards, unless he reads about the training. */
void Visit::showResult() {
    const bool busy = !scene_.game.uiActive && !dialog;
    if (busy || scene_.overlays.open({&Overlays::trainingDialog}))
        return result_.after(lookAgain, [this] { showResult(); });
    scene_.sounds->play(scene_.sounds->levelUpSound);
    openDialog();
}

// The floor comes first, since the bonuses rise from the treadmills there. Left-over charge is
// dropped, and labelsLeft_ is set before the first bonus is due, so that awarding() holds from the
// start. Three bonuses begin after 200, 400 and 600 milliseconds; with none, nothing is blocked.
void Visit::collect() {
    if (tab_ != floor) turnTo(floor);
    const std::vector<Bonus> bonuses = collectTraining(scene_.game);
    scene_.saver->saveGame();
    dialog.reset();
    tapping_ = {};
    machine->refresh();
    shoeKey->refresh();
    labelsLeft_ = static_cast<int>(bonuses.size());
    int delay = 0;
    for (const Bonus& bonus : bonuses) after(delay += bonusTime, [this, bonus] { showBonus(bonus); });
}

void Visit::showBonus(const Bonus& bonus) {
    scene_.sounds->play(scene_.sounds->blingSound);
    treadmills[bonus.treadmill]->showBonus(bonus.percent, bonus.best, [this] { --labelsLeft_; });
}

// tab_ changes before showFloor(), because keepPace() there asks for it. menuWanted is told only
// when the menu comes or goes, not between other tabs.
void Visit::turnTo(int tab) {
    if (tab != tab_) boss->beSilent();
    const int before = std::exchange(tab_, tab);
    if (before == menu || tab == menu) menuWanted(tab == menu);
    boss->group->visible = tab != menu;  // her curls reach above it
    showFloor(tab == floor);
    tab == runners ? keys->show() : keys->hide();
    tab == shopTab ? shop->show() : shop->hide();
    tv->turn(tab == shopTab && !guide->shown());
    tabs->show(tab);
    if (leadsOut_ || guide->shown()) leadOn();
}

void Visit::showFloor(bool shown) {
    // Who sees the floor during a running training has come back to it, from outside or from
    // another tab, and needs no hand to the exit.
    if (shown && scene_.game.gymData.state == GymState::active) knowsWayOut_ = true;
    machine->slide(shown);
    // The treadmills are refreshed before keepPace(), which can then start those with a new
    // runner.
    for (const auto& treadmill : treadmills) shown ? treadmill->refresh() : treadmill->hide();
    keepPace();
}

/** The first training goes on by itself: whoever began it may leave. */
void Visit::leadOut() {
    if (!scene_.game.gymData.firstTime || knowsWayOut_ || leadsOut_) return;
    leadsOut_ = true;
    guide->pointDownAt(tabs->tabs[menu]);
}

/** The hand follows to another tab. */
void Visit::leadOn() {
    if (leadsOut_) {
        if (tab_ != floor && tab_ != menu) return guide->pointDownAt(tabs->tabs[menu]);
        leadsOut_ = false;
        knowsWayOut_ = true;
        guide->hide();
        if (tab_ == menu) wayOutWanted();
    } else if (scene_.game.gymData.selectedWorkerType[middle] != 0 ||
               (tab_ == runners && treadmillsAnswer(scene_.game))) {
        guide->hide();
    } else if (tab_ == runners) {
        guide->pointUpAt(keys->keys[middle].group);
    } else {
        guide->pointDownAt(tabs->tabs[runners]);
    }
}

// Closes one thing at a time, the drink machine's dialog before the picker and the picker before
// the training dialog.
void Visit::back() {
    if (machine->dialog)
        machine->close();
    else if (keys->picker)
        keys->closePicker();
    else if (scene_.game.gymData.state != GymState::completed)
        dialog.reset();
}
