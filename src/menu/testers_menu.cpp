/*
 * Gathers one PresetWish from a hidden panel and hands it out through chosen. The trophy signs and
 * the incident keys only change wish_ and what they show themselves; a preset key writes its
 * number into the same wish and sends it off whole. So trophies and incidents have to be set
 * before a preset is tapped. The wish stays in the menu afterwards and is not reset.
 */
#include "menu/testers_menu.h"

#include <algorithm>

#include "game/economy.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr int tapsToOpen = 3;
// Counted anew from each tap, so three taps may take almost ten seconds together.
constexpr int patience = 5000;  // milliseconds from one tap to the next

constexpr double panelWidth = 0.9;  // of the screen
constexpr double panelWidthTablet = 0.8;
constexpr double panelHeight = 0.66;  // it hides the settings
constexpr double panelDown = 0.03;
constexpr double corner = 30;
constexpr Colour blue = rgb(90, 130, 160);

// Seen from the middle
constexpr double titleUp = 250;
constexpr double presetsUp = 120;
constexpr double trophiesDown = 50;
constexpr double incidentsDown = 160;
constexpr double keyStep = 140;
constexpr double wordDown = 84;
constexpr double wordSize = 0.8;
// Offsets from the row at trophiesDown, not from the middle of the panel.
constexpr Point trophiesPlaces[] = {
    {-150, 0}, {10, 0}, {130, 0}, {210, 0}};  // the word, how many, less, more

constexpr double dipped = 0.8;
const Pace springsBack{.time = 100, .ease = Ease::outQuad};

constexpr const char* presetWords[] = {"Reset", "Demo 1", "Demo 2", "Demo 3"};
constexpr const char* incidentWords[] = {"Balloons", "Ice", "Quitter"};

// Keys act when the finger is lifted; the other phases of a touch change nothing.
bool ended(const Touch& touch) {
    return touch.phase == Touch::Phase::ended;
}

}  // namespace

TestersMenu::TestersMenu(Scene& scene, const Ref<Group>& parent, const Ref<Text>& version)
    : View(scene.stage), group(parent->group()), scene_(scene) {
    group->place(scene.layout.screenW / 2, scene.layout.contentHeight / 2);
    group->visible = false;
    createPanel();
    createPresets();
    createTrophies();
    createIncidents();
    onTouch(version, [this](const Touch& touch) {
        if (ended(touch)) tapVersion();
        return true;
    });
}

void TestersMenu::createPanel() {
    const Layout& l = scene_.layout;
    const auto panel =
        group->box((l.iPad ? panelWidthTablet : panelWidth) * l.screenW, panelHeight * l.contentHeight, blue);
    panel->corner = corner * l.scaler;
    panel->y = panelDown * l.contentHeight;
    panel->stopTouches();
    const auto title = letters(scene_, group, LetterSize::middle, "Debug Menu");
    title->y = -titleUp * l.scalerY;
}

// The word hangs on the key's own group, so it shrinks with the picture in dip(). The picture is
// handed back too, for keys that change their face later.
TestersMenu::Key TestersMenu::addKey(const char* face, const char* word, Point at) {
    const Layout& l = scene_.layout;
    const auto key = group->group();
    drawn_.place(key, at);
    const auto picture = key->sprite(scene_.sheets->menuIcons, face);
    drawn_.size(picture);
    const auto written = letters(scene_, key, LetterSize::middle, word);
    written->scale(wordSize);
    written->y = wordDown * l.scalerY;
    return {key, picture};
}

void TestersMenu::createPresets() {
    // Counted from 1 because i is cast straight to Preset; place 0 of the array stays empty. The
    // keys stand evenly about the middle: i = 1 to 4 gives x = -210, -70, 70 and 210.
    for (int i = 1; i <= 4; ++i) {
        presets[i] =
            addKey(i == 1 ? "greenoff" : "yellowoff", presetWords[i - 1], {(i - 2.5) * keyStep, -presetsUp})
                .group;
        onTouch(presets[i], [this, i](const Touch& touch) {
            if (ended(touch))
                dip(presets[i], [this, i] {
                    // Runs only once the key has sprung back, and sends the wish as it is at that
                    // moment.
                    wish_.preset = static_cast<Preset>(i);
                    chosen(wish_);
                });
            return true;
        });
    }
}

void TestersMenu::createTrophies() {
    const auto write = [&](const char* word, Point at, double size) {
        const auto written = letters(scene_, group, LetterSize::middle, word);
        drawn_.place(written, {at.x, trophiesDown + at.y});
        written->scale(size);
        return written;
    };
    write("Trophies: ", trophiesPlaces[0], 1);
    trophies = write("Default", trophiesPlaces[1], 1);
    less = write("-", trophiesPlaces[2], 2);
    more = write("+", trophiesPlaces[3], 2);
    const auto changes = [this](const Ref<Text>& sign, int by) {
        onTouch(sign, [this, by](const Touch& touch) {
            if (ended(touch)) changeTrophies(by);
            return true;
        });
    };
    changes(less, -1);
    changes(more, 1);
}

void TestersMenu::changeTrophies(int by) {
    // An untouched wish counts as 0, so the first tap on plus gives 1 and the first on minus gives
    // 0. Either one sets the value, and "Default" does not come back.
    wish_.trophies = std::clamp(wish_.trophies.value_or(0) + by, 0, numberOfTrophies);
    trophies->set(*wish_.trophies);
}

void TestersMenu::createIncidents() {
    for (int i = 1; i <= 3; ++i) {
        const Key key = addKey("exclamationoff", incidentWords[i - 1], {(i - 2.0) * keyStep, incidentsDown});
        incidents[i] = key.group;
        signs_[i] = key.face;
        onTouch(incidents[i], [this, i](const Touch& touch) {
            if (ended(touch)) switchIncident(i);
            return true;
        });
    }
}

void TestersMenu::switchIncident(int kind) {
    // In the order of incidentWords, and kind counts from 1: 1 is Balloons, 2 Ice, 3 Quitter. A
    // change to one list needs the same change in the other.
    bool PresetWish::*const wishes[] = {&PresetWish::bubbleWrap, &PresetWish::ice, &PresetWish::resignation};
    bool& happens = wish_.*wishes[kind - 1];
    happens = !happens;
    signs_[kind]->show(happens ? "exclamationon" : "exclamationoff");
    dip(incidents[kind]);
}

void TestersMenu::dip(const Ref<Group>& key, Act done) {
    scene_.sounds->click();
    // A second tap may come within the 100 ms of the spring; the old tween must not go on pulling
    // at the scale.
    stage_.tweens.cancel(key);
    key->scale(dipped);
    tween(key, {.scaleX = 1, .scaleY = 1}, springsBack, std::move(done));
}

void TestersMenu::tapVersion() {
    // A single timer serves all taps, and its end wipes the count. Opening sets the count to zero
    // as well, so three more taps are needed to bring the panel to the front again.
    forget_.after(patience, [this] { taps_ = 0; });
    if (++taps_ < tapsToOpen) return;
    taps_ = 0;
    group->visible = true;
    group->toFront();
}
