/*
 * Tells where in the game the player is, by asking the scene about three tables: screens among the
 * overlays, dialogs that belong to other parts, and places or states of the game itself.
 * openScreens() and floorClear() serve the monkey, which must know what covers the floor;
 * whereabouts() joins all three tables for its diary and for Travels, which counts over a whole
 * test what has been seen.
 */
#include "travels.h"

#include <algorithm>

#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/game.h"
#include "game/standing.h"
#include "gym/gym.h"
#include "gym/training_dialog.h"
#include "gym/visit.h"
#include "menu/menu.h"
#include "menu/rate_dialog.h"
#include "menu/reminder_question.h"
#include "menu/terms_dialog.h"
#include "office/office.h"
#include "office/office_screen.h"
#include "scene/tabs.h"

namespace {

struct Screen {
    const char* name;
    // A pointer to a member, so that one constant table serves whichever scene is running.
    Ref<Object> Overlays::*overlay;
};
// The names are keys for openScreens() and for the visits, so they must differ from each other and
// from those in the tables below.
constexpr Screen screens[] = {
    {"recruits", &Overlays::recruitScreen},
    {"medals", &Overlays::medalDialog},
    {"camera's tutorial", &Overlays::cameraTutorial},
    {"coin rain", &Overlays::coinRainDialog},
    {"bill shop", &Overlays::popUpBillShop},
    {"event's dialog", &Overlays::eventDialog},
    {"event's earnings", &Overlays::eventEarnings},
    {"event's guide", &Overlays::eventGuide},
    {"draw of the day", &Overlays::dailyDraw},
    {"settings", &Overlays::settings},
    {"tasks", &Overlays::tasks},
    {"collection", &Overlays::collection},
    {"office", &Overlays::bank},
    {"new round's question", &Overlays::resetDialog},
    {"earnings", &Overlays::collectDialog},
    {"present", &Overlays::giftDialog},
    {"special offer", &Overlays::specialOffer},
    {"bonus of the day", &Overlays::dailyBank},
    {"photo", &Overlays::shareDialog},
    {"goodbye", &Overlays::quitDialog},
    {"title", &Overlays::loadingScreen},
};

using There = bool (*)(const Scene& scene);
struct Place {
    const char* name;
    There there;
};
// These have no overlay of their own. Several exist just while they are needed, so each test asks
// for the owner before it looks inside.
constexpr Place dialogs[] = {
    {"employee's dialog",
     [](const Scene& scene) {
         return scene.floor->employeeBoard && scene.floor->employeeBoard->dialogShown();
     }},
    {"training's dialog", [](const Scene& scene) { return scene.gym->visit && scene.gym->visit->dialog; }},
    {"poster", [](const Scene& scene) { return scene.office->screen && scene.office->screen->showsJobs(); }},
    {"shelves",
     [](const Scene& scene) { return scene.office->screen && scene.office->screen->showsTrophies(); }},
    {"cloud", [](const Scene& scene) { return scene.cloud->dialog != nullptr; }},
    {"rating", [](const Scene& scene) { return scene.menu->rateDialog != nullptr; }},
    {"reminders", [](const Scene& scene) { return scene.menu->reminderQuestion != nullptr; }},
    {"terms", [](const Scene& scene) { return scene.menu->termsDialog && scene.menu->termsDialog->shown(); }},
};
// States that leave the floor usable or are judged elsewhere: floorClear() passes over this table,
// and onFloor() asks for the tab, the gym and the choice of an employee itself.
constexpr Place places[] = {
    {"workers", [](const Scene& scene) { return scene.game.selectedTab == workersTab; }},
    {"shop", [](const Scene& scene) { return scene.game.selectedTab == shopTab; }},
    {"menu", [](const Scene& scene) { return scene.game.selectedTab == menuTab; }},
    {"event's factory", [](const Scene& scene) { return scene.game.currentFactory == eventFactoryNumber; }},
    {"gym", [](const Scene& scene) { return inGym(scene.game); }},
    {"choice of an employee", [](const Scene& scene) { return scene.game.selectionMode; }},
    {"covered tables",
     [](const Scene& scene) { return scene.game.incidents[Incident::bubbleWrap].activeFactory != 0; }},
    {"ice", [](const Scene& scene) { return scene.game.incidents[Incident::iceBlock].activeFactory != 0; }},
    {"resignation",
     [](const Scene& scene) { return scene.game.incidents[Incident::resignation].activeFactory != 0; }},
    {"training", [](const Scene& scene) { return scene.game.gymData.state == GymState::active; }},
    {"bonus job", [](const Scene& scene) { return scene.game.bonusJobAvailableStatus == 2; }},
};

}  // namespace

bool floorClear(const Scene& scene) {
    return openScreens(scene).empty() &&
           std::ranges::none_of(dialogs, [&](const auto& one) { return one.there(scene); });
}

// The references are handed out with the names, so that a caller can compare a screen with the
// parents of a thing, as the back key's check does.
std::map<std::string, Ref<Object>> openScreens(const Scene& scene) {
    std::map<std::string, Ref<Object>> found;
    for (const auto& [name, overlay] : screens)
        if ((scene.overlays.*overlay)->shown()) found.emplace(name, scene.overlays.*overlay);
    return found;
}

// The screens come first, sorted by name since they come from a map, then the dialogs and places
// in the order of their tables. Several may hold at once, such as the menu and the settings.
std::vector<std::string> whereabouts(const Scene& scene) {
    std::vector<std::string> found;
    for (const auto& [name, screen] : openScreens(scene)) found.push_back(name);
    for (const auto& [name, there] : dialogs)
        if (there(scene)) found.emplace_back(name);
    for (const auto& [name, there] : places)
        if (there(scene)) found.emplace_back(name);
    return found;
}

void Travels::look(const Scene& scene) {
    // Adding 0 makes the entry without counting a visit. Without it a place where he never was
    // would be missing from the visits, and the test couldn't name it.
    for (const auto& one : screens) visits_[one.name] += 0;
    for (const auto& one : dialogs) visits_[one.name] += 0;
    for (const auto& one : places) visits_[one.name] += 0;
    // Counts looks, not arrivals: a dialog that stays open over three deeds counts three times.
    for (const auto& name : whereabouts(scene)) ++visits_[name];
    auto& trophies = visits_["trophies"];
    // Not a count of looks but the highest progress seen. It must not fall when another game with
    // fewer trophies is loaded, and it stays 0 if there never was one.
    trophies = std::max(trophies, static_cast<int>(scene.game.achievementProgress[Task::trophies]));
}
