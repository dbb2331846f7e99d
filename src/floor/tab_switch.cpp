/*
 * Carries out the choice of a tab: it checks whether the change is permitted, then sends the old
 * tab's things away and brings the new one's. Other rooms take part through the signals `selected`
 * and `reselected`. The floor and the tabs above it each have their own path, showFloor() and
 * showOverTables(), and both go through coverBoss() and slideBoards(). arrangeDesk() comes after
 * them because it depends on the tab now chosen.
 */
#include "floor/tab_switch.h"

#include <algorithm>
#include <string>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/speech_bubble.h"
#include "floor/swipe.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/offers.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

// The boards beside the boss
constexpr double away = 350;
const Pace slides{.time = 250, .ease = Ease::outQuad};

bool tapsReachTables(const Game& game) {
    return coveredBy(game, game.currentFactory) == 0;
}

/** The board that the boss's words cover goes with them, unseen. */
void hideBehindTalk(const Scene& scene) {
    Prop<Group>& board = scene.floor->employeeBoard->group;
    // This is the very place to which slideBoards(false) leads, so the slide that follows has no
    // way left to go and the board isn't seen moving.
    if (scene.floor->speechBubble->group->visible) board->x = board.rest.x + away * scene.layout.scaler;
}

}  // namespace

TabSwitch::TabSwitch(Scene& scene) : View(scene.stage), scene_(scene) {
    listen(scene.tabs->chosen, [this](int tab) { selectTab(tab); });
}

// The daily bank and the selection mode hold back every tab. The event guide lets the menu
// through, the camera's tutorial the workers. A collection opened in the menu blocks the rest,
// unless the call is quiet.
bool TabSwitch::refuses(int tab, bool quiet) const {
    const Overlays& over = scene_.overlays;
    return over.dailyBank->visible || (over.eventGuide->visible && tab != menuTab) ||
           (over.cameraTutorial->visible && tab != workersTab) || scene_.game.selectionMode ||
           (over.collection->visible && scene_.game.selectedTab == menuTab && !quiet);
}

void TabSwitch::selectTab(int tab, bool quiet) {
    if (refuses(tab, quiet)) return;
    Game& game = scene_.game;
    game.levelUpTalkActive = false;
    // Whoever closes a gift wants the floor back that it covered.
    const bool giftCloses = tab == floorTab && scene_.overlays.giftDialog->visible;
    // A second tap on the open tab changes no tab. A quiet call and a gift that closes over the
    // floor go on below, although the number is the same, because all has to be shown anew.
    if (tab == game.selectedTab && !quiet && !giftCloses) {
        if (tab == floorTab) scene_.floor->workLoop->tapsEnabled = tapsReachTables(game);
        reselected(tab);
        coverBoss();
        return;
    }
    // Stands below the branch for the same tab, so that one still answers while somebody is being
    // hired.
    if (game.recruitAnimActive) return;

    // Must come before selectedTab changes: the swipe counts the two boards among its layers on
    // the floor's tab alone, and would otherwise leave them where the finger dragged them.
    scene_.floor->swipe->giveUp();
    game.selectedTab = tab;
    // Looks whether the bubble is visible, so it comes before the talk is ended.
    if (tab != floorTab) hideBehindTalk(scene_);
    scene_.floor->bossAnim->talk->end();
    scene_.tabs->show(tab);
    tab == floorTab ? showFloor() : showOverTables(tab);
    scene_.floor->boss->factoryWindow->visible = scene_.floor->boss->factoryWindowBg->visible = false;
    arrangeDesk();
    if (!quiet && !inGym(game)) scene_.tabs->dip(tab);
}

void TabSwitch::showFloor() {
    scene_.floor->workLoop->tapsEnabled = tapsReachTables(scene_.game);
    // The signal goes out before coverBoss(), which asks whether the menu is visible; what
    // listeners change in answer is thus taken into account.
    selected(floorTab);
    coverBoss();
    slideBoards(true);
    scene_.floor->employeeBoard->updateEmployeeBoardVisibility();
    scene_.floor->orderBoard->updateOrderBoard();
    for (int table = 1; table <= tablesPerFactory; ++table) scene_.floor->workers[table]->animPaused = false;
    scene_.floor->workLoop->refreshFloor();
    acts(scene_.game, PowerUp::motivator) ? scene_.floor->bossAnim->bossHappy()
                                          : scene_.floor->bossAnim->animateBoss();
}

/** The people leave the hall to what comes over it. */
void TabSwitch::showOverTables(int tab) {
    leaveFloor();
    scene_.floor->workLoop->workersShopLayout();
    selected(tab);
    coverBoss();
    slideBoards(false);
    scene_.floor->bossAnim->animateBoss();
    if (tab == shopTab) scene_.floor->bossAnim->talk->goOnWithTab();
}

void TabSwitch::leaveFloor() {
    // Fingers that were on the floor must not count on in another tab.
    scene_.game.motivator.fingers.clear();
    scene_.floor->workLoop->tapsEnabled = false;
    scene_.floor->productCounterGroup->visible = false;
}

/** Menu and gym fill the screen; nothing shows through them. */
void TabSwitch::coverBoss() {
    const bool shown = !scene_.overlays.menu->visible && !inGym(scene_.game);
    scene_.floor->boss->group->visible = shown;
    scene_.floor->backdrop->floorGroup->visible = shown;
    scene_.floor->backdrop->backgroundGroup->visible = shown;
}

// The boards part to both sides: at a scaler of 1 the orders go 350 to the left and the employee
// board 350 to the right. The way is counted from the resting place, so a change of mind halfway
// still ends exactly there.
void TabSwitch::slideBoards(bool in) {
    const double by = in ? 0 : away * scene_.layout.scaler;
    const auto slide = [this](auto& board, double x) {
        board.slide.cancel();
        board.slide = tween(board, {.x = board.rest.x + x}, slides);
    };
    slide(scene_.floor->orderBoard->group, -by);
    slide(scene_.floor->employeeBoard->group, by);
    scene_.floor->employeeBoard->dress();
}

void TabSwitch::arrangeDesk() {
    const Game& game = scene_.game;
    const Boss& boss = *scene_.floor->boss;
    const bool toy = acts(game, PowerUp::profit);
    const auto taken = [](const auto& worker) { return employed(worker->slot()); };
    boss.camera->visible =
        game.selectedTab == workersTab && !toy && std::ranges::all_of(scene_.floor->workers, taken);

    // Without this counter the star stays as it is; the camera has been settled by then.
    if (!scene_.counters.contains(Countdown::specialOffer)) return;
    const Seconds now = scene_.now();
    const bool offer =
        game.selectedTab == shopTab && game.productCallbackReceived && !toy && game.specialOfferEndTime > now;
    const int type = game.iapData.currentOfferType;
    // A running tools offer gives "offerstar2anim", for example, and without an offer the still
    // picture of the same star is set and hidden.
    const std::string star = type == toolsOffer || type == clickerOffer ? "offerstar2" : "offerstar";
    boss.iapOfferItem->show(offer ? star + "anim" : star);
    if (offer) boss.iapOfferItem->play();
    boss.iapOfferItem->visible = offer;
    if (scene_.overlays.specialOffer->visible) return;  // its time is shown there
    offer ? scene_.counter(Countdown::specialOffer).show() : scene_.counter(Countdown::specialOffer).hide();
}
