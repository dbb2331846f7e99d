// How each of the eleven tools is held and swung: where it waits, from where it strikes, where it meets
// the material, and how the hand lies on it.
//
// Places are in drawn pixels and grow with the art.
#pragma once

#include "stage/tween.h"

/** How a tool is swung. Each stroke has two halves, down to the material and back up. */
enum class Swing {
    hammer = 1,  // a quick hit, a slow way back
    saw,         // to and fro
    chop,        // a slow way up, a quick hit, and the tool turns with it
    stir,        // turns where it is
};

struct ToolPose {
    stage::Point rest;    // seen from the worker
    stage::Point raised;  // seen from its rest: the stroke begins here
    stage::Point hit;     // and ends here, on the material
    stage::Ease ease;     // of the way back, and of the hit unless that is quick
    Swing swing;
    bool mirrored;
    bool upsideDown;
    double rotation;     // degrees, when it is raised
    double hitRotation;  // and when it hits, if it turns
    stage::Point hand;   // seen from the tool
};

/** A tool that nobody knows is held like a chisel. */
const ToolPose& poseOf(int tool);
constexpr int chisel = 4;

struct HalfStroke {
    bool strikes;  // towards the material; else back
    stage::Ease ease;
    double time;  // milliseconds
    bool wavers;  // lands a little beside its mark, for each worker another way
};

/** The next half: `phase` is 1 or 2. `haste` changes the way back by a few milliseconds, so that nine
    workers don't hammer in step. */
HalfStroke halfStroke(const ToolPose& pose, int phase, double strokeTime, double haste);
