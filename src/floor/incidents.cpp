/*
 * Covers the tables of a factory with bubble wrap or ice and frees them again. refresh() asks the
 * game which kind lies on the factory on screen and sends both blockers through show(), which
 * makes, enables or disables them. Whether anything is left to tap is read from
 * scene_.game.incidents. Every way to free the tables ends in finish(): nothing left in the
 * record, a sweep that was cut short, or a reward that has landed. The envelope goes its own way,
 * through checkResignedWorker().
 */
#include "floor/incidents.h"

#include "floor/boss.h"
#include "floor/bubble_wrap.h"
#include "floor/employee_board.h"
#include "floor/envelope.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/ice_block.h"
#include "floor/tab_switch.h"
#include "floor/worker.h"
#include "game/blockers.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/tabs.h"

Incidents::Incidents(Scene& scene) : View(scene.stage), scene_(scene) {}

// Defined here, where the blockers and the envelope are complete types: the header only declares
// them, and unique_ptr can't delete an incomplete type.
Incidents::~Incidents() = default;

void Incidents::refresh() {
    const int kind = coveredBy(scene_.game, scene_.game.currentFactory);
    show(bubbleWrap, Incident::bubbleWrap, kind == Incident::bubbleWrap);
    show(iceBlock, Incident::iceBlock, kind == Incident::iceBlock);
}

template <class Blocker>
void Incidents::show(std::unique_ptr<Blocker>& blocker, Incident::Kind kind, bool here) {
    // One that is finishing is ended by rewarded() or finishSweep(). Going on would destroy it
    // here in the middle of its finish.
    if (blocker && blocker->finishing()) return;
    if (!here) {
        if (blocker) blocker->disable();
        return;
    }
    // finish() resets the very pointer that `blocker` refers to, so nothing may use it afterwards.
    if (!anyLeft(scene_.game.incidents[kind])) return finish(kind);
    if (!blocker) blocker = std::make_unique<Blocker>(scene_);
    scene_.game.blockerIncidentShown = true;
    blocker->enable();
    scene_.floor->boss->wakeUp();
    scene_.floor->factorySwitch->changeFactoryTextures();
    scene_.floor->employeeBoard->updateEmployeeBoardVisibility();
    floorBlocked();
}

void Incidents::finishSweep() {
    if (bubbleWrap) bubbleWrap->finishSweep();
    if (iceBlock) iceBlock->finishSweep();
    // Asked only after both have been told to end their sweep, so that the answer counts what this
    // has changed.
    if (bubbleWrap && bubbleWrap->finishing()) finish(Incident::bubbleWrap);
    if (iceBlock && iceBlock->finishing()) finish(Incident::iceBlock);
}

void Incidents::rewarded(Incident::Kind kind) {
    scene_.sounds->play(scene_.sounds->levelUpSound);
    finish(kind);
    // Ice brings the player to the floor from whichever tab he is on; bubble wrap leaves him on
    // another tab.
    if (kind == Incident::iceBlock || scene_.game.selectedTab == floorTab)
        scene_.floor->tabSwitch->selectTab(floorTab);
}

/** All tables of its factory are free, however many bubbles or blocks were left. */
void Incidents::finish(Incident::Kind kind) {
    // Must be read before endIncident(), which ends the record that the answer comes from.
    const bool here = coveredBy(scene_.game, scene_.game.currentFactory) == kind;
    kind == Incident::bubbleWrap ? bubbleWrap.reset() : iceBlock.reset();
    endIncident(scene_.game, kind);
    scene_.saver->saveGame();
    if (kind == Incident::bubbleWrap) scene_.sounds->play(scene_.sounds->blingSound2);
    // The workers on the floor are those of the factory on screen, so they are left alone when the
    // incident was elsewhere. Tables count from 1.
    for (int slot = 1; here && slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.floor->workers[slot];
        if (!employed(worker.slot())) continue;
        worker.wakeUp();
        worker.release();
    }
    scene_.floor->factorySwitch->changeFactoryTextures();
    scene_.floor->employeeBoard->updateEmployeeBoardVisibility();
}

void Incidents::checkResignedWorker() {
    const int factory = scene_.game.incidents[Incident::resignation].activeFactory;
    const int slot = resignedSlot(scene_.game);
    if (factory == 0 || slot == 0) return envelope.reset();
    // The slot is given only when the envelope is made; later calls just show or hide it.
    if (!envelope) envelope = std::make_unique<Envelope>(scene_, slot);
    envelope->group->visible = factory == scene_.game.currentFactory;
}

void Incidents::clear() {
    if (iceBlock) iceBlock->disable();  // the tables come back
    // Not through finish(), which would end the incident in the game's records and save that.
    bubbleWrap.reset();
    iceBlock.reset();
    envelope.reset();
}
