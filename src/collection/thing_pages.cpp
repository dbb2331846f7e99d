#include "collection/thing_pages.h"

#include <string>

#include "collection/product_sheets.h"
#include "floor/placing.h"
#include "game/discoveries.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/sounds.h"

namespace {

constexpr const char* cardSheet = "graphics/brontell_workers_buttons_06.png";
constexpr const char* signSheet = "graphics2/brontell_event_icons_05.png";
constexpr double pressTime = 80;
constexpr double dotGap = 24;
constexpr Colour black{0, 0, 0};
constexpr Colour gold = rgb(254, 202, 0);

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

}  // namespace

ThingPages::ThingPages(Scene& scene, const Ref<Group>& album, const AlbumPlaces& places)
    : View(scene.stage),
      group(album->group()),
      pages(scene, group,
            {.count = numberOfProducts / CardGrid::cards,
             .touch = places.pages,
             .dots = places.dots,
             .gap = dotGap}),
      scene_(scene),
      cards_(List<Ref<Group>>::of(numberOfProducts)),
      backs_(List<Ref<Sprite>>::of(numberOfProducts)),
      pictures_(List<Ref<Sprite>>::of(numberOfProducts)),
      large_(largeProducts(scene)) {
    const Placing drawn(scene);
    const Layout& l = scene.layout;
    const Frames backs(stage_.sheet(cardSheet));
    for (int page = 1; page <= pages.sheets.size(); ++page) {
        const Frames pictures = smallProducts(scene, page);
        for (int place = 1; place <= CardGrid::cards; ++place)
            createCard((page - 1) * CardGrid::cards + place, places, backs, pictures);
    }

    const auto stage = group->picture("graphics2/brontell_collection_stage_01.png");
    drawn.size(stage);
    stage->place(places.stage.x, places.stage.y);
    selectedShadow_ = group->sprite(large_, "1");
    selectedProduct_ = group->sprite(large_, "1");
    for (const auto& sprite : {selectedShadow_, selectedProduct_}) {
        drawn.size(sprite);
        sprite->place(places.stage.x, places.stage.y - chosenUp * l.scalerY);
    }
    selectedShadow_->y += shadowDown * l.scalerY;
    selectedShadow_->tint = black;
    selectedShadow_->alpha = shadowAlpha;

    const auto under = group->picture("graphics2/brontell_collection_count_01.png");
    drawn.size(under);
    under->place(places.count.x, places.count.y);
    collectedText = letters(scene, group, LetterSize::middle);
    collectedText->place(places.count.x, places.count.y);
    createPlate(places);

    const double right = places.strip.xMax - signLeft * l.scaler;
    const double up = places.strip.yMin - signUp * l.scalerY;
    signGround_ = group->box(signGroundSize * l.scaler, signGroundSize * l.scalerY, signGround);
    signGround_->corner = signGroundSize * l.scaler / 2;
    sign_ = group->sprite(Frames(stage_.sheet(signSheet)));
    drawn.size(sign_, signSize);
    for (const Ref<Object>& part : {Ref<Object>(signGround_), Ref<Object>(sign_)}) part->place(right, up);
    listen(pages.turned, [this](int page) { showSign(page); });
    refresh();
}

ThingPages::~ThingPages() {
    group.remove();
}

void ThingPages::createCard(int product, const AlbumPlaces& places, const Frames& backs,
                            const Frames& pictures) {
    const Placing drawn(scene_);
    const int page = (product - 1) / CardGrid::cards + 1;
    const auto card = pages.sheets[page]->group();
    const Point at = places.grid.card((product - 1) % CardGrid::cards + 1);
    card->place(at.x, at.y);
    card->scale(places.grid.cardSize);
    backs_[product] = drawn.sprite(card, backs, "normal", {});
    pictures_[product] = drawn.sprite(card, pictures, std::to_string(product), picturePlace, pictureSize);
    cards_[product] = card;
    button(card,
           {.time = pressTime,
            .ease = Ease::outQuad,
            .rest = {places.grid.cardSize, places.grid.cardSize},
            .guard = [this] { return !pages.turning(); },
            .sound = [this] { scene_.sounds->play(scene_.sounds->switchSound); }},
           [this, product] { select(product); });
    pages.carry(card);
}

void ThingPages::createPlate(const AlbumPlaces& places) {
    const Placing drawn(scene_);
    const auto plate = group->group();
    plate->place(places.plate.x, places.plate.y);
    drawn.picture(plate, "graphics2/brontell_collection_plate_01.png", {});
    drawn.sprite(plate, scene_.sheets->finger, "anim", fingerPlace, fingerSize)->play();
    clickBonus = letters(scene_, plate, LetterSize::large);
    clickBonus->tint = gold;
    drawn.place(clickBonus, bonusPlace);
    next_ = plate->group();
    nextText_ = letters(scene_, next_, LetterSize::middle);
    drawn.place(nextText_, goalPlace);
    drawn.sprite(next_, scene_.sheets->smallIcons, "nextarrow", arrowPlace, arrowSize);
    nextValue_ = letters(scene_, next_, LetterSize::middle);
    nextValue_->tint = gold;
    drawn.place(nextValue_, nextPlace);
}

void ThingPages::show(bool shown) {
    group->visible = shown;
}

void ThingPages::refresh(int product) {
    const Game& game = scene_.game;
    if (product > 0)
        pages.slideTo((product - 1) / CardGrid::cards + 1);
    else
        pages.goTo(pages.page());
    for (int id = 1; id <= numberOfProducts; ++id) {
        const bool known = game.productsDiscovered[id];
        pictures_[id]->tint = known ? stage::white : black;
        backs_[id]->show(known ? "normal" : "unknown");
    }
    showSign(pages.page());
    count(game.numberOfProductsDiscovered);
    select(product > 0 ? product : 1);
}

void ThingPages::count(int points) {
    // The goal is that of the points that the player has by now.
    const bool all = scene_.game.numberOfProductsDiscovered >= mostCollectionPoints;
    const int goal = all ? mostCollectionPoints : collectionGoal(points);
    const int bonus = collectionTapBonus(points);
    collectedText->set(std::to_string(points) + " / " + std::to_string(goal));
    clickBonus->set("+" + std::to_string(bonus));
    next_->visible = points < mostCollectionPoints;
    nextText_->set(std::to_string((bonus + 1) * 100));
    nextValue_->set("+" + std::to_string(bonus + 1));
}

void ThingPages::showSign(int page) {
    sign_->show(std::to_string(page));
    sign_->tint = anythingFoundOn(scene_.game, page) ? stage::white : black;
}

void ThingPages::select(int product) {
    const auto& discovered = scene_.game.productsDiscovered;
    if (selected_ > 0) backs_[selected_]->show(discovered[selected_] ? "normal" : "unknown");
    selected_ = product;
    const bool known = discovered[product];
    backs_[product]->show(known ? "productselected" : "unknownselected");
    for (const auto& sprite : {selectedShadow_, selectedProduct_}) sprite->show(std::to_string(product));
    selectedProduct_->tint = known ? stage::white : black;
}
