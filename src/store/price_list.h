// What everything costs, as the phone's store says it. It is asked again until it answers.
#pragma once

#include <string_view>
#include <vector>

#include "scene/props.h"

namespace device {
struct Product;
class Store;
}  // namespace device
struct Scene;

/** Can the game's own letters write this price? */
bool plainPrice(std::string_view price);

class PriceList : public View {
  public:
    explicit PriceList(Scene& scene);

    /** The game knows prices, or knows them anew. */
    stage::Signal<> arrived;

    void load();
    /** Later, and then until they are there. */
    void loadAfter(int milliseconds);

  private:
    void take(const std::vector<device::Product>& products);

    Scene& scene_;
    device::Store& service_;
    stage::Timer retry_{stage_.schedule};
};
