// The wide key by which the player collects coins: a few of them, what it does, and how many it brings.
//
//   key_ = CollectKey(scene_, panel_, layout.scaler, scene_.sheets->powerUpIcons, "coins");
//   key_.name(scene_.texts["collect"]);
#pragma once

#include "scene/label.h"
#include "scene/props.h"

struct CollectKey {
    CollectKey() = default;
    /** As large as all around it is drawn. */
    CollectKey(Scene& scene, const Ref<Group>& parent, double size, const Frames& icons, const char* picture);

    void name(const Phrase& words);

    Ref<Group> group;
    Ref<Sprite> face;    // "blue", "yellow", "disabled"
    Ref<Group> writing;  // all that is on it
    Ref<Sprite> coins;
    Ref<Text> sum;
    Label words;

  private:
    double size_ = 1;
};
