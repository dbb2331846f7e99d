// The drinks machine beside the gym's boss. Its lights tell how many drinks this training has had; a tap on
// it offers the next ones. Whoever drinks runs at full speed for the rest of the training.
#pragma once

#include <memory>

#include "gym/drink_dialog.h"

class DrinkMachine : public View {
  public:
    explicit DrinkMachine(Scene& scene);

    Prop<Group> group;
    std::unique_ptr<DrinkDialog> dialog;  // while it is open

    /** They have drunk: the training runs, at full speed. Tells the speed level before. */
    stage::Signal<int> drunk;

    void open();
    void close() { dialog.reset(); }
    /** After the drinks have changed. */
    void refresh();
    /** It leaves with the floor, and comes back with it. */
    void slide(bool in);

  private:
    DrinkDialog::Page page() const;
    void watch();
    void pay();
    void cheer(int speedBefore);

    Scene& scene_;
    DrinkShelf shelf_;
    bool explained_ = false;  // in this visit
};
