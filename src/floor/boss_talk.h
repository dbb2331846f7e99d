// What the boss says: his bubble pops up with a picture, a number or a word, and he makes a face to it.
// What he says last counts; only when he tells of a new level nobody interrupts him.
//
// Every kind of talk is a row of a table. Where the row can't tell everything, it names who adds the rest.
#pragma once

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
struct Sight;
struct Progress;
class BossEyes;
class SpeechBubble;

class BossTalk : public View {
  public:
    struct Values {
        double first = 0;
        double second = 0;
        double third = 0;
    };

    BossTalk(Scene& scene, const Sight& sight, BossEyes& eyes);

    bool active = false;
    stage::Signal<> began;
    stage::Signal<> ended;

    void talk(int kind, const Values& values);
    /** The bubble shrinks and is gone; then he has ended. */
    void hide();
    void hideAfter(int milliseconds);
    /** The bubble is gone at once; he has not ended. */
    void remove();
    void interruptLevelUp();

  private:
    struct Look;
    static const Look looks[];

    bool refuses(int kind) const;
    void begin(const Look& look);
    Goal bubbleSize(double share) const;
    /** The bubble twitches when there is something new in it; from a smaller size it springs up. */
    void spring(double from = 0.9, double time = 110);
    /** What the tab is about, as soon as somebody would listen. */
    void goOnWithTab();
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
    void welcome(const Values& type);
    void praiseWorker(const Values& slot);
    void greetWorker(const Values& slot);
    void praiseTables(const Values& room);
    void complain(const Values& money);
    void showDueUpgrade(const Values&);
    void showProduct(const Values&);
    void rainBills(const Values& time) { enjoyRain("bill", time); }
    void rainCoins(const Values& time) { enjoyRain("coin", time); }
    void enjoyRain(const char* of, const Values& time);
    void hintAtBuilding(const Values&);
    void askForBills(const Values&);
    void showBlocker(const Values& kind);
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
