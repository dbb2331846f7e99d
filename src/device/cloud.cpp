#include "device/cloud.h"

namespace device {

using Result = CloudAnswer::Result;

void LocalCloud::answer(Answered answered, const std::function<CloudAnswer()>& work) {
    turns_.later([this, answered = std::move(answered), work] {
        answered(fails ? CloudAnswer{Result::failed, {}} : work());
    });
}

void LocalCloud::start(Answered answered) {
    answer(std::move(answered), [] { return CloudAnswer{}; });
}

void LocalCloud::find(const std::string& name, Answered answered) {
    answer(std::move(answered), [this, name] {
        return CloudAnswer{copies.contains(name) ? Result::done : Result::missing, {}};
    });
}

void LocalCloud::read(const std::string& name, Answered answered) {
    answer(std::move(answered), [this, name] {
        const auto found = copies.find(name);
        if (found == copies.end()) return CloudAnswer{Result::missing, {}};
        return CloudAnswer{Result::done, found->second.text};
    });
}

void LocalCloud::write(const std::string& name, const CloudCopy& copy, Answered answered) {
    answer(std::move(answered), [this, name, copy] {
        copies[name] = copy;
        return CloudAnswer{};
    });
}

void LocalCloud::pick(const std::string& title, Answered answered) {
    Alert list{.title = title, .text = "Which one?"};
    std::vector<std::string> names;
    for (const auto& [name, copy] : copies) {
        names.push_back(name);
        list.buttons.push_back(copy.description.empty() ? name : copy.description);
    }
    list.buttons.push_back("Close");
    alerts_.show(list, [this, names, answered = std::move(answered)](int button) {
        if (button < 1 || button > static_cast<int>(names.size())) return answered({Result::closed, {}});
        answered(fails ? CloudAnswer{Result::failed, {}}
                       : CloudAnswer{Result::done, copies[names[button - 1]].text});
    });
}

}  // namespace device
