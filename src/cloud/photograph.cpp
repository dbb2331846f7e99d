/*
 * Builds a picture once out of sprites and afterwards only rearranges it. The constructor chooses
 * the frame, then creates either floor, boss, product pile and staff, or a souvenir and a
 * traveller. It places no people: that is left to pose(), which draws new faces, hands and places
 * for the sprites that exist. Positions are kept in drawn units and become screen units through
 * at(); in the group photo they are measured from the boss's body, whose height chest() gives.
 * Stacking follows the order of creation, corrected by toBack() and toFront().
 */
#include "cloud/photograph.h"

#include <string>
#include <utility>

#include "floor/backdrop.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "game/blockers.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr const char* frameFile = "graphics/brontell_photo_frame_02.png";
constexpr double shadowAside = 12;
constexpr double shadowAlpha = 0.25;
constexpr double floorMargin = 30;  // the floor ends under the frame
constexpr double frameCorner = 20;
constexpr double tilesAcross = 0.5;

// A share, not units: in a frame 400 high it means 60 above the middle.
constexpr double bossHeadUp = 0.15;  // from the middle of the picture, of the frame's height
constexpr double pointingHand = 25;  // degrees

/** The pile of products beside him: where each lies, and how far it may lie off. */
struct Spot {
    Point place;
    // Left is negative and is added as it stands, while down counts both ways. The fifth product,
    // {40, -32} with -2, 4, 3, lands between 166 and 172 across and between 43 and 37 above the
    // boss's body.
    int left, right, down;
};
constexpr Point pileFromBody{128, -8};
constexpr Spot pile[] = {{{0, -8}, -3, 3, 3},   {{28, -10}, -3, 3, 3}, {{58, -7}, -4, 6, 3},
                         {{20, -32}, -3, 5, 3}, {{40, -32}, -2, 4, 3}, {{25, -40}, -3, 3, 3},
                         {{10, -60}, -3, 3, 3}, {{40, -70}, -4, 4, 3}, {{30, -80}, -3, 3, 6},
                         {{32, 6}, -8, 8, 3}};

// Five stand behind, four before them; seen from the boss's body.
constexpr int inTheBack = 5;
constexpr Point backRow{-167, 142};
constexpr Point frontRow{-119, 184};
// Gives -167, -84, -1, 82 and 165 in the back row and -119, -36, 47 and 130 in the front row, so
// those in front stand near the gaps of those behind.
constexpr double besideEachOther = 83;
constexpr Point medalPlace{7, -14};

/** Where postcards come from, and the souvenirs of the place. */
struct Place {
    const char* file;
    // The number of a frame in the souvenir sheet. With four to a place the desert owns 5 to 8 and
    // the beach 1 to 4, so the ranges must not overlap when a place is added.
    int firstSouvenir;
};
constexpr Place places[] = {{"graphics/brontell_photo_desert_01.png", 5},
                            {"graphics/brontell_photo_beach_02.png", 1},
                            {"graphics/brontell_photo_space_01.png", 13},
                            {"graphics/brontell_photo_north_01.png", 9}};
constexpr int souvenirsPerPlace = 4;
constexpr const char* souvenirs = "graphics/brontell_offer_photo_products_01.png";
/** Across in units, down as a share of the frame. */
constexpr struct {
    double right, down;
    // Sideways only; up and down all spots share souvenirOffDown.
    int off;
} souvenirSpots[] = {{128, 0.32, 6},  {-128, 0.27, 4}, {100, 0.34, 7},
                     {-100, 0.33, 6}, {110, 0.24, 7},  {-110, 0.25, 6}};
constexpr int souvenirOffDown = 6;
constexpr double souvenirShadowDown = 28;
constexpr double travellerSize = 1.45;
constexpr double travellerUp = 32;          // above the middle of the back row
constexpr double waves[] = {0, 8, 16, 12};  // how far up and out he holds his hands

}  // namespace

Photograph::Photograph(Scene& scene, const Ref<Group>& parent, Kind kind)
    : group(parent->group()), scene_(scene), kind_(kind) {
    // Drawn once, so all poses of one postcard come from the same place. A group photo draws it
    // too but never reads it.
    place_ = randomBetween(0, static_cast<int>(std::size(places)) - 1);
    const char* file = kind == Kind::postcard ? places[place_].file : frameFile;
    frame = group->picture(file);
    // The box for the shadow needs the final size, so the scale is worked out by hand here,
    // whereas the frame picture itself is scaled by drawn_.
    const double width = frame->width() * scene.layout.scaler;
    const double height = frame->height() * scene.layout.scalerY;
    drawn_.size(frame);
    frameShadow = group->box(width, height, stage::black);
    frameShadow->place(at({shadowAside, shadowAside}).x, at({shadowAside, shadowAside}).y);
    frameShadow->alpha = shadowAlpha;
    if (kind == Kind::group) frameShadow->corner = frameCorner * scene.layout.scaler;
    if (kind == Kind::group) {
        createFloor(width, height);
        createBoss();
        createPile();
        createStaff();
    } else {
        createSouvenir();
        createTraveller();
    }
    // Must come after createFloor(), which sends its own boxes to the back: done earlier, the
    // shadow would end up in front of the floor.
    frameShadow->toBack();
}

double Photograph::chest() const {
    // The inverse of the head's offset: adding headUp here leaves the head the wanted share above
    // the middle once the figure puts it that far above its body. The result is in drawn units, so
    // callers still pass it through at().
    return BossFigure::headUp - bossHeadUp * frame->height();
}

Point Photograph::at(Point drawn) const {
    return {drawn.x * scene_.layout.scaler, drawn.y * scene_.layout.scalerY};
}

// The point is relative to the parent and in drawn units. It is scaled here, so one that has
// already gone through at() would be scaled twice.
Ref<Sprite> Photograph::add(const Ref<Group>& parent, const Frames& frames, const std::string& name,
                            Point there, double size) const {
    const auto made = parent->sprite(frames, name);
    made->place(at(there).x, at(there).y);
    drawn_.size(made, size);
    return made;
}

// --- the group photo ---

void Photograph::createFloor(double width, double height) {
    const Game& game = scene_.game;
    const Palette& colours = scene_.floor->backdrop->palettes[game.currentFactorySet[game.currentFactory]];
    // Taken off the whole width and height, so half of it shows at either side.
    const double less = floorMargin * scene_.layout.scaler;
    const auto tiles = group->box(width - less, height - less, colours.floor);
    tiles->fill(floorTiles(game.factory[game.currentFactory].factoryUpgradeLevel));
    tiles->fillScaleX = tiles->fillScaleY = tilesAcross;
    // The plain colour follows to the back after the tiles and so lies beneath them; both lie
    // behind the frame.
    tiles->toBack();
    group->box(width - less, height - less, colours.back)->toBack();
}

void Photograph::createBoss() {
    const Game& game = scene_.game;
    const Catalogue& sheets = *scene_.sheets;
    const Ref<Group> desk = group->group();
    // Body, desk, head and hands are all placed inside this group, so their offsets count from the
    // chest and not from the middle of the picture.
    drawn_.place(desk, {0, chest()});
    boss_.addBody(desk, sheets.bossBodies);
    // Between body and head on purpose: what is added later covers what came before, so the desk
    // hides the body while the hands lie upon it.
    add(desk, sheets.bossDesks, std::to_string(game.factory[game.currentFactory].bossLevel),
        {0, BossFigure::deskDown});
    boss_.addHead(desk);
    boss_.addFace(sheets.bossFaces);
    boss_.addHands(desk, sheets.bossHands);
    // Both hands come from the same sheet, so one is mirrored. poseHand() changes only frame and
    // rotation and leaves this alone.
    boss_.handLeft->scaleX *= -1;
    boss_.dress();
}

void Photograph::createPile() {
    const Game& game = scene_.game;
    // Products are numbered through all factories: the first factory's keep their own id, the
    // second's start after productsPerFactory.
    const int product =
        (game.currentFactory - 1) * productsPerFactory + game.factory[game.currentFactory].currentProductId;
    // Scattered once, when the picture is made; pose() does not touch the pile. Later spots lie
    // over earlier ones.
    for (const Spot& spot : pile)
        add(group, scene_.sheets->products, std::to_string(product),
            {pileFromBody.x + spot.place.x + randomBetween(spot.left, spot.right),
             chest() + pileFromBody.y + spot.place.y + randomBetween(-spot.down, spot.down)});
}

// Everybody gets a group of their own, so that body, face, hands and medal can be moved or brought
// to the front together.
Photograph::Person Photograph::createPerson() {
    Person person;
    person.group = group->group();
    person.figure = Figure(scene_, person.group, person.group);
    return person;
}

void Photograph::createStaff() {
    const Game& game = scene_.game;
    const bool event = inEvent(game);
    // The event keeps its own multiplier; the value 2 is what turns robots golden below.
    const int golden = event ? game.eventData.eventGoldenRobotMultiplier : game.goldenRobotMultiplier;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        const WorkerStats& worker = scene_.floor->workers[table]->slot();
        // Empty tables add nobody, so people_ can be shorter than the number of tables, and its
        // index is not a table number.
        if (!employed(worker)) continue;
        Person person = createPerson();
        person.robot = worker.robotType != 0;
        if (person.robot)
            person.figure.robot(worker.robotType, golden == 2);
        else
            person.figure.person(std::max(1, worker.workerType));
        // A child of the person's group, so it follows wherever lineUp() puts its owner.
        if (worker.medal) add(person.group, scene_.sheets->smallIcons, "medalsmall", medalPlace);
        people_.push_back(std::move(person));
    }
}

// --- the postcard ---

void Photograph::createSouvenir() {
    // Made before the souvenir, so that it lies under it.
    souvenirShadow_ = group->picture("graphics/brontell_worker_shadow_01.png");
    drawn_.size(souvenirShadow_);
    souvenir_ = add(group, Frames(scene_.stage.sheet(souvenirs)), "1", {});
    // The spots are worked out once and stored in screen units, so placeTraveller() must not scale
    // them again. In a frame 400 high the first lies between 122 and 134 across and between 122
    // and 134 down.
    for (const auto& spot : souvenirSpots)
        souvenirPlaces_.push_back(
            at({spot.right + randomBetween(-spot.off, spot.off),
                spot.down * frame->height() + randomBetween(-souvenirOffDown, souvenirOffDown)}));
}

void Photograph::createTraveller() {
    const Game& game = scene_.game;
    const int table = resignedSlot(game);
    // Slots count from 1, so 0 means that nobody has resigned. The card then shows its souvenir
    // alone, and the loops in pose() have nothing to do.
    if (table == 0) return;
    const int who = game.incidents[Incident::resignation].incidentStatus[table];
    Person person = createPerson();
    // One number holds both kinds: up to resignedRobot it is a worker type, above it a robot. A
    // value of resignedRobot + 3 is robot 3.
    person.robot = who > Incident::resignedRobot;
    if (person.robot)
        person.figure.robot(who - Incident::resignedRobot, game.goldenRobotMultiplier == 2);
    else
        person.figure.person(who);
    people_.push_back(std::move(person));
}

// --- a new picture ---

void Photograph::pose() {
    // Needed once after construction too, since nobody has a place before it. Faces do not depend
    // on places, so they are drawn first for both kinds.
    for (Person& person : people_) lookAbout(person);
    if (kind_ == Kind::postcard) return placeTraveller();
    poseBoss();
    lineUp();
}

/** Mostly he behaves. */
void Photograph::poseBoss() {
    const std::string factory = std::to_string(scene_.game.currentFactory);
    const int eyes = randomBetween(1, 27);
    if (eyes <= 8) boss_.eyes->show("eyesstraight");
    if (eyes > 8 && eyes <= 16) boss_.eyes->show("eyesdown");
    if (eyes > 16 && eyes <= 19) boss_.eyes->show("eyesleft");
    if (eyes == 22) boss_.eyes->show("eyesright");
    // Rolls 23 to 27 give funny1 to funny5, so he pulls a face in five of 27 pictures.
    if (eyes > 22) boss_.eyes->show("funny" + std::to_string(eyes - 22));
    // One in eight is straight and one is rage; angry and happy have three each.
    const int mood = randomBetween(1, 8);
    boss_.face->show(factory + (mood == 1   ? "-straight"
                                : mood <= 4 ? "-angry"
                                : mood <= 7 ? "-happy"
                                            : "-rage"));
    // Opposite turns, so that the two hands mirror each other when they point.
    poseHand(boss_.handLeft, pointingHand);
    poseHand(boss_.handRight, -pointingHand);
}

void Photograph::poseHand(const Ref<Sprite>& hand, double turn) {
    const std::string set = std::to_string(scene_.game.currentFactorySet[scene_.game.currentFactory]);
    // Open in eight of ten pictures. Each hand rolls for itself, so one may point while the other
    // rests.
    const bool open = randomBetween(1, 10) <= 8;
    hand->show(set + (open ? "-1" : "-2"));
    // An open hand must be set back to 0, or it would keep the turn from an earlier picture.
    hand->rotation = open ? 0 : turn;
}

void Photograph::lookAbout(Person& person) {
    // Robots get no new expression.
    if (person.robot) return;
    const int eyes = randomBetween(1, 24);
    const int mouth = randomBetween(1, 20);
    Face& face = person.figure.face;
    // Drawn apart from the eyes, so any mouth can meet any eyes; 17 of 20 smile.
    const char* mood = mouth <= 17   ? "mouthsmile"
                       : mouth == 18 ? "mouthstraight"
                       : mouth == 19 ? "mouthworry"
                                     : "mouthsurprise";
    // Fifteen of 24 look straight ahead, three look to either side, two are tired and one has
    // closed eyes. Tired and closed eyes need the matching lids.
    if (eyes <= 15)
        face.look("eyesstraight", mood);
    else if (eyes <= 18)
        face.look("eyesleft", mood);
    else if (eyes <= 21)
        face.look("eyesright", mood);
    else if (eyes <= 23)
        face.look("eyestired", mood, Face::Lids::tired);
    else
        face.look("eyesclosed", mood, Face::Lids::closed);
}

void Photograph::lineUp() {
    std::vector<int> slots(tablesPerFactory);
    for (int i = 0; i < tablesPerFactory; ++i) slots[static_cast<std::size_t>(i)] = i;
    // A fair shuffle from the end: each place swaps with one at or before it, itself included.
    // Starting the draw above i would disturb places that are already settled.
    for (int i = tablesPerFactory - 1; i > 0; --i)
        std::swap(slots[static_cast<std::size_t>(i)], slots[static_cast<std::size_t>(randomBetween(0, i))]);
    std::vector<Ref<Group>> inFront(tablesPerFactory);
    for (std::size_t i = 0; i < people_.size(); ++i) {
        const int slot = slots[i];
        const bool back = slot < inTheBack;
        const Point row = back ? backRow : frontRow;
        // Slot 6 is the second in front: 83 * (6 - 5) = 83, which puts it at -119 + 83 = -36, 184
        // below the chest.
        const double along = besideEachOther * (back ? slot : slot - inTheBack);
        const Point there = at({row.x + along, chest() + row.y});
        people_[i].group->place(there.x, there.y);
        // Filed by slot and not by person, because the slot decides who covers whom.
        inFront[static_cast<std::size_t>(slot)] = people_[i].group;
    }
    // Brought forward from slot 0 up, so the front row ends up over the back row, and each person
    // over the neighbour to the left.
    for (const Ref<Group>& one : inFront) one->toFront();
}

void Photograph::placeTraveller() {
    // For the desert this draws 5 + 0 to 5 + 3, so 5 to 8.
    souvenir_->show(std::to_string(places[place_].firstSouvenir + randomBetween(0, souvenirsPerPlace - 1)));
    const Point spot = souvenirPlaces_[static_cast<std::size_t>(
        randomBetween(0, static_cast<int>(souvenirPlaces_.size()) - 1))];
    souvenir_->place(spot.x, spot.y);
    souvenirShadow_->place(spot.x, spot.y + souvenirShadowDown * scene_.layout.scalerY);
    // The middle of the back row, -167 + 2 * 83 = -1, and 142 - 32 = 110 below the chest.
    const Point there = at({backRow.x + 2 * besideEachOther, chest() + backRow.y - travellerUp});
    for (Person& person : people_) {
        person.group->place(there.x, there.y);
        person.group->scale(travellerSize);
        const double wave = waves[randomBetween(0, static_cast<int>(std::size(waves)) - 1)];
        for (std::size_t i = 0; i < person.figure.hands.size(); ++i) {
            auto& hand = person.figure.hands[i];
            // The first hand moves left and the second right, while both rise by the same amount.
            const double side = i == 0 ? -1 : 1;
            // Measured from the resting place and not from where the hand is now, so waves do not
            // add up from picture to picture. A wave of 16 moves it 16 out and 16 up.
            hand->x = hand.rest.x + side * wave * scene_.layout.scaler;
            hand->y = hand.rest.y - wave * scene_.layout.scalerY;
        }
    }
}
