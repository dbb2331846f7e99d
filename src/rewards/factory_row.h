// One factory in the list of all: how far it has come, how it fares, and what lies on its tables.
#pragma once

#include <list>
#include <memory>

#include "game/offline.h"
#include "scene/label.h"
#include "scene/lift.h"
#include "scene/placing.h"

class SleepZs;

class FactoryRow : public View {
  public:
    struct Place {
        double y, width, height;
    };
    FactoryRow(Scene& scene, const Ref<Group>& parent, int factory, const Place& place);
    ~FactoryRow() override;

    const int factory;
    const bool open;  // else nobody knows yet what will stand here
    Ref<Group> group;
    Ref<Sprite> icon;
    FactoryStatistics made;

    /** Its factory was opened meanwhile, or is free again: the row must be made anew. */
    bool outdated() const;
    /** Looks what is there now. */
    void refresh();
    /** How far it has risen, and what it makes there. */
    void showLevel();
    void hide();
    /** With a flash, and with what has happened to it. */
    void reveal();
    void showIncident();
    /** Everybody has been woken. */
    void wake();
    /** It is worth twice as much. */
    void showDoubled(double delay);
    /** The coins rise, and fly to the player's others. */
    void pay(double delay, Point counter, Act landed);

  private:
    Ref<Text> number(Point place, LetterSize size, double anchorX);
    Ref<Box> area(const Ref<Group>& parent, const stage::Bounds& edges, double corner, Colour colour);
    void createShelf(const Place& place);
    void createSite();
    void createLevel();
    void createSums();
    void colour(Colour shelf, Colour tile, Colour paper);
    void showTool();
    void showWorth();
    void showSleep();
    void pulseMark();

    Scene& scene_;
    const Placing drawn_{scene_};
    const double side_;  // from its middle to its edges
    Ref<Box> edge_;
    Ref<Box> face_;
    Ref<Box> tileEdge_;
    Ref<Box> tile_;
    Ref<Group> contents_;  // all that only an open factory has
    Ref<Box> paperEdge_;
    Ref<Box> paper_;
    Ref<Box> flash_;

    Ref<Sprite> bar_;
    Prop<Sprite> fill_;
    Ref<Sprite> frame_;
    Ref<Sprite> upgrade_;  // it waits for one
    Ref<Text> level_;
    Ref<Text> multiplier_;
    Ref<Sprite> tool_;
    Ref<Sprite> product_;
    Ref<Sprite> award_;  // a bonus job runs
    Ref<Text> amount_;
    Prop<Sprite> coin_;
    Prop<Text> worth_;
    std::list<Lift> flight_;  // both, while they fly before everything
    Ref<Object> mark_;
    std::unique_ptr<SleepZs> zs_;
};
