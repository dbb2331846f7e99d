#include "stage/sound.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace stage {
namespace {

/** Every test runs without a device and with one that nobody hears: the channels must answer the same. */
struct SoundTest : testing::TestWithParam<bool> {
    static inline const std::filesystem::path folder =
        testing::TempDir() + "brontell_sounds" + std::to_string(getpid());
    static constexpr double length = 500;  // of each file

    static void SetUpTestSuite() {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        std::filesystem::create_directories(folder);
        for (const char* name : {"click", "tune", "dance"}) {
            const auto file = (folder / name).string() + ".ogg";
            ASSERT_EQ(std::system(("sox -n -r 22050 " + file + " synth 0.5 sine 440").c_str()), 0);
        }
    }
    static void TearDownTestSuite() { std::filesystem::remove_all(folder); }

    Audio audio{folder, GetParam()};
    SoundRef click = audio.load("click.mp3");
    SoundRef tune = audio.stream("tune.mp3");
};

INSTANTIATE_TEST_SUITE_P(, SoundTest, testing::Bool(),
                         [](const auto& test) { return test.param ? "device" : "silent"; });

TEST_P(SoundTest, effectsOverlapAndLeaveTheMusicChannelAlone) {
    const int first = audio.play(click);
    const int second = audio.play(click);
    EXPECT_GT(first, Audio::musicChannel);
    EXPECT_NE(first, second);
    for (int i = 0; i < 29; i++) EXPECT_NE(audio.play(click), 0);
    EXPECT_EQ(audio.play(click), 0) << "none is free";
    EXPECT_FALSE(audio.playing(Audio::musicChannel));
    audio.advance(length - 1);
    EXPECT_TRUE(audio.playing(first));
    audio.advance(2);
    EXPECT_FALSE(audio.playing(first));
    EXPECT_NE(audio.play(click), 0);
}

TEST_P(SoundTest, whatHasJustBegunIsntBegunAgain) {
    const int first = audio.play(click, {.apart = 60});
    audio.advance(59);
    EXPECT_EQ(audio.play(click, {.apart = 60}), first);
    audio.advance(1);
    EXPECT_NE(audio.play(click, {.apart = 60}), first);
}

TEST_P(SoundTest, aMissingSoundIsSilent) {
    const auto missing = audio.load("nothing.mp3");
    EXPECT_EQ(missing, nullptr);
    EXPECT_EQ(audio.play(missing), 0);
    audio.rewind(missing);
    audio.stop(0);
    audio.fadeOut(99, 10);
    EXPECT_FALSE(audio.playing(99));
}

TEST_P(SoundTest, musicLoopsAndGoesOnWhereItWasStopped) {
    const int channel = audio.play(tune, {.loops = 1});
    EXPECT_EQ(channel, Audio::musicChannel);
    audio.advance(length + 300);
    EXPECT_TRUE(audio.playing(channel));
    audio.stop(channel);
    audio.play(tune);  // 200 ms are left
    audio.advance(199);
    EXPECT_TRUE(audio.playing(channel));
    audio.rewind(tune);
    audio.advance(length - 1);
    EXPECT_TRUE(audio.playing(channel));
    audio.advance(1);
    EXPECT_FALSE(audio.playing(channel));

    audio.play(tune, {.loops = -1});
    audio.advance(1000 * length + 1);
    EXPECT_TRUE(audio.playing(channel));
}

TEST_P(SoundTest, musicCanBeLetGoAndReplacedWhileItPlays) {
    const std::weak_ptr heard = tune;
    audio.play(tune, {.loops = -1});
    tune.reset();
    audio.advance(2000);
    EXPECT_TRUE(audio.playing(Audio::musicChannel));
    audio.play(audio.stream("dance.mp3"));
    EXPECT_TRUE(heard.expired());
    audio.stop(Audio::musicChannel);
    EXPECT_FALSE(audio.playing(Audio::musicChannel));
}

TEST_P(SoundTest, fadesAndPauses) {
    audio.volume(0, 0.8);
    audio.play(tune, {.loops = -1, .fadeIn = 100});
    audio.fade(1, 0.4, 100);
    audio.advance(50);
    EXPECT_NEAR(audio.volume(1), 0.6, 1e-9);
    EXPECT_EQ(audio.volume(2), 0.8);
    audio.fadeOut(1, 150);
    audio.advance(149);
    EXPECT_TRUE(audio.playing(1));
    audio.advance(1);
    EXPECT_FALSE(audio.playing(1));
    EXPECT_EQ(audio.volume(1), 0.4) << "the next sound is heard";

    const int channel = audio.play(click);
    audio.pause();
    audio.advance(10 * length);
    EXPECT_TRUE(audio.playing(channel));
    audio.resume();
    audio.advance(length);
    EXPECT_FALSE(audio.playing(channel));
}

}  // namespace
}  // namespace stage
