/*
 * Builds the parts of the store and ties them to the floor, the status bar and each other.
 * createGameAds() must have run before open(), which starts the advertisements; open() in turn
 * makes the cash desk, the bill shop and the offers. What the cash desk grants goes through
 * celebrate(), which clears the dialogs away and passes the bills on.
 */
#include "store/store.h"

#include "device/device.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/game.h"
#include "game/goods.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "store/bill_packs.h"
#include "store/bill_shop.h"
#include "store/cash_desk.h"
#include "store/offers.h"
#include "store/video_ads.h"

Store::Store(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.store = this;
}

Store::~Store() {
    scene_.store = nullptr;
}

void Store::createGameAds() {
    scene_.gameAds = std::make_unique<VideoAds>(scene_);
}

void Store::open() {
    // The bill shop and the offers keep a reference to the desk, so it is made first; declared
    // before them, it is also destroyed after them.
    cashDesk = std::make_unique<CashDesk>(scene_);
    listen(cashDesk->granted, [this](int slot) { celebrate(slot); });
    billShop = std::make_unique<BillShop>(scene_, *cashDesk);
    listen(billShop->closed, [this] { bossTalks(Talk::shop); });
    listen(scene_.statusBar->billShopWanted, [this] { billShop->show(); });
    listen(scene_.floor->tabSwitch->selected, [this](int) { billShop->hide(); });
    listen(scene_.floor->factorySwitch->leaving, [this] { billShop->hide(); });
    listen(scene_.floor->factorySwitch->entered, [this] { billShop->hide(); });  // from the gym, too
    // Made before the desk opens, so that it already listens when prices arrive.
    offers = std::make_unique<Offers>(scene_, *cashDesk);
    cashDesk->open();
    scene_.gameAds->initAds();
    offers->checkOfferAvailability();
}

void Store::showPacksIn(const Ref<Group>& page, Point size) {
    // Packs whose page is gone are dropped here, whenever a new page is filled.
    std::erase_if(packs_, [](const auto& packs) { return packs->gone(); });
    packs_.push_back(std::make_unique<BillPacks>(scene_, *cashDesk, page, size.x, size.y));
}

void Store::resume() {
    // The game may be taken up again before open() has made anything.
    if (!cashDesk) return;
    cashDesk->resume();
    offers->resume();
    if (billShop->shown() && scene_.game.selectedTab == shopTab) {
        // Woken first, because bossTalks() stays silent while he sleeps.
        scene_.floor->boss->wakeUp();
        bossTalks(Talk::moreBills);
    }
    // VideoAds watches the network on Apple phones by itself; elsewhere its state is fetched here.
    if (!scene_.game.isApple) scene_.gameAds->networkConnection = scene_.device.reachability.connected();
}

void Store::bossTalks(Talk about) {
    if (scene_.game.selectedTab != shopTab || scene_.floor->boss->isSleeping) return;
    scene_.floor->bossAnim->talk->about(about);
}

void Store::celebrate(int slot) {
    const Goods& bought = goodsAt(slot);
    billShop->hide();
    // Closes the dialog before offerGone is sent, so the offers find nothing left to close then.
    offers->close();
    scene_.sounds->play(scene_.sounds->blingSound2);
    if (bought.endsOffer) scene_.offerGone();
    // Tools need both steps, sprites before the view that is refreshed; other extras need the
    // second, plain bills neither.
    if (bought.extra == Extra::tools) scene_.sheets->setupToolSprites();
    if (bought.extra != Extra::none) scene_.floor->factorySwitch->refreshFactoryView();
    granted(bought.bills);
}
