#include "cloud/cloud.h"

#include "cloud/cloud_dialog.h"
#include "cloud/photo_screen.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/incidents.h"
#include "floor/work_loop.h"
#include "game/cloud_copy.h"
#include "game/event_presets.h"
#include "game/game.h"
#include "game/mishaps.h"
#include "game/saver.h"
#include "scene/scene.h"

Cloud::Cloud(Scene& scene)
    : View(scene.stage), account(scene), achievements(scene), autoUpload(scene), scene_(scene) {
    scene.cloud = this;
}

Cloud::~Cloud() = default;

void Cloud::open() {
    listen(account.opened, [this] { autoUpload.check(); });
    listen(achievements.signedIn, [this] {
        if (scene_.game.isApple) return;  // the account has a door of its own there
        if (dialog)
            dialog->look();
        else
            autoUpload.check();
    });
    listen(scene_.cloudCopyDue, [this] {
        if (!dialog) account.refresh();
    });
    account.connect();
    achievements.open();
}

void Cloud::openDialog() {
    if (dialog || !scene_.game.cloudSaveAvailable) return;
    dialog = std::make_unique<CloudDialog>(scene_, account);
    listen(dialog->closing, [this] { closeDialog(); });
    listen(dialog->signInWanted, [this] { achievements.signIn(true); });
    listen(dialog->loadWanted, [this] { load(); });
    dialog->look();
}

void Cloud::closeDialog() {
    dialog.reset();
}

bool Cloud::back() {
    if (dialog)
        dialog->back();
    else if (photo)
        photo->back();
    else
        return false;
    return true;
}

void Cloud::takePhoto() {
    openPhoto(false);
}

void Cloud::showPostcard() {
    openPhoto(true);
}

void Cloud::openPhoto(bool postcard) {
    if (photo) return;
    postcard_ = postcard;
    if (scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
    scene_.saver->saveGame();
    photo = std::make_unique<PhotoScreen>(scene_,
                                          postcard ? Photograph::Kind::postcard : Photograph::Kind::group);
    listen(photo->closing, [this] { closePhoto(); });
}

void Cloud::closePhoto() {
    if (!photo) return;
    if (postcard_) {
        retire(scene_.game);
        scene_.floor->incidents->checkResignedWorker();
        scene_.saver->saveNow();
    }
    photo.reset();
    photoClosed();
}

void Cloud::resume(Seconds away) {
    achievements.resume(away);
}

/** Nothing of the old game may be written into the new one, so its factory stops first. */
void Cloud::load() {
    Game& game = scene_.game;
    if (game.gymEnabled) scene_.floor->gymDoor->returnFromGym();
    scene_.floor->workLoop->stopCurrentFactoryWork();
    if (scene_.saver->loadFromCloud([&game] { resetEventStats(game); })) {
        beginEventAnew(game);
        game.uiActive = true;
        gameReplaced();
        scene_.saver->saveNow();
    }
    closeDialog();
}
