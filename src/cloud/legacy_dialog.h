// Offers to bring the game along from an older app on the same phone. That app is asked to hand it over;
// until it does, the player may ask again, or leave it.
#pragma once

#include "scene/panel.h"

struct Scene;

class LegacyDialog : public View {
  public:
    explicit LegacyDialog(Scene& scene);

    void show();
    /** It stays built, and may be shown again. */
    void close();
    bool shown() const { return panel.shown(); }
    /** The game is here: a tick instead of the questions, and a moment later the dialog is gone. */
    void showCompletion();

    Panel panel;
    Ref<Sprite> okButton;
    Ref<Sprite> checkMark;

  private:
    void createWords();
    void askForGame();
    void showQuestion(bool shown);

    Scene& scene_;
    Label question_;
    Label hint_;
    Label ok_;
    stage::Timer wayOut_{stage_.schedule};
    stage::Timer busyEnd_{stage_.schedule};
    stage::Timer end_{stage_.schedule};
};
