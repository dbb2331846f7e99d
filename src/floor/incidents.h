// What happens to a factory: workers packed in bubble wrap, frozen in ice, or gone with a letter. It
// blocks their tables until the player has tapped it away.
#pragma once

#include <memory>

#include "game/game.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class BubbleWrap;
class IceBlock;
class Envelope;

class Incidents : public View {
  public:
    explicit Incidents(Scene& scene);
    ~Incidents() override;

    // While there is one, in whichever factory
    std::unique_ptr<BubbleWrap> bubbleWrap;
    std::unique_ptr<IceBlock> iceBlock;
    std::unique_ptr<Envelope> envelope;

    /** The floor is blocked: what flies by gives way, and the megaphone may come. */
    stage::Signal<> floorBlocked;
    stage::Signal<> postcardWanted;  // the letter was opened

    /** Shows what blocks the factory on screen, and hides what belongs to another one. */
    void refresh();
    /** Whoever leaves while the megaphone frees the tables, or the last bill flies, leaves them free. */
    void finishSweep();
    /** The last bill has landed. */
    void rewarded(Incident::Kind kind);
    /** The letter lies where somebody has resigned, until its postcard is closed. */
    void checkResignedWorker();
    /** Another game begins: nothing covers its tables but what its own records tell. */
    void clear();

  private:
    template <class Blocker>
    void show(std::unique_ptr<Blocker>& blocker, Incident::Kind kind, bool here);
    void finish(Incident::Kind kind);

    Scene& scene_;
};
