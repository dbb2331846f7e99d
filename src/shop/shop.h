// The shop: a clipboard with upgrades on one page and packs of bills on the other, between a little
// television and the sign to the gym. A countdown that ends here opens the next factory, whether somebody
// looks or not.
#pragma once

#include <memory>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
enum class CoinRain;
enum class Upgrade;
struct ShopRow;
class BillTv;
class Clipboard;
class CoinRainDialog;
class GymSign;
class UpgradeEffects;
class UpgradeList;

class Shop : public View {
  public:
    explicit Shop(Scene& scene);
    ~Shop() override;
    /** Furnishes it, once the floor stands. */
    void open();

    Prop<Group> group;
    std::unique_ptr<Clipboard> clipboard;
    std::unique_ptr<UpgradeList> upgrades;
    std::unique_ptr<UpgradeEffects> effects;
    std::unique_ptr<BillTv> tv;
    std::unique_ptr<GymSign> gymSign;
    std::unique_ptr<CoinRainDialog> coinRain;  // while it is open

    stage::Signal<int> coinsFell;  // so many pieces rain down
    bool coinsFalling = false;     // until they lie; no others are sold meanwhile

    /** For packs of bills; its origin is the page's middle. */
    const Ref<Group>& billPage() const;
    /** How large both pages are on the screen. */
    Point pageSize() const;
    /** After anything that the shop sells has changed. */
    void refresh();
    void closeCoinRain();

  private:
    void createBoard();
    void createNewSign();
    void createSigns();
    void hearRoom();
    void hearFloor();
    bool looking() const;
    void show();
    void close();
    void pageTurned();
    void talk();
    void deliver(Upgrade upgrade, const ShopRow& before);
    void keep();
    void openCoinRain();
    void letItRain(CoinRain rain);
    void ring(bool storm);
    void openFactory();
    void leadToBuilding();
    void announce();

    Scene& scene_;
    Ref<Group> newSign_;
    stage::Timer ring_{stage_.schedule};
    stage::Timer blink_{stage_.schedule};
    stage::Timer beat_{stage_.schedule};  // prices fall and money grows while somebody looks
};
