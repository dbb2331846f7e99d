// What the player hears. Effects overlap themselves; channel 1 is kept for music, which streams. A
// sound whose file is missing is silent, and so is everything where there is no audio device.
#pragma once

#include <memory>
#include <string_view>

namespace stage {

struct Sound;
using SoundRef = std::shared_ptr<Sound>;

struct Play {
    int channel = 0;  // 0 takes a free one
    int loops = 0;    // how often it is repeated; -1 is for ever
    double fadeIn = 0;
};

class Audio {
  public:
    static constexpr int channels = 32;
    static constexpr int musicChannel = 1;

    /** Without a device all calls do their work, silently. */
    explicit Audio(bool device);
    ~Audio();

    /** An effect, held in memory. */
    SoundRef load(std::string_view path);
    /** A piece of music, read while it plays. */
    SoundRef stream(std::string_view path);

    /** Returns the channel, or 0 when none was free or the sound is missing. */
    int play(const SoundRef& sound, Play how = {});
    void stop(int channel);
    void stopAll();
    void pause(int channel);
    void resume(int channel);
    void pauseAll();
    void resumeAll();
    void rewind(const SoundRef& music);
    /** Fades to silence and stops. */
    void fadeOut(int channel, double milliseconds);
    void fade(int channel, double volume, double milliseconds);
    /** From 0 to 1. Channel 0 is all of them. */
    void volume(int channel, double volume);
    double volume(int channel) const;
    bool playing(int channel) const;

    /** Called by the stage; fades live by it. */
    void advance(double milliseconds);

  private:
    struct Device;
    std::unique_ptr<Device> device_;
};

}  // namespace stage
