/*
 * Plays tones made with sox through Audio, with SDL's disk driver as the device, which writes its
 * output to a file. One set of tests moves the audio on by advance and asks what still plays, with
 * and without that device. The other lets the device run until its file has grown, then reads the
 * wave back and looks for jumps. They share the folder, the record and SDL's environment
 * variables, which have to be set before an Audio opens its device.
 */
#include "stage/sound.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <thread>
#include <vector>

namespace stage {
namespace {

// The process id keeps test processes that run side by side from deleting each other's sounds.
const std::filesystem::path folder = testing::TempDir() + "brontell_sounds" + std::to_string(getpid());
const std::string record = folder / "record";
constexpr double length = 500;  // of each file

/** The device writes down what it plays, ten times as fast as it would be heard. */
void makeSounds() {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", record.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "2", 1);
    std::filesystem::create_directories(folder);
    for (const char* name : {"click", "tune", "dance"}) {
        const auto file = (folder / name).string() + ".ogg";
        // Half a second here has to match length above. The files are .ogg while the tests ask for
        // .mp3, so the loader must find the one for the other. ASSERT returns from the function,
        // which therefore has to be void.
        ASSERT_EQ(std::system(("sox -n -r 22050 '" + file + "' synth 0.5 sine 440").c_str()), 0);
    }
}

/** Every test runs with and without a device: the channels must answer the same. */
struct SoundTest : testing::TestWithParam<bool> {
    static void SetUpTestSuite() { makeSounds(); }
    static void TearDownTestSuite() { std::filesystem::remove_all(folder); }

    // Stands before the sounds because members are built in this order and the sounds are loaded
    // from it; they are also released before it goes.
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
    // Two clicks run already, so these fill 31 effect channels. The next play finds none free and
    // answers 0, which is no channel.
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
    // At 59 ms the channel of the running click comes back instead of a new one; at exactly 60 the
    // gap has passed.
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
    // One loop means two rounds, 1000 ms in all. After 800 the tune stands at 300 of its second
    // round, and stop keeps that place for the next play.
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
    // The Audio must hold the tune itself while it plays, since reset drops the last reference out
    // here. The weak pointer shows when the Audio lets go: as soon as another tune takes the
    // channel.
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
    // Halfway from 0.8 to 0.4 makes 0.6. The fade-in runs at the same time but doesn't show in
    // volume.
    audio.fade(1, 0.4, 100);
    audio.advance(50);
    EXPECT_NEAR(audio.volume(1), 0.6, 1e-9);
    EXPECT_EQ(audio.volume(2), 0.8);
    // Begun at 50, this ends the sound at 200. The volume's own fade reaches 0.4 meanwhile, and
    // fading out leaves that value alone.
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

struct WaveTest : testing::Test {
    static void SetUpTestSuite() { makeSounds(); }
    static void TearDownTestSuite() { std::filesystem::remove_all(folder); }

    struct Player {
        Audio audio{folder, true};
        SoundRef click = audio.load("click.mp3");
        SoundRef tune = audio.stream("tune.mp3");
        SoundRef dance = audio.stream("dance.mp3");

        /** Until the device has played a while, however late it begins. */
        static void hear(int buffers = 5) {
            constexpr std::size_t buffer = 1024;  // samples
            // A device that never writes would hold the loop forever. The failed assertion leaves
            // only this function, not the test that called it.
            const auto until = std::chrono::steady_clock::now() + std::chrono::minutes(1);
            for (const auto end = played() + buffers * buffer; played() < end;) {
                ASSERT_LT(std::chrono::steady_clock::now(), until) << "the device plays nothing";
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
        }
        /** Samples so far. */
        static std::size_t played() { return std::filesystem::file_size(record) / sizeof(std::int16_t[2]); }
    };
    /** The left side, from -1 to 1. */
    static std::vector<float> wave(const std::function<void(Player&)>& played) {
        // The temporary Player lives until this statement ends and closes its device then, so the
        // file is complete before it is read.
        played(*std::make_unique<Player>());
        std::ifstream file(record, std::ios::binary);
        std::vector<float> samples;
        for (std::int16_t sides[2]; file.read(reinterpret_cast<char*>(sides), sizeof sides);)
            samples.push_back(static_cast<float>(sides[0]) / 32768);
        return samples;
    }
    /** The farthest way from one sample to the next. */
    static float sharpest(const std::vector<float>& samples) {
        float most = 0;
        for (std::size_t i = 1; i < samples.size(); ++i)
            most = std::max(most, std::abs(samples[i] - samples[i - 1]));
        return most;
    }
};

/** An ear hears a tick where the wave jumps. These sounds climb by 0.06 from one sample to the next. */
TEST_F(WaveTest, NothingTicks) {
    using Act = std::function<void(Player&)>;
    const std::pair<const char*, Act> cuts[]{
        {"another tune", [](Player& p) { p.audio.play(p.dance, {.loops = -1}); }},
        {"from the beginning", [](Player& p) { p.audio.rewind(p.tune); }},
        {"silence", [](Player& p) { p.audio.stop(0); }},
        {"an effect is cut",
         [](Player& p) {
             p.audio.stop(0);
             const int channel = p.audio.play(p.click);
             Player::hear();
             p.audio.stop(channel);
         }},
        {"off and on",
         [](Player& p) {
             p.audio.volume(0, 0);
             Player::hear();
             p.audio.volume(0, 1);
         }},
        {"fades",
         [](Player& p) {
             p.audio.fadeOut(0, 40);
             for (int frame = 0; frame < 5; ++frame) {
                 p.audio.advance(10);
                 Player::hear();
             }
         }},
        {"away and back",
         [](Player& p) {
             p.audio.pause();
             p.audio.resume();
         }},
    };
    for (const auto& [name, cut] : cuts) {
        const auto samples = wave([&cut = cut](Player& player) {
            // A single cut may by luck fall where the wave is near zero and leave no jump; with
            // eight, the largest step of them all counts.
            for (int again = 0; again < 8; ++again) {
                player.audio.play(player.tune, {.loops = -1});
                Player::hear();
                cut(player);
                Player::hear();
            }
        });
        // Without this a silent recording, whose largest step is 0, would pass the next check.
        EXPECT_GT(sharpest(samples), 0.02) << name << ": nothing is heard";
        EXPECT_LT(sharpest(samples), 0.1) << name;
    }
}

/** Some phones ask for more of the wave only after the game has stopped waiting for them. */
TEST_F(WaveTest, NothingTicksWhereTheDeviceIsSlow) {
    // Has to come before the Player, whose device reads it, and to be put back below, as the
    // environment outlasts this test.
    setenv("SDL_DISKAUDIODELAY", "200", 1);
    const auto samples = wave([](Player& player) {
        player.audio.play(player.tune, {.loops = -1});
        Player::hear(2);
        player.audio.pause();
        Player::hear(2);
        player.audio.resume();
        Player::hear(2);
    });
    setenv("SDL_DISKAUDIODELAY", "2", 1);
    EXPECT_LT(sharpest(samples), 0.1);
}

/** What greets the player when he takes up his phone isn't lost in the tune's slow return. */
TEST_F(WaveTest, WhatBeginsAfterAnAbsenceIsHeardWhole) {
    const auto loudest = [](bool tuneBefore) {
        std::size_t before = 0;
        const auto samples = wave([&](Player& player) {
            if (tuneBefore) player.audio.play(player.tune, {.loops = -1});
            player.audio.advance(10);
            player.audio.pause();
            Player::hear();  // the last of the fade, which the device still writes
            // The samples are read only after the Player has gone, so this count serves as the
            // index where the return begins.
            before = Player::played();
            if (!tuneBefore) player.audio.play(player.click);
            player.audio.resume();
            Player::hear();
        });
        return *std::ranges::max_element(samples.begin() + before, samples.end());
    };
    // A click begun during the pause comes out at full strength, while the tune that was
    // interrupted is still below 0.1 after the same five buffers.
    EXPECT_GT(loudest(false), 0.6);
    EXPECT_LT(loudest(true), 0.1);
}

}  // namespace
}  // namespace stage
