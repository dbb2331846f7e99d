// What covers what: the layers of the screen, from the back to the front. Everything is made in its layer and
// stays there, whatever is shown or made later.
//
//   group = scene_.layers.flyers->group();
//
// Only what stands in the light while all around grows dark leaves its layer for a while: see lift.h.
#pragma once

#include "scene/props.h"

struct Layers {
    stage::Stage& stage;

    // The factory
    Ref<Group> hall = stage.layer();
    Ref<Group> statusBar = stage.layer();  // whatever fills the screen lifts it before itself
    Ref<Group> boss = stage.layer();
    Ref<Group> boards = stage.layer();    // beside him: orders, the employee of the day, television, gym
    Ref<Group> people = stage.layer();    // with their tables and what lies on them
    Ref<Group> cards = stage.screens();   // what is bought: workers' cards, the shop's clipboard
    Ref<Group> covers = stage.layer();    // hands, wrap and ice: before tables and cards alike
    Ref<Group> hiring = stage.screens();  // the street behind the factory

    Ref<Group> gym = stage.screens();
    Ref<Group> talk = stage.layer();  // what the boss says
    Ref<Group> rain = stage.layer();  // confetti, coins and bills
    Ref<Group> menu = stage.screens();
    Ref<Group> tabs = stage.layer();
    Ref<Group> hints = stage.layer();  // hands that show what to tap

    Ref<Group> pages = stage.screens();      // they fill the screen, as settings do
    Ref<Group> flyers = stage.layer();       // presents, and all that flies to the status bar
    Ref<Group> dialogs = stage.screens();    // they darken everything
    Ref<Group> billShop = stage.screens();   // opens over whatever asks for bills
    Ref<Group> questions = stage.screens();  // what comes by itself: offers, an event's result
    Ref<Group> pointedAt = stage.screens();  // what the big boss means, and his hand
    Ref<Group> title = stage.screens();      // the picture behind which the game is built
    Ref<Group> terms = stage.screens();
    Ref<Group> curtain = stage.screens();  // darkness between two places
};
