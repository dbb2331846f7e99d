// The big boss's office, behind the menu: bonus jobs, the next trophy, and all that were won. A trophy ends
// the round: it is the player's, and saved, before the ceremony begins, and however that ends a new round
// follows, once.
#pragma once

#include <memory>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class OfficeScreen;

class Office : public View {
  public:
    explicit Office(Scene& scene);
    ~Office() override;

    void open();
    void close();
    /** The back key. False when the office isn't open. */
    bool back();
    /** The phone was away. After a long time the player sees first what has piled up. */
    void comeBack(bool late);
    /** The player has agreed to begin anew: buys the trophy and celebrates it. */
    void showResetAnimation();

    stage::Signal<> trophyWanted;  // the player must agree first
    stage::Signal<> celebrating;
    stage::Signal<> closing;      // what lies over the office goes, too
    stage::Signal<> closed;       // and the round goes on
    stage::Signal<> newRoundDue;  // a trophy was bought

    std::unique_ptr<OfficeScreen> screen;  // while it is open

  private:
    void startJob();

    Scene& scene_;
};
