/*
 * Connects the gym with the rest of the scene. Opening it gives the door a builder, which makes a
 * visit whenever it is called, passes on its signals and announces the shop's page for bills. The
 * gym registers itself in the scene and the visit registers itself in the gym, each taking its
 * pointer back when it goes.
 */
#include "gym/gym.h"

#include "floor/floor.h"
#include "floor/gym_door.h"
#include "gym/gym_shop.h"
#include "gym/visit.h"
#include "scene/read_ahead.h"
#include "scene/scene.h"

namespace {

/** Whoever leaves is no visitor any more. When the game ends among the treadmills, the gym closes first. */
class Visitor : public Visit {
  public:
    // Needs the gym to be registered in the scene already.
    explicit Visitor(Scene& scene) : Visit(scene), rooms_(scene) { scene.gym->visit = this; }
    ~Visitor() override {
        // The gym clears its pointer in the scene when it goes, so a visit that outlives it finds
        // null here and leaves it alone.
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

void Gym::prepare() {
    const bool tablet = scene_.layout.iPad;
    // Kept in the member, so that the pictures read ahead are still held when the visit asks for
    // them.
    firstPictures_ = readAhead(
        stage_, {"gym_assets/brontell_gym_100x100_08.png", "gym_assets/brontell_treadmill_04.png",
                 tablet ? "gym_assets/brontell_buttons_gym_ipad_03.png"
                        : "gym_assets/brontell_buttons_gym_iphone_03.png",
                 tablet ? "gym_assets/brontell_gym_buttons_ipad_02.png"
                        : "gym_assets/brontell_gym_buttons_iphone_02.png",
                 "gym_assets/brontell_energy_machine_01.png", "gym_assets/brontell_gym_128x128_01.png",
                 "gym_assets/brontell_treadmill_meter_06.png", "gym_assets/brontell_gym_boss_table_01.png"});
}

std::unique_ptr<View> Gym::receive() {
    auto made = std::make_unique<Visitor>(scene_);
    listen(made->menuWanted, [this](bool wanted) { menuWanted(wanted); });
    listen(made->wayOutWanted, [this] { wayOutWanted(); });
    // The page belongs to the shop of this visit, so it is announced anew each time.
    billPageMade(made->shop->billPage(), made->shop->pageSize());
    return made;
}
