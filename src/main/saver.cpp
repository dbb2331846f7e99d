/*
 * Writes the game's record to a main and a backup file, reads it back at start, and exchanges
 * copies with the cloud. Both files go through read() and write(), which share the foreign mark:
 * what couldn't be read is renamed before anything takes its place. The back-up timer doubles as a
 * gate, since saveGame() only notes its wish in waiting_ while it runs, and endHold() makes up for
 * it.
 */
#include "main/saver.h"

#include <algorithm>
#include <utility>

#include "main/daily.h"
#include "main/record.h"

Saver::Saver(Game& game, device::Documents& documents, stage::Schedule& schedule, const stage::Clock& clock)
    : game_(game), documents_(documents), clock_(clock), backUpTimer_(schedule) {}

bool Saver::saveGame() {
    if (!backUpTimer_.running()) return saveNow();
    waiting_ = true;
    return false;
}

bool Saver::saveNow() {
    bool written = write(main_, writeRecord(game_, now()));
    if (written) waiting_ = false;
    return written;
}

bool Saver::backUp(bool force) {
    if (game_.achievementProgress[Task::harvests] == 0 && !force) return false;
    // The main file first: it must never be the older one.
    const std::string record = writeRecord(game_, now());
    // If the main file can't be written, the backup is left as it was.
    if (!write(main_, record)) return false;
    waiting_ = false;
    return write(backup_, record);
}

// The same timer serves both waits, so saveGame() keeps holding back during the rest. With 2000
// and 1000 saves are held for about three seconds. A backup that succeeds also settles the saves
// noted before it, and endHold() writes only for those that came later or if the backup didn't
// happen.
void Saver::backUpAfter(std::int64_t milliseconds, std::int64_t rest) {
    backUpTimer_.after(milliseconds, [this, rest] {
        backUp();
        if (rest > 0)
            backUpTimer_.after(rest, [this] { endHold(); });
        else
            endHold();
    });
}

void Saver::endHold() {
    if (waiting_) saveNow();
}

bool Saver::loadGame() {
    const std::string main = read(main_);
    const std::string backup = read(backup_);
    const bool backupIsGood = judgeRecord(backup) != RecordKind::foreign;
    // The backup gets its turn only if it is readable and the main file holds no played game.
    if (judgeRecord(main) == RecordKind::played || !backupIsGood) {
        if (readRecord(game_, main, now())) return true;
    } else {
        return readRecord(game_, backup, now());
    }

    // A file that exists but failed to read is marked foreign, so a disk error isn't mistaken for
    // a new player.
    bool firstStart = main.empty() && backup.empty() && !main_.foreign && !backup_.foreign;
    if (firstStart) {
        write(main_, writeFirstRecord(game_, now()));
        game_.flyingBillsAvailableToday = flyingBillsInTheFirstDays;
    }
    return false;
}

bool Saver::saveToCloud(device::Cloud& cloud, const std::string& description,
                        device::Cloud::Answered answered) {
    if (!game_.cloudSaveAvailable || (game_.isApple && !game_.cloudInitDone)) return false;
    game_.autoSaveEnabled = true;
    device::CloudCopy copy{writeCloudRecord(game_, now()), description, 0};
    // Seconds become milliseconds: 90 seconds since startTime give 90000. A clock that was set
    // back gives 0 rather than a negative time. startTime must be set by now.
    copy.played = static_cast<std::int64_t>(1000 * std::max(0.0, now() - *game_.startTime));
    cloud.write(game_.isApple ? "savegame" : "autosave", copy, std::move(answered));
    return true;
}

bool Saver::loadFromCloud(const std::function<void()>& endEvent) {
    if (!game_.cloudSaveAvailable) return loadGame();
    return game_.cloudSaveData && readRecord(game_, *game_.cloudSaveData, now(), Origin::cloud, endEvent);
}

/** Empty when there is no such file, or nothing in it. */
std::string Saver::read(File& file) {
    std::string text;
    std::error_code error = documents_.read(file.name, text);
    bool missing = error == std::errc::no_such_file_or_directory;
    file.foreign = (error && !missing) || (!text.empty() && judgeRecord(text) == RecordKind::foreign);
    return text;
}

bool Saver::write(File& file, const std::string& record) {
    std::error_code error;
    // Once the exit has been called nothing is written any more, and the caller learns it through
    // problem().
    if (game_.applicationExitCalled) {
        error = std::make_error_code(std::errc::operation_canceled);
    } else {
        if (file.foreign)
            error = documents_.rename(file.name, file.name + ("." + std::to_string(clock_.today())));
        // A foreign file that has vanished needs no moving aside. Any other failure of the rename
        // skips the replacement, so the unread file survives under its name.
        if (error == std::errc::no_such_file_or_directory) error.clear();
        if (!error) file.foreign = false;
        if (!error) error = documents_.replace(file.name, record);
    }
    problem_ = error ? std::string(file.name) + ": " + error.message() : "";
    return !error;
}
