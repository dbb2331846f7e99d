// What a shop sells stands on cards: a picture on its tile, a title, words, and the button with the price.
#pragma once

#include "stage/geometry.h"

struct Layout;

/** Where things stand on a card, seen from its middle, in units of its picture. */
struct CardPlan {
    const char* cards;
    stage::Point tile;
    double tileWidth, tileHeight;
    double left, right;                // of the words
    double title, words, wordsHeight;  // middles, and the room that is there
    double steps, values;
    double countdown, urgentWords;
    stage::Point button;
    double buttonSize;
    double barWidth, barHeight;  // of the title above the permanent ones
    const char* bar;
};

/** The one for this device. */
const CardPlan& cardPlan(const Layout& layout);
