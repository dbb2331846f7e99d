/*
 * Takes the game from the title picture to play in five phases. continueLoading() counts them up:
 * bootGame() calls it once, and from then on each phase sends the ring to a new place, whose
 * completed signal calls it again. Only the terms dialog steps in between, by calling it from its
 * own callback. The scene's parts are created along the way, so a phase may use only what earlier
 * ones have made.
 */
#include "main/start_up.h"

#include "device/device.h"
#include "main/daily.h"
#include "main/game.h"
#include "main/loading_screen.h"
#include "main/network_time.h"
#include "main/opening.h"
#include "main/saver.h"
#include "menu/terms_dialog.h"
#include "production/floor_state.h"
#include "production/power_ups.h"
#include "production/reminders.h"
#include "production/sounds.h"
#include "production/tutorials.h"
#include "production/work_loop.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "text/label.h"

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

// The listener is in place before bootGame() can run, because on Apple that happens right here in
// the constructor.
StartUp::StartUp(Scene& scene) : View(scene.stage), scene_(scene) {
    readTexts(scene);
    scene.loadingScreen = std::make_unique<LoadingScreen>(scene.stage, scene.device.profile);
    listen(scene.loadingScreen->ring->completed, [this] { continueLoading(); });
    if (scene.game.isApple)
        bootGame();
    else
        after(bootDelay, [this] { bootGame(); });
}

// The saver must exist before loading, and openGame() works on the records that were loaded. The
// call at the end begins phase 1.
void StartUp::bootGame() {
    scene_.saver =
        std::make_unique<Saver>(scene_.game, scene_.device.documents, stage_.schedule, stage_.clock());
    scene_.saver->loadGame();
    openGame(scene_.game);
    scene_.networkTime = std::make_unique<NetworkTime>(scene_);
    if (!scene_.game.isApple) scene_.networkTime->watch();
    continueLoading();
}

void StartUp::continueLoading() {
    // finish() removes the loading screen, so a call that comes later changes nothing.
    if (!scene_.loadingScreen) return;
    switch (++phase_) {
        case 1:
            return askForTerms();
        case 2:
            return startServices();
        case 3:
            return startPlay();
        case 4: {
            // Only a new player outside the Amazon build waits 2500 milliseconds; others go on
            // after 1. The ring then fills up, and its completion leads to finish().
            const bool wait = scene_.game.firstTimeStart && !scene_.game.amazonBuild;
            after(wait ? firstStartDelay : nextFrame,
                  [this] { scene_.loadingScreen->ring->goTo(1, ringTime); });
            return;
        }
        default:
            return finish();
    }
}

void StartUp::askForTerms() {
    Game& game = scene_.game;
    scene_.loadingScreen->showSubtitle(game.locale, scene_.layout.topInset);
    // If the terms were accepted before, the ring moves on at once. Otherwise it stays where it
    // is, and loading stands still until the dialog's callback runs.
    if (game.eulaShown) {
        scene_.loadingScreen->ring->goTo(ringWithLanguage, ringWithLanguageTime);
        return;
    }
    scene_.sheets = std::make_unique<Catalogue>(scene_);
    scene_.termsDialog = std::make_unique<TermsDialog>(scene_, [this] {
        scene_.game.ftueEulaShown = true;
        continueLoading();
    });
}

void StartUp::startServices() {
    // On Apple the watching begins here, after the terms; elsewhere bootGame() has already begun
    // it.
    if (scene_.game.isApple) scene_.networkTime->watch();
    scene_.sounds = std::make_unique<Sounds>(scene_);
    scene_.sounds->loadSounds();
    scene_.loadingScreen->toFront();
    after(scene_.game.isApple ? nextFrame : servicesDelay,
          [this] { scene_.loadingScreen->ring->goTo(ringWithServices, ringTime); });
}

void StartUp::startPlay() {
    scene_.assemble();
    startSession();
    // Whatever assemble() has added would otherwise cover the title picture.
    scene_.loadingScreen->toFront();
    scene_.loadingScreen->ring->goTo(ringWithScene, ringTime);
}

void StartUp::startSession() {
    const auto now = static_cast<Seconds>(stage_.clock().today());
    refillDailyQuotas(scene_.game, now);
    countBankDays(scene_.game, now);
    // One millisecond against the ring's 200: the first frame is through before phase 4 begins.
    after(nextFrame, [this] { firstFrame(); });
}

/** Everything stands in its place; now it begins to move, still behind the title picture. */
void StartUp::firstFrame() {
    scene_.tabs->updateMenuButton();
    scene_.statusBar->updateProgressBar();
    // What happened while the player was away is settled before power-ups and work run again.
    applyOfflineProgress(scene_);
    scene_.powerUps->resumePowerUps();
    scene_.powerUps->showPowerUpBar();
    scene_.workLoop->startFactoryWork();
    scene_.reminders->updateTimeCounters();
    scene_.reminders->enableNotification();
    scene_.loadingScreen->toFront();
    scene_.saver->backUpAfter(backUpDelay, backUpRest);
    if (!scene_.game.firstTimeStart) return;
    // Counted from the first frame, not from the end of loading. For a new player the ring and the
    // long look take about 200 + 2500 + 200 = 2900 milliseconds, so the slogan comes some 1.6
    // seconds into play.
    after(sloganDelay, [this] {
        Game& game = scene_.game;
        if (game.startLogoShown || game.selectedTab != 1) return;
        // Noted in every language, though only English has the slogan to show.
        game.startLogoShown = true;
        if (game.locale == "EN") scene_.tutorials->showStartLogo();
    });
}

/** The first frame that can be played. */
void StartUp::finish() {
    Game& game = scene_.game;
    game.universalLinkToEvent = scene_.device.openedBy == eventLink;
    game.lastSuspendTime.reset();
    scene_.sounds->startBackgroundMusic();
    scene_.loadingScreen.reset();
    // Falls last, when the music plays and the title picture is gone.
    game.gameLoading = false;
}
