// The 220 people: who was hired once smiles from a card, with what experience brings, all others are dark
// shapes. Whoever was chosen stands on the golden stage and looks about.
#pragma once

#include "collection/album_pages.h"
#include "floor/idle_figure.h"

class PeoplePages : public AlbumPages {
  public:
    PeoplePages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places);

    Ref<Text> name;

    void select(int workerType) override;

  private:
    void draw(const Ref<Group>& card, int workerType);
    void writeExperience(const Ref<Group>& card, int workerType) const;

    IdleFigure figure_;
};
