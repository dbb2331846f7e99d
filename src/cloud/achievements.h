// Who plays, and what they have achieved, as the phone's game network knows it. The player is signed in by
// the phone if it may, and asked at the very first start; whoever says no is asked again only when they want
// something of it.
//
// A milestone is told whenever it may have been reached, until the network's own list has it.
#pragma once

#include <array>

#include "device/game_network.h"
#include "game/achievements.h"
#include "game/game.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class Achievements : public View {
  public:
    explicit Achievements(Scene& scene);

    /** A moment after the floor stands. */
    void open();
    /** Taken up again: long absences end a sign-in. */
    void resume(Seconds away);
    /** On Apple phones: signs in who couldn't be signed in at the start, unless that is under way. */
    void catchUp(bool ask = false);
    void signIn(bool ask);
    /** The network's own screen, or the way to it. */
    void show();
    /** For testers: Apple's network forgets what was achieved. */
    void reset();

    /** Tells those of these that are reached. */
    void check(int first, int last);
    void check(int row) { check(row, row); }
    /** Somebody was hired: in every factory that may be full now. */
    void checkStaff();

    stage::Signal<> changed;   // signed in, or out
    stage::Signal<> signedIn;  // and the list has come, if it does

  private:
    using List = std::optional<std::vector<device::Achievement>>;

    bool offered() const;
    void answer(bool asked, device::SignIn result);
    void load(bool afterSignIn);
    void take(const List& list);
    void checkRow(int row);
    void unlock(int row);
    bool floorFull() const;

    Scene& scene_;
    std::array<bool, numberOfAchievements + 1> completed_{};  // counted from 1
    stage::Timer answerDue_{stage_.schedule};
    stage::Timer opening_{stage_.schedule};
    stage::Timer secondLook_{stage_.schedule};
    stage::Timer music_{stage_.schedule};
};
