/*
 * Builds the page on which the player picks a runner for one treadmill: a strip with the treadmill
 * at the top, the cards below it and two buttons at the bottom. The constructor works out the
 * areas once, hands them to the functions that build each part, and then lets a tapped card drive
 * choose(), which keeps the cards, the name, the figure and the look of the select button in step
 * with chosen_. The outcome leaves through the signals selected and cancelled; the game's records
 * are only read here.
 */
#include "gym/worker_picker.h"

#include <algorithm>

#include "game/people.h"
#include "game/trophy.h"
#include "game/workout.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "text/special_font.h"

namespace {

constexpr const char* treadmillSheet = "gym_assets/brontell_treadmill_04.png";

// As drawn
constexpr double stripHeight = 214;
constexpr double shortStripHeight = 190;
constexpr double buttonHeight = 96;
constexpr double pagesDown = 4;
constexpr double dotsUp = 22;  // from the buttons
constexpr double pagesUp = 38;
constexpr double plateAside = 244;
constexpr double plateAsidePhone = 204;
constexpr double plateUp = 107;  // from the strip's lower edge
// Off the iPad this factor shrinks both plates, the words of the cap and the room for the name
// alike, so they go on fitting each other.
constexpr double phonePlate = 0.84;
constexpr double nameWidth = 200;
constexpr double letterUp = 4;

// The treadmill, and who stands on it
constexpr double treadmillUp = 34;
constexpr double barDown = 16;
constexpr double figureUp = 70;
constexpr double figureSize = 0.96;
constexpr double shortFigureSize = 0.84;

// How far training goes
constexpr double capUp = 22;
constexpr double nextDown = 18;
constexpr double trophyLeft = 74;
constexpr double trophySize = 0.8;
constexpr double arrowLeft = 30;
constexpr double arrowSize = 0.6;
constexpr double nextRight = 42;
constexpr const char* perTrophy = "+500%";

constexpr double pressTime = 150;
constexpr double popped = 1.2;
const Pace popsBack{.time = 150, .ease = Ease::inQuad};

}  // namespace

// The areas of the page, measured from both ends: the strip hangs from the status bar, the buttons
// stand on the bottom inset, and the cards get what is left between. With all scalers 1, a status
// bar ending at 60, a content height of 1000 and no inset, the strip runs from 60 to 274, the
// buttons begin at 904, the pages reach from 278 to 866 and the dots sit at 882.
struct WorkerPicker::Places {
    explicit Places(const Scene& scene) {
        const Layout& l = scene.layout;
        const auto& status = scene.statusBar;
        // The bar's y is taken as its middle, so half its scaled height leads to its lower edge.
        const double top = status->bg->y + status->bg2->height() * status->bg2->scaleY / 2;
        const double height = (l.iPhone4 ? shortStripHeight : stripHeight) * l.scalerY;
        strip = {0, top, l.screenW, top + height};
        bottom = l.contentHeight - l.bottomInset;
        const double buttons = bottom - buttonHeight * l.collectbuttonScaler;
        pages = {0, strip.yMax + pagesDown * l.scalerY, l.screenW, buttons - pagesUp * l.scalerY};
        dots = {l.screenW / 2, buttons - dotsUp * l.scalerY};
    }

    Bounds strip;
    Bounds pages;
    Point dots;
    double bottom = 0;
};

// The order matters: choose() touches the figure, the name, its plate and the select button, so
// strip and buttons must exist before the first choice is made at the end.
WorkerPicker::WorkerPicker(Scene& scene, int treadmill)
    : View(scene.stage), group(own(scene.layers.pages->group())), scene_(scene) {
    scene.overlays.workerPicker = group;
    const Places places(scene);
    const auto ground = group->box(places.strip.width(), places.bottom - places.strip.yMin);
    ground->place(places.strip.middle().x, (places.strip.yMin + places.bottom) / 2);
    ground->fill("gym_assets/brontell_gym_people_ground_01.png");
    ground->stopTouches();
    cards = std::make_unique<RunnerCards>(scene, group, places.pages, places.dots, treadmill);
    createStrip(places);
    createButtons(places);
    listen(cards->tapped, [this](int workerType) { choose(workerType); });

    // 0 stands for nobody on this treadmill. The picker then opens without a choice: no name, no
    // figure and a grey select button.
    const int runs = scene.game.gymData.selectedWorkerType[treadmill];
    if (runs == 0) return;
    choose(runs);
    cards->turnTo(runs);
}

void WorkerPicker::createStrip(const Places& places) {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    const Point middle = places.strip.middle();
    const auto strip = group->picture("gym_assets/brontell_gym_people_strip_01.png", places.strip.width(),
                                      places.strip.height());
    strip->place(middle.x, middle.y);
    strip->stopTouches();

    const double treadmillY = places.strip.yMax - treadmillUp * l.scalerY;
    const Frames treadmill(stage_.sheet(treadmillSheet));
    const auto bar = group->picture("gym_assets/brontell_treadmill_bg_gray_01.png");
    drawn.size(bar);
    bar->place(middle.x, treadmillY + barDown * l.scalerY);
    // The shadow comes first so that the belt lies over it, and the figure is made after both so
    // that it stands on top.
    for (const char* part : {"shadow", "anim1"})
        drawn.sprite(group, treadmill, part, {})->place(middle.x, treadmillY);
    // The lift is multiplied by the figure's size, so a smaller figure also stands lower: 70 *
    // 0.96 = 67.2 above the treadmill, or 70 * 0.84 = 58.8 on the short strip.
    const double size = l.iPhone4 ? shortFigureSize : figureSize;
    figure_ = std::make_unique<IdleFigure>(scene_, group,
                                           Point{middle.x, treadmillY - figureUp * size * l.scalerY}, size);
    figure_->group->visible = false;

    const double aside = (l.iPad ? plateAside : plateAsidePhone) * l.scaler;
    const double plateY = places.strip.yMax - plateUp * l.scalerY;
    const auto plate = [&](double x) {
        const auto made = group->picture("gym_assets/brontell_gym_people_plate_01.png");
        drawn.size(made, l.iPad ? 1 : phonePlate);
        made->place(x, plateY);
        return made;
    };
    namePlate_ = plate(middle.x - aside);
    name = letters(scene_, group, LetterSize::middle);
    name->place(middle.x - aside, plateY - letterUp * l.scalerY);
    namePlate_->visible = false;
    // During the first time there is no plate for the cap. cap_ then stays empty, which
    // pressSelect() has to allow for.
    if (scene_.game.gymData.firstTime) return;
    plate(middle.x + aside);
    createCap({middle.x + aside, plateY - letterUp * l.scalerY});
}

/** "Max: 500%", and what the next trophy adds. */
void WorkerPicker::createCap(Point place) {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    const auto plate = group->group();
    plate->place(place.x, place.y);
    // Scaling the whole group spares the places inside it a phone version of their own.
    if (!l.iPad) plate->scale(phonePlate);
    const Label most(scene_, plate, LetterSize::small, scene_.specialFont ? "maxSmall" : "maxPlain");
    const auto cap =
        letters(scene_, plate, LetterSize::small, ": " + stage::numberText(workoutCap(scene_.game)) + "%");
    const double word =
        scene_.specialFont ? scene_.specialFont->width(scene_.texts["maxSmall"].picture) : most->width();
    // Word and number are centred as one line. With a word of 40 and a number of 60 the line is
    // 100 wide: the word's middle goes to -30, the number's to 20, and they meet at -10.
    const double width = word + cap->width();
    // With every trophy won there is no next step to show, so the line moves to the middle of the
    // plate; otherwise it is raised to leave room for the second row.
    const bool last = allTrophiesWon(scene_.game);
    const double y = last ? 0 : -capUp * l.scalerY;
    most->place((word - width) / 2, y);
    cap->place((width - cap->width()) / 2, y);
    most->tint = cap->tint = gold;
    cap_ = cap;
    if (last) return;

    const Frames& icons = scene_.sheets->smallIcons;
    drawn.sprite(plate, icons, "smalltrophy", {-trophyLeft, nextDown}, trophySize);
    drawn.sprite(plate, icons, "nextarrow", {-arrowLeft, nextDown}, arrowSize);
    const auto next = letters(scene_, plate, LetterSize::small, perTrophy);
    drawn.place(next, {nextRight, nextDown});
    next->tint = gold;
}

void WorkerPicker::createButtons(const Places& places) {
    const Layout& l = scene_.layout;
    const Frames& looks = scene_.sheets->collectButtons;
    const auto select = group->group();
    selectFace_ = select->sprite(looks, "yellow");
    const auto cancel = group->sprite(looks, "cancel");
    selectFace_->scale(l.collectbuttonScaler);
    selectFace_->desaturation = 1;  // until somebody is chosen
    cancel->scale(l.collectbuttonScaler);
    const double y = places.bottom - buttonHeight * l.collectbuttonScaler / 2;
    // Half a scaled button's width from the edge puts each button flush into its corner. The
    // cancel button borrows the width of the select button.
    const double aside = selectFace_->width() * l.collectbuttonScaler / 2;
    select->place(l.screenW - aside, y);
    cancel->place(aside, y);
    const Ref<Object> word = scene_.game.locale == "EN"
                                 ? Ref<Object>(letters(scene_, select, LetterSize::middle, "Select"))
                                 : Ref<Object>(Label(scene_, select, LetterSize::middle, "ok"));
    word->y = -letterUp * l.scalerY;
    selectButton = select;
    cancelButton = cancel;

    // The work is split: pressSelect() gives the sound and the hint, the last function hands over
    // the choice. Both check for an empty choice and a fully trained worker themselves, so a
    // change to that condition belongs in both.
    button(select, {.time = pressTime, .ease = Ease::outQuad, .decided = [this] { pressSelect(); }}, [this] {
        // Nothing may follow the signal here, as its listener may do away with the picker.
        if (chosen_ != 0 && !workoutFull(scene_.game, chosen_)) selected(chosen_);
    });
    button(cancel, {.time = pressTime, .ease = Ease::outQuad, .sound = scene_.sounds->click},
           [this] { cancelled(); });
}

// Runs for a tapped card and for the runner found at the start. Somebody not yet discovered can be
// chosen too, but is shown as "?" and the figure is told so. A fully trained worker also becomes
// chosen_; only the grey button and the check on selecting hold him back.
void WorkerPicker::choose(int workerType) {
    chosen_ = workerType;
    cards->choose(workerType);
    const bool known = scene_.game.workersDiscovered[workerType];
    namePlate_->visible = true;
    name->set(known ? workerNames[workerType] : "?");
    const Layout& l = scene_.layout;
    // Long names shrink to fit the plate, short ones are never enlarged. On a phone with scaler 1
    // the room is 200 * 0.84 = 168, so a name 210 wide gets 0.8 and one 100 wide keeps 1.
    name->scale(std::min(1.0, nameWidth * l.scaler * (l.iPad ? 1 : phonePlate) / name->width()));
    figure_->group->visible = true;
    figure_->wear(workerType, known);
    selectFace_->desaturation = workoutFull(scene_.game, workerType) ? 1 : 0;
}

/** Who can't be trained any further isn't taken: the player is shown how far it goes. */
void WorkerPicker::pressSelect() {
    if (chosen_ == 0) return;
    scene_.sounds->click();
    if (!workoutFull(scene_.game, chosen_) || !cap_) return;
    // A second press may come while the number is still shrinking; without the cancel two tweens
    // would pull at the same scale. 1 is the right size to return to on phones as well, because
    // the plate around it carries the smaller scale.
    cap_.anim.cancel();
    cap_->scale(popped);
    cap_.anim = tween(cap_, {.scaleX = 1, .scaleY = 1}, popsBack);
}
