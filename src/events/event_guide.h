// The big boss rises from below and says one thing about events: that one is open, that it starts soon, that
// the game must be updated or a trophy won first, or that he is still connecting. Only one thing at a time;
// who has never played an event is led to it by the hand.
#pragma once

#include <memory>
#include <optional>

#include "floor/pointing_hand.h"
#include "scene/label.h"
#include "scene/lift.h"
#include "scene/props.h"

struct Scene;

class EventGuide : public View {
  public:
    explicit EventGuide(Scene& scene);
    ~EventGuide() override;

    enum class Advice {
        connecting,
        challengeNowOpen,
        updateGameToPlay,
        challengeStartsSoon,
        challengeLocked
    };

    stage::Signal<> gaveUp;    // it took too long to connect
    stage::Signal<> arranged;  // the way to the event button has changed

    /** Once for each event, as soon as nothing else is open. */
    void showEventAvailable();
    /** The event needs a newer game. */
    void showUpdateApp();
    void showConnecting();
    /** The event isn't on yet. */
    void showWaiting();
    /** Events are for who has a trophy. */
    void showLocked();

    bool shown() const { return static_cast<bool>(group_); }
    /** False while a tap must not reach the event button. */
    bool takesTouches() const { return !shown() || touchEnabled_; }
    /** With `keepNews` what he says of an event that is on stays. */
    void remove(bool keepNews = false);
    /** The player was away: whatever he says is soon over. */
    void comeBack();

  private:
    void build(Advice advice);
    void createBubble(double x);
    void slideIn(const Ref<Object>& part, double x);
    void announce(Advice advice);
    bool screenOpen() const;
    void tapped();
    void pointAtTab();
    void pointAtButton();
    void tabChanged(int tab);
    void openStore();
    bool canEnter() const;

    Scene& scene_;
    Ref<Group> group_;
    Ref<Box> shade_;
    Ref<Sprite> boss_;
    Ref<Group> bubble_;
    std::unique_ptr<PointingHand> hand_;
    Advice advice_ = Advice::connecting;
    bool touchEnabled_ = false;
    std::optional<Lift> tab_;  // of the menu: where he points
    stage::Timer retry_{stage_.schedule};
    stage::Timer enableTouch_{stage_.schedule};
    stage::Timer giveUp_{stage_.schedule};
    stage::Timer leaves_{stage_.schedule};
};
