/*
 * Keeps one button's look, place and presses in step with the game. updateVisibility() gets an
 * EventKey from the game's state and copies it to the picture, the tick, the words and the
 * countdown, while updateLocation() moves the whole group between three parents. A press takes two
 * steps: the first takes a Hold, the second lets it go and sends `pressed`. Both ask answers()
 * afresh, because the game can change between them.
 */
#include "menu/event_button.h"

#include <utility>

#include "game/boosts.h"
#include "game/game.h"
#include "game/menu_keys.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

constexpr Point wordsPlace{32, 0};
constexpr double wordsSize = 0.6;
constexpr double wordsSizeTablet = 0.7;
constexpr double wordsWidth = 130;
constexpr Point hourglass{46, -5};  // from the button's left end
constexpr double tickSize = 1.2;    // it covers the hourglass
constexpr double timeAside = 0.1;   // as a share of the button's width
constexpr double timeUp = 3;

}  // namespace

EventButton::EventButton(Scene& scene, const Ref<Group>& home)
    : View(scene.stage), group(own(home->group())), scene_(scene), home_(home) {
    const Layout& l = scene.layout;
    group->place(l.screenW / 2, scene.statusBar->bg->y);
    group->visible = false;
    face_ = group->sprite(scene.sheets->menuTopButtons, "eventoff");
    face_->scaleX = l.collectbuttonScaler;
    face_->scaleY = l.scalerY;
    words_ = Label(scene, group, LetterSize::middle);
    words_->place(wordsPlace.x * l.scaler, wordsPlace.y);
    tick_ = drawn_.sprite(group, scene.sheets->powerUpIcons, "check", {}, tickSize);
    // The hourglass is measured from the left end, but x counts from the picture's middle, so half
    // the width comes off: at a width of 200 the tick stands at 46 - 100 = -54, times the scale.
    tick_->place((hourglass.x - face_->width() / 2) * face_->scaleX, hourglass.y * face_->scaleY);
    scene.counters[Countdown::event] = std::make_unique<TimeCounter>(
        scene, group, Countdown::event, timeAside * face_->width() * face_->scaleX, -timeUp * l.scalerY);
    // Hidden until updateVisibility() finds a time to count.
    scene.counter(Countdown::event).hide();
    button(group,
           {.time = 150,
            .ease = Ease::outQuad,
            .guard = [this] { return answers(); },
            .decided =
                [this] {
                    if (!answers()) return;  // another finger was quicker
                    leads_.emplace(scene_.game);
                    scene_.sounds->click();
                }},
           [this] {
               if (!leads_) return;
               // The hold goes before answers() is asked, so it is released even when the press
               // comes to nothing.
               leads_.reset();
               if (answers()) pressed();  // else something has opened meanwhile
           });
}

/** It lies over the dialog that it opens, and shuts it again; unless that shows the result. */
bool EventButton::answers() const {
    const bool shuts = scene_.overlays.eventDialog->visible && !eventOver(scene_.game) &&
                       !scene_.overlays.open({&Overlays::eventDialog});
    return shuts || scene_.game.uiActive;
}

void EventButton::write(const char* key) {
    words_->visible = key != nullptr;
    if (!key) return;
    const Layout& l = scene_.layout;
    words_.set(scene_.texts[key]);
    words_.fit(wordsWidth * l.scaler, l.iPad ? wordsSizeTablet : wordsSize);
}

void EventButton::updateVisibility() {
    // When one of these holds, the button takes a default key. An empty answer from eventKey is
    // something else: everything then stays as it was.
    const bool covered = inGym(scene_.game) || powerUpRuns(scene_.game) || scene_.overlays.settings->visible;
    const auto look = covered ? EventKey{} : eventKey(scene_.game);
    if (!look) return;
    group->visible = look->shown;
    face_->show(look->lit ? "eventon" : "eventoff");
    tick_->visible = look->done;
    write(look->words);
    if (look->time == EventKey::none)
        scene_.counter(Countdown::event).hide();
    else
        scene_.counter(Countdown::event).show();
    if (look->shown) group->toFront();
}

void EventButton::updateLocation() {
    const Overlays& over = scene_.overlays;
    // To insert the group is to move it to another parent. In the menu's own group it would vanish
    // with the menu, so during the event it stands in the status bar.
    const bool explained = scene_.game.selectedTab == menuTab && over.eventGuide->visible;
    if (explained || over.eventDialog->visible)
        scene_.layers.pointedAt->insert(group);
    else
        (inEvent(scene_.game) ? scene_.statusBar->group : home_)->insert(group);
}
