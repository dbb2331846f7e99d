// The factory floor on a phone of its own, for tests: time passes by hand, fingers tap what stands there.
#pragma once

#include <gmock/gmock.h>

#include "device/documents.h"
#include "device/local.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/speech_bubble.h"
#include "folder.h"
#include "game/boosts.h"
#include "game/new_game.h"
#include "game/standing.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/status_bar.h"

class FloorTest : public testing::Test {
  protected:
    using Phase = stage::Touch::Phase;

    FloorTest() {
        readTexts(scene);
        openFactories(game, 3);
        game.currentFactory = 2;
    }

    /** In the factory on screen; nobody has started it. */
    void run(PowerUp type) { game.factory[game.currentFactory].startedPowerUp = static_cast<int>(type); }
    /** Views in the order in which start-up makes them. */
    template <class... Views>
    void make(std::unique_ptr<Views>&... views) {
        ((views = std::make_unique<Views>(scene)), ...);
    }
    void pass(int milliseconds) {
        for (; milliseconds > 0; milliseconds -= 10) {
            clock.advance(10);
            stage.advance();
        }
    }
    void touch(Phase phase, const Ref<Object>& object) {
        const auto at = object->bounds().middle();
        stage.touch(phase, 1, at.x, at.y);
    }
    void tap(const Ref<Object>& object) {
        touch(Phase::began, object);
        touch(Phase::ended, object);
        pass(300);
    }

    stage::HandClock clock;
    device::Profile profile;
    Folder folder;
    device::Documents documents{folder.path};
    device::LocalDevice phone{profile, documents, clock};
    stage::Stage stage{{.width = 1080, .height = 1920, .assets = ASSETS}, clock};
    Game game = newGame(profile);
    Scene scene{game, stage, phone.device};
    Floor floor{scene};
};
