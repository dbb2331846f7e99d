/*
 * Chooses when the dialog of the running offer opens, and keeps the offer's countdown on the
 * boss's desk otherwise. The arrival of prices, the check and a resume can all lead to
 * showOfferDialog(), which asks again by timer until prices are known and the screen is quiet;
 * present() then opens the dialog or leaves just the countdown. A tap on the star takes its own
 * way, without waiting for quiet. While dialog_ is set, neither way opens a second one and
 * putCountdownOnDesk() does nothing.
 */
#include "store/offers.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/boosts.h"
#include "game/countdowns.h"
#include "game/offers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "store/cash_desk.h"
#include "store/offer_dialog.h"

namespace {

// All in milliseconds.
constexpr int showDelay = 3000;
constexpr int quietPoll = 1000;
constexpr int checkDelay = 1500;  // after the game was taken up again
constexpr int afterPowerUp = 70000;

constexpr Seconds popsUpWithin = 30;  // of its beginning
constexpr Seconds fresh = 15;

// The countdown, seen from the boss
constexpr double deskDown = 69;
constexpr double shortDeskDown = 45;  // the shop's clipboard stands higher there
constexpr double deskSize = 0.7;

}  // namespace

Offers::Offers(Scene& scene, CashDesk& desk) : View(scene.stage), scene_(scene), desk_(desk) {
    listen(desk.prices.arrived, [this] {
        if (scene_.game.amazonBuild) return;
        scene_.game.iapData.currentOfferType != noOffer ? showOfferDialog() : checkOfferAvailability();
    });
    listen(scene.floor->boss->offerWanted, [this] { starTapped(); });
    listen(scene.offerGone, [this] { close(); });
}

Offers::~Offers() = default;

void Offers::checkOfferAvailability() {
    check_.cancel();
    Game& game = scene_.game;
    const Seconds before = game.iapData.lastOfferTime;
    checkOffers(game, scene_.now());
    if (game.iapData.lastOfferTime != before) scene_.saver->saveGame();  // else it would begin anew tomorrow
    if (offerRuns(game, scene_.now())) putCountdownOnDesk();
    // Without prices nothing is scheduled here; outside the Amazon build their arrival leads to
    // the dialog instead.
    if (game.iapData.currentOfferType != noOffer && game.productCallbackReceived)
        show_.after(showDelay, [this] { showOfferDialog(); });
}

void Offers::resume() {
    const Game& game = scene_.game;
    check_.after(checkDelay, [this] { checkOfferAvailability(); });
    // An offer younger than 15 seconds needn't wait for the check above, though the screen must
    // still be quiet.
    if (offerRuns(game, scene_.now()) && game.productCallbackReceived && offerAge(game, scene_.now()) < fresh)
        showOfferDialog();
}

void Offers::showOfferDialog() {
    if (dialog_) return;
    // Missing prices count before a busy screen: 3000 ms without them, 1000 ms while busy, else 0
    // and on to present().
    const int wait = !scene_.game.productCallbackReceived ? showDelay : busy() ? quietPoll : 0;
    if (wait > 0) return show_.after(wait, [this] { showOfferDialog(); });
    present();
}

/** Once in each run of the game, and only while it is new. */
void Offers::present() {
    Game& game = scene_.game;
    // The wait for quiet has no limit, so the offer may have run out meanwhile.
    if (!offerRuns(game, scene_.now())) return;
    game.iapData.lastOfferType = game.iapData.currentOfferType;
    putCountdownOnDesk();
    if (game.iapData.offerShownThisSession || powerUpRuns(scene_.game)) return;
    // If the screen falls quiet when the offer is 28 seconds old, it opens; at 31 the countdown on
    // the desk must do.
    if (offerAge(game, scene_.now()) <= popsUpWithin) open();
}

/** While a power-up runs nobody has time for it: it comes later, if the player is still in the shop. */
void Offers::starTapped() {
    if (dialog_ || !scene_.game.productCallbackReceived || !offerRuns(scene_.game, scene_.now())) return;
    if (!powerUpRuns(scene_.game)) return open();
    // The second try goes through all the checks again, and waits another 70 seconds if a power-up
    // still runs.
    later_.after(afterPowerUp, [this] {
        if (scene_.game.selectedTab == shopTab && scene_.game.uiActive && !scene_.overlays.open())
            starTapped();
    });
}

void Offers::open() {
    later_.cancel();
    // Must come before dialog_ is set, since it returns at once afterwards.
    putCountdownOnDesk();
    dialog_ = std::make_unique<OfferDialog>(scene_, desk_);
    listen(dialog_->closeWanted, [this] { close(); });
    scene_.overlays.specialOffer = dialog_->group;
    // Set for a dialog opened by the star as well, so present() won't bring it up again by itself.
    scene_.game.iapData.offerShownThisSession = true;
}

void Offers::close() {
    if (!dialog_) return;
    // The counter moves back to the desk while the dialog still exists; its place and size follow
    // after the reset, when putCountdownOnDesk() works again.
    scene_.floor->boss->onDesk->insert(scene_.counter(Countdown::specialOffer).group);
    dialog_.reset();
    putCountdownOnDesk();
    if (scene_.game.selectedTab == shopTab && !scene_.floor->boss->isSleeping)
        scene_.floor->bossAnim->talk->about(Talk::shop);
}

Ref<Object> Offers::buyButton() const {
    return dialog_ ? Ref<Object>(dialog_->buyButton) : Ref<Object>();
}

/** Beside the star, which is seen from the shop only. */
void Offers::putCountdownOnDesk() {
    if (dialog_) return;
    const Layout& l = scene_.layout;
    auto& time = scene_.counters[Countdown::specialOffer];
    // A counter whose group still exists is used again, so repeated calls only place it anew.
    if (!time || !time->group)
        time = std::make_unique<TimeCounter>(scene_, scene_.floor->boss->onDesk, Countdown::specialOffer);
    time->group->place(0, (l.iPhone4 ? shortDeskDown : deskDown) * l.scalerY);
    time->timeText->scale(deskSize);
    scene_.floor->tabSwitch->arrangeDesk();
}

// Holds back only the dialog that comes by itself. The star doesn't ask here: any tab but the
// floor counts as busy, the shop included.
bool Offers::busy() const {
    const Game& game = scene_.game;
    const bool bonusJob = game.currentFactory == game.bonusJobFactory && game.bonusJobAvailableStatus == 2;
    return game.gameLoading || !game.uiActive || game.selectionMode || !game.eulaShown || inGym(game) ||
           !game.currentFactoryWorkStarted || game.selectedTab != floorTab || eventOver(game) || bonusJob ||
           eventEndsSoon(scene_.game, scene_.now()) || coveredBy(game, game.currentFactory) != 0 ||
           scene_.overlays.open();
}
