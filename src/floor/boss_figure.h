// A boss at his desk, as all of them are drawn: in his factory, on the photograph of its people, and in the
// gym. He is seen from the middle of his chest, which is that of his group.
//
// Whoever draws him adds his parts one after the other, each before what lies there by then. A part that is
// added once more is made anew.
#pragma once

#include "scene/placing.h"

struct Scene;

class BossFigure {
  public:
    static constexpr double headUp = 50;
    static constexpr double deskDown = 51;
    static constexpr Point handPlace{60, 10};  // of the right one

    explicit BossFigure(const Scene& scene);

    Ref<Sprite> body;
    Prop<Group> head;  // may be raised and lowered
    Ref<Sprite> face;
    Prop<Sprite> eyes;
    Ref<Sprite> nose;       // a red one, of one boss alone
    Prop<Sprite> handLeft;  // may be raised
    Prop<Sprite> handRight;
    Prop<Sprite> bangLeft;  // a flash under a hand that hits the desk; it grows to three times its width
    Prop<Sprite> bangRight;

    void addBody(const Ref<Group>& group, const Frames& bodies);
    void addHead(const Ref<Group>& group);
    void addFace(const Frames& faces, double size = 1);
    void addBangs(const Ref<Group>& group);
    void addHands(const Ref<Group>& group, const Frames& hands);
    /** As the boss of the factory on screen; his face and his hands show what he does. */
    void dress();

  protected:
    /** Two alike, where his hands rest or further up and down. */
    void addPair(Prop<Sprite>& left, Prop<Sprite>& right, const Ref<Group>& group, const Frames& frames,
                 double down, double size = 1);

  private:
    const Scene& scene_;
    const Placing drawn_;
};
