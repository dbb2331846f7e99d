/*
 * Fills the album's pages with the cards of the things, and keeps the large picture of the chosen
 * one, the plate with the tap bonus and the sign of the page up to date. The constructor builds
 * these parts once; refresh then reads the game anew and dresses cards, sign, counts and choice. A
 * turned page reaches the sign through a signal. Things not yet discovered are tinted black, which
 * leaves only their outline.
 */
#include "collection/thing_pages.h"

#include <algorithm>
#include <string>

#include "collection/product_sheets.h"
#include "game/discoveries.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

constexpr const char* signSheet = "graphics2/brontell_event_icons_05.png";
constexpr double dotGap = 24;
constexpr Colour black{0, 0, 0};

constexpr Point picturePlace{0, 4};
constexpr double pictureSize = 1.36;

// On the stage
constexpr double chosenUp = 50;
constexpr double shadowDown = 8;
constexpr double shadowAlpha = 0.3;

// The theme of the page, at the right end of the title
constexpr double signLeft = 54;
constexpr double signUp = 52;  // from the title's lower edge
constexpr double signSize = 0.68;
constexpr double signGroundSize = 72;
constexpr Colour signGround = rgb(50, 118, 186);

// On the plate, from its middle
constexpr Point fingerPlace{-44, -26};
constexpr double fingerSize = 0.8;
constexpr Point bonusPlace{18, -26};
constexpr Point goalPlace{-62, 24};
constexpr Point arrowPlace{2, 24};
constexpr double arrowSize = 0.6;
constexpr Point nextPlace{62, 24};

constexpr double countWidth = 150;  // of the room for letters at the lower edge

}  // namespace

ThingPages::ThingPages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places)
    : AlbumPages(scene, album, places,
                 {.known = scene.game.productsDiscovered, .chosenCard = "productselected", .dotGap = dotGap}),
      pictures_(List<Ref<Sprite>>::of(numberOfProducts)),
      large_(largeProducts(scene)) {
    createCards();
    createChosen(places);
    createPlate(places);
    createSign(places);
    // Comes last, since it uses the sprites and texts that the four calls above make.
    refresh();
}

void ThingPages::createCards() {
    for (int page = 1; page <= pages.sheets.size(); ++page) {
        const Frames small = smallProducts(scene_, page);
        for (int place = 1; place <= CardGrid::cards; ++place) {
            // With 20 cards a page, page 3 and place 5 give thing 45, which is also the frame's
            // name in the page's set.
            const int product = (page - 1) * CardGrid::cards + place;
            pictures_[product] = drawn_.sprite(createCard(product, product), small, std::to_string(product),
                                               picturePlace, pictureSize);
        }
    }
}

void ThingPages::createChosen(const AlbumPlaces& places) {
    selectedShadow_ = group->sprite(large_, "1");
    selectedProduct_ = group->sprite(large_, "1");
    for (const auto& sprite : {selectedShadow_, selectedProduct_}) {
        drawn_.size(sprite);
        sprite->place(places.stage.x, places.stage.y - chosenUp * scene_.layout.scalerY);
    }
    selectedShadow_->y += shadowDown * scene_.layout.scalerY;
    selectedShadow_->tint = black;
    selectedShadow_->alpha = shadowAlpha;
}

void ThingPages::createPlate(const AlbumPlaces& places) {
    const auto plate = group->group();
    plate->place(places.plate.x, places.plate.y);
    drawn_.picture(plate, "graphics2/brontell_collection_plate_01.png", {});
    drawn_.sprite(plate, scene_.sheets->finger, "anim", fingerPlace, fingerSize)->play();
    clickBonus = letters(scene_, plate, LetterSize::large);
    clickBonus->tint = gold;
    drawn_.place(clickBonus, bonusPlace);
    // A group of its own, so that count can hide the goal, the arrow and the next bonus together.
    next_ = plate->group();
    nextText_ = letters(scene_, next_, LetterSize::middle);
    drawn_.place(nextText_, goalPlace);
    drawn_.sprite(next_, scene_.sheets->smallIcons, "nextarrow", arrowPlace, arrowSize);
    nextValue_ = letters(scene_, next_, LetterSize::middle);
    nextValue_->tint = gold;
    drawn_.place(nextValue_, nextPlace);
}

void ThingPages::createSign(const AlbumPlaces& places) {
    const Layout& l = scene_.layout;
    const double x = places.strip.xMax - signLeft * l.scaler;
    const double y = places.strip.yMin - signUp * l.scalerY;
    const auto ground = group->box(signGroundSize * l.scaler, signGroundSize * l.scalerY, signGround);
    // Half the width as the corner turns the square into a disc where both scalers are equal.
    ground->corner = signGroundSize * l.scaler / 2;
    ground->place(x, y);
    sign_ = group->sprite(Frames(stage_.sheet(signSheet)));
    drawn_.size(sign_, signSize);
    sign_->place(x, y);
    listen(pages.turned, [this](int page) { showSign(page); });
}

// With 20 cards a page, thing 20 lies on page 1 and 21 begins page 2, hence the 1 taken off before
// dividing and added after. Zero keeps the page but chooses thing 1.
void ThingPages::refresh(int product) {
    if (product > 0)
        pages.slideTo((product - 1) / CardGrid::cards + 1);
    else
        pages.goTo(pages.page());
    for (int id = 1; id <= numberOfProducts; ++id) {
        pictures_[id]->tint = scene_.game.productsDiscovered[id] ? stage::white : black;
        dressCard(id);
    }
    showSign(pages.page());
    count(scene_.game.collectionPoints);
    select(product > 0 ? product : 1);
}

void ThingPages::count(int points) {
    // The goal is that of the points that the player has by now.
    const bool all = scene_.game.collectionPoints >= mostCollectionPoints;
    // Goal and bonuses follow the given points, but whether the goal is fixed at the highest
    // depends on the game's own total.
    const int goal = all ? mostCollectionPoints : collectionGoal(points);
    const int bonus = collectionTapBonus(points);
    collectedText->set(std::to_string(points) + " / " + std::to_string(goal));
    // Shrinks a long text but never stretches a short one: at a scaler of 1, a width of 200 gives
    // 0.75 and 100 gives 1.
    collectedText->scale(std::min(1.0, countWidth * scene_.layout.scaler / collectedText->width()));
    clickBonus->set("+" + std::to_string(bonus));
    next_->visible = points < mostCollectionPoints;
    // A bonus of 3 shows 400 here and +4 behind the arrow.
    nextText_->set(std::to_string((bonus + 1) * 100));
    nextValue_->set("+" + std::to_string(bonus + 1));
}

void ThingPages::showSign(int page) {
    sign_->show(std::to_string(page));
    sign_->tint = anythingFoundOn(scene_.game, page) ? stage::white : black;
}

// The shadow and the thing take the same frame, named by the number. The shadow keeps its black
// tint from createChosen; the thing's tint is set anew for each choice.
void ThingPages::select(int product) {
    AlbumPages::select(product);
    for (const auto& sprite : {selectedShadow_, selectedProduct_}) sprite->show(std::to_string(product));
    selectedProduct_->tint = scene_.game.productsDiscovered[product] ? stage::white : black;
}
