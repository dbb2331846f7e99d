/*
 * Builds a panel with two offers, the shower above and the storm below. Both are drawn by the same
 * steps from the same places, moved by the middle of their field, with what rainOffer says about
 * price, coins and level. On the right stands a price button, or a padlock if the rain isn't
 * offered yet. A purchase goes through takeRain, and its result leaves as a signal; closing is
 * left to the listener. Boss, talk and status bar are lifted by members, so the lifts last no
 * longer than the dialog.
 */
#include "shop/coin_rain_dialog.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/floor.h"
#include "game/game.h"
#include "game/level_bar.h"
#include "game/numbers.h"
#include "game/purse.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/fill.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "text/drawn_words.h"

namespace {

// On the panel; offers are counted from the middle of their fields
constexpr Point headlinePlace{0, -232};
constexpr double headlineSize = 0.86;
constexpr double showerMiddle = -68;
constexpr double stormMiddle = 150;

constexpr Point titlePlace{-256, -68};
constexpr double titleRoom = 330;
constexpr Point factoryPlace{-222, -8};
constexpr double factorySize = 0.78;
constexpr double checkSize = 0.4;
constexpr Point checkFromFactory{24, 20};
constexpr Point arrowPlace{-166, -8};
constexpr double arrowSize = 0.62;
constexpr Point barPlace{-58, -8};
constexpr double barSize = 0.94;
constexpr Point coinsPlace{-222, 60};
constexpr double coinsSize = 0.66;
constexpr double coinsTextLeft = -186;
constexpr Point buttonPlace{170, 0};
constexpr double lockSize = 0.9;

// The title at y -68 comes to -136 for the shower, whose middle is -68, and to 82 for the storm,
// whose middle is 150.
Point below(Point place, double middle) {
    return {place.x, place.y + middle};
}

}  // namespace

CoinRainDialog::CoinRainDialog(Scene& scene)
    : View(scene.stage),
      panel(scene, {.picture = "graphics2/brontell_coin_rain_bg_01.png", .crossPlace = {278, -290}},
            scene.layers.pages),
      scene_(scene) {
    createHeadline();
    for (const CoinRain rain : {CoinRain::shower, CoinRain::storm}) createOffer(rain);
    listen(panel.crossPressed, [this] { closeWanted(); });
    panel.show();
    statusBar_.emplace(scene.statusBar->group, scene.layers.pages);
    letBossWatch();
}

/** He is awake, and stands in the light between the darkness and the panel. Nobody can touch him there. */
void CoinRainDialog::letBossWatch() {
    constexpr int aboveDarkness = 2;
    boss_.emplace(scene_.floor->boss->group, panel.group);
    const auto glass = boss_->light->box(stage_.actualWidth(), stage_.actualHeight());
    glass->place(stage_.screen().width / 2, stage_.screen().height / 2);
    // It draws nothing but must still catch touches, hence touchable is set beside it.
    glass->visible = false;
    glass->touchable = true;
    glass->stopTouches();
    panel.group->insert(boss_->light, aboveDarkness);
    scene_.floor->boss->wakeUp();
    listen(scene_.statusBar->billShopWanted, [this] {
        // A second wish for bills ends the old lift before the new one begins. The talk then
        // stands in the panel's group, so the panel is brought to the front again to stay above
        // it.
        talk_.emplace(scene_.layers.talk, panel.group);
        panel.panel->toFront();
    });
}

void CoinRainDialog::createHeadline() {
    panel.put(panel.panel->picture(drawnWords(scene_.game.locale).coinRain), headlinePlace, headlineSize);
}

void CoinRainDialog::createOffer(CoinRain rain) {
    const RainOffer offer = rainOffer(scene_.game, rain);
    const double middle = rain == CoinRain::shower ? showerMiddle : stormMiddle;
    Label title(scene_, panel.panel, LetterSize::middle,
                rain == CoinRain::shower ? "coinShowerTitle" : "coinStormTitle");
    title->anchorX = 0;
    // Long words are shrunk and short ones keep their size: at a scaler of 1, a title 440 wide is
    // scaled by 330 / 440 = 0.75.
    panel.write(title, below(titlePlace, middle),
                std::min(1.0, titleRoom * scene_.layout.scaler / title->width()));
    createLevel(offer, middle);
    createCoins(rain, offer, middle);
    sell(rain, offer, middle);
}

/** Where the factory will stand. */
void CoinRainDialog::createLevel(const RainOffer& offer, double middle) {
    const Game& game = scene_.game;
    const Catalogue& sheets = *scene_.sheets;
    const std::string set = std::to_string(game.currentFactorySet[game.currentFactory]);
    panel.put(panel.panel->sprite(sheets.upgradeIcons, set), below(factoryPlace, middle), factorySize);
    panel.put(panel.panel->sprite(sheets.smallIcons, "nextarrow"), below(arrowPlace, middle), arrowSize);

    const auto bar = panel.panel->group();
    panel.put(bar, below(barPlace, middle), barSize);
    const auto background = bar->sprite(sheets.progressBar, "background");
    const auto fill = bar->sprite(sheets.progressBar, offer.capped ? "green" : "yellow");
    // A capped offer shows a full bar whatever the factory's own share is.
    const double share = offer.capped ? 1 : levelShare(game, game.currentFactory);
    // Anchored at its left end and put on the background's left edge, the fill grows to the right
    // only.
    fill->anchorX = 0;
    fill->x = -background->width() / 2;
    fillUp(fill, share);
    // Made after the fill, so that it lies over it.
    bar->sprite(sheets.progressBar, "foreground");
    if (offer.capped) {
        bar->sprite(sheets.progressBar, "outline");
        panel.put(panel.panel->sprite(sheets.powerUpIcons, "check"),
                  {factoryPlace.x + checkFromFactory.x, factoryPlace.y + checkFromFactory.y + middle},
                  checkSize);
    }
    // Written on the panel and not in the bar's group, so barSize doesn't shrink it; made after
    // the bar, it lies on top.
    const auto level = letters(scene_, panel.panel, LetterSize::middle);
    level->set(offer.level);
    panel.write(level, below(barPlace, middle));
}

void CoinRainDialog::createCoins(CoinRain rain, const RainOffer& offer, double middle) {
    // One is a sprite from a sheet, the other a picture of its own; both become Ref<Object>, as
    // the two branches need one type.
    const Ref<Object> pile =
        rain == CoinRain::shower
            ? Ref<Object>(panel.panel->sprite(scene_.sheets->powerUpIcons, "coins"))
            : Ref<Object>(panel.panel->picture("graphics2/brontell_coin_storm_pile_01.png"));
    panel.put(pile, below(coinsPlace, middle), coinsSize);
    const auto sum = letters(scene_, panel.panel, LetterSize::large, "+" + formatShortNumber(offer.coins));
    sum->anchorX = 0;
    sum->tint = gold;
    panel.write(sum, {coinsTextLeft, coinsPlace.y + middle});
}

void CoinRainDialog::sell(CoinRain rain, const RainOffer& offer, double middle) {
    // No button is made in this case and its place in buttons stays null, so whoever reads the
    // array must check.
    if (!rainOffered(scene_.game, rain)) {
        return panel.put(panel.panel->sprite(scene_.sheets->upgradeIcons, "lock"), below(buttonPlace, middle),
                         lockSize);
    }
    auto& button = buttons[static_cast<std::size_t>(rain)];
    button = std::make_unique<PriceButton>(scene_, panel.panel, Point{}, PriceButton::Shape::wide);
    panel.put(button->group, below(buttonPlace, middle));
    // Comes after put, so that the place and scale given there count as the button's rest.
    button->group.settle();
    button->offer({offer.bills, Currency::bills});
    button->sells({.guard = [this] { return panel.ready(); },
                   .tapped =
                       [this] {
                           scene_.sounds->click();
                           // takeRain pays and reports whether that worked. The listener to taken
                           // destroys the dialog, and this button and lambda with it, so nothing
                           // that uses them may follow.
                           return true;
                       },
                   .bought = [this, rain] { takeRain(scene_.game, rain) ? taken(rain) : billsShort(); }});
}
