// The big boss at his desk. He looks about, grumbles, hammers on the desk, dreams of the next trophy, and
// turns to whatever the player looks at. Once he can have his trophy he only beams.
#pragma once

#include "office/room.h"

class BigBoss : public View {
  public:
    BigBoss(Scene& scene, const Room& room, int trophies);

    Ref<Group> head;
    Prop<Sprite> leftHand;
    Prop<Sprite> rightHand;

    enum class Sight { poster, trophy, vault, lockedVault };
    void turnTo(Sight sight);
    void hideBubble();

    // The ceremony
    void cheer();
    void lowerHands();
    /** Back to work. */
    void calmDown();
    void urge();

  private:
    void createHead();
    void createBubble(int trophies);
    void createHands(const Room& room);
    void face(const char* mood, const char* mouth = nullptr);
    void beHappy();
    void moveHead(double down);
    void idle();
    void idleAfter(int milliseconds);
    void pound();
    void stopPounding();
    void floatBubble();
    void wave();
    void flicker();

    Scene& scene_;
    const int teeth_;       // the mouths by golden teeth
    const bool wantsMore_;  // there is another trophy to win
    const double bubbleX_;
    Ref<Sprite> face_;
    Ref<Sprite> mouth_;
    Ref<Sprite> eyes_;
    Ref<Group> bubble_;
    Prop<Sprite> cloud_;
    Prop<Sprite> dream_;
    Ref<Object> leftShadow_;
    Ref<Object> rightShadow_;
    Tween nod_;
    stage::Timer next_{stage_.schedule};
    bool celebrating_ = false;
};
