// The settings: music, sound and reminders, the ways to the store, to the cloud and to the players' page, and
// what advertisers may know. Below them a duck looks forward to being tapped.
#pragma once

#include <memory>
#include <vector>

#include "scene/placing.h"
#include "scene/read_ahead.h"
#include "scene/title_screen.h"
#include "stage/signal.h"

struct Scene;
class Duck;
class TestersMenu;

class Settings : public View {
  public:
    explicit Settings(Scene& scene);
    ~Settings() override;
    /** The player may open them soon. */
    static std::vector<SheetRef> prepare(const Scene& scene);

    stage::Signal<> closeWanted;
    stage::Signal<> cloudWanted;
    stage::Signal<> reminderSwitched;

    TitleScreen screen;
    Ref<Sprite> musicButton;
    Ref<Sprite> sfxButton;
    Ref<Sprite> rateAppButton;
    Ref<Sprite> notificationButton;
    Ref<Sprite> adSettingsButton;
    Ref<Sprite> fbLikeButton;
    Ref<Sprite> cloudButton;
    Ref<Picture> logo;
    Ref<Text> versionText;
    std::unique_ptr<Duck> duck;
    std::unique_ptr<TestersMenu> testersMenu;  // in their build

    /** The bell rings or is silent, as the game remembers it. */
    void showReminders();

  private:
    void createPanel();
    void createSwitches();
    void createWays();
    void createFoot();
    void holdLogo();
    Point place(int row, double at) const;
    Ref<Sprite> add(const char* face, const Ref<Object>& name, int row, double at, Act act);
    void addSmallPage();
    void press(const Ref<Sprite>& key, Act act);
    Ref<Object> name(const char* written);
    Ref<Object> word(const char* key);
    void switchMusic();
    void switchSound();
    bool choiceOffered() const;
    bool pageOffered() const;
    double rowsDown() const;
    void openPage();
    void restorePurchases();

    Scene& scene_;
    const Placing drawn_{scene_};
    Ref<Picture> panel_;
    bool acting_ = false;  // a key springs back, and acts then
    stage::Timer hold_{stage_.schedule};
};
