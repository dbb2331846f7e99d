// The safe in the big boss's wall, and the lit shelves that come out of it: ten trophies a page, won ones in
// their metal, the next one as a shadow. Without a trophy it stays locked.
#pragma once

#include <memory>
#include <vector>

#include "office/room.h"
#include "stage/signal.h"

class Pages;

class Vault : public View {
  public:
    Vault(Scene& scene, const Room& room, const Ref<Group>& screen, int trophies);
    ~Vault() override;

    Ref<Group> safe;  // takes the touches
    Prop<Sprite> hole;

    stage::Signal<> creditsWanted;

    bool locked() const { return trophies_ == 0; }
    /** It doesn't open, and says so. */
    void rattle();
    void open();
    void close();

    // The ceremony
    void showHole() { door_->visible = false; }
    void shut();

  private:
    void createSafe(const Room& room);
    void createShelves(const Room& room, const Ref<Group>& screen);
    void createPlace(int number, const Room& room);
    void bump();
    void wave();
    void hop(Prop<Sprite>& trophy, int delay);

    Scene& scene_;
    const int trophies_;
    const double right_;  // beyond the screen
    Prop<Sprite> door_;
    Prop<Group> shelves_;
    double shelvesAway_ = 0;
    std::unique_ptr<Pages> pages_;
    std::vector<Prop<Sprite>> places_;  // all trophies, from the first
    bool open_ = false;
};
