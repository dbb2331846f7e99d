// The gym's tabs stand where those of the factory do: the treadmills, who runs on them, the gym's shop, the
// menu.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "scene/tabs.h"

class GymTabs : public View {
  public:
    GymTabs(Scene& scene, std::function<bool()> open);

    Ref<Group> group;
    std::array<Prop<Sprite>, 5> tabs;  // counted from 1
    stage::Signal<int> chosen;

    void show(int tab);
    /** The menu's tab turns into a gift while one waits. */
    void refresh();

  private:
    bool giftWaits() const;
    void blink();

    Scene& scene_;
    std::unique_ptr<Badge> badge_;
    int shown_ = 1;
    bool gift_ = false;
    stage::Timer watch_{stage_.schedule};
    stage::Timer burst_{stage_.schedule};
    stage::Timer blink_{stage_.schedule};
    int blinksLeft_ = 0;
};
