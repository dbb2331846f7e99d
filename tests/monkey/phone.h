// The monkey's phone, with all that may happen to one: calls, an empty battery, a wrong clock, a network that
// comes and goes, services that fail.
#pragma once

#include <memory>
#include <string>

#include "app/handset.h"
#include "event_server/event_server.h"
#include "folder.h"
#include "game/game.h"
#include "scene/scene.h"

/** The player may set it to anything. */
class PhoneClock : public stage::HandClock {
  public:
    std::int64_t today() const override { return HandClock::today() + ahead; }
    std::int64_t ahead = 0;
};

/** The time that it really is. */
class WorldClock : public stage::Clock {
  public:
    explicit WorldClock(const PhoneClock& phone) : phone_(phone) {}
    std::int64_t now() const override { return phone_.now(); }
    std::int64_t today() const override { return phone_.HandClock::today(); }

  private:
    const PhoneClock& phone_;
};

class MonkeysPhone {
  public:
    /** `record` is what was saved on it. */
    MonkeysPhone(const std::string& profile, const std::string& record);

    void start(const std::string& openedBy = {});
    /** Wiped off, as players do. */
    void close();
    /** Ended without a word. */
    void kill() { handset.reset(); }
    void frame();
    /** To the network, or off it. */
    void connect(bool to);

    Game& game() { return handset->app.game(); }
    Scene& scene() { return handset->app.scene(); }
    device::LocalDevice& device() { return handset->phone; }
    double width() const { return handset->stage.screen().width; }
    double height() const { return handset->stage.screen().height; }
    /** What lies on the disk. */
    std::string record() const;

    static constexpr std::int64_t frameTime = 20;

    Folder folder;
    PhoneClock clock;
    WorldClock world{clock};

  private:
    EventServer events_{ASSETS "/events", world};
    const device::Profile profile_;
    bool connected_ = true;

  public:
    std::unique_ptr<Handset> handset;
};
