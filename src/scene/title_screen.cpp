/*
 * Lays out a page from top to bottom: the title bar starts at the lower edge of the status bar and
 * is stretched to the screen's width, and the ground takes what is left above the bottom inset.
 * Title and cross are then placed by the bar. The touches that reach bar or ground stop there; a
 * press of the cross is passed on as a signal.
 */
#include "scene/title_screen.h"

#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

constexpr double titleUp = 4;        // the bar has an edge below
constexpr double titleWidth = 0.62;  // of the screen, between the cross and the sign

}  // namespace

TitleScreen::TitleScreen(Scene& scene, const Look& look)
    : View(scene.stage),
      group(own(scene.layers.pages->group())),
      scene_(scene),
      held_(scene.game),
      statusBar_(scene.statusBar->group, scene.layers.pages) {
    const Layout& l = scene.layout;
    const auto& status = scene.statusBar->bg;
    const double top = status->y + scene.statusBar->bg2->height() * scene.statusBar->bg2->scaleY / 2;
    const double bottom = l.contentHeight - l.bottomInset;
    bar_ = group->sprite(scene.sheets->titleBars, look.bar);
    bar_->scaleX = l.screenW / bar_->width();
    bar_->scaleY = l.scalerY;
    const double barHeight = bar_->height() * bar_->scaleY;
    bar_->place(l.screenW / 2, top + barHeight / 2);
    // With top 60, a bar 50 high and bottom 900, the ground is 790 high and its middle lies at
    // 505.
    ground = group->box(l.screenW, bottom - top - barHeight);
    ground->place(l.screenW / 2, (top + barHeight + bottom) / 2);
    if (look.ground) ground->fill(look.ground);
    // The ground was made later and would cover the bar's lower edge. Title and cross are made
    // after this, so they stay above the bar.
    bar_->toFront();
    for (const Ref<Object>& still : {Ref<Object>(ground), Ref<Object>(bar_)}) still->stopTouches();
    createTitle(look);
}

void TitleScreen::createTitle(const Look& look) {
    const Layout& l = scene_.layout;
    // Where words are pictures, they are drawn on the bar.
    if (!scene_.specialFont) {
        const Label title(scene_, group, LetterSize::large, look.title);
        title->place(l.screenW / 2, bar_->y - titleUp * l.scalerY);
        title.fit(titleWidth * l.screenW);
    }
    cross = group->sprite(scene_.sheets->powerUpIcons, "backoff");
    cross->scaleX = l.scaler;
    cross->scaleY = l.scalerY;
    cross->place(l.closeButtonXPosition, bar_->y - titleUp * l.scalerY);
    button(cross, {.time = 150, .ease = Ease::outQuad, .sound = scene_.sounds->click},
           [this] { crossPressed(); });
}
