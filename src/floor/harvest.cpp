/*
 * Empties the tables of the factory on screen and books what lay on them. harvestAt() runs the
 * whole course: refused() decides whether anything may be taken, then either countForBonusJob()
 * takes the pieces for the job, or gather() adds up the piles and pay() books the total, starts
 * the rest between taps and lets thank() answer the player. The labels that fly to the boss are
 * only for show.
 */
#include "floor/harvest.h"

#include <algorithm>
#include <string>
#include <utility>

#include "floor/bonus_job.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/levels.h"
#include "floor/order_board.h"
#include "floor/speech_bubble.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/badges.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/purse.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

// Until the next tap on the boss harvests, in milliseconds
constexpr int restAfterHarvest = 500;
constexpr int restAfterNothing = 400;

// What a pile was worth pops up over its table and flies to the boss. Times are milliseconds from the tap.
struct Flight {
    double from, to;  // its size when it pops up
    double popTime;
    double flyDelay, flyTime;
    double fadeTime;  // it is gone before it arrives
};
// Coins fade from 600 to 750 and would arrive at 800; products are gone at 700, the moment they
// arrive.
constexpr double fadeDelay = 600;
constexpr Flight coinsFly{0.6, 1.2, 300, 450, 350, 150};
constexpr Flight muchMoneyFlies{0.4, 1, 300, 450, 350, 150};  // its number is longer
constexpr Flight productsFly{0.2, 1, 250, 250, 450, 100};
constexpr double room = 0.9;       // of the way to the next table; longer numbers are smaller
constexpr double edge = 6;         // of the screen
constexpr double shortened = 1e7;  // from here on only millions are told

// The coin in the boss's speech bubble pops
constexpr double coinPressed = 0.9;
constexpr double coinPressedMuch = 0.8;
constexpr double muchMoney = 999;
constexpr double coinPopped = 1.2;
const Pace coinPop{.time = 200, .ease = Ease::inQuad};

void flyToBoss(const Scene& scene, int table, const std::string& text, const Flight& flight) {
    const Layout& l = scene.layout;
    const Prop<Text>& label = scene.floor->workers[table]->harvestText;
    stage::Tweens& tweens = scene.stage.tweens;
    tweens.cancel(label);
    label->set(text);
    const double between = l.workerLocationsX[2] - l.workerLocationsX[1];
    // Measures the label, so the new text must be set first. With tables 100 apart and a label 100
    // wide, coins get 100 * 0.9 / (1.2 * 100) = 0.75, and the label is 90 wide when it has popped
    // up.
    const double fits = std::min(1.0, between * room / (flight.to * label->width()));
    const double rightmost = l.screenW - fits * flight.to * label->width() / 2 - edge * l.scaler;
    label->place(std::min(label.rest.x, rightmost), label.rest.y);
    label->scale(fits * flight.from);
    label->alpha = 1;
    label->visible = scene.floor->workers[table]->group->visible;  // else he is behind his card
    label->toFront();

    const Point boss = label->parent()->fromScreen(scene.floor->boss->face->bounds().middle());
    tweens.start(label, {.scaleX = fits * flight.to, .scaleY = fits * flight.to},
                 {.time = flight.popTime, .ease = Ease::outQuad});
    // Pop and flight both set the scale, so the flight must not start before the pop is over: 300
    // before 450 for coins, 250 and 250 for products.
    tweens.start(label, {.x = boss.x, .y = boss.y, .scaleX = fits, .scaleY = fits},
                 {.time = flight.flyTime, .ease = Ease::inQuad, .delay = flight.flyDelay});
    tweens.start(label, {.alpha = 0}, {.time = flight.fadeTime, .delay = fadeDelay});
}

}  // namespace

Harvest::Harvest(Scene& scene) : View(scene.stage), scene_(scene) {}

// A tap has more to pass than the other types: the state of the screen and the rest after the last
// harvest. A cover on the factory stops each type, and then the boss also speaks up.
bool Harvest::refused(HarvestType type) {
    const Game& game = scene_.game;
    if (type == HarvestType::tap) {
        const EmployeeBoard& board = *scene_.floor->employeeBoard;
        if (!game.uiActive || scene_.game.selectionMode || board.dialogShown()) return true;
    }
    if (const int cover = coveredBy(game, game.currentFactory)) {
        scene_.floor->bossAnim->talk->blocked(cover);
        return true;
    }
    return type == HarvestType::tap && scene_.timers.harvestActivateTimer.running();
}

// The timer has nothing to do when it ends; refused() only asks whether it runs.
void Harvest::lock(int milliseconds) {
    scene_.timers.harvestActivateTimer.after(milliseconds, [] {});
}

bool Harvest::harvestProducts(HarvestType type, bool doubled) {
    return harvestAt(harvestMultiplier(scene_.game), type, doubled);
}

bool Harvest::harvestAt(double multiplier, HarvestType type, bool doubled) {
    if (refused(type)) return false;
    Game& game = scene_.game;
    if (type == HarvestType::tap && scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
    // With a bonus job here no coins are paid, whatever the multiplier and type, and no rest
    // begins.
    if (bonusJobHere(game)) {
        countForBonusJob();
        return true;
    }
    const Crop crop = gather(multiplier, type != HarvestType::bonusJob);
    // Rounded before it is doubled: 7 coins at 1.5 are 10.5, which makes 11 and then 22, not 21.
    double total = roundHalfUp(crop.value * multiplier);
    if (type == HarvestType::reward && doubled) total *= 2;
    // The order matters: paidForTwice() uses up the purchase, so an ending without earnings must
    // not ask.
    if (type == HarvestType::ending && total > 0 && paidForTwice()) total *= 2;
    pay(type, crop, total);
    return true;
}

/** Once for each payment. */
bool Harvest::paidForTwice() {
    Game& game = scene_.game;
    return inEvent(game) && std::exchange(game.eventData.doubledProfits, false);
}

void Harvest::countForBonusJob() {
    Game& game = scene_.game;
    int taken = 0;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene_.floor->workers[table];
        if (!employed(worker.slot())) continue;
        const int products = worker.slot().readyCount;
        worker.removeReadyProducts(true);
        if (products > 0) flyToBoss(scene_, table, stage::numberText(products), productsFly);
        taken += products;
    }
    scene_.floor->workLoop->setToWork();
    if (taken > 0) {
        scene_.sounds->playOnFloor(scene_.sounds->cashSound);
        scene_.floor->orderBoard->updateOrderBoard();
    }
    // Looked at even when the tables were empty, so a job whose count has reached zero still gets
    // completed.
    if (game.bonusJobProductsLeft == 0) scene_.floor->bonusJob->completeBonusJob();
}

Harvest::Crop Harvest::gather(double multiplier, bool labelled) {
    Crop all;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene_.floor->workers[table];
        if (!employed(worker.slot())) continue;
        // Worth and count are read while the pile still lies there.
        const double value = roundHalfUp(worker.getStackValue());
        const int products = worker.slot().readyCount;
        worker.removeReadyProducts();
        if (products == 0) continue;
        all.value += value;
        all.products += products;
        if (labelled) showWorth(table, value, multiplier);
    }
    return all;
}

// Each label is rounded by itself, so the labels may not add up to the total: two piles of 3 at
// 1.5 show 5 each, while 9 are paid.
void Harvest::showWorth(int table, double value, double multiplier) {
    const double coins = multiplier * value;
    const bool much = value >= shortened;
    const std::string worth = much ? formatShortNumber(coins) : stage::numberText(roundHalfUp(coins));
    flyToBoss(scene_, table, "+" + worth, much ? muchMoneyFlies : coinsFly);
}

// Products and earnings are booked before the tasks are told that they grew. A total of zero goes
// through the books too, but then brings only the shorter rest. Each type starts the rest, though
// only taps wait for it.
void Harvest::pay(HarvestType type, const Crop& crop, double total) {
    Game& game = scene_.game;
    const bool silent = type == HarvestType::silent;
    game.achievementProgress[Task::harvests] += crop.products;
    earn(game, silent ? Income::silentHarvest : Income::harvest, total);
    for (const int task : {Task::harvests, Task::earnings}) scene_.taskGrew(task);
    if (total == 0) return lock(restAfterNothing);

    lock(restAfterHarvest);
    if (!silent) scene_.sounds->playOnFloor(scene_.sounds->cashSound);
    thank(total);
    if (!silent) scene_.floor->levels->checkLevelUp(game.currentFactory);
}

void Harvest::thank(double total) {
    const Game& game = scene_.game;
    auto& coin = scene_.floor->speechBubble->coin;
    const double pressed = total > muchMoney ? coinPressedMuch : coinPressed;
    // The coin starts anew from its size at rest, so quick harvests don't press it smaller and
    // smaller.
    coin.anim.cancel();
    coin->scaleX = pressed * coin.rest.scaleX;
    coin->scaleY = pressed * coin.rest.scaleY;
    coin.anim = tween(
        coin, {.scaleX = coinPopped * coin.rest.scaleX, .scaleY = coinPopped * coin.rest.scaleY}, coinPop);
    if (roundComplete(game) && !inEvent(game))
        scene_.floor->bossAnim->talk->about(Talk::trophy);
    else
        scene_.floor->bossAnim->talk->coins(total);
}
