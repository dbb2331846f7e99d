// The terms that a player accepts before the first game.
#pragma once

#include <functional>

#include "scene/props.h"

struct Scene;

class TermsDialog : public View {
  public:
    /** `accepted` is called once; without it the dialog only goes away. */
    TermsDialog(Scene& scene, std::function<void()> accepted);

    bool shown() const;

  private:
    Scene& scene_;
};
