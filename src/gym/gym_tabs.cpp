/*
 * Draws the gym's tabs over the places of the factory's tabs and signals which one is tapped. A
 * tap only signals; it is show that lights a tab, and it ends in refresh, which sets the badge and
 * the picture of the menu. A timer compares what is drawn with the game once a second and
 * refreshes when they differ. While a gift waits and the menu isn't selected, a second timer
 * starts bursts of blinking, and a third leads through each burst.
 */
#include "gym/gym_tabs.h"

#include "game/game.h"
#include "game/tasks.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* tabletSheet = "gym_assets/brontell_buttons_gym_ipad_03.png";
constexpr const char* phoneSheet = "gym_assets/brontell_buttons_gym_iphone_03.png";
constexpr int menu = 4;
constexpr const char* dark[] = {"workoff", "shopoff", "poweroff"};
constexpr const char* lit[] = {"workon", "shopon", "poweron"};
constexpr Colour barColour = rgb(0x33, 0x24, 0x1a);
constexpr int listenDelay = 100;  // a touch from before isn't meant for them

constexpr int giftLevel = 4;     // of the first factory: beyond it there are gifts
constexpr int watchTime = 1000;  // they come, and are collected, while the player is here
constexpr int giftPause = 1500;
constexpr int blinkTime = 200;
constexpr int blinks = 6;

}  // namespace

GymTabs::GymTabs(Scene& scene, std::function<bool()> open)
    : View(scene.stage), group(own(scene.layers.tabs->group())), scene_(scene) {
    const Layout& l = scene.layout;
    const auto& like = scene.tabs->tabs;
    const double height = like[1]->height() * like[1].rest.scaleY;
    group->box(l.screenW, height, barColour)->place(l.screenW / 2, like[1].rest.y);
    const Frames large(stage_.sheet(l.iPad ? tabletSheet : phoneSheet));
    for (std::size_t tab = 1; tab < tabs.size(); ++tab) {
        tabs[tab] = group->sprite(tab == menu ? scene.sheets->smallNavigationButtons : large);
        like[tab].rest.restore(tabs[tab]);
        tabs[tab].settle();
    }
    const auto& sign = scene.tabs->menuNotification->sprite;
    // The badge must be there before show, as refresh uses it.
    badge_ = std::make_unique<Badge>(scene, group, Point{sign.rest.x, sign.rest.y});
    show(1);
    watch_.every(watchTime, [this] {
        // Only a difference leads to a refresh: each one cancels the blinking and starts its pause
        // anew, so that refreshing every second would never let the 1500 ms pass.
        if (gift_ != giftWaits() || badge_->sprite->visible != rewardWaits(scene_.game)) refresh();
    });
    after(listenDelay, [this, open = std::move(open)] {
        for (int tab = 1; tab <= menu; ++tab)
            button(tabs[static_cast<std::size_t>(tab)],
                   {.time = 50, .ease = Ease::outQuad, .guard = open, .sound = scene_.sounds->click},
                   [this, tab, open] {
                       if (open()) chosen(tab);  // another finger may have been faster
                   });
    });
}

void GymTabs::show(int tab) {
    // Kept for refresh, which is also called by the timer and has to know whether the menu is
    // selected.
    shown_ = tab;
    // The menu is left out here, as its picture depends on the gift as well.
    for (int i = 1; i < menu; ++i)
        tabs[static_cast<std::size_t>(i)]->show(i == tab ? lit[i - 1] : dark[i - 1]);
    refresh();
}

bool GymTabs::giftWaits() const {
    // Level 4 isn't enough, 5 is; and a draw must be left today.
    return scene_.game.factory[1].factoryLevel > giftLevel && scene_.game.dailyDrawsLeft > 0;
}

void GymTabs::refresh() {
    const Game& game = scene_.game;
    rewardWaits(game) ? badge_->show("notification2") : badge_->hide();
    gift_ = giftWaits();
    const bool selected = shown_ == menu;
    tabs[menu]->show(gift_ ? (selected ? "gifton" : "giftoff") : (selected ? "menuon" : "menuoff"));
    // Both timers stop before the choice below, or a burst under way would paint over the picture
    // just set.
    burst_.cancel();
    blink_.cancel();
    if (!gift_ || selected) return;
    burst_.every(giftPause, [this] {
        blinksLeft_ = blinks;
        blink();
    });
}

void GymTabs::blink() {
    // Counts 6, 5, 4, 3, 2, 1: the even ones show the blink, the odd ones the plain gift, so a
    // burst ends plain. Its last step comes after 5 * 200 = 1000 ms, before the next burst at
    // 1500.
    tabs[menu]->show(blinksLeft_ % 2 == 0 ? "giftblink" : "giftoff");
    if (--blinksLeft_ > 0) blink_.after(blinkTime, [this] { blink(); });
}
