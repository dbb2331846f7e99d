// The 220 people who may work in a factory: their names and their eyes. How else they look is drawn from
// the same table, art/tables/people.tsv.
#pragma once

#include <string>

#include "game/list.h"

extern const List<std::string> workerNames;  // some stand on two lines

struct EyeType {
    int whiteForm = 1;  // 1 to 7: which eye whites are drawn
    // The pupils' colour, 0 to 1
    double r = 20 / 255.0;
    double g = 20 / 255.0;
    double b = 20 / 255.0;
};
extern const List<EyeType> workerEyeType;
