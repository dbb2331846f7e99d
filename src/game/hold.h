// Whoever needs the player for himself holds him: an open screen, a page that turns, a robot on its way in.
// Taps on the floor and the tabs, and all that leads elsewhere, are taken while nobody does.
//
//   const Hold held_{scene.game};         // as long as a screen is there
//   std::optional<Hold> turns_;           // or from emplace() to reset()
//
// It ends with its holder, so nobody ends somebody else's.
#pragma once

#include "game/game.h"

class Hold {
  public:
    explicit Hold(Game& game) : uiActive_(game.uiActive) { ++uiActive_.holders_; }
    ~Hold() { --uiActive_.holders_; }
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;

  private:
    UiActive& uiActive_;
};
