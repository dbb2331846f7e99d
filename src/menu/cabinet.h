// The fourth tab: a cabinet whose keys lead to all that isn't work, from the tasks to the big boss. The gift
// of the day rocks on its top shelf until it is opened; then its key in the status bar counts down to the
// next.
#pragma once

#include <array>
#include <optional>

#include "game/hold.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "stage/signal.h"

struct Scene;

class Cabinet : public View {
  public:
    enum Key { tasks = 1, collection, factories, settings, achievements, bigBoss };

    explicit Cabinet(Scene& scene);

    stage::Signal<Key> pressed;
    stage::Signal<> giftPressed;
    stage::Signal<> backPressed;  // out of the event's factory or of the gym

    Ref<Group> group;
    std::array<Ref<Group>, 7> keys;  // as above
    Ref<Group> gift;                 // on its shelf
    Ref<Group> back;

    /** Puts everything right for this moment; the cabinet itself is shown by who knows what lies over it. */
    void refresh();
    /** The gift rocks while it is seen. */
    void rock();

  private:
    void createKey(Key key, std::string_view face, std::string_view word);
    void createGift();
    void createBack();
    void createDecorations();
    Point place(int row, double column) const;
    void write(const Label& word, Point key);
    void stand(const Ref<Group>& thing, double foot) const;
    void lead(const Ref<Group>& key, Press press, Act on);
    void showKey(Key key, bool shown);
    void refreshGift();

    Scene& scene_;
    Ref<Group> leads_;  // the key that was pressed last, until it acts
    std::optional<Hold> leaving_;
    const Placing drawn_{scene_};
    Ref<Picture> wall_;
    std::array<Ref<Sprite>, 4> between_;  // what decorates each row
    std::array<Ref<Sprite>, 7> faces_;
    std::array<Label, 7> words_;
    std::array<Ref<Sprite>, 7> badges_;
    Ref<Sprite> giftKey_;
    Ref<Picture> box_;
    Tween rocking_;
    Label backWord_;
};
