#include "app/start_up.h"

#include "app/link.h"
#include "app/loading_screen.h"
#include "app/new_round.h"
#include "app/rooms.h"
#include "app/way_back.h"
#include "device/device.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "game/new_round.h"
#include "game/opening.h"
#include "game/saver.h"
#include "menu/menu.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/network_time.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "store/store.h"

namespace {

// Where the ring stands after each phase, and how long it takes to get there, in milliseconds.
constexpr double ringWithLanguage = 0.1;
constexpr double ringWithServices = 0.4;
constexpr double ringWithScene = 0.75;
constexpr double ringWithLanguageTime = 50;
constexpr double ringTime = 200;

constexpr int nextFrame = 1;
constexpr int bootDelay = 10;          // where the game starts after the phone's own start is over
constexpr int servicesDelay = 300;     // until Android's services have settled
constexpr int firstStartDelay = 2500;  // a new player gets a longer look at the title
constexpr int sloganDelay = 4500;      // and then the slogan, once the floor is theirs

constexpr int backUpDelay = 2000;
constexpr int backUpRest = 1000;

}  // namespace

StartUp::StartUp(Scene& scene, Rooms& rooms, WayBack& wayBack)
    : View(scene.stage), scene_(scene), rooms_(rooms), wayBack_(wayBack) {
    readTexts(scene);
}

StartUp::~StartUp() = default;

void StartUp::launch() {
    loadingScreen_ =
        std::make_unique<LoadingScreen>(scene_.stage, scene_.layers.title, scene_.device.profile);
    scene_.overlays.loadingScreen = loadingScreen_->group;
    listen(loadingScreen_->ring->completed, [this] { continueLoading(); });
    if (scene_.game.isApple)
        bootGame();
    else
        after(bootDelay, [this] { bootGame(); });
}

void StartUp::goOn() {
    scene_.game.currentFactory = 1;
    takeUpGame();
    scene_.networkTime->watch();
    scene_.store->createGameAds();
    scene_.sounds->loadSounds();
    startPlay();
    scene_.floor->orderBoard->selectNextProduct(scene_.game.currentFactory);
    firstFrame(sloganDelay - firstStartDelay);
    enter();
    wayBack_.tellNews(0);
}

void StartUp::bootGame() {
    scene_.saver->loadGame();
    takeUpGame();
    if (!scene_.game.isApple) scene_.networkTime->watch();
    continueLoading();
}

void StartUp::takeUpGame() {
    newRound_ = resetUniverse(scene_.game, scene_.now());
    openGame(scene_.game);
    scene_.networkTime = std::make_unique<NetworkTime>(scene_);
}

void StartUp::continueLoading() {
    if (!loadingScreen_) return;
    switch (++phase_) {
        case 1:
            return askForTerms();
        case 2:
            return startServices();
        case 3:
            startPlay();
            after(nextFrame, [this] { firstFrame(sloganDelay); });
            return loadingScreen_->ring->goTo(ringWithScene, ringTime);
        case 4: {
            const bool wait = scene_.game.firstTimeStart && !scene_.game.amazonBuild;
            after(wait ? firstStartDelay : nextFrame, [this] { loadingScreen_->ring->goTo(1, ringTime); });
            return;
        }
        default:
            return finish();
    }
}

void StartUp::askForTerms() {
    Game& game = scene_.game;
    loadingScreen_->showSubtitle(game.locale, scene_.layout.topInset);
    if (game.eulaShown) {
        loadingScreen_->ring->goTo(ringWithLanguage, ringWithLanguageTime);
        return;
    }
    scene_.sheets = std::make_unique<Catalogue>(scene_);
    scene_.menu->showTerms([this] {
        scene_.game.ftueEulaShown = true;
        continueLoading();
    });
}

void StartUp::startServices() {
    if (scene_.game.isApple) {
        askForTracking();
        scene_.networkTime->watch();
    }
    startReports(scene_);
    scene_.store->createGameAds();
    scene_.sounds->loadSounds();
    after(scene_.game.isApple ? nextFrame : servicesDelay,
          [this] { loadingScreen_->ring->goTo(ringWithServices, ringTime); });
}

/** The system asks in its own words; the game doesn't wait for the answer. */
void StartUp::askForTracking() {
    device::Permissions& permissions = scene_.device.permissions;
    if (permissions.state(device::Permission::tracking) == device::Permitted::undecided)
        permissions.ask(device::Permission::tracking, {}, [](device::Permitted) {});
}

void StartUp::startPlay() {
    rooms_.open();
    wayBack_.tellTime();
}

/** Everything stands in its place; now it begins to move, still behind the title picture. */
void StartUp::firstFrame(int untilSlogan) {
    scene_.floor->workLoop->startFactoryWork();
    wayBack_.catchUp();
    if (newRound_) announceTrophy(scene_);
    scene_.saver->backUpAfter(backUpDelay, backUpRest);
    scene_.floor->tutorials->greet(untilSlogan);
}

/** The first frame that can be played. */
void StartUp::finish() {
    Game& game = scene_.game;
    const Seconds now = scene_.now();
    const Seconds away = now - game.lastSuspendTime.value_or(now);
    loadingScreen_.reset();
    enter();
    followLink(scene_, scene_.device.openedBy);
    // Who was called to the event isn't kept from it.
    wayBack_.tellNews(game.universalLinkToEvent ? 0 : away);
}

void StartUp::enter() {
    scene_.game.lastSuspendTime.reset();
    scene_.sounds->startBackgroundMusic();
    scene_.game.gameLoading = false;
}
