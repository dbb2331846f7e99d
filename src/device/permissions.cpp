/*
 * Answers whether the player allows something, from memory first and then from a small file for
 * each permission. Asking shows an alert only while there is something left to say, and the choice
 * is stored both ways, so state() gives it from then on.
 */
#include "device/permissions.h"

namespace device {

namespace {

constexpr const char* allowed = "yes";

const char* fileFor(Permission what) {
    return what == Permission::tracking ? "tracking" : "reminders";
}

}  // namespace

Permitted LocalPermissions::state(Permission what) const {
    if (const auto found = decided.find(what); found != decided.end()) return found->second;
    std::string answer;
    // Any failure to read counts as undecided; a file with anything but "yes" counts as no.
    if (settings_.read(fileFor(what), answer)) return Permitted::undecided;
    return answer == allowed ? Permitted::yes : Permitted::no;
}

void LocalPermissions::ask(Permission what, const Plea& plea, Answered answered) {
    const Permitted now = state(what);
    const bool refused = now == Permitted::no;
    if (now == Permitted::yes || (refused && plea.pointer.title.empty()))
        return turns_.later([now, answered = std::move(answered)] { answered(now); });
    Alert question = refused ? plea.pointer : plea.reason;
    // Only a reason can lack its title here: a refusal without a pointer title was answered above.
    if (question.title.empty())
        question.title = what == Permission::tracking ? "May this game follow what you do in other apps?"
                                                      : "May this game send you reminders?";
    question.buttons = {refused ? "Settings" : "Allow", refused ? "Cancel" : "Don't allow"};
    alerts_.show(question, [this, what, answered = std::move(answered)](int button) {
        // Button 1 is the first, "Allow" or "Settings"; any other number means no.
        decided[what] = button == 1 ? Permitted::yes : Permitted::no;
        settings_.replace(fileFor(what), button == 1 ? allowed : "no");
        answered(decided[what]);
    });
}

}  // namespace device
