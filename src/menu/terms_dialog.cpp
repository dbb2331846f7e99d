#include "menu/terms_dialog.h"

#include "scene/scene.h"

// unbuilt

bool TermsDialog::shown() const { return {}; }
