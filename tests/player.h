// Somebody who plays the whole game on a phone of their own: touches, waits, puts it away. Time passes as
// fast as the machine allows.
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "app/handset.h"
#include "event_server/event_server.h"
#include "folder.h"
#include "game/game.h"
#include "game/record.h"
#include "menu/menu.h"
#include "menu/terms_dialog.h"
#include "rewards/daily_bank.h"
#include "rewards/rewards.h"
#include "scene/scene.h"

class Player {
  public:
    explicit Player(const std::string& profile = "android") : Player(*device::findProfile(profile)) {}
    explicit Player(const device::Profile& phone) : phone_(phone) { start(); }
    /** With a server of events, by whose time the gym goes too. */
    static constexpr bool online = true;
    Player(const std::string& profile, bool isOnline) : phone_(*device::findProfile(profile)) {
        if (isOnline) events = std::make_unique<EventServer>(ASSETS "/events", clock);
        start();
    }

    /** Opens the game; what was saved is there. */
    void start(const std::string& openedBy = {}) {
        handset = std::make_unique<Handset>(phone_,
                                            Handset::Place{.assets = ASSETS,
                                                           .documents = folder.path,
                                                           .openedBy = openedBy,
                                                           .eventServer = events ? events->address() : ""},
                                            clock);
        // An Apple phone has asked him before; its question would lie over the game.
        handset->phone.permissions.decided[device::Permission::tracking] = device::Permitted::yes;
        if (!events) return;
        handset->phone.http.internet = std::make_unique<device::Internet>();
        handset->phone.http.waits = true;
    }
    /** Closes it as players do: puts it away, and wipes it off. */
    void close() {
        handset->suspend();
        handset->exit();
        handset.reset();
    }

    void wait(std::int64_t milliseconds) {
        for (const auto end = clock.now() + milliseconds; clock.now() < end;) {
            clock.advance(frame);
            handset->frame(false);
            if (const auto& terms = scene().menu->termsDialog; terms && !readsTerms) terms->accept();
        }
    }
    void away(std::int64_t seconds) {
        handset->suspend();
        clock.advance(seconds * 1000);
        handset->resume();
        wait(frame);
    }
    /** Goes on with another game, as it comes from his account. */
    void goOnWith(Game saved) {
        const auto now = static_cast<Seconds>(clock.today());
        Game other = game();
        ASSERT_TRUE(readRecord(other, writeRecord(saved, now), now));
        scene().gameReplaced(other, {});
        wait(frame);
    }
    /** Closes whatever lies over the game: a present, an offer, the morning's earnings, a screen. */
    void putAside() {
        constexpr int deepest = 12;
        for (int i = 0; i < deepest; ++i) {
            scene().rewards->closeGiftDialog();
            scene().rewards->dailyBank.reset();
            if (!handset->app.closeTopmost()) return;
            wait(600);
        }
    }
    void tap(double x, double y) {
        handset->touch(stage::Touch::Phase::began, 1, x, y);
        wait(50);
        handset->touch(stage::Touch::Phase::ended, 1, x, y);
        wait(50);
    }
    void tap(const Ref<Object>& object) {
        const auto middle = object->bounds().middle();
        tap(middle.x, middle.y);
    }

    /** Hastily, so that he can't read what the first tap opens. */
    void tapOn(const Ref<Object>& object, double across = 0.5, double down = 0.5, int times = 3) {
        const auto place = object->bounds();
        for (; times > 0; --times) {
            tap(place.xMin + across * place.width(), place.yMin + down * place.height());
            wait(200);
        }
    }

    Game& game() { return handset->app.game(); }
    Scene& scene() { return handset->app.scene(); }
    double width() const { return handset->stage.screen().width; }
    double height() const { return handset->stage.screen().height; }

    static constexpr std::int64_t frame = 20;

    /** Else the terms are accepted as soon as they ask. */
    bool readsTerms = false;

    Folder folder;
    stage::HandClock clock;
    std::unique_ptr<EventServer> events;

  private:
    device::Profile phone_;

  public:
    std::unique_ptr<Handset> handset;
};
