/*
 * Lays out numbered cards over turning pages and keeps track of the one chosen. The constructor
 * makes pages, stage and count plate but no cards; a derived class creates those and chooses the
 * first. Cards are stored by id and placed by a separate running number, so the order on the pages
 * is free. A touched card calls the virtual select(), which lets the derived class show the choice
 * as well.
 */
#include "collection/album_pages.h"

#include <utility>

#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double pressTime = 80;

}  // namespace

// The number of known flags must be a whole multiple of the cards on a page: 220 with 20 to a page
// make 11 pages, while a remainder would get no page.
AlbumPages::AlbumPages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places, const Kind& kind)
    : View(scene.stage),
      group(own(album->group())),
      pages(scene, group,
            {.count = kind.known.size() / CardGrid::cards,
             .touch = places.pages,
             .dots = places.dots,
             .gap = kind.dotGap}),
      scene_(scene),
      drawn_(scene),
      kind_(kind),
      grid_(places.grid),
      cardFrames_(stage_.sheet("graphics/brontell_workers_buttons_06.png")),
      cards_(List<Ref<Group>>::of(kind.known.size())),
      backs_(List<Ref<Sprite>>::of(kind.known.size())) {
    const auto stage = group->picture("graphics2/brontell_collection_stage_01.png");
    drawn_.size(stage);
    stage->place(places.stage.x, places.stage.y);
    const auto plate = group->picture("graphics2/brontell_collection_count_01.png");
    drawn_.size(plate);
    plate->place(places.count.x, places.count.y);
    collectedText = letters(scene, group, LetterSize::middle);
    collectedText->place(places.count.x, places.count.y);
}

const Ref<Group>& AlbumPages::createCard(int id, int place) {
    Ref<Group>& card = cards_[id];
    // Both numbers count from 1, hence the steps down and up. With 20 cards to a page, place 20 is
    // card 20 of page 1 and place 21 is card 1 of page 2.
    card = pages.sheets[(place - 1) / CardGrid::cards + 1]->group();
    const Point at = grid_.card((place - 1) % CardGrid::cards + 1);
    card->place(at.x, at.y);
    card->scale(grid_.cardSize);
    backs_[id] = drawn_.sprite(card, cardFrames_, "unknown", {});
    dressCard(id);
    // The card rests at the grid's size and not at 1, so the button is told. Touches are refused
    // while a page turns, or a swipe could choose a card.
    button(card,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .rest = {grid_.cardSize, grid_.cardSize},
            .guard = [this] { return !pages.turning(); },
            .sound = scene_.sounds->click},
           [this, id] { select(id); });
    pages.carry(card);
    return card;
}

// Reads selected_, so that must be up to date before the call.
void AlbumPages::dressCard(int id) {
    const bool chosen = id == selected_;
    if (kind_.known[id])
        backs_[id]->show(chosen ? kind_.chosenCard : "normal");
    else
        backs_[id]->show(chosen ? "unknownselected" : "unknown");
}

void AlbumPages::select(int id) {
    // The new choice is stored first; otherwise the old card would still be dressed as chosen.
    const int before = std::exchange(selected_, id);
    // Ids start at 1, and 0 means that nothing was chosen yet.
    if (before > 0) dressCard(before);
    dressCard(id);
}
