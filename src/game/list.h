// A row of things counted from 1, as players count tables and factories: workers[1] to workers[9].
// Asking for a place that isn't there is an error that tells itself, never somebody else's memory;
// get() answers something else instead where an empty place is to be expected.
#pragma once

#include <deque>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

template <class T>
class List {
  public:
    using value_type = T;

    List() = default;
    List(std::initializer_list<T> items) : items_(items) {}
    /** So many empty places. */
    explicit List(int size) : items_(static_cast<std::size_t>(size)) {}
    /** `size` times the same. */
    static List of(int size, const T& value = T()) {
        List list;
        list.items_.assign(static_cast<std::size_t>(size), value);
        return list;
    }

    T& operator[](int place) { return items_[at(place)]; }
    const T& operator[](int place) const { return items_[at(place)]; }
    T get(int place, const T& otherwise = T()) const { return has(place) ? (*this)[place] : otherwise; }

    int size() const { return static_cast<int>(items_.size()); }
    bool has(int place) const { return place >= 1 && place <= size(); }
    /** The first place that holds it, 0 when none does. */
    int find(const T& value) const {
        for (int i = 1; i <= size(); i++)
            if ((*this)[i] == value) return i;
        return 0;
    }
    void add(const T& value) { items_.push_back(value); }
    void removeFirst() { items_.erase(items_.begin()); }

    auto begin() { return items_.begin(); }
    auto end() { return items_.end(); }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    bool operator==(const List&) const = default;

  private:
    // A vector packs its flags and can't lend one out; a deque can.
    using Items = std::conditional_t<std::is_same_v<T, bool>, std::deque<T>, std::vector<T>>;

    std::size_t at(int place) const {
        if (!has(place))
            throw std::out_of_range("place " + std::to_string(place) + " of " + std::to_string(size()));
        return static_cast<std::size_t>(place - 1);
    }

    Items items_;
};
