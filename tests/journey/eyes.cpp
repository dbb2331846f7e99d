#include "eyes.h"

using stage::Object;
using stage::Ref;

namespace {

template <class Known>
Ref<Object> topmost(const stage::Group& group, const Known& known) {
    for (int i = group.count(); i > 0; --i) {
        const Ref<Object> child = group.child(i);
        if (!child->visible || child->alpha <= 0) continue;
        if (const auto* inner = dynamic_cast<const stage::Group*>(&*child)) {
            if (const auto found = topmost(*inner, known)) return found;
        } else if (known(*child)) {
            return child;
        }
    }
    return {};
}

}  // namespace

Ref<Object> writing(const Ref<stage::Group>& screen, std::string_view words) {
    return topmost(*screen, [words](const Object& object) {
        const auto* text = dynamic_cast<const stage::Text*>(&object);
        return text && text->letters() == words;
    });
}

Ref<Object> drawing(const Ref<stage::Group>& screen, std::string_view look) {
    return topmost(*screen, [look](const Object& object) {
        const auto* sprite = dynamic_cast<const stage::Sprite*>(&object);
        return sprite && sprite->name() == look;
    });
}
