/*
 * Holds the two halves of the open collection and switches between them. The people's pages are
 * built at once, the things' pages when they are first chosen. All switching goes through
 * choose(), which makes what is needed and then sets tabs and visibility together. A present uses
 * the same way: it turns to the things, sets their count back and raises it as the player takes
 * them.
 */
#include "collection/album.h"

#include <algorithm>

#include "collection/people_pages.h"
#include "collection/present.h"
#include "collection/product_sheets.h"
#include "collection/thing_pages.h"
#include "game/discoveries.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* tabSheet = "graphics2/brontell_collection_buttons_02.png";
// From the strip's left edge.
constexpr double tabLefts[] = {73, 197};
constexpr double tabUp = 98;  // from the strip's lower edge
constexpr double pressTime = 150;

}  // namespace

Album::Album(Scene& scene)
    : View(scene.stage),
      screen(
          scene,
          {.bar = "workers", .title = "collection", .ground = "graphics2/brontell_collection_ground_01.png"}),
      scene_(scene) {
    const AlbumPlaces places(scene, screen);
    const auto strip = screen.group->picture("graphics2/brontell_collection_strip_01.png",
                                             places.strip.width(), places.strip.height());
    strip->place(places.strip.middle().x, places.strip.middle().y);
    people = std::make_unique<PeoplePages>(scene, screen.group, places);
    if (scene.game.eventData.eventsSupported && trophiesWon(scene.game) > 0) createTabs();
}

// Defined here because the header only declares the page and present classes, and the unique
// pointers need them complete to delete them.
Album::~Album() = default;

void Album::createTabs() {
    const Layout& l = scene_.layout;
    const AlbumPlaces places(scene_, screen);
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        const bool ofThings = i == 1;
        // The first pictures must agree with onThings_, which starts as false.
        tabs[i] = screen.group->sprite(stage_.sheet(tabSheet), ofThings ? "productoff" : "workeron");
        tabs[i]->scaleX = l.scaler;
        tabs[i]->scaleY = l.scalerY;
        tabs[i]->place(places.strip.xMin + tabLefts[i] * l.scaler, places.strip.yMax - tabUp * l.scalerY);
        // The guard lets a tab act only while the other half is shown, so the chosen one cannot be
        // chosen again.
        button(tabs[i],
               {.time = pressTime,
                .ease = Ease::outQuad,
                .guard = [this, ofThings] { return ofThings != onThings_; },
                .sound = scene_.sounds->click},
               [this, ofThings] { choose(ofThings); });
    }
    stage_.prepare(largeProducts(scene_).find("1")->sheet);  // the other tab shows it first
}

void Album::choose(bool ofThings) {
    onThings_ = ofThings;
    stage_.turnPage();
    // Kept until the album goes, so later switches only change visibility.
    if (ofThings && !things)
        things = std::make_unique<ThingPages>(scene_, screen.group, AlbumPlaces(scene_, screen));
    tabs[0]->show(ofThings ? "workeroff" : "workeron");
    tabs[1]->show(ofThings ? "producton" : "productoff");
    people->group->visible = !ofThings;
    if (things) things->group->visible = ofThings;
    // The things' pages join the same group after the tabs were made and would otherwise cover
    // them.
    for (const auto& tab : tabs) tab->toFront();
}

void Album::showPresent(const List<int>& products, int pointsBefore) {
    // Comes first, since it makes the pages whose counter is used below.
    showThings();
    present = std::make_unique<Present>(scene_, products);
    // The game has counted the new things already, so the old number is shown again and climbs
    // with each one taken.
    things->count(pointsBefore);
    int points = pointsBefore;
    // The listener keeps its own running number, hence mutable. At one below the limit, three
    // things raise it once and then leave it there.
    listen(present->taken, [this, points](int) mutable {
        points = std::min(points + 1, mostCollectionPoints);
        things->count(points);
    });
    // Sent when the last thing has faded; only then is the present removed and its page brought up
    // to date.
    listen(present->empty, [this](int last) {
        present.reset();
        things->refresh(last);
    });
}
