// The key to the event of the week, in the middle of the status bar: it tells what the event is doing, and
// counts down to its beginning and its end. It stands there while the menu is open, and all the time while
// the event is played.
#pragma once

#include <optional>

#include "game/hold.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "stage/signal.h"

struct Scene;

class EventButton : public View {
  public:
    /** `home` is where it stands as long as nothing else needs it. */
    EventButton(Scene& scene, const Ref<Group>& home);

    stage::Signal<> pressed;

    Ref<Group> group;

    void updateVisibility();
    /** The menu, the status bar, or above everything while somebody explains it. */
    void updateLocation();

  private:
    bool answers() const;
    void write(const char* key);

    Scene& scene_;
    const Placing drawn_{scene_};
    Ref<Group> home_;
    Ref<Sprite> face_;
    Ref<Sprite> tick_;
    Label words_;
    std::optional<Hold> leads_;  // it was pressed, and is about to act
};
