#include "device/documents.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <utility>

namespace device {

namespace {

constexpr const char* unfinished = ".new";

std::error_code lastError() {
    return {errno, std::generic_category()};
}

/** Closes itself. */
class File {
  public:
    File(const std::filesystem::path& path, int flags)
        : file_(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~File() {
        if (file_ >= 0) ::close(file_);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;

    bool isOpen() const { return file_ >= 0; }

    bool write(std::string_view text) {
        while (!text.empty()) {
            ssize_t written = ::write(file_, text.data(), text.size());
            if (written < 0 && errno != EINTR) return false;
            if (written > 0) text.remove_prefix(static_cast<std::size_t>(written));
        }
        return true;
    }

    bool read(std::string& text) {
        char part[1 << 16];
        text.clear();
        while (ssize_t count = ::read(file_, part, sizeof part)) {
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) text.append(part, static_cast<std::size_t>(count));
        }
        return true;
    }

    /** Waits until the disk has it. */
    bool flush() { return ::fsync(file_) == 0; }

  private:
    int file_;
};

}  // namespace

Documents::Documents(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::error_code ignored;  // the first file that is written tells what is wrong
    std::filesystem::create_directories(folder_, ignored);
}

std::error_code Documents::read(const std::string& name, std::string& text) const {
    File file(path(name), O_RDONLY);
    return file.isOpen() && file.read(text) ? std::error_code() : lastError();
}

std::error_code Documents::replace(const std::string& name, std::string_view text) {
    {
        File file(path(name + unfinished), O_WRONLY | O_CREAT | O_TRUNC);
        if (!file.isOpen() || !file.write(text) || !file.flush()) return lastError();
    }
    return rename(name + unfinished, name);
}

std::error_code Documents::rename(const std::string& from, const std::string& to) {
    if (std::rename(path(from).c_str(), path(to).c_str()) != 0) return lastError();
    File(folder_, O_RDONLY).flush();  // else a new name may be lost with the battery
    return {};
}

}  // namespace device
