// The show for a trophy: the big boss cheers while it whirls among confetti, carries it into his safe, brings
// out the next one, and wants everybody back at work. It lasts eleven seconds, and decides nothing: the
// trophy has been paid for and saved before.
#pragma once

#include "office/room.h"
#include "scene/sounds.h"
#include "stage/signal.h"

class BigBoss;
class TrophyStand;
class Vault;

class Ceremony : public View {
  public:
    struct Cast {
        BigBoss& boss;
        TrophyStand& stand;
        Vault& vault;
    };
    /** `next`: the trophy that comes after it. */
    Ceremony(Scene& scene, const Room& room, const Cast& cast, int next);

    stage::Signal<> over;

  private:
    void createStarBall(const Room& room);
    void spin();
    void takeTrophy();
    void putAway();
    void bringNext();
    void showLogo();
    void throb();

    Scene& scene_;
    const Solo fanfare_;
    const Room& room_;
    const Cast cast_;
    const int next_;
    Prop<Picture> starBall_;
    Prop<Picture> logo_;
};
