/*
 * Reads the standard library's steady clock for spans of time and its system clock for the date,
 * both cut down to whole units: 1999 microseconds are 1 millisecond.
 */
#include "stage/clock.h"

#include <chrono>

namespace stage {

std::int64_t SystemClock::now() const {
    const auto time = std::chrono::steady_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(time).count();
}

std::int64_t SystemClock::today() const {
    const auto time = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::seconds>(time).count();
}

}  // namespace stage
