// The four tabs at the bottom (floor, workers, shop, menu). Three of them wear a badge while something
// can be bought, hired or claimed there; the menu turns into a blinking gift while one waits.
#pragma once

#include <array>
#include <memory>

#include "scene/props.h"

struct Scene;

/** What game.selectedTab says. */
enum Tab { floorTab = 1, workersTab, shopTab, menuTab };

/** A small sign at the corner of a tab. It may pop up, or go on beckoning. */
class Badge : public View {
  public:
    /** How it beckons: how much larger it becomes, and how fast. */
    struct Pulse {
        double size;
        double time;
        double delay;
    };

    Badge(Scene& scene, const Ref<Group>& group, Point place);

    Prop<Sprite> sprite;

    void show(const char* frame);
    void hide();
    void pop();
    /** Until it is told another pulse, or none. */
    void beckon(const Pulse* pulse);
    /** Dips as if it had been pressed. */
    void dip(double depth);

  private:
    void beat();

    const Pulse* pulse_ = nullptr;
};

class Tabs : public View {
  public:
    explicit Tabs(Scene& scene);

    stage::Signal<int> chosen;  // a tap on a tab, from 1

    Ref<Group> group;
    std::array<Prop<Object>, 5> tabs;          // counted from 1
    double top = 0;                            // of the bar, without the badges that stand out above it
    std::unique_ptr<Badge> shopNotification;   // of the workers' tab
    std::unique_ptr<Badge> shopNotification2;  // of the shop's tab
    std::unique_ptr<Badge> menuNotification;

    /** Lights the tab and darkens the others; the first one shows the factory on screen. */
    void show(int tab);
    /** The tab and its badge dip as if they had been pressed. */
    void dip(int tab);
    /** After pictures of factories were added. */
    void setupFactoryIconSprites();

  private:
    void createTabs();
    void createBadges();
    void listenToTab(int tab);
    void updateMenuButton();
    void updatePurchaseNotifications();
    void blinkGift();

    Scene& scene_;
    std::array<Ref<Sprite>, 5> faces_;  // of the tabs, lit and dark
    Ref<Sprite> factoryIcon_;
    stage::Timer giftTimer_{stage_.schedule};   // from burst to burst
    stage::Timer blinkTimer_{stage_.schedule};  // from blink to blink
    int blinksLeft_ = 0;
};
