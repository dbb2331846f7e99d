/*
 * Slides one container sideways: page n is seen when it stands at -(n - 1) widths. Touches on the
 * ground, and those that buttons pass on through carry(), come to onTouch(), which follows the
 * finger with move() and lets end() decide whether the page turns. A tap on a dot goes through
 * goTo(), turnTo() and slideTo() in that order. Only turnTo() sends `turned`; the other two change
 * the page silently.
 */
#include "scene/pages.h"

#include <algorithm>
#include <cmath>

#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double tapReach = 16;     // a finger that stays within it means a tap
constexpr double turnsAfter = 0.3;  // of the screen's width
const Pace slides{.time = 250, .ease = Ease::outQuad};

constexpr double dotSize = 16;
constexpr double dotReach = 26;  // what a finger needs
constexpr double otherDots = 0.2;

}  // namespace

Pages::Pages(Scene& scene, const Ref<Group>& parent, const Look& look)
    : View(scene.stage), scene_(scene), width_(scene.layout.contentWidth) {
    const Bounds& area = look.touch;
    ground_ = own(parent->box(area.width(), area.height()));
    ground_->place(area.middle().x, area.middle().y);
    ground_->visible = false;
    ground_->touchable = true;
    container = own(parent->group());
    for (int page = 1; page <= look.count; ++page) sheets.add(container->group());
    // Sheets and dots must exist before showPage(), which goes through both.
    createDots(look);
    showPage();
    View::onTouch(ground_, [this](const Touch& touch) { return onTouch(touch); });
}

void Pages::createDots(const Look& look) {
    const Layout& l = scene_.layout;
    dots = own(ground_->parent()->group());
    dots->place(look.dots.x, look.dots.y);
    for (int page = 1; page <= look.count; ++page) {
        const double x = (page - (look.count + 1) / 2.0) * look.gap * l.scaler;
        // Each page adds its dot first and its reach second, so the dot of page i is child 2 * i -
        // 1. slideTo() and showPage() count on that.
        const auto dot = dots->box(dotSize * l.scaler, dotSize * l.scaler);
        dot->corner = dotSize * l.scaler / 2;
        dot->x = x;
        const auto reach = dots->box(look.gap * l.scaler, dotReach * l.scalerY);
        reach->x = x;
        reach->visible = false;
        reach->touchable = true;
        View::onTouch(reach, [this, page, reach](const Touch& touch) {
            if (touch.began()) reach->hold(touch.finger);
            const double way = std::hypot(touch.x - touch.xStart, touch.y - touch.yStart);
            if (touch.ended() && way <= stage::tapSlip * width_ && page != page_ && !turning()) {
                scene_.sounds->play(scene_.sounds->whooshSound);
                goTo(page_);  // the finger may have slid
                turnTo(page);
                slideTo(page);
            }
            return true;
        });
        carry(reach);
    }
}

void Pages::carry(const Ref<Object>& button) {
    View::onTouch(button, [this](const Touch& touch) {
        // Else it only tells that the button has lost the finger.
        if (touch.began() || !grip_.taken) onTouch(touch);
        return true;
    });
}

bool Pages::onTouch(const Touch& touch) {
    if (sheets.size() == 1 || (touch.began() && slide_.running())) return true;
    // Dots get the same limit as the tap on them, so a finger either taps a dot or swipes.
    // Elsewhere tapReach decides.
    const bool onDots = dots->bounds().contains({touch.xStart, touch.yStart});
    const double reach = onDots ? stage::tapSlip * width_ : tapReach * scene_.layout.scaler;
    const bool far = std::abs(touch.x - touch.xStart) > reach;
    if (grip_.begins(touch, far)) {
        slide_.cancel();
        distance_ = touch.x - touch.xStart;
        // Takes off the way the finger has already gone, so that the page doesn't jump when it is
        // gripped.
        grabbed_ = container->x - distance_;
    }
    if (grip_.goesOn(touch)) touch.over() ? end() : move(touch, far);
    return true;
}

void Pages::move(const Touch& touch, bool far) {
    distance_ = touch.x - touch.xStart;
    container->x = grabbed_ + distance_;
    showPage();
    if (grip_.taken || !far) return;
    grip_.taken = true;
    ground_->hold(touch.finger);
}

// With a width of 768 the finger must go more than 230.4 to turn; to the left means the next page.
// At the first and last page the clamp keeps page_, and the container just slides back. After a
// mere tap it still stands at rest and nothing slides.
void Pages::end() {
    grip_.taken = false;
    if (std::abs(distance_) > turnsAfter * width_) {
        scene_.sounds->play(scene_.sounds->whooshSound);
        turnTo(std::clamp(page_ + (distance_ < 0 ? 1 : -1), 1, sheets.size()));
    }
    if (container->x != restOf(page_)) slideTo(page_);
}

void Pages::turnTo(int page) {
    if (page == page_) return;
    page_ = page;
    turned(page);
}

/** However far it is, only one page comes in: what was seen until now waits beside it. */
void Pages::slideTo(int page) {
    // From page 2 to 7 at a width of 768: seen is 2 and beside 6. Sheet 2 moves to 3840 and the
    // container from -768 to -3840, so nothing shifts on the screen, and the slide covers one
    // width, to -4608. showPage() puts sheet 2 back at the end.
    const int seen = std::clamp(static_cast<int>(std::lround(1 - container->x / width_)), 1, sheets.size());
    const int beside = std::clamp(seen, page - 1, page + 1);
    sheets[seen]->x = -restOf(beside);
    container->x += restOf(beside) - restOf(seen);
    page_ = page;
    sheets[page]->visible = true;
    slide_.cancel();
    slide_ = tween(container, {.x = restOf(page)}, slides, [this] { showPage(); });
    for (int i = 1; i <= sheets.size(); ++i) dots->child(2 * i - 1)->alpha = i == page_ ? 1 : otherDots;
}

// showPage() also returns a sheet that an interrupted slideTo() had put beside another.
void Pages::goTo(int page) {
    slide_.cancel();
    page_ = page;
    container->x = restOf(page);
    showPage();
}

/** Only what can be seen is drawn. */
void Pages::showPage() {
    for (int i = 1; i <= sheets.size(); ++i) {
        sheets[i]->x = -restOf(i);
        sheets[i]->visible = std::abs(container->x - restOf(i)) < width_;
        dots->child(2 * i - 1)->alpha = i == page_ ? 1 : otherDots;
    }
}
