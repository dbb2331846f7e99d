/*
 * Ties the account, the game network, the dialogs and the photo screen together by signals. News
 * of the account goes to the cloud dialog if it is open. The upload that nobody asked for runs
 * from autoUpload.check() through cloudCopyDue to account.refresh() and, without a dialog, on to
 * account.take(). Dialog and photo exist only while they are open, so their pointers also tell
 * what the back key closes. A game from the account or from an older app is handed to
 * scene_.gameReplaced().
 */
#include "cloud/cloud.h"

#include "cloud/cloud_dialog.h"
#include "cloud/legacy_dialog.h"
#include "cloud/photo_screen.h"
#include "device/device.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "game/game.h"
#include "game/goods.h"
#include "game/mishaps.h"
#include "game/publisher.h"
#include "game/record.h"
#include "game/saver.h"
#include "scene/read_ahead.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* message = "Brontell!";  // with a photo
constexpr int speakerDelay = 300;             // milliseconds that a phone needs to have its speaker back

// After a game was handed over, in milliseconds
constexpr int busyRest = 500;
constexpr int firstTaskLook = 3000;
constexpr int nextTaskLook = 20000;
constexpr int moreTaskLooks = 3;

}  // namespace

Cloud::Cloud(Scene& scene)
    : View(scene.stage), account(scene), achievements(scene), autoUpload(scene), scene_(scene) {
    // Others reach this object through the scene, as the callback in takeLegacyGame() does.
    scene.cloud = this;
}

// Defined here because the header only declares CloudDialog, PhotoScreen and LegacyDialog, and
// unique_ptr needs the complete types to delete them.
Cloud::~Cloud() = default;

void Cloud::open() {
    listen(account.opened, [this] {
        if (dialog) dialog->look();
        autoUpload.check();
    });
    listen(account.outOfReach, [this] {
        if (dialog) dialog->refused();
    });
    listen(achievements.changed, [this] {
        if (scene_.game.isApple) return;  // the account has a door of its own there
        // Comes before the dialog is told, so that it doesn't look at the copy of whoever was
        // signed in before. It also makes a refresh() under way stale.
        account.forget();
        if (dialog) account.connected() ? dialog->look() : dialog->refused();
    });
    listen(achievements.signedIn, [this] {
        // On Apple phones account.opened starts this check instead, since the account there
        // doesn't hang on the game network.
        if (!scene_.game.isApple && !dialog) autoUpload.check();
    });
    listen(scene_.cloudCopyDue, [this] {
        if (!dialog) account.refresh();
    });
    // The dialog may have been opened while refresh() was under way; then it looks anew, and the
    // answer isn't taken here.
    listen(account.refreshed,
           [this](const device::CloudAnswer& copy) { dialog ? dialog->look() : account.take(copy); });
    if (scene_.game.isApple)
        scene_.device.reachability.watch(whileHere([this](bool network) {
            if (network) lookAgain();
        }));
    // Follows the listeners above, so that no answer can come unheard.
    account.connect();
    achievements.open();
}

/** Another phone may have saved meanwhile, and who reads that there is no connection sees it come back. Only
    Apple's players aren't asked for it. */
void Cloud::lookAgain() {
    if (!dialog || !(account.connected() || scene_.game.isApple)) return;
    dialog->look();
    achievements.catchUp();
}

void Cloud::openDialog() {
    if (dialog || !scene_.game.cloudSaveAvailable) return;
    dialog = std::make_unique<CloudDialog>(scene_, account);
    listen(dialog->closing, [this] { closeDialog(); });
    listen(dialog->signInWanted,
           [this] { scene_.game.isApple ? account.connect() : achievements.signIn(true); });
    listen(dialog->loadWanted, [this] { load(); });
    // The signals are bound by now, so whatever the dialog wants at its first look is heard.
    dialog->look();
    achievements.catchUp();
}

void Cloud::closeDialog() {
    dialog.reset();
}

void Cloud::back() {
    if (dialog)
        dialog->back();
    else if (photo)
        photo->back();
}

void Cloud::preparePhoto() {
    firstPictures_ =
        readAhead(stage_, {"graphics/brontell_big_boss_table1_02.png", "graphics/brontell_photo_frame_02.png",
                           "graphics/brontell_bigbuttons2_03.png"});
}

void Cloud::takePhoto() {
    openPhoto(false);
}

void Cloud::showPostcard() {
    openPhoto(true);
}

void Cloud::openPhoto(bool postcard) {
    // Must stand before postcard_ is set: otherwise a second call could make a postcard of an open
    // group photo, and closePhoto() would retire somebody.
    if (photo) return;
    postcard_ = postcard;
    if (scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
    scene_.saver->saveGame();
    photo = std::make_unique<PhotoScreen>(scene_,
                                          postcard ? Photograph::Kind::postcard : Photograph::Kind::group);
    listen(photo->closing, [this] { closePhoto(); });
    listen(photo->sharing, [this](const std::string& picture) { share(picture); });
}

void Cloud::closePhoto() {
    if (!photo) return;
    if (postcard_) {
        retire(scene_.game);
        scene_.floor->incidents->checkResignedWorker();
        // openPhoto() saved the game before retire() changed it. Without this save, a game that
        // ended now might come back with the worker still to be retired.
        scene_.saver->saveNow();
    }
    // Emptied before photoClosed() is sent, so that a listener finds no photo open and can open
    // the next.
    photo.reset();
    scene_.sounds->updateVolumes();
    photoClosed();
}

/** Another app has the speaker until the player is back. */
void Cloud::share(const std::string& picture) {
    const bool apple = scene_.game.isApple;
    device::ShareSheet& sheet = scene_.device.share;
    if (!sheet.available()) return;
    sheet.show({.text = message, .picture = picture, .link = std::string(publisher::shareLink(apple))},
               whileHere([this, apple] {
                   // Elsewhere the opened sheet is reported, and the volumes are set again 300
                   // milliseconds after this callback.
                   if (apple) return;
                   report(scene_, Milestone{"share", "share_dialog_opened:true"});
                   speaker_.after(speakerDelay, [this] { scene_.sounds->updateVolumes(); });
               }));
}

void Cloud::resume(Seconds away) {
    achievements.resume(away);
    account.resume(away);
    lookAgain();
}

void Cloud::load() {
    // If the saver can make no game of the copy, only the dialog closes and the present game goes
    // on.
    if (const auto game = scene_.saver->gameFromCloud()) return scene_.gameReplaced(*game, {});
    closeDialog();
}

void Cloud::offerLegacyGame() {
    if (!legacyDialog) legacyDialog = std::make_unique<LegacyDialog>(scene_);
    legacyDialog->show();
}

void Cloud::hearLegacyApp(const std::string& url) {
    // Without an earlier offerLegacyGame() there is no dialog to read the address, and it is
    // ignored.
    const auto record = legacyDialog ? legacyDialog->answerIn(url) : std::nullopt;
    if (record) takeLegacyGame(*record);
}

void Cloud::takeLegacyGame(const std::string& record) {
    // The record is read into a copy, so that one which can't be read leaves the running game
    // untouched.
    Game game = scene_.game;
    if (!readRecord(game, record, scene_.now())) return;
    bringPurchases(scene_.game, game);
    game.notificationPermitState = scene_.game.notificationPermitState;  // this app must ask for itself
    // The callback captures nothing and goes through the scene it is given, so the welcome comes
    // from the Cloud of that scene, whichever it is.
    scene_.gameReplaced(game, [](Scene& scene) { scene.cloud->welcomeLegacyGame(); });
}

void Cloud::welcomeLegacyGame() {
    // Makes the dialog if this Cloud has none yet; the next line relies on it.
    offerLegacyGame();
    legacyDialog->showCompletion();
    busyEnd_.after(busyRest, [this] { scene_.device.alerts.busy(false); });
    taskLook_.after(firstTaskLook, [this] { lookAtTasks(moreTaskLooks); });
}

/** Their rewards wait until the player is known. */
void Cloud::lookAtTasks(int attempts) {
    // The count is of looks still to come after this one. Starting with 3 there are at most four,
    // at about 3, 23, 43 and 63 seconds; if the player isn't signed in by the last, no task is
    // told from here.
    if (scene_.game.loggedIntoGC) {
        for (int task = Task::bonusJobs; task <= Task::ducks; ++task) scene_.taskGrew(task);
    } else if (attempts > 0) {
        taskLook_.after(nextTaskLook, [this, attempts] { lookAtTasks(attempts - 1); });
    }
}
