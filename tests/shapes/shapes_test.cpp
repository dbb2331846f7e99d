// Whatever the shape of a phone, and whatever bars its system draws: every key can be pressed, and on as much
// of its face as on the phones that the game was built with. Nor does a board cut what hangs on the wall.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "floor/backdrop.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/order_board.h"
#include "gallery/screens.h"
#include "gym/gym.h"
#include "gym/visit.h"
#include "office/office.h"
#include "rewards/gift_dialog.h"
#include "rewards/rewards.h"
#include "scene/tabs.h"
#include "stage/touches.h"

namespace {

constexpr int step = 2;
constexpr double enough = 0.75;  // of what answers on the others
constexpr double across = 0.99;  // of the screen: no key, but what lies behind them
constexpr int settles = 2500;    // milliseconds

/** On a long phone the first of them are seen above the clipboard. */
bool isPerson(Visitor& visitor, const Ref<Object>& key) {
    Ref<Group> above = key->parent();
    while (above && above != visitor.scene().layers.people) above = above->parent();
    return static_cast<bool>(above);
}

/** Of each key that lies open, from the lowest up: how much of its face answers. */
using Faces = std::vector<double>;

Faces facesOn(Visitor& visitor) {
    visitor.clearAir();
    constexpr int points = 6;  // along each side
    const auto root = visitor.handset().stage.root();
    Faces faces;
    for (const Ref<Object>& key : stage::Touches::inReach(root)) {
        if (isPerson(visitor, key)) continue;
        const stage::Bounds face = key->bounds();
        const double middle = face.middle().x;
        if (face.width() > across * visitor.width() || middle < 0 || middle > visitor.width()) continue;
        int answers = 0;
        for (int i = 0; i < points * points; ++i) {
            const double x = face.xMin + (i % points + 0.5) / points * face.width();
            const double y = face.yMin + (i / points + 0.5) / points * face.height();
            const auto asked = stage::Touches::under(root, {x, y});
            if (!asked.empty() && asked.front() == key) ++answers;
        }
        faces.push_back(static_cast<double>(answers) / (points * points));
    }
    return faces;
}

/** What hangs on the wall is seen whole, or not at all. */
void expectNothingCut(Visitor& visitor) {
    constexpr double half = 0.28;  // of its frame is what it fills on each side of its middle
    const Floor& floor = *visitor.scene().floor;
    const stage::Bounds board = floor.orderBoard->texture->bounds();
    for (const auto& thing : floor.backdrop->decorations) {
        if (!thing || thing->alpha == 0) continue;
        const stage::Bounds frame = thing->bounds();
        const double gap = std::abs(frame.middle().x - board.middle().x) - board.width() / 2;
        const bool beside = gap >= half * frame.width();
        EXPECT_TRUE(beside || frame.middle().y + half * frame.height() <= board.yMin)
            << thing->name() << " on " << visitor.width() << " x " << visitor.height();
    }
}

std::map<std::string, Faces> goThroughRooms(const device::Profile& phone) {
    const auto known = [](const std::string& name) {
        return *std::ranges::find(screens, name, &Screen::name);
    };
    Visitor visitor(phone, known("gym").before);
    Scene& scene = visitor.scene();
    std::map<std::string, Faces> rooms;
    known("floor-1").way(visitor);
    rooms["floor"] = facesOn(visitor);
    expectNothingCut(visitor);
    for (const auto& [name, tab] : {std::pair{"workers", workersTab}, {"menu", menuTab}, {"shop", shopTab}}) {
        visitor.turnTo(tab);
        rooms[name] = facesOn(visitor);
    }
    scene.floor->gymDoor->enterGym();
    visitor.wait(settles);
    rooms["gym"] = facesOn(visitor);
    scene.gym->visit->turnTo(Visit::runners);
    visitor.wait(settles);
    rooms["runners"] = facesOn(visitor);
    scene.floor->gymDoor->returnFromGym();
    visitor.turnTo(menuTab);
    scene.office->open();
    visitor.wait(settles);
    rooms["office"] = facesOn(visitor);
    return rooms;
}

device::Profile phoneOf(int width, int height) {
    device::Profile phone;
    phone.pixelWidth = width;
    phone.pixelHeight = height;
    return phone;
}

/** What answers at least on a phone, a tablet and a short phone. */
const std::map<std::string, Faces>& usual() {
    static const auto rooms = [] {
        auto least = goThroughRooms(phoneOf(1080, 1920));
        for (const auto& phone : {phoneOf(768, 1024), phoneOf(640, 960)})
            for (const auto& [room, faces] : goThroughRooms(phone)) {
                EXPECT_EQ(faces.size(), least[room].size()) << room;
                std::ranges::transform(faces, least[room], least[room].begin(),
                                       [](double one, double other) { return std::min(one, other); });
            }
        return least;
    }();
    return rooms;
}

/** By its height for 100 of its width. */
class ShapesTest : public testing::TestWithParam<int> {};

TEST_P(ShapesTest, LeaveEveryKeyInReach) {
    constexpr int widths[] = {1000, 720, 1080, 750, 1200};
    constexpr device::Insets bars[] = {{}, {.top = 50}, {.bottom = 80}, {.top = 90, .bottom = 60}};
    const int number = GetParam() / step;
    const int width = widths[number % std::size(widths)];
    device::Profile phone = phoneOf(width, width * GetParam() / 100);
    phone.insets = bars[number % std::size(bars)];
    for (const auto& [room, faces] : goThroughRooms(phone)) {
        const Faces& least = usual().at(room);
        ASSERT_EQ(faces.size(), least.size()) << room;
        for (std::size_t i = 0; i < faces.size(); ++i)
            EXPECT_GE(faces[i], enough * least[i]) << room << ", key " << i;
    }
}

/** On a short phone its dialog covers the tabs. */
TEST(GiftTest, StartsAboveTheSystemsBar) {
    const struct {
        int width, height;
        device::Insets bars;
    } phones[] = {{1080, 1920, {.top = 72, .bottom = 144}},
                  {720, 1280, {.top = 50, .bottom = 96}},
                  {1600, 2560, {.top = 48, .bottom = 96}}};
    for (const auto& [width, height, bars] : phones) {
        device::Profile phone = phoneOf(width, height);
        phone.insets = bars;
        const auto gift = std::ranges::find(screens, std::string("gift-box"), &Screen::name);
        Visitor visitor(phone, gift->before);
        gift->way(visitor);
        const double key = visitor.scene().rewards->giftDialog->startButton->bounds().yMax;
        EXPECT_LT(key, visitor.height() * (1 - bars.bottom / height)) << width;
    }
}

INSTANTIATE_TEST_SUITE_P(FromASquareToTheLongest, ShapesTest, testing::Range(100, 236, step));

}  // namespace
