// A phone with a notch: the strip beside it belongs to the status bar, whatever grows dark around them.
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_dialog.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/coin_rain_dialog.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "stage/drawing.h"

namespace {

/** A third as large as it is, for each look at its screen is a whole picture. */
device::Profile smallPhone() {
    // A copy of the profile, whose insets shrink with the screen so that the notch keeps its
    // proportion. A third of each side leaves a ninth of the pixels to save and read.
    auto phone = *device::findProfile("apple");
    phone.pixelWidth /= 3;
    phone.pixelHeight /= 3;
    phone.insets = {.top = phone.insets.top / 3, .bottom = phone.insets.bottom / 3};
    return phone;
}

class Notch : public testing::Test {
  protected:
    Notch() {
        player.wait(6000);
        player.putAside();
        // The measure for all later looks, so it is taken when nothing lies over the screen any
        // more.
        lit = look();
    }

    struct Light {
        double strip;
        double bar;
    };
    Light look() {
        const auto file = player.folder / "screen.png";
        EXPECT_TRUE(player.handset->stage.savePng(file));
        const stage::Photo photo(file);
        const int across = photo.width() / 2;
        // Both spots lie in the middle column: one halfway down the strip, one 3 pixels below its
        // end. With an inset of 30 these are rows 15 and 33. The red channel alone stands for the
        // brightness.
        const int top = static_cast<int>(player.scene().layout.topInset);
        const auto light = [&](int y) { return static_cast<double>(photo.at(across, y).r); };
        return {light(top / 2), light(top + 3)};
    }
    /** In close steps: nothing flashes up between. */
    void film(const std::string& what, int steps) {
        for (int step = 0; step < steps; ++step) {
            const Light now = look();
            // Strip and bar may differ in colour, so each is compared with its own lit value. If
            // 200 falls to 100 and 80 to 40, both are at 0.5; 80 falling only to 60 would give
            // 0.75 and fail.
            EXPECT_NEAR(now.strip / lit.strip, now.bar / lit.bar, 0.1) << what << ", step " << step;
            player.wait(140);
        }
    }
    void catchPresent(Flyer flyer) {
        player.scene().rewards->flyingReward->appear({.flyer = flyer, .force = true});
        player.wait(300);
        player.tap(player.scene().rewards->flyingReward->group);
    }

    Player player{smallPhone()};
    Light lit{};
};

TEST_F(Notch, IsAsBrightAsTheStatusBarWhileAPresentIsOpen) {
    for (const Flyer flyer : {Flyer::giftBox, Flyer::mysteryBox}) {
        SCOPED_TRACE(static_cast<int>(flyer));
        catchPresent(flyer);
        film("opens", 4);
        player.wait(5000);
        // Without this a present that never opened would pass, for an undimmed screen is even too.
        ASSERT_TRUE(player.scene().overlays.giftDialog->visible);
        film("is open", 1);
        player.away(60);
        film("after an absence", 2);
        player.scene().rewards->closeGiftDialog();
        film("closes", 3);
    }
}

TEST_F(Notch, IsAsBrightAsTheStatusBarBeforeACoinRain) {
    player.game().factory[1].factoryLevel = 30;
    player.scene().shop->upgrades->coinRainWanted();
    // Asks for the dialog directly; the four looks that follow cover the first half second of its
    // opening.
    film("opens", 4);
    ASSERT_TRUE(player.scene().shop->coinRain);
    player.away(60);
    film("after an absence", 2);
    player.scene().shop->closeCoinRain();
    film("closes", 3);
}

}  // namespace
