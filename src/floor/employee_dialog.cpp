/*
 * Draws the dialog in which time is bought, on a large ground with an offer or on a small one
 * without. The constructor builds the pieces; what they show comes through updateView() and
 * showEmployee(), which the board calls once it holds the dialog. The buttons only call back into
 * the board, which takes the payment, grants the time and has the view refreshed. The countdown is
 * borrowed from the board while the dialog lives.
 */
#include "floor/employee_dialog.h"

#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/worker.h"
#include "game/employee_of_the_day.h"
#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/doubler.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "text/drawn_words.h"
#include "text/locale.h"

namespace {

constexpr const char* largeGround = "graphics2/brontell_employee_of_the_day_bg_01.png";
constexpr const char* smallGround = "graphics2/brontell_employee_of_the_day_bg2_01.png";
constexpr const char* barSheet = "graphics/brontell_progress_bar_12.png";

// All places are seen from the middle of the large dialog; the small one is its upper part.
constexpr double width = 512;
constexpr double height = 600;
constexpr double smallHeight = 360;
// (600 - 360) / 2 = 120. Moved up by that, the small ground has its top at -120 - 180 = -300, as
// the large one has, so title and close button suit both.
constexpr double smallUp = (height - smallHeight) / 2;
constexpr double phoneMiddle = 0.55;  // of the screen's height
constexpr double aboveTabs = 10;      // on tablets
constexpr double shadeAlpha = 0.75;

constexpr Point titlePlace{0, -212};
constexpr double titleWidth = 340;
constexpr double titleHeight = 100;
constexpr Point closePlace{238, -282};

constexpr Point boardPlace{-122, -74};
constexpr double boardShadowDown = 4;
constexpr Point rosettePlace{-64, 64};
constexpr Point percentPlace{26, 44};
constexpr double coinSize = 0.62;
constexpr double coinLeft = 20;
constexpr double coinUp = 3;

constexpr Point coinsPlace{76, -112};
constexpr double factorRight = 50;
constexpr Point barPlace{116, -22};
constexpr double timeUp = -2;
constexpr double outlineDim = 0.4;
const Pace pulses{.time = 400, .ease = Ease::inQuad};

constexpr double textDown = 94;
constexpr double keysDown = 164;
constexpr double pressTime = 150;

/** How a language says that there's more time to have: "+8:00:00" follows on the line. Elsewhere it stands
    below. */
struct Line {
    std::string_view locale;
    double textX;
    double timeX;
};
constexpr Line twoLines{"", 0, 0};
// A timeX of 0 marks a language with two lines, so a row for a single line needs another value.
constexpr Line lines[] = {
    twoLines,         {"EN", -125, 67},      {"JA", -120, 80},      {"RU", -200, 120},
    {"KR", -104, 80}, {"ZH-HANS", -104, 80}, {"ZH-HANT", -104, 80},
};
constexpr double textUpper = 72;  // of two lines
constexpr double timeLower = 105;

}  // namespace

EmployeeDialog::EmployeeDialog(Scene& scene) : View(scene.stage), scene_(scene) {
    // The order matters: the later steps hang their pieces on group_, the buttons need offer_, and
    // lightFloor() measures the dialog.
    createGround();
    scene.overlays.employeeDialog = group_;
    createBoard();
    createBar();
    createOffer();
    createButtons();
    lightFloor();
    // Time runs on while the dialog is open, so the offer can come back. updateView() shows the
    // small ground just when the time is full, so its visibility tells what was last drawn, and a
    // refresh is needed only when the two differ.
    listen(stage_.acted, [this] {
        if (small_->visible != eotdFull(scene_.game, scene_.now())) updateView();
    });
}

// Defined here, where Doubler is a whole type; the header only declares it.
EmployeeDialog::~EmployeeDialog() = default;

void EmployeeDialog::createGround() {
    const Layout& l = scene_.layout;
    // Made before group_ in the same layer, so it lies beneath the dialog.
    own(shadeIn(scene_.layers.dialogs, shadeAlpha));
    group_ = own(scene_.layers.dialogs->group());
    const double lowest = scene_.tabs->top - aboveTabs * l.scalerY;
    // On tablets the lower edge is fixed and the middle follows: with the edge at 900 and scalerY
    // 1 it lies at 900 - 300 = 600. On phones the middle is fixed.
    group_->place(l.contentWidth / 2,
                  l.iPad ? lowest - height / 2 * l.scalerY : phoneMiddle * l.contentHeight);
    large_ = group_->picture(largeGround, width * l.scaler, height * l.scalerY);
    small_ = group_->picture(smallGround, width * l.scaler, smallHeight * l.scalerY);
    small_->y = -smallUp * l.scalerY;
    const auto title = group_->picture(drawnWords(scene_.game.locale).employeeOfTheDay, titleWidth * l.scaler,
                                       titleHeight * l.scalerY);
    title->y = titlePlace.y * l.scalerY;
}

void EmployeeDialog::createBoard() {
    const auto board = group_->group();
    drawn_.place(board, boardPlace);
    drawn_.sprite(board, scene_.sheets->orderBoard, "shadow", {0, boardShadowDown});
    drawn_.sprite(board, scene_.sheets->orderBoard, "1", {});
    portrait_ = Portrait(scene_, board, rosettePlace);
    // Coin and percentage hang on the portrait's group, so their places are seen from the rosette,
    // not from the dialog.
    coin_ = drawn_.sprite(portrait_.group, scene_.sheets->smallIcons, "coin", {}, coinSize);
    percent_ = letters(scene_, portrait_.group, LetterSize::small);
    drawn_.place(percent_, percentPlace);
    percent_->tint = gold;
}

void EmployeeDialog::createBar() {
    drawn_.sprite(group_, scene_.sheets->powerUpIcons, "coins", coinsPlace);
    const auto factor = letters(scene_, group_, LetterSize::middle, "10 X");
    // Anchored at its left edge, the text begins at 76 + 50 = 126, however wide the letters are.
    factor->anchorX = 0;
    drawn_.place(factor, {coinsPlace.x + factorRight, coinsPlace.y});

    const Frames pieces(stage_.sheet(barSheet));
    // Drawn in this order, each over the one before; the outline and then the counter come on top.
    for (const char* piece : {"background", "powerup", "foreground"})
        drawn_.sprite(group_, pieces, piece, barPlace);
    outline_ = drawn_.sprite(group_, pieces, "outline", barPlace);
    const auto& counter = scene_.floor->employeeBoard->timeCounter;
    // Only lent: the board's putDialogAway() takes the group back before this dialog is destroyed.
    group_->insert(counter->group);
    drawn_.place(counter->group, {barPlace.x, barPlace.y - timeUp});
    counter->show(true);
}

void EmployeeDialog::createOffer() {
    offer_ = group_->group();
    text_ = Label(scene_, offer_, LetterSize::middle);
    time_ = letters(scene_, offer_, LetterSize::middle, "+8:00:00");
}

void EmployeeDialog::createButtons() {
    EmployeeBoard& board = *scene_.floor->employeeBoard;
    const auto close = drawn_.sprite(group_, scene_.sheets->upgradeIcons, "closebutton", closePlace);
    // Closing destroys the dialog and this button with it, so the handler holds the board, which
    // owns the dialog and outlives it.
    button(close, {.time = pressTime, .ease = Ease::outQuad, .sound = scene_.sounds->click},
           [&board] { board.closeDialog(); });

    // It sits on offer_ and so vanishes with it when the time is full. While a video is being
    // watched or the bill shop is open, it isn't ready.
    doubler = std::make_unique<Doubler>(
        scene_, offer_,
        DoublerOffer{
            .words = "",
            .strip = false,
            .videosLeft = [this] { return !eotdFull(scene_.game, scene_.now()); },
            .ready = [this,
                      &board] { return !scene_.overlays.popUpBillShop->visible && !board.uiButtonTouched; },
            .watch = [&board] { board.watchVideo(); },
            .pay = [&board] { board.payBill(); }});
    doubler->group->y = keysDown * scene_.layout.scalerY;
}

void EmployeeDialog::updateView() {
    const Game& game = scene_.game;
    const bool full = eotdFull(game, scene_.now());
    const bool running = game.eotdEndTime > 0;
    large_->visible = offer_->visible = !full;
    small_->visible = full;
    writeOffer(running);

    // The old pulse has to stop before the alpha is set, or it would go on overwriting it.
    pulse_.cancel();
    outline_->alpha = running ? outlineDim : 0;
    if (running) pulse();
    if (!running) scene_.floor->employeeBoard->timeCounter->resetTimer();
}

void EmployeeDialog::writeOffer(bool running) {
    const Layout& l = scene_.layout;
    const Line& line = rowOf(lines, scene_.game.locale);
    const bool below = line.timeX == 0;
    text_.set(scene_.texts[running ? "addTime" : "start"]);
    // In EN, while time runs, the text begins at -125 and the time stands at 67, both 94 down.
    // With two lines the text is centred at 72 and the time is at 105. When no time runs, the text
    // stands alone, centred at 94.
    text_->anchorX = running && !below ? 0 : 0.5;
    text_->place(running ? line.textX * l.scaler : 0, (running && below ? textUpper : textDown) * l.scalerY);
    time_->visible = running;
    drawn_.place(time_, {line.timeX, below ? timeLower : textDown});
}

void EmployeeDialog::showEmployee(int slot) {
    coin_->visible = percent_->visible = slot != 0;
    if (slot == 0) return portrait_.showNobody();
    const Layout& l = scene_.layout;
    const Worker& worker = *scene_.floor->workers[slot];
    portrait_.show(worker.slot());
    // A bonus of 0.25 is written as 25%.
    percent_->set(stage::numberText(worker.xpBonus() * 100) + "%");
    // Placed after the text is set, since the place depends on its width: at scale 1, a text 40
    // wide at 26 puts the coin at 26 - 20 - 20 = -14.
    coin_->place(percent_->x - percent_->width() / 2 - coinLeft * l.scaler, percent_->y - coinUp * l.scalerY);
}

/** The boss looks on, and his order board is lit where it hangs clear of the dialog. */
void EmployeeDialog::lightFloor() {
    const Ref<Group>& dialogs = scene_.layers.dialogs;
    lit_.emplace_back(scene_.floor->boss->group, dialogs);
    scene_.floor->boss->wakeUp();
    const OrderBoard& orders = *scene_.floor->orderBoard;
    // y grows downwards, so yMax is the lower edge of the order board. It may touch the dialog's
    // upper edge but not reach below it; otherwise it stays under the shade.
    if (orders.texture->bounds().yMax <= group_->bounds().yMin) lit_.emplace_back(orders.group, dialogs);
    // The boss and the order board were lifted into the dialog's layer after it, and would cover
    // it without this.
    group_->toFront();
    listen(scene_.statusBar->billShopWanted, [this] {
        // emplace drops an earlier lift first, so the shop can be asked for again. The dialog must
        // then come to the front once more.
        talk_.emplace(scene_.layers.talk, scene_.layers.dialogs);
        group_->toFront();
    });
}

void EmployeeDialog::pulse() {
    // 0.5 lies between the two ends, so 0.4 goes up to 1 and 1 goes back to 0.4. updateView()
    // starts it at 0.4.
    const double next = outline_->alpha < 0.5 ? 1 : outlineDim;
    pulse_ = tween(outline_, {.alpha = next}, pulses, [this] { pulse(); });
}
