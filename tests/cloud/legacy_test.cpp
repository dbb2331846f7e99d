/*
 * An older app passes its game on in an address: a fixed beginning, then the record with its
 * special characters coded. The tests build such an address from a changed copy of the player's
 * game and open it on the phone, before anybody asked for it, after a tap on the dialog's button,
 * and while a purchase is being answered. Four trophies are the mark by which the older game is
 * recognised.
 */
#include "cloud/cloud.h"
#include "cloud/legacy_dialog.h"
#include "game/goods.h"
#include "game/new_game.h"
#include "game/record.h"
#include "player.h"
#include "store/cash_desk.h"
#include "store/store.h"

namespace {

/** What an older app holds: a player with four trophies, who wanted reminders. */
std::string olderGame(Player& player) {
    // A copy: the player's own game stays as it is, so a change seen there later can only have
    // come through the address.
    Game game = player.game();
    game.achievementProgress[Task::trophies] = 4;
    game.achievementProgress[Task::harvests] = 900;
    game.factory[1].factoryLevel = 33;
    game.notificationPermitState = 1;
    return writeRecord(game, static_cast<Seconds>(player.clock.today()));
}

std::string asAddress(const std::string& text) {
    std::string address;
    // Unsigned, because isalnum() must not get a negative number, and a byte above 127 would be
    // written with more than two digits.
    for (const unsigned char letter : text) {
        // Room for the percent sign, two digits and the closing zero: "{" becomes %7B.
        char coded[4];
        std::snprintf(coded, sizeof coded, "%%%02X", letter);
        address += std::isalnum(letter) ? std::string(1, static_cast<char>(letter)) : coded;
    }
    return address;
}

TEST(LegacyGame, IsTakenFromNobodyUnasked) {
    Player player;
    player.wait(9000);
    // Nobody has asked yet. The second attempt below comes with the dialog open but its button
    // untouched, and must fail just the same.
    player.handset->open("brontell://MIGRATIONres?" + asAddress(olderGame(player)));
    player.scene().cloud->offerLegacyGame();
    player.handset->open("brontell://MIGRATIONres?" + asAddress(olderGame(player)));
    EXPECT_EQ(player.game().achievementProgress[Task::trophies], 0);
}

TEST(LegacyGame, IsAskedForAndTakenOver) {
    Player player("apple");
    player.wait(9000);
    device::LocalDevice& phone = player.handset->phone;
    phone.links.apps = {"brontelllegacy://"};
    Cloud& cloud = *player.scene().cloud;
    cloud.offerLegacyGame();
    LegacyDialog& dialog = *cloud.legacyDialog;
    player.tap(dialog.okButton);  // it still falls
    player.wait(1000);
    EXPECT_TRUE(phone.links.opened.empty());
    player.tap(dialog.okButton);
    player.wait(3000);
    player.tap(dialog.okButton);  // nobody has answered
    player.wait(3000);
    // Both taps after the fall have sent a request. The phone still waits 3000 after the second
    // and has given up by 5500, when the cross lets the player leave.
    EXPECT_EQ(phone.links.opened.size(), 2U);
    EXPECT_TRUE(phone.alerts.busy());
    player.wait(2500);
    EXPECT_FALSE(phone.alerts.busy());
    EXPECT_TRUE(dialog.panel.cross->visible);

    const std::string answer = "brontell://MIGRATIONres?";
    const std::string older = asAddress(olderGame(player));
    const int level = player.game().factory[1].factoryLevel;
    // Four answers that must change nothing: an empty one, an empty record ("{}"), a broken code,
    // and the right record under another word.
    for (const std::string& other : {answer, answer + "%7B%7D", answer + "%", "brontell://event?" + older})
        player.handset->open(other);
    EXPECT_EQ(player.game().factory[1].factoryLevel, level);
    EXPECT_FALSE(dialog.checkMark->visible);
    // The other app is in front while it answers.
    player.handset->suspend();
    player.handset->open(answer + older);
    player.handset->resume();
    player.wait(100);
    // Fetched anew, since the takeover may have put another dialog in the place of the one above.
    const LegacyDialog& completion = *player.scene().cloud->legacyDialog;
    EXPECT_TRUE(completion.checkMark->visible);
    EXPECT_EQ(player.game().factory[1].factoryLevel, 33);
    // The older record says 1. That was an answer given to the other app, so it isn't taken over.
    EXPECT_EQ(player.game().notificationPermitState, 0);
    player.wait(2500);
    EXPECT_FALSE(completion.shown());

    // The app is ended and started again, so the trophies must have come from the disk.
    player.handset.reset();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().achievementProgress[Task::trophies], 4);
}

/** The store's word comes in the same moment. */
TEST(LegacyGame, HasWhatIsPaidForMeanwhile) {
    Player player;
    player.wait(9000);
    device::LocalDevice& phone = player.handset->phone;
    player.scene().cloud->offerLegacyGame();
    player.wait(1000);
    player.tap(player.scene().cloud->legacyDialog->okButton);
    player.wait(1000);
    // The purchase begins while the older app's answer is still awaited.
    player.scene().store->cashDesk->buy(slot::package1);
    phone.alerts.answer(1);
    phone.poll();
    player.handset->open("brontell://MIGRATIONres?" + asAddress(olderGame(player)));
    player.wait(5000);
    EXPECT_EQ(player.game().achievementProgress[Task::trophies], 4);
    // Exactly the bills of one package: the purchase is neither lost with the replaced game nor
    // credited twice.
    EXPECT_EQ(player.game().bills, goodsAt(slot::package1).bills);
}

}  // namespace
