// A gift box opens by itself: in it is something that makes the factory fly for a while. A bill or a video
// makes that while three times as long; who knows his way about may raise it once more, to six times.
#pragma once

#include "rewards/gift_dialog.h"

/** A new player is shown how it works: his first raise is free, and there is no second one. */
bool learnsGifts(const Game& game);

class GiftBox : public GiftDialog {
  public:
    GiftBox(Scene& scene, PowerUp gift, bool free);
    /** Reads its largest pictures while it is still in the air. */
    static void prepare(stage::Stage& stage);

  private:
    void open();
    void reveal();
    void giveMore(bool byVideo) override;
    void offerTime();
    void offerNothing();
    void take(const PowerUpTerms& terms) override;

    static const Look look;
    Ref<Text> addedTime_;
};
