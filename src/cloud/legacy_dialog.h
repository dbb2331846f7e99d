// Offers to bring the game along from an older app on the same phone. That app is asked to hand it over;
// until it does, the player may ask again, or leave it.
#pragma once

#include <optional>
#include <string>

#include "scene/panel.h"

struct Scene;

class LegacyDialog : public View {
  public:
    explicit LegacyDialog(Scene& scene);

    void show();
    /** It stays built, and may be shown again. */
    void close();
    bool shown() const { return panel.shown(); }
    /** The game that the older app hands over by this address. Nothing unless it was asked: no other app may
        replace the player's game. */
    std::optional<std::string> answerIn(const std::string& url) const;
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
    bool asked_ = false;
    Label question_;
    Label hint_;
    Label ok_;
    stage::Timer wayOut_{stage_.schedule};
    stage::Timer busyEnd_{stage_.schedule};
    stage::Timer end_{stage_.schedule};
};
