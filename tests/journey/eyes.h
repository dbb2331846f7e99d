// What somebody sees on the screen: words that he can read, and pictures that he knows. He finds a button by
// what is on it.
#pragma once

#include <string_view>

#include "stage/object.h"

/** The topmost one; nothing when there is none to be seen. */
stage::Ref<stage::Object> writing(const stage::Ref<stage::Object>& where, std::string_view words);
/** `look` is the name of its frame. */
stage::Ref<stage::Object> drawing(const stage::Ref<stage::Object>& where, std::string_view look);
