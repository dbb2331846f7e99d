#include "gym/gym.h"

#include "floor/floor.h"
#include "floor/gym_door.h"
#include "gym/gym_shop.h"
#include "gym/visit.h"
#include "scene/scene.h"

namespace {

/** Whoever leaves is no visitor any more. */
class Visitor : public Visit {
  public:
    Visitor(Scene& scene, Gym& gym) : Visit(scene), gym_(gym) { gym_.visit = this; }
    ~Visitor() override { gym_.visit = nullptr; }

  private:
    Gym& gym_;
};

}  // namespace

Gym::Gym(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.gym = this;
}

Gym::~Gym() {
    scene_.gym = nullptr;
}

void Gym::open() {
    scene_.floor->gymDoor->buildGym = [this] { return receive(); };
}

std::unique_ptr<View> Gym::receive() {
    auto made = std::make_unique<Visitor>(scene_, *this);
    listen(made->menuWanted, [this](bool wanted) { menuWanted(wanted); });
    listen(made->wayOutWanted, [this] { wayOutWanted(); });
    billPageMade(made->shop->billPage(), made->shop->pageSize());
    return made;
}
