// Texts that the player's account keeps, so that another phone can go on with the game.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "device/alerts.h"
#include "device/documents.h"

namespace device {

struct CloudAnswer {
    enum class Result { done, missing, failed, closed };  // closed: the player picked none

    Result result = Result::done;
    std::string text;  // what was read
};

struct CloudCopy {
    std::string text;
    std::string description;  // what the player sees of it in the account
    std::int64_t played = 0;  // milliseconds
};

class Cloud {
  public:
    using Answered = std::function<void(const CloudAnswer&)>;

    virtual ~Cloud() = default;
    virtual void start(Answered answered) = 0;
    virtual void find(const std::string& name, Answered answered) = 0;
    virtual void read(const std::string& name, Answered answered) = 0;
    virtual void write(const std::string& name, const CloudCopy& copy, Answered answered) = 0;
    /** Lets the player pick one of the copies, and reads it. */
    virtual void pick(const std::string& title, Answered answered) = 0;
};

/** A folder of this computer, which outlives the game but goes to no other phone. */
class LocalCloud : public Cloud {
  public:
    LocalCloud(Turns& turns, Alerts& alerts, const std::filesystem::path& folder)
        : account(folder), turns_(turns), alerts_(alerts) {}

    bool fails = false;
    bool silent = false;     // answers are lost on the way
    std::int64_t takes = 0;  // milliseconds to answer
    Documents account;       // a file for each copy

    void start(Answered answered) override;
    void find(const std::string& name, Answered answered) override;
    void read(const std::string& name, Answered answered) override;
    void write(const std::string& name, const CloudCopy& copy, Answered answered) override;
    void pick(const std::string& title, Answered answered) override;

  private:
    CloudAnswer fetch(const std::string& name) const;
    void answer(Answered answered, const std::function<CloudAnswer()>& work);

    Turns& turns_;
    Alerts& alerts_;
};

}  // namespace device
