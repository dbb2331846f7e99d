// Where a player can be: what may lie over the floor, the other tabs, the event's factory and the gym.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "scene/scene.h"

/** What he sees now. */
std::vector<std::string> whereabouts(const Scene& scene);
/** What lies over the floor now, by its name. */
std::map<std::string, Ref<Object>> openScreens(const Scene& scene);
/** Nothing lies over the floor. */
bool floorClear(const Scene& scene);

/** Where he has been: who never leaves the floor finds nothing. */
class Travels {
  public:
    void look(const Scene& scene);
    const std::map<std::string, int>& visits() const { return visits_; }

  private:
    std::map<std::string, int> visits_;
};
