// Here the player buys time for the employee of the day: eight hours for a video or a bill. With plenty of
// time left it only shows who earns tenfold, and for how long.
#pragma once

#include <list>
#include <memory>
#include <optional>

#include "floor/portrait.h"
#include "scene/label.h"
#include "scene/lift.h"
#include "scene/placing.h"

class Doubler;

class EmployeeDialog : public View {
  public:
    explicit EmployeeDialog(Scene& scene);
    ~EmployeeDialog() override;

    /** Offers what can be bought now. */
    void updateView();
    /** The one at this table; 0: nobody */
    void showEmployee(int slot);

    std::unique_ptr<Doubler> doubler;

  private:
    void createGround();
    void createBoard();
    void createBar();
    void createOffer();
    void createButtons();
    void lightFloor();
    void writeOffer(bool running);
    void pulse();

    Scene& scene_;
    const Placing drawn_{scene_};
    std::list<Lift> lit_;
    std::optional<Lift> talk_;  // the boss is glad of bills that are bought
    Ref<Group> group_;
    Ref<Picture> large_;
    Ref<Picture> small_;

    Portrait portrait_;
    Ref<Text> percent_;
    Ref<Sprite> coin_;
    Ref<Sprite> outline_;
    Tween pulse_;

    Ref<Group> offer_;  // all that small dialogs lack
    Label text_;
    Ref<Text> time_;
};
