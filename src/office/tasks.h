// The tasks behind the menu's first key: a list of seven, with bills for every goal that was reached. They
// are the player's as soon as a tick was pressed, whatever becomes of the screen.
#pragma once

#include <memory>
#include <vector>

#include "office/task_row.h"
#include "scene/scroll_list.h"
#include "scene/title_screen.h"
#include "scene/underway.h"

class Tasks : public View {
  public:
    explicit Tasks(Scene& scene);

    TitleScreen screen;
    ScrollList list;
    std::vector<std::unique_ptr<TaskRow>> rows;
    bool rewardsCollectedAtThisView = false;

    stage::Signal<> closeWanted;

  private:
    void createDusk();
    void createRows();
    void pressed(const TaskRow& row);
    void released(TaskRow& row);

    Scene& scene_;
    bool actionStarted_ = false;  // one key at a time
    bool collecting_ = false;
    Underway underway_{scene_, Currency::bills};
};
