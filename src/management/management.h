// The workers' tab: nine cards, one for each table. Here people are hired and trained, become robots and get
// medals, and the factory gets larger tables.
//
// All that a card, the podium or the panel shows follows from the state: whoever changed something calls
// refresh(). Only what can be paid is looked after without being asked.
#pragma once

#include <memory>

#include "game/list.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class WorkerCard;
class Podium;
class MedalPanel;
class RecruitScreen;
class CameraTutorial;

class Management : public View {
  public:
    explicit Management(Scene& scene);
    ~Management() override;
    /** Makes the tab, once the floor stands. */
    void open();

    /** Somebody was hired, became a robot or got a medal: tasks and achievements may be done. */
    stage::Signal<> progressed;
    /** The first one whom a new player hires. */
    stage::Signal<> firstHired;

    Ref<Group> group;
    Prop<Group> cardGroup;  // moves with the floor under a swipe
    List<std::unique_ptr<WorkerCard>> cards;
    std::unique_ptr<Podium> podium;
    std::unique_ptr<MedalPanel> medalPanel;
    std::unique_ptr<RecruitScreen> recruitScreen;
    std::unique_ptr<CameraTutorial> cameraTutorial;  // while it is shown

    /** The player looks at it, from another tab or after a photograph. */
    void show();
    /** Shows everything as it stands in the state now. */
    void refresh();
    /** The line of those who want a job is out of sight. Whoever was hired for the slot sits at his table
       from now on, and his card drops in; 0 for nobody. */
    void recruited(int slot);
    /** After the workers' sheets changed. */
    void updateSprites();

    /** There are too few coins for it. */
    void complain();
    /** The better he was, the higher it sounds. Many at once are thinned out. */
    void playTraining(int level);
    /** A press that may be followed by others; sleepers have a right to know. */
    void pressed();
    /** Dips as if it had been pressed. */
    void dip(Prop<Group>& part, double time);
    /** Who hasn't taken a photo yet is shown the camera, once everybody has his table. */
    void offerPhoto();
    /** Ends the hint at the camera, whichever way the player went on. */
    void endCameraTutorial();

  private:
    void makeCards();
    void showPayable();
    bool shown() const { return group->visible; }
    void tabSelected(int tab);
    void hide();
    void leaveFactory();
    void talk();
    void greetFirst();
    void photoTaken();

    Scene& scene_;
    bool tutorialReported_ = false;
    int trainingSounds_ = 0;  // of the last moments
};
