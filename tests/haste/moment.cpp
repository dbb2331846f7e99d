/*
 * Runs a stretch of play in a forked child, so that the parent's game stays as it was and the next
 * run starts from the same state. The child plays the deeds, lets the rest of the time pass and
 * writes its outcome as JSON into a pipe; the parent reads it to the end, reaps the child and
 * restores the files, which the fork doesn't separate. While the child plays, each frame is
 * watched for alerts and covers that may be gone by the end.
 */
#include "moment.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cstdio>
#include <iomanip>
#include <nlohmann/json.hpp>
#include <sstream>

#include "game/record.h"
#include "game/saver.h"
#include "monkey/travels.h"
#include "stage/touches.h"

using nlohmann::json;

namespace {

constexpr std::int64_t lifetime = 3200;  // milliseconds: until what three taps began stands still
constexpr unsigned longest = 60;         // seconds of this computer's; then something hangs
constexpr double slips = 0.05;           // of the screen's width: so far a thumb slides while it taps

void strip(json& record, std::initializer_list<const char*> keys) {
    for (const char* key : keys) record.erase(key);
}

/** Takes away what the people make, and when it was written down. */
void stripWork(json& record) {
    // A missing "f" or "w6" becomes null by the indexing, and a loop over null runs no rounds.
    strip(record, {"suspendTime", "t2", "a1"});
    for (json& factory : record["f"]) {
        strip(factory, {"su", "to", "cu"});
        for (json& slot : factory["w6"]) strip(slot, {"rc", "cu", "st", "is", "re", "bo"});
    }
}

/** A few coins among very many are no difference. */
std::string inWords(const json& value) {
    // Ten significant digits: 12345678901234.0 and 12345678904321.0 both read 1.23456789e+13.
    // Floats inside an object or array are dumped in full.
    if (!value.is_number_float()) return value.dump();
    std::ostringstream words;
    words << std::setprecision(10) << value.get<double>();
    return words.str();
}

}  // namespace

/** The sanitizer keeps less of what was let go: the less memory a process holds, the faster it is doubled. */
extern "C" const char* __asan_default_options() {
    return "quarantine_size_mb=8:malloc_context_size=2";
}

void Life::wait(std::int64_t milliseconds) {
    // Goes in whole frames, so the last one may overshoot; zero or less passes no time.
    for (; milliseconds > 0; milliseconds -= Visitor::frameTime) {
        visitor_.frame();
        watch();
    }
}

void Life::watch() {
    const auto& phone = visitor_.phone();
    if (const auto* alert = phone.alerts.open()) phone_["asks: " + alert->title] = "yes";
    // Counts only the change from uncovered to covered: no, yes, yes, no, yes makes two videos.
    if (phone.covered() && !covered_) phone_["videos"] = std::to_string(++videos_);
    covered_ = phone.covered();
}

void Life::touch(stage::Touch::Phase phase, stage::Point place, int finger) {
    visitor_.handset().touch(phase, finger, place.x, place.y);
}

void Life::tap(stage::Point place, int finger) {
    touch(stage::Touch::Phase::began, place, finger);
    wait(tapTime);
    // On a screen 400 wide the finger slides by 20. No frame passes between the slide and the
    // lift.
    place.x += slips * visitor_.width();
    touch(stage::Touch::Phase::moved, place, finger);
    touch(stage::Touch::Phase::ended, place, finger);
}

Outcome Life::outcome() {
    // Starts from a copy, so phone_ keeps only what watch() has put there.
    Outcome found = phone_;
    json record = json::parse(writeRecord(game(), visitor_.now()));
    stripWork(record);
    for (const auto& [key, value] : record.items()) found["record's " + key] = inWords(value);
    found["tab"] = std::to_string(game().selectedTab);
    found["wants to buy"] = game().initiatedPurchase;
    for (const std::string& place : whereabouts(scene())) found["is at: " + place] = "yes";
    const auto& cloud = visitor_.phone().cloud.account;
    for (const std::string& name : cloud.startingWith("")) cloud.read(name, found["cloud's " + name]);
    return found;
}

std::vector<Ref<Object>> Life::under(stage::Point place) {
    return stage::Touches::under(visitor_.handset().stage.root(), place);
}

// copies_ is made from documents_, which must therefore be declared first. The copies lie outside
// documents_, or putBack() would delete them too.
Moment::Moment(Visitor& visitor)
    : visitor_(visitor),
      documents_(visitor.handset().documents.path("")),
      copies_(documents_.parent_path().string() + "_copies") {
    // No other thread may be at work when the process is doubled.
    visitor.phone().http.poll();
    visitor.scene().saver->problem();
    std::filesystem::copy(documents_, copies_, std::filesystem::copy_options::recursive);
}

Moment::~Moment() {
    std::filesystem::remove_all(copies_);
}

void Moment::putBack() {
    // Emptied first, so that files the child has added go as well, and because copy() without an
    // overwrite option fails on a file that exists.
    for (const auto& entry : std::filesystem::directory_iterator(documents_))
        std::filesystem::remove_all(entry);
    std::filesystem::copy(copies_, documents_, std::filesystem::copy_options::recursive);
}

Outcome Moment::live(const std::function<void(Life&)>& deeds) {
    std::array<int, 2> pipe{};
    if (::pipe(pipe.data()) != 0) throw std::runtime_error("no pipe");
    const pid_t twin = fork();
    if (twin == 0) {
        // The alarm's signal ends a child that hangs; its end of the pipe closes with it, and the
        // parent reads on to a status other than 0.
        alarm(longest);
        static_cast<void>(visitor_.phone().http.internet.release());  // its thread has stayed behind
        // Taken before the deeds: if they last 800 ms, 2400 are waited afterwards; if they last
        // longer than the lifetime, none.
        const std::int64_t end = visitor_.time() + lifetime;
        Life life(visitor_);
        deeds(life);
        if (!life.over()) life.wait(end - visitor_.time());
        const std::string told = json(life.over() ? Outcome() : life.outcome()).dump();
        std::FILE* out = fdopen(pipe[1], "w");
        std::fwrite(told.data(), 1, told.size(), out);
        std::fclose(out);
        // Leaves without the exit handlers and static destructors inherited from the test run;
        // fclose() has already flushed the outcome.
        _exit(0);
    }
    // While the parent held this end open, read() would never report the end.
    close(pipe[1]);
    std::string told;
    std::array<char, 1 << 16> part{};
    // Read before waiting: a pipe holds only so much, and a child blocked in writing would never
    // exit.
    for (ssize_t count = 0; (count = read(pipe[0], part.data(), part.size())) > 0;)
        told.append(part.data(), static_cast<std::size_t>(count));
    close(pipe[0]);
    int status = 0;
    waitpid(twin, &status, 0);
    // Only after the child has ended, since until then it could still write files.
    putBack();
    EXPECT_EQ(status, 0) << "the game has ended";
    return status == 0 ? json::parse(told).get<Outcome>() : Outcome();
}
