// One look at the screen: every thing that is to be seen, with its place, what it lies over, and what a
// finger would touch.
//
// What moves by itself counts as one thing: the people at their tables with all that they hold, the boss,
// a runner. It must be there, and stand in its place; how it holds its hands doesn't matter. What flies by,
// and what the boss says just now, is no difference.
#pragma once

#include <iosfwd>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "scene/scene.h"

class Look {
  public:
    explicit Look(const Scene& scene);

    /** What a new game shows otherwise, a line for each thing. */
    std::string differences(const Look& fresh) const;

  private:
    struct Thing {
        std::string in;
        std::string what;
        stage::Bounds place;
        stage::Bounds area;  // that it covers
        bool operator==(const Thing& other) const;
    };
    /** Something that has a name here, with all that it holds. */
    struct Known {
        Ref<Object> object;
        std::string name;
    };

    std::string nameOf(const Ref<Object>& object) const;
    void see(const Ref<Object>& object, double alpha);
    std::string answer(const stage::Point& place) const;
    void feel();
    static void tell(std::ostream& to, const char* where, const std::vector<Thing>& things);
    /** Who is found in both looks, from the back to the front, with its number in the other one. */
    using Shared = std::vector<std::pair<const Thing*, std::size_t>>;
    static void tellOrder(std::ostream& to, const Shared& shared);
    void tellAnswers(std::ostream& to, const Look& fresh) const;
    bool answersNear(const std::pair<int, int>& place, const std::string& who) const;

    std::vector<Known> lively_;
    std::vector<Known> places_;
    stage::Bounds screen_;
    Ref<Group> root_;
    std::vector<Thing> things_;                           // from the back to the front
    std::map<std::pair<int, int>, std::string> answers_;  // by row and column
};
