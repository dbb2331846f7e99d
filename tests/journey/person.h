// Somebody who means it, and plays the whole game with a person's plain habits: taps now and then, takes what
// was made, hires, buys the cheapest thing that helps, and puts the phone away again. All of it by touches
// alone. The state is the screen to him: he looks at it, and never changes it.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "diary.h"
#include "eyes.h"
#include "game/shop_rows.h"
#include "player.h"

class Person {
  public:
    /** Gets the game at seven in the evening. */
    explicit Person(const std::string& phone = "android");

    /** Plays so long, or until something has happened. */
    void play(double minutes, const std::string& until = {});
    /** The rest of the night, a look in the morning, one at noon, and a while in the evening. */
    void liveADay();

    Diary diary;
    std::vector<std::string> complaints;  // what he wanted and didn't get

  private:
    using Thing = stage::Ref<stage::Object>;

    Game& game() { return player_.game(); }
    Scene& scene() { return player_.scene(); }
    Factory& here() { return game().factory[game().currentFactory]; }
    Seconds now() const { return static_cast<Seconds>(player_.clock.today()); }
    Ref<Group> screen() { return player_.handset->stage.root(); }

    // His hands
    void wait(std::int64_t milliseconds);
    void tapAt(double x, double y, int pause);
    /** False when he doesn't see it. */
    bool tap(const Thing& thing, int pause = 300);
    bool tapWord(std::string_view key, int pause = 300);
    /** Moves a list until he sees the thing. */
    void scrollTo(const Thing& thing, const Thing& window);
    void drag(double fromY, double toY);
    void openTab(int tab);
    void goTo(int factory);
    void leaveUntil(int hour);
    void noteDown();
    void complain(const std::string& about);

    // What comes up by itself
    void answerAll();
    bool answer();
    void collectEarnings();
    void openPresent();
    void breakPiggyBank();
    void unpackCollection();
    void closeEventDialog();

    // On the floor
    void workOn();
    void followHand();
    void tapFloor(int times);
    void catchWhatFlies();
    void wakeSleepers();
    void harvest();
    void lookAfterFloor();
    void freeTables();
    void finishPowerUp();
    void goRound();

    // Money
    struct Wish {
        double price;
        std::function<void()> buy;
    };
    void spend();
    std::optional<Wish> nextWish();
    std::optional<Wish> cheapestHere();
    int belongings();
    bool buy(const Wish& wish);
    void hire(int table);
    void train(int table);
    void buyTables();
    void buyInShop(Upgrade upgrade);
    void spendBills();

    // Now and then
    void lookAround();
    void lookIntoMenu();
    void drawGift();
    void collectTasks();
    void visitBigBoss();
    void watchVideos();
    void chooseEmployee();
    void giveMedal();
    void letItRain();
    void startMachines();
    void visitEvent();
    void leaveEvent();

    Player player_;
    std::int64_t firstDay_ = 0;
    std::int64_t played_ = 0;     // milliseconds
    std::int64_t harvested_ = 0;  // when he last did
};
