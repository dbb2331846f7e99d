// Brings the special offers to the player. A new one pops up by itself, once, as soon as the screen is quiet;
// after that a star on the boss's desk leads to it, beside the time that is left.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class CashDesk;
class OfferDialog;

class Offers : public View {
  public:
    Offers(Scene& scene, CashDesk& desk);
    ~Offers() override;

    /** Is there a new offer, or an old one over? */
    void checkOfferAvailability();
    /** Waits for a quiet screen. */
    void showOfferDialog();
    /** The game was taken up again. */
    void resume();
    bool shown() const { return dialog_ != nullptr; }
    Ref<Object> buyButton() const;
    void close();

  private:
    bool busy() const;
    void present();
    void starTapped();
    void open();
    void putCountdownOnDesk();

    Scene& scene_;
    CashDesk& desk_;
    std::unique_ptr<OfferDialog> dialog_;
    stage::Timer check_{stage_.schedule};
    stage::Timer show_{stage_.schedule};
    stage::Timer later_{stage_.schedule};
};
