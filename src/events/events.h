// The event of the week: a sixth factory with people, prices and goals of its own, whose look comes from the
// event server. The player has it for some days; then it stands still, and pays for every 20 levels it
// reached.
//
// The room follows the event from its announcement to its reward: it asks the server, lets the player in and
// out, and opens what there is to tell.
#pragma once

#include <memory>

#include "game/game.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class EventFiles;
class EventDialog;
class EventEarnings;
class EventGuide;

class Events : public View {
  public:
    explicit Events(Scene& scene);
    ~Events() override;
    /** Makes what must be there once the floor stands. */
    void open();

    /** What the event is, or whether it can be reached, has changed: the menu's event button shows it. */
    stage::Signal<> stateChanged;
    /** Its place may have changed, too: over a dialog, or where a hand points at it. */
    stage::Signal<> buttonMoves;
    /** The event's factory has its pictures: who shows something of it makes that anew. */
    stage::Signal<> dressed;
    /** The event has just ended, on screen or unseen. */
    stage::Signal<> completed;
    /** Products for the collection. They must be the player's when the call returns; then the game is saved.
     */
    stage::Signal<int> giftBoxesEarned;

    /** Asks for the time and for the event of the week. */
    void initEvent();
    /** Another game begins: whatever is known of events was the last one's. */
    void forget();
    /** Decides what the event is now, and does what follows from it. */
    void checkEventState();

    /** The menu's event button: into the event, or its dialog open and shut. */
    void eventButtonPressed();
    bool enterEvent();
    void backToFactories();

    /** At the `start` there is only one way: in. */
    void showEventDialog(bool start = false);
    void closeEventDialog();
    /** What the event's tables hold; without `force` only when there is something. */
    void showProfitsUI(bool force = false);
    void removeProfitsUI();
    /** The back key closes what is open, unless it holds a reward. */
    void back();
    /** The reward is paid, and the event makes room for the next. */
    void finishEvent();

    /** The player has come back to its factory, which waits for the server's time. */
    void connect();
    /** It never came. */
    stage::Signal<> serverSilent;
    /** The factory has caught up: here is its result, or what it made in such a time. */
    void tellNews(Seconds away);

    std::unique_ptr<EventGuide> guide;

  private:
    void lookForEvent();
    void bookWork();
    bool busy() const;
    void welcome();
    void dress();
    void follow();
    void complete();
    void standStill();
    void harvestLast();
    void doubleLast();
    void factoryEntered();
    void collectProfits();
    void watchVideo();
    void settleVideo();
    void rewardVideoAd();
    void leave();
    void clearAway();

    Scene& scene_;
    std::unique_ptr<EventFiles> files_;
    std::unique_ptr<EventDialog> dialog_;
    std::unique_ptr<EventEarnings> earnings_;
    stage::Timer videoDoubt_{stage_.schedule};
    double lastHarvest_ = 0;  // coins that its end brought, paid once
};
