// The gym's own shop: a clipboard with four upgrades on one page and packs of bills on the other. What is
// bought is paid, saved and there at once.
#pragma once

#include <array>
#include <memory>

#include "gym/ware_row.h"
#include "scene/clipboard.h"
#include "scene/scroll_list.h"
#include "stage/signal.h"

class GymShop : public View {
  public:
    /** Hidden at first. */
    explicit GymShop(Scene& scene);

    Prop<Group> group;
    Clipboard clipboard;
    ScrollList list;

    stage::Signal<GymWare> bought;
    stage::Signal<> billsShort;  // somebody should say so

    void show();
    void hide() { group->visible = false; }
    void refresh();
    WareRow& row(GymWare ware) { return *rows_[static_cast<std::size_t>(ware)]; }

    /** For packs of bills; its origin is the page's middle. */
    const Ref<Group>& billPage() const { return clipboard.page(Clipboard::bills); }
    Point pageSize() const;

  private:
    bool tapped(GymWare ware);
    void buy(GymWare ware);

    Scene& scene_;
    std::array<std::unique_ptr<WareRow>, numberOfGymWares + 1> rows_;  // counted from 1
};
