// Texts that the player's account keeps, so that another phone can go on with the game.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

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

}  // namespace device
