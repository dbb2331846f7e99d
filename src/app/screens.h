// Every screen that can lie over the game: how long it waits for a player who is away, and what the back key
// does. Whoever adds one adds a row here; else it doesn't build.
#pragma once

#include <span>

#include "scene/overlays.h"

struct Scene;

/** A call comes while it is open. */
enum class Waits {
    never,      // a question for another time
    tillNews,   // until all factories tell what they made meanwhile
    forAnswer,  // it holds something of the player's, or takes care of itself
};

struct OpenScreen {
    Overlays::Screen place;
    Waits waits;
    void (*close)(Scene&);
    /** Null where it passes the key on. */
    void (*back)(Scene&);

    const Ref<Object>& group(const Scene& scene) const;
};

std::span<const OpenScreen> openScreens();

/** Closes what doesn't wait so long: when the player comes back, and when his event ends before his eyes. */
void closeScreens(Scene& scene, Waits least);
