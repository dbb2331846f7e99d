// Draws what changed. Each sheet has a key made of everything it shows; a picture with that key that was
// drawn before, by whichever build, is taken from the cache.
#pragma once

#include <atomic>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace artist {

/** A short name for a content: the same for the same, and for nothing else. */
class Key {
  public:
    Key& add(std::string_view content);
    std::string text() const;

  private:
    unsigned long long a_ = 0x9e3779b97f4a7c15ULL, b_ = 0xc2b2ae3d27d4eb4fULL;
};

/** Files that were made once and can be used again. */
class Cache {
  public:
    explicit Cache(std::filesystem::path folder) : folder_(std::move(folder)) {}

    const std::filesystem::path& folder() const { return folder_; }
    /** Sees to it that `target` holds what `make` writes for this key. `make` gets the path to write to. */
    void provide(const std::string& key, const std::filesystem::path& target,
                 const std::function<void(const std::filesystem::path&)>& make) const;
    /** How many files had to be made, for this run. */
    int made() const { return made_; }
    /** Throws out what nobody used for a month. */
    void tidy() const;

  private:
    std::filesystem::path folder_;
    mutable std::atomic<int> made_{0};
};

/** Does all pieces of work on all cores; what goes wrong comes back as messages, in the order of the work. */
std::vector<std::string> doAll(const std::vector<std::function<void()>>& work);

}  // namespace artist
