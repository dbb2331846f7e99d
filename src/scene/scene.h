// Everything of the running game in one place, so that its parts find each other: the state, the
// stage, the device, the layers of the floor and the views on them.
//
// Views are made in the order of their fields and go in the opposite one. Start-up makes some of them
// later than others: whoever reaches for a view from a timer or a listener asks first whether it is
// there. A view gets the scene and keeps it; a rule gets only the state.
#pragma once

#include <array>
#include <memory>

#include "main/timers.h"
#include "scene/layout.h"
#include "scene/props.h"
#include "text/countdowns.h"
#include "text/texts.h"

struct Game;
namespace device {
struct Device;
}

class Catalogue;
class Sounds;
class LoadingScreen;
class Saver;
class Backdrop;
class StatusBar;
class Tabs;
class Swipe;
class Boss;
class SpeechBubble;
class BossAnim;
class OrderBoard;
class Worker;
class WorkItem;
class EmployeeBoard;
class Incidents;
class WorkLoop;
class FloorTap;
class Harvest;
class Levels;
class BonusJob;
class TabSwitch;
class FactorySwitch;
class GymDoor;
class PowerUps;
class Tutorials;
class Reminders;
class NetworkTime;
class TermsDialog;
class QuitDialog;
class SpecialFont;
class TimeCounter;

/** What may lie over the floor. Each view puts its group here when it makes it; what isn't there isn't
    visible either. */
struct Overlays {
    // Tabs 2 to 4, and what opens in them
    Ref<Object> management;
    Ref<Object> recruitScreen;
    Ref<Object> medalDialog;
    Ref<Object> cameraTutorial;  // its shade
    Ref<Object> shop;
    Ref<Object> coinRainDialog;
    Ref<Object> popUpBillShop;
    Ref<Object> menu;
    Ref<Object> eventGuide;  // the big boss's advice on events: its shade
    Ref<Object> dailyDraw;  // its gift boxes
    Ref<Object> settings;
    Ref<Object> tasks;
    Ref<Object> collection;
    Ref<Object> resetDialog;
    Ref<Object> bank;

    // Over everything
    Ref<Object> collectDialog;
    Ref<Object> giftDialog;
    Ref<Object> specialOffer;
    Ref<Object> dailyBank;  // its shade
    Ref<Object> shareDialog;
};

struct Scene {
    Scene(Game& game, stage::Stage& stage, device::Device& device);
    ~Scene();
    /** Makes the floor and all that stands on it. */
    void assemble();

    Game& game;
    stage::Stage& stage;
    device::Device& device;
    const Layout layout;
    Timers timers;
    std::unique_ptr<Saver> saver;  // once the game is loaded

    std::unique_ptr<LoadingScreen> loadingScreen;  // until the first frame of play

    std::unique_ptr<Sounds> sounds;
    std::unique_ptr<Catalogue> sheets;
    std::unique_ptr<NetworkTime> networkTime;

    Texts texts;
    std::unique_ptr<SpecialFont> specialFont;  // only where texts are pictures

    // The employee of the day has his countdown on his board.
    std::unique_ptr<TimeCounter> bigGiftTimeCounter;
    std::unique_ptr<TimeCounter> bonusJobCounter;
    std::unique_ptr<TimeCounter> factoryBuildTimer;
    std::unique_ptr<TimeCounter> rageTimer;
    std::unique_ptr<TimeCounter> motivatorTimer;
    std::unique_ptr<TimeCounter> specialOfferTimer;
    std::unique_ptr<TimeCounter> eventTimeCounter;
    std::unique_ptr<TimeCounter> gymTimeCounter;
    stage::Signal<Countdown> countdownEnding;  // the state is still as it was
    stage::Signal<Countdown> countdownEnded;

    // Layers, from the bottom. The backdrop, the status bar and the boss make their own below them.
    Ref<Group> itemPickGroup;
    Ref<Group> workerGroup;
    Ref<Group> itemGroup;
    Ref<Group> productGroup;
    Ref<Group> productCounterGroup;
    Ref<Group> handGroup;
    Overlays overlays;

    std::unique_ptr<Tabs> tabs;
    std::unique_ptr<Swipe> swipe;
    std::unique_ptr<StatusBar> statusBar;
    std::unique_ptr<Backdrop> backdrop;
    std::unique_ptr<Boss> boss;
    std::unique_ptr<SpeechBubble> speechBubble;
    std::unique_ptr<BossAnim> bossAnim;

    // The nine tables, counted from 1: (row - 1) * 3 + column.
    std::array<std::unique_ptr<WorkItem>, 10> items;
    std::array<std::unique_ptr<Worker>, 10> workers;

    std::unique_ptr<OrderBoard> orderBoard;
    std::unique_ptr<EmployeeBoard> employeeBoard;
    std::unique_ptr<Incidents> incidents;

    std::unique_ptr<WorkLoop> workLoop;
    std::unique_ptr<FloorTap> floorTap;
    std::unique_ptr<Harvest> harvest;
    std::unique_ptr<Levels> levels;
    std::unique_ptr<BonusJob> bonusJob;
    std::unique_ptr<PowerUps> powerUps;
    std::unique_ptr<TabSwitch> tabSwitch;
    std::unique_ptr<FactorySwitch> factorySwitch;
    std::unique_ptr<GymDoor> gymDoor;
    std::unique_ptr<Tutorials> tutorials;
    std::unique_ptr<Reminders> reminders;
    std::unique_ptr<TermsDialog> termsDialog;
    std::unique_ptr<QuitDialog> quitDialog;
};
