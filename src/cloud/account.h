// The copy of the game that the player's account keeps, as far as this phone knows it. What is known changes
// only by an answer that somebody takes: a copy that couldn't be written, or read, leaves everything as it
// was.
#pragma once

#include "device/cloud.h"
#include "game/game.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class Account : public View {
  public:
    explicit Account(Scene& scene);

    /** On Apple phones: asks for it, unless that is under way. On others the player signs in. */
    void connect();
    /** Back from an absence, in which an answer may have been lost. */
    void resume(Seconds away);
    bool connected() const;
    stage::Signal<> opened;
    stage::Signal<> outOfReach;  // for now

    enum class Copy {
        unknown,
        none,
        there,
        unreadable  // perhaps there is one: nobody overwrites it without being told
    };
    Copy copy() const;

    using Answered = device::Cloud::Answered;
    void read(Answered answered);
    /** Lets the player pick one of several. */
    void pick(Answered answered);
    /** Hands over the game as it is now. */
    void write(Answered answered);
    /** From now on this is what the account holds. */
    void take(const device::CloudAnswer& answer);
    /** The player has a fresh copy: for a while none is made unasked. */
    void noteWritten();
    /** Somebody else may be signed in, or another copy be meant: until an answer comes, nothing is known. */
    void forget();

    /** Unasked: only where the copy gives way, or where there is none. */
    void refresh();
    stage::Signal<const device::CloudAnswer&> refreshed;  // with this copy

  private:
    Scene& scene_;
    bool unreadable_ = false;
    int attempts_ = 0;
    int holders_ = 0;  // who may have been signed in, one after another
    stage::Timer answerDue_{stage_.schedule};
};
