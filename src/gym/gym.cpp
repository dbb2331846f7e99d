#include "gym/gym.h"

#include "floor/floor.h"
#include "floor/gym_door.h"
#include "gym/gym_shop.h"
#include "gym/visit.h"
#include "scene/scene.h"

namespace {

/** Whoever leaves is no visitor any more. When the game ends among the treadmills, the gym closes first. */
class Visitor : public Visit {
  public:
    explicit Visitor(Scene& scene) : Visit(scene), rooms_(scene) { scene.gym->visit = this; }
    ~Visitor() override {
        if (rooms_.gym) rooms_.gym->visit = nullptr;
    }

  private:
    Scene& rooms_;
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
    auto made = std::make_unique<Visitor>(scene_);
    listen(made->menuWanted, [this](bool wanted) { menuWanted(wanted); });
    listen(made->wayOutWanted, [this] { wayOutWanted(); });
    billPageMade(made->shop->billPage(), made->shop->pageSize());
    return made;
}
