// What the game runs on: which phone, how large its screen is, what language it speaks, which store
// sells for it. The desktop plays an Android phone with the Google store unless told otherwise:
//
//   Profile phone = *findProfile("tablet");
//   phone.speak("de-AT");
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace device {

enum class System { android, apple };
enum class Shop { google, apple, amazon };

/** What a notch, round corners or the system's bars take from the screen, in the game's units. */
struct Insets {
    double top = 0;
    double left = 0;
    double bottom = 0;
    double right = 0;
};

struct Size {
    double width = 0;
    double height = 0;
};

struct Profile {
    std::string name = "android";  // by which it is chosen
    std::string maker = "Google";
    std::string model = "Pixel";
    System system = System::android;
    std::string systemVersion = "15";
    int apiLevel = 35;  // Android only
    Shop shop = Shop::google;

    int pixelWidth = 1080;
    int pixelHeight = 1920;
    Insets insets;

    std::string language = "en";   // of the buttons and menus: en, pt-BR, zh-Hant
    std::string locale = "en_US";  // language and country: de_AT, zh_TW
    int sampleRate = 48000;        // that its speaker likes best, in Hz

    bool apple() const { return system == System::apple; }
    bool amazon() const { return shop == Shop::amazon; }
    /** Newer Android draws its own bars over the game, and says where. */
    bool barsLieOver() const { return !apple() && apiLevel >= 35; }
    /** The area that the game lays itself out in: the screen's own pixels, but for broad Apple tablets. */
    Size content() const;
    /** Takes a language as people write it: DE, pt-BR, zh_TW, zh-Hant. */
    void speak(std::string_view tag);
};

/** Android phone, Apple phone, tablet, short phone, Amazon tablet. */
const std::vector<Profile>& profiles();
std::optional<Profile> findProfile(std::string_view name);

}  // namespace device
