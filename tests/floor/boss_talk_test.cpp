#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "floor/floor_test.h"

namespace {

class BossTalkTest : public FloorTest {
  protected:
    BossTalkTest() {
        floor.assemble();
        game.currentFactory = 1;
        game.currentFactorySet[1] = 3;
    }
    SpeechBubble& bubble() { return *scene.floor->speechBubble; }
    Boss& boss() { return *scene.floor->boss; }
    void talk(int kind, double value = 0) { scene.floor->bossAnim->bossTalk(kind, value); }
    const std::string& shape() {
        static const std::string none = "none";
        return bubble().group->visible ? bubble().texture->name() : none;
    }
    Ref<Object> somethingShown() { return stage.root()->group(); }
};

TEST_F(BossTalkTest, hasASayingForEverything) {
    struct Case {
        int kind;
        double value;
        const char* shape;
        const char* face;
        int time;
    };
    for (const auto& [kind, value, look, face, time] :
         std::vector<Case>{{Talk::coins, 500, "coin", "1-happy", 1000},
                           {Talk::bills, 2, "green", "1-happy", 1000},
                           {Talk::hired, 17, "recruit", "1-happy", 600},
                           {Talk::slogan, 0, "brontell", "1-happy", 1000},
                           {Talk::surprise, 0, "none", "1-happy", 1000},
                           {Talk::upgradeDue, 0, "upgrade", "1-straight", 2000},
                           {Talk::product, 0, "default", "1-worry", 2000},
                           {Talk::billRain, 1500, "love", "1-happy", 1500},
                           {Talk::trophy, 0, "default", "1-happy", 1500},
                           {Talk::coinRain, 2500, "love", "1-happy", 2500},
                           {Talk::buildHint, 0, "buyfactory", "1-straight", 2000},
                           {Talk::blocked, Incident::bubbleWrap, "balloon", "1-worry", 1200},
                           {Talk::blocked, Incident::iceBlock, "ice", "1-worry", 1200},
                           {Talk::duck, 0, "default", "1-happy", 1200},
                           {Talk::goodProfits, 0, "coin", "1-happy", 3000},
                           {Talk::connecting, 0, "connecting", "1-worry", 2000}}) {
        SCOPED_TRACE(testing::Message() << "talk " << kind);
        talk(kind, value);
        EXPECT_EQ(shape(), look);
        EXPECT_EQ(boss().face->name(), face);
        pass(time - 20);
        EXPECT_EQ(shape(), look);
        pass(240);
        EXPECT_EQ(shape(), "none");
        EXPECT_EQ(boss().handRight->rotation, 0);
        EXPECT_EQ(boss().handRight->y, boss().handRight.rest.y);
        pass(2000);
    }
}

TEST_F(BossTalkTest, aTapOnABubbleThatFadesDoesntKeepIt) {
    talk(Talk::product);
    while (bubble().group->alpha == 1) pass(10);
    tap(bubble().texture);
    EXPECT_FALSE(bubble().group->visible);
    EXPECT_EQ(bubble().group->alpha, 1);  // he has ended, and goes on
}

TEST_F(BossTalkTest, keepsSilentWhereNobodyWouldListen) {
    const auto over = [](Ref<Object>& place) { return [&place](bool on) { place->visible = on; }; };
    for (auto* place : {&scene.overlays.collectDialog, &scene.overlays.resetDialog,
                        &scene.overlays.recruitScreen, &scene.overlays.shareDialog}) {
        *place = somethingShown();
        (*place)->visible = false;
    }
    struct Reason {
        const char* name;
        std::function<void(bool)> set;
        std::vector<int> stillSaid;
    };
    const std::vector<Reason> reasons{
        {"asleep", [&](bool on) { boss().isSleeping = on; }, {}},
        {"gym", [&](bool on) { game.gymEnabled = on; }, {}},
        {"new level told", [&](bool on) { game.levelUpTalkActive = on; }, {}},
        {"new level shown", [&](bool on) { game.levelingUp = on; }, {Talk::levelUp}},
        {"earnings", over(scene.overlays.collectDialog), {}},
        {"trophy", over(scene.overlays.resetDialog), {}},
        {"photo", over(scene.overlays.shareDialog), {}},
        {"hiring", [&](bool on) { game.recruitAnimActive = on; }, {Talk::hired}},
        {"candidates", over(scene.overlays.recruitScreen), {Talk::hired, Talk::notEnough}},
    };
    for (const auto& [name, set, stillSaid] : reasons)
        for (const int kind : {Talk::coins, Talk::levelUp, Talk::hired, Talk::notEnough}) {
            SCOPED_TRACE(testing::Message() << name << ", talk " << kind);
            set(true);
            talk(kind, 1);
            EXPECT_EQ(shape() != "none", std::count(stillSaid.begin(), stillSaid.end(), kind) == 1);
            set(false);
            scene.floor->bossAnim->endTalk();
        }
}

TEST_F(BossTalkTest, wordsFitIntoTheBubble) {
    for (const char* language :
         {"en", "de", "fr", "it", "es", "pt", "ru", "ja", "ko", "zh-Hans", "zh-Hant"}) {
        phone.device.profile.speak(language);
        readTexts(scene);
        bubble().setupSpeechBubbleSprites();
        for (const int kind : {Talk::notEnough, Talk::product, Talk::moreBills, Talk::connecting})
            for (const int value : {1, 2}) {
                SCOPED_TRACE(testing::Message() << language << ", talk " << kind);
                talk(kind, value);
                pass(400);
                const auto words = bubble().speechText1B->bounds();
                const auto room = bubble().texture->bounds();
                EXPECT_TRUE(bubble().speechText1B->visible);
                EXPECT_GT(words.yMin, room.yMin);
                EXPECT_LT(words.yMax, room.yMax);
                if (game.specialFontEnabled) continue;                // pictures of words have free edges
                EXPECT_GT(words.xMin, room.xMin + room.width() / 4);  // beside its tip
                EXPECT_LT(words.xMax, room.xMax);
            }
    }
}

TEST_F(BossTalkTest, theLastWordCounts) {
    talk(Talk::coins, 500);
    pass(900);
    talk(Talk::bills, 1);
    EXPECT_FALSE(bubble().speechText2->visible);
    pass(900);
    EXPECT_EQ(shape(), "green");
    talk(Talk::product);
    talk(Talk::bills, 1);
    pass(800);
    EXPECT_EQ(boss().face->name(), "1-happy");
}

TEST_F(BossTalkTest, hintsAtASecondFactoryWhenTheFirstIsFull) {
    game.lastActiveFactory = 1;
    for (const int workers : {8, 9}) {
        game.numberOfWorkers = workers;
        talk(Talk::coins, 500);
        pass(1300);
        EXPECT_EQ(bubble().constructionHint, workers == 9);
        EXPECT_EQ(shape(), workers == 9 ? "buyfactory" : "none");
    }
}

TEST_F(BossTalkTest, thinksOfTheTablesInTurnAmongTheWorkers) {
    game.selectedTab = 2;
    talk(Talk::bills, 1);
    pass(2100);
    EXPECT_EQ(shape(), "thought");
    const std::string room = bubble().speechText1->letters();
    EXPECT_EQ(room, "10");
    pass(3000);
    EXPECT_EQ(bubble().speechText1->letters().size(), 8);  // 00:01:40
    talk(Talk::tables);
    EXPECT_EQ(bubble().speechText1->letters(), room);

    scene.floor->bossAnim->sight.medalPanel = somethingShown();
    const int timers = stage.schedule.count();
    pass(3000);
    EXPECT_EQ(stage.schedule.count(), timers - 1);
    talk(Talk::tables);
    EXPECT_EQ(shape(), "none");
}

TEST_F(BossTalkTest, goesOnThinkingWhenTheListOfFactoriesHasClosed) {
    game.selectedTab = 2;
    talk(Talk::bills, 1);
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
    for (const int kind : {Talk::coins, Talk::bills, Talk::workerTouched}) {
        talk(kind, 1);
        EXPECT_NE(shape(), "none") << kind;
        pass(2100);
        EXPECT_EQ(shape(), "none") << kind;
    }
}

TEST_F(BossTalkTest, tellsOfANewLevelInThreeSteps) {
    game.factory[1].factoryLevel = 12;
    talk(Talk::levelUp);
    pass(1000);
    EXPECT_EQ(bubble().image->name(), "star3");
    EXPECT_EQ(bubble().speechText1->letters(), "12");
    scene.floor->bossAnim->bossHappy();
    talk(Talk::bills, 1);
    pass(1000);
    EXPECT_EQ(shape(), "brontell");
    pass(1500);
    EXPECT_EQ(shape(), "default");
    EXPECT_TRUE(bubble().trophyImage->visible);
    scene.floor->bossAnim->bossHappy();
    pass(1500);
    EXPECT_FALSE(game.levelUpTalkActive);
    EXPECT_EQ(shape(), "default");
    pass(1600);
    EXPECT_EQ(shape(), "none");
}

TEST_F(BossTalkTest, anInterruptedLevelIsNotToldOn) {
    for (const int when : {500, 2000, 4000}) {
        talk(Talk::levelUp);
        game.levelingUp = true;
        pass(when);
        scene.floor->bossAnim->interruptLevelUpAnim();
        scene.floor->bossAnim->removeSpeech();
        EXPECT_FALSE(game.levelingUp);
        pass(5000);
        EXPECT_EQ(shape(), "none");
        talk(Talk::slogan);
        EXPECT_EQ(shape(), "brontell");
        pass(1500);
    }
}

TEST_F(BossTalkTest, aNewLevelOffTheFloorIsShownOnlyBriefly) {
    game.selectedTab = 3;
    talk(Talk::levelUp);
    pass(1900);
    EXPECT_EQ(shape(), "none");
    pass(2000);
    EXPECT_EQ(shape(), "none");
}

}  // namespace
