// What the player hears. Effects overlap themselves; channel 1 is kept for music, which is read while it
// plays. A sound whose file is missing is silent, and so is everything where there is no audio device;
// channels answer the same then.
//
//   auto click = audio.load("sounds/switch-click.mp3");
//   audio.play(click);
//   audio.play(audio.stream("music/factory_02v02-22k.mp3"), {.loops = -1});
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace stage {

struct Sound;
/** May be let go while it plays: it is heard to its end. */
using SoundRef = std::shared_ptr<Sound>;

struct Play {
    int channel = 0;    // 0 takes a free one
    int loops = 0;      // how often it is repeated; -1 is for ever
    double fadeIn = 0;  // milliseconds
    double apart = 0;   // an effect that began less than so many milliseconds ago isn't begun again
};

class Audio {
  public:
    static constexpr int channels = 32;
    static constexpr int musicChannel = 1;

    /** Sounds lie in the folder `assets`. Without a device everything is silent. */
    Audio(std::string assets, bool device);
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    /** An effect, held in memory. Nothing when its file is missing. */
    SoundRef load(std::string_view path);
    /** A piece of music. One plays at a time, always on the music channel. */
    SoundRef stream(std::string_view path);

    /** Returns the channel, or 0 when none was free or the sound is missing. Music goes on from where it
        was stopped. */
    int play(const SoundRef& sound, Play how = {});
    /** The next play begins at the start; a piece that plays begins again. */
    void rewind(const SoundRef& music);
    /** The phone is put away: everything fades at once and stands still, also what begins meanwhile. */
    void pause();
    /** It comes back gently, where it was. */
    void resume();
    // Channel 0 means all of them.
    void stop(int channel);
    /** From 0 to 1. A channel keeps its volume from one sound to the next. */
    void volume(int channel, double volume);
    double volume(int channel) const;
    void fade(int channel, double volume, double milliseconds);
    /** Fades to silence and stops; the channel's volume is as before then. */
    void fadeOut(int channel, double milliseconds);
    /** True until the sound is over, also while it is paused. */
    bool playing(int channel) const;

    /** Called by the stage; fades live by it. */
    void advance(double milliseconds);

  private:
    struct Channel;
    struct Mixer;

    SoundRef open(std::string_view path, bool streams);
    int freeChannel();
    /** The channel where it began less than so many milliseconds ago, or 0. */
    int justBegun(const SoundRef& effect, double milliseconds) const;
    void silence(Channel& channel);
    void standStill();
    void applyVolume(Channel& channel);
    /** Does it to one channel, or to all of them. */
    template <class Act>
    void each(int channel, Act act);

    std::string assets_;
    std::shared_ptr<Mixer> mixer_;  // none without a device
    std::vector<Channel> list_;     // channel 1 is the first
    int latest_ = 0;                // the one that was given out last
    bool paused_ = false;
};

}  // namespace stage
