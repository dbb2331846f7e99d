// For testers, behind three quick taps on the version: four games to begin from, with as many trophies as
// they like, and what shall have happened in them.
#pragma once

#include <array>

#include "game/presets.h"
#include "scene/placing.h"
#include "stage/signal.h"

struct Scene;

class TestersMenu : public View {
  public:
    /** Hidden until the version is tapped. */
    TestersMenu(Scene& scene, const Ref<Group>& parent, const Ref<Text>& version);

    stage::Signal<PresetWish> chosen;

    Ref<Group> group;
    std::array<Ref<Group>, 5> presets;    // from 1
    std::array<Ref<Group>, 4> incidents;  // from 1
    Ref<Text> less;
    Ref<Text> more;
    Ref<Text> trophies;

  private:
    void createPanel();
    void createPresets();
    void createTrophies();
    void createIncidents();
    struct Key {
        Ref<Group> group;
        Ref<Sprite> face;
    };
    Key addKey(const char* face, const char* word, Point at);
    void tapVersion();
    void changeTrophies(int by);
    void switchIncident(int kind);
    void dip(const Ref<Group>& key, Act done = {});

    Scene& scene_;
    const Placing drawn_{scene_};
    PresetWish wish_;
    std::array<Ref<Sprite>, 4> signs_;
    int taps_ = 0;
    stage::Timer forget_{stage_.schedule};
};
