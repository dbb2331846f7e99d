/*
 * Lets a panel drop onto the stage and taps it, to check where it comes to rest, how dark the
 * screen behind it gets and from when on its cross answers.
 */
#include "scene/panel.h"

#include "floor/floor_test.h"
#include "scene/sounds.h"

namespace {

class PanelTest : public FloorTest {
  protected:
    PanelTest() {
        make(scene.sounds, scene.sheets);
        panel = std::make_unique<Panel>(
            scene, PanelLook{.picture = "graphics/brontell_exit_bg_03.png", .title = "cloud", .down = 50});
        // The handler destroys the panel while crossPressed is still being called, so after a tap
        // on the cross `panel` is null and must not be used.
        heard_ = panel->crossPressed.listen([this] {
            ++crossed;
            panel.reset();  // as its owner may
        });
    }

    static constexpr int landed = 800;
    std::unique_ptr<Panel> panel;
    int crossed = 0;

  private:
    std::shared_ptr<void> heard_;
};

TEST_F(PanelTest, DropsInOverADarkScreenAndGoesByItsCross) {
    EXPECT_FALSE(panel->shown());
    panel->show();
    EXPECT_LT(panel->panel->bounds().yMax, 0);
    pass(landed);
    EXPECT_NEAR(panel->picture->bounds().middle().y, stage.screen().height / 2 + 50 * scene.layout.scalerY,
                1);
    EXPECT_DOUBLE_EQ(panel->back->alpha, 0.75);
    tap(panel->title);
    EXPECT_EQ(crossed, 0);
    tap(panel->cross);
    EXPECT_EQ(crossed, 1);
    EXPECT_FALSE(panel);
}

TEST_F(PanelTest, TheCrossWaitsUntilItHasLanded) {
    panel->show();
    pass(420);  // down, but still settling
    tap(panel->cross);
    EXPECT_EQ(crossed, 0);
}

}  // namespace
