// A new level: its number in a star, the firm's slogan, and how far it is to the next trophy.
#include <algorithm>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/speech_bubble.h"
#include "game/boosts.h"
#include "game/boss_thoughts.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

// The star turns once, the number in it grows.
constexpr double newBubble = 0.1;
constexpr int bubbleTime = 200;
constexpr double starSize = 1.4;
constexpr double starEdge = 5;  // below it
constexpr double fullTurn = 360;
constexpr double levelGrows = 1.6;
const Pace turning{.time = 1500, .ease = Ease::inOutQuad};
const Pace growing{.time = 1450, .ease = Ease::inQuad};
constexpr double pointingUp = -30;

// Milliseconds of the phases
constexpr int starTime = 1800;
constexpr int sloganTime = 1500;
constexpr int goalTime = 1500;

// The trophy rises out of its shadow as far as it is earned.
constexpr Point goalPlace{27, 40};
constexpr Point medalPlace{25, -30};
constexpr Colour shadow{0.3F, 0.3F, 0.3F};
const Pace rising{.time = 500, .ease = Ease::inOutQuad, .delay = 300};

}  // namespace

// First of three phases chained through next_: the star until 1800 ms, the slogan until 3300, the
// goal from then on. At 4800 others may interrupt him again, and at 6300 the bubble shrinks. The
// star's turn takes 1500 ms and so fits into its phase.
void BossTalk::showLevel(const Values&) {
    Game& game = scene_.game;
    Boss& boss = *scene_.floor->boss;
    game.levelUpTalkActive = true;
    boss.holdHead(Boss::Head::rest);
    boss.showHand(boss.handRight, Boss::Hand::gesture);
    boss.handRight->rotation = acts(scene_.game, PowerUp::rage) ? 0 : pointingUp;
    // Replaces the spring that begin() has just started, so this bubble grows from a tenth of its
    // size.
    spring(newBubble, bubbleTime);

    const auto turn = [this](Prop<Sprite>& part, const char* name) {
        part->show(name);
        part->scaleX *= starSize;
        part->scaleY *= starSize;
        part->visible = true;
        part.anim = tween(part, {.rotation = fullTurn}, turning);
    };
    auto& star = bubble_.image3;
    turn(bubble_.image, "staredge");
    turn(star, "star3");
    // Shifted before the number is placed, because the number takes its position from the star.
    star->y -= starEdge * scene_.layout.scalerY;
    auto& level = bubble_.speechText1;
    level->set(game.factory[game.currentFactory].factoryLevel);
    level->place(star->x, star->y);
    level->visible = true;
    level.anim = tween(
        level, {.scaleX = levelGrows * level.rest.scaleX, .scaleY = levelGrows * level.rest.scaleY}, growing);
    next_.after(starTime, [this] { showSlogan(); });
}

void BossTalk::showSlogan() {
    Boss& boss = *scene_.floor->boss;
    bubble_.clear();
    boss.restHands();
    if (scene_.game.selectedTab == floorTab) {
        bubble_.texture->show("brontell");
        spring();
        boss.eyes->show("eyesleft");
        boss.pointLeft();
    } else {
        // Away from the floor tab the slogan isn't shown, but its time still passes before the
        // next goal.
        bubble_.group->visible = false;
    }
    next_.after(sloganTime, [this] { showNextGoal(); });
}

void BossTalk::showNextGoal() {
    Game& game = scene_.game;
    scene_.floor->boss->eyes->show("eyesstraight");
    scene_.floor->boss->restHands();
    if (sight_.tv->visible && game.selectedTab != floorTab) {
        // The timer below, which would clear the flag, isn't set on this path; without this line
        // refuses() would go on turning down every talk.
        game.levelUpTalkActive = false;
        return;
    }
    bubble_.clear();
    spring();
    if (inEvent(game)) {
        item(bubble_.image, "goldmedal", medalPlace);
        number(eventProgress(game).text(), goalPlace);
    } else {
        revealTrophy();
    }
    next_.after(goalTime, [this] {
        // Cleared before the last 1500 ms, so the goal stays in view but a new talk may already
        // replace it.
        scene_.game.levelUpTalkActive = false;
        hideAfter(goalTime);
    });
}

Progress BossTalk::nextTrophy() {
    const Game& game = scene_.game;
    // With all trophies won, the number stays at the last one instead of running past it.
    const int next = std::min(static_cast<int>(trophiesWon(game)) + 1, numberOfTrophies);
    for (const auto& trophy : {bubble_.trophyBlack, bubble_.trophyImage}) {
        trophy->show(std::to_string(next));
        trophy->visible = true;
    }
    bubble_.trophyContainer->visible = true;
    const Progress progress = trophyProgress(game);
    number(progress.text(), goalPlace, progress.complete() ? gold : stage::white);
    return progress;
}

void BossTalk::showTrophy(const Values&) {
    nextTrophy();
    // Comes after nextTrophy(), which leaves the number white while the trophy isn't fully earned.
    bubble_.speechText1->tint = gold;
    bubble_.trophyBlack->tint = stage::black;
}

// The window moves down by the hidden part while the trophy in it moves up by the same part, so
// the trophy stays over its shadow and only the window's edge seems to rise. With a quarter
// earned, hidden is 0.75 and both end 0.75 of the height away from rest. They need the same pace,
// or the trophy would slide against its shadow.
void BossTalk::revealTrophy() {
    // Capped at 1, since a larger share would make hidden negative and carry both past their rest
    // positions.
    const double hidden = 1 - std::min(1.0, nextTrophy().share());
    bubble_.trophyBlack->tint = shadow;
    auto& window = bubble_.trophyContainer;
    auto& trophy = bubble_.trophyImage;
    const double height = window->areaHeight;
    window->y = window.lowerY;
    trophy->y = -height;
    window.anim = tween(window, {.y = window.rest.y + hidden * height * window->scaleY}, rising);
    trophy.anim = tween(trophy, {.y = -hidden * height}, rising);
}
