// The store's room: what is sold for money, and the advertisements.
#pragma once

#include <memory>
#include <vector>

#include "scene/props.h"

struct Scene;
class BillPacks;
class BillShop;
class CashDesk;
class Offers;
enum class Talk;

class Store : public View {
  public:
    explicit Store(Scene& scene);
    ~Store() override;

    /** Makes the advertisements, while the game is still loading. */
    void createGameAds();
    /** Makes what must be there once the floor stands. */
    void open();
    /** The game was taken up again. */
    void resume();

    /** Puts the packs of bills into a page of the shop, around its origin. */
    void showPacksIn(const Ref<Group>& page, Point size);

    std::unique_ptr<CashDesk> cashDesk;
    std::unique_ptr<BillShop> billShop;  // pops up
    std::unique_ptr<Offers> offers;
    /** So many bills came in, and perhaps tools or an auto clicker: it may rain, and rows look different. */
    stage::Signal<double> granted;

  private:
    void celebrate(int slot);
    void bossTalks(Talk about);

    Scene& scene_;
    std::vector<std::unique_ptr<BillPacks>> packs_;  // in the shops
};
