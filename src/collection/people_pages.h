// The 220 people: who was hired once smiles from a card, with what experience brings, all others are black
// shapes. Whoever was chosen stands on the golden stage and looks about.
#pragma once

#include <array>

#include "collection/album_places.h"
#include "floor/idle_figure.h"
#include "scene/pages.h"

class PeoplePages : public View {
  public:
    PeoplePages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places);
    ~PeoplePages() override;

    Ref<Group> group;
    Pages pages;
    Ref<Text> name;
    Ref<Text> collectedText;

    void show(bool shown);
    void select(int workerType);
    const Ref<Group>& card(int workerType) const { return cards_[workerType]; }

  private:
    void createCard(int workerType, int place, const AlbumPlaces& places);
    void writeExperience(const Ref<Group>& card, int workerType) const;

    Scene& scene_;
    List<Ref<Group>> cards_;  // by type
    List<Ref<Sprite>> backs_;
    int selected_ = 0;
    Ref<Picture> stageFloor_;
    IdleFigure figure_;
};
