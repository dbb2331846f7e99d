// The sheets of the game and the names of their frames. A view asks for a list by what it shows and
// for a frame by a name that it works out from the state: "7-happy", "12-uniform", "47". A list may
// span several sheets; a sprite copies it when it is made, so after a list was set up anew its sprites
// must be made anew too.
#pragma once

#include "scene/props.h"

struct Scene;

class Catalogue {
  public:
    explicit Catalogue(Scene& scene);

    // Workers, by type 1 to 220. Robots by the set they were made in: "7-robot"; their hands and feet
    // "robothandregular", "robothandgold", "robotfootregular", "robotfootgold". Uniforms: "7-uniform".
    Frames bodies;
    Frames heads;
    Frames hands;
    Frames feet;
    Frames eyes;  // "eyesup"; whites by form 1 to 7: "eyewhite-3", "eyewhitetired-3", "eyewhiteclosed-3"
    Frames mouths;
    Frames workbenches;   // by table level
    Frames progressBall;  // one row: 1 is empty, 42 full
    Frames tools;         // by tool 1 to 11, of the metal that is owned
    Frames shopTools;     // one for each metal: "jadetool"

    // Bosses. Faces go by the factory's position ("3-happy", "3-nose"), bodies and hands by its set
    // ("9-body", "9-2"; "red" in a rage).
    Frames bossBodies;
    Frames bossFaces;
    Frames bossHands;
    Frames bossEyes;
    Frames bossToys;
    Frames bossDesks;  // by boss level
    Frames handFlames;

    // Of the round's five factories: (position - 1) * 20 + product.
    Frames products;
    Frames materials;

    // Icons
    Frames powerUps;      // by set and type: "7-2"; "rage", "motivator", "megaphone"
    Frames upgradeIcons;  // by set "7", "7-big", "boss7", and what else the shop sells
    Frames powerUpIcons;
    Frames smallIcons;
    Frames billPiles;
    Frames wings;
    Frames mediumTrophies;  // 1 to 100, "unknown"
    Frames smallTables;     // by table level
    Frames tutorialHand;
    Frames finger;
    Frames boxingGlove;

    // Buttons
    Frames navigationButtons;
    Frames smallNavigationButtons;
    Frames checkMarkButtons;
    Frames shopButtons;
    Frames collectButtons;
    Frames bigButtons;
    Frames menuTopButtons;
    Frames menuIcons;
    Frames addWorkerButtons;
    Frames workerUpgradeButtons;
    Frames podium;

    // Boards and bars
    Frames statusBar;
    Frames progressBar;
    Frames smallProgressBar;
    Frames progressMeter;
    Frames smallProgressMeter;
    Frames smallLevelBar;
    Frames titleBars;
    Frames orderBoard;
    Frames productBg;
    Frames clipBoards;
    Frames tv;
    Frames gymEntry;
    Frames wallDecorations;  // four for each set: "7-1" to "7-4"

    /** After golden robots were bought, and for a new round. */
    void setupWorkers();
    /** After the factories' sets were drawn anew. */
    void setupProductSprites();
    void setupBossSprites();
    /** After better tools were bought. */
    void setupToolSprites();

    /** The event's factory is set 14, and stands at position 6. Its pictures come from the event server. */
    void setupEventSprites(const SheetRef& small, const SheetRef& large);

    /** Has the pictures of a factory of the round ready before the player comes there. */
    void prepareFactory(int factory) const;

  private:
    void setupTitleBars();
    void addEventSprites();

    Scene& scene_;
    SheetRef eventPictures_;  // while there is an event
    SheetRef largeEventPictures_;
};

/** The floor grows finer with the factory's upgrade level, 1 to 10. */
std::string floorTiles(int upgradeLevel);
