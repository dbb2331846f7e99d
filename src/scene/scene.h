// What every screen shares: the state, the stage, the device, sheets, sounds and words, the status bar and
// the tabs, and where to find the rooms.
//
// A view gets the scene and keeps it; a rule gets only the state. Once play has begun, all of it is there
// but the rooms that nobody has made yet: only for those a view asks first.
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "game/countdowns.h"
#include "game/event_link.h"
#include "scene/layers.h"
#include "scene/layout.h"
#include "scene/overlays.h"
#include "scene/props.h"
#include "scene/timers.h"
#include "text/texts.h"

struct Game;
namespace device {
struct Device;
}

class Catalogue;
class Sounds;
class Saver;
class StatusBar;
class Tabs;
class NetworkTime;
class GameAds;
class SpecialFont;
class TimeCounter;

// The rooms, and the floor below them
struct Floor;
class Management;
class Shop;
class Store;
class Rewards;
class Menu;
class Office;
class Collection;
class Events;
class Gym;
class Cloud;

struct Scene {
    Scene(Game& game, stage::Stage& stage, device::Device& device);
    ~Scene();

    /** By the phone's clock. */
    Seconds now() const { return static_cast<Seconds>(stage.clock().today()); }

    Game& game;
    stage::Stage& stage;
    device::Device& device;
    const Layout layout;
    const Layers layers;
    Timers timers;
    std::unique_ptr<Saver> saver;
    std::unique_ptr<Sounds> sounds;
    std::unique_ptr<Catalogue> sheets;
    std::unique_ptr<NetworkTime> networkTime;
    std::unique_ptr<GameAds> gameAds;

    Texts texts;
    std::unique_ptr<SpecialFont> specialFont;  // only where texts are pictures

    /** What counts down where a view has put it, and unseen until then. The employee of the day has his on
        his board. */
    TimeCounter& counter(Countdown kind);
    std::map<Countdown, std::unique_ptr<TimeCounter>> counters;
    stage::Signal<Countdown> countdownEnding;  // the state is still as it was
    stage::Signal<Countdown> countdownEnded;
    stage::Signal<> cloudCopyDue;  // the copy in the player's account is old
    stage::Signal<> offerGone;     // no special offer runs any more

    /** Coins or bills came or went, in whatever way. Whoever shows prices listens, and is told before the
        next picture is drawn. */
    stage::Signal<> purseChanged;

    /** Another game is to be played. In the next frame this scene ends, with everything in it, and a new one
        is made; there `then` goes on. */
    using Then = std::function<void(Scene& scene)>;
    stage::Signal<const Game&, const Then&> gameReplaced;

    stage::Signal<int> taskGrew;  // which counter of game.achievementProgress
    stage::Signal<LinkNews> eventLinkFollowed;

    Overlays overlays;
    std::unique_ptr<Tabs> tabs;
    std::unique_ptr<StatusBar> statusBar;

    // Each room puts itself here when it is made; all end together.
    Floor* floor = nullptr;
    Management* management = nullptr;
    Shop* shop = nullptr;
    Store* store = nullptr;
    Rewards* rewards = nullptr;
    Menu* menu = nullptr;
    Office* office = nullptr;
    Collection* collection = nullptr;
    Events* events = nullptr;
    Gym* gym = nullptr;
    Cloud* cloud = nullptr;

  private:
    std::shared_ptr<void> purseWatch_;
};
