#include "stage/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <span>
#include <utility>

namespace stage {

namespace {

constexpr int rate = 48000;
constexpr int sides = 2;
constexpr int buffer = 1024;  // samples; 21 ms

// A wave that jumps ticks. In seconds:
constexpr float glides = 0.0025F;  // until a third of a jump is left; after 10 ms it is gone
constexpr float fades = 0.02F;     // all together, when the phone is put away or taken up

constexpr double comesBack = 300;  // milliseconds in which what was interrupted is as loud as before
constexpr int longestWait = 70;    // until the device has faded: the fade and two buffers

constexpr int firstPage = 58;  // bytes of an Ogg file that say what is in it
constexpr int longestPage = 65307;

/** The game names its sounds ".mp3"; the build makes Ogg files of the same stem. */
std::string soundFile(const std::string& assets, std::string_view path) {
    return (std::filesystem::path(assets) / path).replace_extension(".ogg").string();
}

/** Up to `most` bytes of a file, from its beginning or its end. */
std::string piece(std::ifstream& file, std::streamoff most, std::ios::seekdir from) {
    file.seekg(0, std::ios::end);
    const std::streamoff size = std::min<std::streamoff>(file.tellg(), most);
    if (size <= 0) return {};
    file.seekg(from == std::ios::end ? -size : 0, from);
    std::string bytes(static_cast<std::size_t>(size), 0);
    file.read(bytes.data(), size);
    return bytes;
}

/** Milliseconds of an Ogg file: its last page tells how many samples there are. 0 when it isn't one. */
double lengthOf(const std::string& name) {
    std::ifstream file(name, std::ios::binary);
    const auto start = piece(file, firstPage, std::ios::beg);
    const auto end = piece(file, longestPage, std::ios::end);
    const auto head = start.find("\x01vorbis");
    const auto page = end.rfind("OggS");
    if (head == start.npos || head + 16 > start.size() || page == end.npos || page + 14 > end.size())
        return 0;
    std::uint32_t perSecond = 0;
    std::int64_t samples = 0;
    std::memcpy(&perSecond, &start[head + 12], sizeof perSecond);
    std::memcpy(&samples, &end[page + 6], sizeof samples);
    return perSecond > 0 ? 1000.0 * static_cast<double>(samples) / perSecond : 0;
}

/** A loudness on its way to another. */
class Ramp {
  public:
    void go(double to, double milliseconds) {
        to_ = to;
        speed_ = (to - now_) / std::max(milliseconds, 1e-9);
        if (milliseconds <= 0) now_ = to;
    }
    void advance(double milliseconds) {
        const double left = to_ - now_;
        const double step = speed_ * milliseconds;
        now_ = std::abs(step) < std::abs(left) ? now_ + step : to_;
    }
    double now() const { return now_; }
    bool moving() const { return now_ != to_; }

  private:
    double now_ = 1;
    double to_ = 1;
    double speed_ = 0;
};

}  // namespace

/** The open audio device. It closes after the last sound that needs it. */
struct Audio::Mixer {
    bool open = Mix_OpenAudioDevice(rate, MIX_DEFAULT_FORMAT, sides, buffer, nullptr,
                                    SDL_AUDIO_ALLOW_FREQUENCY_CHANGE) == 0;
    std::atomic<bool> heard = true;
    std::atomic<float> loudness = 1;  // of all together, on its way to what `heard` says
    enum Jumps { none, next, any };
    std::atomic<Jumps> jumps = none;  // which buffers may begin with one
    std::array<float, sides> last{};  // where the wave was at the end of a buffer
    std::array<float, sides> jump{};  // what is left of the way from there to what followed

    /** Meanwhile a sound is cut, begins amid its wave, or is louder or softer at once. */
    class Cut {
      public:
        explicit Cut(Mixer* mixer) : mixer_(mixer) {
            if (mixer_) mixer_->jumps = any;
        }
        ~Cut() {
            if (mixer_) mixer_->jumps = next;
        }
        Cut(const Cut&) = delete;

      private:
        Mixer* const mixer_;
    };

    Mixer() {
        if (!open) return;
        Mix_AllocateChannels(channels + 1);  // its channel 0 is unused, so that the numbers agree
        Mix_SetPostMix(finish, this);
    }
    ~Mixer() {
        if (!open) return;
        Mix_SetPostMix(nullptr, nullptr);
        Mix_CloseAudio();
    }

    /** The device calls it with all that it is about to play. */
    static void finish(void* self, Uint8* bytes, int size) {
        auto& mixer = *static_cast<Mixer*>(self);
        const std::span wave(reinterpret_cast<Sint16*>(bytes), size / sizeof(Sint16));
        if (wave.size() < sides) return;
        mixer.glide(wave);
        mixer.fade(wave);
    }

    /** The wave goes on from where it was, and glides to where it should be. */
    void glide(std::span<Sint16> wave) {
        Jumps expected = next;
        if (jumps.compare_exchange_strong(expected, none) || expected == any)
            for (std::size_t side = 0; side < sides; ++side) jump[side] = last[side] - wave[side];
        for (std::size_t i = 0; i < wave.size(); ++i) {
            float& left = jump[i % sides];
            if (left == 0) continue;
            wave[i] = static_cast<Sint16>(std::clamp(wave[i] + left, -32768.0F, 32767.0F));
            left = std::abs(left) < 1 ? 0 : left * (1 - 1 / (glides * rate));
        }
        std::copy(wave.end() - sides, wave.end(), last.begin());
    }

    void fade(std::span<Sint16> wave) {
        const float step = (heard ? 1 : -1) / (fades * rate * sides);
        float now = loudness;
        if (now == 1 && heard) return;
        for (Sint16& sample : wave) {
            now = std::clamp(now + step, 0.0F, 1.0F);
            sample = static_cast<Sint16>(static_cast<float>(sample) * now);
        }
        loudness = now;
    }
};

/** Without a device it has a length, but neither effect nor music. */
struct Sound {
    std::shared_ptr<void> mixer;
    std::string file;
    double length = 0;
    bool streams = false;
    double position = 0;  // of music, where it was stopped
    Mix_Chunk* effect = nullptr;
    Mix_Music* music = nullptr;

    /** Effects are unpacked when they are first heard, so that the game starts without waiting for them. */
    void unpack() {
        if (mixer && !streams && !effect) effect = Mix_LoadWAV(file.c_str());
    }
    ~Sound() {
        if (effect) Mix_FreeChunk(effect);
        if (music) Mix_FreeMusic(music);
    }
};

struct Audio::Channel {
    int number;
    SoundRef sound;      // while it plays
    double left = 0;     // milliseconds of this run
    int loops = 0;       // runs to come; -1 is for ever
    bool stops = false;  // at the end of its fade
    Ramp volume;         // as set by the game
    Ramp fade;           // in or out
};

Audio::Audio(std::string assets, bool device) : assets_(std::move(assets)) {
    if (device) mixer_ = std::make_shared<Mixer>();
    if (mixer_ && !mixer_->open) mixer_.reset();
    for (int number = 1; number <= channels; number++) list_.push_back({.number = number});
}

Audio::~Audio() {
    pause();  // what a device plays while it closes is silent
    stop(0);
}

SoundRef Audio::load(std::string_view path) {
    return open(path, false);
}
SoundRef Audio::stream(std::string_view path) {
    return open(path, true);
}

SoundRef Audio::open(std::string_view path, bool streams) {
    const auto file = soundFile(assets_, path);
    const SoundRef sound(new Sound{mixer_, file, lengthOf(file), streams});
    if (sound->length <= 0) return nullptr;
    if (mixer_ && streams) sound->music = Mix_LoadMUS(file.c_str());
    return sound;
}

int Audio::play(const SoundRef& sound, Play how) {
    if (!sound) return 0;
    if (const int same = justBegun(sound, how.apart)) return same;
    const int number = sound->streams ? musicChannel : how.channel > 0 ? how.channel : freeChannel();
    if (number < 1 || number > channels) return 0;
    stop(number);
    sound->unpack();

    auto& channel = list_[number - 1];
    channel.sound = sound;
    channel.left = sound->length - sound->position;
    channel.loops = how.loops;
    channel.fade.go(how.fadeIn > 0 ? 0 : 1, 0);
    channel.fade.go(1, how.fadeIn);
    applyVolume(channel);
    if (sound->effect) Mix_PlayChannel(number, sound->effect, how.loops);
    if (sound->music) {
        const Mixer::Cut cut(mixer_.get());
        Mix_FadeInMusicPos(sound->music, how.loops < 0 ? -1 : how.loops + 1, 0, sound->position / 1000);
    }
    if (paused_) standStill();
    return number;
}

/** Goes round, so that the last breath of a sound isn't cut by the next one. */
int Audio::freeChannel() {
    for (int tried = 1; tried < channels; tried++) {
        latest_ = latest_ < channels ? std::max(latest_, musicChannel) + 1 : musicChannel + 1;
        if (!playing(latest_)) return latest_;
    }
    return 0;
}

int Audio::justBegun(const SoundRef& effect, double milliseconds) const {
    const auto same = std::ranges::find_if(list_, [&](const Channel& channel) {
        return channel.sound == effect && effect->length - channel.left < milliseconds;
    });
    return same == list_.end() ? 0 : same->number;
}

void Audio::rewind(const SoundRef& music) {
    if (!music) return;
    const Channel& channel = list_[musicChannel - 1];
    const bool plays = channel.sound == music;
    const int loops = channel.loops;
    if (plays) stop(musicChannel);
    music->position = 0;
    if (plays) play(music, {.loops = loops});
}

void Audio::silence(Channel& channel) {
    const auto sound = std::exchange(channel.sound, nullptr);
    const bool early = channel.left > 0;  // else the device may still have the last of it to play
    if (sound->streams) sound->position = early ? sound->length - channel.left : 0;
    const Mixer::Cut cut(mixer_.get());
    if (sound->effect && early) Mix_HaltChannel(channel.number);
    if (sound->music) Mix_HaltMusic();
    channel.stops = false;
    channel.fade.go(1, 0);
}

void Audio::applyVolume(Channel& channel) {
    if (!mixer_) return;
    const int loudness =
        static_cast<int>(std::lround(channel.volume.now() * channel.fade.now() * MIX_MAX_VOLUME));
    if (channel.sound && channel.sound->music)
        Mix_VolumeMusic(loudness);
    else
        Mix_Volume(channel.number, loudness);
}

template <class Act>
void Audio::each(int channel, Act act) {
    for (auto& one : list_)
        if (channel == 0 || channel == one.number) act(one);
}

void Audio::stop(int channel) {
    each(channel, [this](Channel& one) {
        if (one.sound) silence(one);
    });
}

void Audio::pause() {
    if (std::exchange(paused_, true) || !mixer_) return;
    mixer_->heard = false;
    for (int waited = 0; mixer_->loudness > 0 && waited < longestWait; ++waited) SDL_Delay(1);
    standStill();
}

void Audio::standStill() {
    if (!mixer_) return;
    const Mixer::Cut cut(mixer_.get());  // a slow device hasn't faded by now
    Mix_Pause(-1);
    Mix_PauseMusic();
}

void Audio::resume() {
    if (!std::exchange(paused_, false)) return;
    each(0, [this](Channel& one) {
        if (!one.sound || one.stops || one.left == one.sound->length) return;  // or it begins only now
        one.fade.go(0, 0);
        one.fade.go(1, comesBack);
        applyVolume(one);
    });
    if (!mixer_) return;
    const Mixer::Cut cut(mixer_.get());
    Mix_Resume(-1);
    Mix_ResumeMusic();
    mixer_->heard = true;
}

void Audio::volume(int channel, double volume) {
    fade(channel, volume, 0);
}

double Audio::volume(int channel) const {
    return channel < 1 || channel > channels ? 0 : list_[channel - 1].volume.now();
}

void Audio::fade(int channel, double volume, double milliseconds) {
    const Mixer::Cut cut(mixer_.get());
    each(channel, [&](Channel& one) {
        one.volume.go(std::clamp(volume, 0.0, 1.0), milliseconds);
        applyVolume(one);
    });
}

void Audio::fadeOut(int channel, double milliseconds) {
    each(channel, [&](Channel& one) {
        if (!one.sound) return;
        one.fade.go(0, milliseconds);
        one.stops = true;
    });
}

bool Audio::playing(int channel) const {
    return channel >= 1 && channel <= channels && list_[channel - 1].sound != nullptr;
}

void Audio::advance(double milliseconds) {
    if (paused_) return;
    for (auto& channel : list_) {
        if (channel.volume.moving() || channel.fade.moving()) {
            channel.volume.advance(milliseconds);
            channel.fade.advance(milliseconds);
            const Mixer::Cut cut(mixer_.get());
            applyVolume(channel);
        }
        if (!channel.sound) continue;
        const double length = channel.sound->length;
        channel.left -= milliseconds;
        for (; channel.left <= 0 && channel.loops != 0; channel.left += length)
            if (channel.loops > 0) channel.loops--;
        if (channel.left <= 0 || (channel.stops && !channel.fade.moving())) silence(channel);
    }
}

}  // namespace stage
