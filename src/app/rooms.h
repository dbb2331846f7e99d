// All rooms of the game, from the floor up. They don't know each other: what one tells and another must hear
// is tied together here.
#pragma once

#include "app/ties.h"
#include "cloud/cloud.h"
#include "collection/collection.h"
#include "events/events.h"
#include "floor/floor.h"
#include "gym/gym.h"
#include "management/management.h"
#include "menu/menu.h"
#include "office/office.h"
#include "rewards/rewards.h"
#include "shop/shop.h"
#include "store/store.h"

class Rooms {
  public:
    explicit Rooms(Scene& scene);
    /** Furnishes them, once the game is loaded. */
    void open();

  private:
    Floor floor_;
    Management management_;
    Shop shop_;
    Store store_;
    Rewards rewards_;
    Menu menu_;
    Events events_;
    Collection collection_;
    Office office_;
    Cloud cloud_;
    Gym gym_;
    Ties ties_;
};
