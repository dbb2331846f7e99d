// Who hears of which finger, by the rules of touch.h. Objects and listeners may go, fingers may be taken or
// cancelled, while it is being told.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "stage/geometry.h"
#include "stage/object.h"
#include "stage/touch.h"

namespace stage {

class Touches {
  public:
    /** Asks the objects in `root`. A finger that didn't begin means nothing. */
    void touch(const Ref<Group>& root, Touch::Phase phase, std::int64_t finger, Point place,
               std::int64_t time);
    void cancelAll(const Ref<Group>& root, std::int64_t time);
    /** A finger does something, maybe a moment after it has left. When that opens, closes or changes a
       screen, all others that are down mean nothing any more, and whatever is tapped next is meant for what
       is seen; but not when that came by chance, by a catch or a tap that went astray while he taps on: then
       nobody can touch what has opened until he can have seen it. */
    void act(const Ref<Group>& root, const Touch& by, const std::function<void()>& deed);
    void turnPage() { ++pages_; }
    /** How often one finger has taken what lay under others. */
    int turns() const { return turns_; }

    void hold(const std::shared_ptr<Object>& object, std::int64_t finger);
    void letGo(const Object& object, std::int64_t finger);
    void forget(const Object& object);

    /** Who is asked of a finger at this place, until somebody keeps it. From the topmost down. */
    static std::vector<Ref<Object>> under(const Ref<Group>& root, Point place);
    /** The screen that holds this object: it stands in a layer. */
    static const Object* screenOf(const Object& object);
    /** All that listens and lies open: a finger on its middle asks it first. From the lowest up. */
    static std::vector<Ref<Object>> inReach(const Ref<Group>& root);

  private:
    using Objects = std::vector<std::shared_ptr<Object>>;
    /** Who listens near a place, and where exactly. */
    struct Listener {
        std::weak_ptr<Object> object;
        std::vector<Bounds> areas;
        bool passes = false;  // it has heard of the tap, and left it to what lies beneath

        bool covers(Point place, double give = 0) const;
    };
    using Listeners = std::vector<Listener>;  // from the topmost down

    /** What lay open where a finger has tapped: its next taps there are meant for that. */
    struct Tap {
        Listeners open;
        Point place = {};
        double reach = 0;  // how far astray its next ones may go
        std::int64_t ended = 0;
        std::int64_t repeated = 0;                     // when the latest tap came that was meant for the same
        std::vector<std::weak_ptr<Object>> told = {};  // who has heard of the finger, and not of its end

        void heard(const std::shared_ptr<Object>& object, const Touch& touch, bool kept);
        bool reaches(const Listeners& now, Point at) const;
    };
    struct Finger {
        Touch touch;  // its latest phase
        std::weak_ptr<Object> holder = {};
        bool drags = false;  // the holder goes along with it
        std::shared_ptr<Tap> tap;
    };

    static std::vector<Bounds> find(const std::shared_ptr<Object>& object, const Transform& above,
                                    const Bounds& area, bool wanted, Listeners& found);
    static Listeners near(const Ref<Group>& root, Point place, double reach = 0);
    static std::shared_ptr<Object> asked(const Listeners& open, Point place);
    static void collect(const std::shared_ptr<Object>& object, Objects& listening);
    static bool ask(Object& object, const Touch& touch);
    static Objects screens(const Ref<Group>& root);
    static bool tell(Tap& tap, const std::shared_ptr<Object>& object, const Touch& touch);
    static void cancel(Tap& tap, Touch touch);
    void takeOver(const Ref<Group>& root, const Touch& by);
    void dismiss(const Ref<Group>& root, std::int64_t finger, std::int64_t time);
    bool dragged(const Listeners& open) const;
    bool hasty(const Listeners& open, Point place, std::int64_t time);
    bool astray(const Listeners& open, Point place, double width) const;
    bool unseen(const Listeners& open, Point place, std::int64_t time);

    std::map<std::int64_t, Finger> fingers_;
    std::vector<std::shared_ptr<Tap>> taps_;  // of the last moments
    int pages_ = 0;
    int turns_ = 0;
    bool caught_ = false;      // by the latest deed
    Objects surprises_;        // screens that were opened by chance
    std::int64_t seenBy_ = 0;  // whoever makes no pause knows them by then
    std::int64_t latest_ = 0;  // when a finger has last come
};

}  // namespace stage
