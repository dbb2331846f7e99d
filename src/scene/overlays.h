// What may lie over the floor. Each view puts its group here when it makes it; what isn't there isn't visible
// either.
//
//   if (scene_.overlays.giftDialog->visible) return;
//   if (scene_.overlays.open()) return wait();                        // anything at all
//   if (scene_.overlays.open({&Overlays::eventGuide})) return wait();  // anything behind the guide
//
// Whether the player's taps are taken is another question: see game/hold.h.
#pragma once

#include <initializer_list>
#include <iterator>

#include "scene/props.h"

struct Overlays {
    // Tabs 2 to 4
    Ref<Object> management;
    Ref<Object> shop;
    Ref<Object> menu;

    // What opens in them
    Ref<Object> recruitScreen;
    Ref<Object> medalDialog;     // its shade
    Ref<Object> cameraTutorial;  // its shade
    Ref<Object> coinRainDialog;
    Ref<Object> popUpBillShop;
    Ref<Object> eventDialog;
    Ref<Object> eventEarnings;
    Ref<Object> eventGuide;  // the big boss's advice on events: its shade
    Ref<Object> dailyDraw;   // its gift boxes
    Ref<Object> settings;
    Ref<Object> tasks;
    Ref<Object> collection;
    Ref<Object> resetDialog;
    Ref<Object> bank;
    Ref<Object> cloudDialog;

    // In the gym
    Ref<Object> trainingDialog;
    Ref<Object> drinkDialog;
    Ref<Object> workerPicker;

    // Over everything
    Ref<Object> collectDialog;
    Ref<Object> giftDialog;
    Ref<Object> specialOffer;
    Ref<Object> employeeDialog;  // who becomes employee of the day
    Ref<Object> piggyBank;       // flies up to the player
    Ref<Object> dailyBank;       // its shade
    Ref<Object> shareDialog;
    Ref<Object> termsDialog;
    Ref<Object> legacyDialog;  // an older app may have a game
    Ref<Object> rateDialog;
    Ref<Object> reminderQuestion;
    Ref<Object> quitDialog;
    Ref<Object> loadingScreen;  // the title picture

    using Screen = Ref<Object> Overlays::*;
    /** Something lies over the open tab, apart from what the asker looks through. */
    bool open(std::initializer_list<Screen> lookedThrough = {}) const;
};

/** Whatever isn't a tab itself. */
// clang-format off
inline constexpr Overlays::Screen everyScreen[] = {
    &Overlays::recruitScreen,  &Overlays::medalDialog,      &Overlays::cameraTutorial,
    &Overlays::coinRainDialog, &Overlays::popUpBillShop,    &Overlays::eventDialog,
    &Overlays::eventEarnings,  &Overlays::eventGuide,       &Overlays::dailyDraw,
    &Overlays::settings,       &Overlays::tasks,            &Overlays::collection,
    &Overlays::resetDialog,    &Overlays::bank,             &Overlays::cloudDialog,
    &Overlays::trainingDialog, &Overlays::drinkDialog,      &Overlays::workerPicker,
    &Overlays::collectDialog,  &Overlays::giftDialog,       &Overlays::specialOffer,
    &Overlays::employeeDialog, &Overlays::piggyBank,        &Overlays::dailyBank,
    &Overlays::shareDialog,    &Overlays::termsDialog,      &Overlays::legacyDialog,
    &Overlays::rateDialog,     &Overlays::reminderQuestion, &Overlays::quitDialog,
    &Overlays::loadingScreen};
// clang-format on
static_assert(sizeof(Overlays) == (3 + std::size(everyScreen)) * sizeof(Ref<Object>), "one is missing here");
