// The event of the week as a rule: which one is held, what it is at the network's time, what it pays.
//
// An event that the player has entered is theirs until its reward is collected, whatever the server announces
// meanwhile; one that nobody entered makes room for the next.
#pragma once

#include "game/event_definition.h"
#include "game/game.h"

/** Testers play other events than players do: who changes sides begins anew. */
void leaveOtherEnvironment(Game& game);

/** The player has been in the factory of the event that is held. */
bool eventEntered(const Game& game);

/** The server announces an event; 0 when it has none. What nobody entered, or what was collected, makes room
    for it. */
void announceEvent(Game& game, int id);
/** The server has no such event any more. */
void dropEvent(Game& game);

/** Its colours are the floor's; all else of a definition counts from now on. */
void applyEventDefinition(Game& game, const EventDefinition& event);

/** Testers don't wait for a week: the event that has arrived begins in some seconds, and is soon over. Does
    nothing for players, nor do the next two. */
void hurryTestEvent(Game& game, Seconds networkNow);
/** Its factory has come far already, or is rich. */
void enterTestEvent(Game& game);
/** The week's own event may come again. */
void endTestEvent(Game& game);

/** What it is at this network time. */
EventState eventStateAt(const Game& game, Seconds networkNow);
/** The times that the definition tells become the event's. False when they are that already. */
bool adoptEventTimes(Game& game);

/** Gift boxes and bills: one step for every 20 levels of its factory. */
struct EventReward {
    int boxes = 0;  // of this step
    int bills = 0;
    int allBoxes = 0;  // of all steps so far
    int allBills = 0;
};
EventReward eventRewardStep(int level, bool upgradePending);

/** Pays a bill for twice the next earnings. False when there is none. */
bool doubleEventEarnings(Game& game);

/** Closes the event's books: bills are paid, its factory is empty. Answers how many gift boxes are due. */
int finishEvent(Game& game);

/** Where the player came from, if that factory is still open. */
int factoryBeforeEvent(const Game& game);
