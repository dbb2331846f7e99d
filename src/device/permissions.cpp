#include "device/permissions.h"

namespace device {

Permitted LocalPermissions::state(Permission what) const {
    const auto found = decided.find(what);
    return found == decided.end() ? Permitted::undecided : found->second;
}

void LocalPermissions::ask(Permission what, const Alert& reason, Answered answered) {
    if (state(what) != Permitted::undecided) {
        turns_.later([this, what, answered = std::move(answered)] { answered(state(what)); });
        return;
    }
    auto question = reason;
    if (question.title.empty())
        question.title = what == Permission::tracking ? "May this game follow what you do in other apps?"
                                                      : "May this game send you reminders?";
    question.buttons = {"Allow", "Don't allow"};
    alerts_.show(question, [this, what, answered = std::move(answered)](int button) {
        decided[what] = button == 1 ? Permitted::yes : Permitted::no;
        answered(decided[what]);
    });
}

}  // namespace device
