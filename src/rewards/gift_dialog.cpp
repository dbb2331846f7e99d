/*
 * Builds and runs the panel that the gift box and the mystery box share. The constructor creates
 * the parts, most of them hidden, and the subclasses bring them out in their own time. A bill or a
 * video ends in more(), which calls the subclass's giveMore() and then saves; triple() counts the
 * raise. Leaving goes in two steps, leave() and then start(), and a raise in between calls it off.
 * At the end start() turns the count of raises into the terms for take().
 */
#include "rewards/gift_dialog.h"

#include <algorithm>
#include <string>

#include "floor/boss.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/pointing_hand.h"
#include "floor/power_up_effects.h"
#include "floor/work_loop.h"
#include "game/boosts.h"
#include "game/daily.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/fill.h"
#include "scene/read_ahead.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr const char* prizes = "graphics/brontell_powerups_21_large.png";
constexpr const char* morePrizes = "graphics/brontell_powerups2_01_large.png";
constexpr const char* barSheet = "graphics/brontell_progress_bar_12.png";

// Places on the panel, counted from its middle
constexpr double panelHeight = 716;
constexpr double aboveTabs = 4;
constexpr double shortBottom = 8;  // on a short phone it covers the tabs instead of the boss
constexpr double strengthRight = 52;
constexpr Point barAside{62, 84};
constexpr double barSize = 1.25;
constexpr double barNumberUp = 2;
constexpr Point startPlace{0, 253};
constexpr double startRoom = 144;  // for its word
constexpr Point handPlaces[] = {{-84, -349}, {84, -349}};
constexpr double handDeep = 20;  // on the desk, below its middle

constexpr double shade = 0.75;
constexpr int keySettles = 150;  // milliseconds, in which a second tap was meant for the first offer
const Pace growsDark{.time = 200, .ease = Ease::inQuad};

constexpr double haloTime = 12000;
constexpr double prizeSmall = 0.85;
constexpr double prizeWidth = 160;  // as most are drawn
const Pace prizePulse{.time = 500, .ease = Ease::inOutQuad};
constexpr double boxSinks = 32;

// It flies to its place while it grows.
constexpr double hop = 64;
constexpr double highest = 116;  // below the top of the screen, where it is still seen whole
const Pace hops{.time = 250, .ease = Ease::outQuad};
const Pace lands{.time = 450, .ease = Ease::inQuad, .delay = 250};
const Pace comes{.time = 700, .ease = Ease::inOutQuad};

// What comes out of it is no wider than its opening until it is out.
constexpr double seed = 0.2;
constexpr double narrow = 0.45;

constexpr double third = 1.0 / 3;
const Pace fills{.time = 500, .ease = Ease::inQuad};
constexpr double outlineDim = 0.4;
const Pace outlinePulse{.time = 300, .ease = Ease::inQuad};
constexpr double startGrown = 1.15;

}  // namespace

GiftDialog::GiftDialog(Scene& scene, Flyer caught, PowerUp gift, bool free, const Look& look)
    : View(scene.stage),
      box(caught),
      scene_(scene),
      look_(look),
      gift_(gift),
      held_(scene.game),
      free_(free) {
    scene.floor->workLoop->workersShopLayout();
    createPanel();
    createPrize();
    createBar();
    createDoubler();
    createStart();
    // Strength and time depend on the level of the factory the player is in, so both are written
    // anew when he has switched.
    listen(scene.floor->factorySwitch->entered, [this] { showTerms(); });
    popPanel();
}

void GiftDialog::prepare(stage::Stage& stage, const Look& look) {
    readAhead(stage, {prizes, morePrizes, look.halo, look.panel, look.boxes});
}

GiftDialog::~GiftDialog() {
    scene_.floor->boss->handLeft->visible = scene_.floor->boss->handRight->visible = true;
}

// --- What it is made of ---

Label GiftDialog::write(const char* key, Point place, LetterSize size) {
    Label label(scene_, panel_, size, key);
    drawn_.place(label, place);
    return label;
}

void GiftDialog::createPanel() {
    const Layout& l = scene_.layout;
    shade_ = own(shadeIn(scene_.layers.pages));
    tween(shade_, {.alpha = shade}, growsDark);

    lit_.emplace_back(scene_.floor->boss->group, scene_.layers.pages);
    lit_.emplace_back(scene_.layers.talk, scene_.layers.pages);
    lit_.emplace_back(scene_.statusBar->group, scene_.layers.pages);
    group = own(scene_.layers.pages->group());
    // The panel's lower edge is what gets placed, not its middle. With a scale of 1 and the tabs
    // at 1000 the edge is at 996 and the group at 996 - 358 = 638.
    const double lowest = l.iPhone4 ? l.contentHeight - l.bottomInset - shortBottom * l.scalerY
                                    : scene_.tabs->top - aboveTabs * l.scalerY;
    group->place(l.screenW / 2, lowest - panelHeight / 2 * l.scalerY);
    panel_ = group->group();
    const auto paper = panel_->picture(look_.panel);
    drawn_.size(paper);
    paper->stopTouches();
    holdPanel();
}

/** Where it covers his hands he holds its edge. */
void GiftDialog::holdPanel() {
    const Boss& boss = *scene_.floor->boss;
    // A hand reaches 20 below its middle. With a scale of 1 and the group at 638 the panel begins
    // at 280: a hand at 250 ends at 270 and stays on the desk, one at 265 would be covered and is
    // drawn on the edge instead.
    const Point edge = drawn_.at(0, panelHeight / 2 + handDeep);
    if (group->y - edge.y > boss.group->y + boss.handLeft.rest.y) return;
    const std::string set = std::to_string(scene_.game.currentFactorySet[scene_.game.currentFactory]);
    for (const Point& hand : handPlaces) drawn_.sprite(panel_, scene_.sheets->bossHands, set + "-1", hand);
    boss.handLeft->visible = boss.handRight->visible = false;
}

void GiftDialog::createPrize() {
    halo_ = drawn_.picture(panel_, look_.halo, look_.place);
    halo_->visible = false;
    turnHalo();

    Frames all(stage_.sheet(prizes));
    all.add(stage_.sheet(morePrizes));
    const int set = scene_.game.currentFactorySet[scene_.game.currentFactory];
    const std::string here = PowerUpEffects::pictureIn(set, gift_);
    // A picture sent for an event is listed under a name ending in "big". The copy gets the plain
    // name, so that it is found like the others while the row in the catalogue keeps its own.
    if (const stage::Row* sent = scene_.sheets->powerUps.find(here + "big")) {
        stage::Row ofEvent = *sent;
        ofEvent.name = here;
        all.add(ofEvent);
    }
    present_ = drawn_.sprite(panel_, Frames(stage_.sheet(look_.boxes)), "close", look_.place, look_.boxSize);
    present_->visible = false;
    // The prize hangs in a group of its own: raiseTreasure() scales the group and pulsePrize() the
    // sprite in it, so the two don't fight over one scale.
    const auto treasure = panel_->group();
    drawn_.place(treasure, look_.place);
    treasure->visible = false;
    treasure_ = treasure;
    prize_ = drawn_.sprite(treasure_, all, "");
    const std::string shared = PowerUpEffects::lookOf(gift_).prize;
    const bool drawn = all.find(here);  // an event's may still be on their way
    // A picture named by the gift's look goes first, then the one for this factory's set if it was
    // found, and else that of set 1.
    showPrize(!shared.empty() ? shared : drawn ? here : PowerUpEffects::pictureIn(1, gift_));
}

/** All are shown as large, also those that an event sends. */
void GiftDialog::showPrize(const std::string& name) {
    prize_->show(name);
    drawn_.size(prize_, look_.prizeSize * prizeWidth / prize_->width());
    prize_.settle();
}

void GiftDialog::createBar() {
    const PowerUpLook& gift = PowerUpEffects::lookOf(gift_);
    const Point at = look_.terms;
    title_ = write(gift.title, look_.title);
    icon_ = drawn_.sprite(panel_, scene_.sheets->powerUpIcons, gift.icon, at);
    strength = letters(scene_, panel_, LetterSize::large);
    strength->anchorX = 0;
    drawn_.place(strength, {at.x + strengthRight, at.y});

    bar_ = panel_->group();
    drawn_.place(bar_, {at.x + barAside.x, at.y + barAside.y});
    const Frames pieces(stage_.sheet(barSheet));
    const auto ground = drawn_.sprite(bar_, pieces, "background", {}, barSize);
    const auto fill = drawn_.sprite(bar_, pieces, "powerup", {}, barSize);
    // Held at its left edge, the fill grows to the right only. It begins at a third because the
    // first raise makes the time three times as long, and that fills the bar.
    fill->anchorX = 0;
    fill->x = -fill->width() / 2 * fill->scaleX;
    fill_ = fill;
    fillUp(fill_, third);
    drawn_.sprite(bar_, pieces, "foreground", {}, barSize);
    outline = drawn_.sprite(bar_, pieces, "outline", {}, barSize);
    outline->alpha = 0;
    time_ = letters(scene_, bar_, LetterSize::middle);
    time_->y = barNumberUp * scene_.layout.scalerY;
    showTerms();
    for (const Ref<Object>& part :
         {Ref<Object>(title_), Ref<Object>(icon_), Ref<Object>(strength), Ref<Object>(bar_)})
        part->visible = false;
}

void GiftDialog::createDoubler() {
    doubler = std::make_unique<Doubler>(
        scene_, group,
        DoublerOffer{.words = look_.offer,
                     .strip = look_.strip,
                     .stars = 10,
                     .bothWays = true,
                     .videosLeft = [this] { return scene_.game.doublerAdsLeftToday > 0; },
                     .ready = [this] { return !busy_; },
                     .watch = [this] { watch(); },
                     .payPressed = [this] { busy_ = true; },
                     .pay = [this] { pay(); }});
    doubler->group->y = look_.offerDown * scene_.layout.scalerY;
    doubler->group->visible = false;
}

void GiftDialog::createStart() {
    startButton = group->group();
    drawn_.place(startButton, startPlace);
    const auto face = drawn_.sprite(startButton, scene_.sheets->bigButtons, "blueoff", {});
    startText_ = Label(scene_, startButton, LetterSize::middle);
    startText_->y = -6 * scene_.layout.scalerY;
    nameStart("start");
    startButton->visible = false;
    // The rest is given as 1 because the key may be pressed in mid-pulse, when its scale is
    // anywhere up to startGrown.
    button(startButton,
           {.time = 150,
            .ease = Ease::outQuad,
            .rest = {1, 1},
            .ready = [this] { return !busy_; },
            .down =
                [this, face] {
                    startPulse_.cancel();
                    face->show("blueon");
                },
            .up = [face] { face->show("blueoff"); },
            .decided = [this] { leave(); }},
           [this] {
               if (leaves_) start();
           });
}

// A raise that arrives before the key is back clears leaves_ in more(), and the key's last step
// then does nothing. While the doubler is acting the press is dropped altogether, so that what was
// asked for there comes first.
void GiftDialog::leave() {
    scene_.sounds->click();
    if (!busy_ && !doubler->acting()) leaves_ = busy_ = true;
}

void GiftDialog::popPanel() {
    constexpr struct { double across, down; } squashes[] = {{1.05, 0.95}, {0.95, 1.05}, {1, 1}};
    double delay = 0;
    for (const auto& squash : squashes) {
        tween(panel_, {.scaleX = squash.across, .scaleY = squash.down}, {.time = 100, .delay = delay});
        delay += 100;
    }
}

void GiftDialog::nameStart(const char* word) {
    startText_.set(scene_.texts[word]);
    startText_.fit(startRoom * scene_.layout.scaler);
}

// --- It opens ---

void GiftDialog::fetch(const Ref<Object>& flying) {
    const Point from = panel_->fromScreen(flying->toScreen({}));
    present_->place(from.x, from.y);
    present_->scaleX = flying->scaleX;
    present_->scaleY = flying->scaleY;
    present_->rotation = flying->parent()->rotation;
    present_->visible = true;
    flying->visible = false;
    const Rest& home = present_.rest;
    const Layout& l = scene_.layout;
    const double top = panel_->fromScreen({0, l.topInset + highest * l.scalerY}).y;
    // Across, it moves in one go of 700 ms; up and down in two, 250 ms for the hop and 450 after a
    // delay of 250, so both end together. y grows downwards, so max() is what keeps the hop below
    // the top of the screen.
    tween(present_, {.x = home.x, .scaleX = home.scaleX, .scaleY = home.scaleY, .rotation = 0}, comes);
    tween(present_, {.y = std::max(from.y - hop * l.scalerY, top)}, hops);
    tween(present_, {.y = home.y}, lands);
}

// The front half is drawn after treasure_ and so stands before it, while present_ is behind: the
// prize seems to rise from between them. This has to come before raiseTreasure(), which in its
// second part brings the treasure before both.
void GiftDialog::openBox(double sinksAfter) {
    scene_.sounds->play(scene_.sounds->blingSound2);
    present_->show("open");
    const auto front =
        drawn_.sprite(panel_, Frames(stage_.sheet(look_.boxes)), "front", look_.place, look_.boxSize);
    for (const Ref<Object>& half : {Ref<Object>(present_), Ref<Object>(front)})
        tween(half, {.y = half->y + boxSinks * scene_.layout.scalerY, .alpha = 0},
              {.time = 150, .ease = Ease::inQuad, .delay = sinksAfter});
}

// For the gift box at a scale of 1 the opening is at -155 - 12 * 1.1 = -168.2, and half a prize is
// 92. At a size of 0.2 it starts at -149.8, its top level with the opening; at 0.45 it has risen
// to -209.6, its lower edge on the opening. Then it comes to the front and grows to full size on
// its way to its rest.
void GiftDialog::raiseTreasure(const Pace& rises, const Pace& settles, Act done) {
    const double opening = look_.place.y - look_.mouth * look_.boxSize;
    const double half = look_.prizeSize * prizeWidth / 2;
    const double down = scene_.layout.scalerY;
    treasure_->visible = true;
    treasure_->scale(seed);
    treasure_->y = (opening + seed * half) * down;
    treasure_.anim =
        tween(treasure_, {.y = (opening - narrow * half) * down, .scaleX = narrow, .scaleY = narrow}, rises,
              [this, settles, done = std::move(done)] {
                  treasure_->toFront();
                  treasure_.anim =
                      tween(treasure_, {.y = treasure_.rest.y, .scaleX = 1, .scaleY = 1}, settles, done);
              });
}

void GiftDialog::shine() {
    halo_->visible = true;
    halo_->alpha = 0;
    tween(halo_, {.alpha = 1}, {.time = 500});
}

// A full turn looks the same as none, so going back to 0 shows no jump.
void GiftDialog::turnHalo() {
    halo_->rotation = 0;
    tween(halo_, {.rotation = 360}, {.time = haloTime}, [this] { turnHalo(); });
}

// Each run ends by starting the next with the other size. Both sizes are taken from the rest and
// not from the present scale, or the prize would shrink a little more each round. The first call
// passes false, since the prize is then at full size.
void GiftDialog::pulsePrize(bool grows) {
    const double size = grows ? 1 : prizeSmall;
    prize_.anim = tween(prize_, {.scaleX = size * prize_.rest.scaleX, .scaleY = size * prize_.rest.scaleY},
                        prizePulse, [this, grows] { pulsePrize(!grows); });
}

void GiftDialog::showDoubler() {
    doubler->group->visible = true;
    if (!free_) return;
    doubler->offerVideo(false);
    doubler->offerFree(true);
    hand_ = std::make_unique<PointingHand>(scene_, scene_.layers.pages);
    const auto at = doubler->billButton->bounds();
    hand_->pointAt({at.middle().x, at.middle().y});
    hand_->show();
    hand_->tap();
}

void GiftDialog::showStart() {
    startButton->visible = true;
    startButton->toFront();
}

// startPulse_ is set anew for each half, so that cancel() stops the one that is running. One round
// takes 1000 + 200 + 300 ms.
void GiftDialog::pulseStart() {
    startPulse_ = tween(startButton, {.scaleX = startGrown, .scaleY = startGrown},
                        {.time = 200, .ease = Ease::inQuad, .delay = 1000}, [this] {
                            startPulse_ =
                                tween(startButton, {.scaleX = 1, .scaleY = 1},
                                      {.time = 300, .ease = Ease::inQuad}, [this] { pulseStart(); });
                        });
}

void GiftDialog::pulseOutline() {
    tween(outline, {.alpha = outline->alpha < 1 ? 1 : outlineDim}, outlinePulse, [this] { pulseOutline(); });
}

/** What it does in this factory, and how long by now. */
void GiftDialog::showTerms() {
    const int level = factoryHere(scene_.game).factoryLevel;
    strength->set(stage::numberText(powerUpStrength(scene_.game, gift_, level)) + " X");
    const Seconds once = powerUpDuration(gift_, level);
    // If the gift lasts 20 minutes, this shows 20, after one raise 60 and after two 120, which is
    // 3 * tripled_ times as long.
    time_->set(formatMinutesSeconds(once * (tripled_ == 0 ? 1 : 3 * tripled_)));
}

// --- More of it ---

void GiftDialog::watch() {
    Game& game = scene_.game;
    busy_ = true;
    useToday(game, game.doublerAdDay, game.doublerAdsLeftToday, scene_.now());
    doubler->stopStars();
    scene_.rewards->watchForMore(whileHere([this] { videoCancelled(); }));
}

bool GiftDialog::offersMore() const {
    return doubler->billButton->shown();
}

void GiftDialog::videoWatched() {
    doubler->driftStars();
    more(true);
}

void GiftDialog::videoCancelled() {
    busy_ = false;
    doubler->driftStars();
}

void GiftDialog::pay() {
    Game& game = scene_.game;
    // Cleared first, so that the early returns below leave the keys usable. It is set again only
    // after more(), which clears it as well.
    busy_ = false;
    if (!offersMore()) return;
    if (!free_ && game.bills < 1) return scene_.statusBar->billShopWanted();
    if (!free_) {
        // The bill is booked as owed until start(), and before more() saves, so that the save
        // holds both numbers.
        --game.bills;
        ++game.billsOwed;
    }
    more(false);
    busy_ = true;
    after(keySettles, [this] { busy_ = false; });
}

void GiftDialog::more(bool byVideo) {
    if (free_) {
        free_ = false;
        hand_.reset();
        doubler->offerFree(false);
    }
    giveMore(byVideo);
    // Saved only after giveMore(), so that bills drawn from a mystery box are kept together with
    // the payment.
    scene_.saver->saveGame();
    busy_ = leaves_ = false;  // who was about to leave sees it first
}

void GiftDialog::triple() {
    scene_.game.doubleTutorialShown = true;
    ++tripled_;
    scene_.sounds->play(scene_.sounds->blingSound);
    showTerms();
    tween(fill_, filled(fill_, 1), fills);
    // Only the first raise starts the pulse, because it goes on by itself; a second loop would
    // pull at the same alpha.
    if (tripled_ == 1) {
        outline->alpha = 1;
        pulseOutline();
    }
    if (!startPulse_.running()) pulseStart();
}

void GiftDialog::start() {
    startPulse_.cancel();
    // The player now gets what he paid for, so no bill is owed any more. No raise gives a doubler
    // of 1 and additions of 1, one raise gives 3 and 1, two give 3 and 2.
    scene_.game.billsOwed = 0;
    take({.doubler = tripled_ > 0 ? 3.0 : 1.0,
          .additions = std::max(1.0, static_cast<double>(tripled_)),
          .free = true});
}
