// A phone with the game on it: its screen, its services and the game itself, and what can happen to it.
// Frames pass, fingers touch it, it is put away and taken up again, its back key is pressed. The window,
// the pictures and the tests all hold one of these.
#pragma once

#include <string>

#include "app/app.h"
#include "device/documents.h"
#include "device/local.h"
#include "stage/stage.h"

class Handset {
  public:
    struct Place {
        std::string assets;       // folder of pictures, letters and sounds
        std::string documents;    // folder of what the game saves
        std::string openedBy;     // the address that opens the game, if one does
        std::string eventServer;  // address of one that stands in for the publisher's
        bool window = false;      // without one it draws, and sounds, for nobody
        bool sound = false;       // it sounds all the same, for a recorder
    };

    Handset(const device::Profile& profile, const Place& place, const stage::Clock& clock);

    /** Lets the time since the last frame pass, and draws unless told not to. */
    void frame(bool draw = true);
    void suspend();
    void resume();
    /** The last that the game hears. */
    void exit();

    device::Documents documents;
    device::LocalDevice phone;
    stage::Stage stage;
    App app;

  private:
    void explainVideo();

    const bool window_;
    stage::Ref<stage::Group> video_;  // says what is played here on a phone
};
