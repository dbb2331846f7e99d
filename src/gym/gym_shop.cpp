/*
 * Sells the gym's wares from rows on a clipboard and keeps what the rows show in step with the
 * game. A tap is first checked against a fresh offer, and only then may the purchase change the
 * game. After that come saving, the sound, the new look of the rows and the signal, in this order.
 * Show refreshes too, as the game may have changed while the shop was hidden.
 */
#include "gym/gym_shop.h"

#include "game/saver.h"
#include "scene/scene.h"
#include "scene/shop_sizes.h"
#include "scene/sounds.h"
#include "scene/tabs.h"

namespace {

constexpr double overTabs = 3;    // the clipboard reaches so far down behind them
constexpr double giveWay = 0.25;  // of a row

}  // namespace

GymShop::GymShop(Scene& scene)
    : View(scene.stage),
      group(own(scene.layers.gym->group())),
      clipboard(scene, group, ShopSizes(scene.layout)),
      list(scene, clipboard.page(Clipboard::upgrades), ShopSizes(scene.layout).pageWidth,
           ShopSizes(scene.layout).pageHeight, giveWay * ShopSizes(scene.layout).rowHeight),
      scene_(scene) {
    const Layout& l = scene.layout;
    const ShopSizes sizes(l);
    const double bottom = scene.tabs->tabs[shopTab]->bounds().yMin + overTabs * l.scaler;
    group->place(l.screenW / 2, bottom - clipboard.height() / 2);
    group.settle();
    // Wares are counted from 1, so the first place in rows_ stays empty and must not be asked for.
    for (int i = 1; i <= numberOfGymWares; ++i) {
        const auto ware = static_cast<GymWare>(i);
        rows_[i] = std::make_unique<WareRow>(scene, list.rows, sizes, ware);
        rows_[i]->button.sells({.tapped = [this, ware] { return tapped(ware); },
                                .bought = [this, ware] { buy(ware); },
                                .inSteps = ware == GymWare::fasterTreadmills});
        list.carry(rows_[i]->button.group);
    }
    list.setLength(sizes.pageHeight);
    group->visible = false;
    listen(clipboard.turned, [this] { refresh(); });
}

Point GymShop::pageSize() const {
    const ShopSizes sizes(scene_.layout);
    return {sizes.pageWidth, sizes.pageHeight};
}

void GymShop::show() {
    group->visible = true;
    refresh();
}

void GymShop::refresh() {
    clipboard.refresh();
    for (int i = 1; i <= numberOfGymWares; ++i)
        rows_[i]->show(gymOffer(scene_.game, static_cast<GymWare>(i)));
}

// Says whether the purchase may go on. An offer without a price ends it silently; a price that is
// too high beckons on the clipboard and signals billsShort.
bool GymShop::tapped(GymWare ware) {
    const GymOffer offer = gymOffer(scene_.game, ware);
    if (offer.key != GymOffer::Key::price) return false;
    if (affords(scene_.game, {offer.bills, Currency::bills})) return true;
    scene_.sounds->click();
    clipboard.beckon();
    billsShort();
    return false;
}

void GymShop::buy(GymWare ware) {
    // The game has the last word: if it refuses, nothing is saved, heard or signalled. Whoever
    // listens to bought finds the game saved and the rows up to date.
    if (!buyGymWare(scene_.game, ware)) return;
    scene_.saver->saveGame();
    scene_.sounds->play(scene_.sounds->blingSound);
    refresh();
    bought(ware);
}
