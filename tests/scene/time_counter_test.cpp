/*
 * Runs countdowns on a clock that the tests advance, from half a day to weeks. The end times lie
 * in the game, and a TimeCounter reads them in each frame, shows what is left and reports the end
 * through the scene's countdownEnded, which the fixture collects in `ended`. The tests care about
 * when an end is reported, that it comes once, and what happens to counters that are hidden,
 * called off or destroyed. Two more tests set labels in English and Japanese.
 */
#include "scene/time_counter.h"
#include "game/standing.h"

#include <gmock/gmock.h>

#include "device/documents.h"
#include "device/local.h"
#include "folder.h"
#include "game/new_game.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TimeCounterTest : public testing::Test {
  protected:
    explicit TimeCounterTest(const char* language = "en") {
        // The language has to be chosen before the device and the scene are made from this
        // profile.
        profile.speak(language);
        phone = std::make_unique<device::LocalDevice>(profile, documents, clock);
        game = newGame(profile);
        openFactories(game, 5);
        game.dailyDrawsLeft = 0;
        scene = std::make_unique<Scene>(game, stage, phone->device);
        readTexts(*scene);
        scene->sheets = std::make_unique<Catalogue>(*scene);
        scene->tabs = std::make_unique<Tabs>(*scene);
        scene->statusBar = std::make_unique<StatusBar>(*scene);
        heard = scene->countdownEnded.listen([this](Countdown kind) { ended.push_back(kind); });
    }

    std::unique_ptr<TimeCounter> counter(Countdown kind) {
        return std::make_unique<TimeCounter>(*scene, stage.root(), kind);
    }
    // Advances by whole seconds with a frame after each, so that an end is noticed in the second
    // it falls due.
    void pass(Seconds seconds) {
        for (; seconds > 0; seconds--) {
            clock.advance(1000);
            stage.advance();
        }
    }
    Seconds now() const { return static_cast<Seconds>(clock.today()); }

    // Members go in the reverse order: `heard` stops listening first, then the scene goes, and the
    // game, the stage and the clock that it refers to outlive it.
    stage::HandClock clock;
    device::Profile profile;
    Folder folder;
    device::Documents documents{folder.path};
    std::unique_ptr<device::LocalDevice> phone;
    stage::Stage stage{{.width = 1080, .height = 1920, .assets = ASSETS}, clock};
    Game game;
    std::unique_ptr<Scene> scene;
    std::vector<Countdown> ended;
    std::shared_ptr<void> heard;
};

TEST_F(TimeCounterTest, countsWhileItIsShown) {
    const auto rage = counter(Countdown::bossRage);
    rage->resetTimer();
    rage->show();
    EXPECT_EQ(rage->timeText->letters(), "12:00:00");
    pass(2);
    EXPECT_EQ(rage->timeText->letters(), "11:59:58");
    // Hiding stops the text, which still shows the old time two seconds later.
    rage->hide();
    pass(2);
    EXPECT_EQ(rage->timeText->letters(), "11:59:58");
}

TEST_F(TimeCounterTest, endsThoughItIsHidden) {
    game.buildFactoryId = 2;
    openFactories(game, 1);
    const auto factory = counter(Countdown::nextFactory);
    // Gives a building time of 120 seconds: nothing has ended after 119, and the next one does it,
    // though the counter is hidden.
    factory->resetTimer(true);
    factory->hide();
    pass(119);
    EXPECT_THAT(ended, IsEmpty());
    pass(1);
    EXPECT_THAT(ended, ElementsAre(Countdown::nextFactory));
    EXPECT_EQ(game.buildFactoryId, 0);
    pass(200);
    // The end has cleared buildFactoryId, so the long time afterwards must not report it again.
    EXPECT_EQ(ended.size(), 1);
}

TEST_F(TimeCounterTest, goesOnAfterARestart) {
    // The end times are set before the counters are made, as in a game that was saved and loaded.
    // The boss's rage ended 500 seconds ago and is reported in the first frame, the motivator
    // after 5 seconds and the gym after 20.
    game.motivator.motivatorBuildEndTime = now() + 5;
    game.bossRageBuildEndTime = now() - 500;
    game.gymData = {.state = GymState::active, .gymStartTime = now() - 100, .gymEndTime = now() + 20};
    const auto motivator = counter(Countdown::motivator);
    const auto rage = counter(Countdown::bossRage);
    const auto gym = counter(Countdown::gym);
    pass(1);
    EXPECT_THAT(ended, ElementsAre(Countdown::bossRage));
    pass(4);
    EXPECT_THAT(ended, ElementsAre(Countdown::bossRage, Countdown::motivator));
    game.networkTimeOffset = 0;  // the network answers late
    pass(16);
    EXPECT_EQ(ended.back(), Countdown::gym);
    EXPECT_EQ(game.gymData.state, GymState::completed);
}

TEST_F(TimeCounterTest, whatWasCalledOffDoesNotEnd) {
    game.buildFactoryId = 2;
    openFactories(game, 1);
    const auto factory = counter(Countdown::nextFactory);
    factory->resetTimer();
    // No factory is being built any more, so the counter has nothing to report when its time
    // comes.
    game.buildFactoryId = 0;
    auto offer = counter(Countdown::specialOffer);
    offer->resetTimer();
    // A counter that is gone must not be called by the stage any more.
    offer.reset();
    // Ten days in a single frame, far beyond both ends.
    clock.advance(10 * 86400 * 1000LL);
    stage.advance();
    EXPECT_THAT(ended, IsEmpty());
}

TEST_F(TimeCounterTest, anOfferMayGoInTheMomentItEnds) {
    auto offer = counter(Countdown::specialOffer);
    offer->resetTimer();
    offer->show();
    // Destroys the counter while it is reporting its own end, so it must not touch its members
    // after that call.
    const auto closes = scene->countdownEnded.listen([&](Countdown) { offer.reset(); });
    // The offer lasts two hours, 2 * 3600 seconds.
    pass(7200);
    EXPECT_THAT(ended, ElementsAre(Countdown::specialOffer));
    EXPECT_EQ(game.specialOfferEndTime, 0);
    EXPECT_FALSE(offer);
}

// This countdown doesn't end by itself in a frame: it takes an updateTime() after its time is up.
TEST_F(TimeCounterTest, anEmployeeStaysUntilSomebodyLooks) {
    const auto employee = counter(Countdown::employeeOfTheDay);
    EXPECT_EQ(employee->timeText->letters(), "8:00:00");
    game.eotdEndTime = now() + 28800;
    bool stillHis = false;
    // countdownEnding comes before the end time is cleared, so a listener can still see whose time
    // it was. 28810 seconds have passed of 28800, so the end then lies 10 seconds back.
    const auto first =
        scene->countdownEnding.listen([&](Countdown) { stillHis = game.eotdEndTime == now() - 10; });
    pass(28810);
    EXPECT_THAT(ended, IsEmpty());
    employee->updateTime();
    EXPECT_THAT(ended, ElementsAre(Countdown::employeeOfTheDay));
    EXPECT_TRUE(stillHis);
    EXPECT_EQ(game.eotdEndTime, 0);
}

TEST_F(TimeCounterTest, anEventBeginsWeeksAhead) {
    game.networkTimeAvailable = true;
    game.networkTimeOffset = 100;
    game.eventData.eventState = EventState::waiting;
    // The start is given in network time, which is 100 seconds ahead of the phone's, so the phone
    // has to wait exactly 30 days.
    game.eventData.localEventStartTime = now() + 100 + 30 * 86400;
    game.eventData.localEventDuration = 300;
    // Plays the game's part: the first end begins the event and the second completes it. The same
    // counter serves both, first for the wait and then for the 300 seconds of the event.
    const auto begins = scene->countdownEnded.listen([&](Countdown) {
        game.eventData.eventState =
            game.eventData.eventState == EventState::waiting ? EventState::active : EventState::completed;
    });
    const auto event = counter(Countdown::event);
    event->updateTime();
    EXPECT_FALSE(event->group->visible);
    // The whole wait passes in one frame, which must not swallow the event that follows it.
    clock.advance(30 * 86400 * 1000LL);
    stage.advance();
    EXPECT_EQ(game.eventData.eventState, EventState::active);
    game.currentFactory = eventFactoryNumber;
    event->show();
    EXPECT_EQ(event->timeText->letters(), "00:05:00");
    EXPECT_FALSE(eventEndsSoon(game, now()));
    // Leaves 300 - 179 = 121 seconds, which counts as soon; the full 300 didn't.
    pass(179);
    EXPECT_TRUE(eventEndsSoon(game, now()));
    pass(121);
    EXPECT_EQ(game.eventData.eventState, EventState::completed);
    EXPECT_EQ(event->timeText->letters(), "0:00:00");
}

TEST_F(TimeCounterTest, labelsSpeakEveryLanguageAlike) {
    Label title(*scene, stage.root(), LetterSize::large, "settings");
    EXPECT_TRUE(title.set(scene->texts["factory"] + " 2"));
    EXPECT_GT(title->width(), 100);
}

class JapaneseTest : public TimeCounterTest {
  protected:
    // The base class has to get the language, as its constructor already makes the scene and reads
    // the texts.
    JapaneseTest() : TimeCounterTest("ja") {}
};

TEST_F(JapaneseTest, labelsSpeakEveryLanguageAlike) {
    Label ok(*scene, stage.root(), LetterSize::middle, "ok");
    const double width = ok->width();
    EXPECT_GT(width, 50);
    // A text that isn't taken answers false and leaves the label as it was, which the unchanged
    // width shows.
    EXPECT_FALSE(ok.set("Ok"));
    EXPECT_FALSE(ok.set({}));
    EXPECT_EQ(ok->width(), width);
    EXPECT_EQ(scene->texts["okNative"], Phrase("OK"));
}

}  // namespace
