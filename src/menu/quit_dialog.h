// Asks whether to leave, when the back key finds nothing to close.
#pragma once

#include <functional>

#include "scene/props.h"

struct Scene;

class QuitDialog : public View {
  public:
    explicit QuitDialog(Scene& scene);

    bool shown() const;
    void show(std::function<void(bool quit)> answered);
    void close();

  private:
    Scene& scene_;
};
