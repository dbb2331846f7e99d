// What the album shows of people and of things alike: cards on pages, one of them chosen, the golden stage
// for whoever or whatever that is, and how many are known.
#pragma once

#include "collection/album_places.h"
#include "scene/pages.h"
#include "scene/placing.h"

class AlbumPages : public View {
  public:
    Ref<Group> group;
    Pages pages;
    Ref<Text> collectedText;

    const Ref<Group>& card(int id) const { return cards_[id]; }
    virtual void select(int id);

  protected:
    struct Kind {
        const List<bool>& known;
        const char* chosenCard;  // how the card of a known one looks then
        double dotGap;
    };
    AlbumPages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places, const Kind& kind);
    /** Empty; `place` counts through all pages. */
    const Ref<Group>& createCard(int id, int place);
    /** After it became known. */
    void dressCard(int id);

    Scene& scene_;
    const Placing drawn_;

  private:
    const Kind kind_;
    const CardGrid grid_;
    const Frames cardFrames_;
    List<Ref<Group>> cards_;
    List<Ref<Sprite>> backs_;
    int selected_ = 0;
};
