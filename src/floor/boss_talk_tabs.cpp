// What he says as long as another tab is open: among the workers, on the recruit screen, in the shop.
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_eyes.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/speech_bubble.h"
#include "game/boss_thoughts.h"
#include "game/countdowns.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/numbers.h"
#include "scene/scene.h"

namespace {

using Head = Boss::Head;

// Milliseconds
constexpr int thoughtTime = 3000;
constexpr int firstNod = 3000;
constexpr int nodTime = 4000;
constexpr int glanceTime = 600;

// Places in the bubble
constexpr Point billsLeft{-4, -26};
constexpr Point billRight{54, -26};
constexpr Point wordsBelow{27, 24};
constexpr Point factoryPlace{-14, 4};
constexpr Point arrowPlace{58, -6};

}  // namespace

void BossTalk::thinkOfTables(const Values&) {
    thinkOn();
}

// Shows one thought and sets the timer for the next, so room and time take turns every 3000 ms.
// The returns above that timer end the chain, and it takes a new request to start it again.
void BossTalk::thinkOn() {
    const Overlays& over = scene_.overlays;
    if (over.recruitScreen->visible) return;
    // A medal floats where his bubble would be.
    if (over.shareDialog->visible || sight_.medalPanel->visible) return remove();
    const Game& game = scene_.game;
    Boss& boss = *scene_.floor->boss;
    if (tellsTime_) {
        const Seconds time = timeToFill(game);
        showTables(time == 0 ? "00:00:00" : formatCountdown(time));
    } else {
        showTables(std::to_string(roomOnTables(game)));
    }
    // The row for tables has no mood, so his face is set here, anew with each thought.
    boss.showMood("straight");
    boss.eyes->show(tellsTime_ ? "eyesstraight" : "eyesleft");
    boss.holdHead(Head::raised);
    // Switched only after text and eyes have used it. It outlasts the talk, so the next one begins
    // with the other thought.
    tellsTime_ = !tellsTime_;
    next_.after(thoughtTime, [this] { thinkOn(); });
}

void BossTalk::watchCandidates(const Values&) {
    // From now on begin() doesn't put his eyes to rest, so he keeps watching through a talk in
    // between.
    eyes_.followCandidates();
    next_.after(firstNod, [this] { nod(); });
}

// Raises and lowers his head in turn, first after 3000 ms and then every 4000, until the recruit
// screen is closed or the share dialog opens.
void BossTalk::nod() {
    if (!scene_.overlays.recruitScreen->visible) return;
    if (scene_.overlays.shareDialog->visible) return remove();
    Boss& boss = *scene_.floor->boss;
    boss.holdHead(nodsDown_ ? Head::lowered : Head::raised);
    boss.showMood("straight");
    boss.eyes->show("eyesdown");
    nodsDown_ = !nodsDown_;
    next_.after(nodTime, [this] { nod(); });
}

// The first match wins: an offer, then the TV, then the page with bills, and last the upgrade of
// the factory. Only the last keeps the bubble's shape from the row.
void BossTalk::praiseShop(const Values&) {
    const Game& game = scene_.game;
    Boss& boss = *scene_.floor->boss;
    if (boss.iapOfferItem->visible) return glanceAtOffer();
    // Holds only while the day's full number of videos is left; after the first one he no longer
    // points there.
    if (game.shopVideoAdsLeft >= shopTvAdsAvailableDaily && sight_.tv->visible) return pointAtTv();
    constexpr int billPage = 2;
    boss.eyes->show("eyesdown");
    if (sight_.shopPage == billPage) {
        bubble_.texture->show("green");
        boss.showMood("happy");
        // Called directly because begin() has already run for the shop; about() would start a
        // second talk.
        return askForBills({});
    }
    boss.showMood("straight");
    boss.holdHead(Head::raised);
    item(bubble_.image, "upgradeanim", arrowPlace);
    factoryIcon(bubble_.image3, factoryPlace);
}

void BossTalk::glanceAtOffer() {
    bubble_.group->visible = false;
    if (eyes_.following()) return;
    Boss& boss = *scene_.floor->boss;
    constexpr struct {
        const char* mood;
        Head head;
    } glances[] = {{"happy", Head::raised}, {"happy", Head::lowered}, {"worry", Head::raised}};
    // The upper bound is the last index of glances and must grow with it.
    const auto& glance = glances[randomBetween(0, 2)];
    boss.showMood(glance.mood);
    boss.holdHead(glance.head);
    boss.eyes->show("eyesdown");
    // The bubble is invisible already; this is for active and ended, which would otherwise not
    // change.
    hideAfter(glanceTime);
}

// Sets no timer, so he goes on pointing until another talk begins or the tab changes.
void BossTalk::pointAtTv() {
    Boss& boss = *scene_.floor->boss;
    boss.pointLeft();
    boss.showMood("happy");
    boss.eyes->show("eyesleft");
    boss.holdHead(Head::raised);
    bubble_.texture->show("green");
    bubble_.billText->set("+2");
    place(bubble_.billText, billsLeft);
    icon("bill");
    place(bubble_.coin, billRight);
    words("free", stage::white, wordsBelow);
}
