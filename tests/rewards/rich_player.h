// Somebody who has played for weeks: five factories, nine people in each, and a trophy.
#pragma once

#include "floor/floor.h"
#include "game/economy.h"
#include "game/standing.h"
#include "player.h"
#include "rewards/daily_bank.h"
#include "rewards/rewards.h"
#include "scene/game_ads.h"

/** Answers videos as the test says. */
class FakeAds : public GameAds {
  public:
    FakeAds() { videoAdAvailable = true; }
    bool checkAdAvailability() override { return videoAdAvailable; }
    void showVideoAd(VideoWish wish) override { wishes.push_back(std::move(wish)); }
    bool showInterstitialAd() override { return true; }
    void delayedMusicResume() override {}

    std::vector<VideoWish> wishes;
};

class RichPlayer : public Player {
  public:
    explicit RichPlayer(int trophies = 1, const std::string& profile = "android") : Player(profile) {
        wait(loading);
        Game& mine = game();
        mine.achievementProgress[Task::trophies] = trophies;
        openFactories(mine, factoriesPerRound);
        mine.numberOfWorkers = mostWorkers;
        mine.lastIncidentStartTime = static_cast<Seconds>(clock.today());
        mine.bills = 20;
        int type = 0;
        for (int factory = 1; factory <= factoriesPerRound; ++factory) {
            mine.factory[factory].factoryLevel = 15 + factory;
            mine.factory[factory].tableLevel = 12;
            mine.factory[factory].totalMoneyEarned =
                mine.factory[factory].levelMoneyRequirement[15 + factory];
            for (WorkerStats& slot : mine.factory[factory].workerStats)
                slot = {.workerType = ++type, .level = 5};
        }
        restart(0);
    }

    /** Saved, closed, and opened after so many seconds. */
    void restart(std::int64_t secondsLater) {
        close();
        clock.advance(secondsLater * 1000);
        begin();
    }
    /** The phone ends the game without asking it, and the player opens it again. */
    void killAndRestart() {
        handset.reset();
        begin();
    }
    Rewards& rewards() { return *scene().rewards; }

    static constexpr int loading = 6000;
    FakeAds* ads = nullptr;
    bool wantsBank = false;  // else no piggy bank keeps others from flying

  private:
    void begin() {
        start();
        wait(loading);
        auto fake = std::make_unique<FakeAds>();
        ads = fake.get();
        scene().gameAds = std::move(fake);
        if (!wantsBank) rewards().dailyBank.reset();
    }
};
