#include "menu/menu.h"

#include "game/game.h"
#include "menu/quit_dialog.h"
#include "menu/terms_dialog.h"
#include "scene/scene.h"

namespace {

constexpr int floorTab = 1;
constexpr int termsDue = 50;  // harvests, after which they can't wait any longer

}  // namespace

Menu::Menu(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.menu = this;
}

Menu::~Menu() = default;

void Menu::open() {
    if (!scene_.game.isApple) quitDialog = std::make_unique<QuitDialog>(scene_);
}

void Menu::checkEula(bool forceShow) {
    const Game& game = scene_.game;
    if (game.eulaShown || termsDialog) return;
    if (forceShow || game.achievementProgress[Task::harvests] > termsDue || game.selectedTab != floorTab)
        termsDialog = std::make_unique<TermsDialog>(scene_);
}

void Menu::showTerms(std::function<void()> accepted) {
    termsDialog = std::make_unique<TermsDialog>(scene_, std::move(accepted));
}
