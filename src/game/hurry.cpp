/*
 * Counts each started hour, or each started twenty minutes of building, as one bill, up to a limit
 * for the motivator.
 */
#include "game/hurry.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Seconds freeTime = 60;
constexpr Seconds hour = 3600;
constexpr Seconds buildTimePerBill = 1200;
constexpr int mostMotivatorBills = 6;

}  // namespace

int hurryPrice(Countdown kind, Seconds left) {
    if (left < freeTime) return 0;
    const Seconds perBill = kind == Countdown::nextFactory ? buildTimePerBill : hour;
    // The second taken off keeps a full hour at one bill: 3600 left costs 1, 3601 costs 2.
    const int bills = static_cast<int>(std::floor((left - 1) / perBill)) + 1;
    return kind == Countdown::motivator ? std::min(bills, mostMotivatorBills) : bills;
}
