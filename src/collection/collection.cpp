/*
 * Opens and closes the album and hands out presents. At most one album exists, and its pointer
 * tells whether the collection is open. A reward opens the album in its old state, changes and
 * saves the game, and only then lets the present be unpacked.
 */
#include "collection/collection.h"

#include "collection/album.h"
#include "collection/product_sheets.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/discoveries.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/read_ahead.h"
#include "scene/scene.h"
#include "scene/tabs.h"

Collection::Collection(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.collection = this;
}

Collection::~Collection() = default;

void Collection::open() {
    // A second call keeps the open album, with its pages and any present.
    if (album) return;
    album = std::make_unique<Album>(scene_);
    scene_.overlays.collection = album->screen.group;
    listen(album->screen.crossPressed, [this] { close(); });
}

void Collection::close() {
    if (!album) return;
    // The album goes first, so tidying and whoever hears closed find it gone.
    album.reset();
    stage_.tidy();
    closed();
}

void Collection::prepare() {
    readAhead(stage_,
              {"graphics2/brontell_collection_ground_01.png", "graphics2/brontell_collection_strip_01.png",
               "graphics2/brontell_collection_stage_01.png", "graphics2/brontell_collection_count_01.png",
               "graphics2/brontell_collection_plate_01.png", "graphics2/brontell_collection_buttons_02.png",
               "graphics/brontell_workers_buttons_06.png", "graphics/brontell_finger_02.png",
               "graphics2/brontell_event_icons_05.png", "graphics2/brontell_giftbox3_03.png"});
    readTitleBars(scene_);
    stage_.prepare(largeProducts(scene_).find("1")->sheet);  // it is shown first
}

void Collection::giveCollectionReward(int count) {
    if (count <= 0) return;
    // An album that is already open leaves the tab as it is.
    if (!album) scene_.floor->tabSwitch->selectTab(menuTab);
    open();
    // Must come before unpackProducts(): pages made afterwards would already show the new things.
    album->showThings();  // as they were before
    // Read before the points change, as the counter starts from it.
    const int before = scene_.game.collectionPoints;
    const List<int> things = unpackProducts(scene_.game, count);
    // Saved before the show begins, so leaving halfway through costs the player nothing.
    scene_.saver->saveNow();
    productsFound();
    album->showPresent(things, before);
}
