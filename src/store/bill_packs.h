// The four packs of bills that are for sale, one card below the other. They fill their place, so the list
// only gives way to a finger, and springs back.
#pragma once

#include <array>

#include "scene/grip.h"
#include "scene/label.h"
#include "scene/props.h"
#include "store/price_label.h"

struct Scene;
class CashDesk;

class BillPacks : public View {
  public:
    /** Fills an area around the origin of `parent`. */
    BillPacks(Scene& scene, CashDesk& desk, const Ref<Group>& parent, double width, double height);

    /** Makes them anew, by what the store says. */
    void showPrices();
    /** The page that they stood on is no more. */
    bool gone() const { return !frame_; }

    static constexpr int count = 4;
    std::array<Ref<Group>, count + 1> buttons;  // from 1

  private:
    void createCard(int pack, double y, double rowHeight);
    void createButton(const Ref<Group>& card, int pack);
    void drag(const Touch& touch);

    Scene& scene_;
    CashDesk& desk_;
    Ref<Clip> frame_;
    Ref<Group> cards_;
    std::array<PriceLabel, count + 1> prices_;
    double buttonWidth_ = 0;
    double most_ = 0;  // it gives way by
    Grip grip_;
    double from_ = 0;
    Tween back_;
};
