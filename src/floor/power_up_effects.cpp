/*
 * Turns the running power-up into what is seen and heard on the floor. The table of looks gives
 * each type its tune and a pair of methods, one to set its effect up and one to take it back;
 * begin and stop call them and keep in on_ which one is showing. Game state is changed elsewhere,
 * before these calls, because several of the methods simply redraw from it. Music, motivator and
 * megaphone also hold an object or timer that lives as long as the effect.
 */
#include "floor/power_up_effects.h"

#include <algorithm>
#include <string>
#include <utility>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/motivator_taps.h"
#include "floor/music_beat.h"
#include "floor/order_board.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"

namespace {

// The megaphone
constexpr int shoutTime = 20;  // milliseconds from tap to tap
// 250 taps, 20 ms apart, last about 5 seconds.
constexpr int shouts = 250;

constexpr int gloveDelay = 300;  // after the motivator

/** What stands on the boss's desk, by factory set. */
struct Toy {
    enum Motion { still, plays, turns };
    int set;
    const char* look;
    Motion motion = still;
};
constexpr Toy toys[] = {
    {1, "anim", Toy::plays},
    {2, "whirlgig", Toy::turns},
    {3, "specter"},
    {4, "pitchfork"},
    {5, "luckycat"},
    {7, "icecream"},
    {8, "saw", Toy::turns},
    {9, "candleanim", Toy::plays},
    {10, "belt"},
    {11, "softice"},
    {12, "banana"},
    {13, "wheel", Toy::turns},
    {eventFactorySet, "eventtoy"},
};

}  // namespace

// clang-format off
constexpr PowerUpLook PowerUpEffects::looks[] {
//                       title            icon      picture      prize          tune
    {PowerUp::none,      "",              "",       "",          "",            Tune::work, nullptr, nullptr},
    {PowerUp::speed,     "powerUpSpeed",  "speed",  "",          "",            Tune::hurry,
                         &PowerUpEffects::changeClothes, &PowerUpEffects::changeClothes},
    {PowerUp::profit,    "powerUpCoins",  "coins",  "",          "",            Tune::hurry,
                         &PowerUpEffects::setOutToy, &PowerUpEffects::putAwayToy},
    {PowerUp::music,     "powerUpSpeed",  "speed",  "",          "1-3",         Tune::musicBox,
                         &PowerUpEffects::startMusic, &PowerUpEffects::stopMusic},
    {PowerUp::mug,       "powerUpClicks", "finger", "",          "",            Tune::hurry,
                         &PowerUpEffects::changeHands, &PowerUpEffects::changeHands},
    {PowerUp::rage,      "bossRage",      "finger", "rage",      "bossrage",    Tune::rage,
                         &PowerUpEffects::enrage, &PowerUpEffects::calmDown},
    {PowerUp::motivator, "motivator",     "finger", "motivator", "autoclicker", Tune::rage,
                         &PowerUpEffects::holdFloor, &PowerUpEffects::letFloorGo},
    {PowerUp::megaphone, "",              "finger", "megaphone", "",            Tune::rage,
                         &PowerUpEffects::shout, &PowerUpEffects::fallSilent}};
// clang-format on

const PowerUpLook& PowerUpEffects::lookOf(PowerUp type) {
    // The row is dereferenced without a check, so each new PowerUp needs its row in the table.
    static_assert(tellsOfAll(looks));
    return *rowOf(looks, type);
}

std::string PowerUpEffects::pictureIn(int set, PowerUp type) {
    return std::to_string(set) + "-" + std::to_string(static_cast<int>(type));
}

PowerUpEffects::PowerUpEffects(Scene& scene) : View(scene.stage), scene_(scene) {}

// Defined here, where MusicBeat and MotivatorTaps are complete types; the header only declares
// them, and unique_ptr needs the whole type to delete one.
PowerUpEffects::~PowerUpEffects() = default;

void PowerUpEffects::begin(PowerUp type) {
    // The old effect is taken back before on_ changes, since stop finds the matching end method
    // through on_.
    stop();
    // With none, begin does no more than stop. The row for none has null methods, so it must not
    // get as far as the call below.
    if (type == PowerUp::none) return;
    on_ = type;
    wakeEverybody();
    const PowerUpLook& look = lookOf(type);
    (this->*look.begin)();
    scene_.floor->bossAnim->animateBoss();
    scene_.sounds->playTune(look.tune);
}

void PowerUpEffects::stop() {
    // This keeps a second stop from calling an end method twice, or the null one of the row for
    // none.
    if (on_ == PowerUp::none) return;
    (this->*lookOf(on_).end)();
    on_ = PowerUp::none;
    scene_.floor->bossAnim->animateBoss();
    scene_.sounds->playTune(Tune::work);
}

void PowerUpEffects::wakeEverybody() {
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene_.floor->workers[table];
        // Empty tables and those already awake are passed over, so nobody's work is started a
        // second time.
        if (!employed(worker.slot()) || !worker.slot().isSleeping) continue;
        worker.wakeUp();
        worker.resumeWork();
    }
}

// The workers

void PowerUpEffects::changeClothes() {
    // Serves as both begin and end: each worker is dressed by the state of the game at that
    // moment, so that state has to change first.
    for (int table = 1; table <= tablesPerFactory; ++table) scene_.floor->workers[table]->changeWorker();
}

void PowerUpEffects::startMusic() {
    beat_ = std::make_unique<MusicBeat>(scene_);
}

void PowerUpEffects::stopMusic() {
    beat_.reset();
}

// The boss

void PowerUpEffects::setOutToy() {
    const Game& game = scene_.game;
    const int set = game.currentFactorySet[factoryOnFloor(game)];
    const Toy* toy = std::ranges::find(toys, set, &Toy::set);
    // A set without a row gets the first one: set 6 shows "anim", and it plays.
    if (toy == std::end(toys)) toy = toys;
    Boss& boss = *scene_.floor->boss;
    boss.toy->show(toy->look);
    boss.toy->visible = true;
    const auto& eventMotion = game.eventData.powerUpAnimType;
    // The event's toy has no motion in the table; the event data gives it one. 2 swings it,
    // another value spins it, and without a value it stands still.
    constexpr int swings = 2;
    if (toy->motion == Toy::plays) boss.toy->play();
    if (toy->motion == Toy::turns) boss.animateToy(Boss::ToyMotion::spin);
    if (set == eventFactorySet && eventMotion)
        boss.animateToy(eventMotion == swings ? Boss::ToyMotion::swing : Boss::ToyMotion::spin);

    scene_.floor->tabSwitch->arrangeDesk();
    scene_.floor->orderBoard->animateMultiplier();
}

void PowerUpEffects::putAwayToy() {
    Boss& boss = *scene_.floor->boss;
    // All motions are stopped whichever toy stood there, so the set needn't be looked up again.
    boss.toy->pause();
    boss.toy->visible = false;
    boss.stopAnimatingToy();
    // The animation stops before the board is drawn anew, so that updateOrderBoard has the last
    // word.
    scene_.floor->orderBoard->stopMultiplier();
    scene_.floor->orderBoard->updateOrderBoard();
    scene_.floor->tabSwitch->arrangeDesk();
}

// Begin and end of the mug alike: hands and click power are both worked out again from what runs
// now.
void PowerUpEffects::changeHands() {
    scene_.floor->boss->restHands();
    scene_.floor->workLoop->updateClickPower();
}

void PowerUpEffects::enrage() {
    scene_.floor->bossAnim->enableRage();
    scene_.floor->workLoop->updateClickPower();
}

void PowerUpEffects::calmDown() {
    scene_.floor->bossAnim->disableRage();
    scene_.floor->workLoop->updateClickPower();
}

void PowerUpEffects::holdFloor() {
    // Noted before the glove is switched off. The old value is kept because the floor can be held
    // twice in one motivator: after a pause the glove is already off, and reading only the switch
    // would forget that it had been tapping.
    gloveRests_ = gloveRests_ || scene_.game.autoClickEnabled;
    scene_.floor->orderBoard->disableAutoClick();
    taps_ = std::make_unique<MotivatorTaps>(scene_);
}

void PowerUpEffects::letFloorGo() {
    taps_.reset();
    // On a pause the motivator's time still runs, so the glove goes on resting. It wakes here only
    // when the power-up has really ended.
    if (!powerUpRuns(scene_.game)) wakeGlove();
}

void PowerUpEffects::wakeGlove() {
    // The exchange clears the note, so a second call does nothing, nor does one after a motivator
    // that found the glove off.
    if (!std::exchange(gloveRests_, false)) return;
    scene_.timers.autoClickResumeTimer.after(gloveDelay, [this] {
        // Asked again after the 300 ms, as the player may have switched the glove on meanwhile.
        if (!scene_.game.autoClickEnabled) scene_.floor->orderBoard->enableAutoClick(false);
    });
}

void PowerUpEffects::shout() {
    shouts_.every(
        shoutTime, [this] { scene_.floor->floorTap->tapInTurn({.forced = true, .megaphoneClick = true}); },
        shouts);
}

void PowerUpEffects::fallSilent() {
    // Needed when the effect is taken away before all 250 taps are through.
    shouts_.cancel();
}
