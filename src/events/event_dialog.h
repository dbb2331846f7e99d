// How far the player has come in the event: the level of its factory and what that has brought, the next goal
// and what it will bring. From here the player plays on, or goes back to their own factories. When the event
// is over it shows the result, and the reward waits until it is collected.
#pragma once

#include "events/event_panel.h"

class EventDialog : public EventPanel {
  public:
    explicit EventDialog(Scene& scene);

    stage::Signal<> closing;    // the player stays in the event
    stage::Signal<> leaving;    // back to their own factories
    stage::Signal<> finishing;  // the event is over, and its result has been seen

    /** Shows what the event is now. At the start there is only one way: in. */
    void updateDialogState(bool starting = false);

  private:
    struct Row {
        Ref<Group> group;
        Label title;
        EventLevel level;
        Ref<Text> boxes;
        Ref<Text> bills;
    };

    Row row(std::string_view title);
    void createWays();
    void createCollectButton();
    void close();
    void fillRows();

    Row progress_;
    Row nextGoal_;
    Ref<Group> ways_;  // on into the event, and back
    Ref<Group> collectButton_;
    Label collectText_;
};
