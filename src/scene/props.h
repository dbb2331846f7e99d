// The stage's words, as the game's views use them.
#pragma once

#include "stage/view.h"

using stage::Bounds;
using stage::Box;
using stage::Clip;
using stage::Colour;
using stage::Ease;
using stage::Frames;
using stage::Goal;
using stage::Group;
using stage::Object;
using stage::Pace;
using stage::Picture;
using stage::Point;
using stage::Press;
using stage::Ref;
using stage::rgb;
using stage::SheetRef;
using stage::Sprite;
using stage::Text;
using stage::Touch;
using stage::Tween;
using stage::View;

/** Where a thing stands and how large it is while nothing happens to it; every pop, press and slide
    brings it back there. */
struct Rest {
    double x = 0;
    double y = 0;
    double scaleX = 1;
    double scaleY = 1;

    Rest() = default;
    explicit Rest(const Ref<Object>& object)
        : x(object->x), y(object->y), scaleX(object->scaleX), scaleY(object->scaleY) {}

    Goal place() const { return {.x = x, .y = y}; }
    Goal size() const { return {.scaleX = scaleX, .scaleY = scaleY}; }
    void restore(const Ref<Object>& object) const {
        object->place(x, y);
        object->scaleX = scaleX;
        object->scaleY = scaleY;
    }
};

/** A thing that others move and bring back: where it rests, and what moves it now. Who moves it next
    cancels that first. */
template <class Held>
struct Movable : Held {
    Rest rest;
    double upperY = 0;  // where it goes when it is raised or lowered, if it ever is
    double lowerY = 0;
    Tween anim;   // a press, a pop, a gesture
    Tween slide;  // with the floor under a swipe, or in and out with its tab

    Movable() = default;
    /** It rests where it stands. */
    Movable(const Held& held) : Held(held), rest(held) {}  // NOLINT: reads like the thing itself
    void settle() { rest = Rest(*this); }
};
template <class Kind>
using Prop = Movable<Ref<Kind>>;
