// The upgrades that the shop sells, one card each. A tap on a price buys at once what the card says; the list
// shows each upgrade as it stands now.
#pragma once

#include <array>
#include <memory>

#include "scene/scroll_list.h"
#include "shop/upgrade_row.h"
#include "stage/signal.h"

class UpgradeList : public View {
  public:
    UpgradeList(Scene& scene, const Ref<Group>& parent, const ShopSizes& sizes);
    ~UpgradeList() override;

    stage::Signal<Upgrade, const ShopRow&> bought;  // it is paid and the player's; the row as it was
    stage::Signal<> billsShort;
    stage::Signal<> coinRainWanted;

    ScrollList list;

    void refresh();
    void play(bool playing);
    UpgradeRow& row(Upgrade upgrade) { return *rows_[static_cast<std::size_t>(upgrade)]; }

  private:
    bool closed() const;
    bool tapped(Upgrade upgrade);
    void buy(Upgrade upgrade);
    void refuse(const ShopRow& row, Upgrade upgrade);
    void reportBills(Upgrade upgrade, const ShopRow& row, double paid) const;
    void popPurse(Upgrade upgrade, Currency currency);

    Scene& scene_;
    const double margin_;  // above the first row
    const double rowHeight_;
    bool playing_ = false;                                                // somebody looks
    std::array<std::unique_ptr<UpgradeRow>, numberOfUpgrades + 1> rows_;  // counted from 1
    std::array<ShopRow, numberOfUpgrades + 1> tapped_;                    // as the player saw them
};
