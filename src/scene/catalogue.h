// The sheets of the floor and the names of their frames. A view asks for a list by what it shows and
// for a frame by a name that it works out from the state: "7-happy", "12-uniform", "47".
#pragma once

#include "scene/props.h"

struct Scene;

class Catalogue {
  public:
    explicit Catalogue(Scene& scene);

    // Workers
    Frames bodies;
    Frames heads;
    Frames hands;
    Frames feet;
    Frames eyes;
    Frames mouths;
    Frames workbenches;
    Frames progressBall;
    Frames tools;
    // Bosses
    Frames bossBodies;
    Frames bossFaces;
    Frames bossHands;
    Frames bossToys;
    // Products of the five factories: (factory - 1) * 20 + product; one list for each factory's own
    Frames products;
    Frames materials;
    // Icons and buttons
    Frames powerUps;
    Frames upgradeIcons;
    Frames powerUpIcons;
    Frames smallIcons;
    Frames navigationButtons;
    Frames smallNavigationButtons;
    Frames checkMarkButtons;
    Frames shopButtons;
    Frames collectButtons;
    Frames bigButtons;
    Frames statusBar;
    Frames progressBar;
    Frames orderBoard;
    Frames productBg;
    Frames titleBars;
    Frames tutorialHand;
    Frames boxingGlove;
    Frames wallDecorations;
    Frames smallTables;
    Frames mediumTrophies;

    /** After golden robots were bought, and for a new round. */
    void setupWorkers();
    /** After the factories' sets were drawn anew. */
    void setupProductSprites();
    void setupBossSprites();
    /** After better tools were bought. */
    void setupToolSprites();

  private:
    Scene& scene_;
};
