// The bonus of the day: a piggy bank with wings flies over the floor until it is tapped. Then it tells what
// is in it, and why, and breaks when the player collects. The coins are his at once; what flies then is only
// to be looked at.
#pragma once

#include "game/daily_bank.h"
#include "rewards/wings.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/underway.h"

class DailyBank : public View {
  public:
    /** Flies in the layer of all that flies over the floor. */
    DailyBank(Scene& scene, const Ref<Group>& layer);

    Ref<Group> pig;
    Ref<Box> shade;  // while its panel is open
    Ref<Group> collectButton;

    bool flying() const { return pig->visible; }

  private:
    void createPig(const Ref<Group>& layer);
    void createPanel();
    void createLines();
    void line(double y, const char* words, int value, bool most);
    void createButton();
    void flyOn();
    void stopFlying();
    bool welcome() const;
    void hideWhereCovered();
    bool onTap(const Touch& touch);
    void open();
    void showPanel();
    void pulse(bool grows);
    void pay();
    void breakOpen();
    void fallApart();
    void land();

    Scene& scene_;
    const Placing drawn_{scene_};
    const BankBonus bonus_;
    Ref<Group> group_;
    Ref<Group> panel_;
    Ref<Picture> coins_;
    Ref<Picture> shadow_;
    Ref<Picture> whole_;
    Ref<Picture> leftHalf_;
    Ref<Picture> rightHalf_;
    Wings wings_{stage_};
    bool tapped_ = false;
    Tween flight_;
    Underway underway_{scene_, Currency::coins};
};
