/*
 * Looks up pictures by name in a Catalogue and checks on which sheet and at which frame each is
 * found. Lists run over several sheets, and which sheets are used depends on the game: its factory
 * sets, purchases and language. These are set before the catalogue is built, or the matching setup
 * method is called again.
 */
#include "scene/catalogue.h"

#include "floor/floor_test.h"

namespace {

class CatalogueTest : public FloorTest {
  protected:
    // The assertion leaves only this helper, so a missing name is never dereferenced and the
    // calling test goes on with its next line. The trace adds the name to each failure.
    void expect(const Frames& list, const char* name, const char* file, int frame) {
        SCOPED_TRACE(name);
        const auto* row = list.find(name);
        ASSERT_TRUE(row);
        EXPECT_EQ(row->sheet->path, file);
        EXPECT_EQ(row->first, frame);
    }
};

TEST_F(CatalogueTest, findsFramesOverManySheets) {
    const Catalogue sheets(scene);
    expect(sheets.bodies, "25", "graphics/brontell_bodies1_05.png", 25);
    // Frames start again on each sheet: 25 is the last body checked on the first sheet, and 26 is
    // frame 1 of the second.
    expect(sheets.bodies, "26", "graphics/brontell_bodies2_08.png", 1);
    expect(sheets.heads, "220", "graphics/brontell_heads9_02.png", 20);
    expect(sheets.hands, "141", "graphics/brontell_hands2_14.png", 1);
    expect(sheets.feet, "robotfootgold", "graphics2/brontell_robot_hands_and_legs_01.png", 4);
    expect(sheets.eyes, "eyewhiteclosed-7", "graphics/brontell_eyes1_11.png", 32);
    expect(sheets.workbenches, "11", "graphics/brontell_tables2_01.png", 1);
    expect(sheets.powerUps, "13-3", "graphics/brontell_powerups_20.png", 3);
    // Neighbouring names may lie on different sheets: 13-3 and 13-4 are both frame 3, but not of
    // the same file.
    expect(sheets.powerUps, "13-4", "graphics/brontell_powerups2_02.png", 3);
    expect(sheets.powerUps, "12-4", "graphics/brontell_powerups_20.png", 34);
    expect(sheets.upgradeIcons, "unknown", "graphics/brontell_icons2_08.png", 25);
    expect(sheets.mediumTrophies, "30", "graphics/brontell_trophies2_medium_10.png", 14);
    expect(sheets.mediumTrophies, "31", "graphics/brontell_trophies3_medium_05.png", 1);
    expect(sheets.mediumTrophies, "unknown", "graphics/brontell_trophies2_medium_10.png", 16);
    expect(sheets.wallDecorations, "5-4", "graphics/brontell_wall_decor_04.png", 20);
    expect(sheets.wallDecorations, "7-1", "graphics/brontell_wall_decor_factory7_02.png", 1);
    EXPECT_EQ(sheets.bossToys.find("anim")->time, 1400);
    EXPECT_EQ(sheets.progressBall.find("1")->count, 42);
}

TEST_F(CatalogueTest, dressesFactoriesByTheirSets) {
    // Has to come before the catalogue, which reads it when built. The place in the list is the
    // factory, the number its set: boss face "3-happy" comes from the boss 11 sheet, because 11
    // stands third. Boss hands such as "11-4" are named by the set itself.
    game.currentFactorySet = {9, 5, 11, 2, 13, eventFactorySet};
    const Catalogue sheets(scene);
    expect(sheets.products, "47", "graphics/brontell_products11_04.png", 7);
    expect(sheets.products, "21", "graphics/brontell_products5_08_android.png", 1);
    expect(sheets.materials, "100", "graphics/brontell_materials13_cut_01.png", 20);
    expect(sheets.bossFaces, "3-happy", "graphics2/brontell_boss11_heads1_01.png", 4);
    expect(sheets.bossFaces, "1-nose", "graphics2/brontell_boss9_heads2_01.png", 4);
    expect(sheets.bossHands, "11-4", "graphics/brontell_boss11_hands_02.png", 3);
    expect(sheets.bossHands, "red", "graphics/brontell_boss9_hands_01.png", 4);
}

TEST_F(CatalogueTest, showsWhatWasBought) {
    Catalogue sheets(scene);
    expect(sheets.heads, "8-robot", "graphics/brontell_robots1_11.png", 19);
    expect(sheets.bodies, "8-robot", "graphics/brontell_robots1_11.png", 7);
    game.goldenRobotMultiplier = 2;
    // The catalogue already exists, so it must be told to look at the purchase. The frame stays 19
    // and only the sheet changes.
    sheets.setupWorkers();
    expect(sheets.heads, "8-robot", "graphics2/brontell_robots1_golden_01.png", 19);

    for (const auto& [multiplier, file] : {std::pair{1, "graphics/brontell_tools_04.png"},
                                           {7, "graphics/brontell_laser_tools_03.png"},
                                           {10, "graphics/brontell_tools_ludicrous_02.png"},
                                           {15, "graphics/brontell_tools_master_02.png"}}) {
        // Each multiplier stands for one look of the tools. The same frame 11 is expected on all
        // four sheets, so they must be laid out alike there.
        game.goldToolsMultiplier = multiplier;
        sheets.setupToolSprites();
        expect(sheets.tools, "11", file, 11);
    }
}

TEST_F(CatalogueTest, speaksThePlayersLanguage) {
    game.locale = "ZH-HANT";
    // The temporary catalogue lives until the end of this statement, long enough for the check.
    // The locale is in capitals, the folder in small letters.
    expect(Catalogue(scene).titleBars, "bank",
           "texts-zh-hant/brontell_menu_titlebars_china_traditional_iphone_05.png", 6);
    game.locale = "DE";
    // Without sheets of its own, this language gets the common ones.
    expect(Catalogue(scene).titleBars, "bank", "graphics/brontell_menu_titlebars_iphone_10.png", 6);
}

}  // namespace
