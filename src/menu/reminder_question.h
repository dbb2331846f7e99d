// After a draw: would the player like to know when the next gift is there? Asked until it is answered.
#pragma once

#include <functional>

#include "menu/question.h"
#include "scene/label.h"

struct Scene;

class ReminderQuestion : public View {
  public:
    /** `answered` may end it. */
    ReminderQuestion(Scene& scene, const std::function<void(bool yes)>& answered);

    enum { yes, no };  // the answers
    Question question;

  private:
    const FontTextures sheets_;
};
