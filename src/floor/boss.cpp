/*
 * Builds the boss at his desk and turns the state of the game into his face, hands and movements.
 * The constructor makes his parts from back to front, and most of them remember a rest position
 * and size that later animations start from or return to. Taps on him harvest, while the camera
 * and the offer star on his desk take their own taps and pass them on as signals. Faces, hands and
 * the window are changed by picking frames, and the head, the toy and the desk items by tweens
 * that are cancelled or checked before new ones start.
 */
#include "floor/boss.h"

#include <cmath>

#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/harvest.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

// His parts, seen from the middle of his chest
constexpr double buttonsUp = 26;  // above the desk
// How far the desk and the buttons sink from their rest position; kept per part as lowerY.
constexpr double pressedDown = 4;
constexpr double windowUp = 30;
constexpr double windowWidth = 220;
constexpr double windowHeight = 150;
constexpr double windowGroundUp = 4;
constexpr double flameScale = 0.7;
constexpr double flameUp = 13;
constexpr double toyDown = 24;
constexpr double cameraDown = 18;
constexpr double recruitDown = 60;
constexpr double recruitDownTablet = 50;

constexpr Colour skyAtDusk = rgb(252, 217, 143);

// A touch on the things on his desk
constexpr double cameraTime = 150;
constexpr double cameraPressed = 0.85;
constexpr double offerPressed = 0.9;
const Pace offerPop{.time = 120, .ease = Ease::outQuad};

const Pace nod{.time = 150, .ease = Ease::outQuad};

// The glove hits him
constexpr double flinchAside = 20;
// With the delay, the head is back after 100 milliseconds, while the worried face stays for 250.
const Pace flinchBack{.time = 80, .ease = Ease::inQuad, .delay = 20};
constexpr int flinchFaceTime = 250;

// The Zs of his sleep
constexpr Point sleepPlace{56, -56};  // beside his face
constexpr double sleepSize = 0.65;
constexpr double sleepTime = 800;

// The toy
constexpr double swingAngle = 270;
// For the whole way from one side to the other, 540 degrees.
constexpr double swingTime = 1000;
// Ten full turns, so the toy looks the same at the end of a round as at its start.
constexpr double spinAngle = 3600;
constexpr double spinTime = 5000;

constexpr double musicBoxScale = 1.1;
constexpr double musicBoxRight = 216;
constexpr int noteFlights = 20;

void scaleTo(const Ref<Object>& object, const Layout& layout, double by = 1) {
    object->scaleX = by * layout.scaler;
    object->scaleY = by * layout.scalerY;
}

}  // namespace

// The order matters: onDesk must exist before the Zs, the camera and the counters are put on it
// and before setupBossSprites() brings it to the front. changeBoss() picks frames for the face,
// eyes and hands, so it follows their creation.
Boss::Boss(Scene& scene) : View(scene.stage), BossFigure(scene), scene_(scene) {
    const Layout& l = scene.layout;
    group = scene.layers.boss->group();
    group->place(l.screenW / 2, l.bossLineY);
    group.settle();
    recruitY = l.bossLineY + (l.iPad ? recruitDownTablet : recruitDown) * l.scalerY;
    createFigure();
    onDesk = group->group();
    sleepZs = std::make_unique<SleepZs>(
        scene, onDesk, Point{sleepPlace.x * l.scaler, sleepPlace.y * l.scalerY}, sleepSize, sleepTime);
    setupBossSprites();
    createThingsOnDesk();
    createClickCounters();
    createMusicBox();
    changeBoss();
    onTouch(group, [this](const Touch& touch) { return onTap(touch); });
    listen(scene.offerGone, [this] { iapOfferItem->visible = false; });
}

void Boss::createFigure() {
    const Layout& l = scene_.layout;
    factoryWindowBg = group->box(windowWidth * l.scaler, windowHeight * l.scalerY, skyAtDusk);
    factoryWindowBg->y = -(windowUp + windowGroundUp) * l.scalerY;
    smokeGroup = group->group();
    addHead(group);

    // Scales a part, places it and notes its pressed position. With a scalerY of 2, lowerY is 8
    // below the rest position.
    const auto lower = [&](Prop<Sprite>& part, double y) {
        scaleTo(part, l);
        part->y = y * l.scalerY;
        part.settle();
        part.lowerY = part->y + pressedDown * l.scalerY;
    };
    desk = group->sprite(scene_.sheets->bossDesks, "1");
    lower(desk, deskDown);
    motivatorButtons =
        group->sprite(scene_.stage.sheet("graphics/brontell_auto_tap_powerup_buttons_02.png"), "off");
    lower(motivatorButtons, deskDown - buttonsUp);
    factoryWindow = group->sprite(scene_.stage.sheet("graphics/brontell_factory1_window_02.png"), "close");
    scaleTo(factoryWindow, l);
    factoryWindow->y = -windowUp * l.scalerY;
    factoryWindowBg->visible = motivatorButtons->visible = factoryWindow->visible = false;
}

void Boss::setupBossSprites() {
    addBody(group, scene_.sheets->bossBodies);
    group->insert(body, 2);  // right before the window
    addFace(scene_.sheets->bossFaces);
    createToy();
    createHands();
    // The toy and the hands were added after this group and would otherwise cover what lies on the
    // desk.
    onDesk->toFront();
}

// Brought to the front, the shut window covers the boss, his hands and the things on his desk.
void Boss::shutWindow() {
    factoryWindow->show("close");
    factoryWindow->visible = true;
    factoryWindow->toFront();
}

// Counts on shutWindow() having made the window visible and put it in front. The hands and the toy
// then come before it, the toy foremost, while the rest of him stays behind.
void Boss::openWindow() {
    factoryWindowBg->visible = true;
    factoryWindow->show("open");
    for (const Ref<Object>& above : std::initializer_list<Ref<Object>>{handLeft, handRight, toy})
        above->toFront();
}

// Besides hiding the window, this puts the things on the desk back before the hands and the toy
// that openWindow() raised.
void Boss::leaveWindow() {
    factoryWindow->visible = factoryWindowBg->visible = false;
    onDesk->toFront();
}

// Can be called again for a new toy: the old motion is stopped first, as it belongs to the toy
// that is removed. The new one is hidden and at rest until someone shows and moves it.
void Boss::createToy() {
    toyMotion_.cancel();
    toy.remove();
    toy = group->sprite(scene_.sheets->bossToys);
    scaleTo(toy, scene_.layout);
    toy->y = toyDown * scene_.layout.scalerY;
    toy->visible = false;
}

void Boss::createHands() {
    // Read before the flames are made anew, so that burning hands go on burning.
    const bool burning = handFlameLeft->visible;
    // The same distance as in the pair's place below, but in screen units, for lowerHands() to put
    // a flame back above its hand.
    handFlameYOffset = -flameUp * scene_.layout.scalerY;
    addPair(handFlameLeft, handFlameRight, group, scene_.sheets->handFlames, handPlace.y - flameUp,
            flameScale);
    for (const auto& flame : {handFlameLeft, handFlameRight}) {
        flame->show("anim");
        flame->visible = burning;
        if (burning) flame->play();
    }
    addBangs(group);
    addHands(group, scene_.sheets->bossHands);
}

void Boss::createThingsOnDesk() {
    const Layout& l = scene_.layout;
    const auto place = [&](Prop<Sprite>& thing) {
        scaleTo(thing, l);
        thing->y = cameraDown * l.scalerY;
        thing.settle();
        thing->visible = false;
    };
    camera = onDesk->sprite(scene_.sheets->powerUpIcons, "camera");
    place(camera);
    iapOfferItem = onDesk->sprite(scene_.sheets->upgradeIcons, "offerstar");
    place(iapOfferItem);

    onTouch(camera, [this](const Touch& touch) {
        if (touch.ended()) tapCamera();
        return touch.ended();
    });
    onTouch(iapOfferItem, [this](const Touch& touch) {
        if (!touch.ended() || scene_.overlays.giftDialog->visible) return false;
        tapOfferItem();
        return true;
    });
}

// The photo is asked for when the camera has sprung back, 150 milliseconds after the tap. Taps
// until then are ignored, so one press can't ask for two photos.
void Boss::tapCamera() {
    const Overlays& over = scene_.overlays;
    if (over.medalDialog->visible || camera.anim.running()) return;
    // While the rest of the interface is locked, the camera still works for its own tutorial.
    if (!scene_.game.uiActive && !over.cameraTutorial->visible) return;
    // Held from the tap until photoWanted() has returned.
    cameraClicks_.emplace(scene_.game);
    scene_.sounds->play(scene_.sounds->cameraSound);
    scaleTo(camera, scene_.layout, cameraPressed);
    camera.anim = tween(camera, camera.rest.size(), {.time = cameraTime, .ease = Ease::outQuad}, [this] {
        photoWanted();
        cameraClicks_.reset();
    });
}

// Unlike the camera, the star reports each tap at once, and a quick second tap restarts its
// animation from the pressed size.
void Boss::tapOfferItem() {
    scene_.sounds->click();
    offerWanted();
    wakeUp();
    scene_.floor->bossAnim->talk->about(Talk::moreBills);
    iapOfferItem.anim.cancel();
    scaleTo(iapOfferItem, scene_.layout, offerPressed);
    iapOfferItem.anim = tween(iapOfferItem, iapOfferItem.rest.size(), offerPop);
}

// With the management, shop or menu open, a tap does no more than wake him. Otherwise it harvests,
// and the result is false while the motivator acts, although the harvest has been made.
bool Boss::onTap(const Touch& touch) {
    if (!touch.ended()) return false;
    const Overlays& over = scene_.overlays;
    if (over.management->visible || over.shop->visible || over.menu->visible) {
        if (isSleeping) wakeUp();
        return false;
    }
    scene_.floor->harvest->harvestProducts();
    return !acts(scene_.game, PowerUp::motivator);
}

void Boss::createClickCounters() {
    const double s = scene_.layout.scaler;
    // Cuts the limits to whole numbers: with a scaler of 0.5, 5 * s is 2.5 and becomes 2.
    const auto between = [](double from, double to) {
        return randomBetween(static_cast<int>(from), static_cast<int>(to));
    };
    clickCounterGroup = onDesk->group();
    // Counted from 1; the first place in the array stays empty.
    for (std::size_t i = 1; i < clickCounters.size(); ++i) {
        clickCounters[i] = letters(scene_, clickCounterGroup, LetterSize::middle, "1");
        clickCounters[i]->visible = false;
    }
    // Angles and offsets are drawn by lot once and kept in tables. Rotations are even numbers from
    // -14 to 14; with a scaler of 1, the offsets across are multiples of 5 from -25 to 25, and the
    // others lie between 21 and 24.
    for (int i = 1; i <= 12; ++i) clickCounterRotationTable.add(2 * between(-7, 7));
    for (int i = 1; i <= 20; ++i) {
        clickCounterXoffsetTable.add(5 * between(-5 * s, 5 * s));
        clickCounterYoffsetTable.add(20 * s + between(s, 4 * s));
    }
}

void Boss::createMusicBox() {
    const Layout& l = scene_.layout;
    const Ref<Group> parent = scene_.statusBar ? scene_.statusBar->group : scene_.layers.statusBar;
    musicBox.group = parent->group();
    const auto picture = [&] {
        const auto sprite = musicBox.group->sprite(scene_.sheets->powerUps, "1-3");
        scaleTo(sprite, l, musicBoxScale);
        return sprite;
    };
    // Made before the picture itself, so that it lies beneath.
    musicBox.shadow = picture();
    musicBox.shadow->tint = stage::black;
    musicBox.texture = picture();
    musicBox.texture->x = musicBoxRight * l.scaler;
    musicBox.texture.settle();
    for (int i = 1; i <= 3; ++i) {
        auto& note = musicBox.notes[i];
        note = musicBox.group->sprite(scene_.sheets->smallIcons, "note" + std::to_string(i));
        scaleTo(note, l);
        // The notes wait unseen at the music box, which is therefore placed first.
        note->place(musicBox.texture->x, musicBox.texture->y);
        note.settle();
        note->alpha = 0;
    }
    // Starts and ways of the notes' flights, already scaled to the layout; whoever uses them must
    // not scale them again.
    for (int i = 0; i < noteFlights; ++i)
        musicBox.directionTable.add({.sourceX = l.scaler * randomBetween(-20, 20),
                                     .sourceY = l.scalerY * randomBetween(10, 30),
                                     .x = l.scaler * randomBetween(-50, 50),
                                     .y = l.scalerY * randomBetween(40, 100)});
    musicBox.group->visible = false;
}

// Faces go by factory, but hands by the factory's set: in factory 3 with set 7, the face is
// "3-happy" and a hand's frame begins with "7-".
void Boss::showFace(std::string_view mood) {
    face->show(std::to_string(scene_.game.currentFactory) + "-" + std::string(mood));
}

// Rage outweighs the wished mood here. showFace() doesn't ask about it, so worry and sleep show
// even in a rage.
void Boss::showMood(std::string_view mood) {
    showFace(acts(scene_.game, PowerUp::rage) ? "rage" : mood);
}

void Boss::showHand(const Ref<Sprite>& hand, Hand pose) {
    const Game& game = scene_.game;
    const std::string set = std::to_string(game.currentFactorySet.get(game.currentFactory, 1));
    hand->show(acts(scene_.game, PowerUp::rage) ? "red" : set + "-" + std::to_string(static_cast<int>(pose)));
}

// Also undoes pointLeft(), which leaves the left hand mirrored.
void Boss::restHands() {
    showHand(handLeft, Hand::plain);
    showHand(handRight, acts(scene_.game, PowerUp::mug) ? Hand::mug : Hand::plain);
    for (auto* hand : {&handLeft, &handRight}) {
        (*hand)->scaleX = hand->rest.scaleX;
        (*hand)->rotation = 0;
    }
}

void Boss::pointLeft() {
    showHand(handLeft, Hand::gesture);
    // Mirrored from the rest size and not from the present one, or a second call would turn the
    // hand back.
    handLeft->scaleX = -handLeft.rest.scaleX;
    handLeft->rotation = 0;
}

// The tweens are cancelled first, for they would go on moving what is put back here.
void Boss::lowerHands() {
    for (const auto& [hand, flame] : {std::pair{&handLeft, &handFlameLeft}, {&handRight, &handFlameRight}}) {
        hand->anim.cancel();
        flame->anim.cancel();
        (*hand)->place(hand->rest.x, hand->rest.y);
        (*flame)->y = hand->rest.y + handFlameYOffset;
    }
}

void Boss::holdHead(Head height) {
    const double y = height == Head::raised    ? head.upperY
                     : height == Head::lowered ? head.lowerY
                                               : head.rest.y;
    // Nothing to do if the head is on its way there or has arrived. If something else has moved it
    // since, it nods again, even though the wanted height is the same.
    if (height == headHeight_ && (head.anim.running() || head->y == y)) return;
    headHeight_ = height;
    head.anim.cancel();
    head.anim = tween(head, {.y = y}, nod);
}

void Boss::changeBoss() {
    dress();
    showMood("straight");
    restHands();
    eyes->show("eyesdown");
}

void Boss::fingerBumpAnim(bool withSound) {
    flinch_.cancel();
    if (scene_.game.selectedTab != floorTab) return;
    // Measured from the rest position, so that quick hits don't push him further and further
    // aside.
    head->x = head.rest.x + flinchAside * scene_.layout.scaler;
    if (withSound) scene_.sounds->play(scene_.sounds->firekick3);
    eyes->show("eyesleft");
    showFace("worry");
    calmDown_.after(flinchFaceTime,
                    [this] { showFace(scene_.game.autoClickEnabled ? "happy" : "straight"); });
    flinch_ = tween(head, {.x = head.rest.x}, flinchBack);
}

// Sleep also silences him: whatever he was saying is removed. The state lasts until wakeUp().
void Boss::enableSleepAnim() {
    isSleeping = true;
    showFace("sleep");
    eyes->show("eyesclosed");
    for (auto* hand : {&handLeft, &handRight}) (*hand)->place(hand->rest.x, hand->rest.y);
    sleepZs->rise();
    scene_.floor->bossAnim->talk->remove();
}

// Harmless when he is awake, as after a tap on the offer: face and eyes just go back to normal, or
// to rage while that acts.
void Boss::wakeUp() {
    isSleeping = false;
    sleepZs->stop();
    showMood("straight");
    eyes->show("eyesstraight");
}

// Each motion ends by starting itself again, so the toy moves until another call here,
// stopAnimatingToy() or createToy() cancels it.
void Boss::animateToy(ToyMotion motion) {
    toyMotion_.cancel();
    // Spinning lowers the angle by 3600 a round; this keeps it from growing without end. As whole
    // turns are taken off, nothing jumps: -6930 becomes 270, which looks the same.
    if (std::abs(toy->rotation) >= spinAngle) toy->rotation = std::remainder(toy->rotation, spinAngle);
    const auto again = [this, motion] { animateToy(motion); };
    if (motion == ToyMotion::spin) {
        toyMotion_ = tween(toy, {.rotation = toy->rotation - spinAngle},
                           {.time = spinTime, .ease = Ease::inOutQuad}, again);
        return;
    }
    // Swings to the side it isn't on. From the middle the way is half as long, so it gets half the
    // time: 270 degrees in 500 milliseconds, then 540 in 1000.
    const double angle = toy->rotation > 0 ? -swingAngle : swingAngle;
    const double time = toy->rotation == 0 ? swingTime / 2 : swingTime;
    toyMotion_ = tween(toy, {.rotation = angle}, {.time = time, .ease = Ease::inOutQuad}, again);
}

// Back at 0, the next swing starts from the middle with its short first half.
void Boss::stopAnimatingToy() {
    toyMotion_.cancel();
    toy->rotation = 0;
}
