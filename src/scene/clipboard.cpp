/*
 * Builds a shop's clipboard in layers: the paper, a group for each of the two pages, then the
 * frame with its tabs. A tap reports touched and changes the frame's picture, then turnTo swaps
 * the pages, lifts the chosen tab and reports turned. The constructor ends with turnTo as well, so
 * that pages, tabs and frame agree from the start. The upgrades tab's icon is made without a frame
 * name; refresh picks it.
 */
#include "scene/clipboard.h"

#include <utility>

#include "game/game.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/shop_sizes.h"
#include "scene/sounds.h"

namespace {

constexpr const char* gymThings = "gym_assets/brontell_gym_100x100_08.png";

constexpr Colour paper = rgb(255, 246, 226);
constexpr double paperBeyond = 16;  // the page: the frame covers its edges

// The tabs, in units of the frame's picture
constexpr double tabHeight = 84;
constexpr double iconsDown = 47;  // from its upper edge
constexpr double raised = 5;
constexpr double boltSize = 0.62;
constexpr double stackSize = 0.8;
constexpr double phoneSize = 0.86;  // of all three
constexpr double jumps = 1.25;
const Pace lands{.time = 300, .ease = Ease::outQuad};

}  // namespace

Clipboard::Clipboard(Scene& scene, const Ref<Group>& parent, const ShopSizes& sizes)
    : View(scene.stage), scene_(scene) {
    const auto ground = parent->box(sizes.pageWidth + paperBeyond * sizes.scaleX,
                                    sizes.pageHeight + paperBeyond * sizes.scaleY, paper);
    ground->y = sizes.pageDown;
    for (const Page page : {upgrades, bills}) {
        pages_[page] = parent->group();
        pages_[page]->y = sizes.pageDown;
    }
    board_ = parent->group();
    board_->scaleX = sizes.scaleX;
    board_->scaleY = sizes.scaleY;
    frame_ = board_->sprite(scene.sheets->clipBoards, "1");
    for (const Page page : {upgrades, bills}) {
        const auto tab = board_->group();
        // A tab's middle lies a quarter of the frame's width from the centre and its touch area is
        // half the frame wide, so the two areas meet without overlapping: in a frame 400 wide they
        // cover -200 to 0 and 0 to 200.
        tab->place((page == upgrades ? -1 : 1) * frame_->width() / 4, iconsDown - frame_->height() / 2);
        tabs_[page] = tab;
        createTab(page);
    }
    turnTo(upgrades);
}

void Clipboard::createTab(Page page) {
    auto& tab = tabs_[page];
    const auto area = tab->box(frame_->width() / 2, tabHeight);
    area->visible = false;
    area->touchable = true;
    const double size = scene_.layout.iPad ? 1 : phoneSize;
    if (page == upgrades) {
        place_ = tab->sprite(scene_.sheets->upgradeIcons);
        place_->scale(size);
        tab->sprite(scene_.sheets->powerUpIcons, "lightning")->scale(boltSize * size);
    } else {
        tab->sprite(scene_.sheets->powerUpIcons, "billstack")->scale(stackSize * size);
    }

    Press press{.time = 30, .ease = Ease::inQuad, .rest = {1, 1}};
    press.decided = [this, page] {
        scene_.sounds->play(scene_.sounds->whooshSound);
        touched();
        frame_->show(std::to_string(page));
    };
    button(tab, std::move(press), [this, page] { turnTo(page); });
}

void Clipboard::turnTo(Page page) {
    // Stores the new page and compares the old one in one step; asking for the page already shown,
    // as the constructor does, skips turnPage.
    if (std::exchange(shown_, page) != page) stage_.turnPage();
    frame_->show(std::to_string(page));
    for (const Page each : {upgrades, bills}) {
        pages_[each]->visible = each == page;
        // Reckoned from the rest position, so repeated calls do not lift the tab by another 5.
        tabs_[each]->y = tabs_[each].rest.y - (each == page ? raised : 0);
    }
    turned();
}

void Clipboard::beckon() {
    auto& tab = tabs_[bills];
    // A jump still running would go on pulling at the scale that is set next.
    tab.anim.cancel();
    tab->scale(jumps);
    tab.anim = tween(tab, {.scaleX = 1, .scaleY = 1}, lands);
}

void Clipboard::refresh() {
    const Game& game = scene_.game;
    const std::string name =
        inGym(game) ? "gymicon" : std::to_string(game.currentFactorySet[game.currentFactory]);
    if (place_->name() == name) return;
    // Made anew: an event may have brought its factory's picture since.
    const Frames icons = inGym(game) ? Frames(stage_.sheet(gymThings)) : scene_.sheets->upgradeIcons;
    const Ref<Sprite> made = tabs_[upgrades]->sprite(icons, name);
    made->scale(place_->scaleX);
    // Between the touch area and the lightning, so that the bolt stays on top of the new icon.
    tabs_[upgrades]->insert(made, 2);
    place_.remove();
    place_ = made;
}
