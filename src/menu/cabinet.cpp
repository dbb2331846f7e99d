/*
 * Builds a wall of shelves between the status bar and the tabs, stands the keys and the gift on
 * it, and reports each key that acts through a signal. The wall is made first, because place()
 * reckons from its height and position, and everything on the shelves asks place() for its point.
 * The keys, the way back and the gift go through lead(), which lets one of them at a time act.
 * What is seen depends on the game's state and is set by refresh(), so it has to run before the
 * cabinet is right. rock() then calls itself again until the gift or the cabinet is hidden.
 */
#include "menu/cabinet.h"

#include "game/badges.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/menu_keys.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "game/tasks.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

/** The cabinet as it is drawn for a kind of screen; a phone that is a little longer stretches it. */
struct Drawing {
    const char* file;
    double height;
    // Both this and the step are in units of the drawing's own height; place() stretches them to
    // the wall.
    double top;   // of the first shelf
    double step;  // from one shelf to the next
    double key;   // how large the keys are
    double gift;
};
constexpr Drawing tabletDrawing{"graphics/brontell_menu_bg1_ipad_03.png", 840, 104, 225, 1.3, 1};
constexpr Drawing phoneDrawing{"graphics/brontell_menu_bg1_iphone5_03.png", 940, 132, 250, 1.3, 1};
constexpr Drawing shortDrawing{"graphics/brontell_menu_bg1_iphone4_03.png", 760, 94, 204, 1.1, 0.85};

const Drawing& drawingFor(const Layout& layout) {
    if (layout.iPad) return tabletDrawing;
    return layout.iPhone4 ? shortDrawing : phoneDrawing;
}

// Places along a shelf, as shares of the screen's width
constexpr double left = 0.268;
constexpr double middle = 0.5;
constexpr double right = 0.732;
constexpr double giftPlace = 0.845;

/** What stands on the shelves or hangs above them, between the keys. */
struct Decoration {
    const char* frame;
    int row;
    double column;
    double up;  // its middle, above the shelf
};
// One for each of the rows 1 to 3, since the row is also the index in between_. A second one in a
// row would push the first out of between_, and it could no longer be hidden.
constexpr Decoration decorations[] = {
    {"1-1", 1, middle, 62},  // a train in a frame
    {"clock", 2, middle, 30},
    {"1-3", 3, middle, 62},  // a kite
};

constexpr double underTabs = 9;  // the wall goes on a little below them
constexpr double keyFoot = 60;   // from a key's middle to where it stands
constexpr double shadowWide = 1.5;
constexpr double shadowFlat = 0.4;
constexpr double wordDown = 25;  // from a shelf's upper edge to the name on it
constexpr double wordWidth = 300;
constexpr double badgeAside = 0.44;
constexpr double giftFoot = 97;

const Pace rocks{.time = 900, .ease = Ease::inOutQuad};
constexpr int mostTurned = 10;  // degrees
constexpr int mostAside = 3;
constexpr int mostUp = 4;

// Where the countdown stands on its key, as a share of the key's width
constexpr double timeAside = 0.15;
constexpr double timeAsideTablet = 0.12;
constexpr double timeUp = 3;

}  // namespace

Cabinet::Cabinet(Scene& scene) : View(scene.stage), group(own(scene.layers.menu->group())), scene_(scene) {
    group->visible = false;
    const Layout& l = scene.layout;
    const auto& bar = scene.statusBar->bg;
    const double top = bar->y + scene.statusBar->bg2->height() * scene.statusBar->bg2->scaleY / 2;
    // The resting pose is read, so that a tab which is just moving or enlarged doesn't change the
    // height of the wall.
    const auto& tab = scene.tabs->tabs[menuTab];
    const double bottom = tab.rest.y - tab->height() * tab.rest.scaleY / 2 + underTabs * l.scalerY;
    wall_ = group->picture(drawingFor(l).file, l.screenW, bottom - top);
    wall_->place(l.screenW / 2, (top + bottom) / 2);
    wall_->stopTouches();
    // These come before the keys: createKey() may hide a decoration and needs it in between_.
    createDecorations();

    createKey(tasks, "checkmarkoff", "tasks");
    createKey(collection, "workersoff", "collection");
    createKey(factories, "factoriesoff", "factories");
    createKey(settings, "cogoff", "settings");
    // In an Amazon build this entry of keys, faces_, badges_ and words_ stays empty, so whoever
    // uses it must ask for the build first, as refresh() does.
    if (!scene.game.amazonBuild)
        createKey(achievements, scene.game.isApple ? "medaloff" : "controlleroff", "achievements");
    createKey(bigBoss, "bigbossoff", "bigBoss");
    createBack();
    createGift();
}

/** On the shelf below a row; the gift's is row 0. */
Point Cabinet::place(int row, double column) const {
    const Drawing& drawn = drawingFor(scene_.layout);
    // The wall may be higher than its drawing. On the phone's, 940 high, row 2 lies at 132 + 2 *
    // 250 = 632; a wall of 1034 stretches that by 1.1 to 695.2 below its upper edge.
    const double stretched = wall_->height() / drawn.height;
    return {column * scene_.layout.screenW,
            wall_->y - wall_->height() / 2 + (drawn.top + row * drawn.step) * stretched};
}

void Cabinet::createDecorations() {
    const Layout& l = scene_.layout;
    const double size = drawingFor(l).key;
    for (const Decoration& one : decorations) {
        const Point at = place(one.row, one.column);
        const auto thing = group->sprite(scene_.sheets->wallDecorations, one.frame);
        // The size comes first, as the height above the shelf is multiplied by the scale it sets.
        drawn_.size(thing, size);
        thing->place(at.x, at.y - one.up * thing->scaleY);
        between_[one.row] = thing;
    }
}

/** A key that leads away from here. Of two that are let go at once only the first one does. */
void Cabinet::lead(const Ref<Group>& key, Press press, Act on) {
    press.time = 150;
    press.ease = Ease::outQuad;
    // Asked here and once more in decided, because the answer may change while a finger is down.
    press.guard = [this] { return scene_.game.uiActive; };
    press.decided = [this, key] {
        // Nobody reads what everybody earned while a power-up is about to change it.
        const bool rests = key == keys[factories] && powerUpRuns(scene_.game);
        // Whoever returns here leaves leads_ untouched, so the action below finds that it isn't
        // his key and does nothing.
        if (!scene_.game.uiActive || rests) return;
        leads_ = key;
        // It has to outlast this function, up to the action at the end of the press, and is
        // therefore a member.
        leaving_.emplace(scene_.game);
        // Outside Apple's platform the key for achievements makes no click as long as nobody is
        // logged in to Google Play.
        const bool asksFirst =
            key == keys[achievements] && !scene_.game.isApple && !scene_.game.googlePlayLoginDone;
        if (!asksFirst) scene_.sounds->click();
    };
    button(key, std::move(press), [this, key, on = std::move(on)] {
        if (leads_ != key) return;
        // Both are given back before on() runs, so that what it opens doesn't start under this
        // key's hold.
        leads_ = {};
        leaving_.reset();
        // Else something has opened meanwhile.
        if (scene_.game.uiActive && !scene_.overlays.popUpBillShop->visible) on();
    });
}

// The point is the one on the shelf, as place() gives it, not the middle of the key, which is
// higher.
void Cabinet::write(const Label& word, Point key) {
    const Layout& l = scene_.layout;
    word->place(key.x, key.y + wordDown * l.scalerY);
    word.fit(wordWidth * l.scaler);
}

/** Its shadow on the shelf. */
void Cabinet::stand(const Ref<Group>& thing, double foot) const {
    // The foot is in the thing's own units, because the shadow is its child and is scaled with it.
    // Call this before the face is added, or the shadow lies over it.
    const auto below = thing->sprite(scene_.sheets->powerUpIcons, "shadow");
    below->y = foot;
    below->scaleX = shadowWide;
    below->scaleY = shadowFlat;
}

void Cabinet::createKey(Key key, std::string_view face, std::string_view word) {
    const Layout& l = scene_.layout;
    // Row 1 holds tasks and collection, row 3 factories and bigBoss, and row 2 what remains:
    // achievements at the left, settings at the right.
    const int row = key == tasks || key == collection ? 1 : key == factories || key == bigBoss ? 3 : 2;
    const bool atLeft = key == tasks || key == achievements || key == factories;
    const bool alone = key == settings && scene_.game.amazonBuild;
    // Without achievements the settings have row 2 to themselves and take the middle, where the
    // clock would hang.
    if (alone) between_[row]->visible = false;
    const Point at = place(row, alone ? middle : atLeft ? left : right);
    const double size = drawingFor(l).key;

    const auto made = keys[key] = group->group();
    drawn_.size(made, size);
    // Raised by its foot, so that the shadow falls on the shelf's edge: at a scale of 1.3 the
    // middle is 60 * 1.3 = 78 above it.
    made->place(at.x, at.y - keyFoot * made->scaleY);
    stand(made, keyFoot);
    faces_[key] = made->sprite(scene_.sheets->menuIcons, face);
    badges_[key] = made->sprite(scene_.sheets->smallIcons, "notification2");
    badges_[key]->place(badgeAside * faces_[key]->width(), -badgeAside * faces_[key]->height());
    badges_[key]->visible = false;
    // The name belongs to the cabinet's group and not to the key, so it keeps still when the key
    // is pressed, but has to be shown and hidden along with it, as showKey() does.
    words_[key] = Label(scene_, group, LetterSize::middle, word);
    write(words_[key], at);

    lead(made, {}, [this, key] { pressed(key); });
}

// It stands in the middle of row 3, just where the kite hangs; refresh() shows only one of the
// two.
void Cabinet::createBack() {
    const Layout& l = scene_.layout;
    const Point at = place(3, middle);
    const double size = drawingFor(l).key;
    back = group->group();
    drawn_.size(back, size);
    back->place(at.x, at.y - keyFoot * back->scaleY);
    stand(back, keyFoot);
    back->picture("graphics2/brontell_back_from_event_button_05.png");
    backWord_ = Label(scene_, group, LetterSize::middle, "backToFactories");
    write(backWord_, at);
    // Being grey is what locks this key: refresh() sets the desaturation, and it is ready only at
    // 0.
    lead(back, {.ready = [this] { return back->desaturation == 0; }}, [this] { backPressed(); });
}

void Cabinet::createGift() {
    const Layout& l = scene_.layout;
    const auto& bar = scene_.statusBar->bg;
    giftKey_ = group->sprite(scene_.sheets->menuTopButtons, "biggiftoff");
    giftKey_->scaleX = l.collectbuttonScaler;
    giftKey_->scaleY = l.scalerY;
    giftKey_->place(l.screenW - giftKey_->width() * giftKey_->scaleX / 2, bar->y);
    giftKey_->stopTouches();
    const double aside = (l.iPad ? timeAsideTablet : timeAside) * giftKey_->width() * giftKey_->scaleX;
    // The scene owns the counter, and refreshGift() fetches it from there, so it must be made
    // before the first refresh.
    scene_.counters[Countdown::bigGift] = std::make_unique<TimeCounter>(
        scene_, group, Countdown::bigGift, giftKey_->x + aside, giftKey_->y - timeUp * l.scalerY);
    scene_.counter(Countdown::bigGift).hide();

    gift = group->group();
    const double size = drawingFor(l).gift;
    drawn_.size(gift, size);
    const Point at = place(0, giftPlace);
    gift->place(at.x, at.y - giftFoot * gift->scaleY);
    stand(gift, giftFoot);
    box_ = gift->picture("graphics2/brontell_giftbox_red_01.png");
    lead(gift, {.rest = {gift->scaleX, gift->scaleY}}, [this] { giftPressed(); });
}

void Cabinet::showKey(Key key, bool shown) {
    keys[key]->visible = words_[key]->visible = shown;
}

void Cabinet::refresh() {
    const Game& game = scene_.game;
    const bool powerUp = powerUpRuns(scene_.game);
    refreshGift();
    const bool famous = trophiesWon(game) > 0 && game.eventData.eventsSupported;
    faces_[collection]->show(famous ? "workerseventoff" : "workersoff");
    // In an event or in the gym the outer keys of row 3 and its decoration give way to the one key
    // that leads back.
    const bool away = inEvent(game) || inGym(game);
    showKey(factories, !away);
    showKey(bigBoss, !away);
    back->visible = backWord_->visible = away;
    between_[3]->visible = !away;
    // A power-up closes the way back from an event, but not the one out of the gym.
    back->desaturation = powerUp && !inGym(game) ? 1 : 0;
    // This is only the look; lead() asks for the power-up itself when the key is let go.
    faces_[factories]->desaturation = powerUp ? 1 : 0;
    if (!game.isApple && !game.amazonBuild)
        faces_[achievements]->show(game.googlePlayLoginDone ? "googleachoff" : "controlleroff");
    badges_[tasks]->visible = rewardWaits(game);
    badges_[bigBoss]->visible = game.bonusJobAvailableStatus == 1 || roundComplete(game);
}

void Cabinet::refreshGift() {
    TimeCounter& time = scene_.counter(Countdown::bigGift);
    giftKey(scene_.game) == GiftKey::countdown ? time.show() : time.hide();
    // Asked anew after the counter was shown or hidden: an answer kept from before could still say
    // countdown when the gift is already there.
    const GiftKey state = giftKey(scene_.game);  // it may have ended unseen
    gift->visible = state == GiftKey::gift;
    giftKey_->visible = state == GiftKey::countdown;
}

void Cabinet::rock() {
    // Whoever calls this while the box is rocking starts it afresh instead of adding a second
    // chain of movements.
    rocking_.cancel();
    // Here the chain ends. Once the gift is seen again, somebody has to call rock() anew.
    if (!group->visible || !gift->visible) return;
    // Each turn goes to the other side: from 7 degrees the next goal lies between -1 and -10, from
    // 0 or less it is positive.
    const double turned = randomBetween(1, mostTurned) * (box_->rotation > 0 ? -1 : 1);
    // The goals are places within the gift's group, not steps from the last one, so the box
    // doesn't wander off; y is never below its resting height, so it doesn't sink into the shelf.
    rocking_ = tween(
        box_, {.x = randomBetween(-mostAside, mostAside), .y = randomBetween(-mostUp, 0), .rotation = turned},
        rocks, [this] { rock(); });
}
