/*
 * Asks the server which event there is, downloads that event's three files into a folder of its
 * own, and gives the definition to the game once all three can be read. An answer goes from
 * announced to downloadEventFiles, arrived counts the files in, and checkEventFiles loads them; a
 * failure goes to askAgain, which starts over from the announcement after a pause. loaded_ is the
 * event whose files are in use, tried_ the one last downloaded for, and underWay_ the number of
 * downloads not yet answered.
 */
#include "events/event_files.h"

#include <algorithm>
#include <filesystem>

#include "device/device.h"
#include "game/calendar.h"
#include "game/events.h"
#include "game/standing.h"
#include "scene/network_time.h"
#include "scene/scene.h"

namespace {

constexpr const char* folder = "EventData";
constexpr const char* definitionName = "index.json";
constexpr const char* smallPictures = "100x100.png";
constexpr const char* largePictures = "128x128.png";
constexpr const char* names[] = {definitionName, smallPictures, largePictures};

constexpr int keptBefore = 5;  // events before the held one whose files are looked for, to be deleted

// Milliseconds until what didn't arrive is asked for again
constexpr int firstPause = 10'000;
constexpr int longestPause = 120'000;
constexpr int longestIfDamaged = 3'600'000;  // it came, but was useless

constexpr int answered = 200;
constexpr int gone = 404;

std::string folderOf(int event) {
    return std::string(folder) + "/" + std::to_string(event);
}

}  // namespace

EventFiles::EventFiles(Scene& scene) : View(scene.stage), scene_(scene), pause_(firstPause) {}

std::string EventFiles::file(int event, const std::string& name) const {
    return scene_.device.documents.path(folderOf(event) + "/" + name);
}

void EventFiles::checkRemoteEventId() {
    // One question at a time; announced clears the flag on every answer, good or bad.
    if (asked_) return;
    asked_ = true;
    scene_.device.http.get(scene_.networkTime->server + "/index.json", "",
                           whileHere([this](const device::HttpAnswer& answer) { announced(answer); }));
}

void EventFiles::announced(const device::HttpAnswer& answer) {
    asked_ = false;
    if (answer.status != answered) pause_ = std::min(pause_, longestPause);
    const auto said = answer.status == answered ? readAnnouncement(answer.text) : std::nullopt;
    if (!said) return askAgain();
    Game& game = scene_.game;
    game.eventData.remoteEventIdReceived = true;
    if (said->event) {
        // Without a known offset to network time the moment of the refresh isn't recorded, but the
        // event is still announced.
        if (game.networkTimeOffset)
            game.eventData.lastEventRefreshTime = scene_.now() + *game.networkTimeOffset;
        announceEvent(game, *said->event);
    }
    // Called even when no event was announced, since files of the one already held may be missing.
    downloadEventFiles();
    changed();
}

/** Ever more seldom: a picture may be damaged where it comes from. */
void EventFiles::askAgain() {
    again_.after(pause_, [this] { checkRemoteEventId(); });
    // The pauses run 10, 20, 40, 80, 160 seconds and on up to an hour. When a request itself
    // failed, the caller has already cut the pause to two minutes, so those stay at 120. Only a
    // complete set of files brings it back to 10.
    pause_ = std::min(2 * pause_, longestIfDamaged);
}

void EventFiles::downloadEventFiles() {
    const Game& game = scene_.game;
    // A new batch waits until the old one is fully answered, so underWay_ counts one event's files
    // only.
    if (trophiesWon(game) == 0 || underWay_ > 0) return;
    const int event = game.eventData.localEventId;
    if (checkEventFiles() || event == 0 || scene_.networkTime->server.empty()) return;
    tried_ = event;
    std::error_code full;  // then the download fails, and tells
    std::filesystem::create_directories(scene_.device.documents.path(folderOf(event)), full);
    for (const std::string name : names) {
        // Files that can be read are kept, so a retry fetches only the missing or damaged ones.
        if (whole(name)) continue;
        ++underWay_;
        scene_.device.http.get(scene_.networkTime->server + "/" + std::to_string(event) + "/" + name,
                               file(event, name),
                               whileHere([this, event, name](const device::HttpAnswer& answer) {
                                   arrived(event, name, answer.status);
                               }));
    }
}

void EventFiles::lookForMissing() {
    // Starts at most one attempt for each newly held event; repeating a failed one is left to
    // askAgain.
    if (scene_.game.eventData.localEventId != tried_) downloadEventFiles();
}

void EventFiles::arrived(int event, const std::string& name, int status) {
    // Counted before any return below, or later downloads would stay blocked.
    --underWay_;
    Game& game = scene_.game;
    if (status != answered) {
        std::error_code missing;
        // A failed request may have left something in the file's place, which must not be taken
        // for the file.
        std::filesystem::remove(file(event, name), missing);
        pause_ = std::min(pause_, longestPause);
    }
    // The held event has changed meanwhile. Its download starts once the last answer for the old
    // one is in, as downloadEventFiles returns while any is under way.
    if (event != game.eventData.localEventId) return downloadEventFiles();
    // Whoever plays an event keeps it, even when its server doesn't know it any more.
    if (status == gone && !eventEntered(game)) {
        dropEvent(game);
        askAgain();
        return changed();
    }
    // The last answer of the batch decides whether the set is complete.
    if (underWay_ > 0) return;
    if (!checkEventFiles()) return askAgain();
    pause_ = firstPause;
    const Seconds now = scene_.now();
    // Two hours ahead of UTC gives -7200.
    game.eventData.localAdjustmentTime = -secondsAheadOfUtc(now);
    deleteOldEventFiles();
    changed();
}

bool EventFiles::checkEventFiles() {
    EventData& event = scene_.game.eventData;
    if (trophiesWon(scene_.game) == 0) return false;
    if (event.localEventId != loaded_) forget();
    // The files are read only until they are loaded, so later calls cost little. The definition
    // comes first in names, and the first file that fails ends the search.
    if (event.localEventId != 0 && loaded_ == 0 &&
        std::ranges::all_of(names, [this](auto name) { return whole(name); })) {
        loaded_ = event.localEventId;
        applyEventDefinition(scene_.game, definition_);
        hurryTestEvent(scene_.game, scene_.now() + scene_.game.networkTimeOffset.value_or(0));
    }
    event.eventDataAvailable = loaded_ != 0;
    return event.eventDataAvailable;
}

/** Reads it. What can't be read goes, and is fetched anew. */
bool EventFiles::whole(const std::string& name) {
    const std::string place = folderOf(scene_.game.eventData.localEventId) + "/" + name;
    const auto path = scene_.device.documents.path(place);
    std::error_code missing;
    if (!std::filesystem::exists(path, missing)) return false;
    if (read(name, place)) return true;
    std::filesystem::remove(path, missing);
    return false;
}

bool EventFiles::read(const std::string& name, const std::string& place) {
    if (name == definitionName) {
        std::string text;
        // A true result from read means an error, and then there is no definition. definition_
        // changes only when the text could be understood.
        const auto said =
            scene_.device.documents.read(place, text) ? std::nullopt : readEventDefinition(text);
        if (said) definition_ = *said;
        return said.has_value();
    }
    if (name == smallPictures) {
        sprite100Sheet = stage_.download(place, 100, 100, 65, 1000, 700);
        return sprite100Sheet->usable();
    }
    sprite128Sheet = stage_.download(place, 128, 128, 4, 256, 256);
    return sprite128Sheet->usable();
}

void EventFiles::forget() {
    loaded_ = 0;
    sprite100Sheet = sprite128Sheet = {};
}

void EventFiles::deleteAll() {
    forget();
    // Lets lookForMissing download the same event again after its files are gone.
    tried_ = 0;
    std::error_code missing;
    std::filesystem::remove_all(scene_.device.documents.path(folder), missing);
}

void EventFiles::deleteOldEventFiles() {
    const int event = scene_.game.eventData.localEventId;
    // With event 7 this looks at 6 down to 2, with event 3 only at 2 and 1, as numbers below 1 are
    // no events.
    for (int old = event - 1; old >= std::max(1, event - keptBefore); --old) {
        std::error_code missing;
        if (!std::filesystem::exists(file(old, definitionName), missing)) continue;
        std::filesystem::remove_all(scene_.device.documents.path(folderOf(old)), missing);
    }
}
