// The room for all that leaves the phone: the copy of the game in the player's account, their milestones on
// the game network, and photographs for friends.
#pragma once

#include <memory>
#include <vector>

#include "cloud/account.h"
#include "cloud/achievements.h"
#include "cloud/auto_upload.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class CloudDialog;
class LegacyDialog;
class PhotoScreen;

class Cloud : public View {
  public:
    explicit Cloud(Scene& scene);
    ~Cloud() override;
    /** Once the floor stands. */
    void open();

    /** The boss holds his camera, and the player may want one. */
    void preparePhoto();
    /** Of everybody in the factory, or the card of the one who has left it. Closed, the card has done its
       duty, and he is gone for good. */
    void takePhoto();
    void showPostcard();
    void closePhoto();
    stage::Signal<> photoClosed;

    /** Asks an older app for its game. No screen offers it yet: that waits for such an app. */
    void offerLegacyGame();
    /** An address has called this game: that app may have answered. What is no game changes nothing. */
    void hearLegacyApp(const std::string& url);

    void openDialog();
    void closeDialog();
    /** The back key closes what is open. */
    void back();
    void resume(Seconds away);

    Account account;
    Achievements achievements;
    AutoUpload autoUpload;
    std::unique_ptr<CloudDialog> dialog;
    std::unique_ptr<PhotoScreen> photo;
    std::unique_ptr<LegacyDialog> legacyDialog;

  private:
    void lookAgain();
    void load();
    void takeLegacyGame(const std::string& record);
    void welcomeLegacyGame();
    void lookAtTasks(int attempts);
    void openPhoto(bool postcard);
    void share(const std::string& picture);

    Scene& scene_;
    std::vector<SheetRef> firstPictures_;  // of the photo
    bool postcard_ = false;
    stage::Timer speaker_{stage_.schedule};
    stage::Timer busyEnd_{stage_.schedule};
    stage::Timer taskLook_{stage_.schedule};
};
