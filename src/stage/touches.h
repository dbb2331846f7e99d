// Who hears of which finger, by the rules of touch.h; whether a tap was meant, intent.h knows. Objects and
// listeners may go, fingers may be taken or cancelled, while it is being told.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "stage/geometry.h"
#include "stage/intent.h"
#include "stage/object.h"
#include "stage/touch.h"

namespace stage {

class Touches {
  public:
    /** Asks the objects in `root`. */
    explicit Touches(const Ref<Group>& root) : root_(root) {}

    /** A finger that didn't begin means nothing. */
    void touch(Touch::Phase phase, std::int64_t finger, Point place, std::int64_t time);
    void cancelAll(std::int64_t time);
    /** A finger does something, maybe a moment after it has left. When that opens, closes or changes a
       screen, all others that are down mean nothing any more. */
    void act(const Touch& by, const std::function<void()>& deed, bool caught = false);
    void turnPage() { ++pages_; }
    /** How often one finger has taken what lay under others. */
    int turns() const { return turns_; }

    void hold(const std::shared_ptr<Object>& object, std::int64_t finger);
    void letGo(const Object& object, std::int64_t finger);
    void forget(const Object& object) { intent_.forget(object); }

    /** Who is asked of a finger at this place, until somebody keeps it. From the topmost down. */
    static std::vector<Ref<Object>> under(const Ref<Group>& root, Point place);
    /** The screen that holds this object: it stands in a layer. */
    static const Object* screenOf(const Object& object);
    /** All that listens and lies open: a finger on its middle asks it first. From the lowest up. */
    static std::vector<Ref<Object>> inReach(const Ref<Group>& root);

  private:
    using Objects = Intent::Objects;
    struct Finger {
        Touch touch;  // its latest phase
        std::weak_ptr<Object> holder = {};
        bool drags = false;  // the holder goes along with it
        std::shared_ptr<Tap> tap;
    };

    static std::vector<Bounds> find(const std::shared_ptr<Object>& object, const Transform& above,
                                    const Bounds& area, bool wanted, Listeners& found);
    static Listeners near(const Ref<Group>& root, Point place, double reach = 0);
    static void collect(const std::shared_ptr<Object>& object, Objects& listening);
    static bool ask(Object& object, const Touch& touch);
    Objects screens() const;
    bool tell(Tap& tap, const std::shared_ptr<Object>& object, Touch touch);
    static void cancel(Tap& tap, Touch touch);
    void takeOver(const Touch& by);
    void dismiss(std::int64_t finger, std::int64_t time);
    std::shared_ptr<Object> draggedAmong(const Listeners& open) const;

    const Ref<Group> root_;
    std::map<std::int64_t, Finger> fingers_;
    Intent intent_;
    int pages_ = 0;
    int turns_ = 0;
};

}  // namespace stage
