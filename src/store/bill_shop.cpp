/*
 * Builds the pop-up once, hidden, and afterwards only shows and hides it. A shade covers what lies
 * below the status bar, and a shelf on it carries the packs, their frame, the title and the cross.
 * The shelf has to be made before the cross, which needs both it and `titleY_`. The fade of the
 * shade also acts as a lock: hide() refuses while it runs. close() raises `closed` after a
 * successful hide(), whereas hide() by itself tells nobody.
 */
#include "store/bill_shop.h"

#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "store/bill_packs.h"
#include "text/drawn_words.h"

namespace {

/** The frame as it is drawn: its size, and where it is open. */
struct Frame {
    const char* picture;
    double strip;  // above the opening, for the title
    double side;   // beside it
};
constexpr Frame tabletFrame{"graphics/brontell_shop_popup_ipad_04.png", 94, 16};
constexpr Frame shortFrame{"graphics/brontell_shop_popup_iphone4_04.png", 82, 10};
constexpr Frame tallFrame{"graphics/brontell_shop_popup_iphone5_04.png", 94, 10};
constexpr double foot = 18;
constexpr double titleWidth = 512;
constexpr double titleHeight = 96;
constexpr double titleSize = 0.86;
constexpr double titleRight = 24;  // clear of the cross

constexpr Colour paper = rgb(255, 246, 226);
constexpr double shadeAlpha = 0.8;
const Pace shadeFalls{.time = 120};
constexpr double pressTime = 150;

}  // namespace

BillShop::BillShop(Scene& scene, CashDesk& desk)
    : View(scene.stage), scene_(scene), group_(own(scene.layers.billShop->group())) {
    const Layout& l = scene.layout;
    shade_ = group_->box(stage_.actualWidth(), stage_.actualHeight(), stage::black);
    shade_->anchorY = 0;
    // It hangs from the lower edge of the status bar, which thus stays uncovered.
    shade_->place(l.contentWidth / 2, scene.statusBar->bg2->bounds().yMax);
    shade_->touchable = true;  // also while it is still clear
    shade_->stopTouches();
    createShelf(desk);
    createCloseButton();
    group_->visible = false;
    scene.overlays.popUpBillShop = group_;
}

/** It stands on the tabs. The frame lies over the packs, which may be dragged a little. */
void BillShop::createShelf(CashDesk& desk) {
    const Layout& l = scene_.layout;
    const Frame& look = l.iPad ? tabletFrame : l.iPhone4 ? shortFrame : tallFrame;
    shelf_ = group_->group();
    // What is made later lies higher, so the ground comes first, then the packs, then the frame.
    // It starts without a size because that follows from the frame, which doesn't exist yet.
    const auto ground = shelf_->box(0, 0, paper);
    const auto open = shelf_->group();
    frame_ = shelf_->picture(look.picture);
    frame_->scaleX = l.scaler;
    frame_->scaleY = l.scalerY;
    const double height = frame_->height() * l.scalerY;
    shelf_->place(l.contentWidth / 2, scene_.tabs->top - height / 2);

    // The middle of the opening, seen from the middle of the frame: a strip of 94 and a foot of 18
    // put it 38 lower.
    open->y = (look.strip - foot) / 2 * l.scalerY;
    ground->y = open->y;
    ground->ownWidth = (frame_->width() - 2 * look.side) * l.scaler;
    ground->ownHeight = height - (look.strip + foot) * l.scalerY;
    packs_ = std::make_unique<BillPacks>(scene_, desk, open, ground->ownWidth, ground->ownHeight);
    titleY_ = look.strip / 2 * l.scalerY - height / 2;
}

void BillShop::createCloseButton() {
    const Layout& l = scene_.layout;
    const auto cross = shelf_->sprite(scene_.sheets->powerUpIcons, "backoff");
    cross->place(l.closeButtonXPosition - l.screenW / 2, titleY_);
    cross->scaleX = l.scaler;
    cross->scaleY = l.scalerY;
    button(cross, {.time = pressTime, .ease = Ease::outQuad, .sound = scene_.sounds->click},
           [this] { close(); });
}

void BillShop::show() {
    const Layout& l = scene_.layout;
    // The title is drawn in the language of the moment and removed by hide(), so a changed locale
    // shows at the next opening. A second show() in a row keeps the one that is there.
    if (!title_) {
        title_ = shelf_->picture(drawnWords(scene_.game.locale).moreBills, titleWidth * titleSize * l.scaler,
                                 titleHeight * titleSize * l.scalerY);
        title_->place(titleRight * l.scaler, titleY_);
    }
    group_->visible = true;
    shade_->alpha = 0;
    fade_.cancel();
    fade_ = tween(shade_, {.alpha = shadeAlpha}, shadeFalls);
}

bool BillShop::hide() {
    if (fade_.running()) return false;
    title_.remove();
    group_->visible = false;
    return true;
}

// A press during the fade is dropped: hide() changes nothing then, and `closed` stays silent.
void BillShop::close() {
    if (hide()) closed();
}
