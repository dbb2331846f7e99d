// Asks servers for headers and short texts, and downloads files. All goes on beside the game; answers come on
// its own turn, exactly once. A download stands in its place only when all of it has arrived.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "device/turns.h"

namespace device {

struct HttpAnswer {
    int status = 0;                              // 0: no server answered, or not in time
    std::map<std::string, std::string> headers;  // names in small letters
    std::string text;                            // unless a file took it

    bool ok() const { return 200 <= status && status < 300; }
    /** Empty when the server sent none of that name. */
    std::string header(std::string_view name) const;
};

class Http {
  public:
    using Answered = std::function<void(const HttpAnswer&)>;

    virtual ~Http() = default;
    /** The headers alone. Redirects are followed. */
    virtual void head(const std::string& url, Answered answered) = 0;
    /** Downloads into a file; what stood there before stays until, and unless, that succeeds. Without a name
        a short text comes with the answer, also to a phone that has no room left. */
    virtual void get(const std::string& url, const std::string& file, Answered answered) = 0;
};

/** The real thing. What is still under way when it goes is dropped without an answer. */
class Internet : public Http {
  public:
    struct Patience {
        long connect = 10'000;  // milliseconds until a server must have taken the call
        long silence = 20;      // seconds after which a server that sends nothing is given up
        long head = 15'000;     // milliseconds for headers, in all
    };

    Internet();
    explicit Internet(Patience patience);
    ~Internet() override;

    void head(const std::string& url, Answered answered) override;
    void get(const std::string& url, const std::string& file, Answered answered) override;
    /** Hands out the answers that have arrived. With `all` it first waits for what is still under way. */
    void poll(bool all = false);

  private:
    struct Worker;
    std::unique_ptr<Worker> worker_;
};

/** Servers made of paper: answers by its own pages, with the date of the game's clock. All else goes to
    the internet, if there is one. */
class LocalHttp : public Http {
  public:
    struct Page {
        std::string body;
        int status = 200;
        std::map<std::string, std::string> headers;  // names in small letters
    };

    explicit LocalHttp(Turns& turns) : turns_(turns) {}

    std::map<std::string, Page> pages;   // by address
    std::unique_ptr<Internet> internet;  // without one no other server answers
    bool waits = false;                  // where time is made by hand, it stands still for the internet

    void head(const std::string& url, Answered answered) override;
    void get(const std::string& url, const std::string& file, Answered answered) override;
    void poll();

  private:
    void answer(const Page* page, const std::string* file, Answered answered);

    Turns& turns_;
};

}  // namespace device
