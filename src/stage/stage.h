// The stage: all that is drawn, touched, timed and heard. It knows nothing of the game on it.
//
//   HandClock clock;
//   Stage stage({.width = 768, .height = 1024, .assets = "build/assets"}, clock);
//   stage.root()->picture("graphics/brontell_star_01.png");
//   stage.frame();                     // runs what is due, then draws
//
// A window draws by the graphics chip; without one the stage draws into memory, for tests and pictures.
//
// Where to read on: view.h shows how a thing of the game is written, object.h what can stand on the stage;
// tween.h, timer.h, touch.h and sound.h tell how it moves, waits, feels fingers and is heard. The game needs
// no other file from here. Pictures go from object.cpp through painter, canvas and renderer to the screen.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/clock.h"
#include "stage/object.h"
#include "stage/signal.h"
#include "stage/sound.h"
#include "stage/timer.h"
#include "stage/tween.h"

namespace stage {

struct Screen {
    double width = 0;  // of the content area, in the game's units
    double height = 0;
    int pixelWidth = 0;  // of the real screen; 0 is the content's size. The content is centred in it
    int pixelHeight = 0;
    std::string assets;     // folder of pictures, letters and sounds
    std::string documents;  // folder where downloaded pictures lie
    bool window = false;
    bool sound = false;
    std::string title = {};
    std::int64_t pictureMemory = 0;  // bytes; beyond them, what is out of sight is let go. 0: a fair share
};

class Touches;

class Stage {
    HandClock time_;  // its own time: goes on from frame to frame, and stands still when the stage does

  public:
    Stage(const Screen& screen, const Clock& clock);
    ~Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;

    const Ref<Group>& root() const { return root_; }
    /** One more layer, in front of the others. Whole screens stand in it; it is none itself. */
    Ref<Group> layer();
    /** The same, for screens that are opened and closed: one finger at a time does that. */
    Ref<Group> screens();
    /** All layers go, with what stands in them. */
    void clear();
    const Screen& screen() const { return screen_; }
    /** What the real screen shows, in the game's units: more than the content above and below it, where there
        is room. The sides of a broader screen stay dark. */
    double actualWidth() const;
    double actualHeight() const;
    const Clock& clock() const { return clock_; }

    /** A sheet as the drawings cut it. */
    SheetRef sheet(std::string_view path);
    /** A picture that came from outside, cut as told; unusable when it is missing or of another size. */
    SheetRef download(const std::string& file, double frameWidth, double frameHeight, int count,
                      double sheetWidth, double sheetHeight);
    /** Reads a sheet beside the game before it is drawn, so that its first frame doesn't stall. */
    void prepare(const SheetRef& sheet);
    /** Forgets pictures that nobody shows any more. */
    void tidy();

    Tweens tweens{time_};
    Schedule schedule{time_};
    Audio audio;
    Signal<> acted;  // all that was due has been done; what stands on the stage now is drawn

    /** Plays the time since the last frame, then draws. In memory nobody looks before a picture is saved, so
        nothing is drawn until then. */
    void frame();
    /** Runs what is due next, a sixtieth of a second at a time, however seldom or often there is a frame: so
        every phone plays the same. True while more is due; then what moves is shown where it is by now. */
    bool play();
    /** Runs all that is due since the last frame at once. */
    void advance();
    /** Only the end of a long stall is made up for; what sounds has gone on. */
    void forgetStall();
    void draw();
    /** Suspended, or under a full-screen advertisement, the stage stands still. */
    void standStill(bool still);
    Signal<> wentOn;  // after that; the day has gone on without it

    /** The game's place for one in the window, which is told from 0 to 1. */
    Point fromWindow(double x, double y) const;
    /** A finger's doing, in the game's units. */
    void touch(Touch::Phase phase, std::int64_t finger, double x, double y);
    /** What a finger does a moment after it has left: as if it did so now. */
    void act(const Touch& by, const std::function<void()>& deed);
    /** A screen is the same and shows something else: to other fingers as if it had been opened. */
    void turnPage();
    /** Differs once a finger has opened, closed, changed or moved a screen. */
    int turns() const;
    /** All fingers leave the screen without having meant anything. */
    void cancelTouches();

    bool savePng(const std::string& file);

  private:
    friend class Object;
    friend class Group;
    friend class Sprite;
    friend class Painter;
    friend class Touches;
    struct Inner;
    void step(std::int64_t passed);

    Screen screen_;
    const Clock& clock_;
    std::unique_ptr<Inner> inner_;
    Ref<Group> root_;
    std::unique_ptr<Touches> touches_;
    std::int64_t last_ = 0;   // when the last step was, by the clock
    std::int64_t shown_ = 0;  // how far beyond it what moves is shown
    bool still_ = false;
};

}  // namespace stage
