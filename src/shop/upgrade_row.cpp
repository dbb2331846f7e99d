/*
 * Draws one upgrade as a card, or as a bare title with words for `permanent`. The constructor
 * builds the fixed parts that the kind of upgrade needs: steps for two of them, a countdown for
 * three. `show` then compares each new `ShopRow` with the last one and redraws texts, picture,
 * sign, steps and key just when something differs. `play` tells the row whether somebody looks,
 * which decides whether a running countdown is visible. Text is made larger than needed and scaled
 * by `1 / scaler` to card units, so widths must be converted before they are compared with the
 * plan.
 */
#include "shop/upgrade_row.h"

#include <algorithm>

#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/shop_card.h"
#include "scene/shop_sizes.h"
#include "scene/time_counter.h"

namespace {

constexpr double pictureShare = 0.94;  // of its tile
constexpr double toolTurn = 28;        // degrees; tools are long, and lean
constexpr double toolSize = 1.1;
constexpr double signSize = 46;
constexpr double largeSign = 67;                 // where it alone tells two rows apart
constexpr Point signFromCorner{-0.304, -0.261};  // in its own size
constexpr double numberGap = 10;                 // behind a word
constexpr double lockSize = 0.8;
constexpr double barUp = -24;  // of the title above the permanent ones
constexpr double belowBar = 28;
constexpr double belowBarShare = 0.85;  // of the height that words have on a card

constexpr double stepsWidth = 280;
constexpr double arrowLeft = 24;  // of the value that it leads to
constexpr double arrowSize = 0.6;

constexpr Colour nextGreen = rgb(100, 255, 30);
constexpr Colour unlit = rgb(130, 130, 130);

constexpr double popped = 1.2;
const Pace popsBack{.time = 150, .ease = Ease::inQuad};
const Pace fades{.time = 200, .delay = 50};

// Empty for upgrades without a countdown. The constructor asks this before `createCountdown`,
// which dereferences the result.
std::optional<Countdown> countdownOf(Upgrade upgrade) {
    if (upgrade == Upgrade::nextFactory) return Countdown::nextFactory;
    if (upgrade == Upgrade::motivator) return Countdown::motivator;
    if (upgrade == Upgrade::bossRage) return Countdown::bossRage;
    return {};
}

}  // namespace

UpgradeRow::UpgradeRow(Scene& scene, const Ref<Group>& list, const ShopSizes& sizes, Upgrade upgrade_)
    : View(scene.stage),
      upgrade(upgrade_),
      group(own(list->group())),
      button(scene, group, cardPlan(scene.layout).button),
      scene_(scene),
      plan_(cardPlan(scene.layout)) {
    group->scaleX = sizes.scaleX;
    group->scaleY = sizes.scaleY;
    button.group->scale(plan_.buttonSize);
    // Settled after scaling, because `flash` takes the button's resting size as its measure.
    button.group.settle();
    // A title has no card, lock or picture. `show` therefore stops after the texts for it, and
    // `shade` and `flash`, which need a card, are not for this row.
    if (upgrade == Upgrade::permanent) {
        button.hide();
        createTitleBar();
        createTexts();
        return;
    }
    card_ = group->sprite(scene.stage.sheet(plan_.cards), "1");
    // Put at the very back, since the button was made before it and would otherwise lie
    // underneath.
    group->insert(card_, 1);
    lock_ = group->sprite(scene.sheets->upgradeIcons, "lock");
    lock_->place(plan_.button.x, plan_.button.y);
    lock_->scale(lockSize);
    createTexts();
    if (upgrade == Upgrade::profits || upgrade == Upgrade::taps) createSteps();
    if (countdownOf(upgrade)) createCountdown();
}

void UpgradeRow::createTitleBar() {
    group->picture(plan_.bar, plan_.barWidth, plan_.barHeight)->y = barUp;
}

// An `anchorX` of 0 lets the number grow to the right of its place, and 1 to the left.
Ref<Text> UpgradeRow::number(Point place, Colour colour, double anchorX, LetterSize size) {
    const auto made = letters(scene_, group, size);
    made->place(place.x, place.y);
    made->scale(1 / scene_.layout.scaler);
    made->tint = colour;
    made->anchorX = anchorX;
    return made;
}

void UpgradeRow::createTexts() {
    const bool middle = upgrade == Upgrade::permanent;
    title_ = Label(scene_, group, LetterSize::middle);
    words_ = Label(scene_, group, LetterSize::small);
    words_->tint = gold;
    for (Label* label : {&title_, &words_}) {
        (*label)->x = middle ? 0 : plan_.left;
        (*label)->anchorX = middle ? 0.5 : 0;
        label->justify(middle ? Text::Justify::middle : Text::Justify::left);
    }
    title_->y = middle ? barUp : plan_.title;
    // The x of 0 is provisional: `showTexts` moves both numbers behind their words once the width
    // of these is known.
    titleNumber_ = number({0, plan_.title}, stage::white, 0);
    wordsNumber_ = number({0, plan_.words}, gold, 0, LetterSize::small);
}

void UpgradeRow::createSteps() {
    steps_ = Meter(scene_, group, scene_.sheets->progressMeter);
    steps_.trough->visible = false;
    steps_.group->place(plan_.left + stepsWidth / 2, plan_.steps);
    steps_.group->scale(1 / scene_.layout.scaler);
    value_ = number({plan_.left, plan_.values}, gold, 0);
    nextValue_ = number({plan_.left + stepsWidth, plan_.values}, nextGreen, 1);
    arrow_ = group->sprite(scene_.sheets->smallIcons, "nextarrow");
    arrow_->scale(arrowSize);
    arrow_->y = plan_.values;
}

void UpgradeRow::createCountdown() {
    const auto place = group->group();
    place->place(plan_.left, plan_.countdown);
    place->scale(1 / scene_.layout.scaler);
    const Countdown kind = *countdownOf(upgrade);
    auto& counter = scene_.counters[kind];
    // The scene owns the counter and this row keeps a bare pointer to it. Replacing the entry
    // while the row lives would leave `countdown_` dangling.
    counter = std::make_unique<TimeCounter>(scene_, place, kind);
    counter->hide();
    countdown_ = counter.get();
}

void UpgradeRow::show(const ShopRow& row) {
    if (shown_ == row) return;
    // Worked out before `shown_` is overwritten. It is true just for the change from no countdown
    // to a running one, so later refreshes don't show the counter again.
    const bool began = row.countsDown && !(shown_ && shown_->countsDown);
    group->visible = row.shown;
    shown_ = row;
    // The parts of a hidden row may be out of date. That does no harm, as the row differs from
    // `shown_` when it comes back and is then drawn in full.
    if (!row.shown) return;
    showTexts(row);
    if (upgrade == Upgrade::permanent) return;
    showPicture(row.picture, row.dark);
    showSign(row.sign);
    if (value_) showSteps(row);
    showKey(row);
    if (!countdown_) return;
    if (!row.countsDown) countdown_->hide();
    // If nobody looks at this moment, the next `play(true)` shows the counter.
    if (began && playing_) countdown_->show();
}

void UpgradeRow::showPicture(const std::string& name, bool dark) {
    const Catalogue& sheets = *scene_.sheets;
    if (picture_->name() != name) {
        // Made anew: its sheets may have grown since.
        picture_.remove();
        for (const Frames* list :
             {&sheets.upgradeIcons, &sheets.shopTools, &sheets.boxingGlove, &sheets.powerUps})
            if (!picture_ && list->find(name)) picture_ = group->sprite(*list, name);
        picture_->place(plan_.tile.x, plan_.tile.y);
        // The tighter side decides: a picture of 200 by 50 in a tile of 100 by 100 gets 0.5 times
        // 0.94, so 0.47. A tool is then enlarged to 0.517.
        picture_->scale(pictureShare *
                        std::min(plan_.tileWidth / picture_->width(), plan_.tileHeight / picture_->height()));
        if (sheets.shopTools.find(name)) {
            picture_->rotation = toolTurn;
            picture_->scale(toolSize * picture_->scaleX);
        }
        // Directly above the card; a picture made later would otherwise cover the sign and the
        // words.
        group->insert(picture_, 2);
    }
    // Set on each call, because a row can turn dark or light while its picture keeps the same
    // name.
    picture_->tint = dark ? unlit : stage::white;
}

void UpgradeRow::showSign(const std::string& name) {
    sign_->visible = !name.empty();
    if (sign_ || name.empty()) return sign_->show(name);
    const bool finger = name == "finger";
    sign_ = group->sprite(finger ? scene_.sheets->finger : scene_.sheets->smallIcons, finger ? "anim" : name);
    // `value_` exists just for rows with steps, which get the larger sign.
    const double size = value_ ? largeSign : signSize;
    // Measured from the tile's lower right corner: at size 46 the sign's middle lies about 14 to
    // the left and 12 above it.
    sign_->place(plan_.tile.x + plan_.tileWidth / 2 + signFromCorner.x * size,
                 plan_.tile.y + plan_.tileHeight / 2 + signFromCorner.y * size);
    sign_->scale(size / sign_->width());
}

// Returns where a left-aligned label ends, so that a number can follow; for an empty key that is
// the label's own x.
double UpgradeRow::write(Label& label, const std::string& key, double height) const {
    label->visible = !key.empty();
    if (key.empty()) return label->x;
    label.set(scene_.texts[key]);
    const double own = 1 / scene_.layout.scaler;
    const double width = label->width() * own;
    const double room = upgrade == Upgrade::permanent ? plan_.barWidth : plan_.right - plan_.left;
    // Text is shrunk to fit but not enlarged. With a scaler of 2, a label 600 wide measures 300;
    // in a room of 240 it gets a fit of 0.8, a scale of 0.4 and a width of 240.
    const double fit = std::min({1.0, room / width, height / (label->height() * own)});
    label->scale(own * fit);
    return label->x + width * fit;
}

void UpgradeRow::showTexts(const ShopRow& row) {
    // Large enough that the width alone limits the title.
    constexpr double anyHeight = 1000;
    const double titleEnd = write(title_, row.title, anyHeight);
    titleNumber_->set(row.titleNumber);
    titleNumber_->x = titleEnd + numberGap;
    const bool heads = upgrade == Upgrade::permanent;
    words_->tint = row.urgent ? billGreen : gold;
    const double wordsEnd = write(words_, row.words, (heads ? belowBarShare : 1) * plan_.wordsHeight);
    const double barEnd = barUp + plan_.barHeight / 2;
    // Must follow `write`, which sets the scale used here. Below a title the words hang from the
    // bar's lower edge: with a bar 40 high that edge is at -4, so words 80 high have their middle
    // at 36, and low ones stay at 28.
    words_->y = row.urgent ? plan_.urgentWords
                : heads    ? std::max(belowBar, barEnd + words_->height() * words_->scaleY / 2)
                           : plan_.words;
    wordsNumber_->set(row.wordsNumber);
    wordsNumber_->place(wordsEnd + numberGap, words_->y);
}

void UpgradeRow::showSteps(const ShopRow& row) {
    steps_.show(row.level);
    value_->set(stage::numberText(row.value) + " X");
    // A next value of 0 means that there is no further step, so arrow and second number vanish.
    const bool more = row.nextValue != 0;
    arrow_->visible = nextValue_->visible = more;
    if (!more) return;
    nextValue_->set(stage::numberText(row.nextValue) + " X");
    // The next value is anchored at its right end, so its left end depends on the text just set:
    // at x 300, with width 120 and a scaler of 2, it begins at 240 and the arrow stands at 216.
    arrow_->x = nextValue_->x - nextValue_->width() / scene_.layout.scaler - arrowLeft;
}

void UpgradeRow::showKey(const ShopRow& row) {
    lock_->visible = row.key == ShopRow::Key::lock;
    switch (row.key) {
        case ShopRow::Key::price:
            return button.offer(row.price);
        case ShopRow::Key::start:
            // The word "start" appears on the button just in English; other languages see the
            // price.
            if (scene_.game.locale != "EN") return button.offer(row.price);
            return button.offerFree(scene_.texts["start"].letters);
        case ShopRow::Key::done:
            return button.showDone();
        case ShopRow::Key::arrow:
            return button.showArrow();
        case ShopRow::Key::none:
        case ShopRow::Key::lock:
            return button.hide();
    }
}

void UpgradeRow::darken() {
    if (shown_) showKey(*shown_);
}

void UpgradeRow::shade(bool second) {
    // Cards 1 and 2 alternate above the title of the permanent ones, 3 and 4 below it; `second`
    // adds 0 or 1.
    const int first = upgrade < Upgrade::permanent ? 1 : 3;
    card_->show(std::to_string(first + second));
}

void UpgradeRow::play(bool playing) {
    playing_ = playing;
    if (sign_ && upgrade == Upgrade::taps) playing ? sign_->play() : sign_->pause();
    // Before the first `show` there is no row to judge by; `playing_` is remembered, and `show`
    // then brings up the countdown itself.
    if (!countdown_ || !shown_) return;
    playing && shown_->countsDown ? countdown_->show() : countdown_->hide();
}

void UpgradeRow::popStep() {
    if (!shown_ || shown_->level == 0) return;
    // Lights count from 0 and levels from 1, so level 3 pops `lights[2]`. The level must not
    // exceed the number of lights.
    const auto& step = steps_.lights[static_cast<std::size_t>(shown_->level - 1)];
    // Taken before the step is enlarged, as this is the size that the tween returns to.
    const Rest rest(step);
    step->scaleX *= popped;
    step->scaleY *= popped;
    tween(step, rest.size(), popsBack);
}

void UpgradeRow::flash() {
    const Rest& rest = button.group.rest;
    // Stopping the old tween and measuring from `rest` keeps a second flash from enlarging the
    // button beyond 1.2 times its resting size.
    button.group.anim.cancel();
    button.group->scale(popped * rest.scaleX);
    button.group.anim = tween(button.group, rest.size(), fades);
    // A box left from a flash still under way goes first, so that two never lie on the card
    // together.
    white_.remove();
    white_ = group->box(card_->width(), card_->height());
    group->insert(white_, 2);  // on the card, behind its words and button
    white_->corner = 22;
    tween(white_, {.alpha = 0}, fades, [this] { white_.remove(); });
}
