// The 440 things on 22 pages, known ones in colour; each hundred points make a tap stronger, and a plate
// tells how far that is.
#pragma once

#include "collection/album_places.h"
#include "scene/pages.h"

class ThingPages : public View {
  public:
    ThingPages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places);
    ~ThingPages() override;

    Ref<Group> group;
    Pages pages;
    Ref<Text> collectedText;
    Ref<Text> clickBonus;

    void show(bool shown);
    /** Shows all anew, and goes to a thing and chooses it; without one it stays on its page. */
    void refresh(int product = 0);
    /** Tells another number of points, while a present is unpacked. */
    void count(int points);
    void select(int product);
    const Ref<Group>& card(int product) const { return cards_[product]; }

  private:
    void createCard(int product, const AlbumPlaces& places, const Frames& backs, const Frames& pictures);
    void createPlate(const AlbumPlaces& places);
    void showSign(int page);

    Scene& scene_;
    List<Ref<Group>> cards_;
    List<Ref<Sprite>> backs_;
    List<Ref<Sprite>> pictures_;
    Frames large_;
    Ref<Sprite> selectedProduct_;
    Ref<Sprite> selectedShadow_;
    Ref<Box> signGround_;
    Ref<Sprite> sign_;
    Ref<Group> next_;  // where the next bonus waits
    Ref<Text> nextText_;
    Ref<Text> nextValue_;
    int selected_ = 0;
};
