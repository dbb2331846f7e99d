/*
 * Checks what the boss says, how long he says it, and when he holds his tongue. Talks are started
 * through he(), while shape() tells which bubble picture is showing and boss() gives the face that
 * goes with it. Much depends on elapsed time: one saying can replace another, be followed by a
 * hint or a thought, or run on in several steps, so the tests look shortly before and after the
 * moments of change.
 */
#include "floor/boss_talk.h"
#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "floor/floor_test.h"
#include "game/purse.h"
#include "game/standing.h"
#include "text/locale.h"

namespace {

using Said = std::function<void(BossTalk&)>;

// Turns a fixed kind of talk into a plain function, so that it fits into a table of Said beside
// the lambdas that pass arguments.
template <Talk kind>
void about(BossTalk& he) {
    he.about(kind);
}
template <Incident::Kind kind>
void blockedBy(BossTalk& he) {
    he.blocked(kind);
}

// Puts him into factory 1, which is why the faces expected below begin with "1-".
class BossTalkTest : public FloorTest {
  protected:
    BossTalkTest() {
        floor.assemble();
        game.currentFactory = 1;
        game.currentFactorySet[1] = 3;
    }
    SpeechBubble& bubble() { return *scene.floor->speechBubble; }
    Boss& boss() { return *scene.floor->boss; }
    BossTalk& he() { return *scene.floor->bossAnim->talk; }
    // Gives the name of the bubble's picture, or "none" while the bubble is hidden. The static
    // string is there because a reference is returned and must outlive the call.
    const std::string& shape() {
        static const std::string none = "none";
        return bubble().group->visible ? bubble().texture->name() : none;
    }
    Ref<Object> somethingShown() { return stage.root()->group(); }
};

TEST_F(BossTalkTest, hasASayingForEverything) {
    struct Case {
        const char* name;
        Said said;
        const char* shape;
        const char* face;
        int time;
    };
    // The last column is the time in ms for which the bubble stays. The picture is bound as look,
    // since a variable named shape would hide the method that is called in the loop.
    for (const auto& [name, said, look, face, time] :
         std::vector<Case>{{"coins", [](auto& he) { he.coins(500); }, "coin", "1-happy", 1000},
                           {"bills", [](auto& he) { he.bills(2); }, "green", "1-happy", 1000},
                           {"hired", [](auto& he) { he.hired(17); }, "recruit", "1-happy", 600},
                           {"slogan", about<Talk::slogan>, "brontell", "1-happy", 1000},
                           {"surprise", about<Talk::surprise>, "none", "1-happy", 1000},
                           {"upgrade", about<Talk::upgradeDue>, "upgrade", "1-straight", 2000},
                           {"product", about<Talk::product>, "default", "1-worry", 2000},
                           {"rain of bills", [](auto& he) { he.billRain(1500); }, "love", "1-happy", 1500},
                           {"trophy", about<Talk::trophy>, "default", "1-happy", 1500},
                           {"rain of coins", [](auto& he) { he.coinRain(2500); }, "love", "1-happy", 2500},
                           {"build", about<Talk::buildHint>, "buyfactory", "1-straight", 2000},
                           {"wrapped", blockedBy<Incident::bubbleWrap>, "balloon", "1-worry", 1200},
                           {"frozen", blockedBy<Incident::iceBlock>, "ice", "1-worry", 1200},
                           {"duck", about<Talk::duck>, "default", "1-happy", 1200},
                           {"profits", about<Talk::goodProfits>, "coin", "1-happy", 3000},
                           {"connecting", about<Talk::connecting>, "connecting", "1-worry", 2000}}) {
        SCOPED_TRACE(name);
        said(he());
        EXPECT_EQ(shape(), look);
        EXPECT_EQ(boss().face->name(), face);
        // The bubble must last until 20 ms before its time and be gone 220 ms after it: for 1000
        // ms, it is there at 980 and away at 1220.
        pass(time - 20);
        EXPECT_EQ(shape(), look);
        pass(240);
        EXPECT_EQ(shape(), "none");
        // His hand must be back at rest too, or the next gesture would start from a crooked
        // position.
        EXPECT_EQ(boss().handRight->rotation, 0);
        EXPECT_EQ(boss().handRight->y, boss().handRight.rest.y);
        pass(2000);
    }
}

TEST_F(BossTalkTest, aTapOnABubbleThatFadesDoesntKeepIt) {
    // The loop below steps on by 10 ms until alpha first drops, so the tap comes just as the fade
    // has begun.
    he().about(Talk::product);
    while (bubble().group->alpha == 1) pass(10);
    tap(bubble().texture);
    EXPECT_FALSE(bubble().group->visible);
    EXPECT_EQ(bubble().group->alpha, 1);  // he has ended, and goes on
}

TEST_F(BossTalkTest, keepsSilentWhereNobodyWouldListen) {
    const auto over = [](Ref<Object>& place) { return [&place](bool on) { place->visible = on; }; };
    // The overlays are made beforehand and hidden, because over() merely switches visibility and
    // needs an object to switch.
    for (auto* place : {&scene.overlays.collectDialog, &scene.overlays.resetDialog,
                        &scene.overlays.recruitScreen, &scene.overlays.shareDialog}) {
        *place = somethingShown();
        (*place)->visible = false;
    }
    struct Reason {
        const char* name;
        std::function<void(bool)> set;
        // Names of the talks that come through in spite of the reason; an empty list means that he
        // says nothing from the table of talks below.
        std::vector<std::string> stillSaid;
    };
    const std::vector<Reason> reasons{
        {"asleep", [&](bool on) { boss().isSleeping = on; }, {}},
        {"gym", [&](bool on) { game.currentFactory = on ? gymNumber : 2; }, {}},
        {"new level told", [&](bool on) { game.levelUpTalkActive = on; }, {}},
        {"new level shown", [&](bool on) { game.levelingUp = on; }, {"level"}},
        {"earnings", over(scene.overlays.collectDialog), {}},
        {"trophy", over(scene.overlays.resetDialog), {}},
        {"photo", over(scene.overlays.shareDialog), {}},
        {"hiring", [&](bool on) { game.recruitAnimActive = on; }, {"hired"}},
        {"candidates", over(scene.overlays.recruitScreen), {"hired", "complaint"}},
    };
    const std::vector<std::pair<std::string, Said>> talks{
        {"coins", [](auto& he) { he.coins(1); }},
        {"level", about<Talk::levelUp>},
        {"hired", [](auto& he) { he.hired(1); }},
        {"complaint", [](auto& he) { he.notEnough(Currency::bills); }},
    };
    for (const auto& [name, set, stillSaid] : reasons)
        for (const auto& [what, said] : talks) {
            SCOPED_TRACE(name + std::string(", ") + what);
            set(true);
            said(he());
            // The bubble must show exactly when the talk is on the reason's list. Each of the 9
            // reasons meets each of the 4 talks.
            EXPECT_EQ(shape() != "none", std::count(stillSaid.begin(), stillSaid.end(), what) == 1);
            set(false);
            // Ends what was said, so that a bubble left open can't be taken for the answer to the
            // next talk.
            he().end();
        }
}

TEST_F(BossTalkTest, wordsFitIntoTheBubble) {
    for (const std::string_view language : locales) {
        // The order matters: the language is chosen first, then the texts are read in it, then the
        // bubble's sprites are set up anew with them.
        phone.device.profile.speak(language);
        readTexts(scene);
        bubble().setupSpeechBubbleSprites();
        const std::pair<const char*, Said> talks[] = {
            {"more bills", [](auto& he) { he.notEnough(Currency::bills); }},
            {"more coins", [](auto& he) { he.notEnough(Currency::coins); }},
            {"product", about<Talk::product>},
            {"any bills", about<Talk::moreBills>},
            {"connecting", about<Talk::connecting>},
        };
        for (const auto& [name, said] : talks) {
            SCOPED_TRACE(testing::Message() << language << ", " << name);
            said(he());
            pass(400);
            const auto words = bubble().speechText1B->bounds();
            const auto room = bubble().texture->bounds();
            EXPECT_TRUE(bubble().speechText1B->visible);
            // The height is checked in every language, the width only without the special font. On
            // the left a quarter of the bubble stays free: if it reaches from 100 to 300, the
            // words must start right of 150.
            EXPECT_GT(words.yMin, room.yMin);
            EXPECT_LT(words.yMax, room.yMax);
            if (game.specialFontEnabled) continue;                // pictures of words have free edges
            EXPECT_GT(words.xMin, room.xMin + room.width() / 4);  // beside its tip
            EXPECT_LT(words.xMax, room.xMax);
        }
    }
}

TEST_F(BossTalkTest, theLastWordCounts) {
    he().coins(500);
    // The coins would end at 1000 ms, and the bills come at 900. At 1800 the green bubble must
    // still be there, so the end of the first saying must not close the second.
    pass(900);
    he().bills(1);
    EXPECT_FALSE(bubble().speechText2->visible);
    pass(900);
    EXPECT_EQ(shape(), "green");
    he().about(Talk::product);
    // Here the second saying follows at once, and the worried face of the first must not come back
    // later.
    he().bills(1);
    pass(800);
    EXPECT_EQ(boss().face->name(), "1-happy");
}

TEST_F(BossTalkTest, hintsAtASecondFactoryWhenTheFirstIsFull) {
    openFactories(game, 1);
    // Eight workers leave the factory short of full and nine fill it. The coin bubble lasts 1000
    // ms, so at 1300 either the hint has followed it or nothing shows.
    for (const int workers : {8, 9}) {
        game.numberOfWorkers = workers;
        he().coins(500);
        pass(1300);
        EXPECT_EQ(bubble().constructionHint, workers == 9);
        EXPECT_EQ(shape(), workers == 9 ? "buyfactory" : "none");
    }
}

TEST_F(BossTalkTest, thinksOfTheTablesInTurnAmongTheWorkers) {
    game.selectedTab = 2;
    he().bills(1);
    // Once the bills have had their say, the thoughts begin by themselves: first the room, 3 s
    // later a time. Asking for the tables once more leads back to the room, so the two alternate.
    pass(2100);
    EXPECT_EQ(shape(), "thought");
    const std::string room = bubble().speechText1->letters();
    EXPECT_EQ(room, "10");
    pass(3000);
    EXPECT_EQ(bubble().speechText1->letters().size(), 8);  // 00:01:40
    he().about(Talk::tables);
    EXPECT_EQ(bubble().speechText1->letters(), room);

    scene.floor->bossAnim->sight.medalPanel = somethingShown();
    const int timers = stage.schedule.count();
    pass(3000);
    // One timer fewer means that the thoughts have stopped and don't plan another turn while the
    // medal is there.
    EXPECT_EQ(stage.schedule.count(), timers - 1);
    he().about(Talk::tables);
    EXPECT_EQ(shape(), "none");
}

TEST_F(BossTalkTest, goesOnThinkingWhenTheListOfFactoriesHasClosed) {
    game.selectedTab = 2;
    he().bills(1);
    // The dialog covers the moment at which the thought was due, about 2 s after the bills. It
    // must be tried again later, not dropped, to show within 600 ms of the dialog's going.
    scene.overlays.collectDialog = somethingShown();
    pass(4000);
    scene.overlays.collectDialog.remove();
    pass(600);
    EXPECT_EQ(shape(), "thought");
}

TEST_F(BossTalkTest, givesWayToTheMedalBesideHim) {
    game.selectedTab = 2;
    game.factory[1].workerStats[1].workerType = 17;
    scene.floor->bossAnim->sight.medalPanel = somethingShown();
    const std::pair<const char*, Said> talks[] = {{"coins", [](auto& he) { he.coins(1); }},
                                                  {"bills", [](auto& he) { he.bills(1); }},
                                                  {"touched", [](auto& he) { he.workerTouched(1); }}};
    for (const auto& [name, said] : talks) {
        said(he());
        EXPECT_NE(shape(), "none") << name;
        // Without the medal a thought would stand here after 2100 ms; beside it, the sayings still
        // show but nothing follows them.
        pass(2100);
        EXPECT_EQ(shape(), "none") << name;
    }
}

TEST_F(BossTalkTest, tellsOfANewLevelInThreeSteps) {
    game.factory[1].factoryLevel = 12;
    he().about(Talk::levelUp);
    pass(1000);
    EXPECT_EQ(bubble().image3->name(), "star3");
    EXPECT_EQ(bubble().speechText1->letters(), "12");
    // A happy face or a bill in between must not break off the story: star and level at 1 s, the
    // slogan's picture at 2 s, the trophy at 3.5 s.
    scene.floor->bossAnim->bossHappy();
    he().bills(1);
    pass(1000);
    EXPECT_EQ(shape(), "brontell");
    pass(1500);
    EXPECT_EQ(shape(), "default");
    EXPECT_TRUE(bubble().trophyImage->visible);
    scene.floor->bossAnim->bossHappy();
    pass(1500);
    // The talk counts as over before its last bubble has gone, so the flag and the bubble are
    // checked apart.
    EXPECT_FALSE(game.levelUpTalkActive);
    EXPECT_EQ(shape(), "default");
    pass(1600);
    EXPECT_EQ(shape(), "none");
}

TEST_F(BossTalkTest, anInterruptedLevelIsNotToldOn) {
    // The three moments fall into the three steps of the story, so that each step's pending timer
    // has to be cancelled.
    for (const int when : {500, 2000, 4000}) {
        he().about(Talk::levelUp);
        game.levelingUp = true;
        pass(when);
        he().interruptLevelUp();
        he().remove();
        EXPECT_FALSE(game.levelingUp);
        pass(5000);
        EXPECT_EQ(shape(), "none");
        // Breaking off must not leave him mute: the next saying shows at once.
        he().about(Talk::slogan);
        EXPECT_EQ(shape(), "brontell");
        pass(1500);
    }
}

TEST_F(BossTalkTest, aNewLevelOffTheFloorIsShownOnlyBriefly) {
    game.selectedTab = 3;
    he().about(Talk::levelUp);
    pass(1900);
    EXPECT_EQ(shape(), "none");
    // At 3.9 s the trophy would be showing on the floor; on another tab the later steps must not
    // come.
    pass(2000);
    EXPECT_EQ(shape(), "none");
}

}  // namespace
