/*
 * Names contents by a hash, keeps finished files under such names and spreads jobs over threads. A
 * Key takes in pieces with add(), and its text() can serve as the key for Cache::provide(), which
 * makes the file if it is absent and then links the target to it. Target and cached file are then
 * usually one file on disk, so writing into the target in place would change the cache as well.
 */
#include "work.h"

#include <chrono>
#include <cstdint>
#include <cstring>
#include <thread>

#include "mistake.h"

namespace artist {
namespace {

constexpr auto kept = std::chrono::days(30);

__extension__ typedef unsigned __int128 Wide;

std::uint64_t stirred(std::uint64_t a, std::uint64_t b) {
    const Wide product = static_cast<Wide>(a) * b;
    return static_cast<std::uint64_t>(product) ^ static_cast<std::uint64_t>(product >> 64);
}

void putLink(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::filesystem::create_directories(to.parent_path());
    std::error_code refused;
    // The old name goes first: a hard link can't replace an existing file, and copying over it
    // could write through a link into the cache.
    std::filesystem::remove(to, refused);
    std::filesystem::create_hard_link(from, to, refused);
    // Hard links don't reach across file systems; there a copy has to do.
    if (refused) std::filesystem::copy_file(from, to, std::filesystem::copy_options::overwrite_existing);
}

}  // namespace

Key& Key::add(std::string_view content) {
    const auto mix = [this](std::uint64_t word) {
        a_ = stirred(a_ ^ word, 0xa0761d6478bd642fULL);
        b_ = stirred(b_ + word, 0xe7037ed1a0b428dbULL) ^ (b_ << 7);
    };
    // The length goes in first, so that "ab" then "c" is mixed differently from "a" then "bc".
    mix(content.size() + 1);
    size_t at = 0;
    for (; at + 8 <= content.size(); at += 8) {
        std::uint64_t word = 0;
        std::memcpy(&word, content.data() + at, 8);
        mix(word);
    }
    std::uint64_t rest = 0;
    if (at < content.size()) std::memcpy(&rest, content.data() + at, content.size() - at);
    mix(rest);
    return *this;
}

std::string Key::text() const {
    std::string text;
    for (std::uint64_t half : {a_, b_})
        for (int shift = 60; shift >= 0; shift -= 4) text += "0123456789abcdef"[half >> shift & 15];
    return text;
}

void Cache::provide(const std::string& key, const std::filesystem::path& target,
                    const std::function<void(const std::filesystem::path&)>& make) const {
    const std::filesystem::path before = folder_ / key.substr(0, 2) / (key + target.extension().string());
    std::error_code missing;
    if (!std::filesystem::exists(before)) {
        std::filesystem::create_directories(before.parent_path());
        make(before);
        ++made_;
    } else {
        // tidy() judges by this time, so using a file renews its month.
        std::filesystem::last_write_time(before, std::filesystem::file_time_type::clock::now(), missing);
    }
    // A missing target counts as not equivalent and gets its link here.
    if (!std::filesystem::equivalent(before, target, missing)) putLink(before, target);
}

void Cache::tidy() const {
    const auto now = std::filesystem::file_time_type::clock::now();
    std::error_code gone;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder_, gone))
        if (entry.path().parent_path().filename().string().size() == 2 && entry.is_regular_file(gone) &&
            now - entry.last_write_time(gone) > kept)
            std::filesystem::remove(entry, gone);
}

std::vector<std::string> doAll(const std::vector<std::function<void()>>& work) {
    std::vector<std::string> messages(work.size());
    std::atomic<size_t> next{0};
    const auto labour = [&] {
        // The atomic counter gives each index to one thread, and a thread writes only the message
        // of its own index, so no lock is needed.
        for (size_t i = next++; i < work.size(); i = next++) {
            try {
                work[i]();
            } catch (const std::exception& fault) {
                messages[i] = fault.what();
            }
        }
    };
    {
        // Leaving this block joins the threads; only then may messages be read.
        std::vector<std::jthread> hands;
        // Counts from 1 because the calling thread works too: 8 cores make 7 more threads.
        for (unsigned i = 1; i < std::max(1U, std::thread::hardware_concurrency()); ++i)
            hands.emplace_back(labour);
        labour();
    }
    std::erase(messages, "");
    return messages;
}

}  // namespace artist
