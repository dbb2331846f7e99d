// Something that happened, told to whoever listens. All have heard it when the call returns.
//
//   Signal<int> levelReached;
//   heard_ = levelReached.listen([](int level) { ... });   // as long as heard_ is kept
//   levelReached(12);
//
// Views listen by View::listen, which ends with the view.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace stage {

template <class... Args>
class Signal {
  public:
    using Listener = std::function<void(Args...)>;

    /** Listens until what it returns is let go; also from within a call. */
    [[nodiscard]] std::shared_ptr<void> listen(Listener listener) {
        std::erase_if(listeners_, [](const auto& other) { return other.expired(); });
        auto kept = std::make_shared<Listener>(std::move(listener));
        listeners_.push_back(kept);
        return kept;
    }

    void operator()(Args... args) const {
        for (const auto& weak : std::vector(listeners_))
            if (const auto listener = weak.lock()) (*listener)(args...);
    }

  private:
    std::vector<std::weak_ptr<Listener>> listeners_;
};

}  // namespace stage
