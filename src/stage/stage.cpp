/*
 * Keeps the stage's time and turns its tree of objects into pixels. The clock's milliseconds since
 * last_ are played in steps on a grid of sixtieths; what is left over only shifts what the tweens
 * show. Drawing follows, from the root through a Painter onto a canvas, once the renderer could be
 * revived. One transform joins the game's units and the pixels, for drawing, saving and places in
 * the window alike.
 */
#include "stage/stage.h"

#include <algorithm>
#include <cmath>

#include "stage/inner.h"
#include "stage/painter.h"
#include "stage/touches.h"

namespace stage {

namespace {

// Milliseconds of its own work that a frame counts at most. Else what begins after a long load would jump.
constexpr std::int64_t longestFrame = 100;

constexpr std::int64_t stepsPerSecond = 60;
constexpr std::int64_t longestStall = 250;  // milliseconds that are made up for

// Bytes that pictures may take: a share of the phone's memory. The least has room for the largest screen and
// another, so that who goes there and back doesn't wait; the most, for all that the game shows.
constexpr std::int64_t memoryShare = 8;
constexpr std::int64_t leastPictures = 200'000'000;
constexpr std::int64_t mostPictures = 400'000'000;

/** When the next step is due. */
std::int64_t stepAfter(std::int64_t time) {
    // Rounds up to the next grid point, which is later than `time` by at least 1, so a step is
    // never empty. From 0 the points are 16, 33, 50, 66: whole milliseconds that still make
    // exactly 60 steps in 1000.
    const std::int64_t steps = ((time + 1) * stepsPerSecond + 999) / 1000;
    return steps * 1000 / stepsPerSecond;
}

Screen filled(Screen screen) {
    if (screen.pixelWidth <= 0) screen.pixelWidth = static_cast<int>(screen.width + 0.5);
    if (screen.pixelHeight <= 0) screen.pixelHeight = static_cast<int>(screen.height + 0.5);
    // SDL tells mebibytes; the 64-bit factor keeps the product from overflowing an int. In a
    // window, 2048 of them give about 268 million bytes for pictures, while 4096 would give 537
    // million and are held to the most.
    const std::int64_t memory = SDL_GetSystemRAM() * std::int64_t{1 << 20};
    if (screen.pictureMemory <= 0)  // where nobody looks, all computers do the same
        screen.pictureMemory =
            screen.window ? std::clamp(memory / memoryShare, leastPictures, mostPictures) : mostPictures;
    return screen;
}

}  // namespace

Stage::Inner::Inner(const Screen& ofStage)
    : screen(ofStage),
      renderer(
          std::make_shared<Renderer>(screen.title, screen.pixelWidth, screen.pixelHeight, screen.window)),
      canvas(std::make_unique<Canvas>(renderer)),
      sheets(renderer, screen.assets),
      fonts(renderer, screen.assets) {
    if (renderer->window) SDL_SetWindowIcon(renderer->window, readPng(screen.assets + "/icon.png").get());
    for (const auto& letters : fonts.pictures()) sheets.expect(letters);
}

// The width is always the content's; only the height can grow. Content of 768 x 1024 on 1080 x
// 2340 pixels has 1.40625 pixels to a unit, so 1664 units of height are seen.
Point Stage::Inner::actual() const {
    const double unit = std::min(screen.pixelWidth / screen.width, screen.pixelHeight / screen.height);
    return {screen.width, screen.pixelHeight / unit};
}

// Fits the whole visible area, not just the content, into the canvas and centres the content
// there. In the same example the content is 1440 pixels high and begins at y = 450.
Transform Stage::Inner::toPixels(const Canvas& onto) const {
    const auto [width, height] = actual();
    const double scale = std::min(onto.width() / width, onto.height() / height);
    return {.xx = scale,
            .yy = scale,
            .x = (onto.width() - scale * screen.width) / 2,
            .y = (onto.height() - scale * screen.height) / 2};
}

void Stage::Inner::paint(const Group& root) {
    if (!canvas->fits()) canvas = std::make_unique<Canvas>(renderer);
    paint(root, *canvas);
}

void Stage::Inner::paint(const Group& root, Canvas& onto) const {
    Painter painter(*renderer, onto, toPixels(onto));
    const auto [width, height] = actual();
    const double left = (screen.width - width) / 2;
    // Negative where more than the content is seen: (1024 - 1664) / 2 = -320, so painting reaches
    // from -320 to 1344.
    const double top = (screen.height - height) / 2;
    painter.within({left, top, left + width, top + height});  // a window may be larger than the phone
    painter.object(root);
    painter.finish();
}

bool Stage::Inner::save(const Group& root, const std::string& file) {
    if (!renderer->revive()) return false;
    Canvas picture(renderer, canvas->width(), canvas->height());
    paint(root, picture);
    return picture.savePng(file, false);
}

bool Stage::Inner::saveAlone(const Object& object, const std::string& file) {
    const Transform place = toPixels(*canvas) * object.onScreen();
    const auto area = object.covers(place);
    // Written as a negation so that a size that is not a number is refused too, like one under a
    // pixel.
    if (!area || !(area->width() >= 1 && area->height() >= 1)) return false;
    if (!renderer->revive()) return false;
    Canvas picture(renderer, static_cast<int>(std::ceil(area->width())),
                   static_cast<int>(std::ceil(area->height())));
    const double fine = picture.fineness();
    // Applied after `place`: it brings the area's upper left corner to 0, 0 and enlarges by the
    // canvas's fineness.
    const Transform moved{.xx = fine, .yy = fine, .x = -fine * area->xMin, .y = -fine * area->yMin};
    Painter painter(*renderer, picture, moved * place);
    painter.alone(object);
    painter.finish();
    return picture.savePng(file, true);
}

// Members are made in the order of the header. So audio takes its folder from the argument, as
// screen_ doesn't exist yet, while inner_ can use the filled screen_. The clock is kept by
// reference and must outlive the stage; last_ is read at the end, so that loading doesn't count as
// time to play.
Stage::Stage(const Screen& screen, const Clock& clock)
    : audio(screen.assets, screen.sound),
      screen_(filled(screen)),
      clock_(clock),
      inner_(std::make_unique<Inner>(screen_)),
      root_(std::shared_ptr<Group>(new Group)),
      touches_(std::make_unique<Touches>(root_)),
      last_(clock.now()) {
    root_->stage_ = this;
    root_->holdsScreens_ = true;
}

Ref<Group> Stage::layer() {
    const auto layer = root_->group();
    layer->holdsScreens_ = true;
    return layer;
}

Ref<Group> Stage::screens() {
    const auto layer = this->layer();
    layer->opensScreens_ = true;
    return layer;
}

void Stage::clear() {
    root_->removeChildren();
}

Stage::~Stage() {
    // Done here rather than left to the members, so that the tree is taken down while all of them
    // still exist.
    root_.remove();
}

double Stage::actualWidth() const {
    return inner_->actual().x;
}
double Stage::actualHeight() const {
    return inner_->actual().y;
}

Point Stage::fromWindow(double x, double y) const {
    const auto& canvas = *inner_->canvas;
    return inner_->toPixels(canvas).inverse()(Point{x * canvas.width(), y * canvas.height()});
}

SheetRef Stage::sheet(std::string_view path) {
    return inner_->sheets.find(path);
}

SheetRef Stage::download(const std::string& file, double frameWidth, double frameHeight, int count,
                         double sheetWidth, double sheetHeight) {
    Sheet expected{.path = file, .frameWidth = frameWidth, .frameHeight = frameHeight, .count = count};
    // Only whole frames count: a sheet 100 wide with frames of 30 has 3 columns. At least 1,
    // because Sheet::frame divides by it.
    expected.columns = std::max(1, static_cast<int>(sheetWidth / frameWidth));
    return inner_->sheets.download(screen_.documents + "/" + file, expected, sheetWidth, sheetHeight);
}

void Stage::tidy() {
    inner_->sheets.tidy();
}

void Stage::advance() {
    step(clock_.now() - last_);
}

void Stage::forgetStall() {
    // After 1000 ms, 750 are lost: sound advances by them and last_ moves up, but the stage's own
    // time doesn't. The other 250 are left for play.
    const std::int64_t lost = clock_.now() - last_ - longestStall;
    if (lost <= 0) return;
    audio.advance(static_cast<double>(lost));
    last_ += lost;
}

bool Stage::play() {
    forgetStall();
    // A clock that went back counts as no time passed.
    const std::int64_t now = std::max(clock_.now(), last_);
    const auto untilNext = [this] { return stepAfter(time_.now()) - time_.now(); };
    // While still, this only moves last_ and the sound up to now, so nothing is due below.
    if (still_) step(now - last_);
    if (now - last_ >= untilNext()) step(untilNext());
    if (now - last_ >= untilNext()) return true;
    // If 40 ms have passed since time 0, two calls take steps of 16 and 17, and the 7 left over
    // are shown. When nothing is left but something was shown before, show(0) takes that back, as
    // when the stage has just come to stand still.
    const std::int64_t before = std::exchange(shown_, now - last_);
    if (shown_ > 0 || before > 0) tweens.show(shown_);
    return false;
}

void Stage::step(std::int64_t passed) {
    last_ += passed;
    audio.advance(static_cast<double>(passed));  // what sounds, sounds on
    if (still_) return;
    time_.advance(passed);
    schedule.advance();  // what it stops stays where it was seen
    // Takes back what was shown ahead, so that the tweens advance from the last step and not from
    // between two.
    if (std::exchange(shown_, 0) > 0) tweens.show(0);
    tweens.advance();
    // The test also does the work: it runs once for each entry, advances the sprite, and drops
    // those that are gone, removed or no longer playing. listed_ is set to whether the entry
    // stays, and is judged after advance, which may end the run.
    std::erase_if(inner_->playing, [&](const std::weak_ptr<Sprite>& playing) {
        const auto sprite = playing.lock();
        if (!sprite) return true;
        if (sprite->playing_ && !sprite->removed()) sprite->advance(static_cast<double>(passed));
        sprite->listed_ = sprite->playing_ && !sprite->removed();
        return !sprite->listed_;
    });
    acted();
}

void Stage::frame() {
    while (play()) {
    }
    if (inner_->renderer->window) draw();
    // If this frame's work took 2000 ms, only the last 100 remain to be played. The max keeps
    // last_ from going back, which would play time twice.
    last_ = std::max(last_, clock_.now() - longestFrame);
}

void Stage::prepare(const SheetRef& sheet) {
    inner_->sheets.prepare(sheet);
}

void Stage::draw() {
    if (!inner_->renderer->revive()) return;
    const std::int64_t before = inner_->renderer->pictures;
    inner_->paint(*root_);
    // A frame that had to wait for pictures is long enough.
    if (inner_->renderer->pictures == before) inner_->sheets.readAhead(screen_.pictureMemory);
    // Comes after painting and reading ahead, so that what both have loaded is held to the limit
    // within the same frame.
    inner_->sheets.makeRoom(screen_.pictureMemory);
    SDL_RenderPresent(inner_->renderer->sdl);
}

void Stage::standStill(bool still) {
    // Being told the same twice changes nothing, so wentOn is heard once for each standstill.
    if (still == still_) return;
    if (still) cancelTouches();
    still_ = still;
    // Both ways, time not yet played is dropped: the stage doesn't catch up on its absence. It is
    // set before wentOn, whose listeners thus find a stage that runs again.
    last_ = clock_.now();
    if (!still) wentOn();
}

bool Stage::savePng(const std::string& file) {
    return inner_->save(*root_, file);
}

}  // namespace stage
