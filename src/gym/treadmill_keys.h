// The gym's second tab: a key for each treadmill. It shows who runs there, or a plus, and leads to everybody
// who could; while a training runs nobody gets off.
#pragma once

#include <memory>

#include "floor/face.h"
#include "game/list.h"
#include "stage/signal.h"

struct Scene;
class WorkerPicker;

class TreadmillKeys : public View {
  public:
    /** Hidden at first. */
    explicit TreadmillKeys(Scene& scene);

    struct Key {
        Prop<Group> group;
        Ref<Sprite> face;
        Ref<Picture> plus;
        Face head;
    };
    List<Key> keys;                        // by treadmill, from 1
    std::unique_ptr<WorkerPicker> picker;  // while somebody is being chosen

    stage::Signal<> notBought;
    stage::Signal<> trainingRuns;
    stage::Signal<bool> picking;  // the picker has come, or gone

    void show();
    void hide();
    /** Nobody is chosen. */
    void closePicker();

  private:
    void createKey(int place);
    void dress(int place);
    void press(int place);
    void pick(int place);
    void put(int place, int workerType);

    Scene& scene_;
    Ref<Group> group_;
};
