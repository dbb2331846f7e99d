/*
 * Builds what the event's dialogs share: the headline, the placed and scaled parts, and buttons
 * that exclude one another through actionStarted_. Next to it stands the display of the factory's
 * level, in two steps: eventLevelLook() reads the game and decides on the look, and
 * EventLevel::show() only draws it. A look can thus be shown again at any time without building
 * the sprites anew.
 */
#include "events/event_panel.h"

#include <algorithm>

#include "game/economy.h"
#include "game/level_bar.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "text/drawn_words.h"

namespace {

constexpr double headlineWidth = 512;
constexpr double headlineHeight = 96;
constexpr double pressTime = 150;

// The level bar. The sign lies up and left on the factory while it calls, else down and right.
constexpr const char* barSheet = "graphics/brontell_progress_bar_12.png";
constexpr double numberUp = 1;
constexpr Point lightningAside{-34, -30};
constexpr Point checkAside{30, 26};
constexpr double markSize = 0.7;
// An empty bar keeps this sliver, so its scale never becomes zero.
constexpr double emptyBar = 0.0001;

}  // namespace

EventPanel::EventPanel(Scene& scene, const PanelLook& look, double headlineY, const Ref<Group>& layer)
    : Panel(scene, look, layer),
      scene_(scene),
      held_(scene.game),
      headline_(panel->picture(drawnWords(scene.game.locale).event, headlineWidth, headlineHeight)) {
    put(headline_, {0, headlineY});
}

Ref<Sprite> EventPanel::icon(const Ref<Group>& parent, const Frames& frames, std::string_view name, Point at,
                             double size) const {
    const auto made = parent->sprite(frames, name);
    put(made, at, size);
    return made;
}

// The width is fitted last, when the letters are written and can be measured.
Label EventPanel::words(const Ref<Group>& parent, std::string_view key, Point at, double width) const {
    const Label made(scene_, parent, LetterSize::middle, key);
    write(made, at);
    fit(made, width);
    return made;
}

Ref<Text> EventPanel::number(const Ref<Group>& parent, Point at, Colour tint) const {
    const auto made = letters(scene_, parent, LetterSize::middle);
    write(made, at);
    made->tint = tint;
    return made;
}

Ref<Sprite> EventPanel::wideKey(const Ref<Group>& parent) const {
    const auto key = parent->sprite(scene_.sheets->collectButtons, "blue");
    key->scaleX = scene_.layout.collectbuttonScaler;
    key->scaleY = scene_.layout.scalerY;
    return key;
}

// Only ever shrinks. At a scaler of 1 and a width of 200, letters 250 wide get 0.8, while letters
// 100 wide stay at 1. The 1.0 below the line guards against letters without width.
void EventPanel::fit(const Ref<Object>& letters, double width) const {
    letters->scale(std::min(1.0, width * scene_.layout.scaler / std::max(1.0, letters->width())));
}

// An empty mayPress allows the press. It is kept as a function and asked at the time of a press,
// so the answer follows the game.
void EventPanel::press(const Ref<Object>& part, std::function<bool()> mayPress, std::function<void()> act) {
    Press how{.time = pressTime, .ease = Ease::outQuad};
    how.ready = [this, mayPress = std::move(mayPress)] {
        return ready() && !actionStarted_ && (!mayPress || mayPress());
    };
    // From here until the button has sprung back, ready refuses every button made by press().
    how.decided = [this] {
        actionStarted_ = true;
        scene_.sounds->click();
    };
    button(part, std::move(how), [this, act = std::move(act)] {
        // Cleared before act(), which comes last: nothing of the panel is used after it, so act()
        // may be what closes the dialog.
        actionStarted_ = false;
        act();
    });
}

EventLevel::EventLevel(Scene& scene, const Ref<Group>& parent, Point factory, Point bar, double barSize) {
    const Layout& l = scene.layout;
    // Turns drawing units into screen units, with a scale of its own for each direction.
    const auto at = [&l](Point place) { return Point{place.x * l.scaler, place.y * l.scalerY}; };
    const auto add = [&](const Frames& frames, std::string_view name, Point place, double size) {
        const auto sprite = parent->sprite(frames, name);
        sprite->place(at(place).x, at(place).y);
        sprite->scaleX = size * l.scaler;
        sprite->scaleY = size * l.scalerY;
        return sprite;
    };
    add(scene.sheets->upgradeIcons, std::to_string(eventFactorySet) + "-big", factory, 1);
    lightning_ = at({factory.x + lightningAside.x, factory.y + lightningAside.y});
    check_ = at({factory.x + checkAside.x, factory.y + checkAside.y});
    mark_ = add(scene.sheets->powerUpIcons, "lightning", factory, markSize);

    const Frames pieces(scene.stage.sheet(barSheet));
    add(pieces, "background", bar, barSize);
    fill_ = add(pieces, "yellow", bar, barSize);
    // The bar is held by its left end, so that it fills to the right. Moving it by half its drawn
    // width keeps it in its frame: 200 wide at a scale of 0.7 moves by 70.
    fill_->anchorX = 0;
    fill_->x -= fill_->width() * fill_->scaleX / 2;
    // Taken while the bar is full; show() measures each share against this scale, not against the
    // last one shown.
    whole_ = Rest(fill_);
    add(pieces, "foreground", bar, barSize);
    level_ = letters(scene, parent, LetterSize::middle);
    level_->place(at(bar).x, at(bar).y - numberUp * l.scalerY);
}

void EventLevel::show(const Look& look) {
    level_->set(look.level);
    fill_->show(look.fill);
    // A share of 0.25 gives a quarter of the full scale, and 1.3 is held at 1.
    fill_->scaleX = whole_.scaleX * std::clamp(look.share, emptyBar, 1.0);
    const std::string_view mark = look.mark;
    mark_->visible = !mark.empty();
    mark_->show(mark);
    const Point place = mark == "check" ? check_ : lightning_;
    mark_->place(place.x, place.y);
}

EventLevel::Look eventLevelLook(const Game& game) {
    const Factory& factory = game.factory[eventFactoryNumber];
    // At the highest level a required upgrade means the end: check and green. Below it the same
    // flag gives the lightning on a yellow bar, and without it there is no mark.
    const bool last = factory.factoryLevel >= maxFactoryLevel;
    EventLevel::Look look{.level = factory.factoryLevel, .share = levelShare(game, eventFactoryNumber)};
    if (factory.upgradeRequired) look.mark = last ? "check" : "lightning";
    if (factory.upgradeRequired && last) look.fill = "green";
    return look;
}
