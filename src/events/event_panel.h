// What the event's two dialogs have in common: a rosy panel under the event's headline, and buttons of which
// only one can be pressed at a time.
#pragma once

#include <functional>

#include "game/hold.h"
#include "scene/panel.h"

class EventPanel : public Panel {
  public:
    EventPanel(Scene& scene, const PanelLook& look, double headlineY, const Ref<Group>& layer = {});

    void toFront() const { group->toFront(); }

  protected:
    // Parts of the panel, placed in the units in which it is drawn
    Ref<Sprite> icon(const Ref<Group>& parent, const Frames& frames, std::string_view name, Point at,
                     double size = 1) const;
    Label words(const Ref<Group>& parent, std::string_view key, Point at, double width) const;
    Ref<Text> number(const Ref<Group>& parent, Point at, Colour tint = stage::white) const;
    /** The wide button of a dialog. */
    Ref<Sprite> wideKey(const Ref<Group>& parent) const;
    /** Letters that are too wide for their place get smaller. */
    void fit(const Ref<Object>& letters, double width) const;

    /** While one springs back to act, all others wait. */
    void press(const Ref<Object>& part, std::function<bool()> ready, std::function<void()> act);

    Scene& scene_;
    const FontTextures sheets_{scene_, "event"};
    const Hold held_;
    Ref<Picture> headline_;
    bool actionStarted_ = false;
};

/** A factory with its level on a bar, and a sign that calls for its upgrade. */
class EventLevel {
  public:
    EventLevel() = default;
    EventLevel(Scene& scene, const Ref<Group>& parent, Point factory, Point bar, double barSize);

    struct Look {
        int level = 1;
        double share = 1;             // of the bar that is full
        const char* mark = "";        // "lightning", "check"
        const char* fill = "yellow";  // "green" at the very end
    };
    void show(const Look& look);

  private:
    Ref<Sprite> mark_;
    Ref<Sprite> fill_;
    Ref<Text> level_;
    Rest whole_;  // the bar when it is full
    Point lightning_;
    Point check_;
};

/** Where the event's factory stands. */
EventLevel::Look eventLevelLook(const Game& game);
