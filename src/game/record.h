// The save record: everything that a player must find again, as JSON text with short keys. Players'
// files and cloud copies depend on every key, so none is ever renamed or given another meaning.
//
// What is read may come from anywhere. A value of the wrong kind counts as missing, a number is brought
// into its range, and what doesn't fit together is put right: any accepted record can be played.
#pragma once

#include <optional>
#include <string>

#include "game/game.h"

/** The game as it is. Settles first what a record may not leave open. */
std::string writeRecord(Game& game, Seconds now);
/** The same with the date for the player to see. */
std::string writeCloudRecord(Game& game, Seconds now);
/** What a phone keeps that has never been played on. */
std::string writeFirstRecord(const Game& game, Seconds now);

/** Where a record comes from. A cloud copy brings no event factory: events are played on one phone. */
enum class Origin { file, cloud };

/** Makes `game` the one that was saved. Of what it was before, only the phone's own stays: see keepPhone.
    Answers false, with the game unchanged, when the text is no record of this version. */
bool readRecord(Game& game, const std::string& text, Seconds now, Origin origin = Origin::file);

/** Foreign: damaged, or of another version. Unplayed: nothing was ever earned in it. */
enum class RecordKind { foreign, unplayed, played };
struct Judgement {
    RecordKind kind = RecordKind::foreign;
    double harvests = 0;  // products; of two copies of a game the later one has more
};
Judgement judgeRecord(const std::string& text);

/** What a copy holds, for the player to compare; nothing when it is no record of this version. */
std::optional<CloudSaveParameters> summariseRecord(const std::string& text);
/** When the copy was made, also by a game of another version. */
std::string dateOfCopy(const std::string& text);
