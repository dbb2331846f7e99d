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

    void hold(const std::shared_ptr<Object>& object, std::int64_t finger);
    void letGo(const Object& object, std::int64_t finger);

    /** Who is asked of a finger at this place, until somebody keeps it. From the topmost down. */
    static std::vector<Ref<Object>> under(const Ref<Group>& root, Point place);
    /** All that listens and lies open: a finger on its middle asks it first. From the lowest up. */
    static std::vector<Ref<Object>> inReach(const Ref<Group>& root);

  private:
    struct Finger {
        Touch touch;  // its latest phase
        std::weak_ptr<Object> holder;
    };
    using Objects = std::vector<std::shared_ptr<Object>>;

    static bool find(const std::shared_ptr<Object>& object, const Transform& above, Point place, bool wanted,
                     Objects& found);
    static void collect(const std::shared_ptr<Object>& object, Objects& listening);
    static bool ask(Object& object, const Touch& touch);

    std::map<std::int64_t, Finger> fingers_;
};

}  // namespace stage
