/*
 * Holds the workers' names and builds the table of their eyes, once, at program start. Everybody
 * begins with the defaults of EyeType, then the types listed as special are overwritten.
 */
#include "game/people.h"

#include "game/game.h"

const List<std::string> workerNames{
#include "worker_names.inc"  // written by the build from art/tables/people.tsv
};

namespace {

struct SpecialEyes {
    int whiteForm;
    int r, g, b;
    List<int> types;
};

}  // namespace

const List<EyeType> workerEyeType = [] {
    const List<SpecialEyes> special{
        {3, 20, 20, 20, {29, 32, 33, 49, 53, 54, 55, 70, 85, 91, 99, 125, 132, 154, 156}},
        {4, 255, 255, 255, {94, 170, 181, 208}},
        {4, 255, 20, 20, {38, 161, 163, 164, 173, 175, 206}},
        {4, 255, 230, 0, {162, 174, 179}},
        {4, 80, 240, 0, {166, 167, 168, 169}},
        {4, 80, 180, 80, {138}},
        {4, 120, 120, 120, {151}},
        {5, 20, 20, 20, {133, 134, 140}},
        {6, 20, 20, 20, {137}},
        {7, 20, 20, 20, {155}},
    };
    List<EyeType> eyes = List<EyeType>::of(numberOfWorkerTypes);
    // The types are places in the list, so they must lie within 1 and numberOfWorkerTypes. Colours
    // are written as 0 to 255 and stored as shares, so 255 becomes 1.
    for (const SpecialEyes& row : special)
        for (int type : row.types) eyes[type] = {row.whiteForm, row.r / 255.0, row.g / 255.0, row.b / 255.0};
    return eyes;
}();
