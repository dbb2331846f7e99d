#include "game/saver.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "game/cloud_copy.h"
#include "game/daily.h"

namespace {

constexpr std::int64_t nextTry = 100;  // milliseconds, while another save is being written

}  // namespace

Saver::Saver(Game& game, device::Documents& documents, stage::Schedule& schedule, const stage::Clock& clock)
    : game_(game), documents_(documents), clock_(clock), turn_(schedule) {}

void Saver::saveGame() {
    bool busy = writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    if (busy && !turn_.running()) turn_.after(nextTry, [this] { saveWhatWaits(); });
    if (turn_.running())
        waiting_ = true;
    else
        begin(false);
}

bool Saver::saveNow() {
    begin(false);
    return problem().empty();
}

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
    finish();
    waiting_ = false;
    if (game_.applicationExitCalled) {
        problem_ = "the game has ended";
        return;
    }
    // The main file first: it must never be the older one.
    writing_ = std::async(std::launch::async, [this, withBackup, record = writeRecord(game_, now())] {
        std::string wrong = write(main_, record);
        return withBackup && wrong.empty() ? write(backup_, record) : wrong;
    });
}

void Saver::finish() {
    if (writing_.valid()) problem_ = writing_.get();
}

std::string Saver::problem() {
    finish();
    return problem_;
}

bool Saver::loadGame() {
    finish();
    const Found main = read(main_);
    const Found backup = read(backup_);
    const bool backupIsBetter = main.kind != RecordKind::played && backup.kind != RecordKind::foreign;
    if (readRecord(game_, backupIsBetter ? backup.record : main.record, now())) return true;

    bool firstStart = main.record.empty() && backup.record.empty() && !main_.foreign && !backup_.foreign;
    if (firstStart) {
        problem_ = write(main_, writeFirstRecord(game_, now()));
        game_.flyingBillsAvailableToday = flyingBillsInTheFirstDays;
    }
    return false;
}

bool Saver::saveToCloud(device::Cloud& cloud, const std::string& description,
                        device::Cloud::Answered answered) {
    if (!game_.cloudSaveAvailable || (game_.isApple && !game_.cloudInitDone)) return false;
    game_.autoSaveEnabled = true;
    device::CloudCopy copy{writeCloudRecord(game_, now()), description, 0};
    copy.played = static_cast<std::int64_t>(1000 * std::max(0.0, now() - *game_.startTime));
    cloud.write(cloudCopyName(game_), copy,
                [answered = std::move(answered), text = copy.text](device::CloudAnswer answer) {
                    answer.text = text;
                    answered(answer);
                });
    return true;
}

bool Saver::loadFromCloud(const std::function<void()>& endEvent) {
    if (!game_.cloudSaveAvailable) return loadGame();
    return game_.cloudSaveData && readRecord(game_, *game_.cloudSaveData, now(), Origin::cloud, endEvent);
}

bool Saver::loadHandedOver(const std::string& record) {
    return readRecord(game_, record, now());
}

Saver::Found Saver::read(File& file) {
    Found found;
    std::error_code error = documents_.read(file.name, found.record);
    found.kind = judgeRecord(found.record);
    // An empty file is as good as none; one that can't be opened now may be whole.
    bool nothing = error ? error == std::errc::no_such_file_or_directory : found.record.empty();
    file.foreign = !nothing && found.kind == RecordKind::foreign;
    return found;
}

/** Answers what went wrong. */
std::string Saver::write(File& file, const std::string& record) {
    std::error_code error;
    if (file.foreign)
        error = documents_.rename(file.name, file.name + ("." + std::to_string(clock_.today())));
    if (!error || error == std::errc::no_such_file_or_directory) {
        file.foreign = false;
        error = documents_.replace(file.name, record);
    }
    return error ? std::string(file.name) + ": " + error.message() : "";
}
