/*
 * Turns the state of a game into named events and keeps each with the time at which it was first
 * seen. Each look derives all names that hold at that moment, and note() drops those already
 * known, so looking often is harmless and makes the times finer. Entries are only appended, which
 * lets tell() go on from a mere index.
 */
#include "diary.h"

#include <algorithm>
#include <cmath>
#include <iomanip>
#include <ostream>

#include "game/standing.h"

namespace {

constexpr int notedLevels = 10;

}  // namespace

// now_ is set first because note() stamps entries with it. With one trophy the names begin with
// "round 2: ", so that factories opened anew count as new events.
void Diary::look(const Game& game, const When& now) {
    now_ = now;
    const int trophies = static_cast<int>(game.achievementProgress[Task::trophies]);
    if (trophies > 0) note("trophy " + std::to_string(trophies));
    const std::string round = trophies > 0 ? "round " + std::to_string(trophies + 1) + ": " : "";
    for (int number = 1; number <= factoriesOpen(game); ++number)
        lookAt(game.factory[number], round + "factory " + std::to_string(number));
}

void Diary::lookAt(const Factory& factory, const std::string& name) {
    note(name + " open");
    // Catches up on levels passed between two looks: level 25 notes 10 and 20.
    for (int level = notedLevels; level <= factory.factoryLevel; level += notedLevels)
        note(name + " level " + std::to_string(level));
    const auto& tables = factory.workerStats;
    if (std::ranges::all_of(tables, employed)) note(name + " full");
    const auto isRobot = [](const WorkerStats& worker) { return worker.robotType != 0; };
    if (std::ranges::any_of(tables, isRobot)) note(name + " robot");
    if (std::ranges::all_of(tables, isRobot)) note(name + " robots");
}

void Diary::note(const std::string& event) {
    if (!has(event)) entries_.push_back({event, now_});
}

bool Diary::has(const std::string& event) const {
    return std::ranges::find(entries_, event, &Entry::event) != entries_.end();
}

double Diary::minutesTo(const std::string& event) const {
    const auto found = std::ranges::find(entries_, event, &Entry::event);
    // Infinity fails any upper limit that a test sets.
    return found == entries_.end() ? INFINITY : found->when.minutes;
}

void Diary::tell(std::ostream& out) {
    for (; told_ < entries_.size(); ++told_) {
        const auto& [event, when] = entries_[told_];
        const int minutes = static_cast<int>(when.minutes);
        // 135.7 minutes appear as 2:15. The fill character persists, unlike the width, and must be
        // set back to a space.
        out << "day " << std::setw(2) << when.day << "  " << std::setw(3) << minutes / 60 << ":"
            << std::setw(2) << std::setfill('0') << minutes % 60 << std::setfill(' ') << "  " << event
            << "\n";
    }
    out.flush();
}
