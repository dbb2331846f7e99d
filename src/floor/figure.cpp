#include "floor/figure.h"

#include <string>

#include "scene/catalogue.h"
#include "scene/placing.h"
#include "scene/scene.h"

namespace {

// Seen from the middle of his chest
constexpr Point headPlace{0, -64};
constexpr Point handPlaces[] = {{-32, 0}, {32, 0}};
constexpr Point footPlaces[] = {{-16, 48}, {16, 48}};
constexpr Point shadowPlace{0, 56};

}  // namespace

Figure::Figure(Scene& scene, const Ref<Group>& parent, const Ref<Group>& handLayer) {
    const Placing drawn(scene);
    const Catalogue& sheets = *scene.sheets;
    shadow = drawn.picture(parent, "graphics/brontell_worker_shadow_01.png", shadowPlace);
    for (std::size_t i = 0; i < feet.size(); ++i)
        feet[i] = drawn.sprite(parent, sheets.feet, "1", footPlaces[i]);
    body = drawn.sprite(parent, sheets.bodies, "1", {});
    face = Face(scene, parent);
    face.group->scaleX = -1;  // on the floor they look the other way
    drawn.place(face.group, headPlace);
    face.group.settle();
    for (std::size_t i = 0; i < hands.size(); ++i)
        hands[i] = drawn.sprite(handLayer, sheets.hands, "1", handPlaces[i]);
}

void Figure::person(int type) {
    const std::string look = std::to_string(type);
    face.person(type);
    wear(look, look, look);
}

void Figure::stranger(int type) {
    const std::string look = std::to_string(type);
    face.stranger(type);
    wear(look, look, look, strangersColour);
}

void Figure::robot(int set, bool golden) {
    face.robot(set);
    wear(std::to_string(set) + "-robot", golden ? "robothandgold" : "robothandregular",
         golden ? "robotfootgold" : "robotfootregular");
}

void Figure::wear(const std::string& bodyLook, const std::string& hand, const std::string& foot,
                  std::optional<Colour> silhouette) {
    const auto dress = [&](const Ref<Sprite>& part, const std::string& look) {
        part->show(look);
        part->silhouette = silhouette;
    };
    dress(body, bodyLook);
    for (const auto& one : hands) dress(one, hand);
    for (const auto& one : feet) dress(one, foot);
}
