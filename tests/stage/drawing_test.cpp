#include "stage/drawing.h"

#include <gmock/gmock.h>

namespace stage {
namespace {

constexpr Paint red{255, 0, 0};
constexpr Paint green{0, 255, 0};
constexpr Paint blue{0, 0, 255};
constexpr Paint dark{0, 0, 0};

class DrawingTest : public testing::Test {
  protected:
    DrawingTest() {
        pictures.sheet("white.png", 10, {{255, 255, 255}});
        pictures.sheet("lamps.png", 10, {red, green, blue}, {{"off", 1, 1}, {"blink", 2, 2}});
        pictures.save();
        stage = std::make_unique<Stage>(
            Screen{.width = 100, .height = 100, .assets = pictures.folder, .documents = pictures.folder},
            clock);
    }

    Paint at(int x, int y) {
        if (!photo) {
            const std::string file = pictures.folder / "photo.png";
            EXPECT_TRUE(stage->savePng(file));
            photo = std::make_unique<Photo>(file);
        }
        return photo->at(x, y);
    }

    Pictures pictures;
    HandClock clock;
    std::unique_ptr<Stage> stage;
    std::unique_ptr<Photo> photo;
};

TEST_F(DrawingTest, draws) {
    auto p = stage->root()->picture("white.png");
    p->place(50, 50);
    auto q = stage->root()->picture("lamps.png");
    auto s = stage->root()->sprite(stage->sheet("lamps.png"), "blink");
    s->place(20, 20);
    EXPECT_EQ(at(50, 50), (Paint{255, 255, 255}));
    EXPECT_EQ(at(20, 20), green);
    EXPECT_EQ(at(40, 40), dark);
}

}  // namespace
}  // namespace stage
