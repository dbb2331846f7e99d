/*
 * Sorts a program's words once, in the constructor, into a map of options and a list of the rest,
 * and answers from these afterwards. profile() stands on value() and pair() to turn the options
 * into a phone. A mistake shows at one of two moments: an unknown option while constructing, a
 * malformed value only when it is asked for.
 */
#include "app/arguments.h"

#include <algorithm>
#include <sstream>
#include <tuple>

Arguments::Arguments(int count, char** words, const std::vector<std::string>& names) {
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--help") {
            values_[word] = {};
        } else if (std::find(names.begin(), names.end(), word) != names.end()) {
            // The next word is taken as the value whatever it looks like; only the end of the
            // words counts as a missing one.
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

std::pair<int, int> Arguments::pair(const std::string& name, const std::string& example, int least) const {
    std::istringstream told(value(name));
    int first = 0;
    int second = 0;
    char between = 0;
    // Any one character may stand between the numbers: 48+96 is read as 48, '+' and 96.
    if (!(told >> first >> between >> second) || std::min(first, second) < least)
        throw Refused(name + " is told as " + example + ".");
    return {first, second};
}

device::Profile Arguments::profile() const {
    const auto name = value("--profile", "android");
    auto profile = device::findProfile(name);
    if (!profile) throw Refused("There is no profile " + name + ".");
    if (has("--language")) profile->speak(value("--language"));
    if (has("--size")) {
        std::tie(profile->pixelWidth, profile->pixelHeight) = pair("--size", "768x1024", 1);
        // These insets belonged to the former screen. They are cleared before --bars is read, so
        // that its values stay.
        profile->insets = {};
    }
    if (has("--bars")) std::tie(profile->insets.top, profile->insets.bottom) = pair("--bars", "48+96", 0);
    return *profile;
}
