// The line from a phone to the servers of the world. It may be slow: then whoever asks waits until it is
// quick again. Or it is cut, and nobody answers.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "device/http.h"

class Line : public device::Internet {
  public:
    enum State { quick, slow, cut };
    void become(State state) {
        state_ = state;
        if (state == slow) return;
        for (const auto& question : std::exchange(questions_, {})) question();
    }

    void head(const std::string& url, Answered answered) override {
        ask([this, url, answered = std::move(answered)] { Internet::head(reached(url), answered); });
    }
    void get(const std::string& url, const std::string& file, Answered answered) override {
        ask([this, url, file, answered = std::move(answered)] {
            Internet::get(reached(url), file, answered);
        });
    }

  private:
    void ask(std::function<void()> question) {
        state_ == slow ? questions_.push_back(std::move(question)) : question();
    }
    std::string reached(const std::string& url) const {
        return state_ == cut ? "http://127.0.0.1:1/" : url;  // where nobody listens
    }

    State state_ = quick;
    std::vector<std::function<void()>> questions_;
};
