/*
 * Runs the hiring screen from opening to closing. open() borrows the boss, the status bar and the
 * factory's decorations, builds the line of applicants and starts the rain; close() gives
 * everything back and reports whether somebody was hired. Swipes move the line as a whole, and
 * focusNearest() then chooses focused_, on whom the price, the name and the hire key depend. A
 * successful hire sets recruitAnimActive, which stops swipes and keys until the timers of the fall
 * lead to close().
 */
#include "management/recruit_screen.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/hiring.h"
#include "game/numbers.h"
#include "game/people.h"
#include "game/prices.h"
#include "game/standing.h"
#include "management/drizzle.h"
#include "management/management.h"
#include "management/podium.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr double wallHeight = 556;
constexpr double wallHeightTablet = 504;
constexpr double bricksWide = 152;  // a piece of the wall's pattern
constexpr double bricksHigh = 60;
constexpr const char* bricks = "graphics/brontell_bricks_01.png";
constexpr const char* paving = "graphics/brontell_paving_01.png";

// From the foot of the wall
constexpr double trapDoorDown = 44;
constexpr double rimDown = 74;  // the front edge of the hole
constexpr double groundWidth = 256;
constexpr double groundHeight = 250;
constexpr double lightUp = 114;
constexpr double lampUp = 234;
constexpr double nameDown = 156;
constexpr double nameRight = 4;
constexpr double feetUp = 12;

// Where the factory's things hang outside, from the middle of the wall's foot: beside the window, above the
// heads
constexpr Point hooks[] = {{-300, -356}, {-244, -220}, {306, -372}, {238, -228}};
// Half a decoration's width, kept free at the screen's edge.
constexpr double halfThing = 38;

constexpr double apart = 160;
constexpr double noticed = 32;  // a drag; then whoever is pulled away gets sad
// The line follows the finger's last step only in part: a step of 10 moves it by 8.
constexpr double thrust = 0.8;  // of the last step, when the line is let go

// On the button that hires
constexpr Point wordPlace{20, -22};
constexpr Point pricePlace{20, 17};
constexpr double coinGap = 30;
constexpr double coinSize = 0.8;

// Milliseconds
constexpr double pressTime = 120;
constexpr int windowOpens = 500;
constexpr int watchesAfter = 400;
constexpr int wakesAfter = 1500;
const Pace snaps{.time = 150, .ease = Ease::outExpo};

const Pace keysLeave{.time = 200, .ease = Ease::inQuad};
constexpr int fallsAfter = 300;
constexpr double fallDepth = 240;
const Pace falls{.time = 200, .ease = Ease::inQuad};
constexpr int leavesAfter = 300;

/** The lamp's light, by set: a paler colour of the wall. */
const List<Colour> lights{
    rgb(138, 131, 114), rgb(195, 127, 223), rgb(136, 170, 204), rgb(195, 153, 110), rgb(126, 174, 129),
    stage::white,       rgb(232, 148, 214), rgb(99, 168, 224),  rgb(68, 92, 177),   rgb(108, 182, 88),
    rgb(138, 131, 114), rgb(128, 168, 92),  rgb(0, 180, 230),
};

double footOfWall(const Scene& scene) {
    const Layout& l = scene.layout;
    const auto& bar = scene.statusBar->bg1;
    // The wall starts under the inset and the status bar covers its upper part: with an inset of
    // 20, a bar 40 high and a scaler of 1, its foot is at 616, or at 564 on a tablet.
    return l.topInset + bar->height() * bar->scaleY + (l.iPad ? wallHeightTablet : wallHeight) * l.scaler;
}

/** Some names stand on two lines; here there is room for one. */
std::string inOneLine(std::string name) {
    std::ranges::replace(name, '\n', ' ');
    return name;
}

}  // namespace

RecruitScreen::RecruitScreen(Scene& scene)
    : View(scene.stage),
      group(own(scene.layers.hiring->group())),
      scene_(scene),
      wallBottom_(footOfWall(scene)),
      spacing_(apart * scene.layout.scaler) {
    // The trap door copies the size of the paving, so the backdrop has to be there first.
    createBackdrop();
    createTrapDoor();
    line = group->group();
    // The clip must lie above the line, since it hides whoever falls behind the front edge of the
    // hole.
    ground_->toFront();
    createButtons();
    name_ = letters(scene, group, LetterSize::middle);
    name_->place(scene.layout.screenW / 2 + nameRight * scene.layout.scaler,
                 wallBottom_ + nameDown * scene.layout.scalerY);
    group->visible = false;
    scene.overlays.recruitScreen = group;
}

// Defined here because the header only declares Drizzle, and destroying the unique_ptr needs the
// whole type.
RecruitScreen::~RecruitScreen() = default;

void RecruitScreen::createBackdrop() {
    const Layout& l = scene_.layout;
    const double middle = l.contentWidth / 2;
    paving_ = group->picture(paving);
    const double fits = l.contentWidth / paving_->ownWidth;
    paving_->ownWidth *= fits;
    // The picture keeps its proportions unless it would end above the bottom of the screen. One of
    // 512 by 200 on a width of 640 becomes 250 high, but is stretched to 300 if 300 are left below
    // the wall.
    paving_->ownHeight = std::max(paving_->ownHeight * fits, l.contentHeight - wallBottom_);
    paving_->anchorY = 0;
    paving_->place(middle, wallBottom_);

    const double top = l.topInset;
    wall_ = group->box(l.contentWidth, wallBottom_ - top);
    wall_->place(middle, (top + wallBottom_) / 2);
    wall_->fill(bricks);
    // One piece of the pattern as a share of the box: 152 on a wall 640 wide gives 0.2375,
    // whatever the size of the image itself.
    wall_->fillScaleX = bricksWide * l.scaler / wall_->ownWidth;
    wall_->fillScaleY = bricksHigh * l.scaler / wall_->ownHeight;
    // Wall and paving share one handler, so a drag may start on either.
    for (const Ref<Object>& ground : std::initializer_list<Ref<Object>>{paving_, wall_})
        onTouch(ground, [this](const Touch& touch) { return onSwipe(touch); });
}

void RecruitScreen::createTrapDoor() {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    const double middle = l.contentWidth / 2;
    // Used for the door and again for its front rim, so that both get the same size and place.
    const auto door = [&](const Ref<Group>& parent) {
        auto sprite = parent->sprite(stage_.sheet("graphics/brontell_recruit_hole_02.png"), "close");
        drawn.size(sprite);
        sprite->place(middle, wallBottom_ + trapDoorDown * l.scalerY);
        return sprite;
    };
    const auto above = [&](const char* file, double up) {
        auto picture = drawn.picture(group, file, {});
        picture->place(middle, wallBottom_ - up * l.scalerY);
        return picture;
    };
    trapDoor_ = door(group);
    light_ = above("graphics/brontell_recruit_spotlight_01.png", lightUp);
    lamp_ = above("graphics/brontell_recruit_lamp_01.png", lampUp);

    // The same ground once more, from the front edge of the hole on.
    ground_ = group->clip(groundWidth * l.scaler, groundHeight * l.scalerY);
    // Placed by its middle: 74 + 125 puts the upper edge of the clip exactly 74 below the wall,
    // before scaling.
    ground_->place(middle, wallBottom_ + (rimDown + groundHeight / 2) * l.scalerY);
    const auto stones = ground_->picture(paving, paving_->ownWidth, paving_->ownHeight);
    stones->anchorY = 0;
    // Children count from the middle of the clip, so its y is taken off. The stones then lie
    // exactly over the paving and no seam shows.
    stones->place(0, wallBottom_ - ground_->y);
    const auto rim = door(ground_);
    rim->show("open");
    rim->place(0, rim->y - ground_->y);
    // Its rim is drawn open, so it stays hidden until the trap door opens.
    ground_->visible = false;
}

void RecruitScreen::createButtons() {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    const Frames& looks = scene_.sheets->collectButtons;
    hireButton = group->group();
    hireFace_ = hireButton->sprite(looks, "yellow");
    cancelButton = group->sprite(looks, "cancel");
    hireFace_->scale(l.collectbuttonScaler);
    cancelButton->scale(l.collectbuttonScaler);
    const double width = hireFace_->width() * l.collectbuttonScaler;
    const double y = l.contentHeight - l.bottomInset - hireFace_->height() * l.collectbuttonScaler / 2;
    hireButton->place(l.contentWidth - width / 2, y);
    cancelButton->place(width / 2, y);
    // These resting places are what open() restores after the keys have left the screen.
    hireButton.settle();
    cancelButton.settle();

    hireWord_ = Label(scene_, hireButton, LetterSize::middle, "hire");
    drawn.place(hireWord_, wordPlace);
    price_ = letters(scene_, hireButton, LetterSize::middle);
    drawn.place(price_, pricePlace);
    coin_ = drawn.sprite(hireButton, scene_.sheets->smallIcons, "coin", pricePlace, coinSize);

    const auto sound = scene_.sounds->click;
    // Neither key acts while somebody who was hired is falling.
    const auto waits = [this] { return !scene_.game.recruitAnimActive; };
    // Too few coins don't make the key unready: the press goes through, and pressHire() then
    // complains.
    button(hireButton,
           {.time = pressTime,
            .ease = Ease::inQuad,
            .rest = {1, 1},
            .ready = [this, waits] { return waits() && focused_ && !eventOver(scene_.game); },
            .decided =
                [this, sound] {
                    sound();
                    scene_.floor->boss->wakeUp();
                    // Ends a glide that is still going, so that the price and focused_ belong to
                    // one person.
                    focusNearest();
                }},
           [this] { pressHire(); });
    button(cancelButton, {.time = pressTime, .ease = Ease::inQuad, .ready = waits, .sound = sound},
           [this] { close(); });
}

void RecruitScreen::open(int slot) {
    const Game& game = scene_.game;
    // Another finger may have led elsewhere while the button sprang back.
    const bool isFree = !employed(game.factory[game.currentFactory].workerStats[slot]);
    // Nothing has been changed up to here, so a refused call leaves no trace.
    if (shown() || !game.uiActive || !isFree || !scene_.management->group->visible) return;
    slot_ = slot;
    // Kept until close() resets it.
    held_.emplace(scene_.game);
    group->visible = true;
    scene_.tabs->group->visible = false;
    scene_.management->podium->show(false);
    trapDoor_->show("close");
    ground_->visible = false;
    // After a hire the keys were sent below the screen, and a tween may still be moving them. It
    // has to stop before they are put back.
    stage_.tweens.cancel(cancelButton);
    stage_.tweens.cancel(hireButton);
    cancelButton.rest.restore(cancelButton);
    hireButton.rest.restore(hireButton);

    // The order counts: hangOutside() arranges the layers among which gather() inserts the line.
    hangOutside();
    gather();
    seatBoss();
    // The rain is given the upper edge of the hire key, which is right only once the key is back
    // in its place.
    rain_ = std::make_unique<Drizzle>(scene_, hireButton->bounds().yMin);
    lit_.emplace_back(scene_.statusBar->group, scene_.layers.hiring);
    // One of the three timers that close() cancels.
    window_.after(windowOpens, [this] { openWindow(); });
}

/** The wall has its colour and its things outside, too. */
void RecruitScreen::hangOutside() {
    const Game& game = scene_.game;
    const Layout& l = scene_.layout;
    const Backdrop& hall = *scene_.floor->backdrop;
    const int set = game.currentFactorySet[game.currentFactory];
    wall_->tint = hall.palettes[set].wall;
    // The event's set brings its own lamp colour; the others take theirs from the list.
    light_->tint = set == eventFactorySet ? game.eventData.eventLampColor : lights.get(set, stage::white);
    // Entry 0 stays in the hall. Entries 1 to 4 take hooks 0 to 3, so a further decoration needs a
    // further hook.
    for (std::size_t i = 1; i < hall.decorations.size(); ++i) {
        const auto& thing = hall.decorations[i];
        thing->show(hall.decors[game.currentFactory][static_cast<int>(i)].outsideDecorType);
        Placing(scene_).size(thing);
        const Point hook = hooks[i - 1];
        const double edge = l.contentWidth / 2 - halfThing * l.scaler;
        // On a content width of 640 at scaler 1 the edge is 282: a hook at 306 moves in to 282,
        // one at -244 stays.
        thing->place(l.contentWidth / 2 + std::clamp(hook.x * l.scaler, -edge, edge),
                     wallBottom_ + hook.y * l.scalerY);
        // Taken out of the hall's group; close() inserts it there again.
        group->insert(thing);
    }
    // The things just inserted lie on top, so the rest is raised again in order. This leaves
    // ground, both keys and name as the upper four, which gather() skips when it inserts the line.
    lamp_->toFront();
    line->toFront();
    ground_->toFront();
    for (const Ref<Object>& above : std::initializer_list<Ref<Object>>{cancelButton, hireButton, name_})
        above->toFront();
}

void RecruitScreen::gather() {
    const Layout& l = scene_.layout;
    applicants_.clear();
    // A new group also drops the old offset, so the line starts at 0 again.
    line.remove();
    line = group->group();
    group->insert(line, group->count() - 4);  // below ground, buttons and name
    // It pointed into the list just cleared.
    focused_ = nullptr;
    double x = l.contentWidth / 2;
    for (const Candidate& who : candidates(scene_.game)) {
        applicants_.push_back(
            std::make_unique<Applicant>(scene_, line, who, Point{x, wallBottom_ - feetUp * l.scalerY}));
        // The first stands under the lamp and the others follow to the left: 320, 160, 0 on a
        // width of 640 at scaler 1.
        x -= spacing_;
    }
    focusNearest();
}

void RecruitScreen::dressButtons() {
    const Game& game = scene_.game;
    const bool event = inEvent(game);
    // With nobody in the light the price is 0, and it is hidden below together with coin and name.
    const double price = focused_ ? priceOf(game, focused_->who) : 0;
    showPayable();
    price_->set(formatShortNumberRounded(price));
    price_->tint = event ? stage::white : gold;
    coin_->show(event ? "eventcoin" : "coin");
    // The price is centred, so half its width counts: at x 20 and 60 wide, its coin goes to 20 -
    // 30 - 30 = -40.
    coin_->x = price_->x - price_->width() / 2 - coinGap * scene_.layout.scaler;
    price_->visible = coin_->visible = name_->visible = focused_ != nullptr;
    if (focused_) name_->set(inOneLine(workerNames[focused_->who.type]));
}

void RecruitScreen::showPayable() {
    const Game& game = scene_.game;
    if (game.recruitAnimActive) return;  // he is paid, and the key leaves as it is
    const bool payable = focused_ && priceOf(game, focused_->who) <= coinsHere(game) && !eventOver(game);
    hireFace_->show(payable ? "yellow" : "disabled");
}

void RecruitScreen::seatBoss() {
    Boss& boss = *scene_.floor->boss;
    // Watching and talk end first, so that neither goes on while he is posed for this screen.
    scene_.floor->bossAnim->stopWatching();
    scene_.floor->bossAnim->talk->remove();
    boss.group->y = boss.recruitY;
    boss.desk->visible = false;
    boss.restHands();
    boss.showHand(boss.handRight, Boss::Hand::plain);
    // A sleeping boss keeps his face until openWindow() or a swipe wakes him.
    if (!boss.isSleeping) {
        boss.showMood("straight");
        boss.eyes->show("eyesstraight");
    }
    boss.shutWindow();
    // He stays in the hiring layer until close() clears lit_.
    lit_.emplace_back(boss.group, scene_.layers.hiring);
}

void RecruitScreen::openWindow() {
    Boss& boss = *scene_.floor->boss;
    boss.wakeUp();
    scene_.sounds->click();
    boss.openWindow();
    boss.holdHead(Boss::Head::raised);
    watching_.after(watchesAfter, [this] { scene_.floor->bossAnim->talk->about(Talk::candidates); });
}

void RecruitScreen::close() {
    if (!shown()) return;
    // Late timers would act on a closed screen; fall() in particular needs focused_, which becomes
    // null below.
    for (auto* timer : {&window_, &watching_, &falling_}) timer->cancel();
    // The end of a glide would call focusNearest() once more.
    lineMoves_.cancel();
    grip_ = {};
    rain_.reset();
    // Reading and clearing the flag in one step keeps the answer for the last line and lets swipes
    // and keys work next time.
    const bool hired = std::exchange(scene_.game.recruitAnimActive, false);
    focused_ = nullptr;
    // The boss's sight refers to an applicant's group, so it is emptied before the applicants go.
    scene_.floor->bossAnim->sight.candidate = {};
    applicants_.clear();
    line->removeChildren();

    group->visible = false;
    const Backdrop& hall = *scene_.floor->backdrop;
    for (std::size_t i = 1; i < hall.decorations.size(); ++i) {
        hall.decorations[i]->alpha = 0;  // is seen once board and thoughts have come back
        hall.backgroundGroup->insert(hall.decorations[i]);
    }
    scene_.floor->backdrop->changeTheme();

    Boss& boss = *scene_.floor->boss;
    // From here on seatBoss() is undone: place, desk, window, layer and hands.
    boss.group->y = boss.group.rest.y;
    boss.desk->visible = true;
    boss.leaveWindow();
    lit_.clear();
    boss.restHands();
    scene_.tabs->group->visible = true;
    held_.reset();
    scene_.management->podium->show(true);
    // Slots count from 1, so 0 can stand for nobody.
    scene_.management->recruited(hired ? slot_ : 0);
}

bool RecruitScreen::onSwipe(const Touch& touch) {
    // The touch still counts as handled, though nothing moves.
    if (scene_.game.recruitAnimActive || !focused_) return true;
    Boss& boss = *scene_.floor->boss;
    if (boss.isSleeping) {
        boss.wakeUp();
        watching_.after(wakesAfter, [this] { scene_.floor->bossAnim->talk->about(Talk::candidates); });
    }
    // Measured from where the finger came down, not along its way: going out and back again gives
    // a small distance.
    const double total = std::abs(touch.x - touch.xStart);
    if (grip_.begins(touch, total > noticed * scene_.layout.scaler)) {
        lastX_ = touch.x;
        fling_.begin();
        // A finger stops a line that is still gliding, and with it the choice that would follow at
        // the end.
        lineMoves_.cancel();
    }
    if (grip_.goesOn(touch)) touch.over() ? letGo(touch) : drag(touch, total);
    return true;
}

void RecruitScreen::drag(const Touch& touch, double total) {
    Sight& sight = scene_.floor->bossAnim->sight;
    fling_.follow(touch.x, touch.time);
    name_->visible = false;
    // Moves by the step since the last touch: from 200 to 212 the line goes 12 on and 212 is
    // remembered.
    line->x += touch.x - std::exchange(lastX_, touch.x);
    if (total <= noticed * scene_.layout.scaler) return;  // a tap is for who stands before the wall
    grip_.taken = true;
    paving_->hold(touch.finger);
    // More than half a screen from the start counts as letting people pass.
    sight.candidatesPass = total > scene_.layout.screenW / 2;
    // The exchange lets wait() run only when the flag was not yet set, not at every step of the
    // drag.
    if (!std::exchange(sight.candidateHeld, true)) focused_->wait();
}

void RecruitScreen::letGo(const Touch& touch) {
    grip_.taken = false;
    // How far the line would still run on by its speed; 0 means that it stops here.
    const double on = fling_.glide(touch.time, scene_.layout.scaler);
    line->x += thrust * (touch.x - lastX_);
    if (on == 0) return focusNearest();
    moveLine(line->x + on, {.time = glideTime, .ease = Ease::outQuad}, [this] { focusNearest(); });
}

/** Whoever is nearest to the lamp steps into its light. */
void RecruitScreen::focusNearest() {
    Sight& sight = scene_.floor->bossAnim->sight;
    const double middle = scene_.layout.contentWidth / 2;
    // Applicants are placed within the line, so its own offset is added to get their place on the
    // screen.
    const auto away = [&](const auto& who) { return std::abs(who->group->x + line->x - middle); };
    // Of two at the same distance the one further ahead in the line wins. An empty line gives the
    // end, and so null.
    const auto nearest = std::ranges::min_element(applicants_, {}, away);
    focused_ = nearest == applicants_.end() ? nullptr : nearest->get();
    sight.candidatesPass = false;
    sight.candidate = focused_ ? Ref<Object>(focused_->group) : Ref<Object>();
    sight.candidatePromising = focused_ && focused_->promising();
    // Stays set while the line snaps into place; the end of that move clears it.
    sight.candidateHeld = focused_;
    for (const auto& who : applicants_) who.get() == focused_ ? who->stepIntoLight() : who->wait();
    dressButtons();
    if (focused_)
        moveLine(middle - focused_->group->x, snaps,
                 [this] { scene_.floor->bossAnim->sight.candidateHeld = false; });
}

void RecruitScreen::moveLine(double x, const Pace& pace, Act done) {
    // The end action of the earlier move is dropped along with it.
    lineMoves_.cancel();
    lineMoves_ = tween(line, {.x = x}, pace, std::move(done));
}

void RecruitScreen::pressHire() {
    // Asked again because the key acts only after its spring, and the screen may have closed by
    // then.
    if (!shown() || !focused_) return;
    // hire() can fail, for example for lack of coins; the screen then stays open with the same
    // person in the light.
    if (!hire(scene_.game, slot_, focused_->who)) return scene_.management->complain();
    hireFocused();
}

void RecruitScreen::hireFocused() {
    // Set first: it locks swipes and keys, keeps the look of the hire key, and tells close() that
    // somebody was taken.
    scene_.game.recruitAnimActive = true;
    scene_.sounds->play(scene_.sounds->blingSound);
    name_->visible = false;
    // Each key goes its own height past the bottom, so that nothing of it is left in view.
    for (const Ref<Object>& key : {Ref<Object>(cancelButton), Ref<Object>(hireButton)})
        tween(key, {.y = stage_.actualHeight() + key->bounds().height()}, keysLeave);
    scene_.floor->bossAnim->talk->hired(focused_->who.type);

    trapDoor_->show("open");
    for (const auto& who : applicants_) who->hideLevel();
    focused_->lookDown();
    // Covers the lower part of the hole before he starts to fall.
    ground_->visible = true;
    // From here it takes 300 ms to the fall, 200 for the fall itself and 300 more until the screen
    // closes.
    falling_.after(fallsAfter, [this] { fall(); });
}

void RecruitScreen::fall() {
    const auto& who = focused_->group;
    // The timer that started the fall is used again for leaving, so cancelling it in close()
    // covers both waits.
    tween(who, {.y = who->y + fallDepth * scene_.layout.scalerY}, falls,
          [this] { falling_.after(leavesAfter, [this] { close(); }); });
}
