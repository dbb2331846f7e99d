// A picture of the people who work here, to be sent to friends: all nine of a factory in two rows before
// their boss, or the postcard of somebody who has resigned, from far away. Every new one finds them in other
// places and in another mood.
#pragma once

#include <array>
#include <vector>

#include "floor/boss_figure.h"
#include "floor/figure.h"
#include "scene/placing.h"

struct Scene;

class Photograph {
  public:
    enum class Kind { group, postcard };

    /** Its middle is the group's. */
    Photograph(Scene& scene, const Ref<Group>& parent, Kind kind);

    Ref<Group> group;
    Ref<Box> frameShadow;
    Ref<Picture> frame;

    /** Another picture of the same people. */
    void pose();

  private:
    struct Person {
        Ref<Group> group;
        Figure figure;
        bool robot = false;
    };

    Point at(Point drawn) const;
    /** Of the boss: the others stand around him. */
    double chest() const;
    Ref<Sprite> add(const Ref<Group>& parent, const Frames& frames, const std::string& name, Point there,
                    double size = 1) const;

    void createFloor(double width, double height);
    void createBoss();
    void createPile();
    void createSouvenir();
    Person createPerson();
    void createStaff();
    void createTraveller();

    void poseBoss();
    void poseHand(const Ref<Sprite>& hand, double turn);
    static void lookAbout(Person& person);
    void lineUp();
    void placeTraveller();

    Scene& scene_;
    const Placing drawn_{scene_};
    const Kind kind_;
    int place_ = 0;  // where the postcard comes from

    BossFigure boss_{scene_};
    std::vector<Person> people_;
    Ref<Sprite> souvenir_;
    Ref<Picture> souvenirShadow_;
    std::vector<Point> souvenirPlaces_;
};
