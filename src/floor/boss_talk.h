// What the boss says: his bubble pops up with a picture, a number or a word, and he makes a face to it.
// What he says last counts; only when he tells of a new level nobody interrupts him.
//
//   scene_.floor->bossAnim->talk->about(Talk::shop);
//   scene_.floor->bossAnim->talk->bills(2);
//
// Every kind of talk is a row of a table. Where the row can't tell everything, it names who adds the rest.
#pragma once

#include "game/purse.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
struct Sight;
struct Progress;
class BossEyes;
class SpeechBubble;

/** What he talks about. */
enum class Talk {
    levelUp,     // of the factory on screen; nothing interrupts him
    upgradeDue,  // there
    tables,      // what they hold, and when they will be full, in turn
    candidates,  // he watches them on the recruit screen
    shop,        // what its page offers
    slogan,
    surprise,  // he caught something that he can't tell yet
    product,
    trophy,  // it can be bought
    buildHint,
    moreBills,
    duck,
    morning,  // under the title, before play begins
    goodProfits,
    connecting,

    // Here he must know more: functions of the same names tell him.
    coins,
    bills,
    hired,
    workerTouched,
    workerUpgraded,
    tablesUpgraded,
    notEnough,
    billRain,
    coinRain,
    blocked,
};

class BossTalk : public View {
  public:
    BossTalk(Scene& scene, const Sight& sight, BossEyes& eyes);

    bool active = false;
    stage::Signal<> began;
    stage::Signal<> ended;

    // What he shall say. He may ignore it: asleep, behind a dialog, or while he talks of a new level.
    void about(Talk kind) { talk(kind, {}); }
    void coins(double came) { talk(Talk::coins, {.amount = came}); }
    void bills(double came) { talk(Talk::bills, {.amount = came}); }
    void hired(int workerType) { talk(Talk::hired, {.workerType = workerType}); }
    void workerTouched(int slot) { talk(Talk::workerTouched, {.slot = slot}); }
    void workerUpgraded(int slot) { talk(Talk::workerUpgraded, {.slot = slot}); }
    /** His products are worth more. */
    void robotUpgraded(int slot) { talk(Talk::workerUpgraded, {.slot = slot, .moreWorth = true}); }
    void tablesUpgraded(double byProducts) { talk(Talk::tablesUpgraded, {.amount = byProducts}); }
    void notEnough(Currency missing) { talk(Talk::notEnough, {.missing = missing}); }
    void billRain(int milliseconds) { talk(Talk::billRain, {.milliseconds = milliseconds}); }
    void coinRain(int milliseconds) { talk(Talk::coinRain, {.milliseconds = milliseconds}); }
    /** By an Incident::Kind. */
    void blocked(int incident) { talk(Talk::blocked, {.incident = incident}); }

    /** What the tab is about, as soon as somebody would listen. */
    void goOnWithTab();

    /** The bubble shrinks and is gone; then he has ended. */
    void hide();
    void hideAfter(int milliseconds);
    /** The bubble is gone at once; he has not ended. */
    void remove();
    /** Something comes to where his bubble is: what he would say until he is asked again is over. */
    void giveWay();
    /** Another tab was chosen: he has nothing more to say, and time to look around. */
    void end();
    /** Before the factory is left. */
    void interruptLevelUp();

  private:
    struct Look;
    static const Look looks[];

    /** What he must know for some of it. */
    struct Values {
        double amount = 0;
        int workerType = 0;
        int slot = 0;
        bool moreWorth = false;
        Currency missing = Currency::coins;
        int milliseconds = 0;
        int incident = 0;
    };

    void talk(Talk kind, const Values& values);
    bool refuses(Talk kind) const;
    void begin(const Look& look);
    Goal bubbleSize(double share) const;
    /** The bubble twitches when there is something new in it; from a smaller size it springs up. */
    void spring(double from = 0.9, double time = 110);
    /** His face is straight again; a little later he comes back to the tab. */
    void calmDownAfter(int milliseconds, int pause);

    // What is in the bubble
    void place(const Ref<Object>& part, Point at);
    void icon(const char* name);
    void item(const Ref<Sprite>& part, const std::string& name, Point at);
    void factoryIcon(const Ref<Sprite>& part, Point at);
    void number(const std::string& written, Point at, Colour tint = stage::white);
    void words(const char* key, Colour tint, Point at, double size = 1);
    void showTables(const std::string& written);
    /** True when he is as good as people get. */
    bool showWorker(int slot);

    // What the talks add to their rows
    void showCoins(const Values& sum);
    void showBills(const Values& bills);
    void welcome(const Values& who);
    void praiseWorker(const Values& who);
    void greetWorker(const Values& who);
    void praiseTables(const Values& room);
    void complain(const Values& money);
    void showDueUpgrade(const Values&);
    void showProduct(const Values&);
    void rainBills(const Values& time) { enjoyRain("bill", time); }
    void rainCoins(const Values& time) { enjoyRain("coin", time); }
    void enjoyRain(const char* of, const Values& time);
    void hintAtBuilding(const Values&);
    void askForBills(const Values&);
    void showBlocker(const Values& blocked);
    void countDucks(const Values&);
    void lookUnderTitle(const Values&);
    void pointUp(const Values&);
    void connect(const Values&);

    // As long as another tab is open
    void thinkOfTables(const Values&);
    void thinkOn();
    void watchCandidates(const Values&);
    void nod();
    void praiseShop(const Values&);
    void glanceAtOffer();
    void pointAtTv();

    // A new level
    void showLevel(const Values&);
    void showSlogan();
    void showNextGoal();
    Progress nextTrophy();
    void showTrophy(const Values&);
    void revealTrophy();

    Scene& scene_;
    const Sight& sight_;
    BossEyes& eyes_;
    SpeechBubble& bubble_;
    stage::Timer next_{stage_.schedule};     // what comes next in this talk
    stage::Timer gesture_{stage_.schedule};  // and with his hands and face
    bool tellsTime_ = false;                 // of his two thoughts about the tables, the next one
    bool nodsDown_ = false;
};
