// A moment in somebody's game that can be lived through again and again, each time from the same start: in a
// process of its own, off the network, whose saved games are put back when it has ended.
//
//   Moment moment(visitor);
//   const Outcome calm = moment.live([&](Life& life) { life.tap(place); });
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "gallery/visitor.h"

/** What has come of it, by its name: all that would be saved but for the work that goes on by itself, the
    copies in the cloud, what the phone was asked for, and where the player is. */
using Outcome = std::map<std::string, std::string>;

/** What the player does in the meantime. */
class Life {
  public:
    explicit Life(Visitor& visitor) : visitor_(visitor) {}

    void wait(std::int64_t milliseconds);
    void touch(stage::Touch::Phase phase, stage::Point place, int finger = 1);
    void tap(stage::Point place, int finger = 1);
    Outcome outcome();
    /** Who is asked of a finger there. */
    std::vector<Ref<Object>> under(stage::Point place);
    /** There is nothing more to see, and nothing to tell. */
    void end() { over_ = true; }
    bool over() const { return over_; }

    Game& game() { return visitor_.game(); }
    Scene& scene() { return visitor_.scene(); }

    static constexpr std::int64_t tapTime = 60;  // milliseconds that a finger stays

  private:
    void watch();

    Visitor& visitor_;
    Outcome phone_;  // what it was asked for
    int videos_ = 0;
    bool covered_ = false;
    bool over_ = false;
};

class Moment {
  public:
    explicit Moment(Visitor& visitor);
    ~Moment();
    Moment(const Moment&) = delete;
    Moment& operator=(const Moment&) = delete;

    /** Ends at the same time, whatever is done; unless there is nothing more to see. */
    Outcome live(const std::function<void(Life&)>& deeds);

  private:
    void putBack();

    Visitor& visitor_;
    const std::filesystem::path documents_;
    const std::filesystem::path copies_;
};
