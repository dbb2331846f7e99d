// The event of the week: a sixth factory with people, prices and goals of its own, whose look comes from the
// event server. For now the room asks the server what time it is.
#pragma once

#include "scene/props.h"

struct Scene;

class Events : public View {
  public:
    explicit Events(Scene& scene);
    ~Events() override;
    /** Makes what must be there once the floor stands. */
    void open();

    /** Asks for the time and for the event of the week. */
    void initEvent();

  private:
    Scene& scene_;
};
