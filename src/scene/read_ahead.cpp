/*
 * Makes the sheets in the order told, then prepares them from last to first; the caller gets them
 * in the order told.
 */
#include "scene/read_ahead.h"

#include <algorithm>

#include "scene/catalogue.h"
#include "scene/scene.h"

std::vector<SheetRef> readAhead(stage::Stage& stage, std::initializer_list<const char*> pictures) {
    std::vector<SheetRef> sheets;
    for (const char* picture : pictures) sheets.push_back(stage.sheet(picture));
    std::for_each(sheets.rbegin(), sheets.rend(), [&](const SheetRef& sheet) { stage.prepare(sheet); });
    return sheets;
}

void readTitleBars(const Scene& scene) {
    // Counts on the title bars having at least one row, and prepares only the first row's sheet.
    scene.stage.prepare(scene.sheets->titleBars.rows().front().sheet);
}
