// Remembers all that a frame asked of SDL, so that the very same can be drawn without the game.
#pragma once

#include <functional>
#include <vector>

struct Tape {
    std::vector<std::function<void()>> calls;
    int pictures = 0;  // quads, mostly

    void play() const {
        for (const auto& call : calls) call();
    }
};

/** Until this ends, what is drawn is written on the tape, too. */
class Recording {
  public:
    explicit Recording(Tape& tape);
    ~Recording();
    Recording(const Recording&) = delete;
    Recording& operator=(const Recording&) = delete;
};
