/*
 * Keeps one number, how far the list is scrolled, in the y of the rows, and derives the bar and
 * the dusk from it. Touches on the window and on carried buttons run through onTouch into grab,
 * move and end. put() sets a place at once, slideTo() glides there; stop() comes before a new grip
 * or slide, or two of them would pull at the same rows.
 */
#include "scene/scroll_list.h"

#include <algorithm>
#include <cmath>

#include "scene/scene.h"

namespace {

constexpr double backTime = 250;

constexpr double barWidth = 10;
constexpr double barAlpha = 0.5;
constexpr Colour barColour = rgb(74, 44, 20);

constexpr double duskEnds = 60;  // before the end of the list

}  // namespace

ScrollList::ScrollList(Scene& scene, const Ref<Group>& parent, double width, double height, double give,
                       double barShare)
    : View(scene.stage),
      window(own(parent->clip(width, height))),
      scene_(scene),
      height_(height),
      give_(give) {
    const auto ground = window->box(width, height);  // feels the fingers between the rows
    ground->visible = false;
    ground->touchable = true;
    rows = window->group();
    const double thick = barWidth * scene.layout.scaler;
    bar = window->box(thick, barShare * height, barColour);
    bar->corner = thick / 2;
    bar->alpha = barAlpha;
    bar->x = (width - thick) / 2;
    bar->visible = false;
    put(0);
    // The class has an onTouch of its own, which hides the inherited one; hence the full name.
    View::onTouch(window, [this](const Touch& touch) { return onTouch(touch); });
}

double ScrollList::furthest() const {
    return std::max(0.0, length_ - height_);
}

// The new length counts at once, even while a finger or a slide still moves the rows.
void ScrollList::setLength(double length) {
    length_ = length;
    bar->visible = length > height_;
    if (grip_.taken || slide_.running()) return;  // it comes back when that is over
    put(std::clamp(scrolled(), 0.0, furthest()));
}

// Buttons feed the same onTouch as the window, so one grip and one fling follow the finger
// wherever it came down.
void ScrollList::carry(const Ref<Object>& button) {
    View::onTouch(button, [this](const Touch& touch) {
        // Else it only tells that the button has lost the finger.
        if (touch.began() || !grip_.taken) onTouch(touch);
        return true;
    });
}

void ScrollList::goTo(double scrolled) {
    stop();
    put(std::clamp(scrolled, 0.0, furthest()));
}

bool ScrollList::onTouch(const Touch& touch) {
    // Whoever catches a list in flight doesn't mean the button below the finger.
    if (touch.began() && slide_.running()) window->hold(touch.finger);
    const bool far = scrolls(touch, scene_.layout.scalerY);
    if (grip_.begins(touch, far)) {
        fling_.begin();
        grab(touch);
    }
    if (grip_.goesOn(touch)) touch.over() ? end(touch) : move(touch, far);
    return grip_.taken;
}

void ScrollList::grab(const Touch& touch) {
    stop();
    // Adds the way the finger has already gone, so that the list doesn't jump. Scrolled to 100
    // with the finger 12 below its start, this is 112, and move() gets 112 - 12 = 100 again.
    grabbed_ = scrolled() + touch.y - touch.yStart;
}

void ScrollList::move(const Touch& touch, bool far) {
    fling_.follow(touch.y, touch.time);
    const double down = touch.y - touch.yStart;
    if (grip_.taken) return put(std::clamp(grabbed_ - down, -give_, furthest() + give_));
    // Until it is sure that the list is meant, the finger may be taken by somebody else. It may have caught
    // the list beyond its end.
    put(std::clamp(grabbed_ - down, std::min({0.0, grabbed_, scrolled()}),
                   std::max({furthest(), grabbed_, scrolled()})));
    if (!far) return;
    // Counts anew from where the list really is: the limits above may have kept it behind the
    // finger.
    grab(touch);
    grip_.taken = true;
    window->hold(touch.finger);
}

void ScrollList::end(const Touch& touch) {
    // A mere tap, or a touch that was broken off, gives no glide; the list then only returns from
    // beyond its end.
    const double on = grip_.taken && touch.ended() ? fling_.glide(touch.time, scene_.layout.scalerY) : 0;
    grip_.taken = false;
    if (on == 0) return comeBack();
    // A finger that moves down scrolls back, hence the minus. A throw may overshoot by `give_`,
    // and comeBack() takes that away afterwards.
    slideTo(std::clamp(scrolled() - on, -give_, furthest() + give_), glideTime, [this] { comeBack(); });
}

void ScrollList::put(double scrolled) {
    // The window's middle is its zero. At a height of 640 the rows stand at -320 when scrolled to
    // 0, and at -420 when scrolled to 100.
    rows->y = -height_ / 2 - scrolled;
    bar->y = barPlace(scrolled);
    if (dusk) dusk->alpha = duskAt(scrolled);
}

double ScrollList::duskAt(double scrolled) const {
    // Full until 60 units before the end, half at 30, gone at the end and beyond it.
    return std::clamp((furthest() - scrolled) / (duskEnds * scene_.layout.scalerY), 0.0, 1.0);
}

double ScrollList::barPlace(double scrolled) const {
    const double travel = height_ - bar->height();
    // A bar of 320 in a window of 640 has 320 to travel: from -160 at the top to 160 at the end. A
    // list that fits has no way to go, and the division is left out.
    return -travel / 2 + (furthest() > 0 ? travel * scrolled / furthest() : 0);
}

void ScrollList::slideTo(double scrolled, double time, Act done) {
    stop();
    const Pace pace{.time = time, .ease = Ease::outQuad};
    barSlide_ = tween(bar, {.y = barPlace(scrolled)}, pace);
    if (dusk) duskFades_ = tween(dusk, {.alpha = duskAt(scrolled)}, pace);
    // The three run at one pace; `done` hangs on the rows, which are there even without a dusk.
    slide_ = tween(rows, {.y = -height_ / 2 - scrolled}, pace, std::move(done));
}

void ScrollList::comeBack() {
    const double there = std::clamp(scrolled(), 0.0, furthest());
    if (there != scrolled()) slideTo(there, backTime);
}

void ScrollList::stop() {
    slide_.cancel();
    barSlide_.cancel();
    duskFades_.cancel();
}
