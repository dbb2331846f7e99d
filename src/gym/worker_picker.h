// Who shall run on this treadmill? Whoever is chosen stands on it and looks about, and the player reads how
// far anybody can be trained.
#pragma once

#include "floor/idle_figure.h"
#include "gym/runner_cards.h"
#include "scene/label.h"

class WorkerPicker : public View {
  public:
    /** Opens for one treadmill, with whoever runs there. */
    WorkerPicker(Scene& scene, int treadmill);

    Ref<Group> group;
    Prop<Group> selectButton;
    Prop<Sprite> cancelButton;
    std::unique_ptr<RunnerCards> cards;
    Ref<Text> name;

    stage::Signal<int> selected;  // who; the picker may go
    stage::Signal<> cancelled;

    int chosen() const { return chosen_; }

  private:
    struct Places;
    void createStrip(const Places& places);
    void createCap(Point place);
    void createButtons(const Places& places);
    void choose(int workerType);
    void pressSelect();

    Scene& scene_;
    int chosen_ = 0;
    std::unique_ptr<IdleFigure> figure_;
    Prop<Text> cap_;
    Ref<Sprite> selectFace_;
    Ref<Picture> namePlate_;
};
