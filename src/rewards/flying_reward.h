// Now and then something with wings flies over the floor: a bill, a present, a bag of coins, a duck. A tap
// catches it, the boss is pleased, and it brings what it carries. Nobody is disturbed by it: while the player
// is busy with something else, it waits.
#pragma once

#include <array>
#include <optional>

#include "game/flyers.h"
#include "game/hold.h"
#include "rewards/wings.h"
#include "scene/props.h"
#include "scene/underway.h"
#include "stage/signal.h"

struct Scene;

struct FlightWish {
    std::optional<Flyer> flyer = {};
    bool force = false;  // takes the place of what flies now
};

class FlyingReward : public View {
  public:
    explicit FlyingReward(Scene& scene);

    Ref<Group> layer;     // over the floor; it goes with it
    Ref<Group> group;     // what flies
    bool active = false;  // it can be caught
    /** What flies, or flew last. */
    Flyer flyer() const { return flyer_; }
    /** It without its wings. */
    const Ref<Object>& body() const { return bodies_[static_cast<std::size_t>(flyer_)]; }

    /** A present was caught and is still popping: its dialog opens. */
    stage::Signal<Flyer> presentCaught;
    /** One thing for the collection. */
    stage::Signal<> productBoxCaught;
    /** So many were caught until now. */
    stage::Signal<int> caught;

    enum class Pause { usual, shorter };
    void startAppearCountdown(Pause pause = Pause::usual);
    /** What a new player gets, whatever the odds: once a bill, once a gift box with music in it. */
    void promise(Flyer first);

    /** False when something holds it back; then it tries again by itself. */
    bool appear(const FlightWish& wish = {});
    /** Ends the flight, and answers the seconds that were left of it. */
    double disappear();
    /** What was caught lands at once: the player leaves. */
    void settle();
    /** The megaphone comes at once when it can help. */
    void bringMegaphone();

    /** What the last gift box holds. */
    PowerUp gift = PowerUp::speed;

  private:
    enum class Gate { open, usual, shorter };  // how long it waits until it tries again

    Gate gate(const FlightWish& wish) const;
    bool floorTaken(const FlightWish& wish) const;
    int staffedTables() const;
    int drawPause(Pause pause);
    bool giftBoxDue() const;
    Flyer choose(const FlightWish& wish);
    void dress(Flyer flyer);
    void takeOff();
    void flyOn();
    void stop();
    /** Under what covers the floor it flies on, unseen. */
    void hideWhereCovered();

    bool onTouch(const Touch& touch);
    void pay();
    void pop();
    void react();
    void flyTo(const Ref<Sprite>& at);
    void land();
    void useMegaphone();
    void leaveFactory();
    void enterFactory();

    Scene& scene_;
    Wings wings_{stage_};
    std::array<Ref<Object>, static_cast<std::size_t>(Flyer::end)> bodies_;
    Flyer flyer_ = Flyer::bill;
    double sum_ = 0;  // what it brings
    std::optional<Underway> underway_;
    std::optional<Hold> catching_;              // until it has landed; nothing else opens
    std::array<std::optional<Flyer>, 7> left_;  // in which factory something was left behind
    std::optional<Flyer> promised_;
    bool forceGiftBox_ = false;
    std::optional<Seconds> giftBoxShownTime_;
    Tween flight_;
    Tween fade_;
    stage::Timer appears_{stage_.schedule};
    stage::Timer lives_{stage_.schedule};
};
