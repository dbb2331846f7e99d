// Workers packed in bubble wrap. Each bubble pops under a finger; who has popped the last one on a table
// sets its worker free. One bubble hides a bill, and the very last one another.
#pragma once

#include <optional>
#include <vector>

#include "floor/reward_bill.h"
#include "game/hold.h"
#include "scene/props.h"

struct Scene;

class BubbleWrap : public View {
  public:
    explicit BubbleWrap(Scene& scene);

    Ref<Group> group;

    /** Over the factory on screen: whose table isn't free yet can't work. */
    void enable();
    void disable();
    /** The megaphone pops them all, one after another. */
    void breakAllBubbles();
    /** The rest of them at once. */
    void finishSweep();
    /** All are popped; the last bill is on its way. */
    bool finishing() const { return lastBill_.flying(); }

  private:
    struct Bubble {
        int slot;
        Prop<Sprite> sprite;
        double driftTime;  // milliseconds from side to side
        Tween drift = {};
        bool popped = false;
    };

    void createBubbles(int slot);
    void hideBill();
    void drift(Bubble& bubble);
    bool onTap(Bubble& bubble, const Touch& touch);
    void pop(Bubble& bubble, double x);
    void burst(Bubble& bubble);
    void wobble(const Bubble& popped);
    void sweep();

    Scene& scene_;
    std::vector<Bubble> bubbles_;  // by table, from the first to the last
    int left_ = 0;
    const Bubble* withBill_ = nullptr;
    RewardBill firstBill_;
    RewardBill lastBill_;
    std::optional<Hold> sweeping_;
    std::size_t swept_ = 0;
    stage::Timer sweep_{stage_.schedule};
};
