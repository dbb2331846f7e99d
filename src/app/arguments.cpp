#include "app/arguments.h"

#include <algorithm>

Arguments::Arguments(int count, char** words, const std::vector<std::string>& names) {
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--help") {
            values_[word] = {};
        } else if (std::find(names.begin(), names.end(), word) != names.end()) {
            if (i + 1 == count) throw Refused(word + " needs a value.");
            values_[word] = words[++i];
        } else if (word.starts_with("--")) {
            throw Refused("There is no " + word + ".");
        } else {
            rest.push_back(word);
        }
    }
}

std::string Arguments::value(const std::string& name, const std::string& otherwise) const {
    const auto found = values_.find(name);
    return found == values_.end() ? otherwise : found->second;
}

device::Profile Arguments::profile() const {
    const auto name = value("--profile", "android");
    auto profile = device::findProfile(name);
    if (!profile) throw Refused("There is no profile " + name + ".");
    if (has("--language")) profile->speak(value("--language"));
    return *profile;
}
