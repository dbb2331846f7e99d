#include "menu/terms_dialog.h"

#include "scene/scene.h"

// unbuilt

TermsDialog::TermsDialog(Scene& scene, std::function<void()>) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool TermsDialog::shown() const {
    return {};
}
