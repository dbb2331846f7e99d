/*
 * Runs the game on a phone whose clock moves only when told to, so that a caller can touch, wait
 * and take pictures at repeatable moments. The constructor prepares a folder, and with `before` a
 * saved game in it, before the handset starts there. Touches, tab changes and refreshes end in
 * wait(), which makes the frames, so what they began plays on before they return; away() moves the
 * clock without any frame.
 */
#include "gallery/visitor.h"

#include <unistd.h>

#include <fstream>

#include "app/arguments.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/record.h"
#include "menu/menu.h"
#include "menu/terms_dialog.h"
#include "rewards/flying_reward.h"
#include "rewards/rewards.h"

namespace {

constexpr std::int64_t touch = 60;     // milliseconds that a finger stays
constexpr std::int64_t settled = 900;  // until what a touch began stands still

// The process number keeps programs running at once apart. Within one process the name is the same
// each time, so a second Visitor would empty the folder of one still alive.
std::filesystem::path emptyFolder() {
    auto folder = std::filesystem::temp_directory_path() / ("brontell_gallery_" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    return folder;
}

}  // namespace

Visitor::Visitor(const device::Profile& phone, Before before)
    : events_(ASSETS "/events", clock_), documents_(emptyFolder()) {
    seedRandom(1);  // so that two pictures differ only where the game does
    if (before) {
        Game game = newGame();
        before(game, now());
        game.eulaShown = true;
        game.firstTimeStart = false;
        game.eventData.lastNotifiedEvent = events_.current();
        // The stream is a temporary: it is closed at the end of this statement, so the record is
        // on disk before the handset is made.
        std::ofstream(documents_ / "brontell.dat") << writeRecord(game, now());
    }
    handset_ = std::make_unique<Handset>(
        phone, Handset::Place{.assets = ASSETS, .documents = documents_, .eventServer = events_.address()},
        clock_);
    handset_->phone.http.internet = std::make_unique<device::Internet>();
    handset_->phone.http.waits = true;
    handset_->phone.reachability.pretend = true;
    handset_->phone.gameNetwork.agreed = true;
    handset_->phone.permissions.decided[device::Permission::reminders] = device::Permitted::yes;
}

Visitor::~Visitor() {
    // The handset goes first, while its folder still exists; the clock and event server it uses
    // are members and outlive it.
    handset_.reset();
    std::filesystem::remove_all(documents_);
}

void Visitor::frame() {
    clock_.advance(frameTime);
    handset_->frame(false);
}

// Whole frames only: 50 ms takes three frames of 20 and ends at 60.
void Visitor::wait(std::int64_t milliseconds) {
    for (const auto end = clock_.now() + milliseconds; clock_.now() < end;) {
        frame();
        if (phone().alerts.open()) phone().alerts.answer(1);
        if (const auto& terms = scene().menu->termsDialog; terms && !readsTerms) terms->accept();
    }
}

void Visitor::tap(stage::Point place) {
    handset_->touch(stage::Touch::Phase::began, 1, place.x, place.y);
    wait(touch);
    handset_->touch(stage::Touch::Phase::ended, 1, place.x, place.y);
    wait(settled);
}

void Visitor::tap(const Ref<Object>& thing) {
    tap(thing->bounds().middle());
}

void Visitor::turnTo(int tab) {
    scene().floor->tabSwitch->selectTab(tab);
    wait(settled);
}

void Visitor::refresh() {
    scene().floor->factorySwitch->changeFactory(game().currentFactory);
    wait(settled);
}

void Visitor::clearAir() {
    scene().rewards->flyingReward->disappear();
}

void Visitor::away(Seconds seconds) {
    handset_->suspend();
    clock_.advance(static_cast<std::int64_t>(seconds * 1000));
    handset_->resume();
}

void Visitor::save(const std::filesystem::path& picture) const {
    if (!handset_->stage.savePng(picture)) throw Refused("Can't save " + picture.string() + ".");
}
