// What the player can read: letters, a line for each text.
#pragma once

#include <string>

#include "stage/object.h"

inline std::string lettersIn(const stage::Object& part) {
    if (!part.visible) return {};
    if (const auto* text = dynamic_cast<const stage::Text*>(&part)) return text->letters() + "\n";
    std::string all;
    if (const auto* group = dynamic_cast<const stage::Group*>(&part))
        for (int i = 1; i <= group->count(); ++i) all += lettersIn(*group->child(i));
    return all;
}
