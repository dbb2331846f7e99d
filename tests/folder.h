// A folder of a test's own: empty at first, gone afterwards. Tests run side by side, each in its process.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

class Folder {
  public:
    Folder() {
        std::filesystem::remove_all(path);
        std::filesystem::create_directories(path);
    }
    ~Folder() { std::filesystem::remove_all(path); }
    Folder(const Folder&) = delete;
    Folder& operator=(const Folder&) = delete;

    std::filesystem::path operator/(const std::string& name) const { return path / name; }

  private:
    static inline int count_ = 0;

  public:
    const std::filesystem::path path =
        std::filesystem::temp_directory_path() /
        ("brontell_test_" + std::to_string(getpid()) + "_" + std::to_string(++count_));
};
