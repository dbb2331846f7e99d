// An event on its way from the server to the phone: its definition and two sheets of pictures. They count
// only together, and only when each is whole: until then there is no event, and what is missing is asked for
// again.
#pragma once

#include <string>

#include "game/event_definition.h"
#include "scene/props.h"

namespace device {
struct HttpAnswer;
}
struct Scene;

class EventFiles : public View {
  public:
    explicit EventFiles(Scene& scene);

    /** An event was announced, has arrived, or is gone: time to see what it is now. */
    stage::Signal<> changed;

    /** Asks the server which event is on. */
    void checkRemoteEventId();
    /** Asks for what the held event lacks. Before the first trophy nobody needs it. */
    void downloadEventFiles();
    /** The first trophy makes events interesting: what was announced before is asked for now. */
    void lookForMissing();
    void deleteAll();
    /** Whether the held event is all there. */
    bool checkEventFiles();

    /** The held event, while it is all there. */
    const EventDefinition& definition() const { return definition_; }
    SheetRef sprite100Sheet;
    SheetRef sprite128Sheet;

  private:
    void announced(const device::HttpAnswer& answer);
    void askAgain();
    void arrived(int event, const std::string& name, int status);
    bool whole(const std::string& name);
    bool read(const std::string& name, const std::string& place);
    void forget();
    void deleteOldEventFiles();
    std::string file(int event, const std::string& name) const;

    Scene& scene_;
    EventDefinition definition_;
    int loaded_ = 0;      // the event that the sheets are of
    int tried_ = 0;       // the last one whose files were asked for
    int underWay_ = 0;    // files that were asked for
    bool asked_ = false;  // which event is on
    int pause_;           // before the next try
    stage::Timer again_{stage_.schedule};
};
