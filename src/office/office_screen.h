// The office as the player sees it: the big boss at his desk between his poster and his safe, and three tabs
// that bring up a bonus job, the next trophy, or the trophies won.
#pragma once

#include <array>
#include <memory>

#include "game/trophy.h"
#include "office/room.h"
#include "scene/label.h"
#include "scene/title_screen.h"

class BigBoss;
class Ceremony;
class FactoryCards;
class JobPoster;
class TrophyStand;
class Vault;

class OfficeScreen : public View {
  public:
    explicit OfficeScreen(Scene& scene);
    ~OfficeScreen() override;

    TitleScreen screen;
    const TrophyGoal goal;  // judged once, when the player comes in

    stage::Signal<> closeWanted;
    stage::Signal<> jobWanted;
    stage::Signal<> trophyWanted;
    stage::Signal<> ceremonyOver;

    void beginCeremony();
    double tabsTop() const { return room_.screenFoot; }
    bool celebrating() const { return ceremony_ != nullptr; }
    bool showsJobs() const { return selected_ == jobs; }
    bool showsTrophies() const { return selected_ == vault; }

  private:
    enum Tab { jobs = 1, trophy, vault };
    void furnish();
    void createTabs();
    void listenToTabs();
    void press(const Ref<Object>& object, stage::Press how, Tab tab);
    void updateTabFrames();
    void springVaultTab();
    void select(Tab tab);
    void showJobs();
    void showTrophy();
    void showVault();
    void showCredits();
    bool answers() const;
    bool jobsRefused() const;

    Scene& scene_;
    const FontTextures sheets_{scene_, "bigBoss"};
    const int trophies_;
    Room room_;
    std::unique_ptr<Vault> vault_;
    std::unique_ptr<JobPoster> poster_;
    std::unique_ptr<BigBoss> boss_;
    std::unique_ptr<TrophyStand> stand_;
    std::unique_ptr<FactoryCards> cards_;
    std::unique_ptr<Ceremony> ceremony_;
    Ref<Group> tabBar_;
    std::array<Ref<Sprite>, 4> tabs_;  // counted from 1
    Tab selected_ = trophy;
    Ref<Group> credits_;
};
