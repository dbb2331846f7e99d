/*
 * Builds the boss's speech bubble as one group with all its possible contents in it, hidden, so
 * that whoever lets him speak merely shows and moves parts. Each part remembers a resting state
 * when it is made, and clear() brings the bubble back to that between two uses. The sheets are
 * loaded once in the constructor, while the group can be built again at any time by
 * setupSpeechBubbleSprites(). A tap first plays a short spring and is answered when that has
 * ended.
 */
#include "floor/speech_bubble.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/boosts.h"
#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/scene.h"
#include "scene/tabs.h"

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

// What it holds: most of it in the middle. Who lets him talk moves it.
constexpr Point middle{25, -6};
constexpr Point trophyPlace{25, -38};
constexpr double windowWidth = 128;
constexpr double windowHeight = 96;
constexpr Point wordsPlace{27, -28};
constexpr Point iconPlace{25, -46};
constexpr Point billsPlace{26, 14};
constexpr Point coinsPlace{27, 12};
constexpr Point productPlace{25, 22};
constexpr double productScale = 1.2;
constexpr Point headPlace{-15, -18};
constexpr Point headBesideArrow{1, -38};
constexpr Point headOverFactory{25, -54};

constexpr Colour silhouette{0.3F, 0.3F, 0.3F};

constexpr int productLayer = 12;  // from the back; the worker's head is before it

constexpr double squashed = 0.9;
const Pace springBack{.time = 200, .ease = Ease::outQuad};

// Changes a copy of the row and adds it again under the same name. A name that isn't in the list
// changes nothing, so the sheet has to be added first. One loop plays the row once; 0 repeats it
// without end.
void setTime(Frames& frames, std::string_view name, double time, int loops) {
    if (const stage::Row* row = frames.find(name)) {
        stage::Row timed = *row;
        timed.time = time;
        timed.loops = loops;
        frames.add(timed);
    }
}

}  // namespace

SpeechBubble::SpeechBubble(Scene& scene) : View(scene.stage), scene_(scene) {
    for (const char* file : shapeFiles) shapes.add(scene.stage.sheet(file));
    items.add(scene.stage.sheet(itemFile));
    setTime(items, "tablefullanim", fillingTime, 1);
    setTime(items, "upgradeanim", arrowTime, 0);
    setupSpeechBubbleSprites();
}

/** Icons that other lists hold; that of an event's factory arrives with the event. */
void SpeechBubble::borrowIcons() {
    // Adds a copy under a new name, as "3" of the upgrade icons becomes "factory3" here. A row
    // that the other list doesn't have yet is passed over, so the bubble can be built before all
    // icons are there.
    const auto borrow = [this](const Frames& from, const std::string& name, const std::string& as) {
        const stage::Row* row = from.find(name);
        if (!row) return;
        stage::Row renamed = *row;
        renamed.name = as;
        items.add(renamed);
    };
    borrow(scene_.sheets->powerUpIcons, "coins", "coins");
    for (int set = 1; set <= eventFactorySet; ++set)
        borrow(scene_.sheets->upgradeIcons, std::to_string(set), "factory" + std::to_string(set));
}

void SpeechBubble::setupSpeechBubbleSprites() {
    const Layout& l = scene_.layout;
    borrowIcons();
    // The tweens end before their group goes, as they would otherwise go on moving one that is no
    // longer shown.
    group.anim.cancel();
    group.slide.cancel();
    group.remove();
    constructionHint = false;

    group = scene_.layers.talk->group();
    group->x = l.rightPoint() - (l.iPhone4 ? leftShortPhone : left) * l.scaler;
    group->y = l.bossLineY + (l.iPhone4 ? downShortPhone : down) * l.scalerY;
    // This is the state that clear() and the spring after a tap return to, so the group must have
    // its place by now.
    group.settle();
    recruitY = group->y + recruitDown * l.scalerY;
    createPictures();
    createTexts();
    createSpeechBubbleProduct();
    createSpeechBubbleHeadTexture();
    group->visible = false;
    onTouch(group, [this](const Touch& touch) { return onTap(touch); });
}

// Settling comes last: the resting state then holds the place in the bubble, and clear() can undo
// whatever an animation did to the part.
template <class Held>
void SpeechBubble::put(Movable<Held>& part, const Held& made, Point place) {
    part = made;
    drawn_.place(part, place);
    part->visible = false;
    part.settle();
}

// Removes the sprite that the part held before, so a single part can be made again without
// building the whole bubble.
void SpeechBubble::picture(Prop<Sprite>& part, const Frames& frames, Point place, double scale) {
    part.remove();
    const auto sprite = group->sprite(frames);
    drawn_.size(sprite, scale);
    put(part, sprite, place);
}

void SpeechBubble::createPictures() {
    const Layout& l = scene_.layout;
    picture(texture, shapes, {0, 0});
    texture->visible = true;
    picture(image2, scene_.sheets->smallTables, middle);
    picture(image, items, middle);
    picture(image3, items, middle);

    picture(trophyBlack, scene_.sheets->mediumTrophies, trophyPlace);
    // The tint darkens the trophy to a mere shape, over which the coloured one appears later.
    trophyBlack->tint = silhouette;
    const auto window = group->clip(windowWidth, windowHeight);
    drawn_.size(window);
    put(trophyContainer, window, trophyPlace);
    // put() has already settled the window at its raised place, so that is where clear() returns
    // it. lowerY keeps the place from which it starts to rise.
    trophyContainer.lowerY = trophyContainer->y + windowHeight * l.scalerY;
    trophyContainer->y = trophyContainer.lowerY;
    trophyImage = window->sprite(scene_.sheets->mediumTrophies);
    trophyImage.settle();
    // Window and trophy are shifted against each other: the window is 96 units too low and the
    // trophy in it 96 too high. The trophy thus lies where the silhouette is, but outside the
    // window, and nothing of it is seen. To keep it still while the window rises, it must come
    // down within it by as much.
    trophyImage->y = -windowHeight;
    trophyImage->visible = false;
}

void SpeechBubble::createTexts() {
    const auto number = [&](std::string_view written, Colour tint) {
        const auto text = letters(scene_, group, LetterSize::middle, written);
        text->tint = tint;
        return text;
    };
    put(speechText1, number("0", stage::white), wordsPlace);
    put(speechText1B, Label(scene_, group, LetterSize::middle), wordsPlace);
    picture(coin, scene_.sheets->smallIcons, iconPlace);
    coin->show("coin");
    put(billText, number("1", billGreen), billsPlace);
    put(speechText2, number("0", gold), coinsPlace);
}

void SpeechBubble::createSpeechBubbleProduct() {
    picture(product, scene_.sheets->products, productPlace, productScale);
    // When the product is made again alone, the worker's head is already there; the fixed layer
    // puts the product back behind it.
    group->insert(product, productLayer);
}

void SpeechBubble::createSpeechBubbleHeadTexture() {
    const Layout& l = scene_.layout;
    worker.group.remove();
    worker = Face(scene_, group);
    drawn_.place(worker.group, headPlace);
    worker.group->visible = false;
    worker.group.settle();
    // These are offsets within the bubble, already scaled, so they can be given to the head as
    // they are. With a scaler of 2, for example, the 1 of headBesideArrow becomes 2.
    headUpgrade = {headBesideArrow.x * l.scaler, headBesideArrow.y * l.scalerY};
    headRecruit = {headOverFactory.x * l.scaler, headOverFactory.y * l.scalerY};
}

void SpeechBubble::clear() {
    const auto rest = [](auto&... parts) {
        ((parts.rest.restore(parts), parts->rotation = 0, parts->visible = false), ...);
    };
    // Everything that moves is stopped before it is put back; a tween still running would carry
    // its part away again.
    for (auto* moving : {&image.anim, &image2.anim, &image3.anim, &speechText1.anim, &speechText2.anim,
                         &trophyContainer.anim, &trophyImage.anim, &group.anim})
        moving->cancel();
    // The shape is missing here because it stays visible and merely becomes "default" again.
    // Whether the bubble as a whole is shown isn't changed either.
    rest(image, image2, image3, trophyBlack, trophyContainer, trophyImage, speechText1, speechText1B, coin,
         billText, speechText2, product, worker.group);
    image->pause();
    coin->show("coin");
    speechText1->tint = stage::white;
    texture->show("default");
    group.rest.restore(group);
    group->alpha = 1;
    constructionHint = false;
}

bool SpeechBubble::onTap(const Touch& touch) {
    if (!touch.ended()) return false;
    // The touch is kept, so that it doesn't reach what lies behind a fading bubble, but it has no
    // other effect.
    if (group->alpha < 1) return true;  // it is on its way out
    group.anim.cancel();
    // Measured from the resting size and not from the present one, so quick taps don't shrink the
    // bubble further and further: it starts at 0.9 of its size each time.
    group->scaleX = squashed * group.rest.scaleX;
    group->scaleY = squashed * group.rest.scaleY;
    group.anim = tween(group, group.rest.size(), springBack, [this] { answerTap(); });
    // While the motivator acts the bubble still answers, but the touch isn't kept and can count
    // for the floor as well.
    return !acts(scene_.game, PowerUp::motivator);
}

void SpeechBubble::answerTap() {
    const Overlays& over = scene_.overlays;
    // Among the workers' cards a tap changes what he says and leaves the bubble open, unless one
    // of these two screens is in front.
    if (scene_.game.selectedTab == workersTab && !over.recruitScreen->visible && !over.medalDialog->visible) {
        scene_.floor->bossAnim->talk->about(Talk::tables);
        return;
    }
    if (constructionHint) {
        scene_.floor->tabSwitch->selectTab(shopTab);
        buildWanted();
    }
    group->visible = false;  // in the shop, too, where he would begin anew
}
