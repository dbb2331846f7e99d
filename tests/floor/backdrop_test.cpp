/*
 * Checks how the backdrop picks, places and recolours wall decorations and tints as the factory
 * changes. Each test starts from a floor already assembled by the fixture, then alters the shared
 * game state and calls the backdrop again. Changes to that state are followed by an explicit
 * setWallDecors or changeTheme before anything is compared.
 */
#include "floor/backdrop.h"
#include "floor/floor.h"

#include <algorithm>
#include <set>

#include "floor/floor_test.h"
#include "floor/order_board.h"

namespace {

class BackdropTest : public FloorTest {
  protected:
    BackdropTest() { scene.floor->assemble(); }
    Backdrop& backdrop() { return *scene.floor->backdrop; }
};

TEST_F(BackdropTest, hangsEachOfTheFourThingsOnce) {
    game.currentFactorySet = {7, 8, 13, 1, 2, eventFactorySet};
    backdrop().setWallDecors();
    for (int factory = 1; factory <= eventFactoryNumber; ++factory) {
        std::set<std::string> inside, outside, all;
        // Sets drop repeats, so with four entries a duplicate leaves one expected name missing.
        // Factory 1 has set 8 here, giving 8-1 to 8-4.
        for (const WallDecor& decor : backdrop().decors[factory]) {
            inside.insert(decor.decorType);
            outside.insert(decor.outsideDecorType);
        }
        for (int i = 1; i <= 4; ++i)
            all.insert(std::to_string(game.currentFactorySet[factory]) + "-" + std::to_string(i));
        EXPECT_EQ(inside, all);
        EXPECT_EQ(outside, all);
    }
    backdrop().changeTheme();
    // Index 2 relies on factory 2 being current at the start.
    EXPECT_EQ(backdrop().decorations[3]->name(), backdrop().decors[2][3].decorType);
    EXPECT_EQ(backdrop().decorations[3]->x, backdrop().decors[2][3].x);
}

TEST_F(BackdropTest, noBoardHidesHalfOfADecoration) {
    const auto board = scene.floor->orderBoard->texture->bounds();
    const double half = 30 * scene.layout.scaler;
    for (int factory = 1; factory <= eventFactoryNumber; ++factory) {
        for (const WallDecor& decor : backdrop().decors[factory]) {
            const double x =
                std::min(decor.x, scene.layout.screenW - decor.x);  // the other board is opposite
            // Strict bounds on both sides: a decoration straddling or just touching a board edge
            // fails.
            const bool hidden = x - half > board.xMin && x + half < board.xMax;
            EXPECT_TRUE(hidden || x + half < board.xMin || x - half > board.xMax) << factory << ": " << x;
        }
    }
}

TEST_F(BackdropTest, makesTheDecorationsAnewInTheirPlace) {
    const int count = backdrop().backgroundGroup->count();
    backdrop().setupDecorations();
    // Old decorations must leave the group on a rebuild, or the count would grow.
    EXPECT_EQ(backdrop().backgroundGroup->count(), count);
}

TEST_F(BackdropTest, wearsTheColoursOfItsSetOrOfWhatCoversIt) {
    const auto looks = [&](int set) {
        const Palette& colours = backdrop().palettes[set];
        return backdrop().floorRect->tint == colours.floor && backdrop().wall->tint == colours.wall;
    };
    EXPECT_TRUE(looks(2));
    game.incidents[Incident::iceBlock].activeFactory = 2;
    backdrop().changeTheme();
    EXPECT_TRUE(looks(6));
    // The incident stays on factory 2, so factory 3 must show its own palette.
    game.currentFactory = 3;
    backdrop().changeTheme();
    EXPECT_TRUE(looks(3));
}

}  // namespace
