/*
 * Keeps the account's copies as files in a folder and tells the results some time after the
 * request. start, find, read and write pass through answer, which does the work at once and delays
 * only the telling. pick asks the player first, and reads the file when a button is pressed.
 */
#include "device/cloud.h"

namespace device {

using Result = CloudAnswer::Result;

/** It speaks of whoever was signed in when it was asked. */
void LocalCloud::answer(Answered answered, const std::function<CloudAnswer()>& work) {
    // The work isn't done either, so a silent write changes no file.
    if (silent) return;
    turns_.later([answered = std::move(answered),
                  answer = fails ? CloudAnswer{Result::failed, {}} : work()] { answered(answer); },
                 takes);
}

void LocalCloud::start(Answered answered) {
    answer(std::move(answered), [] { return CloudAnswer{}; });
}

void LocalCloud::find(const std::string& name, Answered answered) {
    answer(std::move(answered), [this, name] { return CloudAnswer{fetch(name).result, {}}; });
}

void LocalCloud::read(const std::string& name, Answered answered) {
    answer(std::move(answered), [this, name] { return fetch(name); });
}

void LocalCloud::write(const std::string& name, const CloudCopy& copy, Answered answered) {
    answer(std::move(answered), [this, name, copy] {
        // replace gives an error code, which counts as true when something went wrong.
        return CloudAnswer{account.replace(name, copy.text) ? Result::failed : Result::done, {}};
    });
}

void LocalCloud::pick(const std::string& title, Answered answered) {
    Alert list{.title = title, .text = "Which one?"};
    std::error_code ignored;  // no folder, no copies
    for (const auto& copy : std::filesystem::directory_iterator(account.path(""), ignored))
        list.buttons.push_back(copy.path().filename());
    // Kept before Close is added: with two copies, buttons 1 and 2 read a file, while 3, like 0,
    // means closed.
    const auto names = list.buttons;
    list.buttons.push_back("Close");
    alerts_.show(list, [this, names, answered = std::move(answered)](int button) {
        if (button < 1 || button > static_cast<int>(names.size())) return answered({Result::closed, {}});
        answered(fails ? CloudAnswer{Result::failed, {}}
                       : fetch(names[static_cast<std::size_t>(button) - 1]));
    });
}

CloudAnswer LocalCloud::fetch(const std::string& name) const {
    CloudAnswer answer;
    const auto error = account.read(name, answer.text);
    if (error)
        answer.result = error == std::errc::no_such_file_or_directory ? Result::missing : Result::failed;
    return answer;
}

}  // namespace device
