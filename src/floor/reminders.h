// Tells the player who is away that the factory waits, and brings every countdown up to date.
#pragma once

#include <string>
#include <vector>

#include "game/game.h"
#include "scene/props.h"

struct Scene;

/** What the phone will say, and when: seconds from now, and the text's key. */
struct Note {
    Seconds in = 0;
    std::string text;

    bool operator==(const Note&) const = default;
};

/** Six notes within a month, mostly of the gift that waits, and one for a factory that is being built. */
std::vector<Note> notesFor(const Game& game, Seconds now);

class Reminders : public View {
  public:
    explicit Reminders(Scene& scene);

    /** Sets them all anew, counted from now; takes them back if the player wants none. */
    void enableNotification();
    /** So that they are right at once, not only with the next second. What has run out ends. */
    void updateTimeCounters();

  private:
    Scene& scene_;
};
