// His days, and his hands.
#include "person.h"

#include <cmath>
#include <filesystem>

#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "text/texts.h"

namespace {

// Hours and days are in seconds, as clock.today() is; minute matches clock.now() and played_.
constexpr int hour = 3600;
constexpr int day = 24 * hour;
constexpr int minute = 60'000;  // milliseconds

constexpr int evening = 19;
constexpr int nightSleep = 8 * hour;  // after which the phone has ended the game

}  // namespace

Person::Person(const std::string& phone) : player_(phone, Player::online) {
    player_.close();
    // Moves on to the next day's evening, whatever the hour now. That day becomes firstDay_, which
    // the diary and the complaints call day 1.
    const std::int64_t midnight = (player_.clock.today() / day + 1) * day;
    firstDay_ = midnight / day;
    player_.clock.advance((midnight + evening * hour - player_.clock.today()) * 1000);
    player_.start();
    wait(9000);
}

void Person::liveADay() {
    leaveUntil(8);
    play(4);
    leaveUntil(13);
    play(4);
    leaveUntil(20);
    play(20);
}

void Person::play(double minutes, const std::string& until) {
    const auto end = player_.clock.now() + std::llround(minutes * minute);
    // The end is checked only between two rounds of work, so play may last a little longer.
    lookAround();
    while (player_.clock.now() < end && !diary.has(until)) workOn();
}

void Person::leaveUntil(int hourOfDay) {
    const std::int64_t today = player_.clock.today();
    std::int64_t then = today / day * day + hourOfDay * hour;
    // From 20:30 until 8 the hour has passed, so it means tomorrow: 11.5 hours, and the game is
    // started anew. From 8:05 until 13 is under 8 hours, and the player is merely away. Neither
    // absence adds to played_.
    if (then <= today) then += day;
    if (then - today < nightSleep) return player_.away(then - today);
    player_.close();
    player_.clock.advance((then - today) * 1000);
    player_.start();
    wait(6000);
}

void Person::noteDown() {
    const auto today = static_cast<int>(player_.clock.today() / day - firstDay_ + 1);
    diary.look(game(), {.day = today, .minutes = static_cast<double>(played_) / minute});
}

/** PICTURES=/tmp/look keeps what he saw. */
void Person::complain(const std::string& about) {
    complaints.push_back("day " + std::to_string(player_.clock.today() / day - firstDay_ + 1) + ": " + about);
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    player_.handset->stage.draw();
    // Numbered after the complaint was added, so 1.png belongs to the first one.
    player_.handset->stage.savePng(std::string(folder) + "/" + std::to_string(complaints.size()) + ".png");
}

// --- His hands ---

void Person::wait(std::int64_t milliseconds) {
    player_.wait(milliseconds);
    played_ += milliseconds;
}

void Person::tapAt(double x, double y, int pause) {
    // The tap itself moves the clock, and played_ must include that time too.
    const auto before = player_.clock.now();
    player_.tap(x, y);
    played_ += player_.clock.now() - before;
    wait(pause);
}

bool Person::tap(const Thing& thing, int pause) {
    // On false nothing was touched and no time has passed; a caller that tries again must wait by
    // itself.
    if (!thing || !thing->shown()) return false;
    const auto at = thing->bounds().middle();
    if (at.x < 0 || at.x > player_.width() || at.y < 0 || at.y > player_.height()) return false;
    tapAt(at.x, at.y, pause);
    return true;
}

bool Person::tapWord(std::string_view key, int pause) {
    return tap(writing(screen(), scene().texts[key].letters), pause);
}

void Person::scrollTo(const Thing& thing, const Thing& window) {
    const auto place = window->bounds();
    // The middle must lie 5% inside the window. In one from 0 to 1000, a thing at 1200 makes the
    // finger go from 500 to 150; if the list follows fully, the thing comes to 850 and is in
    // reach. Its bounds are read afresh after each drag.
    const double edge = 0.05 * place.height();
    for (int drags = 0; drags < 12; ++drags) {
        const double y = thing->bounds().middle().y;
        if (y > place.yMin + edge && y < place.yMax - edge) return;
        const double middle = place.middle().y;
        drag(middle, middle + (y < middle ? 0.35 : -0.35) * place.height());
    }
    complain("something in a list can't be reached");
}

void Person::drag(double fromY, double toY) {
    constexpr int steps = 15;
    using Phase = stage::Touch::Phase;
    const auto finger = [&](Phase phase, double y) {
        player_.handset->touch(phase, 1, player_.width() / 2, y);
    };
    finger(Phase::began, fromY);
    for (int i = 1; i <= steps; ++i) {
        wait(Player::frame);
        // Multiplied before the division, so the steps are fractions in double and not whole
        // numbers.
        finger(Phase::moved, fromY + (toY - fromY) * i / steps);
    }
    wait(300);  // held still, a list doesn't glide on
    finger(Phase::moved, toY);
    finger(Phase::ended, toY);
    wait(300);
}

void Person::openTab(int tab) {
    if (game().selectedTab == tab) return;
    wait(400);  // the tabs don't answer to who taps fast
    for (int tries = 0; tries < 5 && game().selectedTab != tab; ++tries) {
        // Answered before each try, and success is judged by selectedTab, not by whether the tap
        // found its button.
        answerAll();
        tap(scene().tabs->tabs[static_cast<std::size_t>(tab)], 400);
    }
    if (game().selectedTab != tab) complain("tab " + std::to_string(tab) + " doesn't open");
}

void Person::goTo(int factory) {
    if (game().currentFactory == eventFactoryNumber) leaveEvent();
    for (int tries = 0; tries < 12 && game().currentFactory != factory; ++tries) {
        openTab(floorTab);
        answerAll();
        finishPowerUp();
        const StatusBar& bar = *scene().statusBar;
        // A tap that succeeds already waits 1000 ms; one that fails waits as long here, so that
        // each try gives the game time to change. The direction is chosen anew each time: from 3
        // to 5 goes right twice.
        tap(factory > game().currentFactory ? bar.rightButton : bar.leftButton, 1000) ? void() : wait(1000);
    }
    if (game().currentFactory != factory) complain("no way to factory " + std::to_string(factory));
}
