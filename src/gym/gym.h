// The gym: its door is in the shop. What the player does there is a visit; training goes on while nobody
// looks.
#pragma once

#include <vector>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class Visit;

class Gym : public View {
  public:
    explicit Gym(Scene& scene);
    ~Gym() override;
    /** Opens the door, once the floor stands. */
    void open();
    /** The player sees the door, and may come in. */
    void prepare();

    Visit* visit = nullptr;  // while the player is there

    stage::Signal<const Ref<Group>&, Point>
        billPageMade;                // for the store's packs; around its origin, so large
    stage::Signal<bool> menuWanted;  // it comes, or goes
    stage::Signal<> wayOutWanted;    // the player is shown how to leave

  private:
    std::unique_ptr<View> receive();

    Scene& scene_;
    std::vector<SheetRef> firstPictures_;
};
