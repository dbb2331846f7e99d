// In front of the drinks machine: one drink for a video, all that are missing for bills. Who trains for the
// first time is told what drinks do; who has had all five sees what they bring.
#pragma once

#include <memory>

#include "gym/drink_shelf.h"
#include "scene/panel.h"

class Doubler;

class DrinkDialog : public View {
  public:
    enum class Page {
        runners,  // first somebody must stand on every treadmill
        drinks,   // what they do
        full,
        offer
    };
    DrinkDialog(Scene& scene, Page page);
    ~DrinkDialog() override;

    const Page page;
    Panel panel;
    DrinkShelf shelf;
    std::unique_ptr<Doubler> offer;
    Ref<Group> okButton;

    stage::Signal<> understood;
    stage::Signal<> videoWanted;
    stage::Signal<> billsWanted;

    /** A video has begun, or has ended without a drink. */
    void wait(bool waits) { waits_ = waits; }

  private:
    void placeShelf(Point place, double size);
    void write(const std::string& words, Point place, double size = 1);
    void say(const char* key, Point place);
    void createTrainer();
    void createOk();
    void createOffer();

    Scene& scene_;
    bool waits_ = false;
};
