#include "floor/poses.h"

namespace {

using stage::Ease;

// By tool, from 1.
constexpr ToolPose poses[] = {
    // rest      raised      hit         way back         swing          mirror down   turn    hand
    {{0, 24}, {-38, -28}, {-12, -12}, Ease::outQuad, Swing::hammer, true, false, 0, -36, {6, 4}},  // hammer
    {{-24, -2}, {5, -4}, {0, 0}, Ease::inOutQuad, Swing::saw, false, false, 200, 200, {0, 0}},     // brush
    {{12, 2}, {-24, -8}, {0, 0}, Ease::outQuad, Swing::hammer, true, false, -60, -60, {2, -4}},    // knife
    {{10, -5}, {18, -8}, {0, 0}, Ease::inQuad, Swing::hammer, true, true, 25, 25, {12, -4}},       // chisel
    {{-4, 6}, {6, -6}, {0, 0}, Ease::outQuad, Swing::hammer, false, false, 200, 200, {18, -12}},   // scissors
    {{-16, -10}, {24, 0}, {0, 8}, Ease::outQuad, Swing::saw, true, false, -70, -70, {2, 2}},       // saw
    {{0, 24}, {-26, -28}, {-12, -10}, Ease::outQuad, Swing::chop, false, false, 6, -38, {6, 4}},   // axe
    {{0, 24}, {-36, -26}, {-12, -10}, Ease::outQuad, Swing::chop, true, false, -2, -38, {6, 4}},   // mallet
    {{14, 0}, {2, -2}, {0, 0}, Ease::outQuad, Swing::hammer, true, true, 195, 195, {0, 0}},        // drill
    {{0, 24}, {-46, -34}, {-12, -10}, Ease::outQuad, Swing::chop, false, false, -4, -42, {6, 4}},  // pickaxe
    {{0, 0}, {0, 0}, {0, 0}, Ease::inOutQuad, Swing::stir, false, false, 200, 220, {0, 0}},        // wrench
};
constexpr int tools = std::size(poses);

}  // namespace

const ToolPose& poseOf(int tool) {
    return poses[(tool >= 1 && tool <= tools ? tool : chisel) - 1];
}

HalfStroke halfStroke(const ToolPose& pose, int phase, double strokeTime, double haste) {
    // A hammer begins with its hit; all others begin on the material and go back first.
    const bool first = phase == 1;
    const bool strikes = pose.swing == Swing::hammer ? first : !first;
    double share = 0.5;
    if (pose.swing == Swing::hammer) share = strikes ? 0.05 : 0.95;
    if (pose.swing == Swing::chop) share = strikes ? 0.1 : 0.9;
    const bool slams = pose.swing == Swing::hammer && strikes;
    return {.strikes = strikes,
            .ease = slams ? Ease::linear : pose.ease,
            .time = share * strokeTime + (strikes ? 0 : haste),
            .wavers = !slams && pose.swing != Swing::stir};
}
