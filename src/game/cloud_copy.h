// The copy of the game in the player's account: when it is to be made anew, and when it must stay as it is.
#pragma once

#include "game/game.h"

/** By what the account knows it. */
const char* cloudCopyName(const Game& game);

/** Only for players who use it, or have something to lose. */
bool worthACloudCopy(const Game& game);
/** On another day, or after three hours; and only where they are signed in. */
bool cloudCopyOld(const Game& game, Seconds now);
/** It was looked at: may it be replaced unasked? One that is ahead in anything never is, however old it is;
    but where it lacks something that was bought, one trophy more outweighs all its levels.
    One of another game, which this one has overtaken, gives way only after it was found untouched for weeks:
    nobody plays that game any more, and who began anew would never have a copy of his. */
bool cloudCopyGivesWay(Game& game, const CloudSaveParameters& copy, Seconds now);
/** An event is played on one phone: after another game came from the account, it begins anew, with nothing of
    what was earned in it elsewhere. Its employee of the day is gone, too; the time that was paid for waits for
    somebody else. */
void beginEventAnew(Game& game, Seconds now);

/** The copy is in the account. */
void noteCloudCopy(Game& game, Seconds now);
