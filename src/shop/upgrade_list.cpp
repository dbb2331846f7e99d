/*
 * Keeps one row per upgrade and carries a purchase through two steps. `tapped` stores the row as
 * the player saw it and checks the money; `buy` later hands that stored row to `buyUpgrade`, so
 * what is bought is what the card said. After a success it sends `bought` and leaves refreshing to
 * the listeners, while after a failure it refreshes the list itself. `refresh` works out each row
 * anew from the game and stacks the visible ones without gaps.
 */
#include "shop/upgrade_list.h"

#include <utility>

#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "game/standing.h"
#include "game/upgrades.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/shop_sizes.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr double purseGrows = 1.4;
const Pace purseShrinks{.time = 400, .ease = Ease::outQuad};

}  // namespace

UpgradeList::UpgradeList(Scene& scene, const Ref<Group>& parent, const ShopSizes& sizes)
    : View(scene.stage),
      list(scene, parent, sizes.pageWidth, sizes.pageHeight, sizes.rowHeight),
      scene_(scene),
      margin_(sizes.margin),
      rowHeight_(sizes.rowHeight) {
    // Upgrades are numbered from 1, so slot 0 of both arrays stays unused.
    for (int i = 1; i <= numberOfUpgrades; ++i) {
        const auto upgrade = static_cast<Upgrade>(i);
        rows_[i] = std::make_unique<UpgradeRow>(scene, list.rows, sizes, upgrade);
        // `inSteps` goes by the order of the enum: it holds for `taps` and whatever stands before
        // it. The callbacks capture `this`, so the list must stay where it was made.
        rows_[i]->button.sells({.guard = [this] { return !closed(); },
                                .tapped = [this, upgrade] { return tapped(upgrade); },
                                .bought = [this, upgrade] { buy(upgrade); },
                                .inSteps = upgrade <= Upgrade::taps});
        list.carry(rows_[i]->button.group);
    }
}

UpgradeList::~UpgradeList() = default;

void UpgradeList::refresh() {
    if (inGym(scene_.game)) return;
    int shown = 0;
    int shade = 0;
    for (int i = 1; i <= numberOfUpgrades; ++i) {
        const ShopRow now = shopRow(scene_.game, static_cast<Upgrade>(i), scene_.now());
        UpgradeRow& row = *rows_[i];
        row.show(now);
        // The middle of the row's slot: with a margin of 20 and rows of 100, the first two visible
        // rows lie at 70 and 170. Hidden rows take no slot, so those below move up.
        const double place = now.shown ? margin_ + (shown++ + 0.5) * rowHeight_ : 0;
        if (std::exchange(row.group->y, place) != place && playing_) row.button.rest();
        if (!now.shown) continue;
        // The title of the permanent ones starts the alternation again, so the first card below it
        // gets the first shade however many stand above.
        if (row.upgrade == Upgrade::permanent)
            shade = 0;
        else
            row.shade(shade++ % 2 == 1);
    }
    list.setLength(margin_ + shown * rowHeight_);
}

void UpgradeList::play(bool playing) {
    playing_ = playing;
    for (int i = 1; i <= numberOfUpgrades; ++i) rows_[i]->play(playing);
}

bool UpgradeList::closed() const {
    return scene_.overlays.popUpBillShop->visible || eventOver(scene_.game) || inGym(scene_.game) ||
           !scene_.game.uiActive;
}

// Stored before any check, because `buy` relies on this copy. An arrow has no price to check and
// is accepted at once.
bool UpgradeList::tapped(Upgrade upgrade) {
    if (closed()) return false;
    const ShopRow row = shopRow(scene_.game, upgrade, scene_.now());
    tapped_[static_cast<std::size_t>(upgrade)] = row;
    if (row.key == ShopRow::Key::arrow) {
        scene_.sounds->click();
        return true;
    }
    if (!row.sells()) return false;
    // Comes before the check of the money, so the purse jumps for a refused tap too.
    popPurse(upgrade, row.price.currency);
    if (!affords(scene_.game, row.price)) {
        refuse(row, upgrade);
        return false;
    }
    this->row(upgrade).button.light();
    return true;
}

/** Only the factory's own upgrades make the purse jump. */
void UpgradeList::popPurse(Upgrade upgrade, Currency currency) {
    if (upgrade > Upgrade::nextLevels) return;
    StatusBar& bar = *scene_.statusBar;
    Prop<Text>& count = currency == Currency::bills ? bar.billCount : bar.moneyCount;
    // The old tween is stopped and the size taken from `rest`, not from the current scale. Quick
    // taps thus start from 1.4 times the resting size each time instead of growing further.
    count.anim.cancel();
    count->scaleX = purseGrows * count.rest.scaleX;
    count->scaleY = purseGrows * count.rest.scaleY;
    count.anim = tween(count, count.rest.size(), purseShrinks);
}

void UpgradeList::refuse(const ShopRow& row, Upgrade upgrade) {
    scene_.sounds->click();
    if (upgrade == Upgrade::nextLevels) return;
    scene_.floor->bossAnim->talk->notEnough(row.price.currency);
    if (row.price.currency == Currency::bills) billsShort();
}

void UpgradeList::buy(Upgrade upgrade) {
    const ShopRow asked = tapped_[static_cast<std::size_t>(upgrade)];
    if (asked.key == ShopRow::Key::arrow) {
        // The tap may be stale by now, so the tab, the shop and the arrow itself are checked
        // again.
        const bool here = !closed() && scene_.game.selectedTab == shopTab;
        if (here && shopRow(scene_.game, upgrade, scene_.now()).key == ShopRow::Key::arrow) coinRainWanted();
        return;
    }
    // Noted before buying, since the sum paid is the difference: 50 before and 38 after report 12.
    const double bills = scene_.game.bills;
    if (!closed() && buyUpgrade(scene_.game, upgrade, asked, scene_.now())) {
        reportBills(upgrade, asked, bills - scene_.game.bills);
        return bought(upgrade, asked);
    }
    if (upgrade <= Upgrade::nextLevels) scene_.sounds->click();
    // `refresh` alone would not do: a row that has not changed returns early from `show` and would
    // keep its button lit.
    row(upgrade).darken();
    refresh();
}

/** The makers follow what the factory's own upgrades cost. */
void UpgradeList::reportBills(Upgrade upgrade, const ShopRow& row, double paid) const {
    if (row.price.currency != Currency::bills) return;
    const auto tell = [this](const std::string& what, std::optional<double> value = {}) {
        report(scene_, PlayerAction{"userAction", "billConsumed", what, value});
    };
    if (upgrade == Upgrade::profits) tell("factoryLevelUp-" + std::to_string(row.level));
    if (upgrade == Upgrade::taps) tell("bossLevelUp-" + std::to_string(row.level));
    if (upgrade == Upgrade::nextFactory) tell("factoryUpgradeHurry", paid);
}
