// The big boss's office, behind the menu: bonus jobs, the next trophy, and all that were won. A trophy ends
// the round: it is the player's, and saved, before the ceremony begins, and however that ends a new round
// follows, once. The tasks that he sets have a screen of their own.
#pragma once

#include <memory>
#include <vector>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class OfficeScreen;
class ResetDialog;
class Tasks;

class Office : public View {
  public:
    explicit Office(Scene& scene);
    ~Office() override;

    /** The player is in the menu, and may come. */
    void prepare();
    void open();
    void openTasks();
    /** Whatever is open. */
    void close();
    /** The back key closes what is open. */
    void back();
    /** The player has agreed to begin anew: buys the trophy and celebrates it. */
    void showResetAnimation();
    /** Something was counted that a task may pay for. */
    void checkAchievements();

    stage::Signal<> celebrating;
    stage::Signal<> closed;       // and the round goes on
    stage::Signal<> newRoundDue;  // a trophy was bought

    // While they are open
    std::unique_ptr<OfficeScreen> screen;
    std::unique_ptr<ResetDialog> resetDialog;
    std::unique_ptr<Tasks> tasks;

  private:
    void askToBeginAnew();
    void leaveTasks();
    void startJob();

    Scene& scene_;
    std::vector<SheetRef> firstPictures_;
};
