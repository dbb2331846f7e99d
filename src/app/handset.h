// A phone with the game on it: its screen, its services and the game itself, and what can happen to it.
// Frames pass, fingers touch it, it is put away and taken up again, its back key is pressed. The window,
// the pictures and the tests all hold one of these.
//
// Whatever happens to it happens in its order: the game first plays on until then. Who comes to know of it
// only with the next picture tells when it was:
//
//   handset.at(time, [&] { handset.touch(Phase::began, 1, 384, 600); });
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "app/app.h"
#include "device/documents.h"
#include "device/local.h"
#include "stage/stage.h"

class Handset {
  public:
    struct Place {
        std::string assets;       // folder of pictures, letters and sounds
        std::string documents;    // folder of what the game saves
        std::string openedBy;     // the address that opens the game, if one does
        std::string eventServer;  // address of one that stands in for the publisher's
        bool window = false;      // without one it draws, and sounds, for nobody
        bool sound = false;       // it sounds all the same, for a recorder
    };

    Handset(const device::Profile& profile, const Place& place, const stage::Clock& clock);

    /** Lets the time since the last frame pass, and draws unless told not to. */
    void frame(bool draw = true);

    /** Something happened at that time, since the last frame. */
    void at(std::int64_t time, const std::function<void()>& happens);
    void touch(stage::Touch::Phase phase, std::int64_t finger, double x, double y);
    void back();
    void open(const std::string& url);
    void suspend();
    void resume();
    bool away() const { return away_; }
    /** The last that the game hears. */
    void exit();

  private:
    /** The phone's clock. It goes back to when something happened, while that is played. */
    struct Moment : stage::Clock {
        explicit Moment(const stage::Clock& ofPhone) : clock(ofPhone) {}
        std::int64_t now() const override { return then.value_or(clock.now()); }
        std::int64_t today() const override { return clock.today() - (clock.now() - now()) / 1000; }

        const stage::Clock& clock;
        std::optional<std::int64_t> then;
    };
    Moment clock_;

  public:
    device::Documents documents;
    device::LocalDevice phone;
    stage::Stage stage;
    App app;

  private:
    void now(const std::function<void()>& happens) { at(clock_.now(), happens); }
    /** It shows something of its own, which is meant by whatever the player does. */
    bool busy() const { return phone.covered() || phone.alerts.open(); }
    void explainVideo();

    const bool window_;
    std::int64_t played_ = 0;  // until when, by the clock
    bool away_ = false;
    stage::Ref<stage::Group> video_;  // says what is played here on a phone
};
