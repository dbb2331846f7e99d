/*
 * Turns the game into a record and writes it to the main file, at times to the backup as well, on
 * a thread of its own. Saves of every kind lead to begin(), and tryAgainLater() looks at the
 * outcome and repeats what failed. The writing thread uses record_, main_ and backup_, so finish()
 * must have waited for it before anything else touches them. Loading reads both files, notes in
 * their flags whether they may be replaced, and goes on with the better one.
 */
#include "game/saver.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <system_error>
#include <thread>
#include <utility>

#include "game/cloud_copy.h"
#include "game/daily.h"
#include "game/goods.h"

namespace {

constexpr std::int64_t nextTry = 100;     // milliseconds, while another save is being written
constexpr std::int64_t failedTry = 3000;  // and after one that failed

// A phone that is short of something for a moment soon has it again.
constexpr int readTries = 10;
constexpr std::chrono::milliseconds readPause{20};

// Part of the name of a file set aside unread; lookAside() finds it again by this.
constexpr const char* unopenedSign = ".unopened";

bool neverWritten(const std::error_code& error) {
    return error.value() == ENOENT;
}

}  // namespace

Saver::Saver(Game& game, device::Documents& documents, stage::Schedule& schedule, const stage::Clock& clock)
    : game_(game), documents_(documents), clock_(clock), turn_(schedule), again_(schedule) {}

// While a write is under way, turn_ is started to look again in 100 milliseconds. As long as turn_
// runs, a call only sets waiting_, so ten calls in that time end in one write.
void Saver::saveGame() {
    countBoughtBills(game_);  // each time, though the save may wait: more bills may come meanwhile
    if (busy() && !turn_.running()) turn_.after(nextTry, [this] { saveWhatWaits(); });
    if (turn_.running())
        waiting_ = true;
    else
        begin(false);
}

// problem() waits for the write that begin() has started, so the answer is about this very save.
bool Saver::saveNow() {
    begin(false);
    return problem().empty();
}

// savedRecord() prefers a readable backup to an unplayed main file. Left in place, the old backup
// would bring the old game back at the next start.
bool Saver::saveOther() {
    if (!saveNow()) return false;
    // The old game's backup would be the better file.
    if (judgeRecord(record_).kind == RecordKind::unplayed)
        documents_.rename(backup_.name, freeName(backup_.name));
    return true;
}

// turn_ runs through both waits, so saves asked for meanwhile are only noted. begin() clears that
// note, so after a backup just the saves that came later are still written.
void Saver::backUpAfter(std::int64_t milliseconds, std::int64_t rest) {
    turn_.after(milliseconds, [this, rest] {
        if (game_.achievementProgress[Task::harvests] > 0) begin(true);
        if (rest > 0)
            turn_.after(rest, [this] { saveWhatWaits(); });
        else
            saveWhatWaits();
    });
}

void Saver::saveWhatWaits() {
    if (waiting_) saveGame();
}

void Saver::begin(bool withBackup) {
    // The thread may still be reading record_, which is replaced below.
    finish();
    waiting_ = false;
    if (game_.applicationExitCalled) {
        problem_ = "the game has ended";
        return;
    }
    record_ = writeRecord(game_, now());
    // The main file first: it must never be the older one.
    const auto writeFiles = [this, withBackup] {
        // The backup is touched only when the main file was written, so one good file is left if
        // the disk fails.
        std::string wrong = write(main_);
        return withBackup && wrong.empty() ? write(backup_) : wrong;
    };
    try {
        // Must be launch::async: a deferred task wouldn't start until get(), and busy() would
        // answer true all that time.
        writing_ = std::async(std::launch::async, writeFiles);
    } catch (const std::system_error&) {  // the phone has no thread left: the game waits for the disk
        problem_ = writeFiles();
    }
    tryAgainLater(withBackup);
}

// Looks every three seconds until the write has ended. After a failure begin() writes the game as
// it is by then, not the old record, and starts this watch again; after a success the watch ends.
void Saver::tryAgainLater(bool withBackup) {
    again_.after(failedTry, [this, withBackup] {
        if (busy())
            tryAgainLater(withBackup);
        else if (!problem().empty())
            begin(withBackup);
    });
}

bool Saver::busy() const {
    return writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

// get() leaves the future invalid, so a second call keeps the problem that the first one found.
void Saver::finish() {
    if (writing_.valid()) problem_ = writing_.get();
}

std::string Saver::problem() {
    finish();
    return problem_;
}

/** The better of the two files. */
std::string Saver::savedRecord() {
    finish();
    lookAside();
    // lookAside() comes first, as it may put another file in the main one's place. A played main
    // file wins at once. Otherwise the backup does if it can be read, also when both are unplayed;
    // with both foreign the main text is returned.
    const Found main = read(main_);
    const Found backup = read(backup_);
    const bool backupIsBetter =
        main.judged.kind != RecordKind::played && backup.judged.kind != RecordKind::foreign;
    return backupIsBetter ? backup.record : main.record;
}

bool Saver::loadGame() {
    const std::string record = savedRecord();
    if (readRecord(game_, record, now())) return true;

    const auto there = [](const File& file) { return file.foreign || file.unopened; };
    // The flags were set while savedRecord() read the files. A first record is written only if
    // both are missing or empty; a damaged or unopened file stays where it is for now.
    if (record.empty() && !there(main_) && !there(backup_)) {
        record_ = writeFirstRecord(game_, now());
        problem_ = write(main_);
        tryAgainLater(false);
        game_.flyingBillsAvailableToday = flyingBillsInTheFirstDays;
    }
    return false;
}

bool Saver::saveToCloud(device::Cloud& cloud, const std::string& description,
                        device::Cloud::Answered answered) {
    if (!game_.cloudSaveAvailable || (game_.isApple && !game_.cloudInitDone)) return false;
    game_.autoSaveEnabled = true;
    device::CloudCopy copy{writeCloudRecord(game_, now()), description, 0};
    const Seconds began = *game_.startTime;
    // In milliseconds: 90 seconds since the start give 90000. A clock that was set back gives 0
    // instead of a negative time.
    if (began > 0) copy.played = static_cast<std::int64_t>(1000 * std::max(0.0, now() - began));
    cloud.write(cloudCopyName(game_), copy,
                [answered = std::move(answered), text = copy.text](device::CloudAnswer answer) {
                    answer.text = text;
                    answered(answer);
                });
    return true;
}

std::optional<Game> Saver::gameFromCloud() {
    const bool cloud = game_.cloudSaveAvailable;
    const std::string record = cloud ? game_.cloudSaveData.value_or("") : savedRecord();
    // Reads into a copy, so the running game stays as it is when the record is refused.
    Game game = game_;
    if (!readRecord(game, record, now(), cloud ? Origin::cloud : Origin::file)) return std::nullopt;
    if (cloud) beginEventAnew(game, now());
    bringPurchases(game_, game);
    return game;
}

// Up to ten reads with nine pauses between them, so at most 180 milliseconds of sleep. A missing
// file is answered at once, since waiting wouldn't bring it.
std::error_code Saver::readPatiently(const std::string& name, std::string& text) const {
    for (int tries = readTries;; --tries) {
        const std::error_code error = documents_.read(name, text);
        if (!error || neverWritten(error) || tries == 1) return error;
        std::this_thread::sleep_for(readPause);
    }
}

Saver::Found Saver::read(File& file) {
    Found found;
    const std::error_code error = readPatiently(file.name, found.record);
    // What was read before an error may be half a record, so it is dropped and never judged.
    if (error) found.record.clear();
    found.judged = judgeRecord(found.record);
    file.unopened = error && !neverWritten(error);
    // An empty file is as good as none.
    file.foreign = !found.record.empty() && found.judged.kind == RecordKind::foreign;
    return found;
}

/** A game that couldn't be opened at an earlier start may have been moved aside since. If it is the one that
    was played further, it takes its place again. */
void Saver::lookAside() {
    for (const std::string& name : documents_.startingWith("brontell")) {
        if (name.find(unopenedSign) == std::string::npos) continue;
        std::string record;
        if (readPatiently(name, record)) continue;
        const Judgement aside = judgeRecord(record);
        // Read anew for each candidate, because the one before may have become the main file. If
        // the main file can't be opened there is nothing to compare with, and everything stays in
        // place.
        const Found main = read(main_);
        if (main_.unopened) return;
        const bool further = aside.kind == RecordKind::played && (main.judged.kind != RecordKind::played ||
                                                                  aside.harvests > main.judged.harvests);
        if (further) {
            documents_.rename(main_.name, freeName(main_.name));
            documents_.rename(name, main_.name);
        } else {
            // The new name lacks the sign, so this file isn't looked at again at later starts.
            documents_.rename(name, freeName(main_.name));
        }
    }
}

/** For a file that must give way. */
std::string Saver::freeName(const std::string& name) const {
    // Counts up from the clock's number until no file name begins with the result. So "x.170" is
    // passed over also when only "x.1701" exists.
    for (std::int64_t number = clock_.today();; ++number)
        if (std::string found = name + "." + std::to_string(number); documents_.startingWith(found).empty())
            return found;
}

/** Answers what went wrong. */
std::string Saver::write(File& file) {
    std::error_code error;
    if (file.unopened)
        error = documents_.rename(file.name, freeName(std::string(file.name) + unopenedSign));
    else if (file.foreign)
        error = documents_.rename(file.name, freeName(file.name));
    // If moving aside fails, nothing is replaced and the flag stays, so the next try moves it
    // first again. A file that has vanished meanwhile needs no moving.
    if (!error || neverWritten(error)) {
        file.foreign = file.unopened = false;
        error = documents_.replace(file.name, record_);
    }
    return error ? std::string(file.name) + ": " + error.message() : "";
}
