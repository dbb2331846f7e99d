// A hold on something on the stage that may be gone by the time it is used. Asking and telling a
// removed object is harmless, and so is using a Ref that was never given one:
//
//   Ref<Sprite> lamp;        // none yet
//   lamp->alpha = 0.5;       // nothing happens
//   if (lamp) ...            // false until it stands on the stage, and again once it was removed
#pragma once

#include <memory>
#include <utility>

namespace stage {

template <class T>
class Ref {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    explicit Ref(std::shared_ptr<T> held) : held_(std::move(held)) {}

    template <class Derived>
    requires std::is_convertible_v<Derived*, T*> Ref(const Ref<Derived>& other) : held_(other.shared()) {}

    T* operator->() const { return held_ ? held_.get() : nobody(); }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return held_ && !held_->removed(); }
    const std::shared_ptr<T>& shared() const { return held_; }

    /** Takes the object off the stage and lets go of it. */
    void remove() {
        if (held_) held_->remove();
        held_.reset();
    }

    template <class Other>
    bool operator==(const Ref<Other>& other) const {
        return held_ == other.shared();
    }

  private:
    /** Takes whatever is told to an object that doesn't exist; each call finds it as new: removed, and
        not visible. */
    static T* nobody() {
        static const auto fresh = T::nobody();
        static const auto none = T::nobody();
        *none = *fresh;
        return none.get();
    }

    std::shared_ptr<T> held_;
};

}  // namespace stage
