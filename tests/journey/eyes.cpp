/*
 * Searches the tree of displayed objects for a text or a sprite that can be seen. Both searches
 * share one walk and differ only in the test they apply to a leaf.
 */
#include "eyes.h"

using stage::Object;
using stage::Ref;

namespace {

template <class Known>
Ref<Object> topmost(const Ref<Object>& thing, const Known& known) {
    // A hidden group hides all within it.
    if (!thing->visible || thing->alpha <= 0) return {};
    const auto* group = dynamic_cast<const stage::Group*>(&*thing);
    if (!group) return known(*thing) ? thing : Ref<Object>();
    // Children count from 1, and later ones lie on top, hence backwards.
    for (int i = group->count(); i > 0; --i)
        if (const auto found = topmost(group->child(i), known)) return found;
    return {};
}

}  // namespace

Ref<Object> writing(const Ref<Object>& where, std::string_view words) {
    return topmost(where, [words](const Object& object) {
        const auto* text = dynamic_cast<const stage::Text*>(&object);
        return text && text->letters() == words;
    });
}

Ref<Object> drawing(const Ref<Object>& where, std::string_view look) {
    return topmost(where, [look](const Object& object) {
        const auto* sprite = dynamic_cast<const stage::Sprite*>(&object);
        return sprite && sprite->name() == look;
    });
}
