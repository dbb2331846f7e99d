/*
 * Shows one place of the factory: free, with a button that opens the hiring screen, or taken, with
 * the figure and a key for its next step. refresh() reads the game's state and hands it on to the
 * methods for key, figure, bonus and sleep. A press on the key goes through pressKey() to take(),
 * which pays and then calls trained(), improved() or becomeRobot(). While arrival_ exists a person
 * is being replaced; key and taps are blocked, and the old figure stays until he has flown out.
 * Short expressions end by timer and fall back to restFace().
 */
#include "management/worker_card.h"

#include <algorithm>
#include <string>
#include <utility>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/hiring.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/work.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/recruit_screen.h"
#include "management/robot_arrival.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

// The card's parts, seen from its middle: that of whose chest is behind the key
constexpr double personX = -32;
constexpr Point medalPlace{6, -14};
constexpr Point hireButtonPlace{0, 24};
constexpr Point outlinePlace{0, 31};
constexpr Point hireShadowPlace{0, 82};
constexpr Point sleepPlace{42, -64};
constexpr double sleepSize = 0.5;

// The key's parts, seen from its middle
constexpr Point keyPlace{0, 55};
constexpr double keyFaceY = 1;
constexpr double meterY = -27;
constexpr double priceY = 11;
constexpr double coinSize = 0.8;
constexpr double tickSize = 0.55;
constexpr double coinGap = 26;
constexpr double longGap = 20;
constexpr Point offerPlace{46, -52};
constexpr double offerSize = 0.8;
constexpr Point bayPlace{46, -44};
constexpr Colour bayColour = rgb(248, 200, 222);
constexpr Colour bayTooDear = rgb(232, 223, 228);
constexpr const char* trainingFace[] = {"1", "2"};  // at rest, and pressed

/** Where a price begins, by its share of the key's width. */
constexpr struct {
    double wider, x;
} priceStarts[] = {{0.6, -40}, {0.5, -32}, {0.4, -22}, {0.2, -16}, {0, -14}};
constexpr double longPrice = 125;
constexpr double longPriceLeft = 8;

// The bonus, on a shade beside the head
constexpr Point bonusPlace{58, -50};
constexpr double shadeY = -17;
constexpr double shadeWidth = 66;
constexpr double shadeHeight = 68;
constexpr double shadeCorner = 16;
constexpr double shadeAlpha = 0.2;
constexpr Colour shadeColour = rgb(12, 42, 68);
constexpr double bonusCoinUp = 30;
constexpr double bonusCoinSize = 0.64;
constexpr double bonusPop = 1.3;

// How he stands: asleep, and reaching for the robot's head that is offered
constexpr Point sleepyHead{10, 12};
constexpr Point reach[] = {{0, -10}, {10, -4}};

// Milliseconds
constexpr double springTime = 90;
constexpr double refusedTime = 120;
constexpr double hireTime = 120;
constexpr int smileTime = 2000;
constexpr int shortTime = 1000;
constexpr int wakeTime = 1000;  // for the second tap
constexpr double sleepStep = 800;
const Pace dropPace{.time = 300, .ease = Ease::inQuad};
constexpr double dropFrom = 256;  // above the screen

// Whoever falls lands with a squash; his feet stay where they are
constexpr double landsWider = 1.06;
constexpr double landsLower = 0.92;
constexpr double foot = 98;
const Pace springsBack{.time = 140, .ease = Ease::outQuad};

constexpr int mostWobble = 15;  // percent
const Pace wobbles{.time = 100, .ease = Ease::inOutQuad};

constexpr int upgradeSound = 5;  // of a robot

}  // namespace

WorkerCard::WorkerCard(Scene& scene, int number, const Ref<Group>& parent)
    : View(scene.stage), slot(number), scene_(scene) {
    const Layout& l = scene.layout;
    const Placing drawn(scene);
    group = own(parent->group());
    // Three cards to a row, and both tables count from 1: slot 5 gets column 2 and row 2.
    group->place(l.workerLocationsX[(slot - 1) % 3 + 1], l.workerLocationsY[(slot - 1) / 3 + 1]);
    group.settle();
    createFreePlace();
    // The order of creation makes the layers: person, then key, then hands, so the hands lie on
    // the key.
    person_ = group->group();
    createKey();
    hands_ = group->group();
    for (const auto& layer : {person_, hands_}) drawn.place(layer, {personX, 0});
    figure_ = Figure(scene, person_, hands_);
    medal_ = drawn.sprite(person_, scene.sheets->smallIcons, "medalsmall", medalPlace);
    // The medal was added after the face and would cover it.
    figure_.face.group->toFront();
    zs_ =
        std::make_unique<SleepZs>(scene, hands_, drawn.at(sleepPlace.x, sleepPlace.y), sleepSize, sleepStep);
    createBonus();
    onTouch(group, [this](const Touch& touch) { return onTap(touch); });
}

WorkerCard::~WorkerCard() = default;

Worker& WorkerCard::worker() const {
    // Looked up at each call, so the card keeps no worker of its own.
    return *scene_.floor->workers[slot];
}

const WorkerStats& WorkerCard::stats() const {
    return worker().slot();
}

void WorkerCard::createFreePlace() {
    const Placing drawn(scene_);
    free_ = group->group();
    drawn.picture(free_, "graphics/brontell_free_place_01.png", outlinePlace);
    drawn.picture(free_, "graphics/brontell_worker_shadow_01.png", hireShadowPlace);
    hireButton = drawn.sprite(free_, scene_.sheets->addWorkerButtons, "buttonoff", hireButtonPlace);
    const auto open = [this] { return !eventOver(scene_.game); };
    // The recruit screen checks for itself once more that the place is free.
    button(hireButton,
           {.time = hireTime,
            .ease = Ease::outQuad,
            .rest = {hireButton.rest.scaleX, hireButton.rest.scaleY},
            .guard = open,
            .ready = [this] { return scene_.game.uiActive; },
            .sound = scene_.sounds->click,
            .keeps = false},
           [this] { scene_.management->recruitScreen->open(slot); });
}

void WorkerCard::createKey() {
    const Placing drawn(scene_);
    key = group->group();
    drawn.place(key, keyPlace);
    key.settle();
    // Made before the key's face, so that the bay lies behind it.
    bay_ = drawn.picture(key, "graphics/brontell_robot_bay_01.png", bayPlace);
    keyFace = drawn.sprite(key, scene_.sheets->workerUpgradeButtons, "1", {0, keyFaceY});
    coin_ = drawn.sprite(key, scene_.sheets->smallIcons, "coin", {0, priceY}, coinSize);
    tick_ = drawn.sprite(key, scene_.sheets->powerUpIcons, "check", {0, priceY}, tickSize);
    price_ = letters(scene_, key, LetterSize::middle);
    price_->anchorX = 0;
    drawn.place(price_, {0, priceY});
    offered_ = Face(scene_, key);
    // The negative scale mirrors the offered head.
    offered_.group->scaleX = -offerSize;
    offered_.group->scaleY = offerSize;
    drawn.place(offered_.group, offerPlace);
    meter_ = Meter(scene_, key, scene_.sheets->smallProgressMeter);
    drawn.place(meter_.group, {0, meterY});
    // It acts as soon as it is let go, and can be pressed again while it springs back.
    button(key,
           {.time = 0,
            .rest = {1, 1},
            .guard =
                [this] {
                    // robotFrom_ lies a little ahead after the training that brings the robot's
                    // offer. Quick taps meant for training thus don't buy the robot.
                    return !eventOver(scene_.game) && !scene_.overlays.medalDialog->visible &&
                           !converting() && stage_.clock().now() >= robotFrom_;
                },
            .down =
                [this] {
                    key.anim.cancel();
                    // The release of an earlier press may still be waiting; it would lift the key
                    // under the finger.
                    springs_.cancel();
                    showPressed(true);
                },
            .up = [this] { springs_.after(springTime, [this] { showPressed(false); }); },
            .keeps = false},
           [this] { pressKey(); });
}

void WorkerCard::createBonus() {
    const Placing drawn(scene_);
    bonus_ = group->group();
    drawn.place(bonus_, bonusPlace);
    const auto shade = bonus_->box(shadeWidth * scene_.layout.scaler, shadeHeight * scene_.layout.scalerY);
    shade->tint = shadeColour;
    shade->alpha = shadeAlpha;
    shade->corner = shadeCorner * scene_.layout.scaler;
    drawn.place(shade, {0, shadeY});
    bonusText_ = letters(scene_, bonus_, LetterSize::small);
    bonusText_->tint = gold;
    drawn.sprite(bonus_, scene_.sheets->smallIcons, "coin", {0, -bonusCoinUp}, bonusCoinSize);
}

bool WorkerCard::converting() const {
    return arrival_ != nullptr;
}

void WorkerCard::settle() {
    // Its destructor straightens the card. The robot was paid for before the arrival began, so
    // only the show is cut short.
    arrival_.reset();
    statusBar_.reset();
    group.anim.cancel();
    group.rest.restore(group);
}

void WorkerCard::refresh() {
    const Game& game = scene_.game;
    const bool taken = employed(stats());
    const Incident& resignation = game.incidents[Incident::resignation];
    // Somebody who has resigned leaves neither a figure nor a free place here, as long as the
    // incident for this slot lasts.
    const bool resigned =
        resignation.activeFactory == game.currentFactory && resignation.incidentStatus[slot] != 0;
    free_->visible = !taken && !resigned;
    // Runs before dress(), because showKey() sets offers_, on which hands and mouth depend.
    showPayable();
    for (const Ref<Object>& part : std::initializer_list<Ref<Object>>{person_, hands_, bonus_})
        part->visible = taken;
    // The game already counts him as a robot while the person is still flying, so the key waits
    // for the change.
    key->visible = taken && !(arrival_ && arrival_->personShown());
    // An empty place only has to stop sleeping; the old figure stays as it is, unseen.
    if (!taken) return showSleep(false);

    if (!arrival_ || !arrival_->personShown()) dress();
    showBonus();
    showSleep(stats().isSleeping);
}

void WorkerCard::showPayable() {
    hireButton->show(canHire(scene_.game) ? "buttonoff" : "disabledbuttonoff");
    // Without a worker there is no next step to show.
    if (employed(stats())) showKey();
}

void WorkerCard::dress() {
    const WorkerStats& who = stats();
    const bool golden = goldenRobots(scene_.game, factoryOnFloor(scene_.game));
    medal_->visible = who.medal;
    // A short key for the whole look: 3/0 is a person of type 3, 3/2/gold a golden robot of type
    // 2. The figure is built anew only when this changes.
    const std::string look = std::to_string(who.workerType) + "/" + std::to_string(who.robotType) +
                             (golden && who.robotType != 0 ? "/gold" : "");
    if (look != look_) {
        look_ = look;
        mood_.cancel();
        // Also clears asleep_, so that refresh() can put the new figure to sleep again;
        // showSleep() does nothing if the state is the same.
        showSleep(false);
        who.robotType != 0 ? figure_.robot(who.robotType, golden) : figure_.person(who.workerType);
    }
    for (std::size_t i = 0; i < figure_.hands.size(); ++i) {
        auto& hand = figure_.hands[i];
        const Point by = offers_ ? Placing(scene_).at(reach[i].x, reach[i].y) : Point{};
        // Counted from the resting place, so repeated calls don't add up.
        hand->place(hand.rest.x + by.x, hand.rest.y + by.y);
    }
    // A short expression or a sleeping face is not to be overwritten by a mere refresh.
    if (!mood_.running() && !stats().isSleeping) restFace();
}

void WorkerCard::restFace() {
    figure_.face.look("eyesdown", offers_ ? "mouthworry" : "mouthstraight");
}

void WorkerCard::showKey() {
    const Game& game = scene_.game;
    const NextStep step = nextStep(game, slot);
    const bool payable = canPay(game, step.price);
    const bool robot = step.kind == NextStep::robot;
    // Reports a change only when the key turns into a robot's offer or back, not at every redraw.
    if (std::exchange(offers_, robot) != robot) key->becomeAnother();
    const char* best = eventOver(game) && stats().robotType != 0 ? "3" : "4";
    // Training shows its face by pressed_, so a redraw under the finger keeps it down. A robot's
    // offer is pink, and an upgrade for a robot uses 4, or 3 if it is too dear.
    const char* face = step.kind == NextStep::none    ? best
                       : step.kind == NextStep::level ? (payable ? trainingFace[pressed_] : "3")
                       : offers_                      ? (payable ? "pinkoff" : "pinkdisabled")
                                                      : (payable ? "4" : "3");
    keyFace->show(face);
    const bool isRobot = stats().robotType != 0;
    const int colour = !isRobot ? 1 : goldenRobots(game, factoryOnFloor(game)) ? 3 : 2;
    // A robot has learned everything: its meter is full, and only the colour tells golden from
    // plain.
    meter_.show(isRobot ? Meter::cells : stats().level, colour);
    meter_.group->visible = !offers_;
    offered_.group->visible = bay_->visible = offers_;
    bay_->tint = payable ? bayColour : bayTooDear;
    if (offers_) {
        offered_.robot(game.currentFactorySet[game.currentFactory]);
        offered_.gaze("eyesdown");
    }
    showPrice(step);
}

void WorkerCard::showPrice(const NextStep& step) {
    const bool event = inEvent(scene_.game);
    // When nothing is left to buy, the tick takes the place of price and coin.
    price_->visible = coin_->visible = step.kind != NextStep::none;
    tick_->visible = step.kind == NextStep::none;
    price_->set(formatShortNumberRounded(step.price));
    price_->tint = event ? stage::white : gold;
    coin_->show(event ? "eventcoin" : "coin");
    // Needs the new text's width.
    placePrice();
}

void WorkerCard::placePrice() {
    const double s = scene_.layout.scaler;
    const double width = price_->width();
    const double share = width / (keyFace->width() * keyFace->scaleX);
    // The rows fall from wide to narrow, so the first match is the right one. On a key 160 wide a
    // price of 70 has a share of 0.4375 and begins at -22; a text without width matches no row and
    // begins at 0.
    const auto* start = std::ranges::find_if(priceStarts, [&](const auto& row) { return share > row.wider; });
    const bool isLong = width > longPrice * s;
    // At scaler 1, a price of 130 on that key begins at -40 - 8 = -48, and its coin moves up to 20
    // before it.
    price_->x = ((start == std::end(priceStarts) ? 0 : start->x) - (isLong ? longPriceLeft : 0)) * s;
    coin_->x = price_->x - (isLong ? longGap : coinGap) * s;
}

void WorkerCard::showBonus() {
    const double bonus = worker().xpBonus();
    // A factor of 1 adds nothing and isn't shown; 1.5 reads as 150%.
    bonus_->visible = bonus != 1 && !(arrival_ && arrival_->personShown());
    bonusText_->set(stage::numberText(100 * bonus) + "%");
    const double room = shadeWidth * scene_.layout.scaler;
    // Only ever shrinks: a text of 88 in a room of 66 gets 0.75, a short one stays at 1.
    const double fits = std::min(1.0, room / bonusText_->width());
    bonusText_.anim.cancel();
    bonusText_->scale(fits);
    // The fitted size becomes the resting size, to which popBonus() returns.
    bonusText_.settle();
}

void WorkerCard::popBonus() {
    bonusText_->scale(bonusPop * bonusText_.rest.scaleX);
    bonusText_.anim = tween(bonusText_, bonusText_.rest.size(), {.time = springTime, .ease = Ease::inQuad});
}

void WorkerCard::showSleep(bool asleep) {
    // Every refresh comes through here; without this the rising Zs would start afresh each time.
    if (asleep == asleep_) return;
    asleep_ = asleep;
    // A first tap on the sleeper must not count towards his next sleep, nor its timer shut his
    // eyes when he is awake.
    stirred_ = 0;
    closeEyes_.cancel();
    const auto& head = figure_.face.group;
    const Point by = asleep ? Placing(scene_).at(sleepyHead.x, sleepyHead.y) : Point{};
    head->place(head.rest.x + by.x, head.rest.y + by.y);
    if (!asleep) {
        zs_->stop();
        return restFace();
    }
    // Otherwise the end of a short expression would open his eyes.
    mood_.cancel();
    figure_.face.look("eyesclosed", "mouthstraight", Face::Lids::closed);
    zs_->rise();
}

void WorkerCard::feel(std::string_view eyes, std::string_view mouth, int milliseconds) {
    // Whoever sleeps shows nothing of it.
    if (asleep_) return;
    figure_.face.look(eyes, mouth);
    // While this timer runs, dress() leaves the face alone.
    mood_.after(milliseconds, [this] { restFace(); });
}

void WorkerCard::hope() {
    wakeUp();
    mood_.cancel();
    // No timer ends this look. It lasts until another is set, for example by the next refresh.
    figure_.face.look("eyesstraight", "mouthworry");
}

void WorkerCard::wakeUp() {
    // The worker on the floor wakes first; the boss wakes in any case, even if this one was not
    // asleep.
    if (stats().isSleeping) {
        worker().wakeUp();
        worker().updateAnimation();
        worker().resumeWork();
    }
    scene_.floor->boss->wakeUp();
    showSleep(false);
}

void WorkerCard::wobble() {
    // Drawn separately for width and height, from 0.85 to 1.15. The division by 100.0 keeps the
    // fraction.
    const auto factor = [] { return randomBetween(100 - mostWobble, 100 + mostWobble) / 100.0; };
    wobble_.cancel();
    person_->scaleX = factor();
    person_->scaleY = factor();
    wobble_ = tween(person_, {.scaleX = 1, .scaleY = 1}, wobbles);
}

bool WorkerCard::onTap(const Touch& touch) {
    if (!touch.ended() || !employed(stats())) return false;
    // Comes first: while a medal is to be given, a tap chooses who gets it and does nothing else.
    if (scene_.overlays.medalDialog->visible) {
        scene_.management->medalPanel->award(slot);
        return true;
    }
    // Neither after the event nor during a robot's arrival does he react.
    if (eventOver(scene_.game) || converting()) return false;
    scene_.floor->bossAnim->talk->workerTouched(slot);
    if (stats().isSleeping) {
        stirSleeper();
        return true;
    }
    feel("eyesstraight", "mouthsmile", smileTime);
    return false;
}

/** The second tap within a second wakes him. */
void WorkerCard::stirSleeper() {
    scene_.management->pressed();
    // stirred_ is set only while his eyes are half open.
    if (stirred_ > 0) return wakeUp();
    stirred_ = 1;
    figure_.face.gaze("eyestired", Face::Lids::tired);
    // If no second tap comes in time, he drops off again and the count starts over.
    closeEyes_.after(wakeTime, [this] {
        figure_.face.gaze("eyesclosed", Face::Lids::closed);
        stirred_ = 0;
    });
    wobble();
}

void WorkerCard::showPressed(bool pressed) {
    // Only a training key has a pressed face; pink, disabled and finished ones stay as they are.
    // The comparison needs the old pressed_, so that is changed afterwards.
    if (keyFace->name() == trainingFace[pressed_]) keyFace->show(trainingFace[pressed]);
    pressed_ = pressed;
}

void WorkerCard::pressKey() {
    const Game& game = scene_.game;
    scene_.management->pressed();
    if (stats().isSleeping) wakeUp();
    // Worked out afresh at the press, since coins and level may have changed since the key was
    // drawn.
    const NextStep step = nextStep(game, slot);
    // Having nothing left to buy is no refusal: the key dips, but nobody complains.
    const bool refused = step.kind != NextStep::none && !canPay(game, step.price);
    scene_.management->dip(key, refused ? refusedTime : springTime);
    if (step.kind == NextStep::none) return;
    if (refused) {
        if (step.kind != NextStep::robotUpgrade) scene_.sounds->click();
        feel("eyesdown", "mouthsad", shortTime);
        return scene_.management->complain();
    }
    take(step.kind);
}

void WorkerCard::take(NextStep::Kind kind) {
    // Kept from before the step, as the training sound goes by the level he had.
    const int level = stats().level;
    // Nothing was taken, so nothing is shown either.
    if (!takeNextStep(scene_.game, slot)) return;
    if (kind == NextStep::level) scene_.management->playTraining(level);
    // Leaves here because becomeRobot() refreshes by itself, once the arrival exists.
    if (kind == NextStep::robot) return becomeRobot();
    // Must come before trained(), which asks offers_ whether this level has brought the robot's
    // offer.
    scene_.management->refresh();
    kind == NextStep::level ? trained() : improved();
}

void WorkerCard::trained() {
    scene_.floor->bossAnim->talk->workerUpgraded(slot);
    if (offers_)
        robotFrom_ = stage_.clock().now() + stage::readTime;
    else
        feel("eyesstraight", "mouthsmile", smileTime);
}

void WorkerCard::improved() {
    scene_.sounds->play(scene_.sounds->powerUpSounds[upgradeSound]);
    scene_.floor->bossAnim->talk->robotUpgraded(slot);
    feel("eyesstraight", "mouthstraight", shortTime);
    popBonus();
}

/** Paid and settled; until the robot has landed nothing else can be opened. */
void WorkerCard::becomeRobot() {
    Worker& him = worker();
    scene_.sounds->click();
    him.changeWorker();
    him.resumeWork();
    scene_.floor->employeeBoard->updateEmployeeBoard();
    // Created before the refresh below, which otherwise would show the robot at once instead of
    // the person being kicked out.
    arrival_ = std::make_unique<RobotArrival>(scene_, *this, [this] {
        // Has to go first: its destructor puts the card back to rest and would undo the squash
        // that land() sets.
        arrival_.reset();
        land();
        scene_.sounds->play(scene_.sounds->levelUpSound);
        scene_.management->refresh();
    });
    scene_.management->refresh();
    scene_.floor->bossAnim->talk->workerUpgraded(slot);
    scene_.management->progressed();
    scene_.taskGrew(Task::robots);
    // Saved without waiting for the landing, as the step is already complete in the game's state.
    if (scene_.saver && !scene_.game.isBeta) scene_.saver->saveGame();
}

void WorkerCard::dropIn() {
    group.anim.cancel();
    group.rest.restore(group);
    group->y = -dropFrom * scene_.layout.scaler;
    // The card falls in past the status bar, which therefore stays in the cards' layer until
    // land() lets it go.
    statusBar_.emplace(scene_.statusBar->group, scene_.layers.cards);
    group.anim = tween(group, {.y = group.rest.y}, dropPace, [this] { land(); });
}

void WorkerCard::land() {
    statusBar_.reset();
    group->scaleX = landsWider;
    group->scaleY = landsLower;
    // Scaling works from the middle, so the feet would rise by 0.08 * 98 = 7.84; the card is
    // lowered by as much to keep them on the ground.
    group->y = group.rest.y + (1 - landsLower) * foot * scene_.layout.scalerY;
    // The photo is offered only when the card is back at its full size.
    group.anim = tween(group, {.y = group.rest.y, .scaleX = 1, .scaleY = 1}, springsBack,
                       [this] { scene_.management->offerPhoto(); });
}
