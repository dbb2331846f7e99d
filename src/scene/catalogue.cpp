/*
 * Loads the picture sheets and files their rows by name in the lists that the scene draws from.
 * The constructor first adds the fixed sheets that suit the device, then runs the setups for title
 * bars, workers, tools, products and boss. Each of these empties or replaces its lists before
 * filling them, so it can run again when the game's state has changed. The setups for workers,
 * products and boss end with addEventSprites(), since emptying a list also drops the event's rows.
 * prepareFactory() changes no list; it looks up rows and has the stage prepare their sheets.
 */
#include "scene/catalogue.h"

#include <algorithm>
#include <string>

#include "game/game.h"
#include "scene/scene.h"
#include "text/drawn_words.h"

namespace {

// The values overlap: a sheet for phone goes to short and tall ones alike, while shortPhone and
// tallPhone each pick one of the two. A list may therefore mix general sheets with special ones.
enum class On { all, tablet, phone, shortPhone, tallPhone };

struct Entry {
    // A pointer to a member, not to a list: the table can be constexpr, and the constructor
    // applies it to the catalogue being built.
    Frames Catalogue::*list;
    const char* file;
    On device = On::all;
};

// What never changes. Sheets of one list are joined.
constexpr Entry entries[] = {
    {&Catalogue::eyes, "graphics/brontell_eyes1_11.png"},
    {&Catalogue::mouths, "graphics/brontell_mouths_03.png"},
    {&Catalogue::workbenches, "graphics/brontell_tables1_08.png"},
    {&Catalogue::workbenches, "graphics/brontell_tables2_01.png"},
    {&Catalogue::progressBall, "graphics/factory_progress_ball_04.png"},
    {&Catalogue::shopTools, "graphics/brontell_tools_shop_03.png"},

    {&Catalogue::bossBodies, "graphics/brontell_boss_body_14.png"},
    {&Catalogue::bossEyes, "graphics/brontell_boss_eyes_04.png"},
    {&Catalogue::bossToys, "graphics/brontell_boss_toys_08.png"},
    {&Catalogue::bossToys, "graphics/brontell_boss_toys2_01.png"},
    {&Catalogue::bossDesks, "graphics/brontell_boss_table_05.png"},
    {&Catalogue::handFlames, "graphics/brontell_fire_tiles_01.png"},

    {&Catalogue::powerUps, "graphics/brontell_powerups_20.png"},
    {&Catalogue::powerUps, "graphics/brontell_powerups2_02.png"},
    {&Catalogue::upgradeIcons, "graphics/brontell_icons2_08.png"},
    {&Catalogue::upgradeIcons, "graphics2/brontell_icons4_19.png"},
    {&Catalogue::upgradeIcons, "graphics/brontell_icons3_41.png"},
    {&Catalogue::powerUpIcons, "graphics/brontell_icons_38.png"},
    {&Catalogue::smallIcons, "graphics/brontell_small_icons_28.png"},
    {&Catalogue::smallIcons, "graphics/brontell_small_icons2_09.png"},
    {&Catalogue::smallIcons, "graphics2/brontell_small_icons3_04.png"},
    {&Catalogue::billPiles, "graphics/brontell_shop_money_02.png"},
    {&Catalogue::wings, "graphics/brontell_wing1_04.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies_medium_12.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies2_medium_10.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies3_medium_05.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies4_medium_04.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies5_medium_02.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies6_medium_01.png"},
    {&Catalogue::mediumTrophies, "graphics/brontell_trophies7_medium_01.png"},
    {&Catalogue::smallTables, "graphics/brontell_tables_small_01.png"},
    {&Catalogue::tutorialHand, "graphics/brontell_tutorial_hand_03.png"},
    {&Catalogue::finger, "graphics/brontell_finger_02.png"},
    {&Catalogue::boxingGlove, "graphics2/brontell_boxing_gloves_02.png"},

    {&Catalogue::navigationButtons, "graphics/brontell_buttons1_ipad_09.png", On::tablet},
    {&Catalogue::navigationButtons, "graphics/brontell_buttons1_iphone_09.png", On::phone},
    {&Catalogue::smallNavigationButtons, "graphics/brontell_buttons2_ipad_11.png", On::tablet},
    {&Catalogue::smallNavigationButtons, "graphics/brontell_buttons2_iphone_11.png", On::phone},
    {&Catalogue::checkMarkButtons, "graphics/brontell_checkmark_button_01.png"},
    {&Catalogue::shopButtons, "graphics/brontell_shop_buttons_ipad_09.png"},
    {&Catalogue::collectButtons, "graphics/brontell_collect_buttons_ipad_04.png", On::tablet},
    {&Catalogue::collectButtons, "graphics/brontell_collect_buttons2_ipad_03.png", On::tablet},
    {&Catalogue::collectButtons, "graphics/brontell_collect_buttons_iphone_03.png", On::phone},
    {&Catalogue::collectButtons, "graphics/brontell_collect_buttons2_iphone_03.png", On::phone},
    {&Catalogue::bigButtons, "graphics/brontell_bigbuttons1_01.png"},
    {&Catalogue::bigButtons, "graphics/brontell_bigbuttons2_03.png"},
    {&Catalogue::menuTopButtons, "graphics2/brontell_event_buttons_ipad_04.png", On::tablet},
    {&Catalogue::menuTopButtons, "graphics2/brontell_event_buttons_iphone_04.png", On::phone},
    {&Catalogue::menuIcons, "graphics/brontell_menu_buttons_28.png"},
    {&Catalogue::menuIcons, "graphics/brontell_menu_buttons2_27_A.png"},
    {&Catalogue::menuIcons, "graphics/brontell_menu_buttons2_27_B.png"},
    {&Catalogue::addWorkerButtons, "graphics/brontell_add_worker_buttons_05.png"},
    {&Catalogue::workerUpgradeButtons, "graphics/brontell_upgrade_worker_button_12.png"},
    {&Catalogue::podium, "graphics/brontell_podium_05.png"},

    {&Catalogue::statusBar, "graphics/brontell_top_bar_04.png", On::tablet},
    {&Catalogue::statusBar, "graphics2/brontell_top_bar_events_ipad_02.png", On::tablet},
    {&Catalogue::statusBar, "graphics/brontell_top_bar_iphone_04.png", On::phone},
    {&Catalogue::statusBar, "graphics2/brontell_top_bar_events_iphone_02.png", On::phone},
    {&Catalogue::progressBar, "graphics/brontell_progress_bar_12.png", On::tablet},
    {&Catalogue::progressBar, "graphics/brontell_progress_bar_iphone_12.png", On::phone},
    {&Catalogue::smallProgressBar, "graphics/brontell_progress_bar_small_05.png"},
    {&Catalogue::progressMeter, "graphics/brontell_meter1_02.png"},
    {&Catalogue::smallProgressMeter, "graphics/brontell_meter2_07.png"},
    {&Catalogue::smallLevelBar, "graphics/brontell_meter2_small_02.png"},
    {&Catalogue::orderBoard, "graphics/brontell_board1_10.png"},
    {&Catalogue::orderBoard, "graphics/brontell_board2_01.png"},
    {&Catalogue::productBg, "graphics/brontell_product_bg_09.png"},
    {&Catalogue::clipBoards, "graphics/brontell_clipboard1_ipad_06.png", On::tablet},
    {&Catalogue::clipBoards, "graphics/brontell_clipboard2_ipad_06.png", On::tablet},
    {&Catalogue::clipBoards, "graphics/brontell_clipboard1_iphone4_06.png", On::shortPhone},
    {&Catalogue::clipBoards, "graphics/brontell_clipboard2_iphone4_06.png", On::shortPhone},
    {&Catalogue::clipBoards, "graphics/brontell_clipboard1_iphone5_06.png", On::tallPhone},
    {&Catalogue::clipBoards, "graphics/brontell_clipboard2_iphone5_06.png", On::tallPhone},
    {&Catalogue::tv, "graphics/brontell_tv_06.png"},
    {&Catalogue::gymEntry, "graphics2/brontell_gym_entry_04.png"},
    {&Catalogue::wallDecorations, "graphics/brontell_wall_decor_04.png"},
    {&Catalogue::wallDecorations, "graphics/brontell_wall_decor_factory7_02.png"},
    {&Catalogue::wallDecorations, "graphics/brontell_wall_decor_factory8_01.png"},
    {&Catalogue::wallDecorations, "graphics/brontell_wall_decor_factory9_01.png"},
    {&Catalogue::wallDecorations, "graphics2/brontell_wall_decor_factory10_01.png"},
    {&Catalogue::wallDecorations, "graphics2/brontell_wall_decor_factory11_01.png"},
    {&Catalogue::wallDecorations, "graphics2/brontell_wall_decor_factory12_01.png"},
    {&Catalogue::wallDecorations, "graphics2/brontell_wall_decor_factory13_01.png"},
};

// Rows that move, and the milliseconds of one run.
constexpr struct {
    // The row has to come from a sheet in the table above, because the constructor goes through
    // this table second and passes over names it can't find.
    Frames Catalogue::*list;
    const char* name;
    double time;
} moving[] = {
    {&Catalogue::bossToys, "anim", 1400},
    {&Catalogue::bossToys, "candleanim", 400},
    {&Catalogue::handFlames, "anim", 300},
    {&Catalogue::upgradeIcons, "offerstaranim", 2000},
    {&Catalogue::upgradeIcons, "offerstar2anim", 2000},
    {&Catalogue::tutorialHand, "anim", 400},
    {&Catalogue::finger, "anim", 1200},
};

constexpr const char* bodyFiles[] = {
    "graphics/brontell_bodies1_05.png", "graphics/brontell_bodies2_08.png",
    "graphics/brontell_bodies3_13.png", "graphics/brontell_bodies4_06.png",
    "graphics/brontell_bodies5_04.png", "graphics/brontell_bodies6_05.png",
    "graphics/brontell_bodies7_02.png", "graphics/brontell_bodies8_04.png",
    "graphics/brontell_bodies9_02.png", "graphics/brontell_uniforms_01.png",
};
constexpr const char* headFiles[] = {
    "graphics/brontell_heads1_05.png", "graphics/brontell_heads2_08.png", "graphics/brontell_heads3_13.png",
    "graphics/brontell_heads4_06.png", "graphics/brontell_heads5_05.png", "graphics/brontell_heads6_05.png",
    "graphics/brontell_heads7_02.png", "graphics/brontell_heads8_04.png", "graphics/brontell_heads9_02.png",
};
// Either of these two goes through the same loop in setupWorkers(), which tells heads from bodies
// by how the row's name ends.
constexpr const char* robots = "graphics/brontell_robots1_11.png";
constexpr const char* goldenRobots = "graphics2/brontell_robots1_golden_01.png";

// What a factory shows by its set.
constexpr struct SetFiles {
    // The key for filesOf(), which searches for it and doesn't count entries: there is no set 6,
    // so set 7 stands sixth in the table.
    int set;
    const char* products;
    const char* materials;
    const char* hands;
    // Both sheets of faces are read one after the other for the same boss, and their rows end up
    // side by side in bossFaces.
    const char* faces;
    const char* moreFaces;
} setFiles[] = {
    {1, "graphics/brontell_products1_07.png", "graphics/brontell_materials1_cut_07.png",
     "graphics/brontell_boss1_hands_01.png", "graphics2/brontell_boss1_heads1_01.png",
     "graphics2/brontell_boss1_heads2_01.png"},
    {2, "graphics/brontell_products2_07.png", "graphics/brontell_materials2_cut_07.png",
     "graphics/brontell_boss2_hands_01.png", "graphics2/brontell_boss2_heads1_01.png",
     "graphics2/brontell_boss2_heads2_01.png"},
    {3, "graphics/brontell_products3_09.png", "graphics/brontell_materials3_cut_09.png",
     "graphics/brontell_boss3_hands_01.png", "graphics2/brontell_boss3_heads1_01.png",
     "graphics2/brontell_boss3_heads2_01.png"},
    {4, "graphics/brontell_products4_09.png", "graphics/brontell_materials4_cut_09.png",
     "graphics/brontell_boss4_hands_01.png", "graphics2/brontell_boss4_heads1_01.png",
     "graphics2/brontell_boss4_heads2_01.png"},
    {5, "graphics/brontell_products5_08_android.png", "graphics/brontell_materials5_cut_08.png",
     "graphics/brontell_boss5_hands_01.png", "graphics2/brontell_boss5_heads1_01.png",
     "graphics2/brontell_boss5_heads2_01.png"},
    {7, "graphics/brontell_products7_03.png", "graphics/brontell_materials7_cut_03.png",
     "graphics/brontell_boss7_hands_01.png", "graphics2/brontell_boss7_heads1_01.png",
     "graphics2/brontell_boss7_heads2_01.png"},
    {8, "graphics/brontell_products8_04.png", "graphics/brontell_materials8_cut_04.png",
     "graphics/brontell_boss8_hands_01.png", "graphics2/brontell_boss8_heads1_01.png",
     "graphics2/brontell_boss8_heads2_01.png"},
    {9, "graphics/brontell_products9_05.png", "graphics/brontell_materials9_cut_05.png",
     "graphics/brontell_boss9_hands_01.png", "graphics2/brontell_boss9_heads1_01.png",
     "graphics2/brontell_boss9_heads2_01.png"},
    {10, "graphics/brontell_products10_03.png", "graphics/brontell_materials10_cut_03.png",
     "graphics/brontell_boss10_hands_01.png", "graphics2/brontell_boss10_heads1_01.png",
     "graphics2/brontell_boss10_heads2_01.png"},
    {11, "graphics/brontell_products11_04.png", "graphics/brontell_materials11_cut_04.png",
     "graphics/brontell_boss11_hands_02.png", "graphics2/brontell_boss11_heads1_01.png",
     "graphics2/brontell_boss11_heads2_01.png"},
    {12, "graphics/brontell_products12_01.png", "graphics/brontell_materials12_cut_01.png",
     "graphics/brontell_boss12_hands_01.png", "graphics2/brontell_boss12_heads1_01.png",
     "graphics2/brontell_boss12_heads2_01.png"},
    {13, "graphics/brontell_products13_02.png", "graphics/brontell_materials13_cut_01.png",
     "graphics/brontell_boss13_hands_01.png", "graphics2/brontell_boss13_heads1_01.png",
     "graphics2/brontell_boss13_heads2_01.png"},
};
constexpr int fruitSet = 5;  // Apple phones show one of its products differently
constexpr const char* appleFruitProducts = "graphics/brontell_products5_08.png";

// Tools by how much they multiply; whatever is better than these is made by a master.
constexpr struct {
    // Compared for equality and not as a lower limit: 7 and 10 have sheets of their own, but 8 and
    // 9 in between get the master's tools, as 12 does.
    double multiplier;
    const char* file;
} toolFiles[] = {
    {1, "graphics/brontell_tools_04.png"},
    {2, "graphics/brontell_tools_golden_04.png"},
    {3, "graphics/brontell_tools_jade_02.png"},
    {4, "graphics/brontell_tools_diamond_07.png"},
    {5, "graphics/brontell_tools_dragon_glass_03.png"},
    {6, "graphics/brontell_adamantium_tools_04.png"},
    {7, "graphics/brontell_laser_tools_03.png"},
    {10, "graphics/brontell_tools_ludicrous_02.png"},
};
constexpr const char* masterTools = "graphics/brontell_tools_master_02.png";

// What lies where on the two sheets of an event.
struct EventRow {
    Frames Catalogue::*list;
    const char* name;
    // The number of the frame on its sheet, counted from 1 as in addCounted().
    int first;
};
// The names follow the way prepareFactory() asks: faces go by the factory's position, here 6,
// hands and wall decorations by its set, here 14. One frame may serve two lists, as 44 does for
// "14-uniform" and for the power-up "14-1".
constexpr EventRow eventRows[] = {
    {&Catalogue::upgradeIcons, "boss14", 41},  {&Catalogue::upgradeIcons, "14", 42},
    {&Catalogue::upgradeIcons, "14-big", 43},  {&Catalogue::bodies, "14-uniform", 44},
    {&Catalogue::powerUps, "14-1", 44},        {&Catalogue::powerUps, "14-2", 45},
    {&Catalogue::powerUps, "14-4", 46},        {&Catalogue::bossToys, "eventtoy", 45},
    {&Catalogue::wallDecorations, "14-1", 47}, {&Catalogue::wallDecorations, "14-2", 48},
    {&Catalogue::wallDecorations, "14-3", 49}, {&Catalogue::wallDecorations, "14-4", 50},
    {&Catalogue::bossHands, "14-1", 53},       {&Catalogue::bossHands, "14-2", 54},
    {&Catalogue::bossHands, "14-4", 55},       {&Catalogue::bossFaces, "6-straight", 57},
    {&Catalogue::bossFaces, "6-angry", 58},    {&Catalogue::bossFaces, "6-worry", 59},
    {&Catalogue::bossFaces, "6-happy", 60},    {&Catalogue::bossFaces, "6-unhappy", 61},
    {&Catalogue::bossFaces, "6-rage", 62},     {&Catalogue::bossFaces, "6-sleep", 63},
    {&Catalogue::bossFaces, "6-nose", 64},
};
// These numbers count on the large sheet, so frame 1 is the boss's body here, while on the small
// sheet it is the first product. The ending "big" keeps the names apart from those of the small
// power-ups.
constexpr EventRow largeEventRows[] = {
    {&Catalogue::bossBodies, "14-body", 1},
    {&Catalogue::powerUps, "14-1big", 2},
    {&Catalogue::powerUps, "14-2big", 3},
    {&Catalogue::powerUps, "14-4big", 4},
};
// Product 1 has its material here and the others follow in order, so product 3 finds its own at 21
// + 3 - 1 = 23.
constexpr int eventMaterials = 21;  // the products are before them
constexpr int eventRobot = 51;      // its head, then its body
constexpr int goldenEventRobot = 64;

bool isFor(On device, const Layout& layout) {
    switch (device) {
        case On::tablet:
            return layout.iPad;
        case On::phone:
            return !layout.iPad;
        case On::shortPhone:
            // The tablet is ruled out first, so a layout with both flags set counts as a tablet
            // and gets neither of the phone shapes.
            return !layout.iPad && layout.iPhone4;
        case On::tallPhone:
            return !layout.iPad && !layout.iPhone4;
        default:
            return true;
    }
}

const SetFiles& filesOf(int set) {
    // find() returns the end of the table for a set without an entry, such as 6. That must not be
    // dereferenced, so the first entry, set 1, stands in.
    const auto* found = std::ranges::find(setFiles, set, &SetFiles::set);
    return found == std::end(setFiles) ? setFiles[0] : *found;
}

/** All frames of a sheet, counted on from what other sheets of the list hold. */
void addCounted(Frames& list, const SheetRef& sheet, int before) {
    // Each frame becomes a row of its own, named by its running number: with 20 before it, frame 1
    // is called "21".
    for (int i = 1; i <= sheet->count; ++i)
        list.add({.name = std::to_string(before + i), .sheet = sheet, .first = i});
}

}  // namespace

// Only builds the file name, without looking whether there is such a file: level 3 gives
// "graphics/brontell_floor3_01.png".
std::string floorTiles(int upgradeLevel) {
    return "graphics/brontell_floor" + std::to_string(upgradeLevel) + "_01.png";
}

Catalogue::Catalogue(Scene& scene) : scene_(scene) {
    // The sheets have to be in their lists before the next loop, which searches them for the rows
    // that move.
    for (const Entry& entry : entries)
        if (isFor(entry.device, scene.layout)) (this->*entry.list).add(scene.stage.sheet(entry.file));
    for (const auto& [list, name, time] : moving) {
        if (const stage::Row* row = (this->*list).find(name)) {
            // find() gives a pointer to a constant row, so the time is set on a copy, which is
            // then added under the same name.
            stage::Row timed = *row;
            timed.time = time;
            (this->*list).add(timed);
        }
    }
    // From here on everything depends on the state of the game, and each of these setups can be
    // repeated by itself without loading the fixed lists again.
    setupTitleBars();
    setupWorkers();
    setupToolSprites();
    setupProductSprites();
    setupBossSprites();
}

void Catalogue::setupTitleBars() {
    const DrawnWords& drawn = drawnWords(scene_.game.locale);
    // The sheet depends on the language as well as on the device. The list is replaced as a whole,
    // so no title of another language stays behind.
    titleBars = Frames(scene_.stage.sheet(scene_.layout.iPad ? drawn.tabletTitles : drawn.phoneTitles));
}

void Catalogue::setupWorkers() {
    // All four are emptied together, or a second call would pile the rows up, and plain and golden
    // robots would stand in the same lists.
    bodies = heads = hands = feet = {};
    for (const char* file : bodyFiles) bodies.add(scene_.stage.sheet(file));
    for (const char* file : headFiles) heads.add(scene_.stage.sheet(file));
    // The last sheet of this loop and of the next is the same one: it holds the robots' hands and
    // legs together and goes into both lists whole.
    for (const char* file : {"graphics/brontell_hands1_06.png", "graphics/brontell_hands2_14.png",
                             "graphics2/brontell_robot_hands_and_legs_01.png"})
        hands.add(scene_.stage.sheet(file));
    for (const char* file : {"graphics/brontell_legs1_06.png", "graphics/brontell_legs2_14.png",
                             "graphics2/brontell_robot_hands_and_legs_01.png"})
        feet.add(scene_.stage.sheet(file));

    // One sheet holds the bodies of all robots, "7-robot", and their heads, "7-robothead".
    const SheetRef sheet = scene_.stage.sheet(scene_.game.goldenRobotMultiplier > 1 ? goldenRobots : robots);
    // Its length is also what is cut from the name below, so the test and the cut can't drift
    // apart.
    constexpr std::string_view head = "head";
    for (const auto& [name, first, count] : sheet->names) {
        const bool isHead = name.ends_with(head);
        // Head and body get the same name, each in its own list: "7-robothead" is filed in heads
        // as "7-robot", beside the "7-robot" in bodies. One worker type is then enough to find
        // both, as prepareFactory() does.
        const std::string robot = isHead ? name.substr(0, name.size() - head.size()) : name;
        (isHead ? heads : bodies).add({.name = robot, .sheet = sheet, .first = first});
    }
    // bodies and heads were emptied above, and with them the event's uniform and robot.
    addEventSprites();
}

void Catalogue::setupEventSprites(const SheetRef& small, const SheetRef& large) {
    // Both sheets are kept, not just read, because every later setup of workers, products or boss
    // has to put the event's rows back from them.
    eventPictures_ = small;
    largeEventPictures_ = large;
    addEventSprites();
}

void Catalogue::addEventSprites() {
    // Until setupEventSprites() has brought both sheets there is nothing to add. With only one of
    // them nothing is added either, so the rows of the two sheets come together.
    if (!eventPictures_ || !largeEventPictures_) return;
    for (const auto& [list, name, first] : eventRows)
        (this->*list).add({.name = name, .sheet = eventPictures_, .first = first});
    for (const auto& [list, name, first] : largeEventRows)
        (this->*list).add({.name = name, .sheet = largeEventPictures_, .first = first});
    for (int product = 1; product <= productsPerFactory; ++product) {
        // The event counts as one more factory after the last of the round. If a round had 5
        // factories with 10 products each, its products would be "51" to "60", clear of the
        // numbers that setupProductSprites() gives.
        const std::string name = std::to_string(factoriesPerRound * productsPerFactory + product);
        products.add({.name = name, .sheet = eventPictures_, .first = product});
        // Product and material share a name but not a frame: for product 1 these are frames 1 and
        // 21.
        materials.add({.name = name, .sheet = eventPictures_, .first = eventMaterials + product - 1});
    }
    // The event has a multiplier of its own, apart from the one that chooses the sheet in
    // setupWorkers(). Its golden robot is only another place on the same sheet.
    const int robot = scene_.game.eventData.eventGoldenRobotMultiplier > 1 ? goldenEventRobot : eventRobot;
    heads.add({.name = "14-robot", .sheet = eventPictures_, .first = robot});
    // The body lies right behind the head: the plain robot has its head at 51 and its body at 52.
    bodies.add({.name = "14-robot", .sheet = eventPictures_, .first = robot + 1});
}

void Catalogue::setupToolSprites() {
    // The master's tools are the answer when no entry matches, so the list isn't left without a
    // sheet, whatever the multiplier is.
    const char* file = masterTools;
    for (const auto& [multiplier, ofMetal] : toolFiles)
        if (scene_.game.goldToolsMultiplier == multiplier) file = ofMetal;
    // A new list takes the place of the old one. No event row goes into tools, so
    // addEventSprites() isn't called here as it is in the setups around it.
    tools = Frames(scene_.stage.sheet(file));
}

void Catalogue::setupProductSprites() {
    // Both lists are filled by the same loop under the same numbers, so they are emptied together
    // too.
    products = materials = {};
    for (int position = 1; position <= factoriesPerRound; ++position) {
        // A position is the factory's place in the round, a set is what it looks like, and the
        // game says which set stands where. File names come from the set, row names from the
        // position, so the numbers of a factory's products stay the same when its set changes.
        const SetFiles& files = filesOf(scene_.game.currentFactorySet[position]);
        const bool apple = files.set == fruitSet && scene_.game.isApple;
        // With 10 products per factory, position 1 starts after 0 and position 2 after 10, so its
        // first product is "11". A sheet must not hold more frames than productsPerFactory, or its
        // last names would run into those of the next position.
        const int before = (position - 1) * productsPerFactory;
        // Only the products have a second version for Apple devices; the materials come from the
        // set's entry in either case.
        addCounted(products, scene_.stage.sheet(apple ? appleFruitProducts : files.products), before);
        addCounted(materials, scene_.stage.sheet(files.materials), before);
    }
    addEventSprites();
}

void Catalogue::setupBossSprites() {
    // Emptied for all positions at once, since the loop below fills the lists for the whole round
    // and not for a single factory.
    bossFaces = bossHands = {};
    for (int position = 1; position <= factoriesPerRound; ++position) {
        const SetFiles& files = filesOf(scene_.game.currentFactorySet[position]);
        for (const char* file : {files.faces, files.moreFaces}) {
            const SheetRef sheet = scene_.stage.sheet(file);
            // The position goes before the mood because the sheets of all bosses share one list:
            // "angry" from the sheets of position 3 becomes "3-angry".
            for (const auto& [mood, first, count] : sheet->names)
                bossFaces.add(
                    {.name = std::to_string(position) + "-" + mood, .sheet = sheet, .first = first});
        }
        // All rage with the red hand of the first.
        const SheetRef sheet = scene_.stage.sheet(files.hands);
        // Unlike the faces, hands keep the names from their sheet, without a position.
        // prepareFactory() accordingly looks for them by set.
        for (const auto& [name, first, count] : sheet->names)
            if (name != "red" || position == 1) bossHands.add({.name = name, .sheet = sheet, .first = first});
    }
    addEventSprites();
}

void Catalogue::prepareFactory(int factory) const {
    // Both arrays below are indexed with this number, so anything outside the round, 0 included,
    // has to be turned away first.
    if (factory < 1 || factory > factoriesPerRound) return;
    const Factory& record = scene_.game.factory[factory];
    const std::string position = std::to_string(factory);
    const std::string set = std::to_string(scene_.game.currentFactorySet[factory]);
    // The first product stands for all of the factory: its row leads to the sheet, and the sheet
    // is what gets prepared.
    const std::string product = std::to_string((factory - 1) * productsPerFactory + 1);
    const auto prepare = [this](const Frames& list, const std::string& name) {
        // A name that isn't in the list is passed over, so a set without a decoration of that name
        // does no harm here.
        if (const auto* row = list.find(name)) scene_.stage.prepare(row->sheet);
    };
    prepare(products, product);
    prepare(materials, product);
    // Faces are asked for by position, the hands and decorations below by set. For a factory at
    // position 2 with set 7 that means "2-straight" but "7-1".
    prepare(bossFaces, position + "-straight");
    prepare(bossFaces, position + "-unhappy");
    prepare(bossHands, set + "-1");
    prepare(wallDecorations, set + "-1");
    // Workers of the same type lead to the same rows; nothing is collected beforehand to skip such
    // repeats.
    for (const WorkerStats& worker : record.workerStats) {
        const std::string type = std::to_string(worker.workerType);
        for (const Frames* part : {&heads, &bodies, &hands}) prepare(*part, type);
    }
    // Floor tiles belong to none of the lists, so their sheet is fetched by file name, from the
    // upgrade level of this factory.
    scene_.stage.prepare(scene_.stage.sheet(floorTiles(record.factoryUpgradeLevel)));
}
