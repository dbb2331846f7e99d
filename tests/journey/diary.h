// What somebody has reached in the game, and when: on which day, and after how much play. Events are called
// "factory 2 open", "factory 1 full", "factory 3 level 10", "factory 5 robots" or "trophy 1"; after a trophy
// the factories are those of "round 2".
#pragma once

#include <iosfwd>
#include <string>
#include <vector>

#include "game/game.h"

class Diary {
  public:
    struct When {
        int day = 0;  // 1 is the first
        double minutes = 0;
    };

    /** Notes what is new. */
    void look(const Game& game, const When& now);
    bool has(const std::string& event) const;
    /** After how many minutes of play it happened; endless when it didn't. */
    double minutesTo(const std::string& event) const;

    /** Tells at once what is new since it last did. */
    void tell(std::ostream& out);

  private:
    struct Entry {
        std::string event;
        When when;
    };
    void note(const std::string& event);
    void lookAt(const Factory& factory, const std::string& name);

    std::vector<Entry> entries_;
    std::size_t told_ = 0;  // of them
    When now_;
};
