/*
 * Asks for a rating with three answers. Yes and no thanks both set ratingDone and save it; later
 * only calls closed, so the flag stays as it was. Yes also opens the rating link.
 */
#include "menu/rate_dialog.h"

#include "device/device.h"
#include "game/game.h"
#include "game/saver.h"
#include "scene/scene.h"

namespace {

constexpr Question::Look look{.picture = "graphics/brontell_rate_this_app_bg_07.png",
                              .title = "rateBrontell",
                              .titleY = -254,
                              .firstAnswer = -4,
                              .ground = rgb(220, 220, 220),
                              .shade = 0.99};

void askNoMore(Scene& scene) {
    scene.game.ratingDone = true;
    scene.saver->saveGame();
}

}  // namespace

void rateApp(Scene& scene) {
    // Saved before the link opens, so it is kept even if the player doesn't come back from there.
    askNoMore(scene);
    scene.device.links.rate();
}

// The answers follow the order of the enum in the header. In each of them closed() comes last,
// since it may end the dialog.
RateDialog::RateDialog(Scene& scene, std::function<void()> closed)
    : View(scene.stage),
      question(scene, scene.overlays.rateDialog, look,
               {{"green", "okExclamation",
                 [&scene, closed] {
                     rateApp(scene);
                     closed();
                 }},
                {"yellow", "maybeLater", closed},
                {"red", "nothanks", [&scene, closed] {
                     askNoMore(scene);
                     closed();
                 }}}) {
    question.show();
}
