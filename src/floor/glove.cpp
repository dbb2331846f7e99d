/*
 * Counts the glove's taps and changes sides with each; while a look finds nobody working, count
 * and side stay, so the next call looks again.
 */
#include "floor/glove.h"

int glovePeriod(int level) {
    switch (level) {
        case 2:
            return 60;
        case 3:
            return 35;
        default:
            return 100;
    }
}

GloveTaps::Side GloveTaps::next(bool anybodyWorks) {
    if (sinceLook_ >= tapsUnseen) {
        if (!anybodyWorks) return Side::none;
        sinceLook_ = 0;
    }
    ++sinceLook_;
    const Side side = left_ ? Side::left : Side::right;
    left_ = !left_;
    return side;
}
