#include "rewards/gift_dialog.h"

#include <algorithm>
#include <string>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/pointing_hand.h"
#include "floor/work_loop.h"
#include "game/boosts.h"
#include "game/calendar.h"
#include "game/economy.h"
#include "game/numbers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"
#include "scene/fill.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr const char* giftPanel = "graphics/brontell_powerup_bg_02.png";
constexpr const char* mysteryPanel = "graphics2/brontell_mystery_box_bg_01.png";
constexpr const char* giftHalo = "graphics/brontell_starball_03.png";
constexpr const char* mysteryHalo = "graphics2/brontell_starball_04.png";
constexpr const char* giftBox = "graphics2/brontell_caught_gift_01.png";
constexpr const char* mysteryBoxes = "graphics2/brontell_mystery_box_03.png";
constexpr const char* prizes = "graphics/brontell_powerups_21_large.png";
constexpr const char* morePrizes = "graphics/brontell_powerups2_01_large.png";
constexpr const char* barSheet = "graphics/brontell_progress_bar_12.png";

// Places on the panel, counted from its middle
constexpr double panelHeight = 716;
constexpr double aboveTabs = 4;
constexpr double shortBottom = 8;  // on a short phone it covers the tabs instead of the boss
constexpr Point titlePlace{-24, -286};
constexpr Point mysteryTitlePlace{0, -286};
constexpr double picturedTitleX = -80;  // these words begin at their place
constexpr Point prizePlace{-144, -155};
constexpr Point mysteryPlace{0, -122};
constexpr Point iconPlace{54, -193};
constexpr double strengthRight = 52;
constexpr Point barPlace{116, -109};
constexpr double barSize = 1.25;
constexpr double barNumberUp = 2;
constexpr double stripDown = 67;
constexpr double keysDown = 175;  // of a mystery box, which has no strip
constexpr Point startPlace{0, 253};
constexpr double startRoom = 144;          // for its word
constexpr double startWithStripDown = 67;  // with all the time there is, it stands on the strip
constexpr Point closePlace{284, -331};
constexpr Point handPlaces[] = {{-84, -349}, {84, -349}};

constexpr double shade = 0.75;
constexpr int keySettles = 150;  // milliseconds, in which a second tap was meant for the first offer
const Pace growsDark{.time = 200, .ease = Ease::inQuad};

// When what happens, in milliseconds from the catch
constexpr int boxComes = 200;
constexpr int boxOpens = 1500;
constexpr int doublerComes = 2500;
constexpr int startComes = 3900;
constexpr int startComesLate = 6700;  // a new player looks at the free offer first

constexpr double haloTime = 12000;
constexpr double haloBesides = 0.6;  // of a mystery box, once there is more to be told
constexpr double prizeSmall = 0.85;
constexpr double prizeSize = 1.15;
constexpr double prizeWidth = 160;  // as most are drawn
const Pace prizePulse{.time = 500, .ease = Ease::inOutQuad};
constexpr double boxSinks = 32;

constexpr double third = 1.0 / 3;
const Pace fills{.time = 500, .ease = Ease::inQuad};
constexpr double startGrown = 1.15;

// A mystery box
constexpr int mysteryOpens = 600;
constexpr int mysteryTells = 300;  // later, when the prize has left the box
constexpr double prizeRises = 32;
const Pace movesAside{.time = 350, .ease = Ease::inOutQuad};
const Pace prizeLeaves{.time = 300, .ease = Ease::outQuad};
const Pace prizeSettles{.time = 350, .ease = Ease::inQuad};
constexpr int mysteryKinds = 7;  // four of them are the gift's power-up
constexpr int rageSide = 5;
constexpr int motivatorSide = 6;
constexpr int threeBillsOnceIn = 5;
constexpr double billsApart = 54;
const Pace billFlies{.time = 800, .ease = Ease::outQuad};
constexpr double billDelay = 150;
constexpr double nextBill = 200;

constexpr const char* titles[] = {"", "powerUpSpeed", "powerUpCoins", "powerUpSpeed", "powerUpClicks"};

constexpr int knowsGifts = 3;  // factories, from which on a gift can be raised twice

bool beginner(const Game& game) {
    return trophiesWon(game) == 0 && game.lastActiveFactory < knowsGifts;
}

}  // namespace

GiftDialog::GiftDialog(Scene& scene, Flyer caught, PowerUp gift, bool free)
    : View(scene.stage), box(caught), scene_(scene), held_(scene.game), gift_(gift), free_(free) {
    scene.floor->workLoop->workersShopLayout();
    createPanel();
    createPrize();
    createBar();
    createDoubler();
    createStart();
    toFront();
    popPanel();
    if (mystery()) {
        present_->visible = halo_->visible = true;
        turnHalo();
        showDoubler();
    } else {
        after(boxComes, [this] { present_->visible = true; });
        after(boxOpens, [this] { openGiftBox(); });
        after(doublerComes, [this] { showDoubler(); });
        after(free ? startComesLate : startComes, [this] { showStart(); });
    }
}

void GiftDialog::prepare(stage::Stage& stage, Flyer box) {
    const auto read = [&stage](std::initializer_list<const char*> pictures) {
        for (const char* picture : pictures) stage.prepare(stage.sheet(picture));
    };
    if (box == Flyer::giftBox) read({prizes, giftHalo, giftPanel, giftBox});
    if (box == Flyer::mysteryBox) read({morePrizes, prizes, mysteryHalo, mysteryPanel, mysteryBoxes});
}

GiftDialog::~GiftDialog() {
    group.remove();
    shade_.remove();
}

void GiftDialog::toFront() {
    shade_->toFront();
    scene_.floor->boss->group->toFront();
    group->toFront();
    scene_.statusBar->group->toFront();
}

// --- What it is made of ---

Label GiftDialog::write(const char* key, Point place, LetterSize size) {
    Label label(scene_, panel_, size, key);
    drawn_.place(label, place);
    return label;
}

void GiftDialog::createPanel() {
    const Layout& l = scene_.layout;
    shade_ = shadeIn(stage_.root());
    tween(shade_, {.alpha = shade}, growsDark);

    group = stage_.root()->group();
    const double lowest = l.iPhone4 ? stage_.screen().height - shortBottom * l.scalerY
                                    : scene_.tabs->group->bounds().yMin - aboveTabs * l.scalerY;
    group->place(l.screenW / 2, lowest - panelHeight / 2 * l.scalerY);
    panel_ = group->group();
    const auto paper = panel_->picture(mystery() ? mysteryPanel : giftPanel);
    drawn_.size(paper);
    paper->stopTouches();
    const std::string set = std::to_string(scene_.game.currentFactorySet[scene_.game.currentFactory]);
    if (l.iPad)
        for (const Point& hand : handPlaces)
            drawn_.sprite(panel_, scene_.sheets->bossHands, set + "-1", hand);
    if (!mystery()) return;
    closeButton = drawn_.sprite(panel_, scene_.sheets->upgradeIcons, "closebutton", closePlace);
    button(closeButton,
           {.time = 150,
            .ease = Ease::outQuad,
            .ready = [this] { return !busy_; },
            .sound =
                [this] {
                    busy_ = true;
                    scene_.sounds->click();
                }},
           [this] { scene_.rewards->finishGift(PowerUp::none, {}); });
}

void GiftDialog::createPrize() {
    const Point place = mystery() ? mysteryPlace : prizePlace;
    halo_ = drawn_.picture(panel_, mystery() ? mysteryHalo : giftHalo, place);
    halo_->visible = false;

    Frames all(stage_.sheet(prizes));
    all.add(stage_.sheet(morePrizes));
    const int type = static_cast<int>(gift_);
    const std::string set = std::to_string(scene_.game.currentFactorySet[scene_.game.currentFactory]);
    const std::string own = set + "-" + std::to_string(type);
    if (const stage::Row* sent = scene_.sheets->powerUps.find(own + "big")) {
        stage::Row ofEvent = *sent;
        ofEvent.name = own;
        all.add(ofEvent);
    }
    const bool drawn = gift_ != PowerUp::music && all.find(own);
    prizePicture_ = drawn_.sprite(panel_, all, "", place);
    showPrize(drawn ? own : "1-" + std::to_string(type));
    prizePicture_->visible = false;

    const Frames boxes(stage_.sheet(mystery() ? mysteryBoxes : giftBox));
    present_ =
        drawn_.sprite(panel_, boxes, mystery() ? "mystery-close" : "close", place, mystery() ? 1.4 : 1.1);
    present_->visible = false;
}

/** All are shown as large, also those that an event sends. */
void GiftDialog::showPrize(const std::string& name) {
    prizePicture_->show(name);
    drawn_.size(prizePicture_, prizeSize * prizeWidth / prizePicture_->width());
    prizePicture_.settle();
}

void GiftDialog::createBar() {
    const Game& game = scene_.game;
    const int type = static_cast<int>(gift_);
    title_ = write(titles[type], titlePlace);
    icon_ = drawn_.sprite(panel_, scene_.sheets->powerUpIcons, powerUpTypes[type].icon, iconPlace);
    const double times = powerUpStrength(game, gift_, factoryHere(game).factoryLevel);
    strength = letters(scene_, panel_, LetterSize::large, stage::numberText(times) + " X");
    strength->anchorX = 0;
    drawn_.place(strength, {iconPlace.x + strengthRight, iconPlace.y});

    bar_ = panel_->group();
    drawn_.place(bar_, barPlace);
    const Frames pieces(stage_.sheet(barSheet));
    const auto ground = drawn_.sprite(bar_, pieces, "background", {}, barSize);
    const auto fill = drawn_.sprite(bar_, pieces, "powerup", {}, barSize);
    fill->anchorX = 0;
    fill->x = -fill->width() / 2 * fill->scaleX;
    fill_ = fill;
    fillUp(fill_, third);
    drawn_.sprite(bar_, pieces, "foreground", {}, barSize);
    outline_ = drawn_.sprite(bar_, pieces, "outline", {}, barSize);
    outline_->alpha = 0;
    time_ = letters(scene_, bar_, LetterSize::middle);
    time_->y = barNumberUp * scene_.layout.scalerY;
    showTime();
    for (const Ref<Object>& part :
         {Ref<Object>(title_), Ref<Object>(icon_), Ref<Object>(strength), Ref<Object>(bar_)})
        part->visible = false;
}

void GiftDialog::createDoubler() {
    doubler = std::make_unique<Doubler>(
        scene_, group,
        DoublerOffer{.words = mystery() ? "collect" : "tripleTime",
                     .strip = !mystery(),
                     .stars = 10,
                     .bothWays = true,
                     .videosLeft = [this] { return scene_.game.doublerAdsLeftToday > 0; },
                     .ready = [this] { return !busy_; },
                     .watch = [this] { watch(); },
                     .payPressed = [this] { busy_ = true; },
                     .pay = [this] { pay(); }});
    doubler->group->y = (mystery() ? keysDown : stripDown) * scene_.layout.scalerY;
    doubler->group->visible = false;
    addedTime_ = letters(scene_, doubler->group, LetterSize::middle);
    addedTime_->visible = false;
}

void GiftDialog::createStart() {
    startButton = group->group();
    drawn_.place(startButton, startPlace);
    const auto face = drawn_.sprite(startButton, scene_.sheets->bigButtons, "blueoff", {});
    startText_ = Label(scene_, startButton, LetterSize::middle, "start");
    startText_->y = -6 * scene_.layout.scalerY;
    startText_.fit(startRoom * scene_.layout.scaler);
    startButton->visible = false;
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
            .sound =
                [this] {
                    busy_ = true;
                    scene_.sounds->click();
                }},
           [this] { start(); });
}

void GiftDialog::popPanel() {
    constexpr struct { double across, down; } squashes[] = {{1.05, 0.95}, {0.95, 1.05}, {1, 1}};
    double delay = 0;
    for (const auto& squash : squashes) {
        tween(panel_, {.scaleX = squash.across, .scaleY = squash.down}, {.time = 100, .delay = delay});
        delay += 100;
    }
}

// --- The gift box opens ---

void GiftDialog::openGiftBox() {
    const Layout& l = scene_.layout;
    scene_.sounds->play(scene_.sounds->blingSound2);
    present_->show("open");
    prizePicture_->visible = title_->visible = true;
    const double y = prizePicture_->y;
    tween(prizePicture_, {.y = y - 24 * l.scalerY}, {.time = 150, .ease = Ease::outQuad});
    tween(prizePicture_, {.y = y}, {.time = 300, .ease = Ease::inQuad, .delay = 150},
          [this] { revealGift(); });
    tween(present_, {.y = present_->y + boxSinks * l.scalerY, .alpha = 0},
          {.time = 150, .ease = Ease::inQuad, .delay = 300});
}

void GiftDialog::revealGift() {
    halo_->visible = icon_->visible = strength->visible = bar_->visible = true;
    halo_->alpha = 0;
    tween(halo_, {.alpha = 1}, {.time = 500});
    turnHalo();
    pulsePrize(false);
}

void GiftDialog::turnHalo() {
    halo_->rotation = 0;
    tween(halo_, {.rotation = 360}, {.time = haloTime}, [this] { turnHalo(); });
}

void GiftDialog::pulsePrize(bool grows) {
    const double size = grows ? 1 : prizeSmall;
    prizePicture_.anim =
        tween(prizePicture_,
              {.scaleX = size * prizePicture_.rest.scaleX, .scaleY = size * prizePicture_.rest.scaleY},
              prizePulse, [this, grows] { pulsePrize(!grows); });
}

void GiftDialog::showDoubler() {
    doubler->group->visible = true;
    if (!free_) return;
    doubler->offerVideo(false);
    doubler->offerFree(true);
    hand_ = std::make_unique<PointingHand>(scene_);
    const auto at = doubler->billButton->bounds();
    hand_->pointAt({at.middle().x, at.middle().y});
    hand_->show();
    hand_->toFront();
    hand_->tap();
}

void GiftDialog::showStart() {
    startButton->visible = true;
    startButton->toFront();
}

void GiftDialog::pulseStart() {
    startPulse_ = tween(startButton, {.scaleX = startGrown, .scaleY = startGrown},
                        {.time = 200, .ease = Ease::inQuad, .delay = 1000}, [this] {
                            startPulse_ =
                                tween(startButton, {.scaleX = 1, .scaleY = 1},
                                      {.time = 300, .ease = Ease::inQuad}, [this] { pulseStart(); });
                        });
}

/** What the gift lasts by now. */
void GiftDialog::showTime() {
    const Seconds once = powerUpDuration(gift_, factoryHere(scene_.game).factoryLevel);
    time_->set(formatMinutesSeconds(once * (tripled_ == 0 ? 1 : 3 * tripled_)));
}

// --- More of it ---

void GiftDialog::watch() {
    Game& game = scene_.game;
    busy_ = true;
    game.doublerAdDay = dayOfMonth(scene_.now());
    --game.doublerAdsLeftToday;
    doubler->stopStars();
    scene_.gameAds->showVideoAd({.videoAdType = "powerup",
                                 .reward = whileHere([this] { videoWatched(); }),
                                 .cancel = whileHere([this] { videoCancelled(); })});
}

void GiftDialog::videoWatched() {
    doubler->driftStars();
    if (!mystery()) scene_.game.previousTripleAdTimeStamp = scene_.now();
    more();
}

void GiftDialog::videoCancelled() {
    busy_ = false;
    doubler->driftStars();
}

void GiftDialog::pay() {
    Game& game = scene_.game;
    if (!free_ && game.bills < 1) {
        busy_ = false;
        return scene_.statusBar->billShopWanted();
    }
    if (!free_) {
        --game.bills;
        ++game.billsOwed;
        scene_.statusBar->updateBillCount();
    }
    more();
    busy_ = true;
    after(keySettles, [this] { busy_ = false; });
}

void GiftDialog::more() {
    if (free_) {
        free_ = false;
        hand_.reset();
        doubler->offerFree(false);
    }
    mystery() ? openMysteryBox() : triple();
    scene_.saver->saveGame();
    busy_ = false;
}

void GiftDialog::triple() {
    scene_.game.doubleTutorialShown = true;
    ++tripled_;
    scene_.sounds->play(scene_.sounds->blingSound);
    showTime();
    tween(fill_, filled(fill_, 1), fills);
    outline_->alpha = 1;
    if (!mystery()) offerMore();
    if (!startPulse_.running()) pulseStart();
}

void GiftDialog::offerMore() {
    const Layout& l = scene_.layout;
    if (beginner(scene_.game)) {
        doubler->tv->visible = doubler->billButton->visible = false;
        doubler->words->y = 0;
    } else if (tripled_ == 1) {
        const Seconds once = powerUpDuration(gift_, factoryHere(scene_.game).factoryLevel);
        doubler->offerVideo(true);
        doubler->words.set(scene_.texts["addTime"]);
        addedTime_->set("+" + formatMinutesSeconds(3 * once));
        addedTime_->visible = true;
        const double gap = 12 * l.scaler;
        const double width = doubler->words->width() + gap + addedTime_->width();
        doubler->words->anchorX = 0;
        doubler->words->x = -width / 2;
        addedTime_->place((width - addedTime_->width()) / 2, doubler->words->y);
    } else {
        doubler->tv->visible = doubler->billButton->visible = false;
        doubler->words->visible = addedTime_->visible = false;
        showStart();
        startButton->y = startWithStripDown * l.scalerY;
        doubler->burstStars({});
    }
}

// --- The mystery box opens ---

void GiftDialog::openMysteryBox() {
    Game& game = scene_.game;
    const int side = game.mysteryTutorialShown ? randomBetween(1, mysteryKinds) : rageSide;
    game.mysteryTutorialShown = true;
    if (side == rageSide) prize_ = Prize::rage;
    if (side == motivatorSide) prize_ = Prize::motivator;
    if (side == mysteryKinds) {
        prize_ = Prize::bills;
        bills_ = randomBetween(1, threeBillsOnceIn) == threeBillsOnceIn ? 3 : 2;
        game.bills += bills_;  // his from now on; the counter waits until they land
        game.billsOwed = 0;
    }
    closeButton->visible = doubler->group->visible = halo_->visible = false;
    if (prize_ == Prize::powerUp) moveAside();
    triple();
    after(mysteryOpens, [this] { revealMystery(); });
}

/** There is more to be told about a power-up. */
void GiftDialog::moveAside() {
    const Point place = drawn_.at(prizePlace.x, prizePlace.y);
    tween(present_, {.x = place.x, .y = place.y}, movesAside);
    prizePicture_->place(place.x, place.y);
    halo_->place(place.x, place.y);
    drawn_.size(halo_, haloBesides);
}

void GiftDialog::revealMystery() {
    const Layout& l = scene_.layout;
    scene_.sounds->play(scene_.sounds->blingSound2);
    present_->show("mystery-open");
    tween(present_, {.y = present_->y + boxSinks * l.scalerY, .alpha = 0},
          {.time = 150, .ease = Ease::inQuad, .delay = 150});
    prize_ == Prize::bills ? showBills() : raisePrize();
    after(mysteryTells, [this] { tellMystery(); });
}

void GiftDialog::raisePrize() {
    if (prize_ == Prize::rage) showPrize("bossrage");
    if (prize_ == Prize::motivator) showPrize("autoclicker");
    prizePicture_->visible = true;
    prizePicture_->toFront();
    const double y = prizePicture_->y;
    tween(prizePicture_, {.y = y - prizeRises * scene_.layout.scalerY}, prizeLeaves, [this, y] {
        tween(prizePicture_, {.y = y}, prizeSettles);
        pulsePrize(false);
    });
}

void GiftDialog::tellMystery() {
    const bool powerUp = prize_ == Prize::powerUp;
    if (!powerUp) {
        title_.set(scene_.texts[prize_ == Prize::rage ? "bossRage" : "motivator"]);
        title_->x = (scene_.specialFont ? picturedTitleX : mysteryTitlePlace.x) * scene_.layout.scaler;
    }
    halo_->visible = true;
    title_->visible = prize_ != Prize::bills;
    icon_->visible = strength->visible = bar_->visible = powerUp;
    showStart();
}

void GiftDialog::showBills() {
    startText_.set(scene_.texts["collect"]);
    startText_.fit(startRoom * scene_.layout.scaler);
    for (int i = 0; i < bills_; ++i) {
        const double down = (i - (bills_ - 1) / 2.0) * billsApart;
        flyingBills_.push_back(drawn_.sprite(panel_, scene_.sheets->powerUpIcons, "bigbill",
                                             {mysteryPlace.x, mysteryPlace.y + down}, 1.3));
    }
}

// --- The player takes it ---

void GiftDialog::start() {
    startPulse_.cancel();
    const PowerUpTerms terms{.doubler = tripled_ > 0 ? 3.0 : 1.0,
                             .additions = std::max(1.0, static_cast<double>(tripled_)),
                             .free = prize_ != Prize::powerUp};
    scene_.game.billsOwed = 0;
    switch (prize_) {
        case Prize::powerUp:
            return scene_.rewards->finishGift(gift_, terms);
        case Prize::rage:
            return scene_.rewards->finishGift(PowerUp::rage, terms);
        case Prize::motivator:
            return scene_.rewards->finishGift(PowerUp::motivator, terms);
        case Prize::bills:
            return collectBills();
    }
}

void GiftDialog::collectBills() {
    startButton->visible = false;
    tween(shade_, {.alpha = 0}, {.time = 950, .ease = Ease::inQuad});
    const Point counter = panel_->fromScreen(scene_.statusBar->bill->toScreen({}));
    for (int i = 0; i < bills_; ++i) {
        const bool last = i == bills_ - 1;
        Pace pace = billFlies;
        pace.delay = billDelay + i * nextBill;
        const Goal home{.x = counter.x,
                        .y = counter.y,
                        .scaleX = 0.5 * scene_.layout.scaler,
                        .scaleY = 0.5 * scene_.layout.scalerY};
        tween(flyingBills_[i], home, pace, [this, i, last] {
            flyingBills_[i]->visible = false;
            scene_.sounds->play(scene_.sounds->cashSound);
            scene_.statusBar->updateBillCount(false, scene_.game.bills - (bills_ - 1 - i));
            if (last) scene_.rewards->finishGift(PowerUp::none, {});
        });
    }
}
