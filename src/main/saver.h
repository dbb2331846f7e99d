// Keeps the game safe on the phone: a main file, written after everything that matters, and a backup that
// follows now and then. Whatever happens to the phone, the last finished save is there again.
//
// While a backup is on its way, ordinary saves wait for it, so that a purchase is followed by one write
// and not by ten. Nothing that waits is forgotten.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "device/cloud.h"
#include "device/documents.h"
#include "main/game.h"
#include "stage/clock.h"
#include "stage/timer.h"

class Saver {
  public:
    Saver(Game& game, device::Documents& documents, stage::Schedule& schedule, const stage::Clock& clock);

    // Each answers whether the game lies on the disk now. If not, it waits, or problem() tells what is wrong.

    /** After anything that must survive a restart. */
    bool saveGame();
    /** On suspend, on quit and after a purchase: never waits. */
    bool saveNow();
    /** Writes both files. Before the first harvest there is nothing worth it, unless forced. */
    bool backUp(bool force = false);

    /** Backs up after a while; a new call begins the wait anew. Saves go on waiting for `rest` after it. */
    void backUpAfter(std::int64_t milliseconds, std::int64_t rest = 0);

    /** At start. Answers whether there was a game to go on with; else `game` is as good as new. */
    bool loadGame();

    /** Hands the game to the player's account. Answers false when there is no such service (yet). */
    bool saveToCloud(device::Cloud& cloud, const std::string& description, device::Cloud::Answered answered);
    /** Takes over the copy that was read from there. `endEvent` is called if an event is being played. */
    bool loadFromCloud(const std::function<void()>& endEvent);

    const std::string& problem() const { return problem_; }

  private:
    struct File {
        const char* name;
        bool foreign = false;  // holds what this game can't read: moved aside before it is replaced
    };

    Seconds now() const { return static_cast<Seconds>(clock_.today()); }
    std::string read(File& file);
    bool write(File& file, const std::string& record);
    void endHold();

    Game& game_;
    device::Documents& documents_;
    const stage::Clock& clock_;
    stage::Timer backUpTimer_;
    bool waiting_ = false;  // a save was asked for meanwhile
    std::string problem_;
    File main_{"brontell.dat"};
    File backup_{"brontell2.dat"};
};
