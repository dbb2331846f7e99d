/*
 * Draws the machine with a row of lights over it, and switches them from the left by the number of
 * drinks.
 */
#include "gym/drink_shelf.h"

namespace {

constexpr double lightGap = 26.5;
constexpr double lightDown = 4;

}  // namespace

DrinkShelf::DrinkShelf(stage::Stage& stage, const Ref<Group>& parent) : group(parent->group()) {
    const auto machine = stage.sheet("gym_assets/brontell_energy_machine_01.png");
    group->sprite(machine, "shadow");
    group->sprite(machine, "machine");
    for (std::size_t i = 0; i < lights.size(); ++i) {
        lights[i] = group->sprite(stage.sheet("gym_assets/brontell_energy_machine_lights_01.png"), "off");
        // Centres the row: five lights stand at -53, -26.5, 0, 26.5 and 53.
        lights[i]->place((static_cast<double>(i) - (mostDrinks - 1) / 2.0) * lightGap, lightDown);
    }
}

void DrinkShelf::light(int drinks) const {
    for (int i = 0; i < mostDrinks; ++i) lights[static_cast<std::size_t>(i)]->show(i < drinks ? "on" : "off");
}
