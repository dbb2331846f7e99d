// The open collection: a page of twenty cards, above them whoever or whatever was chosen. Two tabs lead to
// the people and, from the first trophy on, to the things.
#pragma once

#include <array>
#include <memory>

#include "game/list.h"
#include "scene/title_screen.h"

struct Scene;
class PeoplePages;
class ThingPages;
class Present;

class Album : public View {
  public:
    /** Things have their tab with the first trophy; their pages are made when somebody looks. */
    explicit Album(Scene& scene);
    ~Album() override;

    TitleScreen screen;
    std::unique_ptr<PeoplePages> people;
    std::unique_ptr<ThingPages> things;
    std::unique_ptr<Present> present;  // while one is unpacked
    std::array<Ref<Sprite>, 2> tabs;   // people, things

    void showThings() { choose(true); }
    void showPresent(const List<int>& products, int pointsBefore);

  private:
    void createTabs();
    void choose(bool things);

    Scene& scene_;
    bool onThings_ = false;
};
