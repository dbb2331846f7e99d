// A card of the gym's shop: what it sells, what that is good for and how much of it there is already.
#pragma once

#include "game/gym_shop.h"
#include "scene/label.h"
#include "scene/price_button.h"

struct CardPlan;
struct ShopSizes;

class WareRow : public View {
  public:
    WareRow(Scene& scene, const Ref<Group>& list, const ShopSizes& sizes, GymWare ware);

    Ref<Group> group;
    PriceButton button;

    void show(const GymOffer& offer);

  private:
    Label write(const char* key, Point place, double room, double height, bool large = false);
    void createWords(const char* title, const char* hint, const char* count);
    void showKey(const GymOffer& offer);

    Scene& scene_;
    const CardPlan& plan_;
    Ref<Sprite> picture_;
    Ref<Sprite> lock_;
    Ref<Text> count_;
};
