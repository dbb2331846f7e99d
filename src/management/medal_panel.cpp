/*
 * Shows two offers beside the boss, a medal to give away and an upgrade for all robots, and
 * carries out both. refresh() and offerRobots() decide from the game which of them is visible and
 * where it stands; takePlace() then shows or hides the panel as a whole. The medal goes from
 * tapMedal() through openDialog() and award() to land(), and closeDialog() ends it from wherever
 * it stands. As long as shade_ is set, the dialog is open and refreshing is suspended. The robots
 * are pressed first and paid for a moment later, with buying_ set in between.
 */
#include "management/medal_panel.h"

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/staff.h"
#include "game/standing.h"
#include "game/work.h"
#include "management/management.h"
#include "management/worker_card.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double right = 200;  // of the boss
constexpr double away = 350;   // beyond the edge

// With the robots beside it, the medal gives way
constexpr double medalAside = -52;
constexpr Point robotsAside{58, 16};
constexpr double shadowDown = 72;
constexpr Point crossPlace{46, -46};

// Three heads one behind the other, an arrow over them, the price below
constexpr double arrowUp = 60;
constexpr double headsApart = 20;
constexpr double headSize = 0.75;
constexpr double robotsShadowDown = 60;
constexpr Point pricePlace{7, 52};
constexpr double priceSize = 0.75;
constexpr double coinGap = 15;

constexpr double rise = 6;
const Pace bobs{.time = 1000, .ease = Ease::inOutQuad};
constexpr double throb = 1.3;
const Pace throbs{.time = 300, .ease = Ease::inOutQuad};

constexpr double shadeStrength = 0.5;
constexpr int openTime = 500;  // milliseconds until a second tap closes the dialog
const Pace flies{.time = 700, .ease = Ease::outQuad};

const Pace slidesIn{.time = 200, .ease = Ease::outQuad};
const Pace slidesOut{.time = 200, .ease = Ease::inQuad};
constexpr double pressedSize = 0.95;
const Pace buys{.time = 120, .ease = Ease::inQuad};
constexpr double refusedTime = 120;
constexpr double keyDip = 90;
constexpr int bestSound = 9;

}  // namespace

MedalPanel::MedalPanel(Scene& scene, const Ref<Group>& parent) : View(scene.stage), scene_(scene) {
    const Layout& l = scene.layout;
    group = parent->group();
    group->place(l.screenW / 2 + right * l.scaler, l.bossLineY);
    group.settle();
    // settle() comes before the shift, so that the place beside the boss is the one at rest and
    // slide() can bring the panel back to it from beyond the edge.
    group->x += away * l.scaler;
    createMedal();
    createRobots();
    group->visible = false;
    scene.floor->bossAnim->sight.medalPanel = group;
    scene.floor->backdrop->boards.emplace_back(group);
}

void MedalPanel::createMedal() {
    const Placing drawn(scene_);
    medal_ = group->group();
    const Frames& icons = scene_.sheets->upgradeIcons;
    shadow_ = drawn.picture(medal_, "graphics/brontell_worker_shadow_01.png", {0, shadowDown});
    picture_ = drawn.sprite(medal_, icons, "medalbig", {});
    cross_ = drawn.sprite(medal_, scene_.sheets->smallIcons, "xclose", crossPlace);
    medal_->visible = cross_->visible = false;
    onTouch(medal_, [this](const Touch& touch) {
        if (touch.ended()) tapMedal();
        return true;
    });
}

void MedalPanel::createRobots() {
    const Placing drawn(scene_);
    robots_ = group->group();
    drawn.place(robots_, robotsAside);
    robots_.settle();
    robots_->visible = false;
    drawn.picture(robots_, "graphics/brontell_worker_shadow_01.png", {0, robotsShadowDown});
    drawn.picture(robots_, "graphics2/brontell_upgrade_all_robots_arrow_01.png", {0, -arrowUp});
    for (std::size_t i = 0; i < heads_.size(); ++i) {
        heads_[i] = Face(scene_, robots_);
        // The minus sign turns the head to face the other way.
        heads_[i].group->scaleX = -headSize;
        heads_[i].group->scaleY = headSize;
        // The three heads stand at -20, 0 and 20.
        drawn.place(heads_[i].group, {(static_cast<double>(i) - 1) * headsApart, 0});
    }
    price_ = letters(scene_, robots_, LetterSize::middle);
    price_->scale(priceSize);
    drawn.place(price_, pricePlace);
    coin_ =
        drawn.sprite(robots_, scene_.sheets->smallIcons, "coin", {0, pricePlace.y}, priceSize * priceSize);
    // True again only when the tween of the last press has ended, so one press can't start a
    // second purchase.
    const auto guard = [this] { return !buying_; };
    const auto ready = [this] { return !eventOver(scene_.game) && !shade_; };
    button(robots_,
           {.time = 0,
            .rest = {1, 1},
            .guard = guard,
            .ready = ready,
            .down = [this] { robots_.anim.cancel(); }},
           [this] { pressRobots(); });
}

void MedalPanel::updateSprites() {
    for (Face& head : heads_) head.renew();
}

void MedalPanel::refresh() {
    if (shade_) return;  // somebody is being chosen
    Game& game = scene_.game;
    const bool medal = medalWanted(game);
    // Without a medal beside them the robots stand in the middle.
    robots_->x = medal ? robots_.rest.x : 0;
    for (Face& head : heads_) head.robot(game.currentFactorySet[factoryOnFloor(game)]);
    const bool event = inEvent(game);
    price_->tint = event ? stage::white : gold;
    coin_->show(event ? "eventcoin" : "coin");
    offerRobots();

    // Asked before the line below overwrites it. Only a medal that has just come starts to float;
    // one that is there already isn't disturbed by each refresh.
    const bool appeared = medal && !medal_->visible;
    medal_->visible = medal;
    if (!medal) picture_.anim.cancel();
    if (appeared) bob();
    // offerRobots() has asked this already, but with the medal as it was before.
    takePlace();
    if (medal && !scene_.floor->boss->isSleeping) scene_.floor->boss->eyes->show("eyesright");
}

void MedalPanel::offerRobots() {
    if (shade_) return;
    const RobotsOffer offer = allRobotsOffer(scene_.game);
    const Placing drawn(scene_);
    robots_->visible = offer.open && canPay(scene_.game, offer.price);
    // The medal moves aside only for robots that can be seen. The purse may change that at any
    // time, so this is also called without refresh().
    medal_->x = robots_->visible ? drawn.at(medalAside, 0).x : 0;
    price_->set(formatShortNumberRounded(offer.price));
    // The price is centred on its x and drawn at 0.75. A text 40 wide reaches 15 to the left, and
    // with a gap of 15 the coin sits 30 from the middle, at scale 1.
    coin_->x = price_->x - priceSize * price_->width() / 2 - drawn.at(coinGap, 0).x;
    takePlace();
}

/** The boss is silent for what floats beside him. */
void MedalPanel::takePlace() {
    const bool taken = medal_->visible || robots_->visible;
    // Only at the moment when the panel appears; a refresh of a visible panel leaves the boss
    // alone.
    if (taken && !group->visible) scene_.floor->bossAnim->talk->remove();
    group->visible = taken;
}

void MedalPanel::slide(bool in) {
    // Comes first, because closing makes the medal float again, and that is cancelled further down
    // when the panel leaves.
    if (!in && shade_) closeDialog();
    const Layout& l = scene_.layout;
    group.slide.cancel();
    const double hidden = l.contentWidth + away * l.scaler;
    group.slide = tween(group, {.x = in ? group.rest.x : hidden}, in ? slidesIn : slidesOut);
    picture_.anim.cancel();
    if (in && medal_->visible) bob();
}

/** It floats over its shadow; while somebody is chosen it beats. */
void MedalPanel::bob() {
    // Each tween calls this method again when it ends, so the movement goes on until somebody
    // cancels it. Cancelling first keeps a second chain from running beside it.
    picture_.anim.cancel();
    shadow_->visible = !shade_;
    const Layout& l = scene_.layout;
    if (shade_) {
        picture_->y = 0;
        // Where the picture stands tells which way comes next: larger than at rest goes back to 1,
        // otherwise it grows to 1.3.
        const double size = picture_->scaleX > picture_.rest.scaleX ? 1 : throb;
        picture_.anim =
            tween(picture_, {.scaleX = size * picture_.rest.scaleX, .scaleY = size * picture_.rest.scaleY},
                  throbs, [this] { bob(); });
        return;
    }
    picture_->scaleX = picture_.rest.scaleX;
    picture_->scaleY = picture_.rest.scaleY;
    // Up by 6 if it is at 0, down to 0 if it is above, one second each way.
    picture_.anim = tween(picture_, {.y = picture_->y < 0 ? 0 : -rise * l.scalerY}, bobs, [this] { bob(); });
}

void MedalPanel::tapMedal() {
    // The medal is flying to somebody already, and a tap can't call it back.
    if (awarding_) return;
    if (!shade_) {
        if (scene_.game.uiActive && !eventOver(scene_.game)) openDialog();
    } else if (!justOpened_.running()) {
        closeDialog();
    }
}

void MedalPanel::openDialog() {
    const Layout& l = scene_.layout;
    held_.emplace(scene_.game);
    // Nothing happens at its end; tapMedal() only asks whether it still runs, so that a quick
    // double tap doesn't open and close at once.
    justOpened_.after(openTime, [] {});
    scene_.sounds->play(scene_.sounds->blingSound);
    scene_.floor->boss->wakeUp();
    scene_.floor->bossAnim->talk->remove();
    const Ref<Group> cards = group->parent();
    // The shade is added to the group of the cards and covers them. Afterwards the panel is
    // brought to the front, and each one who may get a medal is lifted out of the dark.
    shade_ = cards->box(l.contentWidth, stage_.actualHeight(), stage::black);
    shade_->place(l.contentWidth / 2, l.contentHeight / 2);
    shade_->alpha = shadeStrength;
    scene_.overlays.medalDialog = shade_;
    cards_.emplace(scene_.management->group, scene_.layers.dialogs);
    group->toFront();
    // With shade_ set, refresh() and offerRobots() return at once, so the panel is arranged by
    // hand here. The refresh in closeDialog() puts it back.
    robots_->visible = false;
    medal_->x = 0;
    cross_->visible = true;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        if (!mayGetMedal(scene_.game, slot)) continue;
        WorkerCard& card = *scene_.management->cards[slot];
        lit_.emplace_back(card.group, cards);
        card.hope();
    }
    bob();
    scene_.floor->boss->eyes->show("eyesright");
}

void MedalPanel::settle() {
    closeDialog();
    // The tween that would have led to upgradeRobots() is stopped, so the flag has to be lowered
    // here and the size restored, or the button would stay blocked and small.
    buying_ = false;
    robots_.anim.cancel();
    robots_.rest.restore(robots_);
}

void MedalPanel::closeDialog() {
    if (!shade_) return;
    // Has to go before refresh() below, which does nothing in this panel while the shade is there.
    // The single cards are let down before the whole group, the reverse of openDialog().
    shade_.remove();
    lit_.clear();
    cards_.reset();
    scene_.overlays.medalDialog = {};
    cross_->visible = false;
    awarding_ = false;
    medal_.anim.cancel();
    // The medal may have been in flight. Its x needs no care, since the refresh sets it in
    // offerRobots().
    medal_->y = 0;
    held_.reset();
    scene_.management->refresh();
    // A medal that was visible all along isn't new to refresh(), so it has to be told to float
    // instead of beating.
    if (medal_->visible) bob();
}

void MedalPanel::award(int slot) {
    // A second tap during the flight is ignored, and so is a slot to which the game gives no
    // medal; the dialog then stays open.
    if (awarding_ || !awardMedal(scene_.game, slot)) return;
    awarding_ = true;
    cross_->visible = false;
    scene_.sounds->play(scene_.sounds->blingSound);
    // The medal is given and saved before it flies. If the player leaves the factory meanwhile,
    // only the flight is lost.
    scene_.saver->saveGame();
    scene_.management->progressed();

    scene_.floor->workers[slot]->changeWorker();

    WorkerCard& card = *scene_.management->cards[slot];
    card.wakeUp();
    card.wobble();
    picture_.anim.cancel();
    picture_.rest.restore(picture_);
    group->toFront();
    // The medal lies inside the panel's group, so the way is the card's place minus the panel's: a
    // card at 100 and a panel at 420 make -320.
    medal_.anim = tween(medal_, {.x = card.group.rest.x - group->x, .y = card.group.rest.y - group->y}, flies,
                        [this, slot] { land(slot); });
}

void MedalPanel::land(int slot) {
    // Clears awarding_ and puts the medal back beside the boss, if another is still to be given.
    closeDialog();
    scene_.sounds->play(scene_.sounds->levelUpSound);
    scene_.management->refresh();
    scene_.floor->bossAnim->talk->workerUpgraded(slot);
    WorkerCard& card = *scene_.management->cards[slot];
    card.popBonus();
}

void MedalPanel::pressRobots() {
    scene_.floor->boss->wakeUp();
    const RobotsOffer offer = allRobotsOffer(scene_.game);
    // Looked at now for the refusal and once more in upgradeRobots(), since no coins are taken
    // until the button has sprung back.
    if (!canPay(scene_.game, offer.price)) {
        scene_.sounds->click();
        scene_.management->dip(robots_, refusedTime);
        return scene_.management->complain();
    }
    scene_.sounds->play(scene_.sounds->powerUpSounds[bestSound]);
    buying_ = true;
    robots_->scale(pressedSize);
    robots_.anim = tween(robots_, robots_.rest.size(), buys, [this] {
        buying_ = false;
        upgradeRobots();
    });
}

/** The coins may have gone elsewhere meanwhile: then nobody is better, and the boss says why. */
void MedalPanel::upgradeRobots() {
    const double price = allRobotsOffer(scene_.game).price;
    if (!canPay(scene_.game, price)) {
        scene_.management->complain();
        return scene_.management->refresh();
    }
    // The game tells which slots got better, and only their cards dip and show the bonus. The
    // refresh comes first, so that they move with their new state.
    const List<int> better = upgradeAllRobots(scene_.game);
    scene_.management->refresh();
    scene_.floor->bossAnim->bossHappy();
    for (const int slot : better) {
        WorkerCard& card = *scene_.management->cards[slot];
        scene_.management->dip(card.key, keyDip);
        card.popBonus();
    }
}
