// Behind the factory, on a wet evening: people stand in line for a job. The player pulls somebody into the
// light of the lamp and hires him; the trap door opens, and he drops into the factory.
#pragma once

#include <list>
#include <memory>
#include <optional>
#include <vector>

#include "game/hold.h"
#include "management/applicant.h"
#include "scene/fling.h"
#include "scene/grip.h"
#include "scene/label.h"
#include "scene/lift.h"
#include "scene/props.h"

struct Scene;
class Drizzle;

class RecruitScreen : public View {
  public:
    explicit RecruitScreen(Scene& scene);
    ~RecruitScreen() override;

    Ref<Group> group;
    Ref<Group> line;  // all who wait; it moves under the finger
    Prop<Group> hireButton;
    Prop<Sprite> cancelButton;

    bool shown() const { return group->visible; }
    /** Whether the coins are enough for who stands in the light. */
    void showPayable();
    /** For a free table. */
    void open(int slot);
    /** Also while somebody falls: he is hired already. */
    void close();
    /** Who stands in the light, or nearest to it; null when nobody waits. */
    Applicant* focused() const { return focused_; }

  private:
    void createBackdrop();
    void createTrapDoor();
    void createButtons();
    void hangOutside();
    void gather();
    void dressButtons();
    void seatBoss();
    void openWindow();

    bool onSwipe(const Touch& touch);
    void drag(const Touch& touch, double total);
    void letGo(const Touch& touch);
    void focusNearest();
    void moveLine(double x, const Pace& pace, Act done = {});

    void pressHire();
    void hireFocused();
    void fall();

    Scene& scene_;
    std::optional<Hold> held_;  // while it is open
    const double wallBottom_;
    const double spacing_;
    Ref<Box> wall_;
    Ref<Picture> paving_;
    Ref<Sprite> trapDoor_;
    Ref<Picture> light_;
    Ref<Picture> lamp_;
    Ref<Clip> ground_;  // before the trap door: hides who falls
    Ref<Text> name_;
    Ref<Sprite> hireFace_;
    Label hireWord_;
    Ref<Text> price_;
    Ref<Sprite> coin_;

    int slot_ = 0;
    std::vector<std::unique_ptr<Applicant>> applicants_;
    Applicant* focused_ = nullptr;
    Tween lineMoves_;
    stage::Timer window_{stage_.schedule};
    stage::Timer watching_{stage_.schedule};
    stage::Timer falling_{stage_.schedule};
    std::list<Lift> lit_;  // the boss, who looks on, and what the player has
    std::unique_ptr<Drizzle> rain_;

    Fling fling_;
    Grip grip_;
    double lastX_ = 0;
};
