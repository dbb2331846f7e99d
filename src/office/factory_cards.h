// What the next trophy asks for: the five factories of the round, which fill up with colour as they rise.
// Once all are there, a golden button takes their place and buys the trophy. After the last trophy there is
// neither.
#pragma once

#include <functional>

#include "game/trophy.h"
#include "office/room.h"
#include "stage/signal.h"

class FactoryCards : public View {
  public:
    /** `open`: the office takes touches. */
    FactoryCards(Scene& scene, const Room& room, const TrophyGoal& goal, std::function<bool()> open);

    stage::Signal<> trophyWanted;  // and it can be paid

    void show();
    void hide();
    /** For good. */
    void remove() { group_->visible = false; }

  private:
    void createCard(int factory, const TrophyGoal& goal);
    void createIcon(const Ref<Group>& card, int factory, double share);
    void createLevelBar(const Ref<Group>& card, int factory, bool complete);
    void createButton(const TrophyGoal& goal, std::function<bool()> open);

    Scene& scene_;
    const double letters_;
    const double width_;  // of the screen
    const double away_;
    Prop<Group> group_;
};
