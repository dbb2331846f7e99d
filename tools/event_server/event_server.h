// The event server of whoever has none: this computer asks itself. It serves a folder of events as a web
// server would, on the loopback address only, and sees to it that there is always one to play: a new event
// each week, in turn.
//
//   EventServer server("build/assets/events", clock);
//   server.address();                                  // http://127.0.0.1:40123
//   server.troubles("/index.json", {.status = 500});   // tests see what becomes of the player
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "stage/clock.h"

class EventServer {
  public:
    /** What comes instead of a file. */
    struct Trouble {
        int status = 200;
        std::string body = {};
        bool cut = false;  // breaks off halfway
    };

    /** Its time is the clock's. */
    EventServer(const std::string& folder, const stage::Clock& clock);
    ~EventServer();

    const std::string& address() const;
    /** The event that runs now. It began on Monday at midnight. */
    int current() const;

    /** An answer to an address, "/index.json", until it is well again. */
    void troubles(const std::string& path, const Trouble& trouble);
    void isWell();
    /** What was asked for since the last look, "/index.json" or "/2954/100x100.png". */
    std::vector<std::string> asked();

  private:
    struct Desk;
    std::unique_ptr<Desk> desk_;
};
