// Something that happened, told to whoever listens. All have heard it when the call returns.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace stage {

template <class... Args>
class Signal {
  public:
    using Listener = std::function<void(Args...)>;

    void listen(Listener listener) { listeners_.push_back(std::make_shared<Listener>(std::move(listener))); }

    void operator()(Args... args) const {
        for (const auto& listener : std::vector(listeners_)) (*listener)(args...);
    }

  private:
    std::vector<std::shared_ptr<Listener>> listeners_;
};

}  // namespace stage
