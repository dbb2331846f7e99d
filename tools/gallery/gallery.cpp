// Goes through every screen of the game, without a display, and saves a picture of each.
#include <algorithm>
#include <iostream>

#include "app/arguments.h"
#include "gallery/screens.h"
#include "gallery/visitor.h"

namespace {

constexpr const char* help = R"(Saves a picture of every screen and dialog of the game.

  gallery [options] FOLDER             all of them, as FOLDER/PROFILE-LANGUAGE/NAME.png
  gallery [options] FOLDER NAME ...    those whose names begin so

  --profile NAME    android (unless told otherwise), apple, tablet, short, amazon
  --size WxH        another screen than the profile's, without a notch
  --bars TOP+BOTTOM what the system's bars cover of it, in pixels
  --language XX     de, ja, zh-Hant ...

  for language in en de ru; do gallery --language $language /tmp/gallery menu shop; done
  montage -label '%d' -geometry 360x+4+4 /tmp/gallery/android-*/menu.png menus.png

Names:)";

// A name counts as a beginning: "menu" also selects "menu-gift", and no names at all select
// everything.
bool wanted(const std::string& name, const std::vector<std::string>& names) {
    return names.empty() ||
           std::ranges::any_of(names, [&](const std::string& begin) { return name.starts_with(begin); });
}

void takePictures(const Arguments& arguments) {
    if (arguments.rest.empty()) throw Refused("Where shall the pictures go?");
    const std::vector<std::string> names(arguments.rest.begin() + 1, arguments.rest.end());
    // All names are checked before a folder is made or a picture taken, so a slip in the last one
    // doesn't come to light halfway through. Each is tested in a list of its own, to find the one
    // that fits nothing.
    for (const std::string& name : names)
        if (std::ranges::none_of(screens, [&](const Screen& screen) { return wanted(screen.name, {name}); }))
            throw Refused("There is no screen " + name + ".");
    // Our own copy, whose name becomes part of the folder: android with --size 720x1280 ends up in
    // android-720x1280-en, apart from the pictures of the plain profile.
    auto phone = arguments.profile();
    for (const char* screen : {"--size", "--bars"})
        if (arguments.has(screen)) phone.name += "-" + arguments.value(screen);
    const auto folder = std::filesystem::path(arguments.rest.front()) /
                        (phone.name + "-" + arguments.value("--language", "en"));
    std::filesystem::create_directories(folder);
    for (const Screen& screen : screens) {
        if (!wanted(screen.name, names)) continue;
        // Made anew for each screen, with that screen's own preparation, so a way doesn't have to
        // leave by the path it came.
        Visitor visitor(phone, screen.before);
        try {
            screen.way(visitor);
            visitor.save(folder / (std::string(screen.name) + ".png"));
        } catch (NotHere) {
            // NotHere is an answer, not a failure: the picture is left out and the next screen
            // follows. Other exceptions end the whole run in main().
            std::cout << phone.name << " has no " << screen.name << '\n';
        }
    }
}

}  // namespace

int main(int count, char** words) {
    try {
        const Arguments arguments(count, words, {"--profile", "--size", "--bars", "--language"});
        // Asked first, because takePictures() refuses a call without a folder.
        if (!arguments.has("--help")) {
            takePictures(arguments);
        } else {
            std::cout << help;
            for (const Screen& screen : screens) std::cout << ' ' << screen.name;
            std::cout << '\n';
        }
        return 0;
    } catch (const std::exception& refused) {
        std::cerr << refused.what() << "\ngallery --help tells what can be asked for.\n";
        return 2;
    }
}
