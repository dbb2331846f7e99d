#include "scene/overlays.h"

#include <algorithm>
#include <iterator>

namespace {

/** Whatever isn't a tab itself. */
constexpr Overlays::Screen screens[] = {
    &Overlays::recruitScreen,  &Overlays::medalDialog,   &Overlays::cameraTutorial,
    &Overlays::coinRainDialog, &Overlays::popUpBillShop, &Overlays::eventDialog,
    &Overlays::eventEarnings,  &Overlays::eventGuide,    &Overlays::dailyDraw,
    &Overlays::settings,       &Overlays::tasks,         &Overlays::collection,
    &Overlays::resetDialog,    &Overlays::bank,          &Overlays::collectDialog,
    &Overlays::giftDialog,     &Overlays::specialOffer,  &Overlays::employeeDialog,
    &Overlays::piggyBank,      &Overlays::dailyBank,     &Overlays::shareDialog,
    &Overlays::termsDialog,    &Overlays::rateDialog,    &Overlays::reminderQuestion,
    &Overlays::quitDialog,     &Overlays::loadingScreen};
constexpr std::size_t tabs = 3;
static_assert(sizeof(Overlays) == (tabs + std::size(screens)) * sizeof(Ref<Object>), "one is missing here");

}  // namespace

bool Overlays::open(std::initializer_list<Screen> lookedThrough) const {
    return std::ranges::any_of(screens, [&](Screen screen) {
        return (this->*screen)->visible && std::ranges::find(lookedThrough, screen) == lookedThrough.end();
    });
}
