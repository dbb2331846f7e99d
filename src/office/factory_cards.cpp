/*
 * Shows the way to the next trophy as it stands when the object is made: nothing at all, five
 * cards, or the button that buys. The goal is read only in the constructor, so progress made later
 * needs a new object. Everything hangs on one group, which show() and hide() slide between its
 * rest and a place below. Only the button sends trophyWanted.
 */
#include "office/factory_cards.h"

#include <algorithm>
#include <string>

#include "game/game.h"
#include "game/level_bar.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

// Five of these make 768, the width at which a card has its natural size.
constexpr double cardWidth = 153.6;  // with the gap
constexpr double cardFoot = 100;     // from a card's middle to the tabs

// On a card
constexpr double iconUp = 14;
constexpr double iconSize = 1.15;
constexpr double window = 90;
constexpr Colour shadow = rgb(80, 80, 80);
constexpr double unknownFaint = 0.55;
constexpr double barDown = 67.5;
constexpr double barWidth = 1.16;
constexpr double tickX = 44;
constexpr double tickY = 24;
constexpr double tickSize = 0.6;
const Pace fills{.time = 500, .ease = Ease::inOutQuad, .delay = 300};
const Pace slides{.time = 400, .ease = Ease::outQuad};

// The button that buys
constexpr double buttonWidth = 386;
constexpr double buttonHeight = 134;
constexpr double titleUp = 28;
constexpr double titleWidth = 240;
constexpr double priceDown = 16;

}  // namespace

FactoryCards::FactoryCards(Scene& scene, const Room& room, const TrophyGoal& goal, std::function<bool()> open)
    : View(scene.stage),
      scene_(scene),
      letters_(room.letters),
      width_(2 * room.halfWidth),
      away_(room.foot),
      group_(room.before->group()) {
    // On a narrower screen the cards shrink, and their middle moves down to keep their feet on the
    // tabs: a width of 640 gives 640 / 5 / 153.6 = 0.83, so the group stands 83 above the foot.
    const double size = std::min(1.0, width_ / factoriesPerRound / cardWidth);
    group_->y = room.foot - cardFoot * size;
    group_.settle();
    // No trophy is left to win. The group stays empty, and show() and hide() still work on it.
    if (goal.trophy == 0) return;
    if (goal.allComplete)
        createButton(goal, std::move(open));
    else
        for (int i = 1; i <= factoriesPerRound; ++i) createCard(i, goal);
}

void FactoryCards::createCard(int factory, const TrophyGoal& goal) {
    const TrophyGoal::State state = goal.factories[factory];
    const bool complete = state == TrophyGoal::complete;
    const auto card = group_->group();
    // The third card stands in the middle. With a width of 640 the five lie at -256, -128, 0, 128
    // and 256.
    card->x = (factory - 3) * width_ / factoriesPerRound;
    card->scale(width_ / factoriesPerRound / cardWidth);
    card->sprite(stage_.sheet("graphics/brontell_factory_cards_01.png"), complete ? "complete" : "normal");
    // A factory that is not open yet gives nothing away: no picture of it, no bar and no mark.
    if (state == TrophyGoal::unopened) {
        const auto unknown = card->sprite(scene_.sheets->mediumTrophies, "unknown");
        unknown->y = -iconUp;
        unknown->alpha = unknownFaint;
        return;
    }
    // Levels beyond the goal count as the goal, so the share ends at 1: level 50 of 200 gives
    // 0.25, and 300 of 200 gives 1. goal.level must not be 0.
    createIcon(
        card, factory,
        static_cast<double>(std::min(scene_.game.factory[factory].factoryLevel, goal.level)) / goal.level);
    createLevelBar(card, factory, complete);
    // The black check is left for a factory that is neither below nor complete.
    if (state == TrophyGoal::below) return;
    const auto mark = card->sprite(scene_.sheets->powerUpIcons, complete ? "check" : "checkblack");
    mark->place(tickX, tickY);
    mark->scale(tickSize);
}

/** The bright picture shows through a window that rises over the dark one. */
void FactoryCards::createIcon(const Ref<Group>& card, int factory, double share) {
    // The place in the round is not the number of the picture; the current set translates it. If
    // it holds 12 at this place, the name is "12-big".
    const std::string name = std::to_string(scene_.game.currentFactorySet[factory]) + "-big";
    const auto icon = card->group();
    icon->y = -iconUp;
    icon->scale(iconSize);
    icon->sprite(scene_.sheets->upgradeIcons, name)->tint = shadow;
    const auto pane = icon->clip(window, window);
    const auto bright = pane->sprite(scene_.sheets->upgradeIcons, name);
    // Window and picture start shifted by the same amount in opposite ways, so the picture stands
    // still while the window rises. With a share of 0.25 they end at 67.5 and -67.5, and the
    // lowest quarter is bright. Both tweens need the same pace, or the picture would slide.
    pane->y = window;
    bright->y = -window;
    tween(pane, {.y = (1 - share) * window}, fills);
    tween(bright, {.y = (share - 1) * window}, fills);
}

void FactoryCards::createLevelBar(const Ref<Group>& card, int factory, bool complete) {
    const Frames& looks = scene_.sheets->smallProgressBar;
    const auto bar = card->group();
    bar->y = barDown;
    bar->scaleX = barWidth;
    bar->sprite(looks, "background");
    const auto fill = bar->sprite(looks, complete ? "green" : "yellow");
    // Anchored at its left end and moved there by half its width, so that scaling lets it grow to
    // the right only.
    fill->anchor(0, 0.5);
    fill->x = -fill->width() / 2;
    // Kept just above zero, so that an empty bar never gets a scale of 0.
    fill->scaleX = std::max(0.0001, levelShare(scene_.game, factory));
    bar->sprite(looks, complete ? "outline" : "foreground");
    // The true level, even beyond the goal. It hangs on the card and not on the bar, whose
    // stretching would widen the digits.
    const auto level =
        letters(scene_, card, LetterSize::small, std::to_string(scene_.game.factory[factory].factoryLevel));
    level->y = barDown;
    level->scale(letters_);
}

void FactoryCards::createButton(const TrophyGoal& goal, std::function<bool()> open) {
    const auto key = group_->group();
    key->picture("graphics/brontell_reset_button_grey_01.png");
    // It is gold from the left as far as the coins reach.
    const double missing = (1 - std::min(1.0, scene_.game.money / goal.price)) * buttonWidth;
    // The same trick as in createIcon(), sideways: the window moves left and the picture right by
    // as much. With a quarter of the price, 289.5 of 386 are missing, and the left quarter is
    // gold.
    const auto pane = key->clip(buttonWidth, buttonHeight);
    pane->x = -missing;
    pane->picture("graphics/brontell_reset_button_gold_01.png")->x = missing;
    const Label title(scene_, key, LetterSize::middle, "buyTrophy");
    title->y = -titleUp;
    title.fit(titleWidth, letters_);
    const auto price = letters(scene_, key, LetterSize::middle, formatShortNumber(goal.price));
    price->y = priceDown;
    price->tint = gold;
    price->scale(letters_);
    // Whether it can be bought is fixed when the button is made. Otherwise a press still clicks
    // and dips, but sends nothing.
    button(key, {.time = 150, .ease = Ease::outQuad, .ready = std::move(open), .sound = scene_.sounds->click},
           [this, buyable = goal.buyable] {
               if (buyable) trophyWanted();
           });
}

void FactoryCards::show() {
    group_->visible = true;
    // A hide() still under way has to be cancelled, as its end would make the group invisible
    // again.
    group_.slide.cancel();
    group_.slide = tween(group_, group_.rest.place(), slides);
}

void FactoryCards::hide() {
    group_.slide.cancel();
    // Made invisible only when it has arrived below, so that the slide can be seen.
    group_.slide = tween(group_, {.y = group_.rest.y + away_}, slides, [this] { group_->visible = false; });
}
