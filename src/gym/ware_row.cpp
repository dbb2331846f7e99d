/*
 * Builds one row of the gym's shop, with its card, picture, words and button, and fits it to what
 * is on offer. The constructor lays out what stays the same for a ware, and show() then changes
 * only picture, number, lock and button. Words are measured on the screen and shrunk to the space
 * the card plan leaves them.
 */
#include "gym/ware_row.h"

#include <algorithm>

#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/shop_card.h"
#include "scene/shop_sizes.h"

namespace {

constexpr const char* things = "gym_assets/brontell_gym_100x100_08.png";

constexpr double pictureShare = 0.92;  // of its tile
constexpr double starRight = 13;       // of where the words begin
constexpr double starSize = 0.56;
constexpr double titleRight = 32;
constexpr double countHeight = 26;  // of its line, below the hint
constexpr double countGap = 8;      // between its word and the number
constexpr double lockSize = 0.8;
// So much height that only the width limits the title.
constexpr double anyHeight = 1000;
constexpr double aroundPictures = 12;  // of words, free above and below them

struct Words {
    const char* title;
    const char* hint;
    const char* count;  // what is counted
};
// In the order of GymWare, whose first value is 1: the constructor reads words[row - 1]. A row
// without a count word gets no number either.
constexpr Words words[] = {{"newTreadmillTitle", "treadmillDescription", "treadmillsOwned"},
                           {"upgradeGymTitle", "upgradeTreadmillsHint", "currentMaxSpeed"},
                           {"energyDrinkMachine", "energyDrinkHint", nullptr},
                           {"infiniteDrinks", "infiniteEDhint", nullptr}};

}  // namespace

WareRow::WareRow(Scene& scene, const Ref<Group>& list, const ShopSizes& sizes, GymWare ware)
    : View(scene.stage),
      group(own(list->group())),
      button(scene, group, cardPlan(scene.layout).button),
      scene_(scene),
      plan_(cardPlan(scene.layout)) {
    const int row = static_cast<int>(ware);
    group->scaleX = sizes.scaleX;
    group->scaleY = sizes.scaleY;
    // The middle of the row: the first lies half a row below the margin, the third two and a half.
    group->y = sizes.margin + (row - 0.5) * sizes.rowHeight;
    button.group->scale(plan_.buttonSize);
    button.group.settle();
    // The button is already in the group, so the card is inserted at 1 instead of being added on
    // top of it. Odd and even rows take turns with two cards.
    group->insert(group->sprite(stage_.sheet(plan_.cards), row % 2 == 1 ? "1" : "2"), 1);
    picture_ = group->sprite(stage_.sheet(things), "treadmill");
    picture_->place(plan_.tile.x, plan_.tile.y);
    // Measured by the shorter side of the tile and the width of this first picture; show() changes
    // the picture and leaves the scale.
    picture_->scale(pictureShare * std::min(plan_.tileWidth, plan_.tileHeight) / picture_->width());
    lock_ = group->sprite(scene.sheets->upgradeIcons, "lock");
    lock_->place(plan_.button.x, plan_.button.y);
    lock_->scale(lockSize);
    const Words& written = words[row - 1];
    createWords(written.title, written.hint, written.count);
}

/** Its middle comes to `place` by height; pictures of words stand a little beside theirs. */
Label WareRow::write(const char* key, Point place, double room, double height, bool large) {
    Label label(scene_, group, large ? LetterSize::middle : LetterSize::small, key);
    label->anchorX = 0;
    label.justify(Text::Justify::left);
    label->place(place.x, place.y);
    const double own = 1 / scene_.layout.scaler;
    const double high = label->height() * own - (scene_.specialFont ? aroundPictures : 0);
    // Only ever shrinks. Words 300 wide and 20 high, with 240 by 26 to fill, get min(1, 0.8, 1.3)
    // = 0.8 of their size.
    label->scale(own * std::min({1.0, room / (label->width() * own), height / high}));
    // Measured last, since the middle depends on the place and scale set above.
    label->y -= group->fromScreen(label->bounds().middle()).y - place.y;
    return label;
}

void WareRow::createWords(const char* title, const char* hint, const char* count) {
    const double room = plan_.right - plan_.left;
    const auto star = group->sprite(scene_.sheets->smallIcons, "star");
    star->place(plan_.left + starRight, plan_.title);
    star->scale(starSize);
    write(title, {plan_.left + titleRight, plan_.title}, room - titleRight, anyHeight, true);

    // The count line takes 26 from the bottom of the hint's space. Of a height of 90 the hint
    // keeps 64 and moves up 13, and the count's middle lies 32 below that of the whole, so the two
    // meet without overlapping.
    const double counted = count ? countHeight : 0;
    write(hint, {plan_.left, plan_.words - counted / 2}, room, plan_.wordsHeight - counted)->tint = gold;
    if (!count) return;
    const double y = plan_.words + (plan_.wordsHeight - countHeight) / 2;
    const Label label = write(count, {plan_.left, y}, room, countHeight);
    label->tint = billGreen;
    count_ = letters(scene_, group, LetterSize::small);
    count_->tint = billGreen;
    count_->anchorX = 0;
    // The number follows its word as it was shrunk by write(), hence the width times its scale.
    count_->place(plan_.left + label->width() * label->scaleX + countGap, y);
    count_->scale(1 / scene_.layout.scaler);
}

void WareRow::show(const GymOffer& offer) {
    picture_->show(offer.picture);
    // count_ exists only in rows with a count word, so only their offers may bring a number.
    if (offer.count) count_->set(*offer.count);
    lock_->visible = offer.key == GymOffer::Key::lock;
    showKey(offer);
}

// Lock and button share one place, so the button hides when the lock is shown.
void WareRow::showKey(const GymOffer& offer) {
    switch (offer.key) {
        case GymOffer::Key::price:
            return button.offer({offer.bills, Currency::bills});
        case GymOffer::Key::lock:
            return button.hide();
        case GymOffer::Key::done:
            return button.showDone();
    }
}
