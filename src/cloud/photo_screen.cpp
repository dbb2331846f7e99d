#include "cloud/photo_screen.h"

#include <algorithm>
#include <utility>

#include "device/device.h"
#include "game/game.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* ground = "graphics/brontell_big_boss_table1_02.png";
constexpr double tileSize = 256;

constexpr double keyAside = 116;
constexpr double keyUp = 128;  // above the bottom
constexpr double nameDown = 84;
constexpr double nameWidth = 214;
constexpr double pressTime = 150;

// The picture keeps clear of the line above it and the buttons below.
constexpr double lineRoom = 95;
constexpr double keyRoom = 192;
constexpr double askew = 1.06;  // as much more room it takes when it lies so

// It comes from the side, larger and askew, and lands nearly straight.
constexpr int smallestStart = 13;  // tenths of its size
constexpr int largestStart = 18;
constexpr int startTilt = 10;
constexpr int restTilt = 5;
constexpr Pace flight{.time = 300, .ease = Ease::inOutQuad};
constexpr double wiggleSize = 1.03;
constexpr int wiggleTilt = 3;
constexpr Pace wiggleBack{.time = 350, .ease = Ease::outQuad};

constexpr double photoSize = 512;  // as it is sent
constexpr const char* photoFile = "photo.png";

// The line that invites to show it: it slides in, swings and leaves, again and again.
constexpr int lineDelay = 500;
constexpr double lineDown = 60;  // below the title
constexpr double lineRight = 20;
constexpr double lineBeyond = 300;
constexpr double russianLineRight = 70;
constexpr double lineTilt = 5;
constexpr Pace slidesIn{.time = 1500, .ease = Ease::inOutQuad, .delay = 1000};
constexpr Pace swingsDown{.time = 3000, .ease = Ease::inOutQuad};
constexpr Pace swingsUp{.time = 1500, .ease = Ease::inOutQuad};
constexpr Pace slidesOut{.time = 500, .ease = Ease::inOutQuad};
constexpr int swings = 4;
constexpr int lineRests = 10000;

}  // namespace

PhotoScreen::PhotoScreen(Scene& scene, Photograph::Kind kind)
    : View(scene.stage),
      screen(scene, {.bar = "photo", .title = "photo", .ground = ground}),
      photo(scene, screen.group, kind),
      scene_(scene) {
    const Layout& l = scene.layout;
    screen.ground->fillScaleX = tileSize * l.scaler / screen.ground->width();
    screen.ground->fillScaleY = tileSize * l.scalerY / screen.ground->height();
    listen(screen.crossPressed, [this] { back(); });
    createLine();

    const auto click = scene_.sounds->click;
    const auto snap = [this] {
        scene_.sounds->play(scene_.sounds->cameraSound);
        flyIn();
    };
    // Whoever is quick may take the next one while this one still flies.
    refreshButton = key({"refresh", "newPhoto", scene.game.gpPC ? 0 : -keyAside}, {.decided = snap},
                        [this] { acting_ = false; });
    if (!scene.game.gpPC)
        shareButton = key({scene.game.isApple ? "shareios" : "shareandroid", "share", keyAside},
                          {.sound = click}, [this] { share(); });
    onTouch(photo.group, [this](const Touch& touch) {
        if (touch.ended()) wiggle();
        return true;
    });
    scene.overlays.shareDialog = screen.group;
    findPlace();
    flyIn();
}

PhotoScreen::~PhotoScreen() = default;

void PhotoScreen::back() {
    if (!acting_) closing();
}

Ref<Sprite> PhotoScreen::key(const Key& look, Press press, Act act) {
    const Layout& l = scene_.layout;
    const auto made = screen.group->sprite(scene_.sheets->bigButtons, look.face);
    made->scaleX = l.scaler;
    made->scaleY = l.scalerY;
    made->place(l.screenW / 2 + look.aside * l.scaler, screen.bottom() - keyUp * l.scalerY);
    const Label name(scene_, screen.group, LetterSize::middle, look.name);
    name->place(made->x, made->y + nameDown * l.scalerY);
    name.fit(nameWidth * l.scaler);
    press.time = pressTime;
    press.ease = Ease::outQuad;
    press.ready = [this] { return !acting_; };
    button(made, std::move(press), std::move(act));
    return made;
}

/** In the middle of the screen, if it has room there; short phones show it smaller. */
void PhotoScreen::findPlace() {
    const Layout& l = scene_.layout;
    const double top = screen.top() + lineRoom * l.scalerY;
    const double room = screen.bottom() - keyRoom * l.scalerY - top;
    const double height = askew * photo.frame->height() * photo.frame->scaleY;
    size_ = std::min(1.0, room / height);
    middle_ = std::max(l.contentHeight / 2, top + size_ * height / 2);
}

void PhotoScreen::flyIn() {
    const Layout& l = scene_.layout;
    const Ref<Group>& picture = photo.group;
    photo.pose();
    acting_ = true;
    picture->toFront();
    picture->scaleX = size_ * randomBetween(smallestStart, largestStart) / 10;
    picture->scaleY = size_ * randomBetween(smallestStart, largestStart) / 10;
    picture->rotation = randomBetween(-startTilt, startTilt);
    picture->place(l.screenW / 2 + direction_ * l.screenW / 2, middle_);
    direction_ = -direction_;
    land(randomBetween(-restTilt, restTilt), flight);
}

void PhotoScreen::wiggle() {
    if (std::exchange(acting_, true)) return;
    scene_.sounds->play(scene_.sounds->whooshSound);
    photo.group->scale(size_ * wiggleSize);
    photo.group->rotation = randomBetween(-wiggleTilt, wiggleTilt);
    land(0, wiggleBack);
}

/** Also when it was flying still. */
void PhotoScreen::land(double tilt, const Pace& pace) {
    flight_.cancel();
    const double x = scene_.layout.screenW / 2;
    flight_ = tween(photo.group, {.x = x, .scaleX = size_, .scaleY = size_, .rotation = tilt}, pace, [this] {
        acting_ = false;
        if (line_) line_->toFront();
    });
}

// --- for friends ---

void PhotoScreen::share() {
    const std::string file = save();
    if (!file.empty()) sharing(file);
}

/** Upright, without its shadow, and of the same size from every phone. Empty when it can't be written. */
std::string PhotoScreen::save() {
    const Ref<Group>& picture = photo.group;
    const Rest rest(picture);
    const double tilt = picture->rotation;
    picture->rotation = 0;
    picture->scaleX = photoSize / (photo.frame->width() * photo.frame->scaleX);
    picture->scaleY = photoSize / (photo.frame->height() * photo.frame->scaleY);
    photo.frameShadow->visible = false;
    const std::string file = scene_.device.documents.path(photoFile);
    const bool written = picture->savePng(file);
    photo.frameShadow->visible = true;
    picture->rotation = tilt;
    rest.restore(picture);
    return written ? file : "";
}

// --- the line that invites to do so ---

void PhotoScreen::createLine() {
    if (scene_.game.gpPC) return;
    const Layout& l = scene_.layout;
    line_ = Label(scene_, screen.group, LetterSize::middle, "shareEncouragement");
    line_.fit(l.screenW - 2 * lineRight * l.scaler);
    // Words that are pictures end near their place, the long Russian one beyond it.
    const double right = scene_.game.locale == "RU" ? russianLineRight : lineRight;
    const double half = scene_.specialFont ? 0 : line_->width() * line_->scaleX / 2;
    lineShown_ = l.screenW - right * l.scaler - half;
    lineHidden_ = l.screenW + lineBeyond * l.scaler + half;
    line_->place(lineHidden_, screen.top() + lineDown * l.scalerY);
    after(lineDelay, [this] { invite(); });
}

void PhotoScreen::invite() {
    line_->toFront();
    tween(line_, {.x = lineShown_, .rotation = -lineTilt}, slidesIn, [this] { swing(1); });
}

void PhotoScreen::swing(int move) {
    if (move > swings) {
        tween(line_, {.x = lineHidden_}, slidesOut, [this] { after(lineRests, [this] { invite(); }); });
        return;
    }
    const bool down = move % 2 == 1;
    tween(line_, {.rotation = down ? lineTilt : -lineTilt}, down ? swingsDown : swingsUp,
          [this, move] { swing(move + 1); });
}
