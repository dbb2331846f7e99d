/*
 * Checks how the speech bubble closes, where a tap on its hint leads, and that rebuilding its
 * parts keeps their order. The fixture makes the group visible directly, so no test has to wait
 * for somebody to speak.
 */
#include "floor/floor.h"
#include "floor/floor_test.h"

namespace {

class SpeechBubbleTest : public FloorTest {
  protected:
    SpeechBubbleTest() {
        floor.assemble();
        bubble().group->visible = true;
    }
    SpeechBubble& bubble() { return *scene.floor->speechBubble; }
    std::vector<Ref<Object>> parts() {
        std::vector<Ref<Object>> all;
        // The group numbers its children from 1, so the last index is the count itself.
        for (int i = 1; i <= bubble().group->count(); ++i) all.push_back(bubble().group->child(i));
        return all;
    }
};

TEST_F(SpeechBubbleTest, aTapClosesIt) {
    touch(Phase::began, bubble().texture);
    pass(50);
    // Pressing alone changes nothing; the bubble begins to shrink when the finger lifts.
    EXPECT_EQ(bubble().group->scaleX, 1);
    touch(Phase::ended, bubble().texture);
    EXPECT_LT(bubble().group->scaleX, 1);
    EXPECT_TRUE(bubble().group->visible);
    pass(250);
    // Once hidden the bubble gets its full size back, or it would be tiny the next time it is
    // shown.
    EXPECT_EQ(bubble().group->scaleX, 1);
    EXPECT_FALSE(bubble().group->visible);
}

TEST_F(SpeechBubbleTest, aTapOnTheHintLeadsToTheBuildersUnlessHeTalksOfWorkers) {
    int asked = 0;
    const auto heard = bubble().buildWanted.listen([&] { ++asked; });
    bubble().constructionHint = true;
    game.selectedTab = 2;
    // On tab 2 the tap neither closes the bubble nor asks for the builders.
    tap(bubble().texture);
    EXPECT_TRUE(bubble().group->visible);
    EXPECT_EQ(asked, 0);
    game.selectedTab = 1;
    bubble().clear();
    // Clearing ends the first bubble, so it is shown again and marked as a hint before the second
    // tap.
    bubble().group->visible = bubble().constructionHint = true;
    tap(bubble().texture);
    EXPECT_EQ(game.selectedTab, 3);
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(bubble().group->visible);
}

TEST_F(SpeechBubbleTest, newPartsTakeTheirOldPlaces) {
    const auto place = [this](const Ref<Object>& part) {
        const auto all = parts();
        // Places count from 1 like the group's children; a part that isn't in the group gets one
        // more than their number.
        return std::find(all.begin(), all.end(), part) - all.begin() + 1;
    };
    // The first round checks the bubble as assembled, the second after two parts were made anew.
    // The count of 13 shows that the old ones were removed, and the places that the new ones
    // weren't simply put on top.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(parts().size(), 13);
        EXPECT_EQ(place(bubble().speechText2), 11);
        EXPECT_EQ(place(bubble().product), 12);
        EXPECT_EQ(place(bubble().worker.group), 13);
        bubble().createSpeechBubbleHeadTexture();
        bubble().createSpeechBubbleProduct();
    }
    bubble().setupSpeechBubbleSprites();
    EXPECT_EQ(parts().size(), 13);
    // Setting up all sprites also hides the bubble that the fixture had shown.
    EXPECT_FALSE(bubble().group->visible);
}

TEST_F(SpeechBubbleTest, knowsAnIconForEveryFactory) {
    for (const int set : {1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 12, 13})
        EXPECT_TRUE(bubble().items.find("factory" + std::to_string(set))) << set;
    for (const char* shape : {"default", "brontell", "tornib", "connecting"})
        EXPECT_TRUE(bubble().shapes.find(shape)) << shape;
}

}  // namespace
