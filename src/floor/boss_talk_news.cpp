// What he says once: about coins and bills, people and tables, products and what is in their way.
#include <algorithm>

#include "floor/boss.h"
#include "floor/boss_eyes.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/speech_bubble.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/boss_thoughts.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/level_bar.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/standing.h"
#include "scene/colours.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

using Head = Boss::Head;
using Hand = Boss::Hand;

// Places in the bubble, seen from its middle
constexpr double wordsRoom = 172;  // so wide may they get
constexpr Point wordsAbove{27, -44};
constexpr Point sloganPicturePlace{27, -50};  // it has two lines
constexpr double sloganPictureSize = 0.8;
constexpr Point iconBelow{25, 16};
constexpr Point iconAlone{25, -8};
constexpr double iconGrows = 1.8;  // when it is alone
constexpr Point leftItem{-22, -8};
constexpr Point rightItem{66, 2};
constexpr Point besideHead{76, -34};
constexpr Point numberBelow{27, 36};
constexpr Point factoryBelow{25, 34};
constexpr Point duckPlace{25, -30};
constexpr Point coinsPlace{25, -6};
constexpr Point wordsBelow{27, 36};
constexpr double connectingSize = 0.75;
constexpr double tableGrows = 1.15;
constexpr Point tablePlace{25, 42};
constexpr Point pilePlace{25, -29};  // stands on it
constexpr Point numberAbove{27, -54};

// Coins grow in the bubble; long numbers have less room for it.
constexpr double longSum = 9999999;
constexpr double longSumGrows = 1.25;
constexpr double sumGrows = 1.4;
const Pace growing{.time = 250, .ease = Ease::inOutQuad};

constexpr int bestPerson = 10;
constexpr int bestRobot = 20;

// Milliseconds
constexpr int moneyTime = 1000;
constexpr int moneyTimeAmongWorkers = 2000;
constexpr int workerTime = 1500;
constexpr int tablesTime = 2000;
constexpr int complaintTime = 1000;
constexpr int touchTime = 1000;
constexpr int pauseAfterPraise = 1500;
constexpr int pauseAfterComplaint = 2000;
constexpr int scowlAfter = 700;
constexpr int upgradeTime = 2000;
constexpr int pointingTime = 3000;

constexpr double pointingUp = -45;
constexpr double pointingDown = 45;

}  // namespace

// Sets only the picture; callers that want it elsewhere call place() afterwards.
void BossTalk::icon(const char* name) {
    bubble_.coin->show(name);
    bubble_.coin->visible = true;
}

// Takes distances from the bubble's middle in layout units and scales x and y separately to the
// screen. It also makes the part visible, so place only what shall be seen.
void BossTalk::place(const Ref<Object>& part, Point at) {
    part->place(at.x * scene_.layout.scaler, at.y * scene_.layout.scalerY);
    part->visible = true;
}

// Shows a translated text, made smaller if it would be wider than wordsRoom. With scaler and rest
// scale 1, a width of 200 gives 172 / 200 = 0.86, while a width of 100 gives 1.72 and the wanted
// size stays.
void BossTalk::words(const char* key, Colour tint, Point at, double size) {
    auto& label = bubble_.speechText1B;
    // Without a text to show, the label is neither placed nor made visible.
    if (!label.set(scene_.texts[key])) return;
    label->tint = tint;
    place(label, at);
    // Pictures of words are wider than the words, and drawn to fit.
    if (!scene_.game.specialFontEnabled)
        size = std::min(size, wordsRoom * scene_.layout.scaler / (label->width() * label.rest.scaleX));
    // Reckoned from the rest scale, not the present one, so repeated calls don't add up.
    label->scaleX = label.rest.scaleX * size;
    label->scaleY = label.rest.scaleY * size;
}

// The tint is set each time, so gold from an earlier number doesn't stay. This is the same label
// that holds the level in the star.
void BossTalk::number(const std::string& written, Point at, Colour tint) {
    bubble_.speechText1->set(written);
    bubble_.speechText1->tint = tint;
    place(bubble_.speechText1, at);
}

void BossTalk::item(const Ref<Sprite>& part, const std::string& name, Point at) {
    part->show(name);
    place(part, at);
    // Started after show(), so that it plays the new picture.
    part->play();
}

// The picture goes by what stands on the current place, not by the place itself: a 3 in
// currentFactorySet gives "factory3".
void BossTalk::factoryIcon(const Ref<Sprite>& part, Point at) {
    const Game& game = scene_.game;
    item(part, "factory" + std::to_string(game.currentFactorySet[game.currentFactory]), at);
}

// His row has no time, so the end is set here. Among the workers the bubble isn't hidden; after
// 2000 ms it turns straight into the talk about the tables.
void BossTalk::showCoins(const Values& sum) {
    const Game& game = scene_.game;
    icon(inEvent(game) ? "eventcoinplus" : "coinplus");
    auto& text = bubble_.speechText2;
    text->set(formatShortNumber(sum.amount));
    text->visible = true;
    // Exactly 9999999 still grows to 1.4 times its rest size; from the next coin on it is 1.25.
    const double size = text.rest.scaleX * (sum.amount > longSum ? longSumGrows : sumGrows);
    text.anim = tween(text, {.scaleX = size, .scaleY = size}, growing);
    if (game.selectedTab == workersTab) return next_.after(moneyTimeAmongWorkers, [this] { goOnWithTab(); });
    next_.after(moneyTime, [this] {
        hide();
        // hide() has only begun to shrink the bubble, so begin() still finds it visible and
        // spring() takes over from the shrinking.
        if (mayBuildSecond(scene_.game)) about(Talk::buildHint);
    });
}

// Ends like the talk about coins, but never leads on to the hint at building.
void BossTalk::showBills(const Values& bills) {
    icon("bill");
    bubble_.billText->set("+" + stage::numberText(bills.amount));
    bubble_.billText->visible = true;
    if (scene_.game.selectedTab == workersTab)
        next_.after(moneyTimeAmongWorkers, [this] { goOnWithTab(); });
    else
        hideAfter(moneyTime);
}

// Sets no timer, as the row for hired already hides the bubble after 600 ms.
void BossTalk::welcome(const Values& who) {
    bubble_.worker.person(who.workerType);
    bubble_.worker.mouth("mouthsmile");
    bubble_.worker.group->place(bubble_.headRecruit.x, bubble_.headRecruit.y);
    bubble_.worker.group->visible = true;
    factoryIcon(bubble_.image, factoryBelow);
    // A new worker is welcomed at the height meant for the recruit screen, as are complaints made
    // there.
    bubble_.group->y = bubble_.recruitY;
}

// Fills the bubble for both praise and greeting, and replaces the shape that begin() took from the
// row. The slot must be valid for the saved stats and for the workers on the floor, as the type
// comes from the one and the level from the other.
bool BossTalk::showWorker(int slot) {
    const Game& game = scene_.game;
    const WorkerStats& stats = game.factory[game.currentFactory].workerStats[slot];
    const double level = scene_.floor->workers[slot]->level();
    const bool robot = stats.robotType != 0;
    if (robot)
        bubble_.worker.robot(stats.robotType);
    else
        bubble_.worker.person(stats.workerType);
    bubble_.worker.group->place(bubble_.headUpgrade.x, bubble_.headUpgrade.y);
    bubble_.worker.group->visible = true;
    item(bubble_.image, "fast", besideHead);
    number(Progress{level, static_cast<double>(robot ? bestRobot : bestPerson)}.text(), numberBelow);
    // Robots are measured by the people's limit too: one at level 10 gets the "love" bubble and a
    // smile, though its number is counted towards 20.
    const bool best = level >= bestPerson;
    bubble_.texture->show(best ? "love" : "upgrade");
    bubble_.worker.mouth(best ? "mouthsmile" : "mouthstraight");
    return best;
}

void BossTalk::praiseWorker(const Values& who) {
    showWorker(who.slot);
    // Comes after showWorker(), which leaves a straight mouth below level 10; praise always
    // smiles.
    bubble_.worker.mouth("mouthsmile");
    // Takes the place of the "fast" picture and the level that showWorker() has just put there.
    if (who.moreWorth) {
        item(bubble_.image, "coinstack", besideHead);
        number("+100%", numberBelow, gold);
    }
    calmDownAfter(workerTime, pauseAfterPraise);
}

void BossTalk::greetWorker(const Values& who) {
    // The row gives him a straight face; only a worker at level 10 or above makes him happy.
    if (showWorker(who.slot)) scene_.floor->boss->showMood("happy");
    next_.after(touchTime, [this] { goOnWithTab(); });
}

// Shared by the thoughts about the tables and the praise for them; only the text above differs.
// The table's picture is named by its level, and the pile is put above it.
void BossTalk::showTables(const std::string& written) {
    const Game& game = scene_.game;
    item(bubble_.image2, std::to_string(game.factory[game.currentFactory].tableLevel), tablePlace);
    item(bubble_.image, "tablefullanim", pilePlace);
    for (const auto* part : {&bubble_.image2, &bubble_.image}) Placing(scene_).size(*part, tableGrows);
    number(written, numberAbove);
}

void BossTalk::praiseTables(const Values& room) {
    showTables("+" + stage::numberText(room.amount));
    // He turns back to the tab 3500 ms after the praise began: 2000 for the picture and 1500 of
    // pause.
    calmDownAfter(tablesTime, pauseAfterPraise);
}

// The row is made for missing coins, with an unhappy face and eyes straight ahead. For bills both
// are replaced, and he points down to the right unless the mug is active.
void BossTalk::complain(const Values& money) {
    Boss& boss = *scene_.floor->boss;
    const bool bills = money.missing == Currency::bills;
    const bool recruiting = scene_.overlays.recruitScreen->visible;
    if (bills) {
        boss.showMood("straight");
        boss.eyes->show("eyesdownright");
        if (!acts(scene_.game, PowerUp::mug)) {
            boss.showHand(boss.handRight, Hand::gesture);
            boss.handRight->rotation = acts(scene_.game, PowerUp::rage) ? 0 : pointingDown;
        }
    }
    const bool pictures = scene_.game.specialFontEnabled;
    // With the special font the word is "more" for either currency; otherwise bills get "getMore"
    // and coins get "brontell".
    words(pictures ? "more" : bills ? "getMore" : "brontell", gold, wordsAbove);
    const bool event = inEvent(scene_.game);
    icon(bills ? "bill" : event ? "eventcoin" : "coin");
    place(bubble_.coin, iconBelow);
    if (recruiting) {
        bubble_.texture->show("black2");
        bubble_.group->y = bubble_.recruitY;
    }
    // If the recruit screen is still open after the pause, goOnWithTab() keeps asking until it is
    // closed or another tab is chosen.
    calmDownAfter(complaintTime, pauseAfterComplaint);
}

void BossTalk::showDueUpgrade(const Values&) {
    Game& game = scene_.game;
    // Reaching the cap counts as done: the factory then stands left with a check to its right.
    // Below the cap the power-up stands left and the factory right.
    const bool capped = game.factory[game.currentFactory].factoryLevel >= levelCap(game, game.currentFactory);
    factoryIcon(bubble_.image, capped ? leftItem : rightItem);
    item(bubble_.image3, capped ? "check" : "powerup", capped ? rightItem : leftItem);
    // Doesn't go through next_, which already holds the hiding set by the row. Until the flag
    // falls, refuses() lets nothing but levelUp through.
    after(upgradeTime, [this] { scene_.game.levelingUp = false; });
}

// The two special products bring a whole bubble of their own, so neither the product's picture nor
// the words are added for them.
void BossTalk::showProduct(const Values&) {
    const Game& game = scene_.game;
    const int product = game.factory[game.currentFactory].currentProductId;
    const bool first = game.currentFactorySet[game.currentFactory] == 1;
    // Two products of the first factory have pictures of their own.
    constexpr int sheepDream = 11;
    constexpr int dinosaur = 16;
    if (first && product == sheepDream) {
        bubble_.texture->show("vellaquay");
    } else if (first && product == dinosaur) {
        bubble_.texture->show("tornib");
    } else {
        bubble_.product->show(std::to_string(productFrame(game.currentFactory, product)));
        bubble_.product->visible = true;
        if (game.specialFontEnabled)
            words("brontell", gold, sloganPicturePlace, sloganPictureSize);
        else
            words("brontell", gold, wordsAbove);
    }
    // Uses gesture_ because next_ is waiting to hide the bubble at 2000 ms. At 700 his worry turns
    // into anger, unless a new talk or remove() cancels it first.
    gesture_.after(scowlAfter, [this] {
        scene_.floor->boss->showMood("angry");
        scene_.floor->boss->eyes->show("eyesdown");
    });
}

void BossTalk::enjoyRain(const char* of, const Values& time) {
    icon(of);
    place(bubble_.coin, iconAlone);
    // Multiplies the scale the icon has now, so this may run only once for each bubble.
    bubble_.coin->scaleX *= iconGrows;
    bubble_.coin->scaleY *= iconGrows;
    // The caller's time decides: the bubble begins to shrink when these milliseconds are over.
    hideAfter(time.milliseconds);
}

void BossTalk::hintAtBuilding(const Values&) {
    // Having exactly the price is enough to cheer him up; with less he keeps the straight face of
    // the row.
    if (scene_.game.money >= factoryCostsFirstRound[2]) scene_.floor->boss->showMood("happy");
    bubble_.constructionHint = true;
}

// Reached through its own row and also straight from praiseShop(), so it must not count on the
// row's shape or eyes. It sets no timer, and the bubble stays until something replaces or removes
// it.
void BossTalk::askForBills(const Values&) {
    if (scene_.overlays.specialOffer->visible) {
        // While the offer is open he has the face but no bubble, and his head isn't raised.
        bubble_.group->visible = false;
        return;
    }
    scene_.floor->boss->holdHead(Head::raised);
    words("more", stage::white, wordsAbove);
    icon("bill");
    place(bubble_.coin, iconBelow);
}

void BossTalk::showBlocker(const Values& blocked) {
    // Other incidents keep the "ice" shape of the row.
    if (blocked.incident == Incident::bubbleWrap) bubble_.texture->show("balloon");
}

void BossTalk::countDucks(const Values&) {
    item(bubble_.image, "goldduck", duckPlace);
    bubble_.speechText2->set(duckProgress(scene_.game).text());
    place(bubble_.speechText2, numberBelow);
}

void BossTalk::lookUnderTitle(const Values&) {
    Boss& boss = *scene_.floor->boss;
    eyes_.stop();
    eyes_.rest();
    boss.wakeUp();
    // The row's mood and eyes are set once more, after resting and waking him, so that they have
    // the last word.
    boss.showMood("angry");
    boss.eyes->show("eyesdown");
    boss.holdHead(Head::raised);
}

void BossTalk::pointUp(const Values&) {
    Boss& boss = *scene_.floor->boss;
    item(bubble_.image, "coins", coinsPlace);
    boss.holdHead(Head::raised);
    boss.showHand(boss.handRight, Hand::gesture);
    boss.handRight->rotation = pointingUp;
    boss.handRight->y = boss.handRight.upperY;
    // Runs out after the same 3000 ms as the row's time, so his hand comes down as the bubble
    // starts to shrink.
    gesture_.after(pointingTime, [this] {
        scene_.floor->boss->restHands();
        scene_.floor->boss->lowerHands();
    });
}

void BossTalk::connect(const Values&) {
    // Stopped before they are put to rest, so that they don't wander off again while he waits.
    eyes_.stop();
    eyes_.rest();
    scene_.floor->boss->holdHead(Head::raised);
    words("connecting2", gold, wordsBelow, connectingSize);
}
