// The shop that pops up when bills run short, and from the plus beside them: the packs in a frame of their
// own, over whatever is on screen.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class BillPacks;
class CashDesk;

class BillShop : public View {
  public:
    BillShop(Scene& scene, CashDesk& desk);

    /** The player closed it: what lies beneath is put in order again. */
    stage::Signal<> closed;

    bool shown() const { return group_->visible; }
    const BillPacks& packs() const { return *packs_; }
    void show();
    /** False while it is still coming up. */
    bool hide();
    /** As its button does. */
    void close();

  private:
    void createShelf(CashDesk& desk);
    void createCloseButton();

    Scene& scene_;
    Ref<Group> group_;
    Ref<Box> shade_;
    Ref<Group> shelf_;
    Ref<Picture> frame_;
    Ref<Picture> title_;
    double titleY_ = 0;
    std::unique_ptr<BillPacks> packs_;
    Tween fade_;
};
