// Notes that the phone shows when the game has been left alone for a while.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace device {

struct Reminder {
    std::int64_t seconds = 0;  // from now
    std::string text;
    int badge = 1;  // the number on the game's icon
    std::string sound;
    std::string message;  // handed back to the game when the player opens it by this reminder
};

class Reminders {
  public:
    virtual ~Reminders() = default;
    virtual void schedule(const Reminder& reminder) = 0;
    virtual void cancelAll() = 0;
};

/** Keeps them for who wants to look; a desktop has no lock screen to show them on. */
class LocalReminders : public Reminders {
  public:
    std::vector<Reminder> scheduled;

    void schedule(const Reminder& reminder) override { scheduled.push_back(reminder); }
    void cancelAll() override { scheduled.clear(); }
};

}  // namespace device
