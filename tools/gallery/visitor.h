// Somebody who goes through the game to look at it: a phone with a game on it, whose time is made by hand.
#pragma once

#include <filesystem>
#include <memory>

#include "app/handset.h"
#include "event_server/event_server.h"
#include "game/game.h"
#include "scene/scene.h"

/** The phone doesn't have this screen. */
struct NotHere {};

class Visitor {
  public:
    /** Before the game is started: what it has saved. Without it this is its first start. */
    using Before = void (*)(Game& game, Seconds now);

    Visitor(const device::Profile& phone, Before before);
    ~Visitor();

    static constexpr std::int64_t frameTime = 20;  // milliseconds

    /** Lets time pass, and nothing else happen. */
    void frame();
    /** Answers meanwhile what the phone asks. */
    void wait(std::int64_t milliseconds);
    /** Presses it, and waits until what follows stands still. */
    void tap(const Ref<Object>& thing);
    void tap(stage::Point place);
    void turnTo(int tab);
    /** Everything in the factory on screen looks as the state says now. */
    void refresh();
    /** Nothing flies over what is to be seen. */
    void clearAir();
    /** Puts the game away, and takes it up again. */
    void away(Seconds seconds);
    void save(const std::filesystem::path& picture) const;

    Game& game() { return handset_->app.game(); }
    Scene& scene() { return handset_->app.scene(); }
    device::LocalDevice& phone() { return handset_->phone; }
    Handset& handset() { return *handset_; }
    std::int64_t time() const { return clock_.now(); }  // in milliseconds
    Seconds now() const { return static_cast<Seconds>(clock_.today()); }
    double width() const { return handset_->stage.screen().width; }
    double height() const { return handset_->stage.screen().height; }

    bool readsTerms = false;  // else they are accepted as soon as they ask

  private:
    stage::HandClock clock_;
    EventServer events_;
    std::filesystem::path documents_;
    std::unique_ptr<Handset> handset_;
};
