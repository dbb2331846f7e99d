/*
 * Keeps what is known of the copy in the player's cloud account, and asks the device for it. On
 * Apple phones connect() reaches the account and ends in one of two signals, opened or outOfReach.
 * read() and pick() only fetch an answer; the copy noted in Game changes once that answer is
 * passed to take(), and forget() drops it.
 */
#include "cloud/account.h"

#include <utility>

#include "device/device.h"
#include "game/cloud_copy.h"
#include "game/game.h"
#include "game/record.h"
#include "game/saver.h"
#include "scene/scene.h"

using Result = device::CloudAnswer::Result;

namespace {

constexpr const char* listTitle = "Brontell!";
constexpr Seconds patience = 15;  // for a word from the account

/** Google's accounts say it in a word when a copy was begun and never written. */
Account::Answered inPlain(Account::Answered answered) {
    // The result stays as it was, so an answer that is done with its text cleared becomes
    // Copy::none once take() has it.
    return [answered = std::move(answered)](device::CloudAnswer answer) {
        if (answer.text == "empty") answer.text.clear();
        answered(answer);
    };
}

}  // namespace

Account::Account(Scene& scene) : View(scene.stage), scene_(scene) {
    // Whatever was asked before this signal counts as asked for an earlier holder, so a refresh()
    // begun before it is dropped.
    listen(stage_.wentOn, [this] { ++holders_; });
}

void Account::connect() {
    if (!scene_.game.isApple || !scene_.game.cloudSaveAvailable || answerDue_.running()) return;
    answerDue_.after(1000 * patience, [this] { outOfReach(); });
    // A late success of an earlier attempt still counts, a late failure doesn't: with attempts_ at
    // 2, a failure that carries 1 returns before it can stop the timer of the second.
    scene_.device.cloud.start(whileHere([this, attempt = ++attempts_](const device::CloudAnswer& answer) {
        const bool done = answer.result == Result::done;
        if (!done && attempt != attempts_) return;  // another one is under way
        answerDue_.cancel();
        scene_.game.cloudInitDone |= done;
        done ? opened() : outOfReach();
    }));
}

void Account::resume(Seconds away) {
    if (connected()) return;
    // After 20 seconds away, more than the 15 of patience, the old wait is dropped; otherwise
    // connect() would find the timer running and return.
    if (away > patience) answerDue_.cancel();
    connect();
}

bool Account::connected() const {
    const Game& game = scene_.game;
    return game.isApple ? game.cloudInitDone : game.googlePlayLoginDone;
}

Account::Copy Account::copy() const {
    const auto& known = scene_.game.cloudSaveData;
    // No value means that no answer was taken; an empty string means that the account has no copy.
    if (!known) return unreadable_ ? Copy::unreadable : Copy::unknown;
    return known->empty() ? Copy::none : Copy::there;
}

void Account::read(Answered answered) {
    scene_.device.cloud.read(cloudCopyName(scene_.game), inPlain(std::move(answered)));
}

void Account::pick(Answered answered) {
    scene_.device.cloud.pick(listTitle, inPlain(std::move(answered)));
}

void Account::write(Answered answered) {
    const std::string& name = scene_.texts["savedGame"].letters;
    // If saveToCloud() refuses, the caller still gets an answer, a failed one, and isn't left
    // waiting.
    if (!scene_.saver->saveToCloud(scene_.device.cloud, name, answered)) answered({Result::failed, {}});
}

void Account::take(const device::CloudAnswer& answer) {
    Game& game = scene_.game;
    unreadable_ = answer.result == Result::failed;
    if (unreadable_) {  // another phone may have saved one since there was none
        // Only a known absence is withdrawn, which turns none into unreadable; a copy known to be
        // there stays known.
        if (game.cloudSaveData == "") game.cloudSaveData.reset();
        return;
    }
    game.cloudSaveData = answer.text;
    game.cloudSaveParameters =
        summariseRecord(answer.text).value_or(CloudSaveParameters{.cloudSaveDate = dateOfCopy(answer.text)});
}

void Account::noteWritten() {
    noteCloudCopy(scene_.game, scene_.now());
}

void Account::forget() {
    scene_.game.cloudSaveData.reset();
    unreadable_ = false;
    // Makes a refresh() under way stale: its read and its write both compare the count they began
    // with.
    ++holders_;
}

void Account::refresh() {
    read(whileHere([this, asked = holders_](const device::CloudAnswer& answer) {
        if (asked != holders_) return;  // it isn't about the copy that would be replaced
        Game& game = scene_.game;
        const auto copy = summariseRecord(answer.text);
        const bool empty = answer.result == Result::done && answer.text.empty() && !game.isApple;
        const bool none = (answer.result == Result::missing || empty) && worthACloudCopy(game);
        const bool givesWay =
            answer.result == Result::done && copy && cloudCopyGivesWay(game, *copy, scene_.now());
        // A failed read makes neither of these true, so it can't lead to a write.
        if (!none && !givesWay) return;
        write(whileHere([this, asked](const device::CloudAnswer& written) {
            if (written.result == Result::done && asked == holders_) refreshed(written);
        }));
    }));
}
