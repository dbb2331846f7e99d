/*
 * Lays out and runs the question that comes before a new round. The constructor ends the wall
 * where the tabs begin, builds the board at its natural size, and only then fits board and words
 * into the height that remains, since arrange() needs the frame's height. The board gets a row for
 * each factory, with the faces of its workers. The two buttons share one flag, so that a single
 * answer leaves, as agreed or cancelled; the dialog itself buys nothing and closes nothing.
 */
#include "office/reset_dialog.h"

#include <algorithm>
#include <string>

#include "floor/face.h"
#include "game/game.h"
#include "game/new_round.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr double wallTile = 0.25;  // of the wall's height
constexpr double driftTiles = 3;
constexpr double driftTime = 8000;

// From the title down, as long as there is room
constexpr double wordsHeight = 176;
constexpr double buttonHeight = 96;
constexpr int gaps = 3;  // above the words, above and below the board

// The words, seen from their upper end
constexpr double explanationDown = 38;
constexpr double bonusDown = 104;
constexpr double billsDown = 152;
constexpr double explanationRoom = 0.95;  // of the screen
constexpr double wordsLeft = 116;         // of its middle
constexpr double wordsEdge = 8;
constexpr double iconGap = 38;  // from an icon's middle to its words
constexpr double pigSize = 0.62;
constexpr double billSize = 0.82;
constexpr double amountGap = 14;

// The board, seen from its upper left corner
constexpr double headingLeft = 28;
constexpr double experienceDown = 30;
constexpr double bonusWordDown = 67;
constexpr double headingRoom = 240;
constexpr double bonusPictureSize = 1.3;  // beside the same word above the board
constexpr Point bonusPictureOff{-3, 4};   // its rim grows, too
constexpr double rowsFrom = 92;
constexpr double frameBelow = 22;
constexpr double border = 4;
constexpr double iconLeft = 53;
constexpr double factorySize = 0.86;
constexpr double headDown = 3;
struct Heads {
    double first, step, size;
};
constexpr Heads onTablet{131, 67, 0.7};
constexpr Heads onPhone{124, 57, 0.68};
constexpr double paleness = 0.3;

bool isClone(const WorkerStats& worker) {
    return worker.cloneId > 0;
}

}  // namespace

ResetDialog::ResetDialog(Scene& scene, double bottom)
    : View(scene.stage),
      screen(scene, {.bar = "buytrophy",
                     .title = "buyTrophyConfirmation",
                     .ground = "graphics/brontell_big_boss_wall1_01.png"}),
      scene_(scene) {
    screen.cross->visible = false;
    endAt(bottom);
    drift();
    createBoard();
    arrange(bottom);
    const Layout& l = scene.layout;
    cancelButton = createButton(0.25 * l.screenW, "cancel", cancelled);
    sellButton = createButton(0.75 * l.screenW, "yellow", agreed);
    const Label ok(scene, screen.group, LetterSize::middle, "okExclamation");
    ok->place(sellButton->x, sellButton->y - 4 * l.scalerY);
}

/** The tabs below it stay in sight, but out of reach. */
void ResetDialog::endAt(double bottom) {
    const double top = screen.top();
    // Spans the whole height, tabs included. Unseen but touchable, and behind the buttons, it
    // catches the touches that they don't take.
    const auto cover = screen.group->box(scene_.layout.screenW, stage_.actualHeight());
    cover->place(scene_.layout.screenW / 2, stage_.actualHeight() / 2);
    cover->visible = false;
    cover->touchable = true;
    cover->toBack();
    cover->stopTouches();
    const auto& wall = screen.ground;
    wall->ownHeight = bottom - top;
    wall->y = (top + bottom) / 2;
    wall->fillScaleY = wallTile;
    wall->fillScaleX = wallTile * wall->height() / wall->width();
}

/** Where the screen is low, the board is a little smaller. */
void ResetDialog::arrange(double bottom) {
    // What the words and buttons leave goes to the board and three equal gaps. With scalers of 1
    // and 732 from the title to the tabs, 732 - 176 - 96 = 460 are left: a board 400 high keeps
    // its size, each gap is 20, and its middle lies 2 * 20 + 176 + 200 = 416 below the title. With
    // only 360 left it shrinks to 0.9 and the gaps vanish.
    const Layout& l = scene_.layout;
    const double words = wordsHeight * l.scalerY;
    const double board = frame_->height() * l.scalerY;
    const double room = bottom - screen.top() - words - buttonHeight * l.collectbuttonScaler;
    const double size = std::min(1.0, room / board);
    const double gap = (room - size * board) / gaps;
    board_->scale(size);
    board_->place(l.screenW / 2, screen.top() + 2 * gap + words + size * board / 2);
    createWords(screen.top() + gap);
}

void ResetDialog::drift() {
    screen.ground->fillX = 0;
    // Ends on a whole number of tiles, so that starting over from 0 shows no jump.
    tween(screen.ground, {.fillX = driftTiles}, {.time = driftTime}, [this] { drift(); });
}

void ResetDialog::createWords(double top) {
    const Layout& l = scene_.layout;
    const Label explanation(scene_, screen.group, LetterSize::middle, "resetAndRestart");
    explanation->place(l.screenW / 2, top + explanationDown * l.scalerY);
    explanation.fit(explanationRoom * l.screenW);

    const double left = l.screenW / 2 - wordsLeft * l.scaler;
    const int trophies = static_cast<int>(trophiesWon(scene_.game));
    const double bonusY = top + bonusDown * l.scalerY;
    // Goes by the trophies won so far: with none the daily bonus is unlocked, with 1 or 3 it gets
    // bigger, with 2 or 4 a new trophy is announced instead.
    if (trophies > 0 && trophies % 2 == 0) {
        const Label shelf(scene_, screen.group, LetterSize::middle, "getANewTrophy");
        shelf->place(l.screenW / 2, bonusY);
        shelf.fit(explanationRoom * l.screenW);
    } else {
        createGain(scene_.sheets->upgradeIcons, "piggybank", pigSize,
                   trophies == 0 ? "unlockDailyBonus" : "biggerDailyBonus", {left, bonusY});
    }
    const double billsY = top + billsDown * l.scalerY;
    const Label bills = createGain(scene_.sheets->smallIcons, "bill", billSize, "bonus", {left, billsY});
    const auto amount =
        letters(scene_, screen.group, LetterSize::middle, "+ " + stage::numberText(trophyBills));
    amount->anchorX = 0;
    // Follows the word as it is drawn after fitting, so the distance holds however long the word
    // is.
    amount->place(bills->bounds().xMax + amountGap * l.scaler, billsY);
    amount->tint = billGreen;
}

// `at` is where the words begin; the icon's middle lies 38 before it. The words must fit into what
// remains to their right: from 204 on a screen 640 wide, with a scaler of 1, that is 640 - 204 - 8
// = 428.
Label ResetDialog::createGain(const Frames& icons, const char* icon, double size, const char* words,
                              Point at) {
    const Layout& l = scene_.layout;
    const auto picture = screen.group->sprite(icons, icon);
    drawn_.size(picture, size);
    picture->place(at.x - iconGap * l.scaler, at.y);
    const Label label(scene_, screen.group, LetterSize::middle, words);
    label->place(at.x, at.y);
    label->anchorX = 0;
    label.fit(l.screenW - at.x - wordsEdge * l.scaler);
    return label;
}

void ResetDialog::createBoard() {
    const Layout& l = scene_.layout;
    board_ = screen.group->group();
    frame_ = board_->picture(l.iPad ? "graphics/brontell_reset_bg_ipad_08.png"
                                    : "graphics/brontell_reset_bg_iphone5_08.png");
    drawn_.size(frame_);
    // The board's children are placed from its middle, so a position seen from the upper left
    // corner loses half the frame: if that is 600 wide, a heading begins at 4 + 28 - 300 = -268.
    const auto heading = [&](const char* key, LetterSize size, double down) {
        const Label words(scene_, board_, size, key);
        drawn_.place(words,
                     {border + headingLeft - frame_->width() / 2, border + down - frame_->height() / 2});
        words->anchorX = 0;
        words.fit(headingRoom * l.scaler);
        // Words that are pictures may begin elsewhere.
        words->x += words->x - board_->fromScreen({words->bounds().xMin, 0}).x;
        return words;
    };
    heading("experience", LetterSize::middle, experienceDown);
    const Label bonus = heading("bonus", LetterSize::large, bonusWordDown);
    bonus->tint = gold;
    if (scene_.specialFont) {
        bonus.standOut(bonusPictureSize);
        bonus->x += bonusPictureOff.x * l.scaler;
        bonus->y += bonusPictureOff.y * l.scalerY;
    }
    for (int factory = 1; factory <= factoriesPerRound; ++factory) createRow(factory);
}

/** From the last to the first, so that everybody looks over the next one's shoulder. */
void ResetDialog::createRow(int factory) {
    const Layout& l = scene_.layout;
    const double left = border - frame_->width() / 2;
    const double up = border - frame_->height() / 2;
    // The rows share what the borders, the strip below and the headings leave: of a height of 426
    // that is 426 - 12 - 22 - 92 = 300. Factories count from 1, so taking off half a step puts y
    // in the middle of the row.
    const double step = (frame_->height() - 3 * border - frameBelow - rowsFrom) / factoriesPerRound;
    const double y = up + rowsFrom + (factory - 0.5) * step;

    const std::string set = std::to_string(scene_.game.currentFactorySet[factory]);
    const auto icon =
        drawn_.sprite(board_, scene_.sheets->upgradeIcons, set, {left + iconLeft, y}, factorySize);

    List<const WorkerStats*> people;
    // Entries whose workerType is 0 are passed over, so that the heads close up.
    for (const WorkerStats& worker : scene_.game.factory[factory].workerStats)
        if (worker.workerType > 0) people.add(&worker);
    const Heads& heads = l.iPad ? onTablet : onPhone;
    // What is added later covers what came before, so the clones go first. Both passes use the
    // same i, so each head keeps its place in the row whichever pass draws it.
    for (const bool clones : {true, false})
        for (int i = people.size(); i > 0; --i) {
            if (isClone(*people[i]) != clones) continue;
            Face face(scene_, board_);
            face.person(people[i]->workerType);
            face.group->scale(heads.size);
            drawn_.place(face.group, {left + heads.first + (i - 1) * heads.step, y + headDown});
            face.group->flat = clones;
            face.group->alpha = clones ? paleness : 1;
        }
}

// The handler keeps a reference to `action`, so that must be a signal that lives as long as the
// button, as the dialog's own do.
Ref<Sprite> ResetDialog::createButton(double x, const char* look, stage::Signal<>& action) {
    const Layout& l = scene_.layout;
    const auto key = screen.group->sprite(scene_.sheets->collectButtons, look);
    key->scale(l.collectbuttonScaler);
    key->place(x, screen.bottom() - buttonHeight / 2 * l.collectbuttonScaler);
    button(key,
           {.time = 150,
            .ease = Ease::outQuad,
            .ready = [this] { return !actionStarted_; },
            .decided =
                [this] {
                    // Set for good: from here on neither button answers, so cancelling can't be
                    // followed by agreeing.
                    actionStarted_ = true;
                    scene_.sounds->click();
                }},
           [&action] { action(); });
    return key;
}
