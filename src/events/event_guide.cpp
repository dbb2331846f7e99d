/*
 * Says one thing about events at a time: a boss and his speech bubble slide in over a shade, and
 * for an open event a hand points out the way. The show functions settle whether the advice may
 * appear now, build() puts it on the dialogs layer and remove() takes it away again. group_ is
 * what tells whether something is shown. News that can't be shown yet wait in retry_, which runs
 * on while nothing is shown; the other timers belong to the notice on the screen. The arranged
 * signal goes out whenever the way to the event button may have changed.
 */
#include "events/event_guide.h"

#include <algorithm>

#include "device/device.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "text/special_font.h"

namespace {

constexpr double shadeAlpha = 0.5;
constexpr double bossWidth = 512;
constexpr double bossHeight = 442;
constexpr double lowered = 16;     // below the screen's edge
constexpr double beyondEdge = 16;  // how far he stands out of the screen
constexpr double startBeyond = 300;
const Pace slides{.time = 400, .ease = Ease::outQuad};

constexpr double bubbleUp = 300;
constexpr double bubbleWidth = 414;
constexpr double bubbleHeight = 312;
constexpr double textDown = -30;  // the tail takes room below
constexpr double textFits = 350;
constexpr double largestText = 1.25;
constexpr double largestPicture = 1.6;  // its letters are drawn smaller

// With a button the bubble is larger.
constexpr double largeWidth = 512;
constexpr double largeHeight = 380;
constexpr double largeRight = 40;
constexpr double largeTextDown = -96;
constexpr double updateDown = 40;
constexpr double updatePressed = 0.8;

constexpr double handAboveTab = 64;
constexpr double handBelowButton = 40;
constexpr double pointsDown = 180;

constexpr int touchDelay = 500;
constexpr int patience = 15000;
constexpr int lastWord = 1000;  // after the player was away
constexpr int lookAgain = 1500;
constexpr int lookAgainForUpdate = 3000;

// Text key and side for each advice. build() searches this table without testing for its end, so a
// new Advice needs a row here.
constexpr struct {
    EventGuide::Advice advice;
    const char* text;
    bool fromLeft;
} advices[] = {
    {EventGuide::Advice::connecting, "connecting2", true},
    {EventGuide::Advice::challengeNowOpen, "challengeNowOpen", true},
    {EventGuide::Advice::updateGameToPlay, "updateGameToPlay", true},
    {EventGuide::Advice::challengeStartsSoon, "challengeStartsSoon", false},
    {EventGuide::Advice::challengeLocked, "getOneTrophy", false},
};

}  // namespace

EventGuide::EventGuide(Scene& scene) : View(scene.stage), scene_(scene) {
    listen(scene.floor->tabSwitch->selected, [this](int tab) { tabChanged(tab); });
}

EventGuide::~EventGuide() {
    remove();
}

void EventGuide::showEventAvailable() {
    announce(Advice::challengeNowOpen);
}

void EventGuide::showUpdateApp() {
    // With a required version of 3 and a supported one of 2 the notice comes; with equal versions
    // nothing is said.
    if (scene_.game.eventData.requiredEventVersion > scene_.game.eventData.supportedEventVersion)
        announce(Advice::updateGameToPlay);
}

/** News of an event wait until nothing else is open, or about to be, and the way there is free; unless it
   ends before. Who is in its factory already knows. */
void EventGuide::announce(Advice advice) {
    EventData& event = scene_.game.eventData;
    const bool update = advice == Advice::updateGameToPlay;
    // Each kind of news holds only in its own state: an update is worth telling while the event is
    // on but not supported, an opening while it is active.
    const bool over = event.eventState != (update ? EventState::activeNotSupported : EventState::active);
    // A new announcement replaces one that is still waiting, so only the latest is tried again.
    retry_.cancel();
    if (event.localEventId == 0 || over || (!update && event.lastNotifiedEvent == event.localEventId)) return;
    // The next try goes through all the tests above again, so news that are outdated by then are
    // dropped instead of shown.
    if (screenOpen())
        return retry_.after(update ? lookAgainForUpdate : lookAgain, [this, advice] { announce(advice); });
    remove();
    // Noted before the test for being in the event: a player who is inside now isn't told of the
    // same event after leaving it.
    event.lastNotifiedEvent = event.localEventId;
    if (inEvent(scene_.game)) return;
    build(advice);
    if (!update) pointAtTab();
    // For the first 500 ms the shade takes taps without acting on them.
    enableTouch_.after(touchDelay, [this] { touchEnabled_ = true; });
}

void EventGuide::showConnecting() {
    retry_.cancel();  // news can wait until the event is reached
    remove();
    build(Advice::connecting);
    // The notice is gone before gaveUp goes out, so listeners find shown() false. Until then no
    // tap closes it, as touchEnabled_ stays false here.
    giveUp_.after(patience, [this] {
        remove();
        gaveUp();
    });
}

void EventGuide::showWaiting() {
    // Gives way to whatever is being said, unlike announce() and showConnecting(), which replace
    // it.
    if (shown()) return;
    build(Advice::challengeStartsSoon);
    touchEnabled_ = true;
}

void EventGuide::showLocked() {
    if (shown() || scene_.game.specialFontEnabled) return;
    build(Advice::challengeLocked);
    touchEnabled_ = true;
}

bool EventGuide::screenOpen() const {
    const bool wayClosed = powerUpRuns(scene_.game);  // it stands where the event button was
    return wayClosed || !scene_.game.uiActive || inGym(scene_.game) || scene_.game.selectionMode ||
           scene_.overlays.open({&Overlays::eventGuide});
}

void EventGuide::build(Advice advice) {
    const Layout& l = scene_.layout;
    const auto* found = advices;
    while (found->advice != advice) ++found;
    advice_ = advice;
    // Taps count only once the caller allows it: at once, after a delay, or not at all.
    touchEnabled_ = false;

    group_ = scene_.layers.dialogs->group();
    shade_ = shadeIn(group_, shadeAlpha);
    // The handler answers true for every touch, also for those that do nothing yet. Only the end
    // of a touch can reach tapped().
    onTouch(shade_, [this](const Touch& touch) {
        if (touch.ended() && touchEnabled_) tapped();
        return true;
    });
    scene_.overlays.eventGuide = shade_;

    // His centre is 442 / 2 - 16 = 205 units above the lower edge, which leaves 16 units of him
    // below it.
    const double y = l.contentHeight - (bossHeight / 2 - lowered) * l.scalerY;
    const double start = found->fromLeft ? -startBeyond * l.scaler : l.contentWidth + startBeyond * l.scaler;
    // From the left he slides from -300 to 512 / 2 - 16 = 240 units, so 16 units of him stay
    // outside; from the right it is the mirror image.
    const double stands = (bossWidth / 2 - beyondEdge) * l.scaler;
    const double end = found->fromLeft ? stands : l.contentWidth - stands;
    boss_ = group_->sprite(stage_.sheet("graphics2/brontell_big_boss_popup3_01.png"), "happy");
    boss_->scaleX = l.scaler;
    boss_->scaleY = l.scalerY;
    boss_->place(start, y);
    createBubble(start);
    const Label text(scene_, bubble_, LetterSize::middle, found->text);
    const bool large = advice == Advice::updateGameToPlay;
    text->y = (large ? largeTextDown : textDown) * l.scalerY;
    const auto& pictures = scene_.specialFont;
    // With the special font the words are a picture, so its width counts instead of the label's.
    // At a scaler of 1, a width of 500 gives 350 / 500 = 0.7, while one of 100 would give 3.5 and
    // is held at the largest size. The 1.0 keeps an empty width from dividing by zero.
    const double width = pictures ? pictures->width(scene_.texts[found->text].picture) : text->width();
    text->scale(
        std::min(pictures ? largestPicture : largestText, textFits * l.scaler / std::max(1.0, width)));

    slideIn(boss_, end);
    slideIn(bubble_, end + (large ? largeRight * l.scaler : 0));
    arranged();
}

// Needs boss_ in place and advice_ set: the bubble takes its height from him and its shape from
// the advice. It starts at his x, so both slide in together.
void EventGuide::createBubble(double x) {
    const Layout& l = scene_.layout;
    bubble_ = group_->group();
    bubble_->place(x, boss_->y - bubbleUp * l.scalerY);
    if (advice_ != Advice::updateGameToPlay) {
        bubble_->picture("graphics2/brontell_big_boss_popup_speech_bubble1_03.png", bubbleWidth * l.scaler,
                         bubbleHeight * l.scalerY);
        return;
    }
    bubble_->picture("graphics2/brontell_big_boss_popup_speech_bubble3_03.png", largeWidth * l.scaler,
                     largeHeight * l.scalerY);
    const auto update = bubble_->group();
    update->y = updateDown * l.scalerY;
    const auto key = update->sprite(scene_.sheets->collectButtons, "blue");
    key->scaleX = l.collectbuttonScaler;
    key->scaleY = l.scalerY;
    const Label text(scene_, update, LetterSize::middle, "update");
    button(update,
           {.time = 150, .ease = Ease::outQuad, .pressed = updatePressed, .sound = scene_.sounds->click},
           [this] { openStore(); });
}

void EventGuide::slideIn(const Ref<Object>& part, double x) {
    tween(part, {.x = x}, slides);
}

void EventGuide::openStore() {
    // Amazon's build is tested first, because the last choice below takes in whatever isn't
    // Apple's.
    const Game& game = scene_.game;
    // Amazon's store opens at this game by itself, as for a rating.
    if (game.amazonBuild) return scene_.device.links.rate();
    scene_.device.links.open(game.isApple ? "itms-apps://apps.apple.com/app/id" + game.iOSAppId
                                          : "market://details?id=" + game.androidAppPackageName);
}

// Leaves retry_ alone, so news that still wait for a free screen survive. With keepNews an opening
// stays while the event is active, but goes once it is completed; advice that isn't news goes in
// either case.
void EventGuide::remove(bool keepNews) {
    if (!shown()) return;
    const EventState state = scene_.game.eventData.eventState;
    const bool news = advice_ == Advice::challengeNowOpen   ? state == EventState::active
                      : advice_ == Advice::updateGameToPlay ? state == EventState::activeNotSupported
                                                            : false;
    if (keepNews && news) return;
    // A timer left running would strike the next notice: giveUp_ would take it away and report a
    // failed connection.
    giveUp_.cancel();
    leaves_.cancel();
    enableTouch_.cancel();
    // The hand and the lifted tab aren't parts of group_, so removing the group wouldn't take them
    // along.
    tab_.reset();
    hand_.reset();
    group_.remove();
    // Emptied before the signal, so that listeners already see the guide as gone.
    group_ = {};
    arranged();
}

void EventGuide::comeBack() {
    if (shown()) leaves_.after(lastWord, [this] { remove(); });
}

/** Who has never played one isn't let go, unless there is no way in: something else may have opened. */
void EventGuide::tapped() {
    const bool beginner = scene_.game.eventData.lastCollectedEventId == 0;
    // There is a hand only after the news of an open event. With it, a beginner's tap shows the
    // way again instead of closing the notice.
    if (hand_ && beginner && canEnter())
        return scene_.game.selectedTab == menuTab ? pointAtButton() : pointAtTab();
    remove();
}

bool EventGuide::canEnter() const {
    const Game& game = scene_.game;
    return game.uiActive && game.networkTimeAvailable && game.eventData.eventState == EventState::active &&
           game.eventData.eventDataAvailable;
}

void EventGuide::pointAtTab() {
    if (!hand_) hand_ = std::make_unique<PointingHand>(scene_, scene_.layers.pointedAt);
    // On the menu there is no tab left to find, so the hand goes straight to the button.
    if (scene_.game.selectedTab == menuTab) return pointAtButton();
    const Ref<Object>& tab = scene_.tabs->tabs[menuTab];
    tab_.emplace(tab, scene_.layers.dialogs);
    hand_->pointAt({tab->x, tab->y - handAboveTab / 2 * scene_.layout.scalerY}, pointsDown);
    // Waits the 400 ms of the slide. The notice may be closed meanwhile, and the hand with it,
    // hence the test.
    after(static_cast<int>(slides.time), [this] {
        if (!hand_) return;
        hand_->show();
        hand_->tap();
    });
}

/** The event button stands in the middle of the status bar. */
void EventGuide::pointAtButton() {
    // Uses hand_ without a test: callers must have made it first. It points 40 units below the
    // bar's middle.
    const auto bar = scene_.statusBar->bg2->bounds();
    boss_->show("lookup");
    hand_->pointAt({bar.middle().x, bar.middle().y + handBelowButton * scene_.layout.scalerY});
    hand_->show();
    hand_->tap();
    arranged();
}

// Reaching the menu ends the first half of the way: the tab is let go and the hand, if there is
// one, moves on to the button.
void EventGuide::tabChanged(int tab) {
    if (!shown() || tab != menuTab) return;
    tab_.reset();
    hand_ ? pointAtButton() : arranged();
}
