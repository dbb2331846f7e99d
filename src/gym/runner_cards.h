// Everybody who might run, on pages of cards: who is free smiles from his, who runs already stands on his
// belt, dark ones are strangers or can't get better.
#pragma once

#include "floor/face.h"
#include "game/list.h"
#include "scene/card_grid.h"
#include "scene/pages.h"

class RunnerCards : public View {
  public:
    /** For one treadmill. */
    RunnerCards(Scene& scene, const Ref<Group>& parent, const Bounds& area, Point dots, int treadmill);

    Pages pages;
    stage::Signal<int> tapped;  // who; he may run here

    /** His card shines. */
    void choose(int workerType);
    /** The page with his card, at once. */
    void turnTo(int workerType);
    const Ref<Group>& card(int workerType) const { return cards_[workerType].group; }

  private:
    struct Card {
        Ref<Group> group;
        Ref<Sprite> back;
        Ref<Group> feet;  // on the belt
        Face face;
        Ref<Object> words;  // what he has trained so far
    };
    void createCard(int workerType, int place);
    Ref<Object> write(const Ref<Group>& card, int workerType) const;
    void dress(int workerType);

    Scene& scene_;
    const CardGrid grid_;
    const double size_;
    const int treadmill_;
    int chosen_ = 0;
    List<Card> cards_;  // by type
};
