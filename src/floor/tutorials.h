// The pointing hand that shows a beginner what to tap, and the slogan of the first start.
//
// It taps the floor until the middle table is full, then the boss; and as soon as the coins suffice it leads
// to the second worker. Each step looks anew at how far the player is. Another one shows after each absence
// how to wake people, until he has done it.
#pragma once

#include <memory>

#include "floor/pointing_hand.h"

class StartLogo;
class Worker;

class Tutorials : public View {
  public:
    explicit Tutorials(Scene& scene);
    ~Tutorials() override;

    std::unique_ptr<PointingHand> hand;   // as long as there is something to show
    std::unique_ptr<PointingHand> waker;  // only while that one isn't seen
    std::unique_ptr<StartLogo> startLogo;
    /** Hires somebody for the sixth table; the workers' tab puts it here. */
    Ref<Object> hireButton;

    /** Whatever the player hasn't done yet: hired somebody, or gone to his second factory, where nobody works
        then. */
    void showTutorial();
    /** After a factory was built: swipes towards it until the player does. */
    void showSwipeTutorial();
    /** Points at the order board, which switches the boxing glove on. Until it is tapped, no other hint
     * shows. */
    void showAutoClickerTutorial();
    void removeAutoClickerTutorial();
    void removeTutorials();

    /** A new player sees the slogan after a while, if he is on the floor then. */
    void greet(int milliseconds);
    void showStartLogo();

  private:
    enum class Lesson { floor, hiring, swipe };

    bool mayTeach() const;
    bool canHire() const;
    void begin(Lesson lesson);
    void next(int milliseconds, Lesson lesson);
    void teachFloor();
    void teachTapping(const Worker& worker);
    void teachHiring();
    void pointToHiring();
    void swipe(int times);
    void teachSwiping();
    bool mustWake() const;
    /** At once where the other hand was seen, so that none is missing. */
    void teachWaking(bool atOnce = false);
    void pointAtBoss(PointingHand& pointing);
    void pointAtTab(int tab);
    void pointAtOrderBoard();
    void tabChanged(int tab);

    Scene& scene_;
    bool rested_ = false;
    int swipesLeft_ = 0;
    bool autoClickerTutorial_ = false;
};
