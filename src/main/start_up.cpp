#include "main/start_up.h"

#include "device/device.h"
#include "main/game.h"
#include "main/loading_screen.h"
#include "production/work_loop.h"
#include "scene/scene.h"
#include "text/label.h"

namespace {

// Where the ring stands after each phase, and how long it takes to get there, in milliseconds.
constexpr double ringWithLanguage = 0.1;
constexpr double ringWithServices = 0.4;
constexpr double ringWithScene = 0.75;
constexpr double ringWithLanguageTime = 50;
constexpr double ringTime = 200;

constexpr int bootDelay = 10;          // where the game starts after the phone's own start is over
constexpr int servicesDelay = 300;     // until Android's services have settled
constexpr int firstStartDelay = 2500;  // a new player gets a longer look at the title

}  // namespace

StartUp::StartUp(Scene& scene) : View(scene.stage), scene_(scene) {
    readTexts(scene);
    scene.loadingScreen = std::make_unique<LoadingScreen>(scene.stage, scene.device.profile);
    listen(scene.loadingScreen->ring->completed, [this] { continueLoading(); });
    if (scene.game.isApple)
        bootGame();
    else
        after(bootDelay, [this] { bootGame(); });
}

void StartUp::bootGame() {
    continueLoading();
}

void StartUp::continueLoading() {
    if (!scene_.loadingScreen) return;
    switch (++phase_) {
        case 1:
            return askForTerms();
        case 2:
            return startServices();
        case 3:
            return startPlay();
        case 4: {
            const bool wait = scene_.game.firstTimeStart && !scene_.game.amazonBuild;
            after(wait ? firstStartDelay : 0, [this] { scene_.loadingScreen->ring->goTo(1, ringTime); });
            return;
        }
        default:
            return finish();
    }
}

void StartUp::askForTerms() {
    scene_.loadingScreen->toFront();
    scene_.loadingScreen->showSubtitle(scene_.game.locale, scene_.layout.topInset);
    scene_.loadingScreen->ring->goTo(ringWithLanguage, ringWithLanguageTime);
}

void StartUp::startServices() {
    scene_.loadingScreen->toFront();
    after(scene_.game.isApple ? 0 : servicesDelay,
          [this] { scene_.loadingScreen->ring->goTo(ringWithServices, ringTime); });
}

void StartUp::startPlay() {
    createScene();
    startSession();
    scene_.loadingScreen->ring->goTo(ringWithScene, ringTime);
}

void StartUp::createScene() {
    scene_.assemble();
    scene_.loadingScreen->toFront();
}

void StartUp::startSession() {
    scene_.workLoop->startFactoryWork();
}

void StartUp::finish() {
    scene_.loadingScreen.reset();
    scene_.game.gameLoading = false;
}
