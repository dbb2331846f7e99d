// Asks whether the player would rate the game, some levels in. Who rates it, or doesn't want to, isn't asked
// again.
#pragma once

#include <functional>

#include "menu/question.h"

struct Scene;

/** The store's own question follows; from now on the game asks no more. */
void rateApp(Scene& scene);

class RateDialog : public View {
  public:
    /** `closed` may end it. */
    RateDialog(Scene& scene, std::function<void()> closed);

    enum { ok, later, never };  // the answers
    Question question;
};
