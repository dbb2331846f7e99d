/*
 * Runs the game on a simulated phone whose folder, clock and network setting outlive the handset.
 * start() builds a new handset on them, so it finds what the last one left; close() and kill()
 * take the handset away, and nothing may ask for the game until the next start.
 */
#include "phone.h"

#include "game/saver.h"

#include <fstream>
#include <sstream>

namespace {

constexpr const char* savedGame = "brontell.dat";

}  // namespace

MonkeysPhone::MonkeysPhone(const std::string& profile, const std::string& record)
    : profile_(*device::findProfile(profile)) {
    // The stream is a temporary and closes at the end of this line, so the record is complete
    // before the game starts.
    std::ofstream(folder / savedGame) << record;
    start();
}

void MonkeysPhone::start(const std::string& openedBy) {
    handset = std::make_unique<Handset>(profile_,
                                        Handset::Place{.assets = ASSETS,
                                                       .documents = folder.path,
                                                       .openedBy = openedBy,
                                                       .eventServer = events_.address()},
                                        clock);
    // A new handset knows nothing of the network he had before.
    connect(connected_);
}

void MonkeysPhone::connect(bool to) {
    connected_ = to;
    device().http.poll();  // what was asked is still answered
    device().reachability.pretend = to;
    device().http.internet = to ? std::make_unique<device::Internet>() : nullptr;
    device().http.waits = true;
}

void MonkeysPhone::close() {
    handset->suspend();
    handset->exit();
    handset.reset();
}

void MonkeysPhone::frame() {
    clock.advance(frameTime);
    handset->frame(false);
    scene().saver->problem();  // waits for the disk: what a kill leaves there is the same each time
}

std::string MonkeysPhone::record() const {
    std::ostringstream text;
    text << std::ifstream(folder / savedGame).rdbuf();
    return text.str();
}
