#include "menu/terms_dialog.h"

#include "main/game.h"
#include "scene/scene.h"

// unbuilt

TermsDialog::TermsDialog(Scene& scene, std::function<void()> accepted) : View(scene.stage), scene_(scene) {
    scene_.game.eulaShown = true;
    after(1, std::move(accepted));
}

bool TermsDialog::shown() const {
    return {};
}
