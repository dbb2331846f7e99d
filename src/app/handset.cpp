/*
 * Joins clock, documents, phone, stage and app, and lets events reach the game at the time they
 * happened. Touches, the back key, addresses, suspend and resume all pass through at(), which sets
 * the clock to that moment, plays up to it and then hands the event on. frame() does the playing,
 * and played_ marks how far it has come. While away_ is set, at() plays nothing.
 */
#include "app/handset.h"

#include "game/goods.h"
#include "scene/layout.h"

namespace {

constexpr double wordsSize = 1.0 / 18;  // as a share of the screen's width

stage::Screen screenOf(const device::Profile& profile, const Handset::Place& place) {
    const auto content = profile.content();
    return {.width = content.width,
            .height = content.height,
            .pixelWidth = profile.pixelWidth,
            .pixelHeight = profile.pixelHeight,
            .assets = place.assets,
            .documents = place.documents,
            .window = place.window,
            .sound = place.window || place.sound,
            .title = "Brontell"};
}

/** Both addresses must be known before the game starts. */
device::Device& prepared(device::Device& device, const Handset::Place& place) {
    device.openedBy = place.openedBy;
    device.eventServer = place.eventServer;
    return device;
}

}  // namespace

Handset::Handset(const device::Profile& profile, const Place& place, const stage::Clock& clock)
    : clock_(clock),
      documents(place.documents),
      phone(profile, documents, clock_),
      stage(screenOf(profile, place), clock_),
      app(stage, prepared(phone.device, place)),
      window_(place.window) {
    // Slots count from 1. The prices wait until the app exists, because goodsId() asks its game.
    for (int slot = 1; slot <= numberOfGoods; slot++)
        phone.store.dollars[goodsId(app.game(), slot)] = goodsAt(slot).dollars;
}

void Handset::frame(bool draw) {
    played_ = clock_.now();
    // The phone is polled before each step, so whether something covers it is judged anew every
    // time.
    do {
        phone.poll();
        stage.standStill(phone.covered());
    } while (stage.play());
    if (window_) explainVideo();
    if (draw) stage.frame();
}

/** Else whoever tries the game on a computer takes the dark screen for its end. */
void Handset::explainVideo() {
    // Equal means that the notice already matches the phone: shown while covered, gone otherwise.
    if (phone.covered() == static_cast<bool>(video_)) return;
    video_.remove();
    video_ = {};
    if (!phone.covered()) return;
    video_ = stage.root()->group();
    const stage::Screen& screen = stage.screen();
    const auto words = video_->text("Here a phone plays a video", bmOutlineFont24, wordsSize * screen.width);
    words->place(screen.width / 2, screen.height / 2);
}

void Handset::at(std::int64_t time, const std::function<void()>& happens) {
    if (!away_) stage.forgetStall();
    // An event cannot fall before what was already played. With played_ at 1000, one from 980
    // happens at 1000, while one from 1010 first lets the game play on to 1010.
    const auto before = std::exchange(clock_.then, std::max(time, played_));
    if (!away_ && clock_.now() > played_) frame(false);
    happens();
    // The former moment comes back, not an empty one, so a touch() inside at() leaves the outer
    // time in force.
    clock_.then = before;
}

void Handset::touch(stage::Touch::Phase phase, std::int64_t finger, double x, double y) {
    // Under a video or an alert every phase arrives as cancelled, so a finger that was already
    // down does not stay pressed.
    now([&] { stage.touch(busy() ? stage::Touch::Phase::cancelled : phase, finger, x, y); });
}

void Handset::back() {
    now([this] {
        if (!busy()) app.back();
    });
}

void Handset::open(const std::string& url) {
    now([&] { app.open(url); });
}

void Handset::suspend() {
    now([this] {
        stage.cancelTouches();
        app.suspend();
        stage.standStill(true);
        away_ = true;
    });
}

void Handset::resume() {
    now([this] {
        away_ = false;
        // Events told later with a time from the absence are moved up to this moment by at().
        played_ = clock_.now();  // it has stood still
        stage.standStill(false);
        app.resume();
    });
}

void Handset::exit() {
    app.exit();
}
