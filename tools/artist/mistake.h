// What is told to someone who draws when a source can't be understood: the file, the line, and in plain
// words what is wrong with it.
#pragma once

#include <stdexcept>
#include <string>

namespace artist {

struct Place {
    std::string file;
    int line = 0;

    std::string text() const { return line > 0 ? file + ":" + std::to_string(line) : file; }
};

class Mistake : public std::runtime_error {
  public:
    explicit Mistake(const std::string& message) : std::runtime_error(message) {}
    Mistake(const Place& place, const std::string& message)
        : std::runtime_error(place.text() + ": " + message), placed_(true) {}

    /** The same, with the place that led there. */
    Mistake(const Mistake& inner, const Place& caller)
        : std::runtime_error(std::string(inner.what()) + "\n    drawn from " + caller.text()),
          placed_(true) {}

    /** False while only the message is known: whoever reads the file adds the line. */
    bool placed() const { return placed_; }

  private:
    bool placed_ = false;
};

}  // namespace artist
