// Asks whether to leave, when the back key finds nothing to close.
#pragma once

#include <functional>

#include "scene/small_dialog.h"

class QuitDialog : public View {
  public:
    explicit QuitDialog(Scene& scene);

    bool shown() const { return dialog_.shown(); }
    /** Answers once, or never when it is closed. After yes it stays until then. */
    void show(std::function<void(bool quit)> answered);
    void close() { dialog_.hide(); }

    Ref<Group> yes;
    Ref<Group> no;

  private:
    void createButton(Ref<Group>& made, const char* face, const char* key, double y, bool quits);
    void answer(bool quits);

    Scene& scene_;
    SmallDialog dialog_;
    std::function<void(bool)> answered_;
    bool open_ = false;  // no answer was given yet
};
