// The pointing hand that shows a beginner what to tap, and the slogan of the first start.
#pragma once

#include "scene/props.h"

struct Scene;

class Tutorials : public View {
  public:
    explicit Tutorials(Scene& scene);

    Ref<Sprite> hand;

    void showTutorial();
    void showSwipeTutorial();
    void removeTutorials();
    void showAutoClickerTutorial();
    void removeAutoClickerTutorial();
    void showStartLogo();
    /** Shows the terms when they are due. */
    void checkEula(bool forceShow, bool firstStart);

  private:
    Scene& scene_;
};
