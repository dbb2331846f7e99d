// A new photograph flies in, and the player may take another one or send it to friends. Behind it lies the
// factory, which works on.
#pragma once

#include "cloud/photograph.h"
#include "scene/label.h"
#include "scene/title_screen.h"

struct Scene;

class PhotoScreen : public View {
  public:
    PhotoScreen(Scene& scene, Photograph::Kind kind);
    ~PhotoScreen() override;

    stage::Signal<> closing;
    stage::Signal<const std::string&> sharing;  // the picture's file
    /** The back key; while something moves it does nothing. */
    void back();

    TitleScreen screen;
    Photograph photo;
    Ref<Sprite> refreshButton;
    Ref<Sprite> shareButton;

  private:
    struct Key {
        const char* face;
        const char* name;
        double aside;
    };
    Ref<Sprite> key(const Key& look, Press press, Act act);
    void findPlace();
    void flyIn();
    void wiggle();
    void land(double tilt, const Pace& pace);
    void share();
    std::string save();
    void createLine();
    void invite();
    void swing(int move);

    Scene& scene_;
    bool acting_ = false;
    int direction_ = 1;  // from which side the next picture comes
    double size_ = 1;
    double middle_ = 0;
    Tween flight_;
    Label line_;
    double lineShown_ = 0;
    double lineHidden_ = 0;
};
