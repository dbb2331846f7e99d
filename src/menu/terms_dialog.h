// The terms that a player accepts: before the first game, or else before the first purchase. There is no way
// round them.
#pragma once

#include <functional>

#include "scene/small_dialog.h"

class TermsDialog : public View {
  public:
    /** `accepted` is called once, when the dialog is gone. */
    explicit TermsDialog(Scene& scene, std::function<void()> accepted = {});

    bool shown() const { return dialog_.shown(); }
    /** What the button does; then the dialog is gone. */
    void accept();

    Ref<Group> ok;
    Ref<Group> link;  // to the page where the terms stand

  private:
    void createWords();
    void createLink();
    void createButton();
    void turnFloor();
    void openTerms();

    Scene& scene_;
    SmallDialog dialog_;
    std::function<void()> accepted_;
    bool opensTerms_ = false;
};
