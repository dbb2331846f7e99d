/*
 * Plays sounds on a stage without a speaker and asks the audio channels what is playing. Player
 * puts together a whole scene with its Sounds, and a test moves its time on with pass(). Effects
 * have to be loaded by loadSounds() before they can be heard, and they use the channels above the
 * one for music. The tests cover which set of files a phone gets, whether both sets are whole, how
 * tunes follow each other and what the volumes do.
 */
#include "scene/sounds.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "device/local.h"
#include "folder.h"
#include "game/new_game.h"
#include "scene/scene.h"

namespace {

constexpr int music = stage::Audio::musicChannel;

/** A phone that hears without a speaker. */
struct Player {
    explicit Player(device::Profile profile_ = {}, const std::string& assets = ASSETS)
        : profile(std::move(profile_)),
          stage({.width = 1080, .height = 1920, .assets = assets}, clock),
          game(newGame(profile)) {}

    // Goes in frames of 10 ms, so that whatever falls due in between happens in its turn and not
    // all at once at the end.
    void pass(int milliseconds) {
        for (; milliseconds > 0; milliseconds -= 10) {
            clock.advance(10);
            stage.advance();
        }
    }
    // Silences what still plays first, as an effect left from an earlier call would be taken for
    // this one. The music's channel isn't looked at.
    bool heard(const stage::SoundRef& effect) {
        stage.audio.stop(0);
        sounds.play(effect);
        for (int channel = music + 1; channel <= stage::Audio::channels; channel++)
            if (stage.audio.playing(channel)) return true;
        return false;
    }

    // Later members are built from earlier ones: the phone from profile, documents and clock, the
    // scene from game, stage and phone. Keep the order.
    stage::HandClock clock;
    device::Profile profile;
    Folder folder;
    device::Documents documents{folder.path};
    device::LocalDevice phone{profile, documents, clock};
    stage::Stage stage;
    Game game;
    Scene scene{game, stage, phone.device};
    Sounds sounds{scene};
};

TEST(SoundsTest, speakersThatLikeItGetTheFinerSet) {
    // As the other set isn't in this folder, an effect can be heard just when the phone has chosen
    // the finer one.
    Folder fine;  // holds only that one
    std::filesystem::copy(ASSETS "/assets.json", fine / "assets.json");
    std::filesystem::copy(ASSETS "/sounds-48", fine / "sounds-48");
    const struct {
        const char* phone;
        int rate;
        bool finer;
    } cases[] = {
        {"android", 48000, true}, {"android", 44100, false}, {"android", 0, false}, {"apple", 0, true}};
    for (const auto& [name, rate, finer] : cases) {
        auto profile = device::findProfile(name).value();
        // Replaces the profile's own rate. At 0 the name of the phone decides: "apple" gets the
        // finer set and "android" doesn't.
        profile.sampleRate = rate;
        Player player(profile, fine.path);
        EXPECT_FALSE(player.heard(player.sounds.switchSound)) << "nothing is loaded yet";
        player.sounds.loadSounds();
        EXPECT_EQ(player.heard(player.sounds.switchSound), finer) << name << rate;
        EXPECT_EQ(player.heard(player.sounds.powerUpSounds[9]), finer) << name << rate;
    }
}

TEST(SoundsTest, bothSetsAreWhole) {
    for (const int rate : {22050, 48000}) {
        device::Profile profile;
        profile.sampleRate = rate;
        Player player(profile);
        player.sounds.loadSounds();
        const Sounds& all = player.sounds;
        for (const auto& sound : {all.switchSound, all.cashSound, all.blingSound, all.blingSound2,
                                  all.levelUpSound, all.whooshSound, all.cameraSound, all.balloonPop1,
                                  all.firekick3, all.ice1, all.lotterySound1, all.lotterySound2})
            EXPECT_TRUE(player.heard(sound));
        // These are counted from 1 to 9, not from 0.
        for (int i = 1; i <= 9; i++) EXPECT_TRUE(player.heard(all.powerUpSounds[i]));
        for (const Tune tune : {Tune::work, Tune::hurry, Tune::rage, Tune::musicBox, Tune::training,
                                Tune::draw, Tune::fanfare}) {
            // Stops the tune before, so that a missing file can't hide behind it.
            player.stage.audio.stop(0);
            player.sounds.playTune(tune);
            EXPECT_TRUE(player.stage.audio.playing(music)) << static_cast<int>(tune);
        }
    }
}

// The second call comes at 100 ms and begins the wait of 200 ms again: at 290 ms all is still
// quiet, though the first call would have been due at 200, and at 300 ms the tune starts.
TEST(SoundsTest, theWorkTuneStartsOnceAndGoesOnAfterAPowerUp) {
    Player player;
    auto& audio = player.stage.audio;
    player.sounds.startBackgroundMusic();
    player.pass(100);
    player.sounds.startBackgroundMusic();
    player.pass(190);
    EXPECT_FALSE(audio.playing(music));
    player.pass(10);
    EXPECT_TRUE(audio.playing(music));

    player.sounds.playTune(Tune::hurry);
    player.pass(200'000);
    EXPECT_TRUE(audio.playing(music)) << "it goes round";
    player.sounds.playTune(Tune::fanfare);
    player.pass(12'000);
    EXPECT_FALSE(audio.playing(music)) << "a fanfare ends";
    player.sounds.playTune(Tune::work);
    player.pass(200'000);
    EXPECT_TRUE(audio.playing(music));
}

TEST(SoundsTest, thePlayerSwitchesMusicAndEffectsOff) {
    Player player;
    auto& audio = player.stage.audio;
    player.sounds.loadSounds();
    // Set before the tune starts, so playTune() itself has to take the volume from the game.
    player.game.musicVolume = 0;
    player.sounds.playTune(Tune::work);
    EXPECT_TRUE(audio.playing(music)) << "it runs on unheard";
    EXPECT_EQ(audio.volume(music), 0);
    EXPECT_EQ(audio.volume(2), 1);
    EXPECT_TRUE(player.heard(player.sounds.cashSound));

    player.game.musicVolume = 1;
    player.game.sfxVolume = 0;
    // A tune that is already running takes up a changed setting through this call.
    player.sounds.updateVolumes();
    EXPECT_EQ(audio.volume(music), 1);
    EXPECT_EQ(audio.volume(32), 0);
    // An effect that is switched off isn't played at all, unlike the music, which runs on at
    // volume 0.
    EXPECT_FALSE(player.heard(player.sounds.cashSound));
}

}  // namespace
