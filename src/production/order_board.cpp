/*
 * Leaves the board as it is: no method draws anything, and switching the automatic taps on or off
 * does not change autoClickEnabled.
 */
#include "production/order_board.h"

#include "scene/scene.h"

// unbuilt

OrderBoard::OrderBoard(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void OrderBoard::updateOrderBoard() {}

void OrderBoard::createOrderBoardProduct() {}

void OrderBoard::selectNextProduct(int) {}

void OrderBoard::animateMultiplier() {}

void OrderBoard::stopMultiplier() {}

void OrderBoard::enableAutoClick(bool) {}

void OrderBoard::disableAutoClick() {}
