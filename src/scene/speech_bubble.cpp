/*
 * Builds the speech bubble beside the boss with everything it can hold, and answers taps on it.
 * setupSpeechBubbleSprites() makes a new group and fills it from back to front; the parts start
 * hidden, except the bubble's own shape. Places are written in units of the pictures and scaled to
 * the screen as the parts are made. A tap first squashes the bubble, and answerTap() acts when it
 * has sprung back.
 */
#include "scene/speech_bubble.h"

#include "floor/boss_anim.h"
#include "main/game.h"
#include "production/tab_switch.h"
#include "scene/boss.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr const char* shapeFiles[] = {
    "graphics/brontell_speech_bubble1_02.png", "graphics/brontell_speech_bubble2_01.png",
    "graphics/brontell_speech_bubble3_03.png", "graphics/brontell_speech_bubble4_05.png",
    "graphics/brontell_speech_bubble5_02.png",
};
constexpr const char* itemFile = "graphics/brontell_speech_bubble_items_19.png";
constexpr double fillingTime = 2500;  // a table fills up, once
constexpr double arrowTime = 3500;    // an arrow rises, again and again

// Where the bubble stands: before the right column of tables, a little below the boss's middle
constexpr double left = 24;
constexpr double down = 11;
constexpr double leftShortPhone = 30;
constexpr double downShortPhone = 7;
constexpr double recruitDown = 40;

// The middle of what it holds, and where pictures go that share it
constexpr double middleX = 25;
constexpr double middleY = -6;
constexpr double asideX = -18;
constexpr double asideY = -12;
constexpr double imageUp = -48;
constexpr double imageLow = 18;
constexpr double trophyY = -38;
constexpr double windowWidth = 128;
constexpr double windowHeight = 96;

constexpr Colour silhouette{0.3F, 0.3F, 0.3F};
constexpr Colour gold = rgb(254, 202, 0);
constexpr Colour billGreen = rgb(152, 230, 110);

constexpr int productPlace = 12;  // from the back; the worker's head is before it

constexpr double squashed = 0.9;
const Pace springBack{.time = 200, .ease = Ease::outQuad};

// find() gives a row that can't be changed, so a copy gets the new time and is added under the
// same name. A name that isn't there is passed over.
void setTime(Frames& frames, std::string_view name, double time, int loops) {
    if (const stage::Row* row = frames.find(name)) {
        stage::Row timed = *row;
        timed.time = time;
        timed.loops = loops;
        frames.add(timed);
    }
}

}  // namespace

// Sheets and times come before the setup, which makes its sprites from these frames.
SpeechBubble::SpeechBubble(Scene& scene) : View(scene.stage), scene_(scene) {
    for (const char* file : shapeFiles) shapes.add(scene.stage.sheet(file));
    items.add(scene.stage.sheet(itemFile));
    setTime(items, "tablefullanim", fillingTime, 1);
    setTime(items, "upgradeanim", arrowTime, 0);
    setupSpeechBubbleSprites();
}

/** Icons that other lists hold; that of an event's factory arrives with the event. */
void SpeechBubble::readItems() {
    // A missing row is skipped, so this may run before an event has brought its icon and again
    // afterwards.
    const auto borrow = [this](const Frames& from, const std::string& name, const std::string& as) {
        const stage::Row* row = from.find(name);
        if (!row) return;
        stage::Row renamed = *row;
        renamed.name = as;
        items.add(renamed);
    };
    borrow(scene_.sheets->powerUpIcons, "coins", "coins");
    // The row "3" of the upgrade icons becomes "factory3" among the items.
    for (int set = 1; set <= eventFactorySet; ++set)
        borrow(scene_.sheets->upgradeIcons, std::to_string(set), "factory" + std::to_string(set));
}

// May be called again to make the bubble anew. Tweens are cancelled before the old group goes, for
// they would still move it.
void SpeechBubble::setupSpeechBubbleSprites() {
    const Layout& l = scene_.layout;
    readItems();
    group.anim.cancel();
    group.slide.cancel();
    group.remove();
    constructionHint = false;

    group = scene_.stage.root()->group();
    // Counted from the right edge towards the left, so the bubble keeps its distance from that
    // edge on wide screens.
    group->x = l.rightPoint() - (l.iPhone4 ? leftShortPhone : left) * l.scaler;
    group->y = l.bossLineY + (l.iPhone4 ? downShortPhone : down) * l.scalerY;
    group.settle();
    // The same place seen from the other side: with a content 640 wide and the bubble at 500, this
    // is 140.
    reverseX = l.contentWidth - group->x;
    recruitY = group->y + recruitDown * l.scalerY;
    createPictures();
    createTexts();
    createSpeechBubbleProduct();
    createSpeechBubbleHeadTexture();
    group->visible = false;
    onTouch(group, [this](const Touch& touch) { return onTap(touch); });
}

// Gives a part its place and hides it; settle() comes last, when the part already stands where it
// belongs.
template <class Held>
void SpeechBubble::put(Movable<Held>& part, const Held& made, double x, double y) {
    part = made;
    part->place(x * scene_.layout.scaler, y * scene_.layout.scalerY);
    part->visible = false;
    part.settle();
}

void SpeechBubble::createPictures() {
    const Layout& l = scene_.layout;
    const auto picture = [&](Prop<Sprite>& part, const Frames& frames, double x, double y) {
        const auto sprite = group->sprite(frames);
        sprite->scaleX = l.scaler;
        sprite->scaleY = l.scalerY;
        put(part, sprite, x, y);
    };
    picture(texture, shapes, 0, 0);
    // The bubble's shape shows whenever the group does; the other parts wait for somebody to
    // choose them.
    texture->visible = true;
    picture(image2, scene_.sheets->smallTables, middleX, middleY);
    picture(image, items, asideX, asideY);
    // This picture has more than one place: aside at first, and these heights and the centre for
    // when it stands elsewhere. They are scaled already, unlike the constants.
    image.upperY = imageUp * l.scalerY;
    image.lowerY = imageLow * l.scalerY;
    imageCentre = {middleX * l.scaler, middleY * l.scalerY};
    picture(image3, items, middleX, middleY);

    picture(trophyBlack, scene_.sheets->mediumTrophies, middleX, trophyY);
    trophyBlack->tint = silhouette;
    const auto window = group->clip(windowWidth, windowHeight);
    window->scaleX = l.scaler;
    window->scaleY = l.scalerY;
    put(trophyContainer, window, middleX, trophyY);
    // The window starts one height too low and the picture in it one height too high, so the
    // trophy lies exactly on its silhouette but outside the window. At scale 1 that is -38 + 96 =
    // 58 and 58 - 96 = -38. If both return at one pace, the trophy fills from below without
    // moving.
    trophyContainer.lowerY = trophyContainer->y + windowHeight * l.scalerY;
    trophyContainer->y = trophyContainer.lowerY;
    trophyImage = window->sprite(scene_.sheets->mediumTrophies);
    trophyImage.settle();
    // Not scaled, because the window around it is. It comes after settle(), so the place at rest
    // remains the window's middle.
    trophyImage->y = -windowHeight;
    trophyImage->visible = false;
}

void SpeechBubble::createTexts() {
    const Layout& l = scene_.layout;
    const auto number = [&](std::string_view written, Colour tint) {
        const auto text = letters(scene_, group, LetterSize::middle, written);
        text->tint = tint;
        return text;
    };
    put(speechText1, number("0", stage::white), 27, -28);
    // On the same spot as speechText1: shown together they would be written over each other.
    put(speechText1B, Label(scene_, group, LetterSize::middle), 27, -28);
    const auto icon = group->sprite(scene_.sheets->smallIcons, "coin");
    icon->scaleX = l.scaler;
    icon->scaleY = l.scalerY;
    put(coin, icon, middleX, -46);
    put(billText, number("1", billGreen), 26, 14);
    put(speechText2, number("0", gold), 27, 12);
    // A second height for this text, 18 units below its first.
    speechText2.lowerY = 30 * l.scalerY;
    tableUpgradeX = middleX * l.scaler;
}

void SpeechBubble::createSpeechBubbleProduct() {
    const Layout& l = scene_.layout;
    product.remove();
    const auto sprite = group->sprite(scene_.sheets->products);
    sprite->scaleX = l.scaler;
    sprite->scaleY = l.scalerY;
    put(product, sprite, middleX, 20);
    // In a full setup it comes twelfth anyway, after six pictures and the five parts of
    // createTexts(). Made anew on its own it would lie before the worker's head, and this puts it
    // back behind.
    group->insert(product, productPlace);
}

void SpeechBubble::createSpeechBubbleHeadTexture() {
    const Layout& l = scene_.layout;
    const auto part = [&](Prop<Sprite>& of, const Frames& frames) {
        of.remove();
        const auto sprite = group->sprite(frames);
        sprite->scaleX = l.scaler;
        sprite->scaleY = l.scalerY;
        put(of, sprite, -15, -18);
    };
    // Four layers on one spot, from back to front, so their order matters. The white and the eyes
    // come from the same sheet.
    part(workerHead, scene_.sheets->heads);
    part(workerEyeWhite, scene_.sheets->eyes);
    part(workerEyes, scene_.sheets->eyes);
    part(workerMouth, scene_.sheets->mouths);
    // Two more places for the head, already scaled, while the parts themselves start at -15, -18.
    headUpgrade = {1 * l.scaler, -38 * l.scalerY};
    headRecruit = {middleX * l.scaler, -54 * l.scalerY};
}

bool SpeechBubble::onTap(const Touch& touch) {
    // Only a finger that is lifted counts; the beginning and the moves are left to others.
    if (!touch.ended()) return false;
    group.anim.cancel();
    // Measured from the size at rest, not from the present one: a second tap during the spring
    // gives 0.9 again, not 0.81.
    group->scaleX = squashed * group.rest.scaleX;
    group->scaleY = squashed * group.rest.scaleY;
    group.anim = tween(group, group.rest.size(), springBack, [this] { answerTap(); });
    return !scene_.boss || !scene_.boss->motivatorEnabled;
}

// Runs when the spring is over, 200 ms after the tap, and goes by the tab and the overlays as they
// are then.
void SpeechBubble::answerTap() {
    const Overlays& over = scene_.overlays;
    constexpr int management = 2;
    // On the management tab, with neither the recruit screen nor the medal dialog open, a tap
    // makes the boss talk and the bubble stays. It stays even when there is no boss animation yet.
    if (scene_.game.selectedTab == management && !over.recruitScreen->visible && !over.medalDialog->visible) {
        constexpr int talkOfManagement = 4;
        if (scene_.bossAnim) scene_.bossAnim->bossTalk(talkOfManagement, true);
        return;
    }
    group->visible = false;
    // Without a hint to build, closing the bubble was all.
    if (!constructionHint) return;
    constexpr int shop = 3;
    // The tab changes first, so that buildWanted() finds the shop selected.
    if (scene_.tabSwitch) scene_.tabSwitch->selectTab(shop);
    buildWanted();
}
