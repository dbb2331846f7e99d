// Keeps the game safe on the phone: a main file, written after everything that matters, and a backup that
// follows now and then. Whatever happens to the phone, the last finished save is there again.
//
// The disk is slow, so saves are written beside the game while it goes on. While one is being written, or
// a backup is about to be, further saves wait and become one. Nothing that waits is forgotten, and what
// couldn't be written is tried again until it is. A file that can't be read is never written over.
#pragma once

#include <cstdint>
#include <future>
#include <optional>
#include <string>

#include "device/cloud.h"
#include "device/documents.h"
#include "game/game.h"
#include "game/record.h"
#include "stage/clock.h"
#include "stage/timer.h"

class Saver {
  public:
    Saver(Game& game, device::Documents& documents, stage::Schedule& schedule, const stage::Clock& clock);

    /** After anything that must survive a restart. */
    void saveGame();
    /** On suspend, on quit and after a purchase. Answers when the game lies on the disk, or that it can't. */
    bool saveNow();
    /** Like saveNow, when another game has taken the place of the saved one. */
    bool saveOther();
    /** Writes both files after a while; a new call begins the wait anew. Before the first harvest there is
        nothing worth a backup. Saves go on waiting for `rest` after it. */
    void backUpAfter(std::int64_t milliseconds, std::int64_t rest = 0);
    /** What went wrong with the last save, in words; empty when nothing did. */
    std::string problem();

    /** At start. Answers whether there was a game to go on with; else `game` is as good as new. */
    bool loadGame();

    /** Hands the game to the player's account; the answer holds what was handed over. False when there is no
        such service (yet). */
    bool saveToCloud(device::Cloud& cloud, const std::string& description, device::Cloud::Answered answered);
    /** The game that was read from there, for this phone to go on with; none if the copy is unusable. */
    std::optional<Game> gameFromCloud();

  private:
    struct File {
        const char* name;
        // Either way it is moved aside before it is replaced.
        bool foreign = false;   // holds what this game can't read
        bool unopened = false;  // may be whole, but couldn't be opened
    };
    struct Found {
        std::string record;
        Judgement judged;
    };

    Seconds now() const { return static_cast<Seconds>(clock_.today()); }
    std::error_code readPatiently(const std::string& name, std::string& text) const;
    Found read(File& file);
    void lookAside();
    std::string savedRecord();
    std::string freeName(const std::string& name) const;
    std::string write(File& file);
    void begin(bool withBackup);
    void tryAgainLater(bool withBackup);
    bool busy() const;
    void finish();
    void saveWhatWaits();

    Game& game_;
    device::Documents& documents_;
    const stage::Clock& clock_;
    File main_{"brontell.dat"};
    File backup_{"brontell2.dat"};
    stage::Timer turn_;     // saves wait while it runs
    bool waiting_ = false;  // a save was asked for meanwhile
    stage::Timer again_;    // looks whether the last save has worked
    std::string problem_;
    std::string record_;                // being written
    std::future<std::string> writing_;  // answers the problem; last, so that it ends before the rest goes
};
