#include "scene/scroll_list.h"

#include <algorithm>
#include <cmath>

#include "scene/scene.h"

namespace {

constexpr double tapReach = 20;  // a finger that stays within it means a tap
constexpr double backTime = 250;

constexpr double barWidth = 10;
constexpr double barAlpha = 0.5;
constexpr Colour barColour = rgb(74, 44, 20);

constexpr double duskEnds = 60;  // before the end of the list

}  // namespace

ScrollList::ScrollList(Scene& scene, const Ref<Group>& parent, double width, double height, double give,
                       double barShare)
    : View(scene.stage), window(parent->clip(width, height)), scene_(scene), height_(height), give_(give) {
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
    View::onTouch(window, [this](const Touch& touch) { return onTouch(touch); });
}

ScrollList::~ScrollList() {
    window.remove();
}

double ScrollList::furthest() const {
    return std::max(0.0, length_ - height_);
}

void ScrollList::setLength(double length) {
    length_ = length;
    bar->visible = length > height_;
    if (taken_ || slide_.running()) return;  // it comes back when that is over
    put(std::clamp(scrolled(), 0.0, furthest()));
}

void ScrollList::carry(const Ref<Object>& button) {
    View::onTouch(button, [this](const Touch& touch) {
        if (!taken_) onTouch(touch);  // else it only tells that the button has lost the finger
        return true;
    });
}

void ScrollList::goTo(double scrolled) {
    stop();
    put(std::clamp(scrolled, 0.0, furthest()));
}

bool ScrollList::onTouch(const Touch& touch) {
    if (touch.began() && !taken_)
        begin(touch);
    else if (finger_ == touch.finger)
        touch.over() ? end(touch) : move(touch);
    return taken_;
}

void ScrollList::begin(const Touch& touch) {
    // Whoever catches a list in flight doesn't mean the button below the finger.
    if (slide_.running()) window->hold(touch.finger);
    stop();
    finger_ = touch.finger;
    grabbed_ = scrolled();
    fling_.begin();
}

void ScrollList::move(const Touch& touch) {
    fling_.follow(touch.y, touch.time);
    const double down = touch.y - touch.yStart;
    const double across = std::abs(touch.x - touch.xStart);
    if (taken_) return put(std::clamp(grabbed_ - down, -give_, furthest() + give_));
    // Until it is sure that the list is meant, the finger may be taken by somebody else. It may have caught
    // the list beyond its end.
    put(std::clamp(grabbed_ - down, std::min(0.0, grabbed_), std::max(furthest(), grabbed_)));
    if (std::abs(down) > tapReach * scene_.layout.scalerY && std::abs(down) >= across) take(touch);
}

void ScrollList::end(const Touch& touch) {
    const double on = taken_ && touch.ended() ? fling_.glide(touch.time, scene_.layout.scalerY) : 0;
    finger_.reset();
    taken_ = false;
    if (on == 0) return comeBack();
    slideTo(std::clamp(scrolled() - on, -give_, furthest() + give_), glideTime, [this] { comeBack(); });
}

void ScrollList::take(const Touch& touch) {
    stop();
    taken_ = true;
    grabbed_ = scrolled() + touch.y - touch.yStart;
    window->hold(touch.finger);
}

void ScrollList::put(double scrolled) {
    rows->y = -height_ / 2 - scrolled;
    bar->y = barPlace(scrolled);
    if (dusk) dusk->alpha = duskAt(scrolled);
}

double ScrollList::duskAt(double scrolled) const {
    return std::clamp((furthest() - scrolled) / (duskEnds * scene_.layout.scalerY), 0.0, 1.0);
}

double ScrollList::barPlace(double scrolled) const {
    const double travel = height_ - bar->height();
    return -travel / 2 + (furthest() > 0 ? travel * scrolled / furthest() : 0);
}

void ScrollList::slideTo(double scrolled, double time, Act done) {
    stop();
    const Pace pace{.time = time, .ease = Ease::outQuad};
    barSlide_ = tween(bar, {.y = barPlace(scrolled)}, pace);
    if (dusk) duskFades_ = tween(dusk, {.alpha = duskAt(scrolled)}, pace);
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
