/*
 * Presses the keys of the menu's cabinet and of its settings on five phones, in three languages
 * each, and checks that the menu can still be used afterwards. For each language a new handset is
 * started over the same folder, so the saved game carries over from one to the next. That is why
 * sound and permission are put back before the handset is closed.
 */
#include <gmock/gmock.h>

#include "cloud/cloud.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "menu/settings.h"
#include "player.h"

namespace {

/** Whoever presses everything once, on their phone and in their language, can play on. */
class EveryPhone : public testing::TestWithParam<const char*> {
  protected:
    void begin(const char* language) {
        phone_ = *device::findProfile(GetParam());
        phone_.speak(language);
        // The old handset must be gone before the new one is built, since both work on the same
        // folder.
        player.handset.reset();
        player.handset = std::make_unique<Handset>(
            phone_, Handset::Place{.assets = ASSETS, .documents = player.folder.path}, player.clock);
        player.wait(6000);
        player.game().factory[1].factoryLevel = 10;
        player.scene().floor->tabSwitch->selectTab(4);
        player.wait(300);
    }
    void press(const Ref<Object>& key) {
        ASSERT_TRUE(key->shown());
        const auto area = key->bounds();
        EXPECT_GE(area.xMin, 0);
        EXPECT_LE(area.xMax, player.width());
        player.tap(key);
        player.wait(300);
        // Answers one alert after another until none is open, as an answer may bring up the next.
        for (auto& alerts = player.handset->phone.alerts; alerts.open(); player.wait(100)) alerts.answer(1);
    }
    void pressKeys() {
        for (const auto& key : menu().cabinet->keys) {
            if (!key) continue;
            press(key);
            if (menu().settings) pressSettings();
            // Some keys lead out of the cabinet; the way back is by another tab and then the
            // menu's again.
            if (!menu().cabinet->group->visible) comeBack();
            EXPECT_TRUE(menu().cabinet->group->visible);
            EXPECT_TRUE(player.game().uiActive);
        }
    }
    void comeBack() {
        player.putAside();
        for (const int tab : {1, 4}) {
            player.scene().floor->tabSwitch->selectTab(tab);
            player.wait(500);
        }
    }
    void pressSettings() {
        const Settings& all = *menu().settings;
        // Buttons that this phone doesn't have are empty and passed over.
        for (const auto& key : {all.musicButton, all.sfxButton, all.rateAppButton, all.notificationButton,
                                all.adSettingsButton, all.fbLikeButton, all.cloudButton})
            if (key) press(key);
        player.scene().cloud->closeDialog();
        EXPECT_EQ(all.musicButton->name(), "musicoff");
        EXPECT_EQ(all.sfxButton->name(), "sfxoff");
        EXPECT_EQ(all.notificationButton->name(), "exclamationon");
        // The cross ends the settings, so `all` must not be used after this.
        press(all.screen.cross);
        EXPECT_FALSE(menu().settings);
    }
    Menu& menu() { return *player.scene().menu; }

  private:
    device::Profile phone_;

  protected:
    Player player;
};

TEST_P(EveryPhone, AnswersEveryKey) {
    for (const char* language : {"en", "de", "ru"}) {
        SCOPED_TRACE(language);
        begin(language);
        pressKeys();
        // Each switch is pressed once and expected to end as "off". Left that way, the next
        // language would start from off and switch it on.
        player.game().musicVolume = player.game().sfxVolume = 1;
        player.game().notificationPermitState = 0;
        player.close();
    }
}

INSTANTIATE_TEST_SUITE_P(Phones, EveryPhone, testing::Values("android", "apple", "tablet", "short", "amazon"),
                         [](const auto& phone) { return std::string(phone.param); });

}  // namespace
