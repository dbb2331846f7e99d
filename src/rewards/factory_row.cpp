/*
 * Draws one factory's shelf in the list of earnings and plays its changes. The constructor settles
 * whether the factory is open: an open row gets level bar, product and sums, a closed one a
 * building site. refresh() reads the statistics into made and hands them to the show methods,
 * while sleep and incidents are laid over that look separately. An incident's look has no way back
 * within a row, so outdated() tells the owner to build a new one. pay() takes the coin and the sum
 * out of their places, and the next showWorth() puts them back.
 */
#include "rewards/factory_row.h"

#include <algorithm>
#include <string>

#include "floor/sleep_zs.h"
#include "game/boosts.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/level_bar.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/fill.h"
#include "scene/metals.h"
#include "scene/scene.h"

namespace {

// The shelf, in the units in which it is drawn
constexpr double gap = 6;  // at its sides, and half of it above and below
constexpr double edgeDown = 8;
constexpr double corner = 20;
constexpr double tileFrom = 15;  // from the left
constexpr double tileWidth = 118;
constexpr double tileIn = 15;     // above and below
constexpr double paperLeft = 51;  // of the product
constexpr double paperRight = 12;
constexpr double paperHeight = 110;  // on lower ones all is drawn smaller

// What lies on it, seen from its middle; the first three from the left edge
constexpr double iconIn = 74;
constexpr double barRight = 160;  // of the icon
constexpr double barRightPhone = 155;
constexpr double barUp = 17;
constexpr double barWidth = 166;
constexpr double lineDown = 35;  // the lower line
constexpr double coinIn = 14;    // from the bar's left end
constexpr double timesIn = 36;
constexpr double toolIn = 108;
constexpr double pillWidth = 124;
constexpr double productX = 91;
constexpr double productXPhone = 62;
constexpr double upperLine = 24;
constexpr double sumRight = 48;  // of the product
constexpr double coinSize = 0.64;
constexpr double toolSize = 0.6;
constexpr double productSize = 0.9;
constexpr Point awardAside{-34, -16};
constexpr double awardSize = 0.5;
constexpr Point upgradeAside{-24, -22};
constexpr Point letterAside{36, -30};
constexpr double zsSize = 0.8;
constexpr double zsSizeOfSome = 0.55;
constexpr double zsTime = 800;

constexpr Colour odd = rgb(90, 130, 160);
constexpr Colour even = rgb(110, 150, 180);
constexpr Colour unknown = rgb(79, 115, 144);
constexpr Colour unknownTile = rgb(100, 135, 162);
constexpr Colour sky = rgb(169, 216, 244);
constexpr Colour asleep = rgb(195, 205, 214);
constexpr Colour paper = rgb(255, 246, 226);
constexpr Colour ice = rgb(110, 220, 250);
constexpr Colour icyTile = rgb(217, 247, 255);
constexpr Colour icyPaper = rgb(234, 250, 255);
constexpr Colour wrap = rgb(55, 75, 90);
constexpr Colour wrappedTile = rgb(120, 142, 158);
constexpr Colour wrappedPaper = rgb(214, 224, 230);

constexpr const char* barSheet = "graphics/brontell_progress_bar_12.png";
constexpr const char* site = "graphics2/brontell_factory_site_01.png";

const Pace flashes{.time = 300, .ease = Ease::outQuad};
const Pace pulses{.time = 500, .ease = Ease::inOutQuad};
constexpr double pulsed = 1.4;
constexpr double doubledSize = 1.5;

// Coins fly to the player's others
constexpr double rises = 128;
// Rise and flight make 990 ms; the page that collects allows 1000 for the last landing.
constexpr double riseTime = 500;
constexpr double flyTime = 490;
constexpr double fadeTime = 100;

constexpr Colour darker(Colour c, float by) {
    return {c.r * by, c.g * by, c.b * by};
}

}  // namespace

// side_ is half the width in drawn units: 640 on the screen at a scaler of 0.5 gives 640. The
// shelf comes first, as the sums are fitted to its paper; the flash is made last and lies over the
// rest.
FactoryRow::FactoryRow(Scene& scene, const Ref<Group>& parent, int number, const Place& place)
    : View(scene.stage),
      factory(number),
      open(number <= factoriesOpen(scene.game)),
      group(own(parent->group())),
      scene_(scene),
      side_(place.width / scene.layout.scaler / 2) {
    group->place(scene.layout.screenW / 2, place.y);
    createShelf(place);
    if (open) {
        createLevel();
        createSums();
        refresh();
        showSleep();
    } else {
        createSite();
    }
    flash_ = group->box(place.width, place.height);
    flash_->alpha = 0;
}

// Defined here, where SleepZs is a complete type, as deleting zs_ requires.
FactoryRow::~FactoryRow() = default;

Ref<Text> FactoryRow::number(Point at, LetterSize size, double anchorX) {
    const auto text = letters(scene_, contents_, size);
    text->anchorX = anchorX;
    drawn_.place(text, at);
    return text;
}

// Takes edges in drawn units and scales them, turning them into a box placed by its middle.
Ref<Box> FactoryRow::area(const Ref<Group>& parent, const stage::Bounds& edges, double round, Colour tint) {
    const Layout& l = scene_.layout;
    const auto box = parent->box(edges.width() * l.scaler, edges.height() * l.scalerY, tint);
    drawn_.place(box, {edges.middle().x, edges.middle().y});
    box->corner = round * l.scaler;
    return box;
}

void FactoryRow::createShelf(const Place& place) {
    const Layout& l = scene_.layout;
    // Half a gap is left out above and below: a row 200 high at scale 1 reaches from -97 to 97,
    // which leaves 6 between neighbours.
    const double up = place.height / l.scalerY / 2 - gap / 2;
    const double left = -side_ + gap;
    edge_ = area(group, {left, -up, -left, up}, corner, odd);
    // Ends 8 units above the darker edge_, which shows below it as the shelf's thickness. Tile and
    // paper do it the other way round: they start 4 units lower than their edges, so they look
    // sunk in.
    face_ = area(group, {left, -up, -left, up - edgeDown}, corner, odd);
    const auto shine = area(group, {left + 16, -up + 4, -left - 16, -up + 10}, 3, stage::white);
    shine->alpha = 0.3;
    const double tileLeft = left + tileFrom;
    tileEdge_ = area(group, {tileLeft, -up + tileIn, tileLeft + tileWidth, up - tileIn}, corner, odd);
    tile_ = area(group, {tileLeft, -up + tileIn + 4, tileLeft + tileWidth, up - tileIn}, corner, sky);

    contents_ = group->group();
    const double product = l.iPad ? productX : productXPhone;
    const stage::Bounds sums{product - paperLeft, -up + tileIn - 4, -left - paperRight, up - tileIn};
    paperEdge_ = area(contents_, sums, corner, odd);
    paper_ = area(contents_, {sums.xMin, sums.yMin + 4, sums.xMax, sums.yMax}, corner, paper);
    const auto between = area(contents_, {sums.xMin + 24, 4, sums.xMax - 24, 7}, 1, darker(paper, 0.88F));
    between->alpha = 0.8;
    contents_->visible = open;

    const std::string set = std::to_string(scene_.game.currentFactorySet[factory]);
    icon = drawn_.sprite(group, scene_.sheets->upgradeIcons, open ? set + "-big" : "unknown",
                         {-side_ + gap + iconIn, 3});
    // Odd and even rows differ in shade. This also replaces the tints with which the areas were
    // made.
    if (open) return colour(factory % 2 == 0 ? even : odd, sky, paper);
    icon->tint = stage::black;
    icon->alpha = 0.5;
    colour(unknown, unknownTile, paper);
}

void FactoryRow::colour(Colour shelf, Colour tile, Colour sheet) {
    edge_->tint = darker(shelf, 0.6F);
    face_->tint = shelf;
    tileEdge_->tint = darker(shelf, 0.74F);
    tile_->tint = tile;
    paperEdge_->tint = darker(shelf, 0.62F);
    paper_->tint = sheet;
}

/** Something will be built here one day. */
void FactoryRow::createSite() {
    const Layout& l = scene_.layout;
    const auto cranes = group->picture(site);
    // Sets the picture's right end where the paper of an open row ends. width() is not scaled yet,
    // hence the factor.
    cranes->place((side_ - gap - paperRight) * l.scaler - cranes->width() / 2 * l.scaler, 0);
    drawn_.size(cranes);
}

void FactoryRow::createLevel() {
    const double barX = -side_ + gap + iconIn + (scene_.layout.iPad ? barRight : barRightPhone);
    const Frames pieces(stage_.sheet(barSheet));
    bar_ = drawn_.sprite(contents_, pieces, "background", {barX, -barUp});
    const auto fill = drawn_.sprite(contents_, pieces, "yellow", {barX, -barUp});
    fill->anchorX = 0;
    // Anchored at its left end, the fill has to move half its width to the left to cover the
    // background; fillUp() can then change it without moving that end.
    fill->x -= fill->width() / 2 * fill->scaleX;
    fill_ = fill;
    frame_ = drawn_.sprite(contents_, pieces, "foreground", {barX, -barUp});
    level_ = number({barX, -barUp + 2}, LetterSize::middle, 0.5);

    const double left = barX - barWidth / 2;
    const auto pill =
        area(contents_, {left - 2, lineDown - 19, left - 2 + pillWidth, lineDown + 19}, 19, stage::black);
    pill->alpha = 0.25;
    drawn_.sprite(contents_, scene_.sheets->smallIcons, "coin", {left + coinIn, lineDown}, coinSize);
    multiplier_ = number({left + timesIn, lineDown + 1}, LetterSize::small, 0);
    tool_ = drawn_.sprite(contents_, scene_.sheets->smallIcons, "goldentool", {left + toolIn, lineDown},
                          toolSize);
    upgrade_ = drawn_.sprite(contents_, scene_.sheets->powerUpIcons, "lightning",
                             {-side_ + gap + iconIn + upgradeAside.x, upgradeAside.y}, 0.76);
}

void FactoryRow::createSums() {
    const double x = scene_.layout.iPad ? productX : productXPhone;
    // On paper lower than 110 units the contents shrink, but higher paper does not enlarge them:
    // 88 units give 0.8, which puts the upper line at -19.2 and the lower at 28.
    const double size = std::min(1.0, paper_->height() / scene_.layout.scalerY / paperHeight);
    const double upper = -upperLine * size;
    const double lower = lineDown * size;
    product_ = drawn_.sprite(contents_, scene_.sheets->products, "1", {x, upper}, productSize * size);
    award_ = drawn_.sprite(contents_, scene_.sheets->powerUpIcons, "bestproduct",
                           {x + awardAside.x, upper + awardAside.y}, awardSize);
    amount_ = number({x + sumRight, upper + 2}, LetterSize::middle, 0);
    coin_ = drawn_.sprite(contents_, scene_.sheets->smallIcons, "coins", {x, lower - 3}, size);
    const auto worth = number({x + sumRight, lower - 2}, LetterSize::middle, 0);
    worth->tint = gold;
    worth_ = worth;
}

void FactoryRow::showTool() {
    const Game& game = scene_.game;
    const Metal& metal = metalOf(game.goldToolsMultiplier);
    tool_->visible = game.goldToolsMultiplier > 1;
    tool_->show(metal.tool);
    const int upgrade = game.factory[factory].factoryUpgradeLevel;
    // Shows the factory's bonus and the tools as one factor: 1.5 and 2 are written as X 3.
    multiplier_->set("X " +
                     stage::numberText(factoryBonusMultiplier.get(upgrade, 1) * game.goldToolsMultiplier));
    multiplier_->tint = metal.colour;
    // Long numbers have the line for themselves.
    const double room = (toolIn - timesIn - 14) * scene_.layout.scaler;
    // At a scaler of 1 there is room for 108 - 36 - 14 = 58, so a text 116 wide is halved. Shorter
    // texts go back to full size.
    multiplier_->scale(std::min(1.0, room / multiplier_->width()));
}

// True when the factory has opened or closed since the row was built, or when a mark is shown for
// an incident that is over. A new incident is no reason to rebuild, for showIncident() can add it
// to the row as it stands.
bool FactoryRow::outdated() const {
    const Game& game = scene_.game;
    const bool struck =
        coveredBy(game, factory) != 0 || game.incidents[Incident::resignation].activeFactory == factory;
    return open != (factory <= factoriesOpen(game)) || (mark_ && !struck);
}

// A closed row has none of the parts that are written to below, so it must stop here. made is
// renewed first because showWorth() reads it, and the page adds up its total from it.
void FactoryRow::refresh() {
    if (!open) return;
    made = getFactoryStatistics(scene_.game, factory, scene_.now());
    showLevel();
    showTool();
    showWorth();
}

void FactoryRow::showLevel() {
    const Game& game = scene_.game;
    const Factory& record = game.factory[factory];
    // Needs both the mark and the cover: before the mark is shown the bar stays in sight, and a
    // resignation, which covers nothing, does not hide it.
    const bool marked = mark_ && coveredBy(game, factory) != 0;
    const bool done = record.factoryLevel >= levelCap(game, factory);
    const bool still = standsStill(record);
    level_->set(record.factoryLevel);
    fillUp(fill_, levelShare(game, factory));
    // Green takes two things: the level cap is reached and the factory stands still. Standing
    // still also brings up the sign on the icon, a check at the cap and lightning below it.
    fill_->show(still && done ? "green" : "yellow");
    fill_->desaturation = bonusJobIn(game, factory) ? 1 : 0;
    frame_->show(still ? "outline" : "foreground");
    upgrade_->show(done ? "check" : "lightning");
    upgrade_->visible = still;
    fill_->visible = frame_->visible = level_->visible = !marked;
    product_->show(std::to_string(productFrame(factory, productInWork(game, factory))));
}

void FactoryRow::showWorth() {
    const Game& game = scene_.game;
    const bool blocked = coveredBy(game, factory) != 0;
    const bool job = bonusJobIn(game, factory);
    award_->visible = job;
    blocked ? amount_->set("???") : amount_->set(made.products);
    worth_->set(blocked ? "???" : formatShortNumberRounded(made.money));
    // Undoes pay() and showDoubled(): the lifts end first, then both parts get back their resting
    // state, and the line below makes them visible again after the fade. Running this in the
    // middle of a flight would break it off.
    flight_.clear();
    for (auto* part : {&coin_}) part->rest.restore(*part);
    worth_.rest.restore(worth_);
    coin_->alpha = worth_->alpha = job ? 0 : 1;  // it is paid in bills
}

/** Grey when everybody sleeps, and a little of it when some do. */
void FactoryRow::showSleep() {
    int people = 0;
    int sleepers = 0;
    for (const WorkerStats& slot : scene_.game.factory[factory].workerStats) {
        // Tables without a worker have type 0 and count neither as people nor as sleepers, so an
        // empty factory returns below and does not pass for one where everybody sleeps.
        people += slot.workerType != 0;
        sleepers += slot.workerType != 0 && slot.isSleeping;
    }
    if (sleepers == 0) return;
    const bool all = sleepers == people;
    icon->desaturation = all ? 1 : 0.8;
    if (all) tile_->tint = asleep;
    zs_ = std::make_unique<SleepZs>(scene_, contents_,
                                    Point{icon->x + 26 * scene_.layout.scaler, 2 * scene_.layout.scalerY},
                                    all ? zsSize : zsSizeOfSome, zsTime);
    zs_->rise();
}

void FactoryRow::wake() {
    zs_.reset();
    icon->desaturation = 0;
    // A covered factory keeps the tile colour that showIncident() gave it, and a closed one its
    // own.
    if (open && coveredBy(scene_.game, factory) == 0) tile_->tint = sky;
}

void FactoryRow::hide() {
    contents_->visible = icon->visible = false;
}

// The counterpart of hide(). A closed row gets back its icon alone; an open one flashes and shows
// its incident in the same moment, so the incident does not give itself away earlier.
void FactoryRow::reveal() {
    contents_->visible = open;
    icon->visible = true;
    if (!open) return;
    flash_->toFront();
    flash_->alpha = 1;
    tween(flash_, {.alpha = 0}, flashes);
    showIncident();
}

// Acts once, as long as there is no mark. A cover goes before a resignation: it recolours the
// shelf, changes the bar and takes away the Zs, while a resignation just adds a letter.
void FactoryRow::showIncident() {
    if (!open || mark_) return;
    const Game& game = scene_.game;
    if (const int kind = coveredBy(game, factory)) {
        const bool frozen = kind == Incident::iceBlock;
        frozen ? colour(ice, icyTile, icyPaper) : colour(wrap, wrappedTile, wrappedPaper);
        bar_->show(frozen ? "ice" : "bubble");
        zs_.reset();
        const auto question = letters(scene_, contents_, LetterSize::large, "?");
        question->place(bar_->x, bar_->y);
        mark_ = question;
    } else if (game.incidents[Incident::resignation].activeFactory == factory) {
        mark_ = drawn_.sprite(contents_, scene_.sheets->smallIcons, "envelope",
                              {icon->x / scene_.layout.scaler + letterAside.x, letterAside.y});
    } else {
        return;
    }
    // Comes after mark_ is set, since showLevel() reads it to hide the bar behind the question
    // mark.
    showLevel();
    pulseMark();
}

// Grows to 1.4 times the size and back, 500 ms each way, then starts again. The resting size is
// read at the start of a round and returned to exactly, so the mark does not creep larger.
void FactoryRow::pulseMark() {
    const Goal rest{.scaleX = mark_->scaleX, .scaleY = mark_->scaleY};
    tween(mark_, {.scaleX = pulsed * mark_->scaleX, .scaleY = pulsed * mark_->scaleY}, pulses,
          [this, rest] { tween(mark_, rest, pulses, [this] { pulseMark(); }); });
}

// Writes twice the sum and sets both parts to 1.5 times their size at once; the delay holds back
// just the shrinking, which takes 500 ms. It changes scales alone, so it can overlap with the
// flight in pay(), which moves places.
void FactoryRow::showDoubled(double delay) {
    worth_->set(formatShortNumberRounded(roundHalfUp(2 * made.money)));
    const auto pop = [&](auto& part) {
        part->scaleX = doubledSize * part.rest.scaleX;
        part->scaleY = doubledSize * part.rest.scaleY;
        part.anim = tween(part, part.rest.size(), {.time = 500, .ease = Ease::inQuad, .delay = delay});
    };
    pop(worth_);
    pop(coin_);
}

// Plays the flight and moves no money. With a delay of 400, coin and sum rise until 900 ms and
// reach the counter at 1390; the sum fades from 1290, and landed runs when that fade ends,
// together with the arrival.
void FactoryRow::pay(double delay, Point counter, Act landed) {
    const Layout& l = scene_.layout;
    // The counter comes in screen coordinates, while the parts are placed in those of contents_.
    const Point home = contents_->fromScreen(counter);
    amount_->set(0);
    const double up = rises * l.scaler;
    const auto fly = [&](const Ref<Object>& part) {
        flight_.emplace_back(part, scene_.layers.flyers);
        tween(part, {.y = part->y - up}, {.time = riseTime, .ease = Ease::inOutQuad, .delay = delay});
        tween(part, {.x = home.x, .y = home.y},
              {.time = flyTime, .ease = Ease::inQuad, .delay = delay + riseTime});
    };
    fly(coin_);
    fly(worth_);
    const Pace fade{.time = fadeTime, .delay = delay + riseTime + flyTime - fadeTime};
    tween(worth_, {.alpha = 0}, fade, [this, landed = std::move(landed)] {
        coin_->alpha = 0;
        landed();
    });
}
