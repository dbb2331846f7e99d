#include "menu/quit_dialog.h"

#include "scene/scene.h"

// unbuilt

QuitDialog::QuitDialog(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool QuitDialog::shown() const {
    return {};
}

void QuitDialog::close() {}

void QuitDialog::show(std::function<void(bool)>) {}
