/*
 * Loads each sound from one of two sets and decides what may be heard now. Tunes go through
 * playTune(), which remembers the room's tune and starts it unless a Solo is alive; a Solo starts
 * its own through begin(), so the room's is still known afterwards. The count of solos is what
 * holds back the room's tune and the effects of the floor.
 */
#include "scene/sounds.h"

#include <string>

#include "device/device.h"
#include "game/game.h"
#include "scene/scene.h"

namespace {

constexpr int fineRate = 48000;  // Hz
constexpr int musicDelay = 200;  // milliseconds
constexpr double apart = 60;     // from an effect to the same again: closer together they are a noise

struct Files {
    const char* fine;
    const char* light;
};

struct Music {
    Files files;
    // The fanfare sets 0 instead and is heard once.
    int loops = -1;  // for ever
};

// In the order of Tune.
constexpr Music tunes[] = {
    {{"music-48/factory_02v02.mp3", "music/factory_02v02-22k.mp3"}},
    {{"music-48/factory_fast_02v01.mp3", "music/factory_fast_02v01-22k.mp3"}},
    {{"music-48/factory_fast_angry_02v01_48k.mp3", "music/factory_fast_angry_02v01_22k.mp3"}},
    {{"music-48/factory_marrowlune_01v03.mp3", "music/factory_marrowlune_01v03_22k.mp3"}},
    {{"gym_assets/brontell_training_01v01.mp3", "gym_assets/brontell_training_01v01_22k.mp3"}},
    {{"music-48/factory_lottery_01v01_loop.mp3", "music/factory_lottery_01v01_loop.mp3"}},
    {{"music-48/factory_fanfare_01v01.mp3", "music/factory_fanfare_01v01_22k.mp3"}, 0},
};

struct Effect {
    // Names the member that the sound goes into, so loadSounds() can fill them all in one loop.
    stage::SoundRef Sounds::*sound;
    Files files;
};

constexpr Effect effects[] = {
    {&Sounds::switchSound, {"sounds-48/switch-click-48KHz-128.mp3", "sounds/switch-click.mp3"}},
    {&Sounds::cashSound, {"sounds-48/cash-register-48KHz-128.mp3", "sounds/cash-register.mp3"}},
    {&Sounds::blingSound, {"sounds-48/success-plign-48KHz-128.mp3", "sounds/success-plign.mp3"}},
    {&Sounds::blingSound2, {"sounds-48/success-plign2-48KHz-128.mp3", "sounds/success-plign2.mp3"}},
    {&Sounds::levelUpSound, {"sounds-48/level-up-48KHz-128.mp3", "sounds/level-up.mp3"}},
    {&Sounds::whooshSound, {"sounds-48/shuffle-whoosh-48KHz-128.mp3", "sounds/shuffle-whoosh-22KHz.mp3"}},
    {&Sounds::cameraSound, {"sounds-48/camera-48KHz-128.mp3", "sounds/camera-22KHz-128.mp3"}},
    {&Sounds::balloonPop1, {"sounds/balloon-pop-22KHz-128.mp3", "sounds/balloon-pop-22KHz-128.mp3"}},
    {&Sounds::firekick3, {"sounds/kick-boing-8-22KHz-128.mp3", "sounds/kick-boing-8-22KHz-128.mp3"}},
    {&Sounds::ice1, {"sounds/ice-crack-1-22KHz-128.mp3", "sounds/ice-crack-1-22KHz-128.mp3"}},
    {&Sounds::lotterySound1,
     {"music-48/factory_snareroll_01v02.mp3", "music/factory_snareroll_01v02_22k.mp3"}},
    {&Sounds::lotterySound2, {"music-48/factory_tolmar_01v01.mp3", "music/factory_tolmar_01v01_22k.mp3"}},
};

constexpr Files tone = {"sounds-48/poweruptms3-{}-48KHz-128.mp3", "sounds/poweruptms3-{}-22KHz.mp3"};

// The name must contain "{}": without it replace() throws. The light tone with 3 becomes
// "sounds/poweruptms3-3-22KHz.mp3".
std::string numbered(std::string name, int number) {
    return name.replace(name.find("{}"), 2, std::to_string(number));
}

}  // namespace

Sounds::Sounds(Scene& scene)
    : scene_(scene), fine_(scene.game.isApple || scene.device.profile.sampleRate >= fineRate) {}

void Sounds::loadSounds() {
    auto& audio = scene_.stage.audio;
    for (const auto& [sound, files] : effects) this->*sound = audio.load(fine_ ? files.fine : files.light);
    // Place 0 stays empty, since the files are numbered from 1 to 9.
    for (int i = 1; i < static_cast<int>(powerUpSounds.size()); i++)
        powerUpSounds[i] = audio.load(numbered(fine_ ? tone.fine : tone.light, i));
}

void Sounds::play(const stage::SoundRef& sound) {
    // At volume 0 an effect isn't even started.
    if (scene_.game.sfxVolume > 0) scene_.stage.audio.play(sound, {.apart = apart});
}

void Sounds::playOnFloor(const stage::SoundRef& sound) {
    if (solos_ == 0) play(sound);
}

void Sounds::playTune(Tune tune) {
    // Kept also during a solo, so that playRoomTune() later starts the tune of the room where the
    // player is by then.
    room_ = tune;
    if (solos_ == 0) begin(tune);
}

void Sounds::begin(Tune tune) {
    auto& audio = scene_.stage.audio;
    // The tune's number is its place in the table: Tune::draw is 5, the lottery's loop. A new tune
    // needs its row at the same place.
    const auto& [files, loops] = tunes[static_cast<int>(tune)];
    // The work tune's stream is kept after its first start, which lets it go on where it was. The
    // others get a new stream each time.
    auto music = tune == Tune::work ? workTune_ : nullptr;
    if (!music) music = audio.stream(fine_ ? files.fine : files.light);
    if (tune == Tune::work) workTune_ = music;
    audio.play(music, {.loops = loops});
    // Music is started even at volume 0, so turning it up later needs no new start.
    updateVolumes();
}

void Sounds::playRoomTune() {
    playTune(room_);
}

void Sounds::startBackgroundMusic() {
    scene_.timers.delayedAudioStart.after(musicDelay, [this] {
        // Asked when the time is up, not when the call was made: a tune that began in between is
        // left alone.
        if (!scene_.stage.audio.playing(stage::Audio::musicChannel)) playRoomTune();
    });
}

void Sounds::rewind() {
    scene_.stage.audio.rewind(workTune_);
}

void Sounds::updateVolumes() {
    // Channels count from 1; one is for music, the rest take the volume of the effects.
    for (int channel = 1; channel <= stage::Audio::channels; ++channel)
        scene_.stage.audio.volume(
            channel, channel == stage::Audio::musicChannel ? scene_.game.musicVolume : scene_.game.sfxVolume);
}

Solo::Solo(Sounds& sounds, Tune tune) : sounds_(sounds) {
    // A count rather than a flag, so that solos may overlap: the floor stays quiet until the last
    // has gone.
    ++sounds.solos_;
    sounds.scene_.stage.audio.stop(0);
    sounds.begin(tune);
}

Solo::~Solo() {
    // Nothing starts the room's tune here. Whoever ends a solo asks for it afterwards, with
    // playRoomTune() or startBackgroundMusic().
    --sounds_.solos_;
    sounds_.scene_.stage.audio.stop(0);
}
