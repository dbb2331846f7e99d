// The menu's room: what the player settles with the game itself. For now the terms and the farewell.
#pragma once

#include <functional>
#include <memory>

#include "scene/props.h"

struct Scene;
class TermsDialog;
class QuitDialog;

class Menu : public View {
  public:
    explicit Menu(Scene& scene);
    ~Menu() override;
    /** Makes what must be there once the floor stands. */
    void open();

    /** Shows the terms when they are due. */
    void checkEula(bool forceShow);
    /** On a first start nothing goes on before they are accepted. */
    void showTerms(std::function<void()> accepted);

    std::unique_ptr<TermsDialog> termsDialog;
    std::unique_ptr<QuitDialog> quitDialog;  // where there is a back key

  private:
    Scene& scene_;
};
