// The factory itself: its floor and its wall in the colours of its set, and four things that hang on
// the wall. Better factories have richer floors. The edge below the tabs has a cover of its own.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "game/list.h"
#include "scene/props.h"

struct Scene;

/** The colours of a factory set. */
struct Palette {
    Colour back;  // behind the floor
    Colour floor;
    Colour wall;
};

/** One of the four things on a factory's wall. */
struct WallDecor {
    std::string decorType;         // its frame: the set and 1 to 4, "7-3"
    std::string outsideDecorType;  // another one, where people wait to be hired
    double x = 0;
    double y = 0;  // below the notch
    double size = 1;
};

class Backdrop : public View {
  public:
    explicit Backdrop(Scene& scene);

    Ref<Box> bgRect;
    Ref<Group> floorGroup;  // takes the taps on the floor
    Ref<Box> floorRect;
    Ref<Group> backgroundGroup;
    Ref<Box> wall;
    std::array<Prop<Sprite>, 5> decorations;  // counted from 1
    /** What comes and goes before the wall, on whatever tab. Who makes it adds it. */
    std::vector<Ref<Object>> boards;

    /** By factory, then from 1 to 4. They stay as they are until the sets change. */
    List<List<WallDecor>> decors;
    /** By set. 6 is ice; 14 is the event factory's, which may bring its own. */
    List<Palette> palettes;

    /** Draws anew what hangs on the walls of all factories. */
    void setWallDecors();
    void setupDecorations();
    /** Colours, floor tiles and decorations of the current factory. */
    void changeTheme();
    /** Hides what would peep out behind a board. */
    void clearWall();
    /** While its people leave, the hall takes on the look of another factory, whatever becomes of this one
        meanwhile. Once they have left, it's the current factory's again. */
    void turnInto(int factory, double time);
    void endTurn();

  private:
    void createLowestEdge();
    void createWall();
    void createFloor();
    void hang(WallDecor& decor, Point hook) const;
    void put(Prop<Sprite>& decoration, const WallDecor& decor) const;
    Palette coloursOf(int factory) const;

    Scene& scene_;
    Ref<Group> nextHall_;  // over this one, until it is seen
};
