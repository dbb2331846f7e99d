// The 440 things on 22 pages, known ones in colour; each hundred points make a tap stronger, and a plate
// tells how far that is.
#pragma once

#include "collection/album_pages.h"

class ThingPages : public AlbumPages {
  public:
    ThingPages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places);

    Ref<Text> clickBonus;

    /** Shows all anew, and goes to a thing and chooses it; without one it stays on its page. */
    void refresh(int product = 0);
    /** Tells another number of points, while a present is unpacked. */
    void count(int points);
    void select(int product) override;

  private:
    void createCards();
    void createChosen(const AlbumPlaces& places);
    void createPlate(const AlbumPlaces& places);
    void createSign(const AlbumPlaces& places);
    void showSign(int page);

    List<Ref<Sprite>> pictures_;
    Frames large_;
    Ref<Sprite> selectedProduct_;
    Ref<Sprite> selectedShadow_;
    Ref<Sprite> sign_;
    Ref<Group> next_;  // where the next bonus waits
    Ref<Text> nextText_;
    Ref<Text> nextValue_;
};
