// The clipboard that a shop is written on. A tap on one of its two tabs turns to the upgrades or to the packs
// of bills; its frame lies over both pages.
#pragma once

#include <array>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
struct ShopSizes;

class Clipboard : public View {
  public:
    Clipboard(Scene& scene, const Ref<Group>& parent, const ShopSizes& sizes);

    enum Page { upgrades = 1, bills };
    /** What is written on a page; its origin is the page's middle. */
    const Ref<Group>& page(Page page) const { return pages_[page]; }
    Page shown() const { return shown_; }
    /** On the screen. */
    double height() const { return frame_->height() * board_->scaleY; }

    stage::Signal<> touched;  // a tab, just before the page turns
    stage::Signal<> turned;   // also when the same page was asked for

    void turnTo(Page page);
    /** The bills' tab jumps: there are more. */
    void beckon();
    /** Shows where the player is: the factory on screen, or the gym. */
    void refresh();

  private:
    void createTab(Page page);

    Scene& scene_;
    std::array<Ref<Group>, 3> pages_;  // counted from 1, as the tabs are
    std::array<Prop<Group>, 3> tabs_;
    Ref<Group> board_;
    Ref<Sprite> frame_;
    Ref<Sprite> place_;
    Page shown_ = upgrades;
};
