/*
 * Shows a row for each factory of the round and pays out what they earned, once or twice over. A
 * timer refreshes rows and keys twice a second, except while a collection runs. collect() books
 * the coins through payFactory() at once, then the rows play their flights and end() finishes.
 * greeting_, collecting_, watching_ and chosen_ decide which keys answer; busy() and free() read
 * the last three, so whatever sets one of them relies on a later step to clear it.
 */
#include "rewards/earnings.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/harvest.h"
#include "floor/levels.h"
#include "floor/worker.h"
#include "game/daily.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/offline.h"
#include "game/purse.h"
#include "game/saver.h"
#include "game/standing.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

constexpr Colour wall = rgb(60, 92, 118);
constexpr Colour bar = rgb(27, 21, 18);

constexpr double titleDown = 3;  // below the status bar
constexpr double barHeight = 96;

constexpr int refreshTime = 500;
constexpr int firstRow = 300;  // milliseconds: a phone that was taken up has its speaker by then
constexpr int nextRow = 400;
constexpr int greetingEnds = 300;

constexpr double doublerPlace = 0.74;  // of the height
const Pace slidesUp{.time = 200, .ease = Ease::outQuad};
const Pace slidesDown{.time = 200, .ease = Ease::inQuad};

constexpr int nextFlight = 200;
// Has to cover the flight in FactoryRow::pay(), which takes 500 + 490 = 990 ms after its delay.
constexpr int lastLanding = 1000;
constexpr int endsAfter = 1500;
constexpr int doubledPop = 100;  // from row to row

const Pace glowsUp{.time = 50, .delay = 1200};
const Pace glowsDown{.time = 350, .delay = 10};

}  // namespace

// For the factory on the floor the harvest books the coins, so the sum is the growth of
// game.money; the harvest learns whether more than once is paid, not how often. For another
// factory rounding comes after multiplying, so 2 * 10.3 gives 21 and not 20, a negative result
// counts as 0, and the tasks are told here.
double payFactory(Scene& scene, int factory, int times) {
    Game& game = scene.game;
    if (factory == game.currentFactory) {
        const double before = game.money;
        scene.floor->harvest->harvestProducts(HarvestType::reward, times > 1);
        return game.money - before;
    }
    const Seconds now = scene.now();
    const double coins = std::max(0.0, roundHalfUp(times * collectFactoryEarnings(game, factory, now)));
    earn(game, Income::absence, coins, factory);
    for (const int task : {Task::harvests, Task::earnings}) scene.taskGrew(task);
    return coins;
}

// refresh() must come after the three create steps: it asks the rows, writes on both keys, and may
// rebuild a row, which raises the doubler and the keys.
Earnings::Earnings(Scene& scene, bool menu)
    : View(scene.stage),
      group(own(scene.layers.pages->group())),
      fromMenu(menu),
      scene_(scene),
      held_(scene.game),
      statusBar_(scene.statusBar->group, scene.layers.pages) {
    scene.overlays.collectDialog = group;
    createGround();
    createButtons();
    createDoubler();
    refresh();
    refresh_.every(refreshTime, [this] { refresh(); });
}

// --- What it is made of ---

void Earnings::createGround() {
    const Layout& l = scene_.layout;
    const double top = scene_.statusBar->bg2->bounds().yMax;
    const auto area = [&](double from, double to, Colour colour) {
        const auto box = group->box(l.screenW + 2, to - from, colour);
        box->place(l.screenW / 2, (from + to) / 2);
        return box;
    };
    area(l.topInset, stage_.actualHeight(), wall)->stopTouches();

    const auto title = group->sprite(scene_.sheets->titleBars, "factories");
    title->scale(l.screenW / title->width());
    title->place(l.screenW / 2, top + titleDown * l.scalerY + title->height() / 2 * title->scaleY);
    if (!scene_.specialFont) {
        const Label words(scene_, group, LetterSize::large, "factories");
        words->place(title->x, title->y - 4 * l.scalerY);
    }
    const double bottom = l.contentHeight - l.bottomInset - barHeight * l.collectbuttonScaler;
    area(bottom, stage_.actualHeight(), bar);
    rowsTop_ = title->y + title->height() / 2 * title->scaleY;
    // The rows share the room between title and bottom bar evenly: 1000 units for five rows make
    // 200 each. createRow() needs this and rowsTop_.
    rowHeight_ = (bottom - rowsTop_) / factoriesPerRound;
    for (int factory = 1; factory <= factoriesPerRound; ++factory) createRow(factory);

    closeButton = group->sprite(scene_.sheets->powerUpIcons, "backoff");
    closeButton->place(l.closeButtonXPosition, title->y);
    closeButton->scaleX = l.scaler;
    closeButton->scaleY = l.scalerY;
    leadOut(closeButton, [this] { scene_.rewards->closeEarnings(); });
}

// Two keys may both be let go before either acts, so the key is noted in choose() and goes through
// with its act if it is still the noted one.
void Earnings::leadOut(const Ref<Object>& key, Act out) {
    button(key,
           {.time = 150,
            .ease = Ease::outQuad,
            .ready = [this] { return free(); },
            .decided = [this, key] { choose(key); }},
           [this, key, out = std::move(out)] {
               if (chosen(key)) out();
           });
}

/** Of two fingers only the first counts: while its key springs back, nothing else answers. */
void Earnings::choose(const Ref<Object>& key) {
    scene_.sounds->click();
    if (free()) chosen_ = key;
}

// Asking also forgets the key, so that free() can hold again by the time its act runs. A second
// call for the same press answers false.
bool Earnings::chosen(const Ref<Object>& key) {
    const bool first = chosen_ == key;
    if (first) chosen_ = {};
    return first;
}

// Also replaces a row that is outdated. With rowsTop_ at 300 and rows of 200, the middle of row 1
// is at 400 and that of row 2 at 600. A new row lies over what was made before, so a later caller
// must raise the keys again.
void Earnings::createRow(int factory) {
    const FactoryRow::Place place{rowsTop_ + (factory - 0.5) * rowHeight_, scene_.layout.screenW, rowHeight_};
    rows[factory] = std::make_unique<FactoryRow>(scene_, group, factory, place);
    FactoryRow& row = *rows[factory];
    onTouch(row.group, [this](const Touch& touch) {
        // A tap beside the raised doubler sends it away.
        if (touch.ended() && free() && doublerUp_) slideDoubler(false);
        return true;
    });
    if (row.open) leadOut(row.icon, [this, factory] { scene_.rewards->visitFactory(factory); });
}

CollectKey Earnings::createButton(double x, const char* coins, const char* words, Press press, Act act) {
    const Layout& l = scene_.layout;
    const double size = l.collectbuttonScaler;
    CollectKey key(scene_, group, size, scene_.sheets->powerUpIcons, coins);
    key.group->place(x, l.contentHeight - l.bottomInset - barHeight / 2 * size);
    key.name(scene_.texts[words]);
    key.sum->tint = gold;
    press.time = 150;
    press.ease = Ease::outQuad;
    // Wraps the key's own condition in the common ones; a key without a condition of its own
    // passes that part.
    press.ready = [this, allowed = std::move(press.ready)] {
        return free() && !greeting_ && total() > 0 && (!allowed || allowed());
    };
    button(key.group, std::move(press), std::move(act));
    return key;
}

void Earnings::createButtons() {
    const Layout& l = scene_.layout;
    // The functions read collectButton when they run, so it may be assigned further down.
    single_ = createButton(0.75 * l.screenW, "coins", "collect",
                           {.decided = [this] { choose(collectButton); }}, [this] {
                               if (chosen(collectButton)) collect(1);
                           });
    Press doubles{.ready = [this] { return scene_.game.dailyDoubleAdsLeftToday > 0; },
                  .sound = scene_.sounds->click};
    double_ = createButton(0.25 * l.screenW, "bigcoinstack", "collectX2", std::move(doubles), [this] {
        // Asked again, since another key may have been chosen between the release and this act.
        if (free()) slideDoubler(!doublerUp_);
    });
    collectButton = single_.group;
    doubleButton = double_.group;
    glow_ = doubleButton->sprite(scene_.sheets->collectButtons, "glow");
    glow_->scale(l.collectbuttonScaler);
    glow_->alpha = 0;
    glow(true);
}

void Earnings::createDoubler() {
    doubler = std::make_unique<Doubler>(
        scene_, group,
        DoublerOffer{.words = "doubleAllProfits",
                     .videosLeft = [this] { return scene_.game.dailyDoubleAdsLeftToday > 0; },
                     .ready =
                         [this] {
                             return free() && total() > 0 && !slide_.running() &&
                                    scene_.game.dailyDoubleAdsLeftToday > 0;
                         },
                     .watch =
                         [this] {
                             // Stays up until collect() or videoCancelled() takes it back; until
                             // then the keys that ask free() don't answer.
                             watching_ = true;
                             slideDoubler(false);
                             doubler->stopStars();
                             scene_.rewards->watchForDouble();
                         },
                     .pay = [this] { payBill(); }});
    doubler->group->place(scene_.layout.screenW / 2, stage_.actualHeight() + doubler->height());
    doubler->group->visible = false;
}

// --- What it shows ---

bool Earnings::busy() const {
    return collecting_ || watching_ || chosen_ || doubler->acting();
}

bool Earnings::free() const {
    return !busy() && !scene_.overlays.popUpBillShop->visible;
}

double Earnings::total() const {
    double all = 0;
    for (int factory = 1; factory <= factoriesPerRound; ++factory) all += rows[factory]->made.money;
    return all;
}

// Stands still during a collection, because FactoryRow::showWorth() would pull flying coins back
// to their places.
void Earnings::refresh() {
    if (collecting_) return;
    for (int factory = 1; factory <= factoriesPerRound; ++factory) {
        // Not during the greeting: a fresh row would be visible before its turn in greet().
        if (!greeting_ && rows[factory]->outdated()) {
            createRow(factory);
            raiseKeys();
        }
        rows[factory]->refresh();
    }
    showButtons();
}

// A greeting or a collection counts as a sum of 0, which disables both keys without a rule of
// their own.
void Earnings::showButtons() {
    const double all = collecting_ || greeting_ ? 0 : total();
    const auto show = [](const CollectKey& key, bool on, const char* look, double sum) {
        key.face->show(on ? look : "disabled");
        key.writing->visible = on;
        key.sum->set(formatShortNumberRounded(sum));
    };
    show(single_, all > 0, "blue", all);
    show(double_, all > 0 && scene_.game.dailyDoubleAdsLeftToday > 0, "yellow", 2 * all);
    glow_->visible = double_.writing->visible;
    closeButton->alpha = collecting_ || greeting_ ? 0 : 1;
}

// Calls itself for ever: 1200 ms dark and 50 up, then 10 bright and 350 down, a round of 1610 ms.
void Earnings::glow(bool bright) {
    tween(glow_, {.alpha = bright ? 1.0 : 0.0}, bright ? glowsUp : glowsDown,
          [this, bright] { glow(!bright); });
}

void Earnings::showIncidents() {
    for (int factory = 1; factory <= factoriesPerRound; ++factory) rows[factory]->showIncident();
}

// With three factories open, rows 1 to 3 appear after 300, 700 and 1100 ms; the closed ones follow
// together at 1400, when endGreeting() is due too. With nothing to collect there is no show, just
// the incidents, which otherwise come with reveal().
void Earnings::greet() {
    if (total() == 0) return showIncidents();
    greeting_ = true;
    const int last = factoriesOpen(scene_.game);
    for (int factory = 1; factory <= factoriesPerRound; ++factory) {
        rows[factory]->hide();
        const int when = std::min(factory, last) - 1;
        const int late = factory > last ? greetingEnds : 0;
        after(firstRow + when * nextRow + late, [this, factory] {
            if (rows[factory]->open) scene_.sounds->play(scene_.sounds->powerUpSounds.at(factory));
            rows[factory]->reveal();
        });
    }
    after(firstRow + (last - 1) * nextRow + greetingEnds, [this] { endGreeting(); });
    showButtons();
}

void Earnings::endGreeting() {
    greeting_ = false;
    scene_.sounds->play(scene_.sounds->blingSound2);
    refresh();
    // refresh() has just renewed the sums, so the doubler comes up for what can be collected now.
    if (total() > 0 && scene_.game.dailyDoubleAdsLeftToday > 0) slideDoubler(true);
}

void Earnings::slideDoubler(bool up) {
    doublerUp_ = up;
    slide_.cancel();
    doubler->group->visible = true;
    raiseKeys();
    const double y =
        up ? doublerPlace * scene_.layout.contentHeight : stage_.actualHeight() + doubler->height();
    slide_ = tween(doubler->group, {.y = y}, up ? slidesUp : slidesDown);
}

/** Above the rows. */
void Earnings::raiseKeys() {
    doubler->group->toFront();
    for (const auto& key : {doubleButton, collectButton}) key->toFront();
}

// --- The player collects ---

void Earnings::payBill() {
    Game& game = scene_.game;
    // An empty purse leads to the bill shop and leaves the day's count untouched.
    if (!pay(game, {1, Currency::bills})) return scene_.statusBar->billShopWanted();
    useToday(game, game.dailyDoubleAdDay, game.dailyDoubleAdsLeftToday, scene_.now());
    collect(2);
}

void Earnings::videoCancelled() {
    watching_ = false;
    doubler->driftStars();
    showButtons();
}

void Earnings::collect(int times) {
    // Must precede collecting_, for once that is set refresh() returns at once and the rows would
    // pay by old sums.
    refresh();
    collecting_ = true;
    watching_ = false;
    const Point counter = scene_.statusBar->coin->bounds().middle();
    int paid = 0;
    int last = 0;
    for (int factory = 1; factory <= factoriesPerRound; ++factory) {
        FactoryRow& row = *rows[factory];
        if (row.made.money <= 0) continue;
        ++paid;
        // Follows the row's number, so rows with nothing to pay leave a gap between the flights.
        last = (factory - 1) * nextFlight;
        if (times > 1) row.showDoubled((factory - 1) * doubledPop);
        const double coins = payFactory(scene_, factory, times);
        scene_.rewards->paidOnce(factory, times == 1 ? coins : 0);
        underway_.fly(coins);
        // The level rises with the payment, but is told when the coins land.
        const int risen = scene_.floor->levels->rise(factory);
        after(last + 1, [this, factory] { scene_.sounds->play(scene_.sounds->powerUpSounds.at(factory)); });
        row.pay(last, counter, [this, factory, coins, risen] {
            underway_.land(coins);
            scene_.statusBar->popCoins();
            scene_.floor->levels->tell(factory, risen);
            rows[factory]->showLevel();
        });
    }
    if (times > 1) {
        wakeEverybody();
        doubler->driftStars();  // they stood still for the video
        scene_.sounds->play(scene_.sounds->blingSound);
    }
    scene_.saver->saveGame();
    showButtons();
    if (doublerUp_) slideDoubler(false);
    if (paid == 0) return end();
    // Waits for the later of two ends, one growing with the rows paid, one after the last flight.
    // Rows 1 and 4 give max(1500 + 400, 600 + 1000 + 200) = 1900 ms; row 5 alone gives max(1700,
    // 2000) = 2000.
    after(std::max(endsAfter + nextFlight * paid, last + lastLanding + nextFlight), [this] { end(); });
}

// The workers on the floor come first: they are woken where their slot still says it sleeps, and
// the loop after them clears those flags in the open factories.
void Earnings::wakeEverybody() {
    Game& game = scene_.game;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene_.floor->workers[table];
        if (worker.slot().isSleeping) worker.wakeUp();
    }
    for (int factory = 1; factory <= factoriesOpen(game); ++factory) {
        for (WorkerStats& slot : game.factory[factory].workerStats) slot.isSleeping = false;
        rows[factory]->wake();
    }
    scene_.floor->boss->wakeUp();
}

// collecting_ has to fall before refresh(), which would do nothing otherwise. The page then closes
// itself, unless it was opened from the menu on a platform other than Apple's.
void Earnings::end() {
    collecting_ = false;
    underway_.land();
    refresh();
    if (!fromMenu || scene_.game.isApple) scene_.rewards->closeEarnings();
}
