// Workers frozen in blocks of ice. Thirty taps break a block: it cracks twice on the way and splinters fly,
// then its worker thaws. Under the last block lies a bill.
#pragma once

#include <array>
#include <optional>

#include "floor/reward_bill.h"
#include "game/game.h"
#include "game/hold.h"
#include "scene/lift.h"
#include "scene/props.h"

struct Scene;

class IceBlock : public View {
  public:
    explicit IceBlock(Scene& scene);

    Ref<Group> group;  // splinters; the blocks belong to the workers in them

    /** Over the factory on screen: who still sits in his block can't work. */
    void enable();
    /** The workers on the floor are others now, and free. */
    void disable();
    /** The megaphone breaks them all. */
    void breakAllIce();
    /** The rest of them at once. */
    void finishSweep();
    /** All are broken; the bill is on its way. */
    bool finishing() const { return bill_.flying(); }

  private:
    struct Block {
        Prop<Sprite> front;
        Prop<Sprite> back;
    };

    int& tapsLeft(int slot);
    void createBlock(int slot);
    void dress(int slot);
    bool onIce(int slot, Point place) const;
    void tap(int slot, Point place);
    void shake(Prop<Sprite>& ice);
    void breakBlock(int slot, Point place);
    void scatter(int slot, int pieces);
    void splinter(Point place);
    void sweep();
    void stopSweep();

    Scene& scene_;
    std::array<Block, 10> blocks_;  // counted from 1
    static constexpr int splintersOfBlock = 14;
    std::array<Prop<Sprite>, tablesPerFactory*(splintersOfBlock + 1)> splinters_;  // all may break at once
    std::size_t nextSplinter_ = 0;
    RewardBill bill_;
    std::optional<Lift> orders_;  // ice is tall: on short phones it would hide the price
    stage::Timer sweep_{stage_.schedule};
    std::optional<Hold> sweeping_;
};
