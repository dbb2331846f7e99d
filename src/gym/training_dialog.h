// What the player reads about the training: how it begins, how far it has come, and what everybody gets for
// it once its day is over.
#pragma once

#include "scene/label.h"
#include "scene/panel.h"

class TrainingDialog : public View {
  public:
    /** For the training as it is now. Its result has a cross only for who was reading already. */
    TrainingDialog(Scene& scene, bool wasOpen);
    ~TrainingDialog() override;

    Panel panel;
    Ref<Group> mainButton;

    stage::Signal<> closed;
    stage::Signal<> collected;

  private:
    void createTrainer();
    void createResult();
    void createButton(const char* title, bool grey);
    void say(const char* key, double y);
    void write(const std::string& words, Point place, double size = 1);

    Scene& scene_;
    bool ready_ = true;
};
