// Asks whether to leave, when the back key finds nothing to close.
#pragma once

#include <functional>

#include "menu/question.h"

class QuitDialog : public View {
  public:
    explicit QuitDialog(Scene& scene);

    bool shown() const { return question_.shown(); }
    /** Answers once, or never when it is closed. After yes it stays until then. */
    void show(std::function<void(bool quit)> answered);
    void close() { question_.hide(); }

  private:
    void answer(bool quits);

    Question question_;
    std::function<void(bool)> answered_;

  public:
    const Ref<Group> yes = question_.answers[0];
    const Ref<Group> no = question_.answers[1];
};
