/*
 * The first amount in flight enters this object in the status bar's list; landing the last removes
 * it, at the latest in the destructor, so no dead pointer stays.
 */
#include "scene/underway.h"

#include <algorithm>

#include "scene/scene.h"
#include "scene/status_bar.h"

Underway::~Underway() {
    if (amount_ == 0) return;
    land();
    scene_.statusBar->settleBills();
}

void Underway::fly(double amount) {
    if (amount_ == 0 && amount > 0) scene_.statusBar->underway.push_back(this);
    amount_ += amount;
}

void Underway::land(double amount) {
    if (amount_ == 0) return;
    amount_ = std::max(0.0, amount_ - amount);
    if (amount_ == 0) std::erase(scene_.statusBar->underway, this);
}
