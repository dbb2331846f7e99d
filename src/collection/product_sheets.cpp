/*
 * Builds the sets of pictures for the things: a set of small ones for each page, and one large set
 * of all. Both name a frame by the thing's number, so a picture is found the same way in either.
 * The scene gives the sheets and tells the platform, on which the picture of thing 84 depends.
 */
#include "collection/product_sheets.h"

#include <string>

#include "game/discoveries.h"
#include "scene/scene.h"

namespace {

// By page. What a factory of a round makes lies where the floor has it.
constexpr const char* smallFiles[] = {
    "graphics/brontell_products1_07.png",   "graphics/brontell_products2_07.png",
    "graphics/brontell_products3_09.png",   "graphics/brontell_products4_09.png",
    "graphics/brontell_products5_08.png",   "graphics/brontell_products7_03.png",
    "graphics/brontell_products8_04.png",   "graphics/brontell_products9_05.png",
    "graphics/brontell_products10_03.png",  "graphics/brontell_products11_04.png",
    "graphics/brontell_products6_06.png",   "graphics/brontell_products12_01.png",
    "graphics/brontell_products13_02.png",  "graphics2/brontell_products14_01.png",
    "graphics2/brontell_products15_01.png", "graphics2/brontell_products16_01.png",
    "graphics2/brontell_products17_01.png", "graphics2/brontell_products18_01.png",
    "graphics2/brontell_products19_01.png", "graphics2/brontell_products20_01.png",
    "graphics2/brontell_products21_02.png", "graphics2/brontell_products22_02.png",
};
constexpr const char* largeFiles[] = {
    "graphics2/brontell_products_all1_2x_01.png", "graphics2/brontell_products_ALL2_2x_01.png",
    "graphics2/brontell_products_ALL3_2x_02.png", "graphics2/brontell_products_ALL4_2x_03.png",
    "graphics2/brontell_products_ALL5_2x_01.png", "graphics2/brontell_products_ALL6_2x_02.png",
    "graphics2/brontell_products_ALL7_04.png",
};

// Apple phones show one thing of the tea house differently.
constexpr int fruitPage = 5;
constexpr const char* otherFruitFile = "graphics/brontell_products5_08_android.png";
constexpr const char* fruit = "84";

}  // namespace

// Pages count from 1 to 22, the length of the table. Page 2 gets the names 21 to 40 from places 1
// to 20 of its sheet.
Frames smallProducts(const Scene& scene, int page) {
    const bool other = page == fruitPage && !scene.game.isApple;
    const SheetRef sheet = scene.stage.sheet(other ? otherFruitFile : smallFiles[page - 1]);
    Frames frames;
    for (int place = 1; place <= productsPerPage; ++place)
        frames.add(
            {.name = std::to_string((page - 1) * productsPerPage + place), .sheet = sheet, .first = place});
    return frames;
}

Frames largeProducts(const Scene& scene) {
    Frames frames;
    // The order of the table matters where a name stands on two sheets. On Apple phones the first
    // 84 found stays and later ones are skipped; elsewhere each 84 is handed to the set.
    for (const char* file : largeFiles) {
        const SheetRef sheet = scene.stage.sheet(file);
        for (const auto& [name, first, count] : sheet->names)
            if (!(name == fruit && scene.game.isApple && frames.find(fruit)))
                frames.add({.name = name, .sheet = sheet, .first = first});
    }
    return frames;
}
